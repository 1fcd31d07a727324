#pragma once
#include "base/course.h"

// Whether a download may start now: the device's connection and what the parent has settled for the course decide.
// Without a connection, or where mobile data is refused, the answer is no, and `actionAlertMsg` gets the reason;
// without one a box shows it. Once a day a download over mobile data may need a parent first: then the answer is no as
// well, and `actionParentalgate` gets the parent's, later. With `noAlert` nothing is shown and nobody is asked.
class DownloadHelper {
public:
    using Answer = std::function<void(bool passed)>;
    using Alert = std::function<void(const std::string& reason)>;
    static bool CheckPermissions(AppType course, Answer actionParentalgate = {}, Alert actionAlertMsg = {},
                                 bool noAlert = false);

    // The same for tasks, with the reason why not.
    static Task<Result<>> AskPermission(AppType course, bool noAlert = false);
    // A Pinyin level that the child has tapped: mobile data costs, so the parent is asked once a day unless the
    // settings say otherwise.
    static Task<Result<>> AskForSpellLevel();
};
