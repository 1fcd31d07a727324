#pragma once
#include "base/course.h"

// Whether a download may start now, which depends on the connection and on what a parent has set for the course. If
// there is no connection, or mobile data isn't allowed, the answer is no, and `actionAlertMsg` gets the reason; without
// that callback a box shows it. Once a day, a download over mobile data may need a parent's consent: then the answer is
// no for now, and `actionParentalgate` gets the parent's later. With `noAlert` nothing is shown and nobody is asked.
class DownloadHelper {
public:
    using Answer = std::function<void(bool passed)>;
    using Alert = std::function<void(const std::string& reason)>;
    static bool CheckPermissions(AppType course, Answer actionParentalgate = {}, Alert actionAlertMsg = {},
                                 bool noAlert = false);

    // The same for tasks, with the reason for a refusal.
    static Task<Result<>> AskPermission(AppType course, bool noAlert = false);
    // For a Pinyin level that the child has tapped. Mobile data costs money, so a parent is asked once a day, unless
    // the settings say otherwise.
    static Task<Result<>> AskForSpellLevel();
};
