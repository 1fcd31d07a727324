// How long packs take: to bring one of 50 MB from the built-in servers to the child, while the screen shows 60
// pictures a second, and to read a catalogue of 10,000.
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "base/app_const.h"
#include "base/deployment.h"
#include "base/native_host.h"
#include "content/host_screen.h"
#include "content/module_catalogues.h"
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "engine/run/folders.h"
#include "standin/standin.h"

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

// A megabyte of 1,000,000 bytes, so the source has 50 × 1,000,000 bytes.
constexpr int kFiles = 50, kMegabyte = 1'000'000;
// Holds all that the benchmark writes itself. main deletes it at the start, in case an earlier run
// broke off, and again at the end.
const fs::path folder = fs::temp_directory_path() / "pack_benchmark";

template <class F> double Measure(F action) {
    auto start = Clock::now();
    action();
    return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

// Answers each call with an empty text, so the benchmark needs no real host.
struct QuietHost : NativeHost {
    Value Call(HostTarget, std::string_view, const std::vector<std::string>&) override { return ""; }
};

void MakePack() {
    // The fixed seed gives the same bytes in each run. Random bytes hardly compress, so the zip
    // stays about as large as its source.
    std::mt19937_64 random(1);
    fs::create_directories(folder / "source");
    for (int i = 0; i < kFiles; ++i) {
        // 1,000,000 / 8 = 125,000 numbers of 8 bytes, with no remainder, so the write below takes
        // exactly the whole buffer.
        std::vector<uint64_t> noise(kMegabyte / 8);
        for (auto& number : noise) number = random();
        std::ofstream(folder / "source" / std::to_string(i)).write(reinterpret_cast<char*>(noise.data()), kMegabyte);
    }
    auto shelf = folder / "packs/english/songs/1";
    // Finds the tool beside this program, whatever the working directory is.
    auto tool = fs::read_symlink("/proc/self/exe").parent_path() / "pack";
    fs::create_directories(shelf);
    // The tool prints the name of the zip, which would end up among the results.
    if (std::system(("'" + tool.string() + "' '" + (folder / "source").string() + "' '" + shelf.string() + "' >/dev/null").c_str()) != 0)
        throw std::runtime_error("can't make the pack");
    // The id 1 is the one that MeasurePack later asks the catalogue for.
    std::ofstream(shelf / "about.tsv") << "package_id\t1\nitem_id\t1\nver\t1.0\n";
    std::ofstream(folder / "deployment.conf") << "packs = " << (folder / "packs").string() << "\n";
}

// Plays frames at 60 a second for as long as `goesOn` says so; it is asked before each frame.
// `next` moves on by a fixed 16,667 microseconds, not from the present time, so after a slow frame
// the sleeps are shorter or left out until the beat is caught up.
void PlayWhile(const std::function<bool()>& goesOn) {
    for (auto next = Clock::now(); goesOn(); std::this_thread::sleep_until(next)) {
        next += std::chrono::microseconds(16667);
        World::StepBeforeDrawing(kStepSeconds);
        World::StepAfterDrawing();
    }
}

// `done` must outlive the task. It is set after a failure too, or the loop that waits for it would
// never end.
Task<> FillCatalogue(bool* done) {
    auto filled = co_await SongResService::getInstance().RequestResList();
    if (!filled) std::printf("can't fetch the catalogue: %s\n", filled.Error().details.c_str());
    *done = true;
}

void MeasurePack() {
    bool isFilled = false;
    // This queue is never started: it only serves as the owner of the task.
    auto owner = Make<BatchDownloadQueue>();
    StartTask(*owner, FillCatalogue(&isFilled));
    PlayWhile([&] { return !isFilled; });

    auto pack = SongResService::getInstance().GetPack(1);
    if (!pack) {
        std::printf("the catalogue lacks the new pack\n");
        return;
    }
    auto queue = Make<BatchDownloadQueue>();
    // The same pack is first fetched, then unpacked. Both times count from `start`, so the second
    // includes the first: 2 s to fetch and 1 s to unpack would print 2.00 and 3.00.
    queue->AddItem(Make<BatchDownloadItem>(pack, false));
    queue->AddItem(Make<BatchUnZipItem>(pack, false));
    auto start = Clock::now();
    queue->OnUpdateStatus.Add([&](int, QueueItemType type, BatchItemStatus status) {
        // Other changes of status are passed over, so each finished item prints one line.
        if (status != BatchItemStatus::Complete) return;
        double seconds = std::chrono::duration<double>(Clock::now() - start).count();
        std::printf("50 MB %-24s %6.2f s\n",
                    type == QueueItemType::Download ? "fetched and checked" : "unpacked and ready", seconds);
    });
    queue->OnQueueQuit.Add([](int, const std::string& message) { std::printf("failed: %s\n", message.c_str()); });
    queue->Start();
    PlayWhile([&] { return queue->IsRuning; });
}

void MeasureCatalogue() {
    // The entries differ in number and folder but share the name of the zip. Building the list and
    // handing it over stay outside the measured time.
    std::vector<EnglishModuleResInfo> list(10000);
    for (int i = 0; i < 10000; ++i) {
        list[i].LevelId = i;
        list[i].ResId = std::to_string(i);
        list[i].Version = "1.0";
        list[i].LevelFile = "https://packs.mokala.example/packs/english/songs/" + std::to_string(i) +
                            "/FjMQdAoSEc3RGJXuUvqcB7w4Tu5.zip";
    }
    SongResService::getInstance().UpdateList(list);
    std::printf("catalogue of 10,000, saved     %6.0f ms\n",
                Measure([] { SongResService::getInstance().SaveConfig(); }));
    // Drops the list in memory, so that the next getInstance starts anew and GetList can't answer
    // from the old one.
    SongResService::DestoryInstance();
    std::printf("catalogue of 10,000, read      %6.0f ms\n", Measure([] { SongResService::getInstance().GetList(); }));
}

}  // namespace

int main() {
    BuildTypes();
    SetLogLevel(LogKind::Exception);
    fs::remove_all(folder);
    MakePack();
    // Comes after MakePack, which has put deployment.conf into this folder, and before the
    // deployment is loaded again.
    Folders::SetPersistent(folder);
    ReloadDeployment();
    LoadAppConstants();
    // Both are installed by address, so they have to live until the world and the workers have
    // stopped. As locals of main they do.
    QuietHost host;
    HostScreen screen;
    NativeHost::Install(&host);
    HostScreen::Install(&screen);
    Standin::Start();
    MeasurePack();
    MeasureCatalogue();
    Standin::Stop();
    World::Shutdown();
    StopWorkers();
    fs::remove_all(folder);
}
