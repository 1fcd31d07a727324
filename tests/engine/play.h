#pragma once
#include "engine/prelude.h"

// Plays steps by the program's own clock, without waiting for work in the background.
inline void Step(int count = 1) {
    for (int i = 0; i < count; ++i) {
        World::StepBeforeDrawing(kStepSeconds);
        World::StepAfterDrawing();
    }
}
inline void StepFor(double seconds) { Step(int(std::lround(seconds / kStepSeconds))); }

// Plays that many seconds, and lets replies and background work finish before each step.
inline void PlayFor(double seconds) {
    for (double t = 0; t < seconds; t += kStepSeconds) {
        Settle();
        Step();
    }
    Settle();
}

// Remembers a value that all tests share, and restores it at the end: `Kept tool(LevelSession::showMathTool);`
template <class T> struct Kept {
    explicit Kept(T& shared) : shared(shared), before(shared) {}
    Kept(const Kept&) = delete;
    ~Kept() { shared = before; }
    T &shared, before;
};
