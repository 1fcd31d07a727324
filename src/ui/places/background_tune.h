#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Controls the music of the audio source on its object. The music fades in, rests when nobody has touched the screen for
// two minutes and while the microphone records, and follows the parents' switch at any time. A screen with the same tune
// as the one before continues it. If several tunes are open, only the latest is heard. Code that stops the source
// silences it for good.
class BackgroundTune : public Component {
public:
    void OnWake() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    SC_PRIVATE;
    bool MayBeHeard() const;
    void Begin();

    Ref<AudioSource> source;
    float fullVolume = 0, level = 0;
    bool waits = false;  // to begin, or to go on
    double lastTouch = 0;
};
