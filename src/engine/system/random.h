#pragma once
#include <cstdint>

namespace engine {

struct Random {
    // From the first number up to, but not including, the second. An empty range gives the first.
    static int Int(int from, int below);
    static float Float(float from = 0, float to = 1);  // both ends included

    // The same seed gives the same numbers. Without one, every start is different.
    static void SetSeed(uint64_t seed);
};

}  // namespace engine
