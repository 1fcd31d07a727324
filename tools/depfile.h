#pragma once
#include <filesystem>
#include <set>

#include "engine/base/text.h"
#include "engine/io/files.h"
#include "engine/io/files_read.h"
#include "engine/run/folders.h"

// Build programs list the files of assets/ and content/ that they have read, and run again when one of these changes:
//
//   make_packs --reads made/english.ready.d english packs/english
//
// tells ninja what "made/english.ready" depends on.
inline void WriteDepfile(const std::string& file) {
    namespace fs = std::filesystem;
    auto top = fs::path(Folders::Assets()).parent_path();
    auto text = file.substr(0, file.rfind('.')) + ":";
    for (auto* folder : {"assets", "content"})  // by relative paths, since the project may lie in a folder with spaces in its name
        for (auto& name : FilesRead::Below(top / folder)) text += " " + (fs::relative(top) / folder / name).string();
    if (auto written = WriteFile(file, text + "\n"); !written) throw std::runtime_error(written.Error().details);
}

// Adds what another program has read to the files that this one has read. Returns those that lie in assets/. Tables of
// voices don't count: every spoken text is looked up in all of them, and a new line there would make every film again.
inline std::set<std::string> TakeDepfile(const std::string& file) {
    std::set<std::string> assets;
    auto words = Split(std::string(Trim(ReadFile(file).ValueOr(""))), " ");
    for (size_t i = 1; i < words.size(); ++i) {
        auto path = std::filesystem::absolute(words[i]).lexically_normal();
        auto name = path.lexically_relative(Folders::Assets()).generic_string();
        if (name.starts_with("voices")) continue;
        FilesRead::Add(path.string());
        if (!name.starts_with("..")) assets.insert(name);
    }
    std::filesystem::remove(file);
    return assets;
}
