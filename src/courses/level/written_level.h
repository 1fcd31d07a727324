#pragma once
#include "engine/core/world.h"

// Counts how often a level of any course has been started.
struct LevelPlay {
    static void Begin() { ++number; }
    static inline int number = 0;

private:
    static inline StepHook end{Phase::Shutdown, &Begin};
};

// Makes sure that a level is recorded once for each time it is played. That happens at the last answer, since a child may
// leave during the cheers before the stage, or at the latest on the stage. This keeps what was recorded until the stage
// shows it.
template <class Worth> class WrittenLevel {
public:
    const Worth* Find(int levelId) const { return worth && level == levelId && play == LevelPlay::number ? &*worth : nullptr; }
    const Worth& Keep(int levelId, Worth now) {
        level = levelId;
        play = LevelPlay::number;
        return worth.emplace(std::move(now));
    }
    Worth Take() { return std::exchange(worth, {}).value_or(Worth()); }

private:
    int level = 0, play = 0;
    std::optional<Worth> worth;
};
