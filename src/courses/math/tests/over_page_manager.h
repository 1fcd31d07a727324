#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"

// What was wrong, question by question: the child's answer and the right one.
class Feedback : public Component {
public:
    Ref<Text> title, question;
    Ref<SceneObject> content;  // what there was to choose, and what the child did with it
    Ref<SceneObject> btnPrevious, btnNext;

    void ShowFeedbackPage();
    void UpdateTitle(int value);  // -1 to the one before, 1 to the next
    void Close() { object->SetActive(false); }

private:
    int current = 0;  // of the wrong ones, from 0
};

// The end of a maths test: whose it was, the score, and a sign for each question.
class OverPageManager : public Component {
public:
    Ref<Text> userName, userScore;
    Ref<SceneObject> content;
    Ref<SceneObject> btnWrong;
    Ref<Feedback> feedback;
    Ref<AudioSource> audio;

    void ShowOverPage();
};
