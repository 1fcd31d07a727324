/*
 * Finds the folder for the family's pictures and copies pictures into it under dated names. A copy
 * reads the source, makes the folder, and then tries numbered names until one is free or already
 * holds the same bytes.
 */
#include "host/family_pictures.h"

#include <fmt/chrono.h>

#include <filesystem>

#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"

namespace {

// The name of this folder depends on the desktop's language. If the user has deleted it, the desktop names "$HOME/" instead.
std::string PicturesOfUser() {
    std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
    auto names = ReadFile(home + "/.config/user-dirs.dirs").ValueOr("");
    constexpr std::string_view kKey = "XDG_PICTURES_DIR=\"";
    auto start = names.find(kKey);
    if (start == names.npos) return home + "/Pictures";
    start += kKey.size();
    // With the home /home/a, the entry "$HOME/Bilder" becomes /home/a/Bilder. "$HOME/" becomes
    // /home/a/ and loses its last slash below, since callers append "/" and a name.
    auto folder = Replace(names.substr(start, names.find('"', start) - start), "$HOME", home);
    return folder.ends_with('/') ? folder.substr(0, folder.size() - 1) : folder;
}

}  // namespace

std::string FamilyPictures(const DesktopHost& host) {
    // An absolute path in the setting replaces the packaged folder altogether; a relative one is
    // looked up within it.
    if (host.Has("photos")) return std::filesystem::path(Folders::Packaged()) / host.Setting("photos");
    return Window::IsVisible() ? PicturesOfUser() : Folders::Persistent() + "/Pictures";  // stories leave the user's folder alone
}

Result<> KeepForFamily(const std::string& picture, const std::string& folder) {
    auto bytes = ReadFile(picture);
    if (!bytes) return bytes.Error();
    if (auto made = MakeFolders(folder); !made) return made;
    // Adding the zone offset before `gmtime` yields the local date.
    auto name = folder + fmt::format("/莫卡拉 {:%Y-%m-%d}", fmt::gmtime(std::time_t(Time::Wall()) + Time::ZoneOffset()));
    for (int number = 1;; ++number) {
        auto file = name + (number > 1 ? " " + std::to_string(number) : "") + ".png";
        if (!FileExists(file)) return WriteFile(file, *bytes);
        // The names tried end in the date, then " 2", " 3" and so on. An existing file that can't
        // be read compares as empty, so a picture with content moves on to the next number.
        if (ReadFile(file).ValueOr("") == *bytes) return {};
    }
}
