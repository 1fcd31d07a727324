#pragma once
#include <cstddef>
#include <cstdint>

namespace engine {

// Watches what the calls from the program into one module take: time, memory and patience.
class ScriptLimits {
public:
    // As Lua wants it: grows, moves or frees a block. Null when the module has had enough.
    void* Allocate(void* block, size_t oldSize, size_t newSize);

    void BeginCall();
    void Count(int more) { instructions += more; }
    // Counts them too. False when the call must end.
    bool Allow(int instructions);
    // Why the module must be given up; null when it may go on. `isFull`: it ran out of stack or memory.
    const char* EndCall(bool hasFailed, bool isFull);

    // It has broken a limit in this call.
    bool IsBroken() const { return isBroken; }

private:
    void LookAtMemory(double now);

    size_t used = 0;
    size_t turnover = 0;       // of large blocks, in this call
    int64_t instructions = 0;  // of this call
    double began = 0, nextLook = 0;  // in what its thread has computed
    bool isBroken = false;

    int failuresInRow = 0;
    double delay = 0;     // seconds that the program has waited lately
    double lastCall = 0;  // in the program's own time
};

}  // namespace engine
