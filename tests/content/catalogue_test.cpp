/*
 * Checks how the catalogues merge the server's list with what the device already has, and what of
 * it survives a restart. Packs enter as server JSON through JsonMap, are merged by UpdateList and
 * are looked up by level and type. After a restart the tests ask getInstance again, so they see
 * what was stored and not what was in memory. Other cases fix the folder layout, the saved field
 * names and the time that a long list may take.
 */
#include <chrono>

#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "fresh_device.h"

namespace {

struct Catalogues : FreshDevice {
    // The parse result is dereferenced unchecked, so json has to be valid.
    static LevelResInfo FromServer(const std::string& json) {
        LevelResInfo pack;
        pack.JsonMap(*Json::Parse(json));
        return pack;
    }
    // Level 7 gets res_id "70", so id and level can't be confused. The library_id of 2 comes back
    // as GenericId. Version and file are inserted without escaping and must not contain quotes.
    static LevelResInfo Study(int level, const std::string& version, const std::string& file = "http://packs/a.zip") {
        return FromServer(R"({"res_id":")" + std::to_string(level * 10) + R"(","scene_id":)" + std::to_string(level) +
                          R"(,"type":"learn","ver":")" + version + R"(","file":")" + file +
                          R"(","size_byte":7,"library_id":2})");
    }
};

TEST_F(Catalogues, APackThatIsHereStaysInUseUntilTheServerHasANewerOne) {
    struct Case {
        const char* server;
        const char* local;
        bool isOutdated;
    };
    // Versions compare as decimal numbers, not part by part: "1.10" is 1.1 and so older than
    // "1.9". A step from "0" to "0.1" doesn't count as newer, nor does a version that is no
    // number.
    for (auto& [server, local, isOutdated] : {Case{"2", "1.9", true}, {"1.10", "1.9", false}, {"1.0", "1.0", false},
                                              {"0.1", "0", false}, {"0.2", "", true}, {"new", "0", false}}) {
        auto& levels = LevelResService::getInstance();
        ASSERT_TRUE(levels.UpdateList({Study(7, local)}));
        auto pack = levels.GetResInfo(7, LevelResType::Study);
        pack->SetBuiltIn();
        // Set after SetBuiltIn, which stores a local version itself, as the "1.0" of the spell
        // pack further down shows.
        pack->LocalVersion = local;
        ASSERT_TRUE(levels.UpdateList({Study(7, server, "http://packs/b.zip")}));
        // Nothing is saved explicitly before this, so the checks below also prove that UpdateList
        // stores its result.
        Restart();
        pack = LevelResService::getInstance().GetResInfo(7, LevelResType::Study);
        ASSERT_TRUE(pack);
        EXPECT_EQ(pack->IsReady(), !isOutdated) << server;
        EXPECT_EQ(pack->UpdateLevel, isOutdated) << server;
        // The new address is taken over even when the pack on the device stays in use.
        EXPECT_EQ(pack->LevelFile, "http://packs/b.zip");
        EXPECT_EQ(pack->GenericId, 2);
        // The next case must not find the entry of this one, neither on disk nor in memory.
        ASSERT_TRUE(DeleteTree(folder + "/Levels"));
        Restart();
    }
}

TEST_F(Catalogues, TheFirstLevelsCameWithTheProgram) {
    auto& levels = LevelResService::getInstance();
    EXPECT_TRUE(levels.GetResInfo(3, LevelResType::Recognize)->IsReady());
    EXPECT_EQ(levels.GetStudyPath(3), Folders::Packaged() + "/Res/Levels/Item3/Study/");
    EXPECT_FALSE(levels.GetResInfo(6, LevelResType::Recognize));
    // A path is worked out from level and type alone, even though level 6 has no Recognize entry.
    EXPECT_EQ(levels.GetDllFilePath(6, LevelResType::Study), folder + "/Levels/Item6/Study/dll/VomProject.dll");
    EXPECT_TRUE(MathLevelResService::getInstance().IsBuiltIn(1));
    EXPECT_FALSE(EnglishLevelResService::getInstance().IsBuiltIn(1));
    EXPECT_EQ(EnglishLevelResService::getInstance().GetReadPath(4), folder + "/english/Game/Item4/Read/");
    // Unlike level 7 in the test above, level 3 stays ready even when the server names a much
    // higher version.
    for (auto version : {"1.0", "9.0"}) {
        levels.UpdateList({Study(3, version)});
        EXPECT_TRUE(levels.GetPack(3, LevelResType::Study)->IsReady()) << "nothing is fetched into the program's folder";
    }
}

TEST_F(Catalogues, AddressesOfServersOnlyNameFilesOfTheModule) {
    auto& songs = SongResService::getInstance();
    EXPECT_EQ(songs.GetDownloadSavePath("https://packs/x/lk-_.zip"), folder + "/english/Song/lk-_.zip");
    // The file name is the part after the last slash. If it is empty, is ".." or contains a
    // backslash, the path is empty, which callers have to treat as having no address.
    for (auto url : {"", "https://packs/", "https://packs/..", "https://packs/..\\x.zip"})
        EXPECT_EQ(songs.GetDownloadSavePath(url), "") << url;
}

TEST_F(Catalogues, ADamagedPackIsFetchedAnewAndItsNeighboursAreNot) {
    auto& levels = LevelResService::getInstance();
    // Same level but another type, so that only the type tells the two packs apart.
    auto other = FromServer(R"({"res_id":"1","scene_id":7,"type":"know","ver":"1"})");
    levels.UpdateList({Study(7, "1"), other});
    for (auto& pack : levels.GetList()) pack->SetBuiltIn();
    // No such file was ever written, so the check fails and the pack that owns this path loses its
    // downloaded state.
    AppCrashCache::CheckFile(levels.GetAssetBundlePath(7, LevelResType::Study) + "levelresources");
    Restart();
    EXPECT_FALSE(LevelResService::getInstance().GetResInfo(7, LevelResType::Study)->IsDownloaded());
    EXPECT_TRUE(LevelResService::getInstance().GetResInfo(7, LevelResType::Recognize)->IsReady());
}

TEST_F(Catalogues, FilesHaveTheFieldsThatOtherVersionsOfTheProgramRead) {
    BookResInfo book;
    book.JsonMap(*Json::Parse(R"({"package_id":3,"item_id":"9","huiben_id":12,"ver":"1.5","file":"f","size_byte":7})"));
    // The whole text is compared, so renaming, adding or reordering a field fails here. ResId and
    // LevelId both come from huiben_id, 12, and not from item_id, 9.
    EXPECT_EQ(
        ToJson(book),
        R"({"PackageId":3,"ResId":"12","LevelId":12,"ModuleName":"","Version":"1.5","LevelFile":"f","SizeByte":7,)"
        R"("LocalVersion":"","DownloadErrNum":0,"SavePath":"","DownloadStatus":0,"IsUnZiped":false,"UpdateLevel":false,)"
        R"("IsNoBgDownload":false,"PreLevelFile":"","GenericId":0,"huiben_id":12})");
    LocalLevelResInfo spell;
    spell.JsonMap(*Json::Parse(R"({"res_id":"4","scene_id":2,"type":"pin","ver":"1"})"));
    spell.SetBuiltIn();
    auto text = ToJson(spell);
    EXPECT_EQ(
        text,
        R"({"ResId":"4","Version":"1","LevelId":2,"ResType":1,"LevelFile":"","LocalVersion":"1.0","DownloadStatus":2,)"
        R"("DownloadErrNum":0,"IsUnZiped":true,"UpdateLevel":false,"IsNoBgDownload":false})");
    // What was written has to be readable again with the same state.
    EXPECT_TRUE(FromJson<LocalLevelResInfo>(text)->IsReady());
    EXPECT_EQ(ToJson(EnglishLevelResInfo()).find("PackageId"), std::string::npos);
}

// This takes 30 ms. The test fails when the time grows with the square of the number of packs.
TEST_F(Catalogues, TenThousandPacksAreReadAndSavedQuickly) {
    std::vector<LevelResInfo> list;
    for (int i = 6; i < 10006; ++i)
        list.push_back(Study(i, "1.0", "https://packs.example.com/lesson/lk" + std::to_string(i) + ".zip"));
    LevelResService::getInstance().UpdateList(list);
    // Makes the timed part below read the list from disk instead of memory; building it is not
    // timed.
    Restart();
    auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(LevelResService::getInstance().GetList().size(), 10000);
    LevelResService::getInstance().SaveConfig();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
}

}  // namespace
