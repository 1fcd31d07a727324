#include <random>

#include "../killed_program.h"
#include "content/host_screen.h"
#include "content/module_catalogues.h"
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "fresh_device.h"
#include "pack_server.h"

// A program that fetches one version of a pack after the other is killed at random moments: 20 times, or as often as MOKALA_KILLS says.

namespace {

constexpr int kFiles = 20;

void Sleep(int microseconds) { std::this_thread::sleep_for(std::chrono::microseconds(microseconds)); }

// All files of a version have the same content.
std::vector<PackServer::File> Version(char letter) {
    std::vector<PackServer::File> files;
    for (int i = 0; i < kFiles; ++i) files.push_back({std::to_string(i) + "/text.txt", std::string(100'000, letter)});
    return files;
}

Pack NextVersion(const std::vector<std::string>& urls) {
    auto& songs = SongResService::getInstance();
    auto known = songs.GetResInfo(1);
    double version = 1;
    if (known) ParseNumber(known->LocalVersion, version);
    EnglishModuleResInfo song;
    song.ResId = "1";
    song.LevelId = 1;
    song.Version = std::to_string(int(version) + 1);
    song.LevelFile = urls[size_t(version) % urls.size()];
    songs.UpdateList({song});
    return songs.GetPack(1);
}

bool Prepare(const std::vector<std::string>& urls) {
    auto pack = NextVersion(urls);
    auto queue = Make<BatchDownloadQueue>();
    queue->AddItem(Make<BatchDownloadItem>(pack, false));
    queue->AddItem(Make<BatchUnZipItem>(pack, false));
    bool isComplete = false;
    queue->OnQueueComplete.Add([&](int) { isComplete = true; });
    queue->Start();
    while (queue->IsRuning) PlayFor(kStepSeconds);
    return isComplete;
}

// The program that gets killed. Only the test below starts it.
TEST(KilledDownload, DISABLED_FetchesForEver) {
    HostScreen quiet;
    HostScreen::Install(&quiet);
    Folders::SetPersistent(std::getenv("KILLED_FOLDER"));
    auto urls = Split(std::getenv("KILLED_URLS"), " ");
    while (Prepare(urls)) {}
}

struct Kills : FreshDevice {
    PackServer server;
    std::vector<std::string> urls{server.Add(Version('a')).url, server.Add(Version('b')).url};

    // The version that is in place: "a", "b", "" for none, or "broken".
    std::string StateOfPack() const {
        auto pack = folder + "/english/Song/Item1/";
        if (!FolderExists(pack)) return "";
        std::string letter;
        for (int i = 0; i < kFiles; ++i) {
            auto text = ReadFile(pack + std::to_string(i) + "/text.txt").ValueOr("");
            if (text.size() != 100'000 || (i > 0 && text[0] != letter[0])) return "broken";
            letter = text.substr(0, 1);
        }
        return letter;
    }
};

TEST_F(Kills, LeaveEveryPackWholeAbsentOrResumable) {
    auto* wanted = std::getenv("MOKALA_KILLS");
    std::mt19937 random(7);
    std::set<std::string> seen;
    auto hasSeenBoth = [&] { return seen.contains("a") && seen.contains("b"); };
    // A busy machine needs a few more kills until both versions have been seen.
    for (int kills = wanted ? std::atoi(wanted) : 20; kills > 0 || (!hasSeenBoth() && kills > -50); --kills) {
        int requests = server.requests;
        {
            KilledProgram program("KilledDownload*", {{"KILLED_FOLDER", folder}, {"KILLED_URLS", Join(urls, " ")}});
            // Some die while they start, most while they fetch and unpack.
            for (int i = 0; kills % 5 && i < 10'000 && server.requests == requests; ++i) Sleep(1000);
            Sleep(random() % (kills > 0 ? 50'000 : 500'000));
        }
        auto there = StateOfPack();
        ASSERT_NE(there, "broken");
        auto pack = SongResService::getInstance().GetResInfo(1);
        if (pack && pack->IsUnZiped) EXPECT_NE(there, "");
        seen.insert(there);
        Restart();
    }
    EXPECT_TRUE(hasSeenBoth()) << "the program never came so far";
    HostScreen quiet;
    HostScreen::Install(&quiet);
    EXPECT_TRUE(Prepare(urls));
    HostScreen::Install(nullptr);
    EXPECT_NE(StateOfPack(), "");
    EXPECT_EQ(ListFiles(folder + "/english/Song"), std::vector<std::string>());
    for (int i = 0; i < 1000 && !ListFolders(folder + "/unpacking").empty(); ++i) Sleep(10'000);  // it tidies up meanwhile
    EXPECT_EQ(ListFolders(folder + "/unpacking"), std::vector<std::string>());
}

}  // namespace
