#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace engine {

// Text is UTF-8 everywhere. Malformed bytes read as U+FFFD, one for each byte.
std::u32string Decode(std::string_view utf8);
std::string Encode(std::u32string_view text);
std::string Encode(char32_t character);
size_t CharacterCount(std::string_view utf8);
std::u16string ToUtf16(std::string_view utf8);

std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Replace(std::string text, std::string_view what, std::string_view with);
std::string_view Trim(std::string_view text);
std::string ToLower(std::string_view text);  // ASCII letters only
std::string ToUpper(std::string_view text);
bool EqualIgnoreCase(std::string_view a, std::string_view b);

// "10002" before "100010" before "a2" before "a10".
bool NaturalLess(std::string_view a, std::string_view b);

// Numbers as text, whatever the locale says: the shortest form with at most 7 digits for a float (16:9 gives
// 1.777778), 15 for a double; and a fixed number of decimals.
std::string NumberText(float value);
std::string NumberText(double value);
std::string FixedText(double value, int decimals);

// False, with `out` unchanged, unless the whole text is a number.
bool ParseNumber(std::string_view text, int64_t& out);
bool ParseNumber(std::string_view text, double& out);
// "#rrggbb" or "#rrggbbaa".
bool ParseColor(std::string_view text, Color& out);

}  // namespace engine
