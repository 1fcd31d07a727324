#pragma once
#include "base/application_util.h"

// Where the program keeps its files: each course has one root below the persistent folder, with one config folder in
// it, "math/Config/math/". Services name their course; callers that have none (code modules, shared screens) get the
// root of the open course.
class PathHelper {
public:
    static inline std::string ConfigDirectory = "Config";  // the folder's name; changing it moves nothing

    // Both end in "/".
    static std::string GetSaveDirectory(const Course& course);
    static std::string GetConfigPath(const Course& course);
    static std::string GetSaveDirectory() { return GetSaveDirectory(CurrentCourse()); }
    static std::string GetConfigPath() { return GetConfigPath(CurrentCourse()); }

    // Makes the config folder. False when there is no room for it, which is logged.
    static bool InitPath(const Course& course);
    static bool InitPath() { return InitPath(CurrentCourse()); }

    // Brings the lists and progress of English and maths to their place: earlier versions kept them one folder higher.
    static void MoveOldConfigs();

    // Turns a path into an address for requests. Paths of files that came with the program are addresses already.
    static std::string AddFileProtocol(const std::string& path) { return ApplicationUtil::AddFileProtocol(path); }
};

// The same for the Pinyin course, whichever course is open.
class PathHelperSpell : public PathHelper {
public:
    static std::string GetSaveDirectory() { return PathHelper::GetSaveDirectory(CourseOf(AppType::Spell)); }
    static std::string GetConfigPath() { return PathHelper::GetConfigPath(CourseOf(AppType::Spell)); }
    static bool InitPath() { return PathHelper::InitPath(CourseOf(AppType::Spell)); }
};
