#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"
#include "shell/services.h"

// The course whose host a gate belongs to. `parental_gate.cpp` has a table of the differences.
enum class GateStyle { Literacy, Math, English, Spell };
SC_ENUM(GateStyle, Literacy, Math, English, Spell)

// A small multiplication that only a grown-up is expected to solve, in front of what a child shouldn't reach alone.
// Each host has one, shown by `GameManager::ShowParentalgate`. One of the two actions runs, once, unless the gate is
// opened again before. A wrong answer closes the gate like its button, and the next question is a new one.
class ParentalgateUI : public ParentalGate {
public:
    void ShowParentalgate(Action correctAction, Action cancelAction, const std::string& msg, const std::string& txt) override;
    void ShowParentalgate2(Action correctAction, Action cancelAction, const std::string& msg, const std::string& txt) override;
    bool IsShowParentalgate() const override { return isShowParentalgate; }

    int Answer() const { return answer; }  // for stories

    void OnClickAnswer(int index) { CheckAnswer(index); }
    void OnBtnClose() override;

    void OnWake() override;
    void OnEnable() override;
    void OnFrame() override;  // digits can be typed too

private:
    SC_PRIVATE;
    void Open(Action correct, Action cancel, const std::string& msg, const std::string& txt, const char* prompt);
    void Explain(const std::string& msg, const std::string& txt);
    void AskNewQuestion();
    int GetNum2(int num1) const;
    void CheckAnswer(int num);
    Task<> Judge(bool isCorrect);
    void Close(bool isCorrect);

    GateStyle style = GateStyle::Literacy;
    Ref<Text> textQuestion1, textQuestion2, textAnswerTens, textAnswerUnit;
    Ref<SceneObject> textMsg, textWifiMsg;
    Ref<AudioSource> audioSource;
    std::string plainMsg;  // shown when the caller gives no reason

    int answer = 0;
    int result = -1, secondResult = -1;  // digits that were typed; -1: not yet
    bool isShowParentalgate = false;
    Action correctAction, cancelAction;
    TaskHandle judging;
};
using MathParentalgateUI = ParentalgateUI;
using EnglishParentalgateUI = ParentalgateUI;
using ParentalgateUISpell = ParentalgateUI;
