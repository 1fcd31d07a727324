#include "engine/script/script_limits.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>

#include "engine/core/time.h"

namespace engine {
namespace {

// Limits of one call, unless they say otherwise
constexpr int64_t kMostInstructions = 30'000'000;
constexpr double kMostSeconds = 5;             // in case single instructions are slow
constexpr size_t kLargeBlock = 1 << 16;
constexpr size_t kMostTurnover = 2ull << 30;   // of large blocks: a few instructions could copy for minutes

constexpr size_t kMostMemory = 64 << 20;       // of the module
constexpr int64_t kMostInProgram = 3ll << 29;  // of the whole program, which the module may have filled with its objects
constexpr double kMemoryPause = 0.01;          // seconds between two checks of that

constexpr int kMostFailuresInRow = 200;        // a few seconds of frames in which nothing works
constexpr double kMostDelay = 5;               // seconds of waiting; half of the time that passes is taken off again

// CPU time of this thread in seconds, so that a module isn't blamed for a busy or slow computer.
double WorkTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

int64_t ProgramMemory() {
    static const int file = open("/proc/self/statm", O_RDONLY | O_CLOEXEC);
    char text[64] = {};
    long long all = 0, resident = 0;
    if (pread(file, text, sizeof text - 1, 0) > 0) std::sscanf(text, "%lld %lld", &all, &resident);
    return resident * sysconf(_SC_PAGESIZE);
}

}  // namespace

void* ScriptLimits::Allocate(void* block, size_t oldSize, size_t newSize) {
    if (!block) oldSize = 0;  // Lua then passes the kind of the new value instead
    if (newSize > oldSize && used + newSize - oldSize > kMostMemory) return nullptr;
    if (newSize > kLargeBlock) {
        turnover += newSize;
        if (turnover > kMostTurnover) return nullptr;
    }
    if (newSize == 0) {
        std::free(block);
        used -= oldSize;
        return nullptr;
    }
    void* moved = std::realloc(block, newSize);
    if (moved) used += newSize - oldSize;
    return moved;
}

void ScriptLimits::BeginCall() {
    instructions = 0;
    turnover = 0;
    isBroken = false;
    began = WorkTime();
    nextLook = began + kMemoryPause;
}

void ScriptLimits::LookAtMemory(double now) {
    if (now < nextLook) return;
    nextLook = now + kMemoryPause;
    isBroken |= ProgramMemory() > kMostInProgram;
}

bool ScriptLimits::Allow(int more) {
    Count(more);
    double now = WorkTime();
    LookAtMemory(now);
    isBroken |= instructions >= kMostInstructions || now > began + kMostSeconds;
    return !isBroken;
}

const char* ScriptLimits::EndCall(bool hasFailed, bool isFull) {
    double end = WorkTime(), now = Time::SinceStart();
    LookAtMemory(end);
    isBroken |= isFull;
    failuresInRow = hasFailed ? failuresInRow + 1 : 0;
    delay = std::max(0.0, delay - (now - lastCall) / 2) + end - began;
    lastCall = now;
    if (isBroken) return "takes too much time or memory";
    if (delay > kMostDelay) return "keeps the program waiting";
    return failuresInRow < kMostFailuresInRow ? nullptr : "fails at every call";
}

}  // namespace engine
