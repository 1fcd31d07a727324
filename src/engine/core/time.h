#pragma once
#include <cstdint>

namespace engine {

inline constexpr double kStepSeconds = 1.0 / 60;

// Time as the program sees it. It is given from outside, one step at a time: a test plays an hour in a second.
struct Time {
    static double Now();         // game seconds since the start: stands still while the scale is 0
    static double SinceStart();  // seconds since the start, whatever the scale; any thread
    static float Delta();        // game seconds of this step
    static float RealDelta();    // the same, whatever the scale
    static uint64_t Step();      // number of this step
    static float Scale();        // 0 or 1
    static void SetScale(float scale);

    // The clock on the wall: seconds since 1970 (UTC), moved on by the steps; any thread.
    static double Wall();
    static void SetWall(double secondsSince1970);
    static int ZoneOffset(double wall = Wall());  // seconds to add for local time, daylight saving included
    static int DaylightDelta();  // the part of it that is daylight saving now

    static void Advance(double seconds);  // called by the loop
};

}  // namespace engine
