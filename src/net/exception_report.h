#pragma once
#include "base/course.h"

// What a course's server is told about an error in the program. The settings' services send theirs by this too.
struct ExceptionReport {
    AppType course = AppType::Chinese;
    std::string title, content;
    std::string module;  // these two aren't kept for Pinyin
    int levelId = 0;
};
Task<bool> SendExceptionReport(ExceptionReport report);
Task<> ReportException(ExceptionReport report);  // the same when nobody waits for the outcome
