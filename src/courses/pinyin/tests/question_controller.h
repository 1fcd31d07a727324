#pragma once
#include "courses/pinyin/tests/question.h"

namespace PaperTest {

// What the paper is busy with. Cards and buttons only react in the state None.
enum class QuestionState { None, DoingTest, MovingTest, TouchingForMove, TouchButton };

// Starts the paper of the current test when its screen opens.
class ExamGameController : public Component {
public:
    void OnStart() override;

private:
    void LoadTestInformation();
};

// The paper: one page per question, in random order, shown one at a time. The last page leads to the result.
class QuestionController : public Component {
public:
    PaperTest::QuestionState QuestionState = PaperTest::QuestionState::None;
    bool IsFirstQuestion() const { return m_CurrentQuestionIndex == 0; }
    bool IsLastQuestion() const { return m_CurrentQuestionIndex + 1 >= m_Questions.size(); }
    Question* CurrentQuestion() const { return m_Questions.empty() ? nullptr : m_Questions[m_CurrentQuestionIndex].Get(); }

    void LoadQuestionInformation();
    void TurnNextQuestion(bool isFinish);  // on the last page, asks whether to hand in
    void TurnLastQuestion();
    void AskToHandIn();
    void PlayTittleAudio();
    void PlayTouchEffect();

    void OnFrame() override;

private:
    void SaveAnswer();
    Task<> MoveQuestion(bool isNext);

    std::vector<Ref<Question>> m_Questions;
    size_t m_CurrentQuestionIndex = 0;
    bool isHandedIn = false;
};

// The buttons beside the pages: back and forward, repeat the title, and hand in, which appears with the last page.
class UIManager : public Component {
public:
    void ShowSubmitButton() { Button("btn_Submit")->SetActive(true); }

    void OnStart() override;

private:
    SceneObject* Button(const char* name) const { return object->Need(name); }
    void OnChangeButtonClick(SceneObject* button);
    Task<> ShowPressed(Ref<SceneObject> button, const char* picture);

    Ref<QuestionController> controller;
};

}  // namespace PaperTest
