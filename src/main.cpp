#include <malloc.h>

#include <fstream>

#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/gfx/sprite_view.h"
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/scene/resources.h"

int main(int argc, char** argv) {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);  // drawing frees and asks for the same memory in every frame
    BuildTypes();
    Window::Open({.title = "莫卡拉", .visible = argc < 2});
    NewObject("Camera")->Add<Camera>()->background = Color::Hex(0x8FD3F4);
    for (int i = 0; i < 5; ++i) {
        auto* star = NewObject("Star");
        star->SetLocalPosition({float(i - 2) * 1.5f, 0});
        star->SetLocalAngles({0, 0, float(i) * 20});
        star->Add<SpriteView>()->sprite = Load<Sprite>("ui/star");
    }
    if (argc > 1) {
        PlayStep(kStepSeconds);
        std::ofstream(argv[1]) << Screen::Capture()->EncodePng();
    } else {
        RunLoop();
    }
    World::Shutdown();
}
