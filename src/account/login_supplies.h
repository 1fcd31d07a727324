#pragma once
#include "base/course.h"
#include "engine/prelude.h"

// What a login needs of rooms that know what is learned. Each room puts its own in place at start.

// progress: how far the child is in a course.
class CourseProgress {
public:
    virtual ~CourseProgress() = default;
    // Asks the server how far the course's account is, and merges that with this device. A failure has a text for people.
    virtual Task<Result<>> Merge();
    // The account has left the course: what is in memory belongs to nobody.
    virtual void Forget() {}

    static CourseProgress& Of(AppType);
    static void Set(AppType, CourseProgress*);  // null: the default again

protected:
    AppType course = AppType::Chinese;
};

// progress: how many coins the child has, when a server says `balance`. What was earned here and isn't there yet counts.
struct Coins {
    static inline std::function<int(int balance)> count = [](int balance) { return balance; };
};

// progress: a list without which the hub can't open.
struct HubList {
    std::function<bool()> isHere;
    // Fetches it if the server has a newer one, or always. A failure has the server's text.
    std::function<Task<Result<>>(bool always)> refresh;
    Action forget = {};  // what is kept of it on this device
};
struct HubLists {
    static inline HubList sceneCategories, levels, exams;
    static bool AreHere() { return sceneCategories.isHere() && levels.isHere() && exams.isHere(); }
};

// progress: what the child knows of characters. Those that return nothing work on in the background.
struct CharacterKnowledge {
    static inline std::function<Task<Result<>>()> updateCharacters;  // the dictionary; a failure only when there is none here
    static inline Action updateStatus;                 // which the child has learned
    static inline Action fetchSkipped, forgetSkipped;  // which the parents have ticked as known
    static inline Action fetchMedals = [] {}, forgetMedals = [] {};
};

// settings: what servers have to say to the app, stored in the preferences.
struct ServerSettings {
    static inline std::function<Task<>(const Course&)> get = [](const Course&) -> Task<> { co_return; };
    static inline std::function<Task<>()> getCommon = []() -> Task<> { co_return; };  // of the app centre
    static inline std::function<Task<>(const Course&)> getIsChinaClient = [](const Course&) -> Task<> { co_return; };  // as they see it
};
