#include "base/path_helper.h"

#include "engine/io/file_fence.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"

SC_STATIC(PathHelper, ConfigDirectory, (GetSaveDirectory), (GetConfigPath), (InitPath), AddFileProtocol)
SC_STATIC(PathHelperSpell, GetSaveDirectory, GetConfigPath, InitPath, AddFileProtocol)

std::string PathHelper::GetSaveDirectory(const Course& course) { return Folders::Persistent() + "/" + course.folder; }
std::string PathHelper::GetConfigPath(const Course& course) { return GetSaveDirectory(course) + "Config/"; }

bool PathHelper::InitPath(const Course& course) {
    FileFence::Own own;
    auto made = MakeFolders(GetConfigPath(course));
    if (!made) LogError(made.Error().details);
    return bool(made);
}
