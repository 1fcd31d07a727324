#pragma once
#include "courses/english/tests/assessment_guide.h"
#include "engine/gfx/sprite_view.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace engine {
class ArmatureView;
}

// A spoken answer in a test: the child is recorded, hears itself, and hands the recording in or tries again, until the
// host has scored one.
class SpokenAnswer : public Component {
public:
    std::string Myrecording;  // address of the latest scored recording

    void Present(const std::string& text, Shared<Sprite> picture);
    Task<double> Ask();    // up to 100 points; below 0 without a network
    SceneObject* HandIn() const;  // the button that hands it in; none while it can't be tapped
    void CheckNetwork();  // without a network nothing is scored; the parent is told once a test

    // Called by the host with "<points>+<address of the recording>", or with a text that has "error" in it, which is
    // shown. Each time the child hands in, only the first reply counts.
    void ScoreCallback(const std::string& score);

    void OnStart() override;
    void OnDisable() override;

private:
    SC_PRIVATE;
    Task<> Record();
    Task<> EndRecording(float seconds);
    void ShowButtons(bool isReady);
    void Submit();
    void EndWaiting();

    Ref<WorldText> Texttwo;
    Ref<SpriteView> Spoken1;
    Ref<ArmatureView> luyin;             // the microphone: "1" waits, "2" listens, "3" and "4" play back
    Ref<Image> Rdimage;                  // the ring around the microphone, which fills up
    Ref<SceneObject> complete, Rerecord;  // the buttons to hand it in and to say it again
    float total_record_time = 4;

    bool notnet = false;
    int recordings = 0;
    bool isAwaiting = false;  // a recording was handed in, and its score is due
    TaskHandle patience;
    std::optional<double> points;
};
