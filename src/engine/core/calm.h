#pragma once

namespace engine {

// How long nobody has touched anything and no film has played. The longer it lasts, the less often the screen is drawn: what
// breathes, blinks and sways looks the same. After a minute the program falls asleep: what has repeated itself for as long
// rests at the end of its round, and goes on from there when somebody comes.
struct Calm {
    static constexpr double kUntilAsleep = 60;  // seconds

    static void End();
    static double Seconds();

    static inline bool isAsleep = false;  // only with people before it: films and stories show everything moving
    static bool LetsRest(double secondsRepeated) { return isAsleep && secondsRepeated > kUntilAsleep; }
};

}  // namespace engine
