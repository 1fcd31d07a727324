#include "engine/run/folders.h"

#include <cstdlib>
#include <filesystem>

namespace engine {
namespace {

namespace fs = std::filesystem;

std::string persistent;

std::string FromEnvironment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

// The nearest folder above the program file that holds `assets`, so that it runs from anywhere.
fs::path ProgramFolder() {
    std::error_code none;
    for (auto folder = fs::read_symlink("/proc/self/exe", none).parent_path(); folder.has_relative_path(); folder = folder.parent_path())
        if (fs::is_directory(folder / "assets", none)) return folder;
    return fs::current_path();
}

}  // namespace

const std::string& Folders::Persistent() {
    if (persistent.empty()) {
        fs::path data = FromEnvironment("XDG_DATA_HOME");
        if (!data.is_absolute()) data = fs::path(FromEnvironment("HOME")) / ".local/share";
        SetPersistent(data / "mokala");
    }
    return persistent;
}

void Folders::SetPersistent(const std::string& folder) {
    // A new one is for its user alone: it keeps photos of children, recordings and sessions.
    if (fs::create_directories(folder)) fs::permissions(folder, fs::perms::owner_all);
    persistent = fs::canonical(folder);
}

const std::string& Folders::Assets() {
    static const std::string folder = ProgramFolder() / "assets";
    return folder;
}

const std::string& Folders::Packaged() {
    static const std::string folder = Assets() + "/packaged";
    return folder;
}

}  // namespace engine
