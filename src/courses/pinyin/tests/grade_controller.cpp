/*
 * Grades a finished test, shows the result and lets the child look through the mistakes.
 * `ExaminationController` shows each question, adds its points to the shared `ReadAnswer` and
 * collects the wrong answers in `GradeController`. `MistakeController` builds its pages from that
 * list once, when it starts, so the grading has to be done by then. `GradeController` slides
 * between the two sides.
 */
#include "courses/pinyin/tests/grade_controller.h"

#include "account/membership.h"
#include "courses/pinyin/tests/grade_question.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_CLASS(PaperTest::GradeController, Component, m_ExaminationModule, m_MistakeModule, m_MistakeGradeToggle, OnToggleButtonClick)
SC_CLASS(PaperTest::ExaminationController, Component, m_AddOrderObject, m_ExaminationNameText, m_PlayerNameText, m_PlayingTimeText, m_GradeNumText)
SC_CLASS(PaperTest::MistakeController, Component, m_AddOrderObject, m_CurrentIndexText, m_MistakeNumText, m_NextButton, m_LastButton,
         OnNextButtonClick, OnLastButtonClick)

namespace PaperTest {
namespace {

constexpr float kScreenHeight = 720, kBeyond = 120;  // UI units

}  // namespace

// ---------- Both sides of the sheet

void GradeController::OnWake() { _instance = this; }
void GradeController::OnStart() { Ref(GameManagerSpell::Instance())->ShowBtnBack(); }

// A checked toggle stands for the result, so the value is turned round.
void GradeController::OnToggleButtonClick(bool check) { Start(ChangeModule(!check)); }

Task<> GradeController::ChangeModule(bool isMistake) {
    constexpr double kSlide = 0.5, kInAll = 0.6;
    // Locked until the slide is over, so that two slides can't run against each other. The wait of
    // 0.6 seconds is a little longer than the movement of 0.5.
    m_MistakeGradeToggle->interactable = false;
    auto leaving = isMistake ? m_ExaminationModule : m_MistakeModule;
    (isMistake ? m_MistakeModule : m_ExaminationModule)->SetActive(true);
    // The result leaves upwards to 840 while the mistakes rise from -720 to 0. On the way back,
    // the result returns to 0 and the mistakes sink to -720.
    Tween::MoveLocalY(m_ExaminationModule, isMistake ? kScreenHeight + kBeyond : 0, kSlide);
    Tween::MoveLocalY(m_MistakeModule, isMistake ? 0 : -kScreenHeight, kSlide);
    co_await Seconds(kInAll);
    m_MistakeGradeToggle->interactable = true;
    // Switched off only after the wait, or the side would vanish instead of sliding out.
    leaving->SetActive(false);
}

// ---------- The result

void ExaminationController::OnStart() {
    auto& reader = ReadTestInformation::getInstance();
    if (!reader.CurrentTestInformation) return;  // happens if the scene was opened directly
    // Goes first, because `InitInformation` and the saved progress read the grade that it adds up.
    LoadQuestionInformation();
    InitInformation();
    auto score = float(ReadAnswer::getInstance().PlayerGrade());
    // `TestIndex` counts from 0 and the progress from 1, so test 4 is saved as 5.
    ProgressService::getInstance().UpdateProgressForIndex(reader.TestIndex + 1, LevelResTypeSpell::Exam, score);
}

void ExaminationController::LoadQuestionInformation() {
    auto& sheet = ReadAnswer::getInstance();
    // Points are added to the stored grade, so it has to start from 0 each time.
    sheet.SetPlayerGrade(0);
    int number = 0;
    for (auto& question : ReadTestInformation::getInstance().RandomQuestionList) {
        auto* copy = Spawn("Prefabs/Test/Grade/QuestionItem", m_AddOrderObject);
        copy->Need<Text>("Tittle")->text = ApplicationUtilSpell::GetChineseNum(++number) + "、" + question->questionName;
        auto grading = ShowAnswers(copy->Need("SubQuestions"), *question, false);
        // Add the points one part at a time: if a test has too many points, only those beyond 100 are lost.
        for (int points = grading.points; points > 0; points -= question->gradeNum) sheet.SetPlayerGrade(sheet.PlayerGrade() + question->gradeNum);
        auto& mistakes = GradeController::_instance->mistakes;
        // Linking and sorting questions get an entry for each wrong part: two wrong parts make two
        // pages. Other questions get one entry without a part, whatever was wrong in them.
        if (question->questionType == QuestionType::Link || question->questionType == QuestionType::Classify)
            for (int part : grading.wrongParts) mistakes.push_back({question, part});
        else if (!grading.isRight) mistakes.push_back({question, {}});
    }
}

void ExaminationController::InitInformation() {
    constexpr int kFullMarks = 100;
    auto& sheet = ReadAnswer::getInstance();
    m_ExaminationNameText->text = ReadTestInformation::getInstance().CurrentTestInformation->testName;
    m_PlayingTimeText->text = sheet.GetUsedTime();
    m_GradeNumText->text = std::to_string(sheet.PlayerGrade());
    m_PlayerNameText->text = MembershipPinYin::Instance().NickName();
    // With full marks there is nothing to look through, so the toggle isn't shown.
    if (sheet.PlayerGrade() < kFullMarks) GradeController::_instance->ShowToggle();
}

// ---------- The mistakes

void MistakeController::OnStart() {
    for (auto& [question, part] : GradeController::_instance->mistakes) {
        auto* page = Spawn("Prefabs/Test/Grade/MistakeAnswer", m_AddOrderObject);
        // The list is empty only for the first page, which is therefore the one that is visible.
        page->SetActive(m_MistakeAnswerList.empty());
        ShowAnswers(page->Need("FalseAnswer"), *question, false, part);
        ShowAnswers(page->Need("TrueAnswer"), *question, true, part);
        m_MistakeAnswerList.push_back(page);
    }
    m_CurrentIndexText->text = "1";
    m_MistakeNumText->text = std::to_string(m_MistakeAnswerList.size());
}

void MistakeController::TurnTo(int questionIndex) {
    // Steps beyond either end are ignored: with three pages, -1 and 3 do nothing. That also covers
    // an empty list.
    if (questionIndex >= 0 && questionIndex < std::ssize(m_MistakeAnswerList)) Start(TurnToMistake(questionIndex));
}
Task<> MistakeController::TurnToMistake(int questionIndex) {
    // Both buttons rest for 0.2 seconds, so quick taps can't start a second turn during the first.
    m_NextButton->interactable = m_LastButton->interactable = false;
    m_MistakeAnswerList[size_t(m_CurrentQuestionIndex)]->SetActive(false);
    m_MistakeAnswerList[size_t(questionIndex)]->SetActive(true);
    // Changed only after the old page is hidden, since the old index is needed to find it.
    m_CurrentQuestionIndex = questionIndex;
    m_CurrentIndexText->text = std::to_string(questionIndex + 1);
    co_await Seconds(0.2);
    m_NextButton->interactable = m_LastButton->interactable = true;
}

}  // namespace PaperTest
