#pragma once
#include "courses/math/tests/test_stage.h"

class OverPageManager;

// How one question ended: the answer that was given last. None while it wasn't answered.
struct ExamData {
    std::optional<MathTest::Answer> answer;
    bool value = false;  // it was right
};

// Plays the test of a pack: a voice asks, the child answers and submits, and the next question slides in. After the last one
// come the score, and what was wrong. The scene of the pack names the test:
//
//   <Use template="MathPrefabs/Test/Player"><MathGameManager id="5"/></Use>        its questions are Json/5/question.json
//
// or brings a stage of its own, with a `StaticConfig`.
class MathGameManager : public Component {
public:
    static inline Ref<MathGameManager> ProxyFace;

    int id = 0;
    int step = 0;            // of the question that is asked, from 0
    bool test_mode = false;  // a wrong answer asks again instead of going on
    std::vector<ExamData> examDatas;

    void Touch();  // submits the answer
    void Speak();  // asks once more
    void OnClick();  // leaves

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

    Ref<AudioSource> player1, player2;  // the voice; effects
    Ref<OverPageManager> overPage;

    Ref<MathTest::TestStage> stage;
    Ref<MathTest::AnswerArea> area;
    bool isReady = false, isJudged = false;
    TaskHandle asking;
};

// Switches to asking again, for whoever tries out a test. On a drop-down list, its first row does.
class TestMode : public Component {
public:
    void OnValueChanged(int value);
    void OnStart() override;
};
