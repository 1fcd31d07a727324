/*
 * Turns the course's tables into packs. LiteracyLevels reads the characters, their levels and the
 * packs made by hand while it is constructed. Make then deals games to the parts that are missing,
 * writes each one's lesson text, and adds the packs for writing. WriteLevels and WriteTests number
 * the packs and pass them to WriteShelf; Run picks between this and the files of a single test.
 * Characters and levels are matched by index alone, and this index, place, is also the order in
 * which characters are learned.
 */
#include <bitset>
#include <set>

#include "base/app_const.h"
#include "courses/literacy/never_together.h"
#include "courses/literacy/test/test_pack.h"
#include "courses/literacy/writing/write_pack.h"
#include "game_dealer.h"
#include "maker.h"
#include "standin/tables.h"

namespace {

namespace fs = std::filesystem;
using standin::Json;

constexpr const char* kUsage =
    R"(make_packs literacy_levels --test LEVEL FOLDER

Makes packs of the character course from the tables in content/data: in FOLDER/levels those of all levels without a pack in
content/packs, in FOLDER/tests those of the tests. Both folders get a zip file for each pack, and packs.tsv, their catalogue.
A level's pack holds what its game asks for, in lesson.tsv with a line "name<tab>value" for each; the game itself comes from a
library pack. A test's pack holds the cards of its characters.
With --test, only writes the files of the test at LEVEL to FOLDER, without packing them.)";

// A pack, with its entry in the catalogue.
struct LevelPack {
    int level = 0;
    std::string type;
    int64_t library = 0;
    std::vector<ZippedFile> files;
};

// ---------- Literacy

constexpr int64_t kGames = 1;  // the library pack that holds the games
constexpr size_t kMostWords = 3, kStrangers = 4, kAlike = 3;
constexpr size_t kWithStrawberries = 4;  // every fourth level has strawberries on its strokes
// Must ascend, since TextOf stops at the first number that reaches back too far: the character at
// place 4 looks at places 3, 2 and 1, and stops at 5.
constexpr int kOthers[] = {1, 2, 3, 5, 8, 13, 21};  // how many levels ago the other characters were learned

// Finds misspelt rows, which would stop a child in the middle of a level.
void CheckGames() {
    static const std::map<std::string, std::string> kTemplates{{"know", "recognizeresources"}, {"learn", "studyresources"}, {"practise", "practiseresources"}};
    auto pack = fs::path(standin::ContentFolder()) / "packs/literacy/library/1-games/pack/resource_android";
    for (auto& row : standin::ReadRows("literacy/games"))
        InRow(row, [&] {
            std::string game = row["game"], part = row["part"];
            if (!kTemplates.contains(part) || !fs::exists(pack / kTemplates.at(part) / (game + ".xml"))) throw std::runtime_error("there is no game " + game + " for the part " + part);
        });
}

// The strokes of a character as lines, on a square of 1024 whose lower edge is at -124.
using Strokes = std::vector<std::vector<Vec2>>;
// Strokes are divided by |, their points by blanks: 1,2 3,4|5,6 7,8 gives two strokes of two
// points each. A point that isn't two numbers throws.
Strokes ReadStrokes(const std::string& middles) {
    Strokes strokes;
    for (auto& stroke : Split(middles, "|")) {
        strokes.emplace_back();
        for (auto& point : Split(stroke, " ")) {
            double x = 0, y = 0;
            auto parts = Split(point, ",");
            if (parts.size() != 2 || !ParseNumber(parts[0], x) || !ParseNumber(parts[1], y)) throw std::runtime_error("this isn't a point like 12,34: " + point);
            strokes.back().emplace_back(float(x), float(y));
        }
    }
    return strokes;
}

// The places where strokes begin, bend and end: "12,34;56,78" for a straight one, with a blank between strokes.
std::string CornersOf(const Strokes& strokes) {
    constexpr float kBend = 70;  // the least distance of a bend from the straight line
    std::vector<std::string> all;
    for (auto& line : strokes) {
        Vec2 start = line.front(), end = line.back(), way = end - start;
        // The distance from the straight line between start and end: the cross product divided by
        // the line's length. From 0,0 to 100,0 the point 50,80 strays by 8000 / 100 = 80, more
        // than kBend. The lower limit of 1 avoids dividing by zero when a stroke ends where it
        // began.
        auto stray = [&](Vec2 place) { return std::abs(way.x * (place.y - start.y) - way.y * (place.x - start.x)) / std::max(way.Length(), 1.0f); };
        Vec2 bend = *std::ranges::max_element(line, {}, stray);
        std::vector<std::string> corners;
        for (Vec2 place : {start, bend, end})
            if (place != bend || stray(bend) > kBend) corners.push_back(std::to_string(int(place.x)) + "," + std::to_string(int(place.y)));
        all.push_back(Join(corners, ";"));
    }
    return Join(all, " ");
}

// What a character looks like: the fields of a grid that its strokes pass or touch.
using Shape = std::bitset<1024>;
// Marks the fields along the segments of the strokes, so a stroke with a single point leaves no
// mark. kFields times kFields must be the size of Shape, and kFields times kField the side of the
// square.
Shape ShapeOf(const Strokes& strokes) {
    constexpr int kFields = 32, kField = 32, kLowerEdge = -124;
    Shape shape;
    auto touch = [&](Vec2 place) {
        // Rows count upwards from the lower edge. The point 100,100 lies in column 3 and row (100
        // + 124) / 32 = 7, and marks columns 2 to 4 of rows 6 to 8, so strokes that run slightly
        // apart still overlap. Clipping keeps the index within the bitset at the borders.
        int x = int(place.x) / kField, y = int(place.y - kLowerEdge) / kField;
        for (int row = std::max(y - 1, 0); row <= std::min(y + 1, kFields - 1); ++row)
            for (int column = std::max(x - 1, 0); column <= std::min(x + 1, kFields - 1); ++column) shape.set(size_t(row * kFields + column));
    };
    for (auto& line : strokes)
        for (size_t i = 1; i < line.size(); ++i) {
            // Keeps the samples about a field apart at most: a segment of 100 gets 100 / 32 + 1 =
            // 4 steps of 25. There is at least one step, so the division below is never by zero.
            int steps = int(Distance(line[i - 1], line[i])) / kField + 1;
            for (int k = 0; k <= steps; ++k) touch(Lerp(line[i - 1], line[i], float(k) / float(steps)));
        }
    return shape;
}

// Whether two characters look alike in one of the blocks into which the game "totem" cuts them.
bool ShareBlock(const Shape& one, const Shape& other) {
    // The fields that both have must be more than this part of the fields that either has: of 80
    // fields 50 are enough, 49 are not. If both are empty in a block, 0 > 0 is false and they
    // count as different there.
    constexpr double kSame = 0.62;
    for (size_t blocks : {3, 4})
        for (size_t block = 0; block < blocks; ++block) {
            Shape rows;
            // Dividing before the last multiplication makes each block start at a whole row: three
            // blocks cover rows 0 to 9, 10 to 20 and 21 to 31.
            for (size_t field = 32 * block / blocks * 32; field < 32 * (block + 1) / blocks * 32; ++field) rows.set(field);
            if (double((one & other & rows).count()) > kSame * double(((one | other) & rows).count())) return true;
        }
    return false;
}

struct Word {
    std::string text, picture;  // the name of a drawing in assets/pictures, or empty
};
struct Character {
    std::string text, pinyin;
    std::vector<Word> words;
    Strokes strokes;
    Shape shape;
};

class LiteracyLevels {
public:
    std::vector<LevelPack> Make() {
        std::vector<LevelPack> packs;
        CheckGames();
        GameDealer dealer("literacy");
        for (size_t place = 0; place < levels.size(); ++place) {
            std::vector<std::string> parts;
            for (auto* part : {"know", "learn", "practise"})
                if (levels[place] > AppConst::InBundleLevel && !byHand.contains({levels[place], part})) parts.push_back(part);
            auto games = dealer.Deal(parts);
            for (auto& part : parts) packs.push_back({levels[place], part, kGames, {{"lesson.tsv", TextOf(place, games[part])}}});
        }
        for (size_t place = 0; place < levels.size(); ++place) {
            auto& character = characters[place].text;
            auto manner = place % kWithStrawberries == 0 ? WriteManner::GuidedItems : WriteManner::Guided;
            if (levels[place] > AppConst::InBundleLevel && HasStrokes(character))
                packs.push_back({levels[place], "write", 0, Bundled(WritePackFiles(character, "writescene_1", manner))});
        }
        return packs;
    }

private:
    // Collects what the pack's game may ask for. The character, the others and the alike ones
    // share the list mixed, and a candidate is tested against everything taken so far, so the
    // order of the loops decides which ones get in.
    std::string TextOf(size_t place, const DealtGame& game) const {
        auto& character = characters[place];
        std::vector<std::string> mixed{character.text}, others, alike, words, strangers;
        std::string pictures;
        auto add = [&](const Word& word, std::vector<std::string>& list) {
            list.push_back(word.text);
            if (!word.picture.empty()) pictures += word.text + "\t" + word.picture + "\n";
        };
        for (auto& word : character.words) add(word, words);
        for (int ago : kOthers) {
            if (size_t(ago) > place) break;
            auto& other = characters[place - size_t(ago)];
            if (other.pinyin != character.pinyin && Fits(other.text, mixed)) {
                others.push_back(other.text);
                mixed.push_back(other.text);
            }
            // A stranger is a word without the character that is new, goes with the words and
            // strangers, and brings no picture already in use. The search includes the tab and the
            // line break, so that a picture called cat isn't found in wildcat.
            auto isStrange = [&](const Word& word) {
                bool isOther = word.text.find(character.text) == word.text.npos && Fits(word.text, words) && Fits(word.text, strangers);
                bool isNew = !std::ranges::count(strangers, word.text);  // characters that were learned together share words: 蝴蝶
                return isOther && isNew && (word.picture.empty() || pictures.find("\t" + word.picture + "\n") == pictures.npos);
            };
            // Each earlier character gives one stranger at most, the first of its words that
            // passes.
            if (auto word = std::ranges::find_if(other.words, isStrange); word != other.words.end() && strangers.size() < kStrangers) add(*word, strangers);
        }
        for (auto& other : AlikeTo(place)) {
            if (alike.size() == kAlike) break;
            if (Fits(other, mixed)) {
                alike.push_back(other);
                mixed.push_back(other);
            }
        }
        return "game\t" + game.name + "\nstep\t" + std::to_string(game.step) + "\nlight\t" + game.light + "\ncharacter\t" + character.text + "\npinyin\t" +
               character.pinyin + "\nwords\t" + Join(words, " ") + "\nothers\t" + Join(others, " ") + "\nalike\t" + Join(alike, " ") + "\nstrangers\t" +
               Join(strangers, " ") + "\nstrokes\t" + CornersOf(character.strokes) + "\n" +
               (game.name == "totem" ? "apart\t" + Join(ApartFrom(place), " ") + "\n" : "") + pictures;
    }

    // Earlier characters, the latest first, that share no block and no sound with this one or with each other.
    std::vector<std::string> ApartFrom(size_t place) const {
        constexpr size_t kMost = 6;
        std::vector<std::string> texts{characters[place].text};
        std::vector<const Character*> all{&characters[place]};
        // The list also holds the character itself, so it may grow to kMost + 1 entries. The index
        // is tested before it is lowered: the body sees place - 1 down to 0, and doesn't run at
        // all for place 0.
        for (size_t i = place; i-- > 0 && all.size() <= kMost;) {
            auto& other = characters[i];
            auto isLike = [&](auto* one) { return one->pinyin == other.pinyin || ShareBlock(one->shape, other.shape); };
            if (Fits(other.text, texts) && std::ranges::none_of(all, isLike)) {
                all.push_back(&other);
                texts.push_back(other.text);
            }
        }
        return {texts.begin() + 1, texts.end()};
    }

    // Whether the text makes nothing rude together with any of the others: games lay them side by side in any order.
    static bool Fits(const std::string& text, const std::vector<std::string>& others) {
        return std::ranges::none_of(others, [&](auto& other) { return IsRude(text + other) || IsRude(other + text); });
    }

    // All earlier characters except those that sound the same, since games ask by ear. The most similar ones come first.
    std::vector<std::string> AlikeTo(size_t place) const {
        std::vector<std::pair<double, std::string>> all;
        auto& character = characters[place];
        for (size_t i = 0; i < place; ++i) {
            auto& other = characters[i];
            if (other.pinyin == character.pinyin) continue;
            double common = double((other.shape & character.shape).count()) / double((other.shape | character.shape).count());
            double most = double(std::max(other.strokes.size(), character.strokes.size())), least = double(std::min(other.strokes.size(), character.strokes.size()));
            // A different number of strokes lowers the likeness: half the fields in common, with 4
            // and 6 strokes, gives 0.5 * 6 / 8 = 0.375. The 2 softens this for characters with few
            // strokes. The minus sign lets an ascending sort put the most similar first.
            all.emplace_back(-common * (least + 2) / (most + 2), other.text);
        }
        std::ranges::sort(all);
        std::vector<std::string> alike;
        for (auto& [likeness, other] : all) alike.push_back(other);
        return alike;
    }
    static std::vector<Character> ReadCharacters() {
        std::vector<Character> all;
        std::map<std::string, std::string> pictures;
        std::map<std::string, Strokes> strokes;
        for (auto& row : standin::ReadRows("literacy/pictures")) {
            InRow(row, [&] { CheckPicture(row["picture"]); });
            pictures[row["word"]] = row["picture"];
        }
        for (auto& row : standin::ReadRows("strokes/strokes")) strokes[row["word"]] = InRow(row, [&] { return ReadStrokes(row["middles"]); });
        for (auto& row : standin::ReadTable("dictionary/characters")) {
            Character character{row["word"], row["pinyin"], {}, {}, {}};
            // A character that the table of strokes lacks gets an empty entry here, and so an
            // empty shape, instead of an error.
            character.strokes = strokes[character.text];
            character.shape = ShapeOf(character.strokes);
            for (auto& word : Split(row["words"].get<std::string>(), " ")) {
                auto picture = pictures.find(word);
                // A drawing serves only one word of a character; a later word with the same one is
                // treated as having none.
                bool isNew = picture != pictures.end() && !std::ranges::count(character.words, picture->second, &Word::picture);
                character.words.push_back({word, isNew ? picture->second : ""});
            }
            // Words with a picture come first, since the first word introduces the character.
            std::ranges::stable_partition(character.words, [](auto& word) { return !word.picture.empty(); });
            // Cutting must wait for the sorting: of a, b, c and d, where only d has a picture,
            // this keeps d, a and b. Cut first, d would be lost.
            character.words.resize(std::min(character.words.size(), kMostWords));
            all.push_back(std::move(character));
        }
        return all;
    }
    // The level of each character, in the same order.
    static std::vector<int> ReadLevels() {
        std::vector<int> all;
        for (auto& row : standin::ReadTable("literacy/characters")) all.push_back(row["scene_id"]);
        return all;
    }
    // Lists the level and type of each pack on the shelf and checks it on the way: its res_id must
    // be unique, its type known and its first scene present.
    static std::set<std::pair<int, std::string>> ReadByHand() {
        std::set<std::pair<int, std::string>> made;
        std::set<Json> numbers;
        const std::string shelf = "packs/literacy/levels/";
        for (auto& name : ListFolders(standin::ContentFolder() + shelf))
            At(shelf + name + "/about.tsv", [&] {
                auto folder = standin::ContentFolder() + shelf + name;
                auto about = standin::ReadRecordFile(folder + "/about.tsv");
                CheckFields(about, {"package_id", "res_id", "scene_id", "type"});
                if (!numbers.insert(about["res_id"]).second) throw std::runtime_error("another pack has the same res_id, " + about["res_id"].dump());
                auto scene = SceneOf(about["scene_id"], about["type"]);
                // A pack without library_id counts as having its own scenes. Only then is the file
                // looked for, and not for writing, where SceneOf gives no name.
                bool isElsewhere = about.value("library_id", Json(0)) != 0 || scene.empty();
                if (!isElsewhere && !FileExists(folder + "/pack/resource_android/" + scene + ".xml")) throw std::runtime_error("the pack has no scene " + scene + ".xml");
                made.emplace(about["scene_id"], about["type"]);
            });
        return made;
    }
    // The scene with which a part of a level begins. Without it, the child would skip to the next part. Packs for writing name their own.
    static std::string SceneOf(int level, const std::string& part) {
        if (part == "know") return "recognizescene";
        // Levels 1 to 11 have a scene of their own, later ones share the first: level 5 begins
        // with studyscene_5, level 12 with studyscene_1.
        if (part == "learn") return "studyscene_" + std::to_string(level <= 11 ? level : 1);
        if (part == "practise") return "practisescene_1";
        if (part == "write") return "";
        throw std::runtime_error("there is no type " + part + ", only know, learn, practise and write");
    }

    const std::vector<Character> characters = ReadCharacters();
    const std::vector<int> levels = ReadLevels();
    const std::set<std::pair<int, std::string>> byHand = ReadByHand();
};

// ---------- Tests of the literacy course

constexpr int kFirstTest = 6, kCharactersOfTest = 5;

// A test asks for the characters of the five levels before it.
std::vector<ZippedFile> FilesOfTest(int level) {
    static const auto characters = standin::ReadTable("literacy/characters");
    std::vector<std::string> asked;
    for (auto& row : characters)
        if (int ago = level - row["scene_id"].get<int>(); ago >= 1 && ago <= kCharactersOfTest) asked.push_back(row["word"]);
    // With one character a level, level 6 finds those of levels 1 to 5. Level 3 would find only
    // two, and throws instead of making a short test.
    if (asked.size() != kCharactersOfTest) throw std::runtime_error("there is no test at level " + std::to_string(level));
    return TestPackFiles(asked, level == kFirstTest);
}

// A pack's number: that of its level, and a last digit for the part.
int64_t NumberOf(const LevelPack& pack) {
    static const std::vector<std::string> parts{"know", "learn", "practise", "write", "game", "video"};
    // The part's place in the list gives the last digit, from 1: level 12 has 1201 for know and
    // 1204 for write. Moving an entry would change the numbers of packs, and a type that isn't
    // listed would end in 7.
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

// A test's number comes from its own table; the level only decides which characters it asks for.
void WriteTests(const fs::path& folder) {
    std::vector<MadePack> packs;
    for (auto& test : standin::ReadRows("literacy/tests")) {
        auto number = std::to_string(test["test_id"].get<int>());
        packs.push_back({{{"package_id", number}, {"item_id", number}, {"ver", "1.0"}}, InRow(test, [&] { return FilesOfTest(test["scene_id"]); })});
    }
    WriteShelf(folder, packs);
}

// Returns false if the arguments fit neither form. A level that isn't a number ends there too,
// since three arguments fail the second check.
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
