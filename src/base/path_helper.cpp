/*
 * Derives each course's folders from its record, makes them, and moves configs over from the older
 * layout. Paths are joined as plain text, so the slash at the end of each part matters.
 */
#include "base/path_helper.h"

#include "engine/io/file_fence.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"

SC_STATIC(PathHelper, ConfigDirectory, (GetSaveDirectory), (GetConfigPath), (InitPath), AddFileProtocol)
SC_STATIC(PathHelperSpell, GetSaveDirectory, GetConfigPath, InitPath, AddFileProtocol)

static constexpr char kConfig[] = "Config/";

std::string PathHelper::GetSaveDirectory(const Course& course) { return Folders::Persistent() + "/" + course.folder; }
std::string PathHelper::GetConfigPath(const Course& course) {
    return GetSaveDirectory(course) + kConfig + (course.type == AppType::Spell ? "" : course.folder);
}

bool PathHelper::InitPath(const Course& course) {
    FileFence::Own own;
    auto made = MakeFolders(GetConfigPath(course));
    if (!made) LogError(made.Error().details);
    return bool(made);
}

// Works in steps, so that the next start can finish what this one began.
void PathHelper::MoveOldConfigs() {
    for (auto type : {AppType::English, AppType::Math}) {
        auto& course = CourseOf(type);
        auto outer = GetSaveDirectory(course) + kConfig, own = GetConfigPath(course), aside = GetSaveDirectory(course) + "moving";
        // A folder can't be moved into itself, so "Config" first becomes "moving", and after a new
        // "Config" is made, "moving" becomes "Config/math". If the program stops in between,
        // "moving" is still there, and the next start skips this step and goes on.
        if (FolderExists(outer) && !FolderExists(own) && !FolderExists(aside)) (void)MoveFile(outer.substr(0, outer.size() - 1), aside);
        if (!FolderExists(aside)) continue;
        auto moved = MakeFolders(outer);
        if (moved) moved = MoveFile(aside, own.substr(0, own.size() - 1));
        if (!moved) LogError(moved.Error().details);
    }
}
