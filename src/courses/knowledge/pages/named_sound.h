#pragma once
#include "engine/audio/audio_source.h"
#include "engine/core/world.h"

// Named voices, which others can cut off: only one of each name plays at a time.

inline void Silence(const char* name) {
    while (auto* sound = Find(name)) Destroy(sound);
}
inline void Say(const char* name, const Shared<AudioClip>& clip) {
    Silence(name);
    PlayOnce(clip, 1, name);
}
