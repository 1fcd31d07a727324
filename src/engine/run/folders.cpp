#include "engine/run/folders.h"

#include <fcntl.h>
#include <sys/file.h>

#include <cerrno>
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

// The nearest folder of this name above the program file, so that the program runs from anywhere.
fs::path FolderAbove(const char* name) {
    std::error_code none;
    for (auto folder = fs::read_symlink("/proc/self/exe", none).parent_path(); folder.has_relative_path(); folder = folder.parent_path())
        if (fs::is_directory(folder / name, none)) return folder / name;
    return fs::current_path() / name;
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
    // Only its user can read a new folder: it holds photos of children, recordings and sessions.
    if (fs::create_directories(folder)) fs::permissions(folder, fs::perms::owner_all);
    persistent = fs::canonical(folder);
}

bool Folders::LockPersistent() {
    auto file = Persistent() + "/running";
    int lock = open(file.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) == 0) return true;
    if (errno == EWOULDBLOCK) return false;
    throw fs::filesystem_error("can't lock", file, std::error_code(errno, std::generic_category()));
}

const std::string& Folders::Assets() {
    static const std::string folder = FolderAbove("assets");
    return folder;
}

const std::string& Folders::Packaged() {
    static const std::string folder = FolderAbove("packaged");
    return folder;
}

}  // namespace engine
