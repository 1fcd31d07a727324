#include "courses/english/tests/capability_assessment.h"
#include "courses/solve_step.h"
#include "engine/run/story_step.h"

// Answers one question of an English test: taps a picture and the button below it, or hands in a recording.
static Solver english([](bool rightly) {
    auto* test = FindComponent<CapabilityAssessment>();
    auto* tap = test ? test->Answer(rightly) : nullptr;
    if (!tap) return false;
    PlayStoryStep("tap " + tap->name);
    StoryStep::Pass(0.2);
    if (tap->name != "complete") PlayStoryStep("tap queding");
    return true;
});
