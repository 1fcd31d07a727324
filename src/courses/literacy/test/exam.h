#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"

// The entrance to the ball game that tests which characters the child remembers: the last five it learned, or five of its choice.
class Exam : public Component {
public:
    Ref<Text> totalTxt, unComp;  // the number of levels played, and of characters to repeat
    Ref<SceneObject> dialog;     // explains that five characters are needed
    Ref<AudioSource> audio;

    void OnClickPlay();
    void OnClickSelect();
    void OnClickBack();

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ShoWDiaolog();
};
