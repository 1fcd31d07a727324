/*
 * Presents a maths test: it reads the questions, shows one at a time in the layout for its kind,
 * and builds the content of the pages for results and wrong answers. Read has to come first, as
 * the methods that take a step use it as an index into the questions, counted from 0. The child's
 * answers aren't kept here but taken from MathGameManager::ProxyFace.
 */
#include "courses/math/tests/board.h"

#include "courses/math/tests/math_game_manager.h"
#include "courses/math/tests/over_page_manager.h"
#include "engine/audio/speech.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/ui/layout.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"

SC_CLASS(MathTest::Board, MathTest::TestStage, slider, question, label, submit, speaker)

namespace MathTest {

int Board::Read(const std::string& json) {
    questions = ReadQuestions(json);
    return int(questions.size());
}

AnswerArea* Board::Show(int step) {
    auto& asked = questions[size_t(step)];
    question->text = asked.text;
    // Step 0 of 10 questions reads 1/10.
    label->text = std::to_string(step + 1) + "/" + std::to_string(questions.size());
    QuestionLayout* layout = nullptr;
    // The same pass switches off layouts for other kinds, so that none is left over from the
    // question before. One of them must serve this kind, as `layout` is used right after the loop.
    for (auto* each : slider->GetAllBelow<QuestionLayout>()) {
        bool serves = each->Serves(asked.kind);
        each->object->SetActive(serves);
        if (serves) layout = each;
    }
    layout->Show(asked);
    return layout;
}

Task<Shared<AudioClip>> Board::VoiceOf(int step) { return LoadVoice("Audios/MathTest/" + questions[size_t(step)].text); }

void Board::ShowReady(bool isReady, bool isOpen) {
    // The button needs both flags, while the mark below shows a ready answer even when `isOpen` is
    // false.
    submit->interactable = isReady && isOpen;
    submit->object->Need("Ready")->SetActive(isReady);
}

void Board::ShowMood(Mood mood) {
    // In the order of Mood, whose value is the index here; a new mood needs an entry at the same
    // place.
    constexpr const char* kAnimations[] = {"idle", "talk", "cheer", "sad"};
    speaker->Play(kAnimations[int(mood)], mood == Mood::Glad || mood == Mood::Sad ? 1 : 0);
}

void Board::PlayEffect(bool isRight, AudioSource* player) { AudioHelper::PlayAudio(player, isRight ? "MathTest/right" : "MathTest/wrong"); }

void Board::ShowRecords(OverPageManager& page) {
    auto& test = *MathGameManager::ProxyFace;
    GameManager::Instance()->HideBtnBack();  // the page has a button of its own for leaving
    for (int i = 0; i < test.max_step(); ++i) {
        auto* record = Spawn("MathPrefabs/Test/Record", page.content);
        record->Need<Text>("Number")->text = std::to_string(i + 1);
        record->Need<Image>("Mark")->sprite = Load<Sprite>(test.examDatas[size_t(i)].value ? "Sprites/Exam/right" : "Sprites/Exam/wrong");
    }
    AudioHelper::PlayAudio(page.audio, test.WrongSteps().empty() ? "MathTest/all_right" : "MathTest/over");
}

void Board::ShowWrong(Feedback& page, int step) {
    auto& asked = questions[size_t(step)];
    page.question->text = asked.text;
    // Chips from an earlier call must go before new ones are added to the same content.
    for (auto* old : page.content->Children()) DestroyNow(old);
    int count = int(asked.options.size()), inRow = 4;
    // Up to four options share a row of four columns. More are split into two rows, the upper one
    // longer if the count is odd: 7 options give 4 columns, so 4 and 3.
    page.content->Need<GridLayout>()->columns = count > inRow ? (count + 1) / 2 : inRow;
    // A question without an answer gets an empty one, so none of its options counts as chosen.
    auto answer = MathGameManager::ProxyFace->examDatas[size_t(step)].answer.value_or(Answer());
    for (size_t option = 0; option < asked.options.size(); ++option) ShowChip(page.content, asked, answer, option);
}

// Shows an option, where it belongs, and whether the child knew. In choice questions, only chosen options are marked.
void Board::ShowChip(SceneObject* content, const DataInfo& asked, const Answer& answer, size_t option) {
    auto* chip = Spawn("MathPrefabs/Test/Chip", content);
    auto& own = asked.options[option];
    bool isPair = asked.kind == QuestionKind::DrawLine || asked.kind == QuestionKind::Drag;
    ShowThings(chip->Need(isPair ? "Things" : "Alone"), own.things, MostThings(asked, &SpriteField::things));
    if (asked.kind == QuestionKind::DrawLine) ShowThings(chip->Need("Partner"), own.partner, MostThings(asked, &SpriteField::partner));
    // The partner of a dragged option is the side where it belongs, so a drag question needs both
    // `left` and `right`.
    if (asked.kind == QuestionKind::Drag) ShowThings(chip->Need("Partner"), own.right ? *asked.right : *asked.left);
    // The size is checked before the entry is read, as an answer may hold fewer entries than there
    // are options.
    bool isKnown = MathTest::IsRight(asked, answer, option), isChosen = option < answer.size() && answer[option] != kNothing;
    // Pairs show the correct partner, so the sign fits each of them; in choice questions it is for
    // the right options.
    chip->Need("Right")->SetActive(isPair || own.right);
    auto* mark = chip->Need<Image>("Mark");
    mark->object->SetActive(isPair || isChosen);
    mark->sprite = Load<Sprite>(isKnown ? "Sprites/Exam/right" : "Sprites/Exam/wrong");
}

}  // namespace MathTest
