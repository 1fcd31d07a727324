#pragma once
#include "engine/prelude.h"

// Plays that many seconds of the program's own time, replies and work in the background included.
inline void PlayFor(double seconds) {
    for (double t = 0; t < seconds; t += kStepSeconds) {
        Settle();
        World::StepBeforeDrawing(kStepSeconds);
        World::StepAfterDrawing();
    }
    Settle();
}
