/*
 * Checks the program's scene files, then photographs each scene and template at several screen
 * sizes. WriteGallery shows an entry in a fresh world, lets it settle without drawing, looks
 * through the log for complaints and hands the picture to a PictureWriter, which saves it in the
 * background. A problem changes the result but doesn't stop the run, so one run reports them all.
 */
#include "engine/run/gallery.h"

#include <cstdio>
#include <deque>
#include <filesystem>
#include <fstream>
#include <future>

#include "engine/base/log.h"
#include "engine/core/world.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Size {
    const char* name;
    int width, height;
};
constexpr Size kSizes[] = {{"phone", 1280, 720}, {"long", 1600, 720}, {"tablet", 1024, 768}};
constexpr int kStepsToSettle = 30;  // half a second, until everything that flies in has arrived
constexpr size_t kMostPicturesInWork = 16;

struct Entry {
    // Serves both to load the entry and to name its picture file.
    std::string name;
    bool isScene;
};

std::vector<Entry> AllEntries() {
    std::vector<Entry> entries;
    for (auto& name : SceneNames()) entries.push_back({name, true});
    for (auto& path : TemplatePaths()) entries.push_back({path, false});
    return entries;
}

bool CheckFiles() {
    bool allIsWell = true;
    for (auto& [path, file] : ResourceFiles()) {
        if (!path.ends_with(".xml")) continue;
        for (auto& problem : CheckSceneText(file.name, file.Read(), LoadAsset)) {
            std::fprintf(stderr, "%s\n", problem.c_str());
            allIsWell = false;
        }
    }
    return allIsWell;
}

void Show(const Entry& entry) {
    // Ends the previous entry's world first, so that its objects don't appear in this picture.
    World::Shutdown();
    if (entry.isScene) return LoadScene(entry.name);
    auto* camera = NewObject("Camera")->Add<Camera>();
    camera->background = Color::Hex(0x8FD3F4);
    camera->object->tag = "MainCamera";
    auto shown = Load<Template>(entry.name);
    // The picture then shows just the background, and the run goes on.
    if (!shown) return;
    SceneObject* canvas = nullptr;
    // A template whose root has a rect is placed on a canvas; any other is spawned without a
    // parent.
    if (shown->Root().HasRect()) canvas = NewObject("Canvas")->Add<Canvas>()->object;
    shown->Spawn(canvas)->SetActive(true);  // panels wait hidden
}

// Whether the log names a broken file: controllers, skeletons and the like are only checked when a screen uses them.
bool FileWasBlamed() {
    for (auto& entry : RecentLog())
        if (entry.kind != LogKind::Log && entry.text.starts_with("assets/")) return true;
    return false;
}

// Compresses pictures in the background, since that takes longer than drawing them.
class PictureWriter {
public:
    void Write(const fs::path& file) {
        fs::create_directories(file.parent_path());
        // Destroying a future from std::async blocks until its task ends. With 16 in work, the
        // oldest is finished before another is added, which limits the pictures held in memory.
        if (inWork.size() == kMostPicturesInWork) inWork.pop_front();  // waits for it
        // The capture is taken here, on the calling thread, before the next entry replaces what is
        // on the screen; only compressing and writing happen in the background.
        inWork.push_back(std::async(std::launch::async, [file, picture = Screen::Capture()] {
            if (!(std::ofstream(file) << picture->EncodePng())) LogError("can't write " + file.string());
        }));
    }

private:
    // Its destruction waits for the remaining tasks, so WriteGallery doesn't return before they
    // have ended.
    std::deque<std::future<void>> inWork;
};

}  // namespace

bool WriteGallery(const std::string& folder) {
    bool allIsWell = CheckFiles();
    auto entries = AllEntries();
    PictureWriter writer;
    for (auto& size : kSizes) {
        Window::SetSize(size.width, size.height);
        for (auto& entry : entries) {
            // Emptied before Show, since loading may already log a problem, and one from an
            // earlier entry shouldn't count for this one.
            ForgetRecentLog();
            Show(entry);
            for (int i = 0; i < kStepsToSettle; ++i) PlayStep(kStepSeconds, false);
            allIsWell &= !FileWasBlamed();
            // A scene called "home" gives phone/scenes/home.png within the folder.
            writer.Write(fs::path(folder) / size.name / (entry.isScene ? "scenes" : "templates") / (entry.name + ".png"));
        }
    }
    return allIsWell;
}

}  // namespace engine
