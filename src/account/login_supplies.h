#pragma once
#include "base/course.h"
#include "engine/prelude.h"

// What a login needs from the rooms above. Each of them fills in its part at start.

// progress: how far the child has got in a course.
class CourseProgress {
public:
    virtual ~CourseProgress() = default;
    // Fetches the account's progress from the server and merges it with this device's. A failure has a text for people.
    virtual Task<Result<>> Merge();
    // The account has logged out of the course: drops what is in memory.
    virtual void Forget() {}

    static CourseProgress& Of(AppType);
    static void Set(AppType, CourseProgress*);  // null restores the default

protected:
    AppType course = AppType::Chinese;
};

// progress: how many coins the child has when a server says `balance`. Coins earned here that the server doesn't know
// yet are added.
struct Coins {
    static inline std::function<int(int balance)> count = [](int balance) { return balance; };
};

// progress: a list without which the hub can't open.
struct HubList {
    std::function<bool()> isHere;
    // Fetches the list if the server has a newer one, or `always`. A failure has the server's text.
    std::function<Task<Result<>>(bool always)> refresh;
    Action forget = {};  // deletes this device's copy
};
struct HubLists {
    static inline HubList sceneCategories, levels, exams;
    static bool AreHere() { return sceneCategories.isHere() && levels.isHere() && exams.isHere(); }
};

// progress: which characters the child knows. Functions that return nothing go on in the background.
struct CharacterKnowledge {
    static inline std::function<Task<Result<>>()> updateCharacters;  // the dictionary; fails only when this device has none
    static inline Action updateStatus;                 // which characters the child has learned
    static inline Action fetchSkipped, forgetSkipped;  // which characters the parents have ticked as known
    static inline Action fetchMedals = [] {}, forgetMedals = [] {};
};

// settings: fetches the servers' settings for the app into the preferences.
struct ServerSettings {
    static inline std::function<Task<>(const Course&)> get = [](const Course&) -> Task<> { co_return; };
    static inline std::function<Task<>()> getCommon = []() -> Task<> { co_return; };  // of the app centre
    // Asks whether the course's servers take this device to be in China.
    static inline std::function<Task<>(const Course&)> getIsChinaClient = [](const Course&) -> Task<> { co_return; };
};
