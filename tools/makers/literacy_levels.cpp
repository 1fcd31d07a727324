#include <set>

#include "base/app_const.h"
#include "courses/literacy/test/test_pack.h"
#include "courses/literacy/writing/write_pack.h"
#include "maker.h"
#include "standin/tables.h"

namespace {

namespace fs = std::filesystem;
using standin::Json;

constexpr const char* kUsage =
    R"(make_packs literacy_levels --test LEVEL FOLDER

Makes the packs of all levels that nobody has made by hand, from the tables in content/data: the shelf "levels" gets a zip file
for each, and "packs.tsv" with what the catalogue says of them. A pack holds what its game asks for, "lesson.tsv" with a line
"name<tab>value" for each; the game itself comes from a library pack. The shelf "tests" gets the same for the tests, whose packs hold the
cards of their characters. With --test, the FOLDER gets what that one test brings of its own.)";

// What the catalogue says of a pack, and what is in it.
struct LevelPack {
    int level = 0;
    std::string type;
    int64_t library = 0;
    std::vector<ZippedFile> files;
};

// ---------- Literacy

constexpr size_t kMostWords = 3, kMostPictures = 2;
constexpr size_t kWithStrawberries = 4;  // in every such level, they lie on the strokes
constexpr int kOthers[] = {1, 2, 3, 5, 8, 13, 21};  // how many levels ago the characters were learned that mix in

struct Character {
    std::string text, pinyin;
    std::vector<std::string> words;
    std::string pictures;  // a line for each word that has one
};

class LiteracyLevels {
public:
    std::vector<LevelPack> Make() {
        std::vector<LevelPack> packs;
        auto games = standin::ReadTable("literacy/games");
        for (size_t place = 0; place < levels.size(); ++place)
            for (size_t module = 0; module < games.size(); ++module)
                if (levels[place] > AppConst::InBundleLevel && !byHand.contains({levels[place], games[module]["type"]}))
                    packs.push_back(MakePack(place, games[module]));
        for (size_t place = 0; place < levels.size(); ++place) {
            auto& character = characters[place].text;
            auto manner = place % kWithStrawberries == 0 ? WriteManner::GuidedItems : WriteManner::Guided;
            if (levels[place] > AppConst::InBundleLevel && HasStrokes(character))
                packs.push_back({levels[place], "write", 0, Bundled(WritePackFiles(character, "writescene_1", manner))});
        }
        return packs;
    }

private:
    LevelPack MakePack(size_t place, const Json& module) const {
        auto games = Split(module["games"].get<std::string>(), " ");
        auto& character = characters[place];
        std::vector<std::string> others;
        for (int ago : kOthers)
            if (size_t(ago) <= place) others.push_back(characters[place - size_t(ago)].text);
        auto lesson = "game\t" + games[place % games.size()] + "\ncharacter\t" + character.text + "\npinyin\t" + character.pinyin +
                      "\nwords\t" + Join(character.words, " ") + "\nothers\t" + Join(others, " ") + "\n" + character.pictures;
        return {levels[place], module["type"], module["library_id"], {{"lesson.tsv", lesson}}};
    }

    static std::vector<Character> ReadCharacters() {
        std::vector<Character> all;
        auto pictured = standin::ReadTable("literacy/pictures");
        for (auto& row : standin::ReadTable("dictionary/characters")) {
            Character character{row["word"], row["pinyin"], {}, {}};
            for (auto& entry : pictured) {
                auto word = entry["word"].get<std::string>(), line = "\t" + entry["picture"].get<std::string>() + "\n";
                bool isNew = character.pictures.find(line) == line.npos;
                if (character.words.size() == kMostPictures || word.find(character.text) == word.npos || !isNew) continue;
                character.words.push_back(word);
                character.pictures += word + line;
            }
            for (auto& word : Split(row["words"].get<std::string>(), " "))
                if (!word.empty() && character.words.size() < kMostWords && !std::ranges::count(character.words, word)) character.words.push_back(word);
            all.push_back(std::move(character));
        }
        return all;
    }
    // In the order of the characters.
    static std::vector<int> ReadLevels() {
        std::vector<int> all;
        for (auto& row : standin::ReadTable("literacy/characters")) all.push_back(row["scene_id"]);
        return all;
    }
    static std::set<std::pair<int, std::string>> ReadByHand() {
        std::set<std::pair<int, std::string>> made;
        auto shelf = standin::ContentFolder() + "packs/literacy/levels/";
        for (auto& name : ListFolders(shelf)) {
            auto about = standin::ReadRecordFile(shelf + name + "/about.tsv");
            made.emplace(about["scene_id"], about["type"]);
        }
        return made;
    }

    const std::vector<Character> characters = ReadCharacters();
    const std::vector<int> levels = ReadLevels();
    const std::set<std::pair<int, std::string>> byHand = ReadByHand();
};

// ---------- Tests of the literacy course

constexpr int kFirstTest = 6, kCharactersOfTest = 5;

// Asks for the characters of the five levels before it.
std::vector<ZippedFile> FilesOfTest(int level) {
    static const auto characters = standin::ReadTable("literacy/characters");
    std::vector<std::string> asked;
    for (auto& row : characters)
        if (int ago = level - row["scene_id"].get<int>(); ago >= 1 && ago <= kCharactersOfTest) asked.push_back(row["word"]);
    if (asked.size() != kCharactersOfTest) throw std::runtime_error("no test is at level " + std::to_string(level));
    return TestPackFiles(asked, level == kFirstTest);
}

// The number of a pack: that of its level, and a last digit for each part of it.
int64_t NumberOf(const LevelPack& pack) {
    static const std::vector<std::string> parts{"know", "learn", "practise", "write", "game", "video"};
    return pack.level * 100 + 1 + (std::find(parts.begin(), parts.end(), pack.type) - parts.begin());
}

void WriteLevels(const std::vector<LevelPack>& levels, const fs::path& folder) {
    std::vector<MadePack> packs;
    for (auto& level : levels) {
        auto number = std::to_string(NumberOf(level));
        packs.push_back({{{"package_id", number}, {"res_id", number}, {"scene_id", std::to_string(level.level)}, {"type", level.type}, {"ver", "1.0"},
                          {"library_id", std::to_string(level.library)}}, level.files});
    }
    WriteShelf(folder, packs);
}

void WriteTests(const fs::path& folder) {
    std::vector<MadePack> packs;
    for (auto& test : standin::ReadTable("literacy/tests")) {
        auto number = std::to_string(test["test_id"].get<int>());
        packs.push_back({{{"package_id", number}, {"item_id", number}, {"ver", "1.0"}}, FilesOfTest(test["scene_id"])});
    }
    WriteShelf(folder, packs);
}

bool Run(const Maker::Arguments& arguments) {
    if (int64_t level = 0; arguments.size() == 3 && arguments[0] == "--test" && ParseNumber(arguments[1], level)) {
        for (auto& file : FilesOfTest(int(level))) WriteMade(fs::path(arguments[2]) / file.name, file.content);
        return true;
    }
    if (arguments.size() != 1) return false;
    WriteLevels(LiteracyLevels().Make(), fs::path(arguments[0]) / "levels/from-tables");
    WriteTests(fs::path(arguments[0]) / "tests/from-tables");
    return true;
}

}  // namespace

static const Maker maker("literacy_levels", kUsage, Run);
