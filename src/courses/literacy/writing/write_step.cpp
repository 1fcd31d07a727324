/*
 * Plays the part of the child's finger: for each stroke, it waits until the scene accepts a touch,
 * then feeds pointer events along the stroke's nodes while story time passes. It works with guided
 * and free writing.
 */
#include "courses/literacy/writing/paint_controller.h"
#include "courses/literacy/writing/write_controller.h"
#include "engine/input/input.h"
#include "engine/run/story_step.h"

// Story step that writes the character of the open scene once, along the middle of its strokes:
//   write
namespace CCWrite {
namespace {

constexpr double kStep = 1.0 / 60;
constexpr float kSpeed = 6;  // units a second

void Feed(InputEvent::What what, Vec2 world) {
    Input::Feed({.what = what, .position = OnScreen(world)});
    StoryStep::Pass(kStep);
}

// Guided writing must also have reached this stroke, or the touch would count for the previous
// one. Free writing has no such number to check.
bool MayBegin(int stroke) {
    if (auto* guided = FindComponent<WriteController>()) return guided->canTouch && guided->CurrentStroke() == stroke;
    auto* free = FindComponent<PaintController>();
    return free && free->canTouch && free->IsEnabled();
}

void WriteStroke(int stroke) {
    StoryStep::PassUntil([=] { return MayBegin(stroke); }, "stroke " + std::to_string(stroke) + " can't be written");
    auto nodes = NodesOf(std::to_string(stroke));
    Feed(InputEvent::What::PointerDown, nodes.at(0));
    for (size_t i = 1; i < nodes.size(); ++i) {
        // A step covers at most 6 / 60 = 0.1 units: a distance of 0.95 gives 9 + 1 = 10 steps. The
        // 1 also avoids a division by zero if two nodes coincide.
        int steps = int(Distance(nodes[i - 1], nodes[i]) / (kSpeed * kStep)) + 1;
        for (int k = 1; k <= steps; ++k) Feed(InputEvent::What::PointerMove, Lerp(nodes[i - 1], nodes[i], float(k) / float(steps)));
    }
    StoryStep::Pass(2 * kStep);
    Feed(InputEvent::What::PointerUp, nodes.back());
}

StoryStep write("write", [](std::string_view) {
    auto* voices = FindComponent<AudioCache>();
    if (!voices) throw StoryFailure("there is nothing to write");
    // The number of clips stands for the number of strokes, so the scene needs one clip per
    // stroke.
    int strokes = int(voices->audioClips.size());
    for (int i = 1; i <= strokes; ++i) WriteStroke(i);
});

}  // namespace
}  // namespace CCWrite
