#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Looks after the music on the source beside it: it comes in softly, rests when nobody has touched the screen for two
// minutes and while the microphone listens, and obeys the parents' switch at any time. A screen with the same tune as the
// one before goes on where that one was. Of several tunes the latest is heard. Who stops the source silences it for good.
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
