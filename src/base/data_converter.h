#pragma once
#include "engine/prelude.h"

// Converts the loosely typed values of servers and stored files. The default stands in for values that are missing or
// can't be converted.
class DataConverter {
public:
    static std::string ToString(const Value& value);  // "True" and "False" for a bool
    static int ToInt(const Value& value, int defaultValue);
    static int64_t ToInt64(const Value& value, int64_t defaultValue);
    static float ToFloat(const Value& value, float defaultValue);
    static double ToDouble(const Value& value, double defaultValue);
    // A text is true when it says "true" or "1"; a number when it isn't 0. A list or map throws.
    static bool ToBool(const Value& value, bool defaultValue);

    // Dates are seconds since 1970, shown in local time. Formats use letters as in "yyyy-M-d HH:mm:ss"; any other
    // character stands for itself.
    static std::string TimeStampToString(double time, const std::string& format);
    static double StringToDateTime(const std::string& text, const std::string& format);  // throws if the text isn't such a date

    // Now, in whole seconds. During daylight saving the result is ahead by that shift; stored time differences rely on it.
    static int64_t TimeToTimeStamp(const Value& ignored = {});

    static std::string StringToMd5(const Value& value);  // 32 digits, in lower case
};
