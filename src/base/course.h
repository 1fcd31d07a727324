#pragma once
#include <string>

#include "engine/prelude.h"

enum class AppType { Chinese, Spell, English, Math, Knowledge };
SC_ENUM(AppType, Chinese, Spell, English, Math, Knowledge)

// The account session of a course, as lower rooms see it. The account room fills it in at start.
class CourseSession {
public:
    virtual ~CourseSession() = default;
    virtual std::string UserId() const { return "0"; }  // digits, or the Pinyin course's text
    virtual std::string UserToken() const { return {}; }
    virtual std::string Mobile() const { return {}; }
    virtual bool IsLogin() const { return false; }
    virtual void Loginout() {}
    virtual void Leave() {}  // to the hub, from a course that asks anew each time who plays
};

// What makes one course differ from the others. Mechanisms take the record; none of them asks for the current course
// while it works.
struct Course {
    AppType type;
    std::string name;         // "chinese", "pinyin", "english", "math", "knowledge"
    std::string fromApp;      // code in requests: "shizi" …
    std::string packageName;  // edition whose home course it is
    std::string folder;       // below the persistent folder, "" or ending in "/"
    std::string mainScene;

    std::string ApiHost() const;  // ends in "/"

    // The course's own name of a literacy preference key: `course.Key(UserDefaultKey::TimeLimit)`.
    std::string Key(std::string_view literacyKey) const;

    CourseSession& Session() const;
    void SetSession(CourseSession*) const;
};

const Course& CourseOf(AppType);
const Course& HomeCourse();  // of the edition that runs
// Whose account the edition goes by: the knowledge edition has the literacy course's.
const Course& AccountCourse();

// The course that is open now. Entries set it before any request of that course begins.
extern AppType currentAppType;
inline const Course& CurrentCourse() { return CourseOf(currentAppType); }
