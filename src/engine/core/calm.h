#pragma once

namespace engine {

// How long nobody has touched anything, no film has played and nothing has moved quickly. The longer it lasts, the less often
// the screen is drawn: what breathes, blinks and sways looks the same.
struct Calm {
    static void End();
    static double Seconds();
};

}  // namespace engine
