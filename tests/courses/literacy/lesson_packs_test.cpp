#include <gtest/gtest.h>

#include <filesystem>

#include "engine/io/zip.h"
#include "engine/prelude.h"
#include "standin/tables.h"

namespace {

std::map<std::string, std::string> ReadLesson(const std::string& zip) {
    auto pack = ZipReader::Open(zip);
    std::map<std::string, std::string> lesson;
    for (auto& line : Split(pack->Read(0).ValueOr(""), "\n"))
        if (auto parts = Split(line, "\t"); parts.size() == 2) lesson[parts[0]] = parts[1];
    return lesson;
}

// What the games take for granted; they would stop in the middle without it.
TEST(LessonPacks, EachLevelHasWhatItsGamesAskFor) {
    auto packs = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "packs/literacy/levels/from-tables/";
    std::map<int, int> partsOfLevel;
    for (auto& row : standin::ReadTableFile(packs / "packs.tsv")) {
        ++partsOfLevel[row["scene_id"]];
        if (row["type"] == "write") continue;
        auto lesson = ReadLesson(packs / row["file"].get<std::string>());
        auto character = lesson["character"], where = row["scene_id"].dump() + " " + character;
        EXPECT_FALSE(lesson["game"].empty()) << where;
        EXPECT_FALSE(lesson["pinyin"].empty()) << where;
        EXPECT_GE(Split(lesson["others"], " ").size(), 4u) << where;
        EXPECT_EQ((" " + lesson["others"] + " ").find(" " + character + " "), std::string::npos) << where;
        for (auto& word : Split(lesson["words"], " ")) EXPECT_NE(word.find(character), word.npos) << where << ": " << word;
    }
    EXPECT_EQ(partsOfLevel.size(), 1195u);
    EXPECT_EQ(partsOfLevel[1439], 4);
}

}  // namespace
