/*
 * Puts together one pack for each English lesson: a film, two scenes for writing the letter, a
 * game with words, and a poster. WriteTalks first orders all films and draws all posters, then
 * walks the lessons and joins the results by index, so films, posters and lessons must keep the
 * same order. TalkOf makes the scenes, and WordsOf picks the words for the last of them.
 */
#include <fmt/format.h>

#include "courses/letters/letter_pack.h"
#include "english_lessons.h"
#include "maker.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kUsage =
    R"(Makes the talk packs of all English lessons from content/data/english/lessons.tsv: a film, the large and the small letter to
write, and monsters that carry words. Writes them to FOLDER/talks.)";

constexpr size_t kEarlierWords = 5;

// The words of the lesson, and some from earlier lessons, the latest first.
std::vector<Lesson::Word> WordsOf(const std::vector<Lesson>& lessons, size_t lesson) {
    auto words = lessons[lesson].words;
    size_t wanted = words.size() + kEarlierWords, before = std::min(lesson, kEarlierWords);
    // Goes round the last five lessons, or fewer near the start, and takes one word from each per
    // round. The lesson at index 2 gets the first words of lessons 1 and 0, then their second
    // words, then the third of lesson 1. The first lesson has only its own. An earlier lesson that
    // runs out of words makes at() throw.
    for (size_t round = 0; before > 0 && words.size() < wanted; ++round)
        for (size_t ago = 1; ago <= before && words.size() < wanted; ++ago) words.push_back(lessons[lesson - ago].words.at(round));
    return words;
}

ZippedFile Monsters(const std::vector<Lesson::Word>& words) {
    std::vector<std::string> pictures, voices;
    for (auto& word : words) {
        pictures.push_back("pictures/" + word.picture);
        voices.push_back("Words/" + word.text);
    }
    return {"resource_android/scene_3.xml", fmt::format(R"(<Scene>
  <Use template="EnglishPrefabs/Talk/MonsterGame"><Object name="Words">
    <NatureTalk.TextureManager sprites="{}"/>
    <NatureTalk.ClipManager clips="{}"/>
  </Object></Use>
</Scene>
)", Join(pictures, ", "), Join(voices, ", "))};
}

std::vector<ZippedFile> TalkOf(const std::vector<Lesson>& lessons, size_t lesson) {
    auto& letter = lessons[lesson].letter;
    // Capital letter first, then the small one. Each call also names the scene that follows, so
    // the three scenes form a chain.
    auto files = LetterSceneFiles(letter, "scene_1", LetterCourse::English, "scene_2");
    for (auto& file : LetterSceneFiles(ToLower(letter), "scene_2", LetterCourse::English, "scene_3")) files.push_back(file);
    files.push_back(Monsters(WordsOf(lessons, lesson)));
    return Bundled(files);
}

void WriteTalks(const fs::path& shelves) {
    auto lessons = ReadLessons();
    std::vector<std::vector<ZippedFile>> orders;
    for (auto& lesson : lessons) orders.push_back({{"lesson.txt", WordList(lesson.letter, lesson.words)}});
    auto films = FilmStudio(fs::path(standin::ContentFolder()) / "made/english/talk").Make(orders);

    auto posters = DrawPosters(lessons, "evening");

    std::vector<MadePack> packs;
    for (size_t i = 0; i < lessons.size(); ++i) {
        auto number = std::to_string(lessons[i].number);
        auto files = TalkOf(lessons, i);
        files.push_back({"talk_1.mp4", films[i]});
        files.push_back(posters[i]);
        files.push_back(LicenceOfPictures(""));
        packs.push_back({{{"package_id", number}, {"item_id", number}, {"ver", "1.0"}}, files});
    }
    WriteShelf(shelves / "talks/from-tables", packs);
}

}  // namespace

static const Maker maker("english_talks", kUsage, WriteTalks);
