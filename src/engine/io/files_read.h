#pragma once
#include <set>
#include <string>

namespace engine {

// For tools that make something out of files: records which ones they have read, so that the build runs them again when
// one of these changes. Any thread.
struct FilesRead {
    static void Watch();  // from now on
    static void Add(const std::string& path);
    static std::set<std::string> Below(const std::string& folder);  // as paths relative to it
};

}  // namespace engine
