#pragma once
#include "engine/prelude.h"

// Loosely typed values, as servers and stored files have them, as what the caller needs. The default is for values that
// are missing or don't read as that type.
class DataConverter {
public:
    static std::string ToString(const Value& value);  // "True" and "False" for a bool
    static int ToInt(const Value& value, int defaultValue);
    static int64_t ToInt64(const Value& value, int64_t defaultValue);
    static float ToFloat(const Value& value, float defaultValue);
    static double ToDouble(const Value& value, double defaultValue);
    // A text is true when it says "true" or "1"; a number when it isn't 0. A list or map throws.
    static bool ToBool(const Value& value, bool defaultValue);

    // Dates are seconds since 1970, shown in local time. A format has letters such as "yyyy-M-d HH:mm:ss"; all others
    // stand for themselves.
    static std::string TimeStampToString(double time, const std::string& format);
    static double StringToDateTime(const std::string& text, const std::string& format);  // throws for what is no date

    // Now, in whole seconds; during daylight saving by that shift too many, which stored time differences count on.
    static int64_t TimeToTimeStamp(const Value& ignored = {});

    static std::string StringToMd5(const Value& value);  // 32 digits, in lower case
};
