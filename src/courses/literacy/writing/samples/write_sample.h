#pragma once
#include <regex>

#include "courses/literacy/writing/write_pack.h"
#include "engine/prelude.h"
#include "engine/scene/bundle.h"

// The scene of a character and its pictures as a bundle in memory, for samples, tests and measurements. Each change is a pair:
// a regular expression to find in the scene, and its replacement.
inline std::string CharacterBytes(const std::string& character, WriteManner manner,
                                  const std::vector<std::pair<std::string, std::string>>& changes = {}) {
    auto files = WritePackFiles(character, "writescene_1", manner);
    std::vector<PackedFiles::File> packed;
    for (auto& [name, content] : files) {
        if (name.ends_with(".xml"))
            for (auto& [from, to] : changes) content = std::regex_replace(content, std::regex(from), to);
        for (std::string_view folder : {"resource_android/", "writeresources/"})
            if (name.starts_with(folder)) name.erase(0, folder.size());
        packed.push_back({name, content});
    }
    return PackedFiles::Pack(packed);
}
inline Shared<Bundle> CharacterBundle(const std::string& character, WriteManner manner,
                                      const std::vector<std::pair<std::string, std::string>>& changes = {}) {
    return Bundle::FromBytes(CharacterBytes(character, manner, changes), "write");
}
