#pragma once
#include "courses/math/tests/scene_answers.h"

namespace MathTest {

// The stage of a scene that is supplied by a pack. The scene has the pictures, the layouts and both final pages;
// `question.json` has the texts. Options are objects named "object_1", "object_2", …
class StaticConfig : public TestStage {
public:
    std::vector<QuestionField> questionFields, re_questionFields;

    int Read(const std::string& json) override;
    AnswerArea* Show(int step) override;
    bool IsRight(int step, const Answer& answer) const override;
    Task<Shared<AudioClip>> VoiceOf(int step) override;
    void ShowReady(bool isReady, bool isOpen) override;
    void ShowMood(Mood mood) override;
    void PlayEffect(bool isRight, AudioSource* player) override;
    SceneObject* Slider() const override;
    float Width() const override { return 12.64f; }
    void ShowRecords(OverPageManager& page) override;
    void ShowWrong(Feedback& page, int step) override;

private:
    void LookAt(float height);

    std::vector<std::string> texts;
    std::vector<Ref<SceneObject>> layouts;  // by question; null until it has been asked
    Ref<SceneAnswer> area;
    int shown = -1;
    Ref<SceneObject> figure, btnBack;
    Vec3 backHome;
};

// ---------- Further settings of a scene, each of which occurs once

class AudioList : public Component {
public:
    std::vector<Shared<AudioClip>> clips;   // the voice for each question
    std::vector<Shared<AudioClip>> effect;  // for right and wrong answers
    std::vector<Shared<AudioClip>> enter;
    Ref<SceneObject> audio;  // the figure that asks
};
class SliderController : public Component {};

class TextManager : public Component {
public:
    Ref<Text> tips, label, question;
    std::vector<Ref<SceneObject>> specials;  // shown in place of the texts "特殊1", "特殊2", …

    void Show(const std::string& text, const std::string& place);
};

class TypeLayoutSelection : public Component {
public:
    std::vector<Ref<SceneObject>> types;          // for two options, for three, and for up and down
    std::vector<Ref<SceneObject>> special_types;  // for all other questions, in order

    // `special` is the number of earlier questions with a layout of their own.
    SceneObject* Show(OptionKind kind, size_t options, size_t special, float x);
};

class ButtonIron : public Component {
public:
    std::vector<Shared<Sprite>> irons;  // idle, and ready
    Ref<SpriteView> button;

    void Touch();
};

}  // namespace MathTest
