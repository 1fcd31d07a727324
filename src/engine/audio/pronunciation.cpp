#include "engine/audio/pronunciation.h"

#include <unicode/translit.h>
#include <unicode/unistr.h>

#include <mutex>
#include <vector>

#include "engine/base/text.h"

namespace engine {
namespace {

constexpr int kNeutralTone = 5;

struct Syllable {
    char32_t character;
    std::string letters;
    int tone;
};

bool IsHan(char32_t c) { return (c >= 0x4E00 && c <= 0x9FFF) || (c >= 0x3400 && c <= 0x4DBF) || (c >= 0x20000 && c <= 0x323AF); }

// Making one takes 150 ms, using it next to nothing.
std::string Transliterate(std::string_view text) {
    static std::mutex mutex;
    std::lock_guard lock(mutex);
    static auto* rules = [] {
        UErrorCode error = U_ZERO_ERROR;
        return icu::Transliterator::createInstance("Han-Latin; Latin-NumericPinyin", UTRANS_FORWARD, error);
    }();
    if (!rules) return std::string(text);
    auto unicode = icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())});
    rules->transliterate(unicode);
    std::string result;
    return unicode.toUTF8String(result);
}

std::vector<Syllable> Read(std::u32string_view characters) {
    std::vector<Syllable> syllables;
    auto words = Split(Transliterate(Encode(characters)), " ");
    for (size_t i = 0; i < words.size(); ++i) {
        auto& word = words[i];
        bool toned = !word.empty() && word.back() >= '1' && word.back() <= '5';
        int tone = toned ? word.back() - '0' : kNeutralTone;
        if (toned) word.pop_back();
        syllables.push_back({i < characters.size() ? characters[i] : 0, word, tone});
    }
    return syllables;
}

bool IsNumeral(char32_t c) { return std::u32string_view(U"零一二三四五六七八九十百第").find(c) != std::u32string_view::npos; }

// Tones change with the syllable that follows: 你好 is said ní hǎo, 不是 bú shì, 一起 yì qǐ (but 第一 and 一二三 keep yī).
void ChangeTones(std::vector<Syllable>& syllables) {
    for (size_t i = syllables.size(); i-- > 0;) {
        if (i + 1 == syllables.size()) continue;
        auto& [character, letters, tone] = syllables[i];
        auto& next = syllables[i + 1];
        bool counts = IsNumeral(next.character) || (i > 0 && IsNumeral(syllables[i - 1].character));
        if (character == U'不' && next.tone == 4) tone = 2;
        else if (character == U'一' && !counts && next.tone != kNeutralTone) tone = next.tone == 4 ? 2 : 4;
    }
    for (size_t i = 0; i + 1 < syllables.size(); ++i)
        if (syllables[i].tone == 3 && syllables[i + 1].tone == 3) syllables[i].tone = 2;
}

}  // namespace

std::string NumberedPinyin(std::string_view utf8) {
    std::string result;
    std::u32string text = Decode(utf8);
    for (size_t start = 0, end; start < text.size(); start = end) {
        bool han = IsHan(text[start]);
        for (end = start + 1; end < text.size() && IsHan(text[end]) == han;) ++end;
        auto part = std::u32string_view(text).substr(start, end - start);
        if (!han) {
            result += Transliterate(Encode(part));
            continue;
        }
        auto syllables = Read(part);
        ChangeTones(syllables);
        for (size_t i = 0; i < syllables.size(); ++i)
            result += (i ? " " : "") + syllables[i].letters + std::to_string(syllables[i].tone);
    }
    return result;
}

}  // namespace engine
