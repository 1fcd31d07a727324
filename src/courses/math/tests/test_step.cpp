#include "courses/math/tests/math_game_manager.h"
#include "courses/solve_step.h"
#include "engine/run/story_step.h"

// Answers the question, and submits.
static Solver maths([](bool rightly) {
    auto* test = FindComponent<MathGameManager>();
    if (!test || !test->IsAsking()) return false;
    test->Layout()->Play(rightly);
    StoryStep::Pass(0.5);
    PlayStoryStep("tap btnSubmit");
    return true;
});
