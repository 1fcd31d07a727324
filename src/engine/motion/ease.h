#pragma once
#include "engine/core/registry.h"

namespace engine {

// How a movement is spread over its time. `Default` is the quadratic ease-out.
enum class Ease { Default, Linear, QuadOut, CubicInOut };

// What happens at the end of a movement: nothing, again from the start for ever, or there and back for ever.
enum class Loop { None, Restart, PingPong };

// The share of the way that is done when `t` (0 to 1) of the time has passed.
constexpr float Eased(Ease ease, float t) {
    if (ease == Ease::Linear) return t;
    if (ease != Ease::CubicInOut) return t * (2 - t);
    float back = 2 - 2 * t;
    return t < 0.5f ? 4 * t * t * t : 1 - back * back * back / 2;
}

}  // namespace engine
SC_ENUM(engine::Ease, Default, Linear, QuadOut, CubicInOut)
SC_ENUM(engine::Loop, None, Restart, PingPong)
