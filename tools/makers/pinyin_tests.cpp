/*
 * Builds each paper test from one row of a table and writes it as a JSON file. TaughtUpTo first
 * gathers the letters and words that the lessons up to the test's level cover, and TestMaker draws
 * its cards and wrong answers from them. Tests before the first taught word ask about letters that
 * animals say, later ones about words with pictures; HasWords makes that choice throughout. The
 * questions are added in a fixed order, then checked together, and a problem throws before the
 * test's file is written.
 */
#include <random>

#include "courses/letters/letter_strokes.h"
#include "courses/pinyin/lesson_texts.h"
#include "courses/pinyin/tests/grading.h"
#include "engine/io/json.h"
#include "maker.h"
#include "progress/lesson_service.h"
#include "standin/tables.h"

// Makes the paper tests of the Pinyin course from content/data/pinyin/tests.tsv; they come with the program. The build fails
// if a test asks for something that the levels up to its own haven't taught, or if full marks aren't 100.

namespace {

using namespace PaperTest;
using Row = standin::Json;
using Names = std::vector<std::string>;

// The index of a card's first movement, for cards of their own size, on the four lines, and among many others.
enum CardSize { kOwnSize = 0, kOnLines = 3, kSmall = 6 };

// The three strings share their order: kMarked has four marks for each vowel of kVowels, in the
// order of kTones. So index / 4 is the vowel and index % 4 the tone. For example "ǒ" is at 6,
// which gives vowel 1, "o", and tone 2, the third. A change to one string needs the same change in
// the others and in kToneNames.
constexpr std::u32string_view kVowels = U"aoeiuü", kMarked = U"āáǎàōóǒòēéěèīíǐìūúǔùǖǘǚǜ", kTones = U"ˉˊˇˋ";
constexpr const char* kToneNames[] = {"第一声", "第二声", "第三声", "第四声"};

// Tones count from 0 to 3. Text without a mark gives 0, just like the first tone, so the result
// can't tell the two apart.
size_t ToneOf(const std::string& text) {
    for (char32_t letter : Decode(text))
        if (auto found = kMarked.find(letter); found != kMarked.npos) return found % 4;
    return 0;
}
// Takes the marks off: in "lǜ" the mark is at 23, and 23 / 4 = 5 gives "ü".
std::string Plain(const std::string& text) {
    auto letters = Decode(text);
    for (auto& letter : letters)
        if (auto found = kMarked.find(letter); found != kMarked.npos) letter = kVowels[found / 4];
    return Encode(letters);
}
// Puts the tone's mark on a single vowel, or changes the mark of a syllable.
std::string WithTone(const std::string& text, size_t tone) {
    // A lone "e" with tone 2 becomes kMarked[2 * 4 + 2], "ě". In "hǎo" with tone 3, index 2 moves
    // to 2 / 4 * 4 + 3 = 3, so it becomes "hào". Several letters without a mark come back
    // unchanged. The tone must be below 4, or the index runs into the next vowel.
    auto letters = Decode(text);
    if (letters.size() == 1 && kVowels.find(letters[0]) != kVowels.npos) return Encode(kMarked[kVowels.find(letters[0]) * 4 + tone]);
    for (auto& letter : letters)
        if (auto found = kMarked.find(letter); found != kMarked.npos) letter = kMarked[found / 4 * 4 + tone];
    return Encode(letters);
}
// Looks at the first letter only, which must exist and have no mark. That is why InitialOf passes
// the text through Plain.
bool IsFinal(const std::string& letters) { return kVowels.find(Decode(letters)[0]) != kVowels.npos; }
std::string InitialOf(const std::string& syllable) {
    if (IsFinal(Plain(syllable))) return "";
    // Cutting by bytes works because initials are plain ASCII: "zhōng" gives "zh" and "bā" gives
    // "b". FinalOf relies on the same length to get "ōng".
    return syllable.substr(0, syllable.size() > 1 && syllable[1] == 'h' ? 2 : 1);
}
std::string FinalOf(const std::string& syllable) { return syllable.substr(InitialOf(syllable).size()); }

// The width of a card in a row from which one is chosen.
float WidthOf(const std::string& text) {
    constexpr float kHeightOfX = 0.64f, kEdges = 0.26f, kScale = 0.6f;
    // Strokes 2 wide give (2 * 0.64 + 0.26) * 0.6 = 0.924, in the units of the limits in
    // WithOthers.
    return (BoundsOf(StrokesOfLetters(text, 0.1f)).width * kHeightOfX + kEdges) * kScale;
}
// Whether the letter fits into the middle row.
bool HasNoStem(const std::string& letter) {
    constexpr float kLine = 0.01f;
    Rect bounds = BoundsOf(StrokesOfLetters(letter, 0.1f));
    // The middle row reaches from 0 to 1, with a little tolerance for strokes that touch its
    // lines. Pairs such as "zh" are left out by the count.
    return CharacterCount(letter) == 1 && bounds.y > -kLine && bounds.Top() < 1 + kLine;
}

// ---------- What was taught

struct Taught {
    Names initials, finals;                        // the newest first
    std::map<std::string, std::string> syllables;  // of words, by their characters
};
Taught TaughtUpTo(int level) {
    auto& plan = LessonService::getInstance();
    Taught taught;
    auto forEachItem = [&](const char* game, int (LessonService::*levelOf)(int) const, auto take) {
        // The plan ends at the first lesson whose level is 0. Lessons of later levels are passed
        // over without ending the loop, so the levels needn't rise from lesson to lesson.
        for (int lesson = 1; int at = (plan.*levelOf)(lesson); ++lesson)
            if (at <= level) std::ranges::for_each(ItemsOfLesson(game, lesson), take);
    };
    forEachItem("write", &LessonService::GetLevelIdForWriteIndex, [&](auto& item) {
        auto& list = IsFinal(KeyToLetters(item)) ? taught.finals : taught.initials;
        // Lessons are walked from the first on, so inserting at the front keeps the newest letters
        // first. The questions take their cards from that end.
        list.insert(list.begin(), KeyToLetters(item));
    });
    forEachItem("spell", &LessonService::GetLevelIdForSpellIndex, [&](auto& item) {
        // An item is a character with its syllable right behind it, so "八bā" is stored as "bā"
        // under "八". The size is in bytes, as substr needs.
        auto character = Encode(Decode(item)[0]);
        taught.syllables[character] = item.substr(character.size());
    });
    return taught;
}

// ---------- A test

class TestMaker {
public:
    // Numbers count from 1, but testIndex from 0. The row and the pictures are kept as references
    // and must outlive the maker. The number also seeds the shuffling, so each test has its own
    // order of options.
    TestMaker(const Row& row, int number, const std::map<std::string, std::string>& pictures)
        : row(row), pictures(pictures), taught(TaughtUpTo(LessonService::getInstance().GetLevelIdForExamIndex(number))), random(unsigned(number)) {
        test.testIndex = number - 1;
        test.testName = row["name"];
        test.subQuestionAnimationPath = test.wordAnimationPath = "Prefabs/Test/Cards/";
        test.subQuestionAmratureName = "picture";
        test.wordAmratureName = "word";
        test.testAudioPath = "Audios/DictionaryAudios/";
    }

    TestInformation Make() {
        AddLines();
        AddChoices();
        AddLinks();
        AddBoxes();
        AddGaps();
        // Comes before the marks are added up, so that they count only what is left in the test.
        auto problems = TakeOutWhatCantBeAsked(test);
        if (int marks = FullMarks(test); marks != 100) problems.push_back("full marks are " + std::to_string(marks) + " instead of 100");
        if (!problems.empty()) throw std::runtime_error(test.testName + ": " + Join(problems, ", "));
        return test;
    }

private:
    // Finish with the returned question before adding another, as the list may move its questions
    // when it grows.
    QuestionInformation& Add(QuestionType type, int points, const std::string& title) {
        auto& question = test.questionList.emplace_back();
        question.questionIndex = int(test.questionList.size());
        question.questionType = type;
        question.gradeNum = points;
        question.questionName = title;
        question.audioPath = "Audios/Test/" + title;
        question.questionNamePath = "Sprites/Test/Title/" + std::string(kEnumItems<QuestionType>[size_t(type)].name);
        return question;
    }
    static void AddCard(QuestionInformation& question, int part, CardSize size, const std::string& text, int sortIndex = 0) {
        // A card with only a tone sign is spoken by the tone's name: "ˇ" is at 2, so its voice is
        // "第三声". Other cards are spoken as written.
        auto tone = kTones.find(Decode(text)[0]);
        auto voice = tone == kTones.npos ? text : kToneNames[tone];
        question.questionWordList.push_back({part, size, sortIndex, QuestionWordPositionType::Default, text, voice});
    }
    // Adds the options in random order, which is the same in each build.
    void AddOptions(QuestionInformation& question, int part, Names options) {
        // The right answer must come first in the list. It is copied before the shuffle, and its
        // card then gets sortIndex 0 while the others get 1.
        auto right = options[0];
        std::ranges::shuffle(options, random);
        for (auto& option : options) AddCard(question, part, kOwnSize, option, option != right);
    }

    // The items of a cell: words that have a picture, or, before any were taught, letters that an animal says.
    Names Items(const char* column) const { return Split(row[column].get<std::string>(), " "); }
    bool HasWords() const { return !taught.syllables.empty(); }
    // This is where a word that wasn't taught stops the build. The result refers to the item
    // itself or to the map, so the item must live as long as it is used.
    const std::string& SyllableOf(const std::string& item) const {
        if (!HasWords()) return item;
        auto word = taught.syllables.find(item);
        return word != taught.syllables.end() ? word->second : throw std::runtime_error(test.testName + ": no level before the test teaches " + item);
    }
    int AddPicture(QuestionInformation& question, const std::string& item) {
        static const auto kSpeakers = Split("cat dog duck pig cow sheep frog monkey lion bird mouse", " ");
        // The animals take turns across all questions of the test, and start again after the last.
        // With words, at() throws if the table of pictures lacks one.
        auto& picture = HasWords() ? pictures.at(item) : kSpeakers[speakers++ % kSpeakers.size()];
        auto voice = SyllableOf(item);
        if (voice.find('-') != voice.npos) voice = "“" + Replace(voice, "-", "”，“") + "”";  // unquoted letters get English names
        int number = int(question.subQuestionList.size());
        question.subQuestionList.push_back({.subQuestionIndex = number, .gradeImagePath = "pictures/" + picture, .audioName = voice});
        return number;
    }

    // ---------- Its questions

    void AddLines() {
        auto& sort = Add(QuestionType::Sort, 10, "按一声、二声、三声、四声，放进中间一格。");
        // For "a" this adds ā, á, ǎ and à as parts 0 to 3.
        for (int tone = 0; tone < 4; ++tone) AddCard(sort, tone, kOnLines, WithTone(Items("tones")[0], size_t(tone)));
        auto& select = Add(QuestionType::Select, 10, "把字母都放进中间一格。");
        for (auto* letters : {&taught.initials, &taught.finals})
            for (auto& letter : *letters)
                if (HasNoStem(letter)) AddCard(select, int(select.questionWordList.size()), kOnLines, letter);
    }

    // The right answer and others that could be mistaken for it: one with a similar spelling and, where there is room, one
    // with another tone.
    Names WithOthers(const std::string& right) const {
        constexpr float kOneOfTwo = 2, kOneOfThree = 1;  // how wide a card may be, in units
        Names pool;
        for (auto& [character, syllable] : taught.syllables) pool.push_back(syllable);
        for (size_t i = 0; !HasWords() && i < taught.finals.size(); ++i) pool.push_back(WithTone(taught.finals[i], ToneOf(right)));
        // Drops whatever differs from the answer only by its tone, since that kind of option is
        // added separately below. Beside a narrow answer the others must fit a row of three;
        // beside a wide one they may be as wide as it is.
        std::erase_if(pool, [&](auto& other) { return Plain(other) == Plain(right) || WidthOf(other) > std::max(kOneOfThree, WidthOf(right)); });
        auto likeness = [&](auto& other) {
            // Beside "bā", "pā" scores 2 + 0 + 1 = 3 for its final and tone, and "bǐ" scores 1 for
            // its initial, so "pā" is shown. The first in the pool wins a tie.
            return 2 * (Plain(FinalOf(other)) == Plain(FinalOf(right))) + (InitialOf(other) == InitialOf(right)) + (ToneOf(other) == ToneOf(right));
        };
        if (WidthOf(right) > kOneOfTwo) throw std::runtime_error(test.testName + ": " + right + " is too wide for a card");
        if (pool.empty()) throw std::runtime_error(test.testName + ": there is no wrong answer to show beside " + right);
        Names options{right, *std::ranges::max_element(pool, {}, likeness)};
        // The fourth tone wraps round to the first: (3 + 1) % 4 = 0.
        if (WidthOf(right) <= kOneOfThree) options.push_back(WithTone(right, (ToneOf(right) + 1) % 4));
        return options;
    }
    void AddChoices() {
        auto& both = Add(QuestionType::DoubleChoice, 10, HasWords() ? "选出它的声母和韵母。" : "点一点小动物，选出它说的字母和声调。");
        auto item = Items("pair")[0];
        auto syllable = SyllableOf(item);
        // The same item is added twice because the question has two parts: part 0 takes the
        // beginnings and part 1 the ends.
        AddPicture(both, item);
        AddPicture(both, item);
        auto tone = ToneOf(syllable);
        Names beginnings{HasWords() ? InitialOf(syllable) : Plain(syllable)}, ends;
        for (auto& other : HasWords() ? taught.initials : taught.finals)
            if (other != beginnings[0] && beginnings.size() < 3) beginnings.push_back(other);
        // The right tone leads, as AddOptions expects. For "shuǐ" the ends are "uǐ", "uì" and
        // "uī".
        for (size_t other : {tone, (tone + 1) % 4, (tone + 2) % 4})
            ends.push_back(HasWords() ? WithTone(FinalOf(syllable), other) : Encode(kTones[other]));
        AddOptions(both, 0, beginnings);
        AddOptions(both, 1, ends);

        auto& choice = Add(QuestionType::Choice, 5, HasWords() ? "看图，选出对的拼音。" : "点一点小动物，选出它说的字母。");
        for (auto& word : Items("choice")) AddOptions(choice, AddPicture(choice, word), WithOthers(SyllableOf(word)));
    }

    void AddLinks() {
        auto& link = Add(QuestionType::Link, 5, HasWords() ? "把图和它的拼音连起来。" : "点一点小动物，连到它说的字母。");
        // A picture and its card share the part number, which is what makes them a pair.
        for (auto& word : Items("link")) AddCard(link, AddPicture(link, word), kOwnSize, SyllableOf(word));
        for (auto& part : link.subQuestionList) part.imagePath = "Sprites/Test/Other/LinkBG";
    }

    void AddBoxes() {
        constexpr size_t kCards = 10;
        bool isByTone = Items("boxes")[0] == "tones";
        auto& classify = Add(QuestionType::Classify, 2, isByTone ? "它们是几声？送它们回家。" : "哪些是声母，哪些是韵母？送它们回家。");
        auto addBox = [&](const std::string& sign, const std::string& example) {
            int number = int(classify.subQuestionList.size());
            classify.subQuestionList.push_back({number, 0, "letters/letter_" + example, "Sprites/Test/Other/class_" + sign});
        };
        if (isByTone) {
            // The boxes must be added in the order of the tones, because the cards below use the
            // tone as their part.
            for (size_t tone = 0; tone < 4; ++tone) addBox(Encode(kTones[tone]), WithTone("a", tone));
            Names vowels;
            std::ranges::copy_if(taught.finals, std::back_inserter(vowels), [](auto& letters) { return CharacterCount(letters) == 1; });
            // Only single vowels are used, since WithTone can't mark longer finals that have no
            // mark yet. Ten cards over four tones give the first two boxes three each and the
            // others two. At least one such vowel must have been taught.
            for (size_t i = 0; i < kCards; ++i) AddCard(classify, int(i % 4), kSmall, WithTone(vowels[i % vowels.size()], i % 4));
        } else {
            addBox("b p m", "b p m");
            addBox("a o e", "a o e");
            // Half of the cards are initials, unless one side has too few. With 8 initials and 3
            // finals, max(5, 10 - 3) gives 7 initials and 3 finals; with 3 and 12 it gives 3 and
            // 7. If both together are too few, at() throws.
            auto initials = std::max(std::min(kCards / 2, taught.initials.size()), kCards - std::min(kCards, taught.finals.size()));
            for (size_t i = 0; i < initials; ++i) AddCard(classify, 0, kSmall, taught.initials.at(i));
            for (size_t i = 0; i < kCards - initials; ++i) AddCard(classify, 1, kSmall, taught.finals.at(i));
        }
    }

    // The beginning of each syllable is already in its gap.
    void AddGaps() {
        auto& supplement = Add(QuestionType::Supplement, 5, HasWords() ? "看图，把拼音补完整。" : "点一点小动物，补上它说的第二个字母。");
        for (auto& item : Items("gaps")) {
            int part = AddPicture(supplement, item);
            auto syllable = SyllableOf(item);
            auto letters = HasWords() ? Names{InitialOf(syllable), FinalOf(syllable)} : Split(syllable, "-");
            for (int i = 0; i < 2; ++i) AddCard(supplement, part, kSmall, letters[size_t(i)], i);
            // Reaches back to the first of the two cards just added, so it has to follow the loop.
            supplement.questionWordList.end()[-2].positionType = QuestionWordPositionType::Inside;
        }
    }

    const Row& row;
    const std::map<std::string, std::string>& pictures;  // by their characters
    const Taught taught;
    std::mt19937 random;
    TestInformation test;
    size_t speakers = 0;
};

void MakeAll(const std::filesystem::path&) {
    std::map<std::string, std::string> pictures;
    for (auto& row : standin::ReadRows("pinyin/pictures")) {
        InRow(row, [&] { CheckPicture(row["picture"]); });
        pictures[row["word"]] = row["picture"];
    }
    // The place of a row in the table decides its number, and with it the level that the test may
    // ask about. The first row becomes TestConfiguration0.json.
    int number = 0;
    for (auto& row : standin::ReadRows("pinyin/tests")) {
        auto test = InRow(row, [&] { return TestMaker(row, ++number, pictures).Make(); });
        WriteMade(Folders::Packaged() + "/PinYin/res/config/Test/TestConfiguration" + std::to_string(test.testIndex) + ".json", ToJson(test));
    }
}

}  // namespace

static const Maker maker("pinyin_tests", "the paper tests of the Pinyin course, which come with the program", MakeAll);
