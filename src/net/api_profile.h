#pragma once
#include <optional>

#include "base/course.h"

enum class Signing { Course, Centre, Spell };
enum class TokenRule { None, WhenLoggedIn, WhenStored };
enum class PadRule { ByAspectOrRatio, ByRatio };

// The differences between the clients for the courses' servers.
struct ApiProfile {
    const char* service;                // its name in the log of failed calls
    std::optional<AppType> course;      // none: the open course, or the app centre
    const char* headers;                // in the order in which they are sent
    float timeout = 20;                 // in seconds
    TokenRule token = TokenRule::None;  // whether the query contains the login's token
    Signing signing = Signing::Course;
    bool sendsAdvertisingId = false;  // only on the channel that requires it
    PadRule pad = PadRule::ByAspectOrRatio;

    // For requests to other servers.
    float othersTimeout = 20;

    // For the log of failed calls.
    bool logsBeforeCallback = false;
    bool logsPostedQuery = true;   // log the full address of a post, not only the part given by the caller
    bool logsFailedForms = false;  // log the posted form if there was no answer
    bool readsUploadReplies = true;
    const char* othersService = nullptr;  // a different name for requests to other servers

    const Course& TheCourse() const;  // the course whose channel and session apply now
};

// kCurrentApi serves whichever course is open. The Pinyin course has its own rules for the query, the signature and the clock.
extern const ApiProfile kCurrentApi, kChineseApi, kEnglishApi, kMathApi, kKnowledgeApi, kCentreApi, kSpellApi;

const ApiProfile& ApiProfileOf(const Course& course);
