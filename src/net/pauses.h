#pragma once
#include "engine/core/task.h"

// Pauses between attempts to reach a server: one second, then two, then four, up to half a minute.
class Pauses {
public:
    Waiting Next() {
        double seconds = next;
        next = std::min(2 * next, 30.0);
        return RealSeconds(seconds);
    }

private:
    double next = 1;
};
