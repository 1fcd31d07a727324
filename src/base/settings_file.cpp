/*
 * Assigns lines to one map as they are read, so a later line wins over an earlier one with the
 * same key, within a file and between the two folders, and an unreadable file adds nothing.
 */
#include "base/settings_file.h"

#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"

namespace {

void Read(const std::string& path, Settings& settings) {
    auto text = ReadFile(path);
    if (!text) return;
    for (auto& line : Split(*text, "\n")) {
        auto content = Trim(line);
        auto equals = content.find('=');
        // Only the first "=" splits: "a = b=c" gives the key "a" and the value "b=c".
        if (content.starts_with('#') || equals == content.npos) continue;
        settings[std::string(Trim(content.substr(0, equals)))] = Trim(content.substr(equals + 1));
    }
}

}  // namespace

Settings GivenSettings(const std::string& fileName) {
    Settings settings;
    Read(Folders::Assets() + "/config/" + fileName, settings);
    return settings;
}
Settings ReadSettings(const std::string& fileName) {
    auto settings = GivenSettings(fileName);
    Read(Folders::Persistent() + "/" + fileName, settings);
    return settings;
}
