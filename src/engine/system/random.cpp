/*
 * Draws numbers from one generator that `Int` and `Float` share, so a seed fixes the sequence only
 * for the same calls in the same order.
 */
#include "engine/system/random.h"

#include <random>

#include "engine/core/registry.h"

SC_STATIC(engine::Random, Int, Float, SetSeed)
SC_DEFAULTS(engine::Random, Float, 0.f, 1.f)

namespace engine {
namespace {
std::mt19937_64& Source() {
    static std::mt19937_64 source{std::random_device()()};
    return source;
}
}  // namespace

void Random::SetSeed(uint64_t seed) { Source().seed(seed); }

int Random::Int(int from, int below) {
    if (below <= from) return from;
    // The distribution includes both ends, hence the -1: `Int(0, 3)` gives 0, 1 or 2. The check
    // above also keeps `below - 1` from overflowing.
    return std::uniform_int_distribution<int>(from, below - 1)(Source());
}

float Random::Float(float from, float to) {
    return from + (to - from) * float(std::generate_canonical<double, 32>(Source()));
}

}  // namespace engine
