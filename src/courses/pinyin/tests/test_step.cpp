/*
 * Lets a story script open a paper test and answer its questions by dragging cards about as a
 * finger would. The `paper` step loads the test and its scene. After that, the solver registered
 * here is asked by the `solve` step, finds the current question and picks a way of answering by
 * its type. Those ways differ in where each card goes, and they all end in a `drag` step given in
 * screen pixels.
 */
#include "courses/pinyin/tests/question_controller.h"
#include "courses/solve_step.h"
#include "engine/gfx/camera.h"
#include "engine/input/pointer.h"
#include "engine/run/story_step.h"
#include "shell/spell_scenes.h"

using namespace PaperTest;

namespace {

//   paper 3      opens the third paper test of the Pinyin course
StoryStep paper("paper", [](std::string_view number) {
    int64_t test = 0;
    // Scripts count tests from 1, the loader from 0: `paper 3` loads index 2.
    bool isThere = ParseNumber(number, test) && ReadTestInformation::getInstance().LoadTestInformation(int(test) - 1);
    if (!isThere) throw StoryFailure("there is no paper test '" + std::string(number) + "'");
    currentAppType = AppType::Spell;
    ApplicationUtilSpell::quitType = QuitTypeSpell::ExamList;
    LoadSpellScene("ExamScene", false);
    StoryStep::Pass(0.1);
});

void Drag(const SceneObject& thing, Vec2 goal) {
    auto from = WhereToTap(thing);
    if (!from) throw StoryFailure(thing.Path() + " can't be touched");
    auto text = [](Vec2 pixel) { return NumberText(pixel.x) + "," + NumberText(pixel.y); };
    PlayStoryStep("drag " + text(*from) + " " + text(Camera::Main()->WorldToScreen(goal)));
}

// From left to right; for a wrong answer in reverse order and too high.
void Write(const Question& page, bool rightly) {
    constexpr float kStep = 2;
    auto cards = page.Words();
    if (!rightly) std::ranges::reverse(cards);
    // Centres the row on x = 0: three cards go to -2, 0 and 2.
    float x = -kStep * float(cards.size() - 1) / 2;
    for (auto& card : cards) {
        Drag(*card->object, {x, rightly ? 0 : 1.f});
        x += kStep;
    }
}
void Choose(const Question& page, bool rightly) {
    for (auto& line : page.SubQuestions())
        for (auto& card : page.Words()) {
            // Words holds the cards of the whole page, so IsBelow picks those that belong to this
            // line. Cards with sortIndex 0 are the right ones; comparing with `rightly` picks the
            // others for a wrong answer.
            bool isMeant = card->object->IsBelow(*line->object) && (card->Information().sortIndex == 0) == rightly;
            if (isMeant && line->words.empty()) Drag(*card->object, line->LineLocation());
        }
}
// For links, boxes and gaps: puts each card where it belongs, or for a wrong answer where its neighbour belongs.
void Distribute(const Question& page, bool rightly) {
    constexpr Vec2 kBesideGivenCard{0.5f, 0};
    auto& places = page.SubQuestions();
    for (auto& card : page.Words()) {
        if (card->IsPreSet()) continue;
        auto own = std::ranges::find(places, card->Information().subQuestionIndex, [](auto& place) { return place->Information().subQuestionIndex; });
        if (own == places.end()) continue;
        // With three places, a card of place 2 goes to 2 for a right answer and to (2 + 1) % 3 = 0
        // for a wrong one.
        auto& place = *places[size_t(own - places.begin() + !rightly) % places.size()];
        Drag(*card->object, place.Part("LineLocation") ? place.LineLocation() + kBesideGivenCard : Vec2(place.object->Position()));
    }
}

Solver papers([](bool rightly) {
    auto* paper = FindComponent<QuestionController>();
    auto* page = paper ? paper->CurrentQuestion() : nullptr;
    // After false, the `solve` step pauses and asks again, so a script may call it while the scene
    // is still loading.
    if (!page || page->Words().empty() || paper->QuestionState != QuestionState::None) return false;
    switch (page->Information()->questionType) {
        case QuestionType::Sort:
        case QuestionType::Select: Write(*page, rightly); break;
        case QuestionType::Choice:
        case QuestionType::DoubleChoice: Choose(*page, rightly); break;
        default: Distribute(*page, rightly);
    }
    return true;
});

}  // namespace
