#pragma once
#include "base/application_util.h"

// Where the program keeps its files: each course has one root below the persistent folder, with one config folder in
// it, "math/Config/math/". Services name their own course; who has none (code modules, shared screens) gets the root of
// the course that is open.
class PathHelper {
public:
    static inline std::string ConfigDirectory = "Config";  // what it is called; a change moves nothing

    // Both end in "/".
    static std::string GetSaveDirectory(const Course& course);
    static std::string GetConfigPath(const Course& course);
    static std::string GetSaveDirectory() { return GetSaveDirectory(CurrentCourse()); }
    static std::string GetConfigPath() { return GetConfigPath(CurrentCourse()); }

    // Makes the config folder. False when there is no room for it, which is logged.
    static bool InitPath(const Course& course);
    static bool InitPath() { return InitPath(CurrentCourse()); }

    // Earlier versions kept the lists of English and maths, and what children had learned there, one folder higher.
    static void MoveOldConfigs();

    // The path as an address that requests understand. What came with the program is one already.
    static std::string AddFileProtocol(const std::string& path) { return ApplicationUtil::AddFileProtocol(path); }
};

// The same for the Pinyin course, whatever course is open.
class PathHelperSpell : public PathHelper {
public:
    static std::string GetSaveDirectory() { return PathHelper::GetSaveDirectory(CourseOf(AppType::Spell)); }
    static std::string GetConfigPath() { return PathHelper::GetConfigPath(CourseOf(AppType::Spell)); }
    static bool InitPath() { return PathHelper::InitPath(CourseOf(AppType::Spell)); }
};
