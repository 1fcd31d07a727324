/*
 * Draws the questions of a pack for the game manager, which drives it through the TestStage
 * interface. Read comes first: the number it returns sets how many steps are played, and after
 * that one step number picks the question to show, voice and judge. Judging is left to the free
 * function IsRight, apart from any drawing.
 */
#pragma once
#include "courses/math/tests/question_layout.h"
#include "courses/math/tests/test_stage.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace MathTest {

// The app's own stage, which draws each question from the data of its pack (MathPrefabs/Test/Player).
class Board : public TestStage {
public:
    Ref<SceneObject> slider;
    Ref<Text> question, label;
    Ref<Button> submit;
    Ref<ArmatureView> speaker;

    int Read(const std::string& json) override;
    AnswerArea* Show(int step) override;
    // Doesn't check the range: step has to lie within questions, so Read must not return more than
    // their number.
    bool IsRight(int step, const Answer& answer) const override { return MathTest::IsRight(questions[size_t(step)], answer); }
    Task<Shared<AudioClip>> VoiceOf(int step) override;
    void ShowReady(bool isReady, bool isOpen) override;
    void ShowMood(Mood mood) override;
    void PlayEffect(bool isRight, AudioSource* player) override;
    SceneObject* Slider() const override { return slider; }
    float Width() const override { return 1500; }  // wider than every screen
    void ShowRecords(OverPageManager& page) override;
    void ShowWrong(Feedback& page, int step) override;

private:
    void ShowChip(SceneObject* content, const DataInfo& asked, const Answer& answer, size_t option);

    std::vector<DataInfo> questions;
};

}  // namespace MathTest
