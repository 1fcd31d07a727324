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
    return std::mismatch(top.begin(), top.end(), path.begin(), path.end()).first == top.end();
}

}  // namespace

Result<> FileFence::Check(const std::string& name, bool writes) {
    auto path = Plain(name);
    if (IsBelow(path, Folders::Persistent())) return {};
    for (const fs::path readable : {Folders::Assets(), Folders::Packaged()})
        if (!writes && IsBelow(path, readable)) return {};
    return Failure{"文件读写失败。", "out of reach for code modules: " + name};
}

}  // namespace engine
