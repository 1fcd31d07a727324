#pragma once
#include "engine/core/world.h"

// Each time that a level of any course begins.
struct LevelPlay {
    static void Begin() { ++number; }
    static inline int number = 0;

private:
    static inline StepHook end{Phase::Shutdown, &Begin};
};

// A level is written down once each time that it is played: with its last answer, since a child may leave the cheers before the
// stage, or else on the stage. This remembers until then that it was, and what the stage shows of it.
template <class Worth> class WrittenLevel {
public:
    const Worth* Find(int levelId) const { return worth && level == levelId && play == LevelPlay::number ? &*worth : nullptr; }
    const Worth& Keep(int levelId, Worth now) { return level = levelId, play = LevelPlay::number, worth.emplace(std::move(now)); }
    Worth Take() { return std::exchange(worth, {}).value_or(Worth()); }

private:
    int level = 0, play = 0;
    std::optional<Worth> worth;
};
