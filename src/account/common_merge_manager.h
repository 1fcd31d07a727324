#pragma once
#include "base/course.h"

// What ties the courses of one family together: all of them log in by the phone number of the edition's own account.
class CommonMergeManager {
public:
    // Logs in to one course. True when its server has let it in, false when the account of last time stays, since no server can
    // be reached.
    static Task<Result<bool>> LogIn(AppType course);

    // Logs in to the four courses that a hub leads to, side by side. `callback` runs once all have answered, well or not;
    // a course that didn't get in keeps the session that it had.
    static void StartAllUserLogin(Action callback = {});

    static void SetApptype();  // the edition's own course is the one that is open

    static void ShowWebService();    // customer service, for the course that is open
    static void ShowActivityHtml();  // behind the parental gate

    // Whether an advert has brought the app, and whether that was more than seven days ago. The first question starts the
    // seven days.
    static bool IsPopularize();
    static bool RegisterSevenDay();
};
