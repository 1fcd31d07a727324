#include <thread>

#include "base/app_const.h"
#include "engine/gfx/texture.h"
#include "engine/video/video_decoder.h"
#include "maker.h"
#include "standin/tables.h"

// Makes the packs of the maths levels from content/data/math/levels.tsv. All share the games in content/made/math/level; a level
// brings only the text that says what it plays. The first one comes with the program. Each has a film too, told by
// content/made/math/film; children can also choose it by itself.

namespace {

namespace fs = std::filesystem;
using standin::Json;

constexpr const char* kScenes[] = {"scene_1", "scene_2", "scene_3", "scene_4", "scene_5"};
constexpr char kThings[] = "0-things.lua";  // what games and films have in common

fs::path Made(const char* name) { return fs::path(standin::ContentFolder()) / "made/math" / name; }

// The tasks of a level, a line for each of its scenes.
std::vector<std::pair<std::string, std::string>> TasksOf(const Json& level) {
    std::vector<std::pair<std::string, std::string>> tasks;
    for (auto* scene : kScenes)
        if (auto task = level[scene].get<std::string>(); !task.empty()) tasks.emplace_back(scene, task);
    return tasks;
}

// A misspelt picture would leave a hole in a game.
void CheckPictures(const Json& level) {
    static constexpr const char* kWords[] = {"count", "pick", "weigh", "match", "sort", "order", "row", "sum", "place", "maze", "up", "down", "in", "out"};
    std::string all = level["film"];
    for (auto& [scene, task] : TasksOf(level)) all += " " + task;
    std::string name;
    for (char c : all + " ") {
        if (std::islower(c) || c == '_' || (!name.empty() && std::isdigit(c))) {
            name += c;
            continue;
        }
        auto word = std::exchange(name, "");
        if (word.size() < 2 || std::ranges::count(kWords, word)) continue;  // single letters are colours
        bool exists = false;
        for (auto* folder : {"pictures", "MathSprites/shapes"}) exists |= fs::exists(fs::path(Folders::Assets()) / folder / (word + ".svg"));
        if (!exists) throw std::runtime_error("levels.tsv, level " + level["scene_id"].dump() + ": there is no picture " + word);
    }
}

// ---------- Films

std::vector<std::string> MakeFilms(const Json& levels) {
    std::vector<std::vector<ZippedFile>> orders;
    auto things = ReadMade(Made(kThings));
    for (auto& level : levels) {
        std::string lesson;
        for (auto& line : Split(level["film"].get<std::string>(), ";")) lesson += std::string(Trim(line)) + "\n";
        orders.push_back({{"lesson.txt", lesson}, {kThings, things}});
    }
    return FilmStudio(Made("film")).Make(orders);
}

// A small picture from the end of a film, for lists: there all is to be seen that it tells about.
std::string PictureOf(const fs::path& film) {
    constexpr double kBeforeEnd = 1;
    constexpr int kSmaller = 4;
    VideoDecoder decoder(film.string());
    auto waitUntil = [&](auto isSo) {
        while (!isSo()) {
            if (decoder.GetState() == VideoDecoder::State::Failed) throw std::runtime_error(decoder.Error());
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    };
    waitUntil([&] { return decoder.GetState() == VideoDecoder::State::Ready; });
    double second = decoder.Info().duration - kBeforeEnd;
    decoder.Seek(second);
    waitUntil([&] { return decoder.HasReached(second); });
    auto frame = decoder.Take(second);
    if (!frame) throw std::runtime_error("no picture in " + film.string());
    int width = decoder.Info().width, height = decoder.Info().height;
    Texture small(width / kSmaller, height / kSmaller, false);
    auto pixels = small.Pixels();
    for (int y = 0; y < small.Height(); ++y)
        for (int x = 0; x < small.Width(); ++x)
            for (int channel = 0; channel < 4; ++channel) {
                int sum = 0;
                for (int i = 0; i < kSmaller * kSmaller; ++i)
                    sum += frame->pixels[size_t(((y * kSmaller + i / kSmaller) * width + x * kSmaller + i % kSmaller) * 4 + channel)];
                pixels[size_t((y * small.Width() + x) * 4 + channel)] = uint8_t(sum / (kSmaller * kSmaller));
            }
    return small.EncodeJpeg();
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
    auto levels = standin::ReadTable("math/levels");
    for (auto& level : levels) CheckPictures(level);
    auto films = MakeFilms(levels);
    SharedLevel shared(Made("level"), kScenes, {{std::string("dll/VomProject.dll/") + kThings, ReadMade(Made(kThings))}});
    std::vector<MadePack> packs;
    for (size_t i = 0; i < levels.size(); ++i) {
        int id = levels[i]["scene_id"];
        auto tasks = TasksOf(levels[i]);
        std::string lesson;
        std::vector<std::string> scenes;
        for (auto& [scene, task] : tasks) lesson += scene + "\t" + task + "\n", scenes.push_back(scene);
        auto game = shared.With(lesson, scenes);
        std::vector<ZippedFile> video{{"lesson.mp4", films[i]}};
        if (id == 1) WriteBuiltIn("Game", game), WriteBuiltIn("Video", video);
        else packs.push_back({About(id, "game", 0), game}), packs.push_back({About(id, "video", 1), video});
        auto film = shelf / "films" / (std::to_string(id) + ".mp4");
        WriteMade(film, films[i]);
        WriteMade(fs::path(film).replace_extension(".jpg"), PictureOf(film));
    }
    WriteShelf(shelf / "levels/from-tables", packs);
    WriteMade(fs::path(Folders::Packaged()) / "Res/Game/MathShare/share.png", FilmStudio(Made("poster"), ".png").Make({{}}).front());
}

}  // namespace

static const Maker maker("math", "the packs of the maths levels for the servers", WriteLevels);
