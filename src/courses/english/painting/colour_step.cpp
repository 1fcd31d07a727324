/*
 * Adds a story step that colours the current canvas with one long zigzag stroke, fed in as pointer
 * events.
 */
#include "courses/english/painting/painting_canvas.h"
#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/run/story_step.h"

namespace {

void Point(InputEvent::What what, Vec2 world) {
    // Input takes screen positions, so the world point goes through the camera first. The pause
    // after each event gives the app time to handle it.
    Input::Feed({.what = what, .position = Camera::Main()->WorldToScreen(world)});
    StoryStep::Pass(kStepSeconds);
}

// colour      colours the open step of a picture, row by row from the top
const StoryStep colour("colour", [](std::string_view) {
    auto* manager = FindComponent<DrawerManager>();
    auto* canvas = manager ? manager->Current() : nullptr;
    if (!canvas || !canvas->IsActiveAndEnabled()) throw StoryFailure("there is nothing to be coloured");
    constexpr float kRow = 0.5f, kMove = 0.3f, kHalf = 3.5f;
    auto place = [&](float x, float y) { return canvas->object->ToWorld({x, y}); };
    Point(InputEvent::What::PointerDown, place(-kHalf, kHalf));
    // `way` mirrors every second row: the first runs from -3.5 to 3.4, the next from 3.5 to -3.4,
    // so the held pointer never jumps across the picture.
    for (float y = kHalf, way = 1; y > -kHalf; y -= kRow, way = -way)
        for (float x = -kHalf; x < kHalf; x += kMove) Point(InputEvent::What::PointerMove, place(x * way, y));
    Point(InputEvent::What::PointerUp, place(0, -kHalf));
});

}  // namespace
