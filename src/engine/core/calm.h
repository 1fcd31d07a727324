#pragma once

namespace engine {

// How long the program has been left alone: no touch, no speech, no film. The longer it lasts, the less often the
// screen is drawn; breathing, blinking and swaying look the same. After 15 seconds, looping animations pause after each
// round for as long as two rounds take. After a minute the program falls asleep: they rest until somebody comes.
struct Calm {
    static constexpr double kBegun = 4, kResting = 15, kAsleep = 60;  // seconds

    static void End();
    // Called while somebody speaks. Sentences in quick succession keep the screen lively, since a story is being told;
    // one after a long silence only calls a child who isn't there.
    static void Listen() {
        if (Seconds() < kBegun) End();
    }
    static double Seconds();

    static inline double forPeople = 0;  // `Seconds()` as of this frame; stays 0 in films and stories, which show everything moving
    static bool IsAsleep() { return forPeople > kAsleep; }
};

// The pause of a looping animation; it begins between two rounds.
class CalmPause {
public:
    // Whether the animation pauses now; call it each frame. `seconds`: since the last frame; `played`: since the
    // animation began; `round`: the length of a round.
    bool Lasts(float seconds, bool isBetweenRounds, float played, float round);

private:
    bool isOn = false;
    float lasted = 0;
};

}  // namespace engine
