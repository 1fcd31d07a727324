#pragma once
#include "engine/audio/audio_clip.h"

namespace engine {

// The default microphone, one channel. No microphone is a normal answer: nothing is recorded then.
class Microphone {
public:
    static bool IsPresent();

    // The clip is there at once and is filled while the recording runs; what is never recorded stays silent. A running
    // recording ends first. None without a microphone.
    static Shared<AudioClip> Start(int seconds, int frequency = 44100);
    static void Stop();
    static bool IsRecording();
    static int Position();  // samples recorded so far; 0 when nothing is being recorded

    // For checks: this sound is what the microphone hears, from its start in each recording. None takes it away.
    static void Hear(Shared<AudioClip> sound);
};

}  // namespace engine
