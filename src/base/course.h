#pragma once
#include <string>

#include "engine/prelude.h"

enum class AppType { Chinese, Spell, English, Math, Knowledge };
SC_ENUM(AppType, Chinese, Spell, English, Math, Knowledge)

// The account session of a course, as lower rooms see it. The account room provides it at start.
class CourseSession {
public:
    virtual ~CourseSession() = default;
    virtual std::string UserId() const { return "0"; }  // digits; in the Pinyin course any text
    virtual std::string UserToken() const { return {}; }
    virtual std::string Mobile() const { return {}; }
    virtual bool IsLogin() const { return false; }
    virtual void Loginout() {}
    virtual void Leave() {}  // back to the hub; only for courses that ask at every entry who is playing
};

// What makes one course differ from the others. Shared mechanisms are given the record; none of them looks up the
// current course while it works.
struct Course {
    AppType type;
    std::string name;         // "chinese", "pinyin", "english", "math", "knowledge"
    std::string fromApp;      // code in requests: "shizi" …
    std::string packageName;  // of the edition whose home course this is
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
// The course whose account the edition uses: its home course, but literacy in the knowledge edition.
const Course& AccountCourse();

// The course that is open now. It is set on the way into a course, before the first request.
extern AppType currentAppType;
inline const Course& CurrentCourse() { return CourseOf(currentAppType); }
