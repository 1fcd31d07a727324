/*
 * Loads a skeleton, opens a hidden window that just fits a grid of square cells, poses one copy of
 * the figure in each cell and saves the screen as a PNG. The number of animations decides the
 * window's height, so the skeleton is loaded first. `Show` takes the camera's size from the screen
 * and so needs the open window.
 */
#include <cstdio>
#include <fstream>

#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"

// Draws a sheet for those who design figures, with a row of moments for each animation.
//   build/dev/figure_sheet figures/vom sheet.png [height of a figure in pixels] [animation …]

namespace {

constexpr int kMoments = 10;

void Show(const Shared<SkeletonData>& data, const std::vector<std::string>& animations, float cell, float figureScale) {
    auto* camera = NewObject("Camera")->Add<Camera>();
    camera->background = Color::Hex(0xDFF5FF);
    // Makes one world unit cover kPixelsPerUnit pixels, so that places in the grid can be reckoned
    // in pixels.
    camera->halfHeight = float(Screen::Height()) / 2 / kPixelsPerUnit;
    Vec2 corner = camera->ScreenToWorld({0, float(Screen::Height())});
    for (size_t row = 0; row < animations.size(); ++row) {
        for (int i = 0; i < kMoments; ++i) {
            auto* figure = NewObject(animations[row]);
            auto* view = figure->Add<ArmatureView>();
            view->Build(data);
            figure->SetLocalScale(figureScale);
            // The figure's origin is in the middle of its cell and 88% of the way down. With cells
            // of 160 pixels, the first one is 80 pixels from the left and 140.8 from the top.
            figure->SetLocalPosition(corner + Vec2((float(i) + 0.5f) * cell, -(float(row) + 0.88f) * cell) / kPixelsPerUnit);
            // The moments run from 0 to 0.9 of the animation; its very end isn't shown.
            view->ShowAt(animations[row], float(i) / kMoments);
        }
    }
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::fprintf(stderr, "figure_sheet SKELETON OUT.png [HEIGHT] [ANIMATION …]\n");
        return 2;
    }
    BuildTypes();
    auto data = Load<SkeletonData>(argv[1]);
    if (!data) {
        std::fprintf(stderr, "figure_sheet: there is no skeleton %s\n", argv[1]);
        return 1;
    }
    float cell = argc > 3 ? std::stof(argv[3]) : 160;
    // Without a height, argc is 3 and the range is empty; a fixed start of 4 would lie beyond its
    // end.
    std::vector<std::string> animations(argv + std::min(argc, 4), argv + argc);
    if (animations.empty())
        for (auto& animation : data->armatures.front().animations) animations.push_back(animation.name);
    Window::Open({.width = int(cell) * kMoments, .height = int(cell * float(animations.size())), .visible = false});
    Show(data, animations, cell, cell / 560);
    PlayStep(kStepSeconds);
    std::ofstream(argv[2]) << Screen::Capture()->EncodePng();
    World::Shutdown();
}
