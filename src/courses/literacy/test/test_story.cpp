/*
 * Answers the question of a running test for a story: it waits until either kind of test is
 * asking, chooses a right or wrong card and taps it through another story step.
 */
#include "courses/literacy/test/exam_game.h"
#include "courses/literacy/test/game_card.h"
#include "engine/run/story_step.h"

namespace {

constexpr double kPatience = 20;

template <class Game> Game* Asking() {
    auto* game = FindComponent<Game>();
    return game && game->IsAsking() ? game : nullptr;
}

void Answer(GameCard& game, bool isRight) {
    size_t question = size_t(game.kpCount);
    // Questions count from 0 and card values from 1, so a question of 2 asks for value 3. Only the
    // first slot that fits is tapped.
    for (size_t slot = 0; slot < game.kpObjs.size(); ++slot)
        if ((game.kpRandNums[question][slot] == game.kpNums[question] + 1) == isRight) return PlayStoryStep("tap " + game.kpObjs[slot]->name);
}
// The wrong card is the next one, and card 4 wraps to card 0.
void Answer(ExamGame& game, bool isRight) { PlayStoryStep("tap card" + std::to_string(isRight ? game.AskedCard() : (game.AskedCard() + 1) % 5)); }

//   card right      answers the next question of a test correctly
//   card wrong      answers it wrongly
StoryStep answer("card", [](std::string_view which) {
    for (double waited = 0; waited < kPatience; waited += 0.1) {
        if (auto* game = Asking<GameCard>()) return Answer(*game, which == "right");
        if (auto* game = Asking<ExamGame>()) return Answer(*game, which == "right");
        StoryStep::Pass(0.1);
    }
    throw StoryFailure("no test is waiting for a card");
});

}  // namespace
