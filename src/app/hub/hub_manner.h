#pragma once
#include "base/course.h"
#include "engine/prelude.h"

// The pages of all hubs, in their order.
struct CoursePage {
    std::string_view tag;  // of its buttons
    AppType course;
    const char* voice;
};
inline constexpr CoursePage kCoursePages[] = {
    {"ABC", AppType::English, "Main/new_abc"},
    {"pingying", AppType::Spell, "Main/new_py"},
    {"chinese", AppType::Chinese, "Main/new_chinese"},
    {"siwei", AppType::Math, "Main/new_sw"},
    {"zsk", AppType::Knowledge, "Main/new_zsk"},
};

// One movement of a figure. With 0 seconds it lasts as long as its animation.
struct Movement {
    const char* animation;
    int times;  // 0: repeats for ever
    float seconds;
};

// What makes one edition's hub differ from the others.
struct HubManner {
    int pages;
    int firstPage;           // for families that haven't entered a course yet
    bool jumpsToFirst;       // false: the strip slides there
    float tapRest;           // seconds after a tap until the buttons work again
    float titleSize, otherTitleSize;
    bool colorsTitles;

    Vec3 away;               // where Vom goes when it leaves, and
    float awaySeconds;
    Vec3 place;              // where it stands after arriving
    float comeSeconds;
    std::vector<Movement> arrival;
    int fingerTaps;          // taps of the pointing finger in a hint; 0: as many as fit into three seconds

    bool asksParentForService;
    bool hasActivity;
    bool literacyLogsIn;     // because its account isn't the edition's own
    void (*beforeHost)();    // work at the start, before the course's host exists,
    void (*afterHost)(Component& hub);  // and after that

    static const HubManner& OfEdition();
};
