#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"

// The way into the ball game that finds out which characters stayed: with the five that were learned last, or with five that
// the child chooses.
class Exam : public Component {
public:
    Ref<Text> totalTxt, unComp;  // levels that were played, characters to be repeated
    Ref<SceneObject> dialog;     // five characters are needed
    Ref<AudioSource> audio;

    void OnClickPlay();
    void OnClickSelect();
    void OnClickBack();

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ShoWDiaolog();
};
