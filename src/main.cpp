#include <malloc.h>

#include <cstdio>
#include <cstring>
#include <fstream>

#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/gfx/sprite_view.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"

namespace {

constexpr const char* kUsage =
    "mokala [--size 1280x720] [--data DIR] [--scene NAME]\n"
    "       --shot FILE   play one second without a window and write a picture (PNG)\n";

struct Options {
    WindowOptions window{.title = "莫卡拉"};
    std::string data, shot, scene;
};

Options Read(int argc, char** argv) {
    Options options;
    for (int i = 1; i < argc; ++i) {
        std::string_view name = argv[i];
        if (++i == argc) throw std::invalid_argument(std::string(name) + " needs a value");
        const char* value = argv[i];
        if (name == "--data") options.data = value;
        else if (name == "--shot") options.shot = value;
        else if (name == "--scene") options.scene = value;
        else if (name != "--size") throw std::invalid_argument("unknown option " + std::string(name));
        else if (std::sscanf(value, "%dx%d", &options.window.width, &options.window.height) != 2)
            throw std::invalid_argument("--size wants a width and a height, like 1024x768");
    }
    return options;
}

void ShowStars() {
    NewObject("Camera")->Add<Camera>()->background = Color::Hex(0x8FD3F4);
    for (int i = 0; i < 5; ++i) {
        auto* star = NewObject("Star");
        star->SetLocalPosition({float(i - 2) * 1.5f, 0});
        star->SetLocalAngles({0, 0, float(i) * 20});
        star->Add<SpriteView>()->sprite = Load<Sprite>("ui/star");
    }
}

void Play(Options options) {
    if (!options.data.empty()) Folders::SetPersistent(options.data);
    options.window.visible = options.shot.empty();
    Window::Open(options.window);
    if (options.scene.empty()) ShowStars();
    else LoadScene(options.scene);
    if (options.shot.empty()) {
        RunLoop();
    } else {
        for (int i = 0; i < 60; ++i) PlayStep(kStepSeconds, i == 59);
        std::ofstream(options.shot) << Screen::Capture()->EncodePng();
    }
    World::Shutdown();
}

}  // namespace

int main(int argc, char** argv) {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);  // drawing frees and asks for the same memory in every frame
    BuildTypes();
    try {
        Play(Read(argc, argv));
    } catch (const std::invalid_argument& wrong) {
        std::fprintf(stderr, "%s\n%s", wrong.what(), kUsage);
        return 2;
    }
}
