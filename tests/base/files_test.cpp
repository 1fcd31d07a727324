/*
 * Checks that text files are written whole, that unreadable ones are set aside in favour of a
 * ".temp" neighbour, and that each course resolves to its own folders. The file cases share a
 * fixture which empties one folder before and after every test. The path cases work on the
 * process-wide persistent folder and on currentAppType instead, and the latter keeps its last
 * value when they end.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "base/file_util.h"
#include "base/path_helper.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"

namespace {

struct TextFiles : testing::Test {
    // The order matters: file is initialised from folder, so folder has to be declared first.
    std::string folder = testing::TempDir() + "texts/", file = folder + "Res.txt";
    void SetUp() override {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
    }
    void TearDown() override { std::filesystem::remove_all(folder); }
    // LoadWith offers a text and the callback judges it. A result is kept only for a text that
    // parses as a number, so "" means that no candidate was accepted.
    std::string LoadNumbers() {
        std::string found;
        FileUtil::LoadWith(file, [&](const std::string& text) {
            double number;
            bool isOne = ParseNumber(Trim(text), number);
            if (isOne) found = Trim(text);
            return isOne;
        });
        return found;
    }
};

TEST_F(TextFiles, AreWrittenWholeOrNotAtAll) {
    EXPECT_TRUE(FileUtil::WriteToFile("1", file));
    EXPECT_EQ(FileUtil::LoadFile(file), "1\n");
    // A single entry shows that no temporary file stays beside Res.txt.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
    EXPECT_FALSE(FileUtil::WriteToFile("1", folder + "none/Res.txt"));
    EXPECT_EQ(FileUtil::LoadFile(folder + "none/Res.txt"), "");
}

TEST_F(TextFiles, ThatAreBrokenAreSetAsideAndTheirNeighbourHelps) {
    ASSERT_TRUE(WriteFile(file, "[{\"a\":"));
    EXPECT_EQ(LoadNumbers(), "");
    EXPECT_EQ(ReadFile(file + ".broken").ValueOr(""), "[{\"a\":");
    // "?" is no number, so the loader has to turn to the ".temp" neighbour, which holds 7.
    ASSERT_TRUE(WriteFile(file, "?"));
    ASSERT_TRUE(WriteFile(file + ".temp", "7"));
    EXPECT_EQ(LoadNumbers(), "7");
}

TEST(PathHelper, FindsWhatEarlierVersionsKeptOneFolderHigher) {
    auto english = Folders::Persistent() + "/english", gold = PathHelper::GetConfigPath(CourseOf(AppType::English)) + "Gold_7.txt";
    for (auto* left : {"/Config", "/moving"}) {  // the second is left when the program was killed while moving them
        (void)DeleteTree(english);
        ASSERT_TRUE(MakeFolders(english + left) && WriteFile(english + left + "/Gold_7.txt", "5"));
        PathHelper::MoveOldConfigs();
        // The second call finds nothing left to move and must not disturb the file already moved.
        PathHelper::MoveOldConfigs();
        EXPECT_EQ(ReadFile(gold).ValueOr(""), "5") << left;
    }
    (void)DeleteTree(english);
}

TEST(PathHelper, EachCourseHasARootOfItsOwn) {
    auto root = Folders::Persistent() + "/";
    EXPECT_EQ(PathHelper::GetConfigPath(CourseOf(AppType::Knowledge)), root + "Config/");
    currentAppType = AppType::Math;
    EXPECT_EQ(PathHelper::GetSaveDirectory(), root + "math/");
    EXPECT_EQ(PathHelper::GetConfigPath(), root + "math/Config/math/");
    // The spell course keeps its own root even while Math is the current course.
    EXPECT_EQ(PathHelperSpell::GetConfigPath(), root + "PinYin/Config/");
    currentAppType = AppType::Chinese;
    EXPECT_EQ(PathHelper::AddFileProtocol("/data/x.png"), "file:///data/x.png");
    EXPECT_EQ(PathHelper::AddFileProtocol(Folders::Packaged() + "/x.png"), Folders::Packaged() + "/x.png");
}

}  // namespace
