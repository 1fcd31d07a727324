#include <fmt/format.h>

#include <pugixml.hpp>
#include <regex>
#include <sstream>

#include "base/app_const.h"
#include "engine/gfx/texture.h"
#include "maker.h"
#include "standin/tables.h"

// Makes the packs of the maths levels from content/data/math/levels.tsv. They all share the games in
// content/made/math/level; a level only adds the text that says what it plays. The first one comes with the program. Each
// level also has a film, made with content/made/math/film, which children can choose by itself.

namespace {

namespace fs = std::filesystem;
using standin::Json;

constexpr const char* kScenes[] = {"scene_1", "scene_2", "scene_3", "scene_4", "scene_5"};
constexpr char kThings[] = "0-things.lua";  // shared by games and films

fs::path Made(const char* name) { return fs::path(standin::ContentFolder()) / "made/math" / name; }

// The tasks of a level, by scene.
std::vector<std::pair<std::string, std::string>> TasksOf(const Json& level) {
    std::vector<std::pair<std::string, std::string>> tasks;
    for (auto* scene : kScenes)
        if (auto task = level[scene].get<std::string>(); !task.empty()) tasks.emplace_back(scene, task);
    return tasks;
}

// The notation for the rounds of each game. Q is the question; T is a thing: without blanks or ";", and nothing Chinese.
std::regex Written(const std::string& round) { return std::regex(Replace(round, "T", "[!-:<-~]+")); }
const std::map<std::string, std::regex> kGames{
    {"count", Written("T \\d+")},          {"pick", Written("Q T( T)+")},
    {"weigh", Written("Q T T")},           {"match", Written("Q T=T( T=T)*")},
    {"sort", Written("Q T=T( T=T)+")},     {"order", Written("Q T( T)+")},
    {"row", Written("Q (T )*\\?T( T)*")},  {"sum", Written("T \\d+[+-](\\d+|\\?)")},
    {"maze", Written("Q T T [.#/]+")},     {"place", Written("Q T T (up|down|left|right|in|out|\\d)")},
};

std::vector<std::string> WordsOf(const std::string& text) {
    auto words = Split(text, " ");
    std::erase(words, "");
    return words;
}

// Finds rounds that their game can't read: they would stop it and lead the child back.
void CheckTask(const std::string& task) {
    auto words = WordsOf(task);
    if (words.size() > 1 && !kGames.contains(words[0])) words.erase(words.begin());  // the sentence that introduces the game
    if (words.size() < 2 || !kGames.contains(words[0])) throw std::runtime_error("can't find a game and its rounds (only one sentence, without blanks, may come first): " + task);
    std::string question;  // also holds for the rounds after it
    for (auto& part : Split(Join({words.begin() + 1, words.end()}, " "), ";")) {
        auto round = WordsOf(part);
        if (round.empty()) continue;
        if (round[0][0] & 0x80) {
            question = "Q ";
            round.erase(round.begin());
        }
        if (!std::regex_match(question + Join(round, " "), kGames.at(words[0]))) throw std::runtime_error("the game " + words[0] + " can't read \"" + std::string(Trim(part)) + "\"");
    }
}

// Finds misspelt pictures, which would leave a hole in a game.
void CheckPictures(const Json& level) {
    static constexpr const char* kWords[] = {"up", "down", "in", "out"};
    std::string all = level["film"];
    for (auto& [scene, task] : TasksOf(level)) all += " " + task;
    std::string name;
    for (char c : all + " ") {
        if (std::islower(c) || c == '_' || (!name.empty() && std::isdigit(c))) {
            name += c;
            continue;
        }
        auto word = std::exchange(name, "");
        if (word.size() < 2 || kGames.contains(word) || std::ranges::count(kWords, word)) continue;  // single letters are colours
        bool exists = false;
        for (auto* folder : {"pictures", "MathSprites/shapes"}) exists |= fs::exists(fs::path(Folders::Assets()) / folder / (word + ".svg"));
        if (!exists) throw std::runtime_error("there is no picture " + word);
    }
}

// ---------- Films

std::vector<std::string> MakeFilms(const Json& levels) {
    std::vector<std::vector<ZippedFile>> orders;
    auto things = ReadMade(Made(kThings));
    for (auto& level : levels) {
        std::string lesson = std::to_string(level["scene_id"].get<int>()) + "\n";
        for (auto& line : Split(level["film"].get<std::string>(), ";")) lesson += std::string(Trim(line)) + "\n";
        orders.push_back({{"lesson.txt", lesson}, {kThings, things}});
    }
    return FilmStudio(Made("film")).Make(orders, levels);
}

// The level's sign on the map.
std::string SignOf(int level) { return ReadMade(fs::path(Folders::Assets()) / "MathSprites/math_level" / (std::to_string(level) + ".svg")); }

// The picture for lists: the level's sign on a plain ground.
std::string CoverOf(int level) {
    constexpr int kWidth = 388, kHeight = 220, kSign = 190;
    pugi::xml_document sign, cover;
    sign.load_string(SignOf(level).c_str());
    cover.load_string(fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}"><rect width="100%" height="100%" fill="#DFF5FF"/></svg>)", kWidth, kHeight).c_str());
    auto drawing = cover.first_child().append_copy(sign.child("svg"));
    for (auto& [name, value] : {std::pair("width", kSign), {"height", kSign}}) drawing.attribute(name).set_value(value);
    for (auto& [name, value] : {std::pair("x", (kWidth - kSign) / 2), {"y", (kHeight - kSign) / 2}}) drawing.append_attribute(name).set_value(value);
    std::ostringstream text;
    cover.save(text);
    auto picture = Texture::Decode(text.str());
    if (!picture) throw std::runtime_error(picture.Error().details);
    return (*picture)->EncodeJpeg();
}

// ---------- Shelves

void WriteBuiltIn(const std::string& kind, const std::vector<ZippedFile>& files) {
    auto folder = fs::path(Folders::Packaged()) / "Res" / MathAppConst::LevelModuleName / "Item1" / kind;
    fs::remove_all(folder);
    for (auto& file : files) WriteMade(folder / file.name, file.content);
}

std::vector<std::pair<std::string, std::string>> About(int level, const char* type, int part) {
    auto number = std::to_string(level * 10 + part);
    return {{"package_id", number}, {"res_id", number}, {"scene_id", std::to_string(level)}, {"type", type}, {"ver", "1.0"}};
}

void WriteLevels(const fs::path& shelf) {
    auto levels = ReadNumbered("math/levels", {"scene_id", "category_id", "name", "scene_1", "film"});
    for (auto& level : levels)
        InRow(level, [&] {
            CheckListed(level, "category_id", "math/categories");
            for (auto& [scene, task] : TasksOf(level)) CheckTask(task);
            CheckPictures(level);
        });
    auto films = MakeFilms(levels);
    SharedLevel shared(Made("level"), kScenes, {{std::string("dll/VomProject.dll/") + kThings, ReadMade(Made(kThings))}});
    std::vector<MadePack> packs;
    for (size_t i = 0; i < levels.size(); ++i) {
        int id = levels[i]["scene_id"];
        auto tasks = TasksOf(levels[i]);
        std::string lesson;
        std::vector<std::string> scenes;
        for (auto& [scene, task] : tasks) {
            lesson += scene + "\t" + task + "\n";
            scenes.push_back(scene);
        }
        auto game = shared.With(lesson, scenes);
        std::vector<ZippedFile> video{{"lesson.mp4", films[i]}};
        if (id == 1) {
            WriteBuiltIn("Game", game);
            WriteBuiltIn("Video", video);
        } else {
            packs.push_back({About(id, "game", 0), game});
            packs.push_back({About(id, "video", 1), video});
        }
        auto film = shelf / "films" / (std::to_string(id) + ".mp4");
        WriteMade(film, films[i]);
        WriteMade(fs::path(film).replace_extension(".jpg"), CoverOf(id));
        WriteMade(fs::path(film).replace_extension(".svg"), SignOf(id));
    }
    WriteShelf(shelf / "levels/from-tables", packs);
    WriteMade(fs::path(Folders::Packaged()) / "Res/Game/MathShare/share.png", FilmStudio(Made("poster"), ".png").Make({{}}).front());
}

}  // namespace

static const Maker maker("math", "the packs of the maths levels for the servers", WriteLevels);
