#pragma once
#include "courses/english/tests/assessment_guide.h"
#include "engine/gfx/sprite_view.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace engine {
class ArmatureView;
}

// What a child says in a test: it is recorded, hears itself, and hands that in or tries again, until the host has scored it.
class SpokenAnswer : public Component {
public:
    std::string Myrecording;  // address of what was scored last

    void Present(const std::string& text, Shared<Sprite> picture);
    Task<double> Ask();    // up to 100 points; below 0 when nobody could score
    SceneObject* HandIn() const;  // the button, while it can be tapped
    void CheckNetwork();  // without one nobody scores. The parent is told once a test

    // What the host says: "<points>+<address of the recording>", or a text with "error", which is shown. Each recording takes one answer.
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
    Ref<Image> Rdimage;                  // the ring around it that fills up
    Ref<SceneObject> complete, Rerecord;  // to hand it in, and to say it again
    float total_record_time = 4;

    bool notnet = false;
    int recordings = 0;
    bool isAwaiting = false;  // an answer to the last one
    TaskHandle patience;
    std::optional<double> points;
};
