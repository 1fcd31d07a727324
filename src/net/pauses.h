#pragma once
#include "engine/core/task.h"

// Between attempts to reach a server: a second, then two, then four, and never more than half a minute.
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
