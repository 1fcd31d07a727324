/*
 * Keeps one table, read at first use and replaced whole on reload, in which a lookup drops dotted
 * parts until a key matches or none is left.
 */
#include "base/deployment.h"

#include "base/settings_file.h"

namespace {

Settings Load() { return ReadSettings("deployment.conf"); }

Settings& Current() {
    static Settings settings = Load();
    return settings;
}

}  // namespace

void ReloadDeployment() { Current() = Load(); }

std::string Deployment(std::string_view key) {
    for (;;) {
        auto found = Current().find(key);
        // An entry with an empty value still ends the search.
        if (found != Current().end()) return found->second;
        auto dot = key.rfind('.');
        if (dot == key.npos) return {};
        key = key.substr(0, dot);
    }
}
