/*
 * Makes four packs for each English lesson: videos, cards, sentences to read and a game.
 * WriteLessons first checks the texts and games, then has the films and posters made for all
 * lessons together, and at last puts the packs together lesson by lesson. Films and posters belong
 * to lessons by their position, so these lists must keep the order of ReadLessons. The shelf is
 * written once, after the last pack is ready.
 */
#include <map>

#include "base/english_tests.h"
#include "borrowed_games.h"
#include "english_lessons.h"
#include "game_dealer.h"
#include "maker.h"

namespace {

namespace fs = std::filesystem;
using standin::Json;

constexpr const char* kUsage =
    R"(Makes the packs of all English lessons from content/data/english/lessons.tsv: a film and a game with the words of its letter,
and cards and sentences from its test. Writes them to FOLDER/levels.)";

// ---------- Packs of a lesson

std::vector<ZippedFile> Cards(const Lesson& lesson) {
    auto cards = Json::array();
    const std::string bundle = "resource_android/levelresources/pictures/";
    std::vector<ZippedFile> files{LicenceOfPictures(bundle)};
    for (auto& item : TaughtInLesson(lesson.number).cards) {
        constexpr int kSize = 288;
        // The text is also the name of the picture's file, so the two must stay the same.
        cards.push_back({{"clip", item.text}});
        files.push_back({bundle + item.text + ".svg", Drawing(kSize, kSize, DrawSigns(item.shows, 0, 0, kSize, kSize))});
    }
    Json about{{"id", lesson.number}, {"armature_name", "card"}, {"armature_path", "card/skeleton"}, {"texture_path", "card/texture"}, {"level_info", cards}};
    files = Bundled(files);
    // This comes after the call of Bundled, so the description lies beside the bundle and not in
    // it.
    files.push_back({"DBConfig.json", Json{{"scene_info", Json::array({about})}}.dump(1)});
    return files;
}

std::vector<ZippedFile> Sentences(const Lesson& lesson) {
    std::vector<ZippedFile> files{LicenceOfPictures("texture/")};
    auto pages = Json::array();
    for (auto& item : TaughtInLesson(lesson.number).said) {
        // The number is taken before the page is added, so the pictures begin with 1.svg.
        auto picture = std::to_string(pages.size() + 1) + ".svg";
        pages.push_back({{"page_texture", picture}, {"text", item.text}, {"clip", ""}});
        files.push_back({"texture/" + picture, DrawPage(item.shows)});
    }
    Json about{{"id", lesson.number}, {"level_info", pages}};
    files.push_back({"FileConfig.json", Json{{"scene_info", Json::array({about})}}.dump(1)});
    return files;
}

// The program also has the texts of the first lesson, in case its pack lacks them. They must be the same.
void CheckBuiltIn(const char* name, const std::vector<EnglishTestItem>& items, const char* column) {
    auto texts = Json::parse(ReadMade(fs::path(Folders::Assets()) / "Json" / name))["scene_info"][0]["level_info"];
    // Compares the number of texts and their order too, so a missing or moved one counts as a
    // difference.
    bool isSame = std::ranges::equal(texts, items, {}, [&](auto& text) { return text[column].template get<std::string>(); }, &EnglishTestItem::text);
    if (!isSame) throw std::runtime_error(std::string("assets/Json/") + name + " needs the same texts as lesson 1 in assets/english/tests.tsv");
}

MadePack About(const Lesson& lesson, int part, const char* type, std::vector<ZippedFile> files) {
    // Lesson 3 has the numbers 31 to 34 for its parts. Parts must stay below 10, or they would run
    // into the next lesson's numbers.
    auto number = std::to_string(lesson.number * 10 + part);
    return {{{"package_id", number}, {"res_id", number}, {"scene_id", std::to_string(lesson.number)}, {"type", type}, {"ver", "1.0"}}, std::move(files)};
}

// The films that frame some of the lessons, by the lesson's number.
std::multimap<int, ZippedFile> Episodes(const fs::path& source) {
    auto table = standin::ReadRows("english/episodes");
    std::vector<std::vector<ZippedFile>> orders;
    for (auto& row : table) orders.push_back({{"lesson.txt", Replace(row["steps"].get<std::string>(), " | ", "\n")}});
    auto films = FilmStudio(source).Make(orders, table);
    std::multimap<int, ZippedFile> episodes;
    // A lesson may have several films, and they keep the order of the table. Each film belongs to
    // the row with the same position, as the orders were made row by row.
    for (size_t i = 0; i < films.size(); ++i) episodes.emplace(table[i]["lesson"].get<int>(), ZippedFile{table[i]["film"].get<std::string>() + ".mp4", films[i]});
    return episodes;
}

void WriteLessons(const fs::path& shelf) {
    // Checked first, so that a difference stops the work before any film is made.
    CheckBuiltIn("DBConfig.json", TaughtInLesson(1).cards, "clip");
    CheckBuiltIn("FileConfig.json", TaughtInLesson(1).said, "text");
    auto source = fs::path(standin::ContentFolder()) / "made/english";
    auto lessons = ReadLessons();
    std::vector<std::vector<ZippedFile>> orders;
    // The heading is the letter in both sizes, such as "Aa" for a lesson with the letter A.
    for (auto& lesson : lessons) orders.push_back({{"lesson.txt", WordList(lesson.letter + char(std::tolower(lesson.letter[0])), lesson.words)}});
    constexpr const char* kScenes[] = {"scene_1"};
    for (auto& row : standin::ReadRows("english/games")) InRow(row, [&] { CheckGame(source / "game", row["game"]); });
    GameDealer dealer("english");
    // The games are packed once for all lessons, including those that the dealer may hand out, so
    // the dealer has to exist before.
    SharedLevel games(source / "game", kScenes, BorrowedGames(source / "game", dealer.Names()));
    auto films = FilmStudio(source / "lesson").Make(orders);

    auto episodes = Episodes(source / "episode");
    auto posters = DrawPosters(lessons, "morning");

    std::vector<MadePack> packs;
    for (size_t i = 0; i < lessons.size(); ++i) {
        std::vector<ZippedFile> videos{{"lesson.mp4", films[i]}};
        // A lesson without episodes gets an empty range here, and so only its own film.
        for (auto [one, end] = episodes.equal_range(lessons[i].number); one != end; ++one) videos.push_back(one->second);
        packs.push_back(About(lessons[i], 1, "video", videos));
        packs.push_back(About(lessons[i], 2, "card", Cards(lessons[i])));
        packs.push_back(About(lessons[i], 3, "read_game", Sentences(lessons[i])));
        auto dealt = dealer.Deal({"game"})["game"];
        // The first argument tells which game was dealt to this lesson, with its step and light;
        // the lesson's things follow as the words to play with.
        auto game = games.With(WordList(dealt.name + " " + std::to_string(dealt.step) + " " + dealt.light, lessons[i].things));
        game.push_back(posters[i]);
        packs.push_back(About(lessons[i], 4, "game", game));
    }
    WriteShelf(shelf, packs);
}

// Fills the shelf "levels" of the folder.
void MakeLessons(const fs::path& shelves) { WriteLessons(shelves / "levels/from-tables"); }

}  // namespace

// Its constructor adds it to Maker::All before main runs. As MakeLessons takes just a folder, any
// other number of arguments is refused.
static const Maker maker("english", kUsage, MakeLessons);
