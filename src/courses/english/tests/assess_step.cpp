#include "courses/english/tests/capability_assessment.h"
#include "engine/run/story_step.h"

namespace {

bool IsThere(const char* name) {
    auto* object = Find(name);
    return object && object->IsActiveInTree();
}

// Goes on with a test of English as a child that knows everything, until the board shows:
//   say Hello!
//   assess
const StoryStep assess("assess", [](std::string_view) {
    constexpr double kThinks = 0.5, kLongest = 600;
    for (double waited = 0; !IsThere("bj2"); waited += kThinks) {
        auto* test = FindComponent<CapabilityAssessment>();
        if (!test || waited > kLongest) throw StoryFailure("no test of English comes to its board");
        if (auto* next = FindComponent<WorldTaps>()->isWorking ? test->RightThing() : nullptr) PlayStoryStep("tap " + next->name);
        StoryStep::Pass(kThinks);
    }
});

}  // namespace
