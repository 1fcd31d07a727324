#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Plays built-in clips, by their full resource path, on the caller's source, and remembers the last one. A path without a
// clip leaves the source as it is.
class MusicManager {
public:
    static void Play(const std::string& path, AudioSource* source, bool loop = false, bool mute = false) {
        Play2(path, source, loop, mute);
    }
    // `events` runs as soon as the clip has begun.
    static void Play2(const std::string& path, AudioSource* source, bool loop = false, bool mute = false,
                      const Action& events = {});
    static void Play3(Shared<AudioClip> clip, AudioSource* source, bool loop = false, bool mute = false,
                      const Action& events = {});
    static void Stop(AudioSource* source);

    static inline float time = 0;  // length of the last clip; 0 when there was none
    static inline Shared<AudioClip> current;
};
