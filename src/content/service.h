#pragma once
#include <memory>

#include "engine/core/world.h"

// A service has one object for the whole program, made on first use: `class LevelList : public Service<LevelList>`.
template <class T> class Service {
public:
    static T& getInstance() {
        if (!instance) instance = std::make_unique<T>();
        (void)forget;
        return *instance;
    }
    // The next use makes a new one, from what is on the disk.
    static void DestoryInstance() { instance = nullptr; }

private:
    static inline std::unique_ptr<T> instance;
    static inline StepHook forget{Phase::Shutdown, &DestoryInstance};
};
