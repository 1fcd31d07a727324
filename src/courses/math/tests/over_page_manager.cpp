#include "courses/math/tests/over_page_manager.h"

#include "account/membership.h"
#include "courses/math/tests/math_game_manager.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "shell/audio_helper.h"

SC_CLASS(Feedback, Component, title, question, content, btnPrevious, btnNext, ShowFeedbackPage, UpdateTitle, Close)
SC_CLASS(OverPageManager, Component, userName, userScore, content, btnWrong, feedback, audio, ShowOverPage)

using namespace MathTest;

void OverPageManager::ShowOverPage() {
    auto& test = *MathGameManager::ProxyFace;
    object->SetActive(true);
    userName->text = Membership::Instance().Nickname();
    userScore->text = std::to_string(test.Score());
    btnWrong->SetActive(!test.WrongSteps().empty());
    for (int i = 0; i < test.max_step(); ++i) {
        auto* record = Spawn("MathPrefabs/Test/Record", content);
        record->Need<Text>("Number")->text = std::to_string(i + 1);
        record->Need<Image>("Mark")->sprite = Load<Sprite>(test.examDatas[size_t(i)].value ? "Sprites/Exam/right" : "Sprites/Exam/wrong");
    }
    AudioHelper::PlayAudio(audio, test.WrongSteps().empty() ? "MathTest/all_right" : "MathTest/over");
}

void Feedback::ShowFeedbackPage() {
    object->SetActive(true);
    UpdateTitle(0);
}

void Feedback::UpdateTitle(int value) {
    auto& test = *MathGameManager::ProxyFace;
    auto wrong = test.WrongSteps();
    if (wrong.empty()) return;
    current = std::clamp(current + value, 0, int(wrong.size()) - 1);
    title->text = "错误" + std::to_string(current + 1) + "/" + std::to_string(wrong.size());
    btnPrevious->SetActive(current > 0);
    btnNext->SetActive(current + 1 < int(wrong.size()));

    auto step = size_t(wrong[size_t(current)]);
    auto& asked = test.Questions()[step];
    question->text = asked.text;
    for (auto* old : content->Children()) DestroyNow(old);
    for (size_t option = 0; option < asked.options.size(); ++option) ShowChip(asked, test.examDatas[step].answer.value_or(Answer()), option);
}

// A thing, where it belongs, and whether the child knew.
void Feedback::ShowChip(const DataInfo& asked, const Answer& answer, size_t option) {
    auto* chip = Spawn("MathPrefabs/Test/Chip", content);
    auto& own = asked.options[option];
    ShowThings(chip->Need("Things"), own.things);
    bool isPair = asked.kind == QuestionKind::DrawLine || asked.kind == QuestionKind::Drag;
    chip->Need("Partner")->SetActive(isPair);
    if (isPair) ShowThings(chip->Need("Partner"), asked.kind == QuestionKind::DrawLine ? own.partner : own.right ? *asked.right : *asked.left);
    bool isKnown = IsRight(asked, answer, option);
    chip->Need("Right")->SetActive(isPair || own.right);
    auto* mark = chip->Need<Image>("Mark");
    mark->object->SetActive(isPair || own.right || !isKnown);
    mark->sprite = Load<Sprite>(isKnown ? "Sprites/Exam/right" : "Sprites/Exam/wrong");
}
