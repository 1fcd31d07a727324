#pragma once
#include <set>
#include <string>

namespace engine {

// For programs that make something of files: which ones they have read, so that the build makes it anew when one of them changes.
// Any thread.
struct FilesRead {
    static void Watch();  // from now on
    static void Add(const std::string& path);
    static std::set<std::string> Below(const std::string& folder);  // by their paths in there
};

}  // namespace engine
