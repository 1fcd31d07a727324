#pragma once
#include <string>
#include <string_view>

namespace engine {

// Chinese text as numbered pinyin, as it is pronounced: "你好，一起" gives "ni2 hao3，yi4 qi3". Pinyin with tone marks is
// understood too ("cháng" gives "chang2"), for characters with several readings. Initials and finals are said as children
// learn them ("b" gives "bo1"), sums in words. Text in quotation marks is read as if it stood alone. English words stay as
// they are. Any thread.
std::string NumberedPinyin(std::string_view text);

// Writes a text in another script, by rules of ICU such as "Latin-Bopomofo". Any thread.
std::string Transliterate(std::string_view text, const char* rules);

}  // namespace engine
