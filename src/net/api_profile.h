#pragma once
#include <optional>

#include "base/course.h"

enum class Signing { Course, Centre, Spell };
enum class TokenRule { None, WhenLoggedIn, WhenStored };
enum class PadRule { ByAspectOrRatio, ByRatio };

// What differs between the clients of the courses' servers.
struct ApiProfile {
    const char* service;                // its name in the log of failed calls
    std::optional<AppType> course;      // none: the one that is open, or the app centre
    const char* headers;                // in their order
    float timeout = 20;                 // in seconds
    TokenRule token = TokenRule::None;  // in the query
    Signing signing = Signing::Course;
    bool sendsAdvertisingId = false;  // on the channel that asks for it
    PadRule pad = PadRule::ByAspectOrRatio;

    // Calls to others than the course's own servers.
    float othersTimeout = 20;

    // What the log of failed calls is told.
    bool logsBeforeCallback = false;
    bool logsPostedQuery = true;   // the whole address of a post, not only the caller's part
    bool logsFailedForms = false;  // what was posted, when no answer came
    bool readsUploadReplies = true;
    const char* othersService = nullptr;  // another name for calls to others

    const Course& TheCourse() const;  // whose channel and session count now
};

// "Current" serves whichever course is open; Pinyin's has rules of its own for the query, the signature and the clock.
extern const ApiProfile kCurrentApi, kChineseApi, kEnglishApi, kMathApi, kKnowledgeApi, kCentreApi, kSpellApi;

const ApiProfile& ApiProfileOf(const Course& course);
