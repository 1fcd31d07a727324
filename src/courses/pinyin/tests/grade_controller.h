#pragma once
#include "courses/pinyin/tests/grading.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace PaperTest {

// A question with a wrong answer, or one wrong part of it.
struct Mistake {
    QuestionRecord question;
    std::optional<int> part;
};

// The end of a paper test: the result and, on the back of the sheet, the mistakes. A toggle turns the sheet over.
class GradeController : public Component {
public:
    static inline Ref<GradeController> _instance;

    std::vector<Mistake> mistakes;  // in the order of the paper; filled when the result is shown

    void OnToggleButtonClick(bool check);
    void ShowToggle() { m_MistakeGradeToggle->object->SetActive(true); }

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ChangeModule(bool isMistake);

    Ref<SceneObject> m_ExaminationModule, m_MistakeModule;
    Ref<Toggle> m_MistakeGradeToggle;
};

// Grades the paper question by question and records the score in the course's progress.
class ExaminationController : public Component {
public:
    void OnStart() override;

private:
    SC_PRIVATE;
    void LoadQuestionInformation();
    void InitInformation();

    Ref<SceneObject> m_AddOrderObject;  // parent of the questions
    Ref<Text> m_ExaminationNameText, m_PlayerNameText, m_PlayingTimeText, m_GradeNumText;
};

// Shows one mistake at a time, with the child's answer and the right one. It starts when it is first shown, after the grading.
class MistakeController : public Component {
public:
    void OnNextButtonClick() { TurnTo(m_CurrentQuestionIndex + 1); }
    void OnLastButtonClick() { TurnTo(m_CurrentQuestionIndex - 1); }

    void OnStart() override;

private:
    SC_PRIVATE;
    void TurnTo(int questionIndex);
    Task<> TurnToMistake(int questionIndex);

    Ref<SceneObject> m_AddOrderObject;
    Ref<Text> m_CurrentIndexText, m_MistakeNumText;
    Ref<Button> m_NextButton, m_LastButton;
    std::vector<Ref<SceneObject>> m_MistakeAnswerList;
    int m_CurrentQuestionIndex = 0;
};

}  // namespace PaperTest
