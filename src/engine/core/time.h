#pragma once
#include <cstdint>

namespace engine {

inline constexpr double kStepSeconds = 1.0 / 60;

// The program's own clock, given from outside one step at a time: a test plays an hour in a second.
struct Time {
    static double Now();         // game seconds since the start: stands still while the scale is 0
    static double SinceStart();  // seconds since the start, whatever the scale; any thread
    static float Delta();        // game seconds of this step
    static float RealDelta();    // the same, whatever the scale
    static uint64_t Step();      // number of this step
    static float Scale();        // 0 or 1
    static void SetScale(float scale);

    // Wall-clock time: seconds since 1970 (UTC), advanced by the steps; any thread.
    static double Wall();
    static void SetWall(double secondsSince1970);
    static int ZoneOffset(double wall = Wall());  // seconds to add for local time, daylight saving included
    static int DaylightDelta();  // the part of it that is due to daylight saving now

    static void Advance(double seconds);  // called by the loop
};

}  // namespace engine
