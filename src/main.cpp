#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "account/accounts.h"
#include "app/start/splash.h"
#include "base/app_const.h"
#include "base/deployment.h"
#include "base/path_helper.h"
#include "content/unpacking.h"
#include "engine/audio/speech.h"
#include "engine/gfx/screen.h"
#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/run/gallery.h"
#include "engine/run/story.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "host/desktop_host.h"
#include "standin/standin.h"

namespace {

constexpr const char* kUsage =
    "mokala [--size 1280x720] [--data DIR] [--scene NAME]\n"
    "Without a window, on a simulated clock, and in a new data folder unless --data names one:\n"
    "  --story FILE    play a story\n"
    "  --gallery DIR   write a picture of every scene and template\n"
    "  --shot FILE     play one second and write a picture (PNG)\n";

struct Options {
    std::string size, data, scene, story, gallery, shot;
    std::string fresh, resume;  // set when a story restarts the program: its data folder, and where to go on

    bool NeedsWindow() const { return story.empty() && gallery.empty() && shot.empty(); }
};

Options Read(int argc, char** argv) {
    Options options;
    const std::pair<std::string_view, std::string*> known[] = {
        {"--size", &options.size},   {"--data", &options.data},       {"--scene", &options.scene}, {"--story", &options.story},
        {"--shot", &options.shot},   {"--gallery", &options.gallery}, {"--resume", &options.resume},
        {"--fresh", &options.fresh}};
    for (int i = 1; i < argc; ++i) {
        auto* option = std::find_if(std::begin(known), std::end(known), [&](auto& o) { return o.first == argv[i]; });
        if (option == std::end(known)) throw std::invalid_argument(std::string("unknown option ") + argv[i]);
        if (++i == argc) throw std::invalid_argument(std::string(option->first) + " needs a value");
        *option->second = argv[i];
    }
    return options;
}

WindowOptions ToWindow(const Options& options) {
    WindowOptions window{.title = "莫卡拉", .icon = "Sprites/Avatar/avatar_0.svg", .visible = options.NeedsWindow(), .fitsDesktop = options.size.empty()};
    if (window.fitsDesktop) return window;
    if (std::sscanf(options.size.c_str(), "%dx%d", &window.width, &window.height) != 2 || window.width < 100 || window.height < 100)
        throw std::invalid_argument("--size needs a width and a height, like 1024x768");
    return window;
}

std::vector<std::string> nextStart;  // arguments for restarting the program; empty if it just ends
std::string freshFolder;

void ChooseDataFolder(const Options& options) {
    if (!options.data.empty()) Folders::SetPersistent(options.data);
    if (options.NeedsWindow() || !options.data.empty()) {
        if (!Folders::LockPersistent()) throw std::runtime_error("mokala is already open. Please look for its window.");
        return;
    }
    freshFolder = options.fresh;
    if (freshFolder.empty()) {
        freshFolder = std::filesystem::temp_directory_path() / "mokala-XXXXXX";
        if (!mkdtemp(freshFolder.data())) throw std::runtime_error("can't create a data folder: " + freshFolder);
    }
    Folders::SetPersistent(freshFolder);
}

// Called at exit, when everything has been saved: restarts the program or deletes its temporary data folder.
void RestartOrCleanUp() {
    if (nextStart.empty()) {
        std::error_code none;
        if (!freshFolder.empty()) std::filesystem::remove_all(freshFolder, none);
        return;
    }
    std::vector<char*> arguments;
    for (auto& argument : nextStart) arguments.push_back(argument.data());
    arguments.push_back(nullptr);
    execv("/proc/self/exe", arguments.data());
}

bool Play(const Options& options) {
    if (!options.gallery.empty()) return WriteGallery(options.gallery);
    LoadScene(options.scene.empty() ? FirstScene() : options.scene);
    if (!options.shot.empty()) {
        for (int i = 0; i < 60; ++i) PlayStep(kStepSeconds, false);
        return bool(std::ofstream(options.shot) << Screen::Capture()->EncodePng());
    }
    if (options.story.empty()) {
        RunLoop();
        return true;
    }
    auto place = options.resume.empty() ? StoryPlace() : StoryPlace::FromText(options.resume);
    auto end = PlayStory(options.story, place);
    if (end == StoryEnd::Restart)
        nextStart = {"mokala", "--size", options.size, freshFolder.empty() ? "--data" : "--fresh",
                     Folders::Persistent(), "--scene", options.scene, "--story", options.story, "--resume", place.ToText()};
    return end != StoryEnd::Failed;
}

// Also shows the sentence in a window, since a program started from the menu has no terminal.
int Fail(const std::string& sentence) {
    std::fprintf(stderr, "%s\n", sentence.c_str());
    Window::Tell(sentence);
    return 1;
}

}  // namespace

int main(int argc, char** argv) {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);  // drawing frees and asks for the same memory in every frame
    mallopt(M_ARENA_MAX, 2);               // otherwise each worker holds on to memory for whole pictures
    std::atexit(RestartOrCleanUp);
    try {
        auto options = Read(argc, argv);
        if (!options.NeedsWindow()) setenv("TZ", "CST-8", 1);  // so that stories see the same dates everywhere
        ChooseDataFolder(options);
        BuildTypes();  // after the folder is known, since some types depend on the settings in it
        DesktopHost host;
        LoadAppConstants();
        PathHelper::MoveOldConfigs();
        OpenAccounts();
        OnWorker([folder = Folders::Persistent()] { DeleteUnfinished(folder); });
        DeleteTemporaryLeftovers();
        OnWorker(&DeleteOldVoices);
        Standin::Start();
        std::atexit(&Standin::Stop);  // as the computer shuts down, the display often closes first, and its library then ends the program
        if (Standin::LeadsOutside()) host.WatchNetwork(!Standin::IsRunning());
        Window::Open(ToWindow(options));
        bool isWell = Play(options);
        World::Shutdown();
        StopWorkers();
        Standin::Stop();
        return isWell ? 0 : 1;
    } catch (const std::invalid_argument& wrong) {
        std::fprintf(stderr, "%s\n%s", wrong.what(), kUsage);
        return 2;
    } catch (const std::filesystem::filesystem_error& failure) {
        return Fail("mokala can't save its data: " + failure.path1().string() + " (" + failure.code().message() + ")");
    } catch (const std::exception& failure) {
        return Fail(failure.what());
    }
}
