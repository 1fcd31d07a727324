/*
 * Converts, splits, compares and parses UTF-8 text without regard to the locale. Decode,
 * CharacterCount and ToUtf16 share one decoder, so they agree on where characters begin and how
 * malformed bytes count. Case is changed for ASCII letters only, which leaves the bytes of longer
 * characters intact. Numbers go through to_chars and from_chars.
 */
#include "engine/base/text.h"

#include <charconv>
#include <cmath>

namespace engine {
namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
char Lower(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }
char Upper(char c) { return c >= 'a' && c <= 'z' ? char(c - 32) : c; }

// Decodes the character at `at` and advances `at`.
char32_t Next(std::string_view s, size_t& at) {
    // `at` must be inside the text. The lead byte is consumed before any check, so that malformed
    // input still makes progress.
    auto lead = uint8_t(s[at++]);
    if (lead < 0x80) return lead;
    // The number of bytes that follow. Continuation bytes can't lead, and 0xC0 and 0xC1 could only
    // begin an overlong form, so these give 0.
    int more = lead >= 0xF0 && lead < 0xF5 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC2 ? 1 : 0;
    if (!more || lead >= 0xF5 || at + more > s.size()) return 0xFFFD;
    // Keeps the payload of the lead byte: 5, 4 or 3 bits for 1, 2 or 3 further bytes. C3 A9 gives
    // 3 << 6 | 0x29, which is U+00E9.
    char32_t c = lead & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        auto b = uint8_t(s[at + i]);
        if ((b & 0xC0) != 0x80) return 0xFFFD;
        c = c << 6 | (b & 0x3F);
    }
    static constexpr char32_t kLeast[] = {0, 0x80, 0x800, 0x10000};
    // Rejects overlong forms, values beyond Unicode, and surrogates.
    if (c < kLeast[more] || c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) return 0xFFFD;
    // Skipped only on success; after a failure the next call looks at these bytes one by one. A
    // text ending in E2 82 thus gives U+FFFD twice.
    at += more;
    return c;
}

// At most `digits` digits, no trailing zeros, and an exponent only for very large and very small numbers.
template <class T> std::string Shortest(T value, int digits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    char buffer[64];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, digits).ptr;
    std::string text(buffer, end);
    return text == "-0" ? "0" : text;
}

}  // namespace

std::u32string Decode(std::string_view utf8) {
    std::u32string text;
    text.reserve(utf8.size());
    for (size_t at = 0; at < utf8.size();) text += Next(utf8, at);
    return text;
}

// The lead byte shows the length, and each further byte carries six bits: U+20AC becomes E2 82 AC.
// `c` must be a valid code point.
std::string Encode(char32_t c) {
    if (c < 0x80) return {char(c)};
    if (c < 0x800) return {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
    if (c < 0x10000) return {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    return {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
}

std::string Encode(std::u32string_view text) {
    std::string utf8;
    for (auto c : text) utf8 += Encode(c);
    return utf8;
}

size_t CharacterCount(std::string_view utf8) {
    size_t count = 0;
    for (size_t at = 0; at < utf8.size(); ++count) Next(utf8, at);
    return count;
}

std::u16string ToUtf16(std::string_view utf8) {
    std::u16string text;
    for (auto c : Decode(utf8)) {
        if (c < 0x10000) {
            text += char16_t(c);
        } else {
            // A surrogate pair holds the 20 bits above 0x10000, upper ten first: U+1F600 becomes
            // D83D DE00.
            text += char16_t(0xD800 + ((c - 0x10000) >> 10));
            text += char16_t(0xDC00 + ((c - 0x10000) & 0x3FF));
        }
    }
    return text;
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    for (size_t at = 0;;) {
        // Empty parts are kept: "a,,b" gives "a", "" and "b", and an empty text gives one empty
        // part. An empty separator leaves the text whole.
        auto end = separator.empty() ? text.npos : text.find(separator, at);
        parts.emplace_back(text.substr(at, end == text.npos ? text.npos : end - at));
        if (end == text.npos) return parts;
        at = end + separator.size();
    }
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string text;
    for (size_t i = 0; i < parts.size(); ++i) text.append(i ? separator : "").append(parts[i]);
    return text;
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
    if (what.empty()) return text;
    // Continues behind the inserted text, so replacing "a" with "aa" comes to an end.
    for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += with.size()) text.replace(at, what.size(), with);
    return text;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view kBlank = " \t\r\n";
    auto first = text.find_first_not_of(kBlank);
    // The result points into the caller's text and must not outlive it.
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(kBlank) - first + 1);
}

std::string ToLower(std::string_view text) {
    std::string result(text);
    for (auto& c : result) c = Lower(c);
    return result;
}

std::string ToUpper(std::string_view text) {
    std::string result(text);
    for (auto& c : result) c = Upper(c);
    return result;
}

bool EqualIgnoreCase(std::string_view a, std::string_view b) {
    // The sizes are compared first, because std::equal relies on `b` being long enough.
    return a.size() == b.size() && std::equal(a.begin(), a.end(), b.begin(), [](char x, char y) { return Lower(x) == Lower(y); });
}

bool NaturalLess(std::string_view a, std::string_view b) {
    size_t i = 0, j = 0;
    while (i < a.size() && j < b.size()) {
        // Outside numbers, bytes are compared unsigned, so non-ASCII characters come after ASCII
        // whether or not char is signed.
        if (!IsDigit(a[i]) || !IsDigit(b[j])) {
            if (a[i] != b[j]) return uint8_t(a[i]) < uint8_t(b[j]);
            ++i;
            ++j;
            continue;
        }
        while (i < a.size() && a[i] == '0') ++i;
        while (j < b.size() && b[j] == '0') ++j;
        size_t p = i, q = j;
        while (p < a.size() && IsDigit(a[p])) ++p;
        while (q < b.size() && IsDigit(b[q])) ++q;
        // Without leading zeros, the longer number is the larger: 9 before 10. At equal length,
        // comparing digits as text gives the numeric order. Nothing is converted, so long numbers
        // can't overflow.
        if (p - i != q - j) return p - i < q - j;
        if (int order = a.substr(i, p - i).compare(b.substr(j, q - j))) return order < 0;
        i = p;
        j = q;
    }
    // The text that ends first comes first.
    if (i < a.size() || j < b.size()) return i == a.size();
    return a < b;  // equal but for leading zeros
}

std::string NumberText(float value) { return Shortest(value, 7); }
std::string NumberText(double value) { return Shortest(value, 15); }

std::string FixedText(double value, int decimals) {
    // The largest double has 309 digits before the point, which leaves room for more than 80
    // decimals.
    char buffer[400];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed, decimals).ptr;
    return {buffer, end};
}

bool ParseNumber(std::string_view text, int64_t& out) {
    // from_chars takes a minus sign but no plus. It may also stop early, hence the check of `end`:
    // "12px" is refused.
    if (text.starts_with('+')) text.remove_prefix(1);
    int64_t value;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    out = value;
    return true;
}

bool ParseNumber(std::string_view text, double& out) {
    if (text.starts_with('+')) text.remove_prefix(1);
    double value;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    out = value;
    return true;
}

bool ParseColor(std::string_view text, Color& out) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
    uint32_t number = 0;
    if (std::from_chars(text.data() + 1, text.data() + text.size(), number, 16).ptr != text.data() + text.size()) return false;
    // With eight digits the lowest byte is alpha: "#ff000080" is red with alpha 128/255.
    out = text.size() == 7 ? Color::Hex(number) : Color::Hex(number >> 8).WithAlpha(float(number & 255) / 255);
    return true;
}

}  // namespace engine
