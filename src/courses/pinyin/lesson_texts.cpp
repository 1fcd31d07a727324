/*
 * Generates the texts of the reading and spelling games from one table of lessons. The asset
 * provider recognises a chapter's path, `ItemsOf` collects the items of a lesson or a whole level,
 * and `ReadingText` or `SpellingText` turns them into JSON. `ReadLesson` loads such a text by its
 * path and parses it back into a record. For spelling, `SpelledWord` splits a syllable into
 * letters and pieces, working on a form with one byte per letter, in which v stands for ü.
 */
#include "courses/pinyin/lesson_texts.h"

#include "engine/io/json.h"
#include "engine/scene/resources.h"
#include "progress/lesson_service.h"

SC_RECORD(Read_Character_Detail, contents, audios)
SC_RECORD(Read_Character_Mode, chapterName, audioPath, detailList)
SC_RECORD(Spell_Mode, spell, spell_audio, ischange)
SC_RECORD(ChooseCharacter_Mode, spell, spell_audio, spell_count)
SC_RECORD(Word_Detail, chinese, chineseAudio, tone_pos, tone, spells, chooseSpells)
SC_RECORD(Word_Mode, audioPath, words)

std::vector<std::string> ItemsOfLesson(std::string_view game, int lesson) {
    // A row has three cells separated by tabs: the game, the number of the lesson and its items,
    // separated by spaces. Other lines are skipped, and the first match counts.
    auto table = Load<TextAsset>("config/pinyin_lessons");
    for (auto& line : Split(table->text, "\n"))
        if (auto cells = Split(line, "\t"); cells.size() == 3 && cells[0] == game && cells[1] == std::to_string(lesson)) return Split(cells[2], " ");
    return {};
}

namespace {

constexpr const char* kSounds = "Audios/DictionaryAudios/";
constexpr size_t kWordsOfLongLesson = 10;  // in all, when a game covers both lessons of a level

// "read_chapter_3" is a single lesson, "read_chapter_level_7" all lessons of a level.
std::vector<std::vector<std::string>> ItemsOf(std::string_view game, std::string_view chapter, int (LessonService::*levelOf)(int) const) {
    constexpr std::string_view kLevel = "level_";
    bool isLevel = chapter.starts_with(kLevel);
    int64_t number = 0;
    // A chapter that isn't a number yields no lessons, and so in the end no asset.
    if (!ParseNumber(isLevel ? chapter.substr(kLevel.size()) : chapter, number)) return {};
    if (!isLevel) return {ItemsOfLesson(game, int(number))};
    std::vector<std::vector<std::string>> lessons;
    for (int lesson = 1;; ++lesson) {
        auto items = ItemsOfLesson(game, lesson);
        // The first lesson without items ends the search, so the lessons of a game must be
        // numbered from 1 without gaps.
        if (items.empty()) return lessons;
        if ((LessonService::getInstance().*levelOf)(lesson) == number) lessons.push_back(std::move(items));
    }
}

std::string ReadingText(std::string_view chapter) {
    Read_Character_Mode text{.audioPath = kSounds};
    for (auto& lesson : ItemsOf("read", chapter, &LessonService::GetLevelIdForReadIndex))
        for (auto& item : lesson) {
            text.detailList.push_back({item, KeyToLetters(item)});
            text.chapterName += (text.chapterName.empty() ? "" : "  ") + KeyToLetters(item);
        }
    // An empty string tells the provider that there is no such chapter.
    return text.detailList.empty() ? "" : ToJson(text);
}

std::string SpellingText(std::string_view chapter) {
    Word_Mode text{.audioPath = kSounds};
    auto lessons = ItemsOf("spell", chapter, &LessonService::GetLevelIdForSpellIndex);
    for (auto& words : lessons) {
        // A single lesson keeps all its words. Two lessons get 10 / 2 = 5 words each, or fewer if
        // a lesson is shorter.
        auto count = lessons.size() > 1 ? std::min(words.size(), kWordsOfLongLesson / lessons.size()) : words.size();
        for (auto& word : std::span(words).first(count)) {
            auto character = Encode(Decode(word)[0]);
            text.words.push_back(SpelledWord(character, word.substr(character.size())));
        }
    }
    return text.words.empty() ? "" : ToJson(text);
}

AssetProvider lessons(typeid(TextAsset), [](std::string_view path) -> Shared<Asset> {
    std::string text;
    // Paths are compared in lower case. The rest after the beginning is the chapter, such as "3"
    // or "level_7".
    for (auto [beginning, make] : {std::pair{"config/readconfig/read_chapter_", &ReadingText}, {"config/spell_chapter_", &SpellingText}})
        if (auto name = ToLower(path); name.starts_with(beginning)) text = make(std::string_view(name).substr(strlen(beginning)));
    if (text.empty()) return nullptr;
    auto asset = Make<TextAsset>();
    asset->text = std::move(text);
    return asset;
});

// ---------- Syllables

struct Syllable {
    std::string letters;  // written as on a keyboard
    // Stays 1 if no letter has a mark.
    int tone = 1;
};
Syllable Plain(std::string_view syllable) {
    constexpr std::u32string_view kMarked = U"āáǎàēéěèīíǐìōóǒòūúǔùǖǘǚǜ", kPlain = U"aeiouv";
    Syllable plain;
    for (char32_t letter : Decode(syllable)) {
        if (auto found = kMarked.find(letter); found != kMarked.npos) {
            // The marked vowels stand in groups of four, in the order of the tones and of
            // `kPlain`. For "bà", à is at 3: 3 / 4 = 0 gives a, and 3 % 4 + 1 gives tone 4.
            letter = kPlain[found / 4];
            plain.tone = int(found % 4) + 1;
        }
        plain.letters += letter == U'ü' ? 'v' : char(letter);
    }
    return plain;
}

// The pieces in the order in which they are picked: zhuang is zh, u, ang.
std::vector<std::string> PiecesOf(std::string_view letters) {
    // Whole finals are never split, so a syllable such as "ai" stays in one piece. Anything else
    // first gives up its consonant, then one vowel if the rest still isn't in this list. This
    // needs a full syllable, as a lone consonant would leave nothing for the second step.
    static const auto kFinals = Split("a o e i u v ai ei ui ao ou iu ie ve er an en in un ang eng ing ong", " ");
    auto isFinal = [](std::string_view part) { return std::ranges::find(kFinals, part) != kFinals.end(); };
    std::vector<std::string> pieces;
    if (!isFinal(letters)) {
        bool isDouble = letters.size() > 1 && letters[1] == 'h';
        pieces.emplace_back(letters.substr(0, isDouble ? 2 : 1));
        letters.remove_prefix(pieces[0].size());
    }
    if (!isFinal(letters)) {
        pieces.emplace_back(letters.substr(0, 1));
        letters.remove_prefix(1);
    }
    pieces.emplace_back(letters);
    return pieces;
}

// Returns which letter carries the tone mark, from 1: the a, else the e or the o of ou, else the last vowel.
int ToneLetter(std::string_view letters) {
    // The order of the search is the rule: "zhuang" gives 4 for its a, "gou" gives 2 for the o.
    for (std::string_view first : {"a", "e", "ou"})
        if (auto found = letters.find(first); found != letters.npos) return int(found) + 1;
    // Reached by "gui", whose i gives 3. Without a vowel the result is 0, which matches no letter.
    return int(letters.find_last_of("iouv")) + 1;
}

}  // namespace

std::string KeyToLetters(std::string key) { return Replace(std::move(key), "v", "ü"); }

Word_Detail SpelledWord(const std::string& character, const std::string& syllable) {
    auto [letters, tone] = Plain(syllable);
    // After j, q and x, the letter u stands for ü.
    bool hidesDots = std::string_view("jqx").find(letters[0]) != std::string_view::npos && letters.size() > 1 && letters[1] == 'u';
    // Done before the tone and the pieces are worked out, so "quán" becomes "qvan" with the pieces
    // q, v and an. The length stays the same, so positions still fit the written syllable.
    if (hidesDots) letters[1] = 'v';
    Word_Detail word{.chinese = character, .chineseAudio = syllable, .tone_pos = ToneLetter(letters), .tone = tone};
    for (auto& piece : PiecesOf(letters)) {
        word.chooseSpells.push_back({piece, KeyToLetters(piece), int(piece.size())});
        for (size_t i = 0; i < piece.size(); ++i) {
            std::string letter(1, piece[i]);
            // `tone_pos` counts through the whole syllable, not the piece, so the position comes
            // from the letters added so far and must be read before the next one is added.
            bool hasMark = int(word.spells.size()) + 1 == word.tone_pos;
            auto change = letter == "i" && hasMark ? "i" : letter == "v" && hidesDots ? "v" : "";
            // Only the last letter of a piece carries its sound: in "zhuang", z has "none", h has
            // "zh", and g has "ang".
            word.spells.push_back({letter, i + 1 < piece.size() ? "none" : KeyToLetters(piece), change});
        }
    }
    return word;
}

template <class T> std::optional<T> ReadLesson(const std::string& path) {
    auto text = Load<TextAsset>(path);
    // A missing text becomes a failure like a parsing error, so both are logged below and return
    // an empty optional.
    auto lesson = text ? FromJson<T>(text->text) : Failure{"", "there is no such lesson"};
    if (lesson) return std::move(*lesson);
    LogError(path + ": " + lesson.Error().details);
    return {};
}
// The template is defined in this source file, so a further type of lesson needs its own line here
// to link.
template std::optional<Read_Character_Mode> ReadLesson(const std::string&);
template std::optional<Word_Mode> ReadLesson(const std::string&);
