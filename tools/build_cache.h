#pragma once
#include <cstdlib>
#include <filesystem>
#include <string>

// What takes long to make, films and voices, is kept here for all checkouts of a user. The folder may be deleted at any time,
// but voices made anew sound a shade different, so that families fetch their films and books again.
inline std::filesystem::path BuildCache() {
    const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    return std::filesystem::path(cache ? cache : std::string(home ? home : "/tmp") + "/.cache") / "mokala-films";
}
