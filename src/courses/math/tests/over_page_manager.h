#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"

// Reviews the mistakes question by question: the child's answer and the right one.
class Feedback : public Component {
public:
    Ref<Text> title, question;
    Ref<SceneObject> content;  // the options, and the child's answer
    Ref<SceneObject> btnPrevious, btnNext;

    void ShowFeedbackPage();
    void UpdateTitle(int value);  // -1: the previous mistake, 1: the next one
    void Close() { object->SetActive(false); }

private:
    int current = 0;  // index among the mistakes
};

// The end of a maths test: the child's name, the score, and a mark for each question.
class OverPageManager : public Component {
public:
    Ref<Text> userName, userScore;
    Ref<SceneObject> content;
    Ref<SceneObject> btnWrong;
    Ref<Feedback> feedback;
    Ref<AudioSource> audio;

    void ShowOverPage();
};
