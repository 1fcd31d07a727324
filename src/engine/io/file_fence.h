#pragma once
#include <functional>

#include "engine/base/result.h"

namespace engine {

// While one exists, this thread reads and writes only the program's own folders: the data folder, and what came with the
// program. Code modules run behind it, and so do what they call and the tasks and jobs that begin there, also when those
// go on later. What the program keeps for itself in the data folder (settings, databases, lists, what children have learned)
// is only read from behind the fence, but for its own stores, which say `Own`.
class FileFence {
public:
    FileFence() { ++count; }
    FileFence(const FileFence&) = delete;
    ~FileFence() { --count; }

    static bool IsUp() { return count > 0; }
    // The same action for another time or thread, behind a fence if there is one now.
    static std::function<void()> Carry(std::function<void()> action) {
        if (!IsUp()) return action;
        return [action = std::move(action)] {
            FileFence fence;
            action();
        };
    }

    struct Own {
        Own() { ++ownCount; }
        Own(const Own&) = delete;
        ~Own() { --ownCount; }
    };
    static bool IsKept(const std::string& path);
    static constexpr char kModulesFolder[] = "modules";  // beside the program's own files: there modules may write

    static Result<> MayRead(const std::string& path) { return count ? Check(path, false) : Result<>(); }
    static Result<> MayWrite(const std::string& path) { return count ? Check(path, true) : Result<>(); }

private:
    static Result<> Check(const std::string& path, bool writes);
    static inline thread_local int count = 0, ownCount = 0;
};

}  // namespace engine
