#include "base/deployment.h"

#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"

namespace {

using Settings = std::map<std::string, std::string, std::less<>>;

// One "key = value" a line; "#" begins a comment.
void Read(const std::string& path, Settings& settings) {
    auto text = ReadFile(path);
    if (!text) return;
    for (auto& line : Split(*text, "\n")) {
        auto content = Trim(line);
        auto equals = content.find('=');
        if (content.starts_with('#') || equals == content.npos) continue;
        settings[std::string(Trim(content.substr(0, equals)))] = Trim(content.substr(equals + 1));
    }
}

Settings Load() {
    Settings settings;
    Read(Folders::Assets() + "/config/deployment.conf", settings);
    Read(Folders::Persistent() + "/deployment.conf", settings);
    return settings;
}

Settings& Current() {
    static Settings settings = Load();
    return settings;
}

}  // namespace

void ReloadDeployment() { Current() = Load(); }

std::string Deployment(std::string_view key) {
    for (;;) {
        auto found = Current().find(key);
        if (found != Current().end()) return found->second;
        auto dot = key.rfind('.');
        if (dot == key.npos) return {};
        key = key.substr(0, dot);
    }
}
