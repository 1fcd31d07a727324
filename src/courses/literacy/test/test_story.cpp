#include "courses/literacy/test/game_card.h"
#include "engine/run/story_step.h"

namespace {

constexpr double kPatience = 20;

GameCard& WaitForQuestion() {
    for (double waited = 0; waited < kPatience; waited += 0.1) {
        auto* game = FindComponent<GameCard>();
        if (game && game->IsAsking()) return *game;
        StoryStep::Pass(0.1);
    }
    throw StoryFailure("no test asks for a card");
}

//   card right      answers the next question of a test
//   card wrong
StoryStep answer("card", [](std::string_view which) {
    auto& game = WaitForQuestion();
    size_t question = size_t(game.kpCount);
    for (size_t slot = 0; slot < game.kpObjs.size(); ++slot)
        if ((game.kpRandNums[question][slot] == game.kpNums[question] + 1) == (which == "right"))
            return PlayStoryStep("tap " + game.kpObjs[slot]->name);
});

}  // namespace
