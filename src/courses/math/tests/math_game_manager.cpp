/*
 * Runs a test from its first question to the score page. OnStart makes one result per question,
 * InitData has the stage draw the current one, and Ask keeps the answer area closed while the
 * voice speaks. Touch judges the answer and starts Judge, which repeats the question or goes on
 * through NextStep, until GameSet opens the score page. Two flags guard this cycle: isOpen decides
 * whether an answer can be given, and isJudged keeps Speak quiet from the submission until the
 * next question is in place.
 */
#include "courses/math/tests/math_game_manager.h"

#include "courses/math/tests/exam_scene_helper.h"
#include "courses/math/tests/over_page_manager.h"
#include "engine/motion/tween.h"
#include "engine/ui/drop_down.h"
#include "hotfix/bundle_cache.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"

SC_CLASS(MathTest::AnswerArea, Component, isOpen)
SC_CLASS(MathTest::TestStage, Component)
SC_CLASS(MathGameManager, Component, id, step, test_mode, player1, player2, overPage, Touch, Speak, OnClick)
SC_CLASS(TestMode, Component, OnValueChanged)
SC_ALIAS("MathTest.MathGameManager", MathGameManager)
SC_ALIAS("MathTest.TestMode", TestMode)

void MathTest::AnswerArea::Set(size_t option, int value) {
    answer[option] = value;
    if (onChange) onChange(IsWhole());
}
bool MathTest::AnswerArea::IsWhole() const { return std::ranges::find(answer, kNothing) == answer.end(); }

void MathGameManager::OnStart() {
    stage = FindComponent<MathTest::TestStage>();
    auto text = ResourcesUtil::Load<TextAsset>("Json/" + std::to_string(id) + "/question.json");
    examDatas.resize(size_t(stage ? stage->Read(text ? text->text : "") : 0));
    // A scene without a stage ends here too, as it counts zero questions. The clamp below needs at
    // least one.
    if (examDatas.empty()) return GameManager::Instance()->ShowMsg("题目暂未上传", &ExamSceneHelper::ActionBack);
    step = std::clamp(step, 0, max_step() - 1);
    if (!player1) player1 = NewObject("player1")->Add<AudioSource>();
    if (!player2) player2 = NewObject("player2")->Add<AudioSource>();
    if (!overPage) overPage = FindComponent<OverPageManager>(true);
    InitData();
    Speak();
}

void MathGameManager::InitData() {
    area = stage->Show(step);
    area->onChange = WhileHere([this](bool isWhole) { ShowReady(isWhole); });
    ShowReady(false);
}

// ---------- A question

void MathGameManager::Speak() {
    // A second request during the reading is dropped, so two voices never overlap.
    if (!isJudged && !asking.IsRunning()) asking = Start(Ask());
}

// The question can't be answered while it is being read aloud.
Task<> MathGameManager::Ask() {
    area->isOpen = false;
    // The readiness is unchanged, but the stage must hear of it again because IsAsking has
    // changed.
    ShowReady(isReady);
    stage->ShowMood(MathTest::Mood::Talking);
    auto voice = co_await stage->VoiceOf(step);
    if (voice) {
        player1->Play(voice);
        co_await Seconds(voice->Length());
    }
    stage->ShowMood(MathTest::Mood::Calm);
    area->isOpen = true;
    ShowReady(isReady);
}

void MathGameManager::ShowReady(bool ready) {
    isReady = ready;
    stage->ShowReady(ready, IsAsking());
}

void MathGameManager::Touch() {
    if (!isReady || !IsAsking()) return;
    // Closing the area also makes a second tap on submit fail the check above.
    area->isOpen = false;
    isJudged = true;
    auto& data = examDatas[size_t(step)];
    // Both fields are stored before Score is called below, so that the score includes this
    // question.
    data.answer = area->GetAnswer();
    data.value = stage->IsRight(step, *data.answer);
    Log("该题:" + std::string(data.value ? "True" : "False"));
    ShowReady(false);
    // In test mode a wrong last answer is asked again, so saving waits until it is right.
    bool isLast = step + 1 == max_step() && (data.value || !test_mode);
    if (int level = ExamSceneHelper::LevelId; isLast && level > 0)  // right away, since the child may leave before the score appears
        MathStudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Exam, Score());
    Start(Judge(data.value));
}

Task<> MathGameManager::Judge(bool isRight) {
    constexpr double kSeen = 0.7;
    stage->PlayEffect(isRight, player2);
    stage->ShowMood(isRight ? MathTest::Mood::Glad : MathTest::Mood::Sad);
    co_await Seconds(kSeen);
    if (isRight || !test_mode) co_return co_await NextStep();
    InitData();
    // Must come before Speak, which does nothing while the flag is set.
    isJudged = false;
    Speak();
}

Task<> MathGameManager::NextStep() {
    co_await Slide(0, -stage->Width());
    // isJudged stays set here, so the voice can't start again behind the score page.
    if (step + 1 == max_step()) co_return GameSet();
    ++step;
    InitData();
    co_await Slide(stage->Width(), 0);
    isJudged = false;
    Speak();
}
Task<> MathGameManager::Slide(float from, float to) {
    constexpr double kSeconds = 0.5;
    auto* slider = stage->Slider();
    Vec3 place = slider->LocalPosition();
    slider->SetLocalPosition({from, place.y, place.z});
    Tween::MoveLocalX(slider, to, kSeconds).Ease(Ease::CubicInOut);
    // The small extra lets the tween finish before the next slide sets the position anew.
    co_await Seconds(kSeconds + 0.05);
}

// ---------- The end

std::vector<int> MathGameManager::WrongSteps() const {
    std::vector<int> wrong;
    for (int i = 0; i < max_step(); ++i)
        if (!examDatas[size_t(i)].value) wrong.push_back(i);
    return wrong;
}
// Whole per cent, rounded down: one mistake in three questions gives 2 * 100 / 3 = 66. A question
// without an answer counts as a mistake, since its value starts as false.
int MathGameManager::Score() const { return examDatas.empty() ? 0 : (max_step() - int(WrongSteps().size())) * 100 / max_step(); }

void MathGameManager::GameSet() {
    Log("错题都保存在数组里，有" + std::to_string(WrongSteps().size()) + "个错题");
    overPage->ShowOverPage();
}

void MathGameManager::OnClick() { ExamSceneHelper::ActionBack(); }

void TestMode::OnStart() {
    // Row 0 stands for "on", so without a drop-down list the mode is simply turned on.
    OnValueChanged(0);
    if (auto* list = Get<DropDown>()) list->onChange.Add(this, &TestMode::OnValueChanged);
}
void TestMode::OnValueChanged(int value) {
    if (MathGameManager::ProxyFace) MathGameManager::ProxyFace->test_mode = value == 0;
}
