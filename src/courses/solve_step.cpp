#include "courses/solve_step.h"

#include "engine/prelude.h"
#include "engine/run/story_step.h"

namespace {

std::vector<Solver::Play>& Solvers() {
    static std::vector<Solver::Play> solvers;
    return solvers;
}

//   solve right      answers the question of the test that is open, as a child would
//   solve wrong
StoryStep solve("solve", [](std::string_view how) {
    constexpr int kTries = 300;
    for (int i = 0; i < kTries; ++i, StoryStep::Pass(0.1))
        if (std::ranges::any_of(Solvers(), [&](auto& play) { return play(how == "right"); })) return;
    throw StoryFailure("no test is waiting for an answer");
});

}  // namespace

Solver::Solver(Play play) { Solvers().push_back(std::move(play)); }
