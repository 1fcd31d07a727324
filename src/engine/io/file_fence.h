#pragma once
#include "engine/base/result.h"

namespace engine {

// While one exists, this thread reads and writes only the program's own folders: the data folder, and what came with the
// program. Code modules run behind it, and so does what they call.
class FileFence {
public:
    FileFence() { ++count; }
    FileFence(const FileFence&) = delete;
    ~FileFence() { --count; }

    static Result<> MayRead(const std::string& path) { return count ? Check(path, false) : Result<>(); }
    static Result<> MayWrite(const std::string& path) { return count ? Check(path, true) : Result<>(); }

private:
    static Result<> Check(const std::string& path, bool writes);
    static inline thread_local int count = 0;
};

}  // namespace engine
