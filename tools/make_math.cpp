/*
 * Makes one pack for each maths level from what all levels share plus a short text of its own.
 * SharedPack builds the common files once in a temporary folder and keeps them in memory; With
 * then copies them for a level, drops the scenes that it doesn't use and adds its lesson.
 * WriteLevels goes through the table, puts level 1 into the program's resources and the later ones
 * on the shelf. Errors are thrown from below and end in main as a message and the status 1.
 */
#include "base/app_const.h"
#include "pack_shelf.h"
#include "standin/tables.h"

// Makes the packs of the maths levels from content/data/math/levels.tsv. All share the games in content/made/math/level; a level
// brings only the text that says what it plays. The first one comes with the program.

namespace {

namespace fs = std::filesystem;
using standin::Json;

// These are columns of the table, names of scene files and the first words of the lesson's lines
// at once, so a change must reach all three.
constexpr const char* kScenes[] = {"scene_1", "scene_2", "scene_3", "scene_4", "scene_5"};
constexpr char kResources[] = "resource_android/levelresources";

fs::path Made(const char* name) { return fs::path(standin::ContentFolder()) / "made/math" / name; }

void Run(const std::string& command) {
    if (std::system(command.c_str()) != 0) throw std::runtime_error("this failed: " + command);
}

// The tasks of a level, a line for each of its scenes.
std::vector<std::pair<std::string, std::string>> TasksOf(const Json& level) {
    std::vector<std::pair<std::string, std::string>> tasks;
    for (auto* scene : kScenes)
        if (auto task = level[scene].get<std::string>(); !task.empty()) tasks.emplace_back(scene, task);
    return tasks;
}

// What all levels have in common, packed and checked once.
class SharedPack {
public:
    SharedPack() {
        fs::path stage = fs::temp_directory_path() / ("math-" + std::to_string(getpid())), packed = stage.string() + "-packed";
        fs::copy(Made("level"), stage, fs::copy_options::recursive);
        // One scene file is the model for all five names. It goes away itself so that it isn't
        // packed as a sixth.
        auto scene = ReadMade(stage / "resource_android/scene.xml");
        fs::remove(stage / "resource_android/scene.xml");
        for (auto* name : kScenes) WriteMade(stage / "resource_android" / (std::string(name) + ".xml"), scene);
        // The program `pack` has to lie beside this one, whatever folder the build runs in.
        Run((fs::read_symlink("/proc/self/exe").parent_path() / "pack").string() + " --unpacked " + stage.string() + " " + packed.string());
        for (auto& entry : fs::recursive_directory_iterator(packed))
            if (entry.is_regular_file()) files.push_back({fs::relative(entry.path(), packed).generic_string(), ReadMade(entry.path())});
        fs::remove_all(stage), fs::remove_all(packed);
    }

    std::vector<ZippedFile> With(const std::vector<std::pair<std::string, std::string>>& tasks) const {
        std::string lesson;
        for (auto& [scene, task] : tasks) lesson += scene + "\t" + task + "\n";
        std::vector<ZippedFile> pack;
        for (auto& file : files) {
            // A level with tasks for scene_1 and scene_3 loses the files of scene_2, scene_4 and
            // scene_5; files that aren't scenes stay. A packed scene is kept only if its name ends
            // in the scene's name, with no extension after it.
            bool isScene = fs::path(file.name).filename().string().starts_with("scene_");
            if (isScene && std::ranges::none_of(tasks, [&](auto& task) { return file.name.ends_with(task.first); })) continue;
            pack.push_back(file.name == kResources ? ZippedFile{file.name, WithLesson(file.content, lesson)} : file);
        }
        return pack;
    }

private:
    // The lesson lies inside the bundle, so the bundle is opened, extended and packed anew for
    // each level.
    static std::string WithLesson(const std::string& bundle, const std::string& lesson) {
        auto opened = PackedFiles::Open(bundle);
        if (!opened) throw std::runtime_error(opened.Error().details);
        auto contents = opened->Files();
        contents.push_back({"lesson.txt", lesson});
        return PackedFiles::Pack(contents);
    }

    std::vector<ZippedFile> files;
};

void WriteBuiltIn(const std::string& kind, const std::vector<ZippedFile>& files) {
    auto folder = fs::path(Folders::Packaged()) / "Res" / MathAppConst::LevelModuleName / "Item1" / kind;
    // Otherwise files that an earlier run wrote and this one doesn't would stay.
    fs::remove_all(folder);
    for (auto& file : files) WriteMade(folder / file.name, file.content);
}

void WriteLevels(const fs::path& shelf) {
    SharedPack shared;
    std::vector<MadePack> packs;
    for (auto& level : standin::ReadTable("math/levels")) {
        int id = level["scene_id"];
        auto game = shared.With(TasksOf(level));
        if (id == 1) WriteBuiltIn("Game", game);
        auto about = [&](const char* type, int number) {
            // The game of level 7 gets the number 7 * 10 + 0 = 70.
            return std::vector<std::pair<std::string, std::string>>{{"package_id", std::to_string(id * 10 + number)}, {"res_id", std::to_string(id * 10 + number)},
                                                                   {"scene_id", std::to_string(id)}, {"type", type}, {"ver", "1.0"}};
        };
        if (id > 1) packs.push_back({about("game", 0), game});
    }
    WriteShelf(shelf / "levels/from-tables", packs);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 2) return std::fputs("make_math FOLDER: the packs of the maths levels for the servers\n", stderr), 2;
    try {
        BuildTypes();
        WriteLevels(argv[1]);
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "make_math: %s\n", e.what());
        return 1;
    }
}
