#pragma once
#include <memory>

#include "engine/core/world.h"

// A service has one object for the whole program, made on first use: `class LevelList : public Service<LevelList>`.
template <class T> class Service {
public:
    static T& getInstance() {
        auto& instance = Held();
        if (!instance) instance = std::remove_reference_t<decltype(instance)>(new T);
        (void)forget;
        return *instance;
    }
    // The next use makes a new one, from the files on the disk.
    static void DestoryInstance() { Held() = nullptr; }

private:
    static auto& Held() {
        // An object with tasks lives until the last of them ends.
        static std::conditional_t<std::is_base_of_v<Object, T>, Shared<T>, std::unique_ptr<T>> instance;
        return instance;
    }
    static inline StepHook forget{Phase::Shutdown, &DestoryInstance};
};
