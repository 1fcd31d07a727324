#pragma once
#include "engine/audio/audio_source.h"

// Holds a level or a game: its time, its films and its sounds. The host goes on, and one voice if wanted.
struct ScenePause {
    static void Begin(const AudioSource* goesOn = nullptr);
    static void End();
};
