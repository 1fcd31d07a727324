#include "courses/pinyin/spelling/spell_main.h"
#include "engine/run/story_step.h"

// Story step that spells words of the open game, first the letters, then the tone:
//   spell            one word
//   spell all        all remaining words
//   spell wrong      one wrong tap
namespace {

constexpr double kStep = 1.0 / 60, kPatience = 15;

// Waits for the game's next question and returns the answer.
std::string Asked() {
    for (double waited = 0; waited < kPatience; waited += kStep) {
        auto* game = FindComponent<Spell_Main>();
        if (!game) return "";
        if (auto answer = game->Answer(); !answer.empty()) return answer;
        StoryStep::Pass(kStep);
    }
    throw StoryFailure("the spelling game isn't waiting for an answer");
}
bool IsTone(const std::string& answer) { return answer.starts_with("choose_tone"); }

void SpellWord() {
    std::string answer;
    do {
        answer = Asked();
        if (answer.empty()) return;
        PlayStoryStep("tap " + answer);
    } while (!IsTone(answer));
}

StoryStep spell("spell", [](std::string_view rest) {
    if (!FindComponent<Spell_Main>()) throw StoryFailure("no spelling game is open");
    if (rest == "wrong") {
        auto answer = Asked();
        int choices = IsTone(answer) ? 4 : 7, right = answer.back() - '0';
        answer.back() = char('0' + right % choices + 1);
        return PlayStoryStep("tap " + answer);
    }
    do SpellWord();
    while (rest == "all" && FindComponent<Spell_Main>());
});

}  // namespace
