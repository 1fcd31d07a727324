/*
 * Collects paths in one set for the whole process, which a mutex guards; until `Watch` is called,
 * `Add` returns without taking the lock.
 */
#include "engine/io/files_read.h"

#include <atomic>
#include <filesystem>
#include <mutex>

namespace engine {
namespace {

std::atomic<bool> isWatching = false;
std::mutex mutex;
std::set<std::string> all;

}  // namespace

void FilesRead::Watch() { isWatching = true; }

void FilesRead::Add(const std::string& path) {
    if (!isWatching) return;
    std::lock_guard lock(mutex);
    all.insert(path);
}

std::set<std::string> FilesRead::Below(const std::string& folder) {
    std::lock_guard lock(mutex);
    std::set<std::string> found;
    for (auto& path : all) {
        // For the folder "/a", "/a/b/c" becomes "b/c", while "/x" becomes "../x" and is left out.
        // `folder` isn't normalized here.
        auto inner = std::filesystem::path(path).lexically_normal().lexically_relative(folder).generic_string();
        if (!inner.starts_with("..")) found.insert(inner);
    }
    return found;
}

}  // namespace engine
