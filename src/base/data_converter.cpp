/*
 * Converts loosely typed values by way of text, and dates by way of a small table of format
 * letters. The whole-number and floating-point conversions first call ToString and then parse, so
 * a number and its written form are treated alike. Writing and reading dates share kDateParts and
 * RunLength, which keeps both directions in step on what a format means.
 */
#include "base/data_converter.h"

#include <ctime>

#include "engine/io/hashes.h"

SC_STATIC(DataConverter, ToString, ToInt, ToInt64, ToFloat, ToDouble, ToBool, TimeStampToString, StringToDateTime,
          TimeToTimeStamp, StringToMd5)
SC_DEFAULTS(DataConverter, TimeToTimeStamp, Value())

// ---------- Numbers and texts

std::string DataConverter::ToString(const Value& value) {
    if (value.IsEmpty()) return {};
    if (auto* text = value.As<std::string>()) return *text;
    if (auto* flag = value.As<bool>()) return *flag ? "True" : "False";
    if (auto* whole = value.As<int64_t>()) return std::to_string(*whole);
    if (auto* number = value.As<double>()) return NumberText(*number);
    return std::string("[") + NameOfKind(value) + "]";  // can't be mistaken for a real value
}

int64_t DataConverter::ToInt64(const Value& value, int64_t defaultValue) {
    // The parameter doubles as the result: ParseNumber writes into it, and the default is what
    // remains if nothing is written.
    ParseNumber(Trim(ToString(value)), defaultValue);
    return defaultValue;
}

int DataConverter::ToInt(const Value& value, int defaultValue) {
    int64_t number = ToInt64(value, defaultValue);
    // Refuses what doesn't fit: 3000000000 changes when narrowed to 32 bits, so the default is
    // returned instead of a wrapped number.
    return number == int32_t(number) ? int(number) : defaultValue;
}

double DataConverter::ToDouble(const Value& value, double defaultValue) {
    double number = 0;
    // Commas are dropped as thousands separators, so "1,234.5" gives 1234.5. Infinity and NaN
    // count as no number.
    bool isNumber = ParseNumber(Trim(Replace(ToString(value), ",", "")), number) && std::isfinite(number);
    return isNumber ? number : defaultValue;
}

float DataConverter::ToFloat(const Value& value, float defaultValue) { return float(ToDouble(value, defaultValue)); }

bool DataConverter::ToBool(const Value& value, bool defaultValue) {
    if (value.IsEmpty()) return defaultValue;
    // Any other text, "2" included, is false and doesn't fall back to the default.
    if (auto* text = value.As<std::string>()) return *text == "1" || EqualIgnoreCase(*text, "true");
    if (auto* flag = value.As<bool>()) return *flag;
    return engine::ToDouble(value) != 0;
}

// ---------- Dates

namespace {

struct DatePart {
    char letter;
    int std::tm::*field;
    int offset;  // written value minus field value
};
// Case matters: 'M' is the month and 'm' the minute. The offsets bridge the C calendar, which
// stores 2024 as 124 and March as 2.
constexpr DatePart kDateParts[] = {{'y', &std::tm::tm_year, 1900}, {'M', &std::tm::tm_mon, 1},
                                   {'d', &std::tm::tm_mday, 0},    {'H', &std::tm::tm_hour, 0},
                                   {'m', &std::tm::tm_min, 0},     {'s', &std::tm::tm_sec, 0}};

const DatePart* PartOf(char letter) {
    auto* part =
        std::find_if(std::begin(kDateParts), std::end(kDateParts), [&](auto& p) { return p.letter == letter; });
    return part == std::end(kDateParts) ? nullptr : part;
}

size_t RunLength(const std::string& format, size_t at) {
    return std::min(format.find_first_not_of(format[at], at), format.size()) - at;
}

}  // namespace

std::string DataConverter::TimeStampToString(double time, const std::string& format) {
    constexpr double kLatest = 1e15;  // seconds from 1970 that the calendar functions can handle
    // Clamping comes before the cast, which is undefined for values out of range; fmax also turns
    // NaN into the lower limit. Rounding down puts -0.5 in the second before 1970.
    auto seconds = std::time_t(std::floor(std::fmin(std::fmax(time, -kLatest), kLatest)));
    std::tm date{};
    localtime_r(&seconds, &date);
    std::string text;
    for (size_t at = 0; at < format.size();) {
        auto* part = PartOf(format[at]);
        size_t length = part ? RunLength(format, at) : 1;
        if (!part) text += format[at];
        else {
            auto number = std::to_string(date.*part->field + part->offset);
            // The run length is a minimum width: March is "3" for "M" and "03" for "MM", while
            // longer numbers are never cut.
            text.append(length > number.size() ? length - number.size() : 0, '0').append(number);
        }
        at += length;
    }
    return text;
}

double DataConverter::StringToDateTime(const std::string& text, const std::string& format) {
    // Parts that the text leaves out keep these values, so "2024-3" read with "yyyy-M-d" is 1
    // March 2024, midnight. The -1 lets mktime find out about daylight saving.
    std::tm date{.tm_mday = 1, .tm_year = 70, .tm_isdst = -1};
    std::string_view rest = Trim(text);
    auto refuse = [&] { throw BadValue("no date of the form " + format + ": " + text); };
    for (size_t at = 0; at < format.size() && !rest.empty();) {
        auto* part = PartOf(format[at]);
        if (!part && !rest.starts_with(format[at])) refuse();
        // Takes all digits in a row, whatever the run length in the format, so "03" also fits "M".
        // Adjacent parts therefore need a separator between them.
        size_t digits = part ? std::min(rest.find_first_not_of("0123456789"), rest.size()) : 1;
        int64_t number = 0;
        if (part && (digits > 4 || !ParseNumber(rest.substr(0, digits), number))) refuse();
        if (part) date.*part->field = int(number) - part->offset;
        rest.remove_prefix(digits);
        at += part ? RunLength(format, at) : 1;
    }
    // mktime normalises its argument, so it gets a copy to compare with: 30 February 2023 comes
    // back as 2 March and is refused. The hour isn't compared, as a clock change can move it.
    std::tm real = date;
    auto seconds = std::mktime(&real);
    if (!rest.empty() || text.empty() || real.tm_mday != date.tm_mday || real.tm_mon != date.tm_mon ||
        real.tm_min != date.tm_min)
        refuse();
    return double(seconds);
}

int64_t DataConverter::TimeToTimeStamp(const Value&) { return int64_t(Time::Wall()) + Time::DaylightDelta(); }

// Hashes the text form, so the number 5 and the text "5" give the same digest.
std::string DataConverter::StringToMd5(const Value& value) { return HexText(Md5(ToString(value))); }
