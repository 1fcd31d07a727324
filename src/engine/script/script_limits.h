#pragma once
#include <cstddef>
#include <cstdint>

namespace engine {

// Watches how much time and memory the program's calls into one module take, and how often they fail.
class ScriptLimits {
public:
    // Lua's allocator: grows, moves or frees a block. Null when the module has used too much.
    void* Allocate(void* block, size_t oldSize, size_t newSize);

    void BeginCall();
    void Count(int more) { instructions += more; }
    // Counts these instructions. False if the call must end.
    bool Allow(int instructions);
    // Why the module must be given up; null when it may go on. `isFull`: it ran out of stack or memory.
    const char* EndCall(bool hasFailed, bool isFull);

    // Whether the module has broken a limit in this call.
    bool IsBroken() const { return isBroken; }

private:
    void LookAtMemory(double now);

    size_t used = 0;
    size_t turnover = 0;       // allocated in large blocks during this call
    int64_t instructions = 0;  // of this call
    double began = 0, nextLook = 0;  // in CPU time of the thread
    bool isBroken = false;

    int failuresInRow = 0;
    double delay = 0;     // seconds that the program has waited lately
    double lastCall = 0;  // by the program's clock
};

}  // namespace engine
