#pragma once
#include "engine/prelude.h"

// Plays steps of the program's own time, whatever the work in the background does meanwhile.
inline void Step(int count = 1) {
    for (int i = 0; i < count; ++i) {
        World::StepBeforeDrawing(kStepSeconds);
        World::StepAfterDrawing();
    }
}
inline void StepFor(double seconds) { Step(int(std::lround(seconds / kStepSeconds))); }

// Plays that many seconds, replies and work in the background included.
inline void PlayFor(double seconds) {
    for (double t = 0; t < seconds; t += kStepSeconds) {
        Settle();
        Step();
    }
    Settle();
}

// Notes something that all tests share, and brings it back in the end: `Kept tool(LevelSession::showMathTool);`
template <class T> struct Kept {
    explicit Kept(T& shared) : shared(shared), before(shared) {}
    Kept(const Kept&) = delete;
    ~Kept() { shared = before; }
    T &shared, before;
};
