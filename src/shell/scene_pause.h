#pragma once
#include "engine/audio/audio_source.h"

// Holds a level or a game: its time, its films and its sounds. The host goes on, and one voice if wanted.
struct ScenePause {
    static void Begin(const AudioSource* goesOn = nullptr, Action closePanel = {});
    // Where nothing goes on, the scene is left: only its music is heard until then.
    static void End(bool goesOn = true);
    // What ends a scene or leaves it calls this first: the scene may have been paused in that very moment, and on a clock
    // that stands nothing would ever come next.
    static void GoOn();
};
