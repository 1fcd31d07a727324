#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/result.h"

namespace engine {

// Many files in one, as bundles are stored: a mark, a checksum of all that follows, then the name, length and content
// of each file. Any thread.
class PackedFiles {
public:
    struct File {
        std::string name;  // with "/" between folders
        std::string_view content;
    };

    // Everything is checked here, so that reading can't fail later.
    static Result<PackedFiles> Open(std::string bytes);
    static std::string Pack(const std::vector<File>& files);

    PackedFiles(PackedFiles&&) = default;
    PackedFiles& operator=(PackedFiles&&) = default;

    const std::vector<File>& Files() const { return files; }

private:
    PackedFiles() = default;
    std::unique_ptr<const std::string> bytes;  // on the heap: `files` still point into it after a move
    std::vector<File> files;
};

}  // namespace engine
