#pragma once
#include "courses/math/tests/test_stage.h"

class OverPageManager;

// The result of a question: the last answer, if there was one.
struct ExamData {
    std::optional<MathTest::Answer> answer;
    bool value = false;  // whether the answer was right
};

// Plays the test of a pack: a voice asks, the child answers and submits, and the next question slides in. After the last
// question come the score and a review of the mistakes. The pack's scene names the test:
//
//   <Use template="MathPrefabs/Test/Player"><MathGameManager id="5"/></Use>        reads the questions from Json/5/question.json
//
// or brings its own stage, with a `StaticConfig`.
class MathGameManager : public Component {
public:
    static inline Ref<MathGameManager> ProxyFace;

    int id = 0;
    int step = 0;            // index of the current question
    bool test_mode = false;  // a wrong answer repeats the question
    std::vector<ExamData> examDatas;

    void Touch();  // submits the answer
    void Speak();  // repeats the question
    void OnClick();  // leaves the test

    int max_step() const { return int(examDatas.size()); }
    std::vector<int> WrongSteps() const;
    int Score() const;
    bool IsAsking() const { return area && area->isOpen; }
    MathTest::TestStage* Stage() const { return stage; }
    MathTest::AnswerArea* Area() const { return area; }

    void OnWake() override { ProxyFace = this; }
    void OnStart() override;

private:
    SC_PRIVATE;
    void InitData();
    Task<> Ask();
    Task<> Judge(bool isRight);
    Task<> NextStep();
    void GameSet();
    void ShowReady(bool isReady);
    Task<> Slide(float from, float to);

    Ref<AudioSource> player1, player2;  // the voice, and the effects
    Ref<OverPageManager> overPage;

    Ref<MathTest::TestStage> stage;
    Ref<MathTest::AnswerArea> area;
    bool isReady = false, isJudged = false;
    TaskHandle asking;
};

// Makes wrong answers repeat the question, for people who try out a test. On a drop-down list, the first row turns it on.
class TestMode : public Component {
public:
    void OnValueChanged(int value);
    void OnStart() override;
};
