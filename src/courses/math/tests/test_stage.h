#pragma once
#include "courses/math/tests/question.h"
#include "engine/audio/audio_source.h"

class OverPageManager;
class Feedback;

namespace MathTest {

// The area in which a question is answered. Taps, lines and drags only count while it is open.
class AnswerArea : public Component {
public:
    std::function<void(bool isWhole)> onChange;  // `isWhole`: the answer can be submitted
    bool isOpen = false;

    const Answer& GetAnswer() const { return answer; }

protected:
    void Set(size_t option, int value);
    virtual bool IsWhole() const;

    Answer answer;
};

enum class Mood { Calm, Talking, Glad, Sad };

// Where a test is played: the app's own board, or a scene that is supplied by a pack. `MathGameManager` leads through the
// questions, numbered from 0, in the same way on both.
class TestStage : public Component {
public:
    virtual int Read(const std::string& json) = 0;  // returns the number of questions
    virtual AnswerArea* Show(int step) = 0;         // called again for the same step after a wrong answer
    virtual bool IsRight(int step, const Answer& answer) const = 0;
    virtual Task<Shared<AudioClip>> VoiceOf(int step) = 0;
    virtual void ShowReady(bool isReady, bool isOpen) = 0;  // updates the submit button
    virtual void ShowMood(Mood mood) = 0;                   // of the figure that asks
    virtual void PlayEffect(bool isRight, AudioSource* player) = 0;

    // The object that carries the questions, and how far it has to move until they are off screen.
    virtual SceneObject* Slider() const = 0;
    virtual float Width() const = 0;

    virtual void ShowRecords(OverPageManager& page) = 0;
    virtual void ShowWrong(Feedback& page, int step) = 0;
};

}  // namespace MathTest
