#include "courses/english/tests/capability_assessment.h"
#include "courses/solve_step.h"
#include "engine/run/story_step.h"

// One thing that a test of English asks: a picture and the button below it, or what the microphone has heard.
static Solver english([](bool rightly) {
    auto* test = FindComponent<CapabilityAssessment>();
    auto* tap = test ? test->Answer(rightly) : nullptr;
    if (!tap) return false;
    PlayStoryStep("tap " + tap->name);
    StoryStep::Pass(0.2);
    if (tap->name != "complete") PlayStoryStep("tap queding");
    return true;
});
