#pragma once
#include "engine/audio/audio_clip.h"

namespace engine {

// The default microphone, one channel. Having none is normal: nothing is recorded then.
class Microphone {
public:
    static bool IsPresent();

    // Returns the clip at once and fills it while recording; any part not recorded stays silent. Ends a running
    // recording first. Null without a microphone.
    static Shared<AudioClip> Start(int seconds, int frequency = 44100);
    static void Stop();
    static bool IsRecording();
    static int Position();  // samples recorded so far; 0 when nothing is being recorded

    // For tests: the microphone hears this sound, from its start in each recording. Null brings back the real microphone.
    static void Hear(Shared<AudioClip> sound);
};

}  // namespace engine
