#pragma once
#include "engine/audio/audio_source.h"

// Pauses a level or a game: its time, films and sounds. The host goes on, and one voice if wanted.
struct ScenePause {
    static void Begin(const AudioSource* goesOn = nullptr, Action closePanel = {});
    // With `goesOn` false the scene is about to be left: its films and voices don't resume, only its music does.
    static void End(bool goesOn = true);
    // Call this before ending or leaving a scene: it may have been paused at that very moment, and with the clock
    // stopped nothing would ever follow.
    static void GoOn();
};
