#pragma once
#include <functional>

#include "engine/base/result.h"

namespace engine {

// While one exists, this thread can access only the program's own folders: the data folder and, for reading, the files
// that came with the program. Code modules run behind the fence, and so does everything that they call, and the tasks
// and jobs that they start, even later. The program's own files in the data folder (settings, databases, lists, what
// children have learned) can only be read from behind the fence, except by the program's own stores, which use `Own`.
class FileFence {
public:
    FileFence() { ++count; }
    FileFence(const FileFence&) = delete;
    ~FileFence() { --count; }

    static bool IsUp() { return count > 0; }
    // Wraps an action that runs later or on another thread: it runs behind a fence if there is one now.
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
    static constexpr char kModulesFolder[] = "modules";  // beside the program's own files; modules may write there

    static Result<> MayRead(const std::string& path) { return count ? Check(path, false) : Result<>(); }
    static Result<> MayWrite(const std::string& path) { return count ? Check(path, true) : Result<>(); }

private:
    static Result<> Check(const std::string& path, bool writes);
    static inline thread_local int count = 0, ownCount = 0;
};

}  // namespace engine
