#pragma once

namespace engine {

// How long nobody has touched anything and no film or story has played. The longer it lasts, the less often the screen is
// drawn: what breathes, blinks and sways looks the same. After a while, what repeats itself pauses after each round for as long
// as two rounds take. After a minute the program falls asleep: then all that rests until somebody comes.
struct Calm {
    static constexpr double kBegun = 4, kResting = 15, kAsleep = 60;  // seconds

    static void End();
    // Somebody speaks. Sentences that follow each other keep the screen lively, since a story goes on; those that come out of a
    // long silence call a child who isn't there.
    static void Listen() {
        if (Seconds() < kBegun) End();
    }
    static double Seconds();

    static inline double forPeople = 0;  // the same seconds; 0 in films and stories, which show everything moving
    static bool IsAsleep() { return forPeople > kAsleep; }
};

// Of something that repeats itself: it begins between two rounds.
class CalmPause {
public:
    // Asked each frame. `played` seconds since it began, with rounds of that length.
    bool Lasts(float seconds, bool isBetweenRounds, float played, float round);

private:
    bool isOn = false;
    float lasted = 0;
};

}  // namespace engine
