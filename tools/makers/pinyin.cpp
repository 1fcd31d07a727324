#include "courses/letters/letter_pack.h"
#include "courses/letters/letter_picture.h"
#include "courses/pinyin/lesson_lists.h"
#include "courses/pinyin/level_manager.h"
#include "engine/gfx/svg.h"
#include "borrowed_games.h"
#include "maker.h"
#include "progress/lesson_service.h"
#include "standin/tables.h"

// Makes the packs of the Pinyin course's levels from content/data/pinyin/levels.tsv, and the pictures that their screens
// show. They all share the games in content/made/pinyin/level; a level only adds the text that says what it teaches. Its
// writing scenes, and the film before them, come from the table of letters.

namespace {

namespace fs = std::filesystem;
using standin::Json;

constexpr const char* kScenes[] = {"scene_1", "scene_2", "scene_3"};
constexpr int kOlder = 12;  // how many letters of earlier levels come up again

fs::path Made(const char* name) { return fs::path(standin::ContentFolder()) / "made/pinyin" / name; }

// A pack with its entry in the catalogue. Writing packs of this layout have version 1.3.
MadePack Pack(int level, int number, const char* type, std::vector<ZippedFile> files) {
    auto id = std::to_string(level * 10 + number);
    return {{{"res_id", id}, {"scene_id", std::to_string(level)}, {"type", type}, {"ver", std::string(type) == AppConstSpell::WirteResType ? "1.3" : "1.0"}},
            std::move(files)};
}

// ---------- Games

std::vector<std::string> ItemsOf(const Json& level) { return Split(level["items"].get<std::string>(), " "); }
std::vector<std::string> GamesOf(const Json& level) {
    auto games = Split(level["games"].get<std::string>(), " ");
    if (games.size() != std::size(kScenes)) throw std::runtime_error("a level needs three games, not " + std::to_string(games.size()));
    return games;
}

// Adds the sound of each letter, as in "b:bō", from the course's dictionary. Whole words sound as they are written.
std::string WithSounds(std::vector<std::string> items) {
    static const auto sounds = [] {
        const std::string folder = "DictionaryAudios/";
        std::map<std::string, std::string> sounds;
        for (auto& line : Split(ReadMade(fs::path(Folders::Assets()) / "voices/letters.txt"), "\n"))
            if (auto cells = Split(line, "\t"); cells.size() == 3 && cells[0].starts_with(folder)) sounds[cells[0].substr(folder.size())] = cells[2];
        return sounds;
    }();
    for (auto& item : items) item += ":" + (sounds.contains(item) ? sounds.at(item) : item);
    return Join(items, " ");
}

std::string LessonText(const Json& level, const std::vector<std::string>& older) {
    std::vector<std::string> mixed(older.end() - std::min<int>(kOlder, int(older.size())), older.end());
    std::string scenes;
    for (size_t i = 0; auto& game : GamesOf(level)) scenes += std::string(kScenes[i++]) + "\t" + game + "\n";
    return scenes + "items\t" + WithSounds(ItemsOf(level)) + "\nolder\t" + WithSounds(mixed) + "\nfriend\t" + level["friend"].get<std::string>() + " " +
           level["friend_name"].get<std::string>() + "\n";
}

// In all levels but the first, scene files have an extension.
std::vector<ZippedFile> GameFiles(int level, std::vector<ZippedFile> files) {
    for (auto& file : files)
        if (auto scene = fs::path(file.name).filename().string(); scene.starts_with("scene_"))
            file.name = "resource_android/" + LevelManager::SceneFile(level, scene);
    return files;
}

// ---------- Writing

std::vector<ZippedFile> WritingFiles(int level) {
    std::vector<ZippedFile> files;
    int number = 0;
    for (int lesson = 1; LessonService::getInstance().GetLevelIdForWriteIndex(lesson) > 0; ++lesson) {
        if (LessonService::getInstance().GetLevelIdForWriteIndex(lesson) != level) continue;
        for (auto& letter : Split(LettersOfLesson("write", lesson), " ")) {
            auto scene = LevelManager::SceneFile(level, "writescene_" + std::to_string(++number));
            for (auto& file : LetterSceneFiles(letter, scene, LetterCourse::Pinyin)) files.push_back(std::move(file));
        }
    }
    return Bundled(files);
}

// ---------- Films

struct FilmOrder {
    int level;  // 0: the film comes with the program
    std::string file, lines;
};

// The lines of the film that shows and says the letters before the child writes them.
std::string WritingLines(int level) {
    std::vector<std::string> letters;
    for (int lesson = 1; LessonService::getInstance().GetLevelIdForWriteIndex(lesson) > 0; ++lesson)
        if (LessonService::getInstance().GetLevelIdForWriteIndex(lesson) == level)
            for (auto& letter : Split(LettersOfLesson("write", lesson), " ")) letters.push_back(letter);
    if (letters.empty()) return {};
    std::string lines = "今天认识新朋友！";
    for (auto& letter : letters) lines += " #" + letter;
    for (auto& letter : letters) lines += "\n“" + letter + "”！ #" + letter;
    return lines + "\n我们来写一写！ pencil #" + letters[0] + "\n";
}

// Checks the pictures that follow the sentence of a line. Letters begin with "#".
void CheckPictures(const std::string& line) {
    auto shown = Split(std::string(Trim(line)), " ");
    for (size_t i = 1; i < shown.size(); ++i)
        if (!shown[i].starts_with("#")) CheckPicture(shown[i]);
}

std::vector<FilmOrder> FilmOrders(const Json& levels) {
    std::vector<FilmOrder> orders;
    for (auto& level : levels)
        if (auto lines = WritingLines(level["scene_id"]); !lines.empty()) orders.push_back({level["scene_id"], "lesson_1.mp4", lines});
    for (auto& row : standin::ReadRows("pinyin/films")) {
        std::string lines;
        for (auto& line : Split(row["lines"].get<std::string>(), ";")) {
            lines += std::string(Trim(line)) + "\n";
            InRow(row, [&] { CheckPictures(line); });
        }
        orders.push_back({row["level"], row["file"], lines});
    }
    return orders;
}

// The films by level. Those that come with the program are written at once.
std::map<int, std::vector<ZippedFile>> MakeFilms(const Json& levels) {
    auto orders = FilmOrders(levels);
    std::vector<std::vector<ZippedFile>> texts;
    for (auto& order : orders) texts.push_back({{"lesson.txt", order.lines}});
    auto films = FilmStudio(Made("film")).Make(texts);
    std::map<int, std::vector<ZippedFile>> byLevel;
    for (size_t i = 0; i < orders.size(); ++i) byLevel[orders[i].level].push_back({orders[i].file, std::move(films[i])});
    for (auto& [file, film] : byLevel[0]) WriteMade(fs::path(Folders::Packaged()) / "PinYin/res/SingleVideo" / file, film);
    return byLevel;
}

// ---------- Pictures

void DrawOn(cairo_t* sheet, const fs::path& file, Rect area) {
    auto svg = OpenSvg(ReadMade(file));
    RsvgRectangle place{area.x, area.y, area.width, area.height};
    GError* error = nullptr;
    if (!rsvg_handle_render_document(svg.get(), sheet, &place, &error)) ThrowSvgError(error);
}

// Draws the places of the level's games, with the friend who waits there.
void WritePictures(const Json& level, const fs::path& folder) {
    auto name = "level" + std::to_string(level["scene_id"].get<int>()) + "-";
    auto friendPicture = fs::path(Folders::Assets()) / "pictures" / (level["friend"].get<std::string>() + ".svg");
    for (int number = 0; auto& game : GamesOf(level)) {
        auto picture = PaintTexture(616, 396, [&](cairo_t* sheet) {
            DrawOn(sheet, Made("pictures") / (game + ".svg"), {0, 0, 616, 396});
            DrawOn(sheet, friendPicture, {376, 170, 200, 200});
        });
        WriteMade(folder / (name + "preview" + std::to_string(++number) + ".png"), picture->EncodePng());
    }
    if (auto sprite = PictureOfLetters(level["items"].get<std::string>(), Color::Hex(0x34315A))) WriteMade(folder / (name + "pinyin.png"), sprite->texture->EncodePng());
}

void MakeAll(const fs::path& shelf) {
    auto levels = standin::ReadRows("pinyin/levels");
    std::set<std::string> games;
    for (auto& level : levels)
        InRow(level, [&] {
            CheckPicture(level["friend"]);
            for (auto& game : GamesOf(level)) {
                CheckGame(Made("level"), game);
                games.insert(game);
            }
        });
    SharedLevel shared(Made("level"), kScenes, BorrowedGames(Made("level"), games));
    std::vector<MadePack> packs;
    std::vector<std::string> older;
    auto films = MakeFilms(levels);
    for (auto& level : levels) {
        int id = level["scene_id"];
        packs.push_back(Pack(id, 0, "game", GameFiles(id, shared.With(LessonText(level, older)))));
        if (auto writing = WritingFiles(id); !writing.empty()) packs.push_back(Pack(id, 1, "write", std::move(writing)));
        if (auto film = films.find(id); film != films.end()) packs.push_back(Pack(id, 2, "video", std::move(film->second)));
        WritePictures(level, shelf / "pictures");
        for (auto& item : ItemsOf(level)) older.push_back(item);
    }
    WriteShelf(shelf / "levels/from-tables", packs);
}

}  // namespace

static const Maker maker("pinyin", "the packs and pictures of the Pinyin levels for the servers", MakeAll);
