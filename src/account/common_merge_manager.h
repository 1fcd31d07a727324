#pragma once
#include "base/course.h"

// What ties a family's courses together: all of them log in with the phone number of the edition's own account.
class CommonMergeManager {
public:
    // Logs in to one course. True when its server has accepted the login; false when no server can be reached and the
    // last account stays.
    static Task<Result<bool>> LogIn(AppType course);

    // Logs in to literacy, maths, English and knowledge at the same time. `callback` runs once all have answered,
    // successfully or not; a course whose login fails keeps its session.
    static void StartAllUserLogin(Action callback = {});

    static void SetApptype();  // makes the edition's own course the open one

    static void ShowWebService();    // customer service, for the course that is open
    static void ShowActivityHtml();  // behind the parental gate

    // Whether an advert has brought the app, and whether more than seven days have passed since `RegisterSevenDay` was
    // first called.
    static bool IsPopularize();
    static bool RegisterSevenDay();
};
