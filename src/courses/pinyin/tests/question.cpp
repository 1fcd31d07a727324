/*
 * Runs a page of the paper: it builds the places and cards, lets the child drag the cards, and
 * keeps the answers up to date. OnStart has the subclass load the cards and derives the right
 * answers from them. OnFrame then drives each drag from touch to drop, using the QuestionState
 * shared through the controller, so that dragging, page turns and buttons exclude each other. Each
 * drop reads all places anew, and the first complete answer asks the controller to turn the page.
 */
#include "courses/pinyin/tests/question.h"

#include <numeric>

#include "courses/pinyin/tests/grading.h"
#include "courses/pinyin/tests/question_controller.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/input/input.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "ui/tools/touch_util.h"

SC_CLASS(PaperTest::Question, Component)

namespace PaperTest {

void LayOutCards(const SceneObject& anchor, const std::vector<Ref<Word>>& cards, float size) {
    std::vector<SceneObject*> objects;
    for (auto& card : cards) objects.push_back(card->object);
    MyLayout::OpenLayout(anchor, objects, size);
    // Has to follow the layout, because the card takes its current position as the one it glides
    // back to.
    for (auto& card : cards) card->StayHere();
}

// ---------- The page

void Question::OnStart() {
    if (!information) return;  // happens if only the template is shown
    controller = FindComponent<QuestionController>();
    object->Need<SpriteView>("tittle_BG/tittle")->sprite = Load<Sprite>(information->questionNamePath);
    LoadWord();
    // Uses the cards that LoadWord has put on the page, so it must run after it. Answers are read
    // at once because places may already hold cards.
    std::vector<QuestionWordInformation> shown;
    for (auto& word : words) shown.push_back(word->Information());
    trueAnswer = TrueAnswersOf(*information, shown);
    playerAnswer = ReadAnswers();
}

// Select uses the templates of Sort.
std::string Question::NameOf(QuestionType type) {
    return std::string(kEnumItems<QuestionType>[size_t(type == QuestionType::Select ? QuestionType::Sort : type)].name);
}
std::string Question::TemplateOf(const char* part) const { return "Prefabs/Test/Question-" + NameOf(information->questionType) + "/" + part; }

void Question::LoadSubQuestion(float size, bool isMixed) {
    auto& parts = information->subQuestionList;
    // places[i] is where part i appears. With {2, 0, 1}, part 0 comes third and part 1 first.
    // subQuestions keeps the order of the information, while objects follows the page.
    std::vector<int> places(parts.size());
    std::iota(places.begin(), places.end(), 0);
    if (isMixed) RandomList(places);
    std::vector<SceneObject*> objects(parts.size());
    for (size_t i = 0; i < parts.size(); ++i) {
        // Written into the test's own data, from which the grade sheet later restores the order
        // that the child saw.
        parts[i].randomIndex = places[i];
        auto* part = objects[size_t(places[i])] = Spawn(TemplateOf("SubQuestion"), object);
        subQuestions.push_back(part->Need<SubQuestion>());
        subQuestions.back()->InitSubQuestionInformation(parts[i]);
    }
    MyLayout::OpenLayout(*object->Need("SubLayoutLocation"), objects, size);
}

Word* Question::NewWord(const QuestionWordInformation& word, SceneObject* parent, CardPose pose) {
    auto* card = Spawn("Prefabs/Test/Word", parent)->Need<Word>();
    card->InitInformation(word, pose);
    words.push_back(card);
    return card;
}

// ---------- Dragging

static Vec2 Finger() { return TouchUtil::GetCurrentPlatformClickPosition(Camera::Main()); }

void Question::OnFrame() {
    // Stays empty until OnStart has run with information, so a bare template ignores touches.
    if (!controller) return;
    auto& state = controller->QuestionState;
    if (state == QuestionState::None && Input::PointerWentDown()) {
        auto* touched = TouchUtil::ObjectUnderPointer();
        if (touched && touched->IsBelow(*object) && OnTouchBegan(*touched)) state = QuestionState::DoingTest;
    }
    if (state != QuestionState::DoingTest) return;
    OnTouchMoved(Finger() + grip);
    if (Input::PointerIsHeld()) return;
    // Must come before SaveAnswer: on the last page that can lead to the question about handing
    // in, which sets TouchButton. Resetting the state afterwards would undo this.
    state = QuestionState::None;
    if (OnTouchEnded()) controller->PlayTouchEffect();
    // Also needed when the card went home, since it may have been taken out of a place.
    SaveAnswer();
}

bool Question::OnTouchBegan(SceneObject& touched) {
    held = touched.Get<Word>();
    if (held && held->IsPreSet()) held = nullptr;
    if (!held) {
        if (auto* picture = touched.GetInParents<SubQuestion>()) picture->OnAnimationClick();
        return false;
    }
    // A card from its home is centred on the finger. For a placed card at x 3 touched at 3.2, grip
    // is -0.2, and OnFrame adds it to the finger to get 3 again.
    grip = {};
    for (auto& place : subQuestions)  // a placed card keeps its distance to the finger, so that a mere tap doesn't move it
        if (std::erase(place->words, held)) grip = Vec2(held->object->Position()) - Finger();
    held->object->SetLocalScale(1);
    held->SetSolid(true);
    held->OnTouchBegan();
    return true;
}

void Question::OnTouchMoved(Vec2 finger) {
    // The point passed in already includes the grip, so the place is chosen by the card's centre
    // rather than by the fingertip.
    auto* place = PlaceFor(*held, finger);
    if (target && target != place) target->Light(false);
    if (place && target != place) place->Light(true);
    target = place;
    held->PutAt(target ? PointIn(*target, finger) : finger, target && isRow);
}

bool Question::OnTouchEnded() {
    held->OnTouchEnded();
    // OnFrame moves the card once more in the frame of the release, so target fits the final
    // position.
    if (!target) {
        held->MoveBack();
        return false;
    }
    target->Light(false);
    // Runs before the card joins the list, so Settle finds the place's earlier cards there without
    // the new one.
    Settle(*target, *held);
    target->words.push_back(held);
    // ReadAnswers numbers cards by their order in this list, so a row has to be sorted from left
    // to right.
    if (isRow) std::ranges::stable_sort(target->words, {}, [](auto& word) { return word->object->Position().x; });
    target = nullptr;
    return true;
}

SubQuestion* Question::PlaceFor(const Word&, Vec2 finger) const {
    // If places overlap, the first in the order of the information wins.
    auto place = std::ranges::find_if(subQuestions, [&](auto& each) { return each->IsOnLine(finger); });
    return place == subQuestions.end() ? nullptr : place->Get();
}

// ---------- Answers

AnswerList Question::ReadAnswers() const {
    AnswerList answers;
    for (auto& place : subQuestions) {
        // Numbering starts again in each place: two cards in the first and one in the second get
        // 0, 1 and 0.
        int number = 0;
        for (auto& word : place->words) {
            answers.push_back(NewAnswer(*information, place->Information().subQuestionIndex, word->Information().answerString, number++));
            Describe(*answers.back(), *word);
        }
    }
    return answers;
}

void Question::SaveAnswer() {
    playerAnswer = ReadAnswers();
    // IsComplete looks at the answers just read. Later corrections are still saved, but they no
    // longer turn the page.
    if (!m_IsFirstTime || !IsComplete()) return;
    m_IsFirstTime = false;
    controller->TurnNextQuestion(false);
}

}  // namespace PaperTest
