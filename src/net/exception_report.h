#pragma once
#include "base/course.h"

// A report to a course's server about an error in the app. The services behind the settings use it too.
struct ExceptionReport {
    AppType course = AppType::Chinese;
    std::string title, content;
    std::string module;  // `module` and `levelId` aren't sent for Pinyin
    int levelId = 0;
};
Task<bool> SendExceptionReport(ExceptionReport report);
Task<> ReportException(ExceptionReport report);  // the same, ignoring the result
