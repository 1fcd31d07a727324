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

// What a figure does on its way. Without seconds it takes the time that the animation needs.
struct Movement {
    const char* animation;
    int times;  // 0: again and again
    float seconds;
};

// How one edition's hub differs from the others'.
struct HubManner {
    int pages;
    int firstPage;           // of families that haven't entered a course yet
    bool jumpsToFirst;       // else the strip wanders there
    float tapRest;           // seconds from a tap until the buttons answer again
    float titleSize, otherTitleSize;
    bool colorsTitles;

    Vec3 away;               // where Vom leaves, and
    float awaySeconds;
    Vec3 place;              // where it comes to stand
    float comeSeconds;
    std::vector<Movement> arrival;
    int fingerTaps;          // of the hint; 0: as many as three seconds have room for

    bool asksParentForService;
    bool hasActivity;
    bool literacyLogsIn;     // since its account isn't the edition's own
    void (*beforeHost)();    // work at the start: before the course's host is there,
    void (*afterHost)(Component& hub);  // and after that

    static const HubManner& OfEdition();
};
