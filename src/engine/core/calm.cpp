/*
 * Measures the time since the last sign of life, and from it decides how long a looping animation
 * rests.
 */
#include "engine/core/calm.h"

#include <limits>

#include "engine/core/time.h"

namespace engine {
namespace {

double since = 0;

}  // namespace

void Calm::End() { since = Time::SinceStart(); }
double Calm::Seconds() { return Time::SinceStart() - since; }

bool CalmPause::Lasts(float seconds, bool isBetweenRounds, float played, float round) {
    float wanted = 0;
    bool hasJustBegun = played <= Calm::kResting;  // a new animation is part of what is going on
    if (Calm::forPeople > Calm::kResting && !hasJustBegun)
        wanted = Calm::IsAsleep() ? std::numeric_limits<float>::infinity() : 2 * round;
    isOn = (isOn || isBetweenRounds) && lasted < wanted;
    // `lasted` is reset only once a round is under way; otherwise a finished pause would begin
    // again at once.
    if (isOn) lasted += seconds;
    else if (!isBetweenRounds) lasted = 0;
    return isOn;
}

}  // namespace engine
