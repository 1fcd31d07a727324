/*
 * Turns text that mixes Chinese, letters, digits and signs into pinyin with tone numbers.
 * `NumberedPinyin` first has digits and signs of sums written as Chinese words, then cuts the text
 * into runs of one kind. Chinese runs are read by the word table, then by rules about neighbouring
 * characters, then by ICU, and only after that do tones change between syllables. Runs of letters
 * become pinyin or stay English as a whole, and the rest passes through. Tables and
 * transliterators are made at first use and kept.
 */
#include "engine/audio/pronunciation.h"

#include <unicode/rbnf.h>
#include <unicode/translit.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include <map>
#include <mutex>
#include <vector>

#include "engine/base/text.h"
#include "engine/scene/resources.h"

namespace engine {
namespace {

constexpr int kNeutralTone = 5;

bool IsHan(char32_t c) {
    return (c >= 0x4E00 && c <= 0x9FFF) || (c >= 0x3400 && c <= 0x4DBF) || (c >= 0x20000 && c <= 0x323AF);
}
bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }
bool IsOneOf(std::u32string_view characters, char32_t c) { return characters.find(c) != std::u32string_view::npos; }

// Takes 150 ms the first time, later next to nothing.
std::string ToPinyin(std::string_view text) { return Transliterate(text, "Han-Latin; Latin-NumericPinyin"); }

// ---------- Characters and words

struct Syllable {
    // Splits "xue2" into the letters "xue" and tone 2. Without a digit from 1 to 5 at the end, all
    // of it is letters and the tone is neutral.
    Syllable(char32_t character, std::string_view pinyin, bool isSettled = false)
        : character(character), isSettled(isSettled) {
        bool toned = !pinyin.empty() && pinyin.back() >= '1' && pinyin.back() <= '5';
        tone = toned ? pinyin.back() - '0' : kNeutralTone;
        letters = pinyin.substr(0, pinyin.size() - toned);
    }
    char32_t character;
    std::string letters;
    int tone;
    bool isSettled;  // the word's table row already has the right tone for 一 and 不
};

using WordTable = std::map<std::u32string, std::vector<std::string>, std::less<>>;

// assets/readings.txt: word, tab, numbered pinyin.
const WordTable& Readings() {
    static const auto readings = [] {
        WordTable table;
        for (auto& line : Split(ResourceFiles().at("readings.txt").Read(), "\n")) {
            auto cells = Split(line, "\t");
            // Lines that don't have exactly two cells are skipped, and of two rows for one word,
            // the later counts.
            if (cells.size() == 2) table[Decode(cells[0])] = Split(cells[1], " ");
        }
        return table;
    }();
    return readings;
}

bool IsNumeral(char32_t c) { return IsOneOf(U"零一二三四五六七八九十百第从加减乘除等", c); }

// How characters sound outside the words of the table: the first row whose neighbours fit. Empty neighbours fit anything.
constexpr std::u32string_view kSome = U"*";  // any character, but there must be one
struct Sound {
    char32_t character;
    const char* pinyin;
    std::u32string_view before, after;
};
// The first fit wins, so a character's row without neighbours must come after its others: 长 is
// zhang3 before 大 or after 地, and chang2 elsewhere. A character that no row fits is left to ICU.
constexpr Sound kSounds[] = {
    {U'长', "zhang3", {}, U"大高在出得满着成"},  // grows
    {U'长', "zhang3", U"地上里", {}},
    {U'长', "chang2", {}, {}},
    {U'得', "de2", {}, U"到奖"},
    {U'得', "de5", {}, {}},
    {U'只', "zhi1", U"一二两三四五六七八九十百几这那哪每少多半", {}},  // counts animals
    {U'里', "li3", U"公千万哪", {}},
    {U'里', "li3", {}, U"面外边头程"},
    {U'里', "li5", kSome, {}},
    {U'个', "ge5", kSome, {}},
    {U'上', "shang4", {}, U"面学课班来去"},
    {U'上', "shang5", U"天地山树花草叶枝水海河岸岛路街桥车船床桌椅凳墙板窗门台身头脸手脚腿背肩鼻嘴脖纸书盘锅盒箱子云石滩", {}},
    {U'转', "zhuan3", U"左右旋", {}},
    {U'转', "zhuan3", {}, U"弯身头过向学正"},
    {U'转', "zhuan4", {}, {}},  // round and round
    {U'数', "shu3", {}, U"方星一到完清"},
    {U'弹', "tan2", {}, {}},
    {U'划', "hua2", {}, {}},
    {U'种', "zhong3", U"一两三几这那哪各每多", {}},
    {U'种', "zhong3", {}, U"子类"},
    {U'种', "zhong4", {}, {}},
    {U'行', "hang2", U"一两几每", {}},
    {U'干', "gan4", {}, U"什活吗嘛"},
    {U'干', "gan4", U"能树", {}},
    {U'干', "gan1", {}, {}},
    {U'剥', "bao1", {}, {}},
    {U'削', "xiao1", {}, {}},
    {U'系', "ji4", U"线绳", {}},  // ties
    {U'子', "zi5", {}, {}},  // newer ICU data says zǐ, its sound when it stands alone
    {U'框', "kuang4", {}, {}},
    {U'撇', "pie3", {}, {}},
    {U'脏', "zang1", {}, {}},
    {U'呱', "gua1", {}, {}},
    {U'哇', "wa5", kSome, {}},
    {U'哇', "wa1", {}, {}},
    {U'哦', "o5", {}, {}},
    {U'喽', "lou5", {}, {}},
    {U'耶', "ye1", {}, {}},
};

// Needs the whole run and not just a word, as 地 looks back up to three characters: in 慢慢地, the 慢
// before it equals the one at 0, and in 一串一串地, the 串 before it equals the one at 1, so both give
// de5. In 土地 nothing repeats, which gives di4.
std::string SoundOf(std::u32string_view text, size_t at) {
    char32_t before = at > 0 ? text[at - 1] : 0, after = at + 1 < text.size() ? text[at + 1] : 0;
    // After a repeated word, 地 makes an adverb: 慢慢地, 一串一串地.
    if (text[at] == U'地') return at >= 2 && (before == text[at - 2] || (at >= 4 && before == text[at - 3])) ? "de5" : "di4";
    // At the edge of the text the neighbour is 0, which fits only an empty list: `kSome` refuses
    // it, and no list contains it.
    auto fits = [](std::u32string_view neighbours, char32_t c) { return neighbours.empty() || (neighbours == kSome ? c != 0 : IsOneOf(neighbours, c)); };
    for (auto& sound : kSounds)
        if (sound.character == text[at] && fits(sound.before, before) && fits(sound.after, after)) return sound.pinyin;
    return ToPinyin(Encode(text[at]));
}

// The longest word of the table at the start of the text. A single character's row counts only if it is the whole text.
WordTable::const_iterator FirstWord(std::u32string_view text, bool isWhole) {
    // Longer words in the table would never be found.
    constexpr size_t kLongest = 4;
    for (size_t length = std::min(kLongest, text.size()); length > (isWhole ? 0 : 1); --length)
        if (auto row = Readings().find(text.substr(0, length)); row != Readings().end()) return row;
    return Readings().end();
}

std::vector<Syllable> Read(std::u32string_view text) {
    std::vector<Syllable> syllables;
    for (size_t at = 0; at < text.size();) {
        auto row = FirstWord(text.substr(at), text.size() == 1);
        bool isInNumber = text[at] == U'一' && at > 0 && IsNumeral(text[at - 1]);  // 第一个 isn't said as 一个
        if (row == Readings().end() || isInNumber) {
            syllables.emplace_back(text[at], SoundOf(text, at));
            ++at;
            continue;
        }
        // Characters and syllables are paired by their place, so a row needs as many of one as of
        // the other. The last syllable isn't settled, because its tone may still depend on what
        // follows the word.
        auto& pinyin = row->second;
        for (size_t i = 0; i < pinyin.size(); ++i)
            syllables.emplace_back(row->first[i], pinyin[i], i + 1 < pinyin.size());
        at += row->first.size();
    }
    return syllables;
}

// 不是 is bú shì, 一起 yì qǐ (but 第一 and 一加二 keep yī), and in 看一看 it has no tone, unlike in 一串一串.
int ToneOfYiOrBu(const std::vector<Syllable>& syllables, size_t at) {
    // There must be a syllable after `at`. At the end of a run, 一 and 不 keep the tone they were
    // read with.
    auto &syllable = syllables[at], &next = syllables[at + 1];
    char32_t before = at > 0 ? syllables[at - 1].character : 0;
    // Tells a pattern that goes on from a single repeat. In 看一看 nothing stands two places before
    // 一, so the equal neighbours make it neutral; in 一串一串 the second 一 finds the first one there,
    // and 串 with its tone 4 gives it tone 2.
    bool goesOn = at > 1 && (syllables[at - 2].character == syllable.character || IsNumeral(syllables[at - 2].character));
    if (before == next.character && !goesOn) return kNeutralTone;
    if (syllable.character == U'不') return next.tone == 4 ? 2 : 4;
    // Before 十 or 加, 一 is a plain number and keeps tone 1. 百 is the exception: with its tone 3, 一百
    // goes on to the last line and gets tone 4.
    bool isCounted = IsNumeral(next.character) && next.character != U'百';
    if (IsNumeral(before) || isCounted || next.tone == kNeutralTone) return 1;
    return next.tone == 4 ? 2 : 4;
}

// Tones change with the syllable that follows: 你好 is said ní hǎo.
void ChangeTones(std::vector<Syllable>& syllables) {
    for (size_t i = 0; i + 1 < syllables.size(); ++i)
        if (IsOneOf(U"一不", syllables[i].character) && !syllables[i].isSettled)
            syllables[i].tone = ToneOfYiOrBu(syllables, i);
    // Must go forwards, so that each syllable is compared with a next one that still has its own
    // tone: 3 3 3 becomes 2 2 3. Backwards, it would end as 3 2 3. Settled syllables change here,
    // too.
    for (size_t i = 0; i + 1 < syllables.size(); ++i)
        if (syllables[i].tone == 3 && syllables[i + 1].tone == 3) syllables[i].tone = 2;
}

std::string ReadCharacters(std::u32string_view text) {
    auto syllables = Read(text);
    ChangeTones(syllables);
    std::string result;
    for (auto& [character, letters, tone, isSettled] : syllables)
        result += (result.empty() ? "" : " ") + letters + std::to_string(tone);
    return result;
}

// ---------- Letters

// Initials and finals have no sound of their own: b is said bō.
std::string ReadLetters(const std::string& letters) {
    static const std::map<std::string, std::string, std::less<>> kAlone = {
        {"b", "bo"},     {"p", "po"},      {"m", "mo"},      {"f", "fo"},      {"d", "de"},     {"t", "te"},
        {"n", "ne"},     {"l", "le"},      {"g", "ge"},      {"k", "ke"},      {"h", "he"},     {"j", "ji"},
        {"q", "qi"},     {"x", "xi"},      {"zh", "zhi"},    {"ch", "chi"},    {"sh", "shi"},   {"r", "ri"},
        {"z", "zi"},     {"c", "ci"},      {"s", "si"},      {"y", "yi"},      {"w", "wu"},     {"a", "a"},
        {"o", "o"},      {"e", "e"},       {"i", "yi"},      {"u", "wu"},      {"ü", "yu"},     {"ai", "ai"},
        {"ei", "ei"},    {"ui", "wei"},    {"ao", "ao"},     {"ou", "ou"},     {"iu", "you"},   {"ie", "ye"},
        {"üe", "yue"},   {"er", "er"},     {"an", "an"},     {"en", "en"},     {"in", "yin"},   {"un", "wen"},
        {"ün", "yun"},   {"ang", "ang"},   {"eng", "eng"},   {"ing", "ying"},  {"ong", "wong"}, {"ia", "ya"},
        {"ua", "wa"},    {"uo", "wo"},     {"iao", "yao"},   {"uai", "wai"},   {"ian", "yan"},  {"uan", "wan"},
        {"üan", "yuan"}, {"iang", "yang"}, {"uang", "wang"}, {"iong", "yong"}, {"ue", "yue"},  // the end of xue
        // Syllables that are learnt as a whole, like letters:
        {"zhi", "zhi"},  {"chi", "chi"},   {"shi", "shi"},   {"ri", "ri"},     {"zi", "zi"},    {"ci", "ci"},
        {"si", "si"},    {"yi", "yi"},     {"wu", "wu"},     {"yu", "yu"},     {"ye", "ye"},    {"yue", "yue"},
        {"yin", "yin"},  {"yun", "yun"},   {"ying", "ying"}, {"yuan", "yuan"},
    };
    // The tone mark becomes a digit, so the table needs only bare letters: ǐ turns into i3, is
    // found as i and returned as yi3. Letters without a mark come back without a digit and are
    // said in tone 1, so b is bo1.
    auto pinyin = ToPinyin(letters);
    Syllable syllable(0, pinyin);
    auto row = kAlone.find(syllable.letters);
    if (row == kAlone.end()) return pinyin;
    return row->second + std::to_string(pinyin == syllable.letters ? 1 : syllable.tone);
}

// English stays as it is, with short words that could be pinyin: "an apple".
std::string ReadWords(const std::string& text) {
    std::string result;
    for (auto& word : Split(text, " ")) {
        auto pinyin = ReadLetters(word);
        // A missing digit means that the word is neither in the letter table nor marked with a
        // tone, and one such word makes the whole run English: "an" alone would be an1, but
        // "apple" keeps both as they are. No word is empty here, as `NumberedPinyin` joins words
        // only over a single space.
        if (!IsDigit(char32_t(pinyin.back()))) return text;
        result += (result.empty() ? "" : " ") + pinyin;
    }
    return result;
}

// ---------- Sums

std::u32string NumberInWords(std::u32string_view digits) {
    static const auto* const kNumbers = [] {
        UErrorCode error = U_ZERO_ERROR;
        return new icu::RuleBasedNumberFormat(icu::URBNF_SPELLOUT, icu::Locale::getChina(), error);
    }();
    int64_t value = 0;
    // Digits that can't be parsed as a 64-bit number stay digits.
    if (!ParseNumber(Encode(digits), value)) return std::u32string(digits);
    icu::UnicodeString words;
    std::string result;
    // ICU writes zero as 〇, which `IsHan` doesn't count as a character, so it would cut 105 in
    // two. As 一百零五 it stays one run.
    return Decode(Replace(kNumbers->format(value, words).toUTF8String(result), "〇", "零"));
}

// 5−3=2 as 五减三等于二, 2个 as 两个, and 9% as 百分之九.
std::u32string SumsInWords(std::u32string_view text) {
    // The minus here is the mathematical sign; a hyphen isn't listed and stays as it is.
    static const std::map<char32_t, std::u32string_view> kSigns = {
        {U'+', U"加"}, {U'−', U"减"}, {U'×', U"乘"}, {U'÷', U"除以"}, {U'=', U"等于"}, {U'<', U"小于"}, {U'>', U"大于"},
    };
    std::u32string words;
    for (size_t at = 0; at < text.size();) {
        if (!IsDigit(text[at])) {
            auto sign = kSigns.find(text[at]);
            if (sign != kSigns.end()) words += sign->second;
            else words += text[at];
            ++at;
            continue;
        }
        size_t end = at;
        while (end < text.size() && IsDigit(text[end])) ++end;
        auto digits = text.substr(at, end - at);
        char32_t next = end < text.size() ? text[end] : 0;
        at = end;
        if (next == U'%') {
            words += U"百分之" + NumberInWords(digits);
            ++at;
        } else if (digits == U"2" && IsOneOf(U"个只条本张块岁", next)) {
            // Only when 2 is the whole number: 12个 becomes 十二个.
            words += U"两";
        } else {
            words += NumberInWords(digits);
        }
    }
    return words;
}

}  // namespace

std::string NumberedPinyin(std::string_view utf8) {
    enum Kind { Other, Letters, Characters };
    // Han must be tested first, because ICU counts its characters as alphabetic, too.
    auto kindOf = [](char32_t c) { return IsHan(c) ? Characters : u_isalpha(UChar32(c)) ? Letters : Other; };
    std::string result;
    auto text = SumsInWords(Decode(Replace(Replace(std::string(utf8), "“", " "), "”", " ")));  // quoted text is read alone, with no pause
    for (size_t start = 0, end; start < text.size(); start = end) {
        auto kind = kindOf(text[start]);
        // Lets a space or an apostrophe belong to the run if a letter follows, so "an apple" is
        // read in one piece. At the last character, `at + 1` is the string's closing 0, which is
        // no letter.
        auto joinsWords = [&](size_t at) { return kind == Letters && IsOneOf(U" '’", text[at]) && kindOf(text[at + 1]) == Letters; };
        for (end = start + 1; end < text.size() && (kindOf(text[end]) == kind || joinsWords(end));) ++end;
        auto part = std::u32string_view(text).substr(start, end - start);
        // Only where characters and letters touch, as in 读b, which becomes "du2 bo1". Next to
        // anything else, no space is added.
        if (kind != Other && start > 0 && kindOf(text[start - 1]) != Other) result += " ";
        result += kind == Characters ? ReadCharacters(part) : kind == Letters ? ReadWords(Encode(part)) : Encode(part);
    }
    return result;
}

// Keeps one transliterator for each set of rules, since making one is slow, and holds the lock
// during the work, so threads take turns. If ICU can't make one, the text comes back unchanged,
// and the next call tries again.
std::string Transliterate(std::string_view text, const char* rules) {
    static std::mutex mutex;
    static auto& known = *new std::map<std::string, icu::Transliterator*>;
    std::lock_guard lock(mutex);
    auto& transliterator = known[rules];
    UErrorCode error = U_ZERO_ERROR;
    if (!transliterator) transliterator = icu::Transliterator::createInstance(rules, UTRANS_FORWARD, error);
    if (!transliterator) return std::string(text);
    auto unicode = icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())});
    transliterator->transliterate(unicode);
    std::string result;
    return unicode.toUTF8String(result);
}

}  // namespace engine
