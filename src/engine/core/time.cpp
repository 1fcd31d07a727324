/*
 * Keeps a clock that moves only when Advance is called. The system clock is read once, at
 * start-up, as the base of wall time, to which the seconds since the start are added.
 */
#include "engine/core/time.h"

#include <atomic>
#include <chrono>
#include <ctime>

namespace engine {
namespace {

double SystemClock() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

double now = 0, delta = 0, realDelta = 0;
float scale = 1;
uint64_t step = 0;
// Atomic, as other threads read these two through SinceStart and Wall.
std::atomic<double> sinceStart{0};
std::atomic<double> wallAtStart{SystemClock()};

std::tm LocalTime(double wall) {
    auto t = std::time_t(wall);
    std::tm local{};
    localtime_r(&t, &local);
    return local;
}

}  // namespace

double Time::Now() { return now; }
double Time::SinceStart() { return sinceStart; }
float Time::Delta() { return float(delta); }
float Time::RealDelta() { return float(realDelta); }
uint64_t Time::Step() { return step; }
float Time::Scale() { return scale; }
void Time::SetScale(float s) { scale = s; }
double Time::Wall() { return wallAtStart + sinceStart; }
// Moves the base: with 100 seconds passed, SetWall(1000) stores 900, so Wall reads 1000 and goes
// on from there.
void Time::SetWall(double seconds) { wallAtStart = seconds - sinceStart; }
int Time::ZoneOffset(double wall) { return int(LocalTime(wall).tm_gmtoff); }
int Time::DaylightDelta() {
    auto today = LocalTime(Wall());
    if (today.tm_isdst <= 0) return 0;
    constexpr double kMonth = 30 * 86400;
    // Looks ahead in 30-day steps for a date without daylight saving: an offset of 7200 now and
    // 3600 then gives 3600.
    for (int months = 1; months < 12; ++months) {  // daylight saving isn't an hour everywhere
        auto other = LocalTime(Wall() + months * kMonth);
        if (!other.tm_isdst) return int(today.tm_gmtoff - other.tm_gmtoff);
    }
    return 0;
}

void Time::Advance(double seconds) {
    realDelta = seconds;
    delta = seconds * scale;
    now += delta;
    sinceStart = sinceStart + seconds;
    ++step;
}

}  // namespace engine
