#pragma once
#include "courses/math/tests/question.h"
#include "engine/audio/audio_source.h"

class OverPageManager;
class Feedback;

namespace MathTest {

// Where a question is answered. Taps, lines and drags count while it is open.
class AnswerArea : public Component {
public:
    std::function<void(bool isWhole)> onChange;  // whether the answer can be submitted
    bool isOpen = false;

    const Answer& GetAnswer() const { return answer; }

protected:
    void Set(size_t option, int value);
    virtual bool IsWhole() const;

    Answer answer;
};

enum class Mood { Calm, Talking, Glad, Sad };

// What a test is played on: the house's board, or the scene of a pack that was made elsewhere. `MathGameManager` leads
// through the questions, numbered from 0, and is the same for both.
class TestStage : public Component {
public:
    virtual int Read(const std::string& json) = 0;  // gives the number of questions
    virtual AnswerArea* Show(int step) = 0;         // again: after a wrong answer
    virtual bool IsRight(int step, const Answer& answer) const = 0;
    virtual Task<Shared<AudioClip>> VoiceOf(int step) = 0;
    virtual void ShowReady(bool isReady, bool isOpen) = 0;  // on the button that submits
    virtual void ShowMood(Mood mood) = 0;                   // of the figure that asks
    virtual void PlayEffect(bool isRight, AudioSource* player) = 0;

    // What carries the questions, and how far it has to move until nothing of them shows.
    virtual SceneObject* Slider() const = 0;
    virtual float Width() const = 0;

    virtual void ShowRecords(OverPageManager& page) = 0;
    virtual void ShowWrong(Feedback& page, int step) = 0;
};

}  // namespace MathTest
