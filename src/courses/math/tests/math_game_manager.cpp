#include "courses/math/tests/math_game_manager.h"

#include "courses/math/tests/exam_scene_helper.h"
#include "courses/math/tests/over_page_manager.h"
#include "engine/audio/speech.h"
#include "engine/motion/tween.h"
#include "hotfix/bundle_cache.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"

SC_CLASS(MathGameManager, Component, id, step, test_mode, slider, question, label, submit, speaker, player1, player2, overPage, Touch,
         Speak, OnClick)
SC_CLASS(TestMode, Component, OnValueChanged)

namespace {

constexpr float kOutside = 1500;  // beyond every screen
constexpr double kSlide = 0.5;

}  // namespace

void MathGameManager::OnWake() {
    ProxyFace = this;
    if (auto text = ResourcesUtil::Load<TextAsset>("Json/" + std::to_string(id) + "/question.json")) questions = MathTest::ReadQuestions(text->text);
    examDatas.resize(questions.size());
    step = std::clamp(step, 0, std::max(0, max_step() - 1));
}

void MathGameManager::OnStart() {
    if (questions.empty()) return GameManager::Instance()->ShowMsg("题目暂未上传", &ExamSceneHelper::ActionBack);
    for (auto* each : slider->GetAllBelow<MathTest::QuestionLayout>())
        each->onChange = WhileHere([this](bool isWhole) { ShowReady(isWhole); });
    InitData();
    Speak();
}

void MathGameManager::InitData() {
    auto& asked = questions[size_t(step)];
    for (auto* each : slider->GetAllBelow<MathTest::QuestionLayout>()) {
        bool serves = each->Serves(asked.kind);
        each->object->SetActive(serves);
        if (serves) layout = each;
    }
    layout->Show(asked);
    question->text = asked.text;
    label->text = std::to_string(step + 1) + "/" + std::to_string(max_step());
    ShowReady(false);
}

// ---------- A question

void MathGameManager::Speak() {
    asking.Stop();
    asking = Start(Ask());
}

// Nothing can be answered while it speaks.
Task<> MathGameManager::Ask() {
    layout->isOpen = false;
    submit->interactable = false;
    speaker->Play("talk", 0);
    auto voice = co_await LoadVoice("Audios/MathTest/" + questions[size_t(step)].text);
    if (voice) {
        player1->Play(voice);
        co_await Seconds(voice->Length());
    }
    speaker->Play("idle", 0);
    layout->isOpen = true;
    submit->interactable = isReady;
}

void MathGameManager::ShowReady(bool ready) {
    isReady = ready;
    submit->interactable = ready;
    submit->object->Need("Ready")->SetActive(ready);
}

void MathGameManager::Touch() {
    if (!isReady || !IsAsking()) return;
    layout->isOpen = false;
    auto& data = examDatas[size_t(step)];
    data.answer = layout->GetAnswer();
    data.value = MathTest::IsRight(questions[size_t(step)], *data.answer);
    Log("该题:" + std::string(data.value ? "True" : "False"));
    ShowReady(false);
    bool isLast = step + 1 == max_step() && (data.value || !test_mode);
    if (int level = ExamSceneHelper::LevelId; isLast && level > 0)  // now: a child may leave before the score shows
        MathStudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Exam, Score());
    Start(Judge(data.value));
}

Task<> MathGameManager::Judge(bool isRight) {
    constexpr double kSeen = 0.7;
    AudioHelper::PlayAudio(player2, isRight ? "MathTest/right" : "MathTest/wrong");
    speaker->Play(isRight ? "cheer" : "sad", 1);
    co_await Seconds(kSeen);
    if (isRight || !test_mode) co_return co_await NextStep();
    layout->Show(questions[size_t(step)]);
    Speak();
}

Task<> MathGameManager::NextStep() {
    co_await Slide(0, -kOutside);
    if (step + 1 == max_step()) co_return GameSet();
    ++step;
    InitData();
    co_await Slide(kOutside, 0);
    Speak();
}
Task<> MathGameManager::Slide(float from, float to) {
    slider->SetLocalPosition({from, 0, 0});
    Tween::MoveLocalX(slider, to, kSlide).Ease(Ease::CubicInOut);
    co_await Seconds(kSlide + 0.05);
}

// ---------- The end

std::vector<int> MathGameManager::WrongSteps() const {
    std::vector<int> wrong;
    for (int i = 0; i < max_step(); ++i)
        if (!examDatas[size_t(i)].value) wrong.push_back(i);
    return wrong;
}
int MathGameManager::Score() const { return questions.empty() ? 0 : (max_step() - int(WrongSteps().size())) * 100 / max_step(); }

void MathGameManager::GameSet() {
    Log("错题都保存在数组里，有" + std::to_string(WrongSteps().size()) + "个错题");
    GameManager::Instance()->HideBtnBack();
    overPage->ShowOverPage();
}

void MathGameManager::OnClick() { ExamSceneHelper::ActionBack(); }

void TestMode::OnValueChanged(int value) {
    if (MathGameManager::ProxyFace) MathGameManager::ProxyFace->test_mode = value == 0;
}
