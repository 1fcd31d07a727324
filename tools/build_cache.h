#pragma once
#include <cstdlib>
#include <filesystem>
#include <string>

// Films and voices take long to make, so all checkouts of a user share them in this folder. It may be deleted at any time,
// but voices that are made again sound slightly different, so that families download their films and books again.
inline std::filesystem::path BuildCache() {
    const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    return std::filesystem::path(cache ? cache : std::string(home ? home : "/tmp") + "/.cache") / "mokala-films";
}
