/*
 * Decides what code behind the fence may touch. Paths are made absolute and normalized as text,
 * then compared part by part with the program's folders. `Check` allows reads in all of them, and
 * writes only in the persistent one, where files that `IsKept` recognises also need an `Own` on
 * the same thread.
 */
#include "engine/io/file_fence.h"

#include <algorithm>
#include <filesystem>

#include "engine/run/folders.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

fs::path Plain(const fs::path& path) { return fs::absolute(path).lexically_normal(); }

bool IsBelow(const fs::path& path, const fs::path& folder) {
    auto top = Plain(folder);
    if (!top.has_filename()) top = top.parent_path();  // it ended in "/"
    // Whole parts are compared, so "/data2/x" isn't below "/data", while "/data" itself is.
    return std::mismatch(top.begin(), top.end(), path.begin(), path.end()).first == top.end();
}

}  // namespace

bool FileFence::IsKept(const std::string& name) {
    auto path = Plain(name);
    if (!IsBelow(path, Folders::Persistent())) return false;
    auto inside = path.lexically_relative(Plain(Folders::Persistent()));
    auto top = inside.string();
    for (auto part = inside.begin(); part != inside.end(); ++part) {
        if (part->string().starts_with("Item")) return false;  // belongs to a pack
        // "Config/list" is kept, "Config/modules/list" isn't. "standin" counts only as the first
        // part.
        if (*part == "Config" || (*part == "standin" && part == inside.begin())) return std::find(part, inside.end(), kModulesFolder) == inside.end();
    }
    // ".db" may stand anywhere in the name, so that "x.db-wal" is kept along with "x.db".
    return !inside.has_parent_path() && (top.ends_with(".conf") || top.find(".db") != top.npos || top.starts_with("preferences.json"));
}

Result<> FileFence::Check(const std::string& name, bool writes) {
    auto path = Plain(name);
    if (IsBelow(path, Folders::Persistent())) {
        if (!writes || ownCount > 0 || !IsKept(name)) return {};
        return Failure{"文件读写失败。", "code modules may not write this file: " + name};
    }
    for (const fs::path readable : {Folders::Assets(), Folders::Packaged()})
        if (!writes && IsBelow(path, readable)) return {};
    return Failure{"文件读写失败。", "code modules may not use this path: " + name};
}

}  // namespace engine
