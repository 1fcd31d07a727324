#include "courses/math/tests/math_game_manager.h"
#include "engine/run/story_step.h"

namespace {

//   solve right      answers the question of a maths test as a child would, and submits
//   solve wrong
StoryStep solve("solve", [](std::string_view how) {
    for (int i = 0; i < 300; ++i, StoryStep::Pass(0.1)) {
        auto* test = FindComponent<MathGameManager>();
        if (!test || !test->IsAsking()) continue;
        test->Layout()->Play(how == "right");
        StoryStep::Pass(0.5);
        return PlayStoryStep("tap btnSubmit");
    }
    throw StoryFailure("no maths test asks anything");
});

}  // namespace
