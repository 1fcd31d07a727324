/*
 * Runs the downloaders of songs, levels, maths, pinyin and themes against a PackServer on this
 * machine. A test fills a catalogue through UpdateList, queues packs by tap or in the background,
 * lets the clock play and then reads each pack's status from the same catalogue. The catalogues
 * and downloaders are singletons, so a list has to be in place before anything is queued from it.
 * A HostScreen is installed for the length of each test and removed before the device is torn
 * down.
 */
#include "content/background_download.h"
#include "content/downloader.h"
#include "content/host_screen.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "content/spell_catalogue.h"
#include "content/theme_packs.h"
#include "engine/scene/template.h"
#include "engine/system/device.h"
#include "engine/ui/text.h"
#include "fresh_device.h"
#include "pack_server.h"

namespace {

struct OtherDownloads : FreshDevice {
    PackServer server;
    HostScreen quiet;
    void SetUp() override {
        FreshDevice::SetUp();
        HostScreen::Install(&quiet);
    }
    void TearDown() override {
        HostScreen::Install(nullptr);
        FreshDevice::TearDown();
    }
    // The number is the only content of the pack. Different numbers give different bytes and so
    // different addresses, because the server names a pack by its hash.
    std::string NewPack(int number) { return server.Add({{"config.txt", std::to_string(number)}}).url; }
};

TEST_F(OtherDownloads, AListFetchesWhatIsTapped) {
    std::vector<EnglishModuleResInfo> list(8);
    for (int i = 0; i < 8; ++i) {
        list[i].ResId = std::to_string(i + 1);
        list[i].LevelId = i + 1;
        list[i].Version = "1";
        // Song 3 points to a port where no server of this test listens, so its download fails
        // while the other seven can be had.
        list[i].LevelFile = i == 2 ? "http://127.0.0.1:1/none.zip" : NewPack(i);
    }
    auto& songs = SongResService::getInstance();
    songs.UpdateList(list);
    auto& downloader = EnglishDownloader::getInstance();
    std::string told;
    downloader.CompleteCallback = [&](auto&, int id) { told += std::to_string(id); };
    downloader.ErrorCallback = [&](auto&, int id, auto&) { told += "!" + std::to_string(id); };
    for (int i = 1; i <= 8; ++i) {
        downloader.Add(songs.GetPack(i));
        // The second Add of the same pack must not lead to a second download: each number appears
        // once in what is told.
        downloader.Add(songs.GetPack(i));
    }
    downloader.StartDownload();
    // Song 1 is stopped before any time has passed, so neither callback may mention it and it goes
    // back to waiting.
    downloader.Stop(songs.GetResInfo(1));
    PlayFor(1);
    // Downloads end in no fixed order, so the characters are sorted. The exclamation mark sorts
    // before the digits and stands apart from its 3; the status of song 3 below shows that the
    // failure was its own.
    std::sort(told.begin(), told.end());
    EXPECT_EQ(told, "!2345678");
    EXPECT_EQ(songs.GetResInfo(1)->DownloadStatus, DownloadStatus::WaitDownload);
    EXPECT_EQ(songs.GetResInfo(3)->DownloadStatus, DownloadStatus::WaitDownload);
    EXPECT_TRUE(songs.GetResInfo(8)->IsDownloaded());
}

TEST_F(OtherDownloads, TheNextLevelIsReadyBeforeItIsTapped) {
    std::vector<LevelResInfo> list;
    for (int level : {7, 8, 9, 11})
        for (auto kind : {LevelResType::Study, LevelResType::Write}) {
            // Level 11 gets a Write pack without a Study pack, which isn't enough for fetching it
            // ahead.
            if (level == 11 && kind == LevelResType::Study) continue;
            LevelResInfo pack;
            pack.LevelId = level;
            pack.ResType = kind;
            pack.Version = "1";
            pack.GenericId = 4;
            pack.ResId = std::to_string(level * 10 + int(kind));
            // A name that isn't the hash of the bytes makes the pack of level 8 fail its check
            // after it has arrived.
            pack.LevelFile = level == 8 ? server.Add({{"a", ""}}, "lk-wrong.zip").url : NewPack(level * 10 + int(kind));
            list.push_back(pack);
        }
    LevelResService::getInstance().UpdateList(list);
    GenericResInfo library;
    // The packs above refer to this library by GenericId 4. It is never queued by itself, so it
    // can only become ready along with a level.
    library.GenericId = library.LevelId = 4;
    library.ResId = "4";
    library.Version = "1";
    library.LevelFile = NewPack(4);
    GenericResService::getInstance().UpdateList({library});
    auto isReady = [](int level) {
        return LevelResService::getInstance().GetResInfo(level, LevelResType::Write)->IsReady();
    };

    auto& background = LevelBGDownload::getInstance();
    // Levels 3 and 10 have no packs and 7 comes twice; none of this may stop the queue.
    for (int level : {3, 7, 7, 8, 9, 10, 11}) background.AddItem(level);
    PlayFor(2);
    EXPECT_TRUE(isReady(7));
    EXPECT_FALSE(isReady(8));  // and it doesn't hold up the next one
    EXPECT_TRUE(isReady(9));
    EXPECT_FALSE(isReady(11));  // there is nothing to learn yet
    EXPECT_TRUE(GenericResService::getInstance().GetResInfo(4)->IsReady());
    EXPECT_FALSE(background.IsDownloading);
}

// Whichever module is missing, the level goes on with the others.
TEST_F(OtherDownloads, ALevelMayLackOneOfItsModules) {
    // Goes up with each round, from 7 to 10, so that no round meets the packs of the one before.
    int level = 7;
    for (auto lacks : {LevelResType::Recognize, LevelResType::Study, LevelResType::Practise, LevelResType::Write}) {
        std::vector<LevelResInfo> list;
        for (auto kind : {LevelResType::Recognize, LevelResType::Study, LevelResType::Practise, LevelResType::Write}) {
            if (kind == lacks) continue;
            auto& pack = list.emplace_back();
            pack.LevelId = level;
            pack.ResType = kind;
            pack.ResId = std::to_string(level * 10 + int(kind));
        }
        LevelResService::getInstance().UpdateList(list);
        EXPECT_EQ(LevelBGDownload::getInstance().PacksOf(level++).size(), 3u) << int(lacks);
    }
}

TEST_F(OtherDownloads, AFullDiskEndsWhatIsFetchedInTheBackground) {
    std::vector<MathLevelResInfo> list(2);
    for (int i : {0, 1}) {
        list[i].LevelId = i + 2;
        list[i].ResId = std::to_string(i);
        list[i].Version = "1";
        list[i].LevelFile = NewPack(i);
    }
    auto& levels = MathLevelResService::getInstance();
    levels.UpdateList(list);
    // Every write to /dev/full fails for lack of space, and the link puts it where the pack of
    // level 2 is written while it downloads. The path comes from the catalogue, so the list must
    // be updated first. One request in the end means that level 3 wasn't even tried.
    std::filesystem::create_symlink("/dev/full", levels.GetPack(2, LevelResType::Game).zip + ".temp");
    auto& background = MathLevelBGDownload::getInstance();
    for (int level : {2, 3}) background.AddItem(level);
    PlayFor(1);
    EXPECT_FALSE(background.IsDownloading);
    EXPECT_EQ(server.requests, 1);
}

TEST_F(OtherDownloads, ATapStopsWhatIsFetchedInTheBackground) {
    std::vector<MathLevelResInfo> list(2);
    for (int i : {0, 1}) {
        list[i].LevelId = i + 2;
        list[i].ResId = std::to_string(i);
        list[i].Version = "1";
        // The server hands out at most 1 MiB at a time, so 8,000,000 bytes take eight portions and
        // the stop after a single step comes in the middle. The letters differ to give each pack
        // an address of its own.
        list[i].LevelFile = server.Add({{"film", std::string(8'000'000, char('a' + i))}}).url;
    }
    MathLevelResService::getInstance().UpdateList(list);
    auto& background = MathLevelBGDownload::getInstance();
    background.AddItem(2);
    background.AddItem(3);
    World::StepBeforeDrawing(kStepSeconds);
    background.StopDownload();
    PlayFor(1);
    EXPECT_FALSE(MathLevelResService::getInstance().GetResInfo(2, LevelResType::Game)->IsDownloaded());
    // A stop empties the queue but doesn't close it: what is added later is fetched as usual.
    background.AddItem(3);
    PlayFor(1);
    EXPECT_TRUE(MathLevelResService::getInstance().GetResInfo(3, LevelResType::Game)->IsReady());
}

TEST_F(OtherDownloads, PinyinLooksAfterTheLevelsAroundTheChild) {
    struct Case {
        int studying;
        std::string fetched;
    };
    // Nine levels ahead is near enough and ten is not: 15 is left out at level 5 and fetched at 6,
    // and 16 is left out at 6 and fetched at 11. Level 1 isn't fetched in any of the cases,
    // however near it is.
    for (auto& [studying, fetched] : {Case{5, "2 10 "}, {6, "2 10 15 "}, {11, "2 10 15 16 "}}) {
        ASSERT_TRUE(DeleteTree(folder + "/PinYin"));
        PathHelperSpell::InitPath();
        auto* ahead = NewObject("Host")->Add<DownloadLevelBehaviour>();
        ahead->BackgroundDownloadRes(true);  // the main screen may open before the list has come: that doesn't count
        std::vector<LocalLevelResInfo> list;
        for (int level : {1, 2, 10, 15, 16}) {
            LocalLevelResInfo pack;
            pack.LevelId = level;
            pack.ResId = std::to_string(level);
            pack.Version = "1.0";
            pack.LevelFile = NewPack(level);
            list.push_back(pack);
        }
        auto& levels = LevelResListServiceSpell::getInstance();
        levels.UpdateList(list);
        Kept studyingLevel(DownloadLevelBehaviour::studyingLevel);
        // Copies the number, so the hook doesn't depend on the loop's variable.
        DownloadLevelBehaviour::studyingLevel = [studying = studying] { return studying; };
        ahead->BackgroundDownloadRes(true);
        PlayFor(1);
        std::string got;
        for (auto& pack : levels.GetList())
            if (pack->IsDownloaded()) got += std::to_string(pack->LevelId) + " ";
        EXPECT_EQ(got, fetched) << studying;
        EXPECT_TRUE(FileExists(levels.GetPack(2, LevelResTypeSpell::Game).zip));
        Restart();
    }
}

TEST_F(OtherDownloads, EveryCategoryHasATheme) {
    auto before = Device::Get().appVersion;
    Device::Get().appVersion = "2.5";
    std::vector<ThemeResInfo> list(3);
    // Theme 4 suits app version 2.5, theme 5 needs a newer app, and theme 6 names no version.
    const char* since[] = {"2.5", "2.6", ""};
    for (int i = 0; i < 3; ++i) {
        list[i].ResId = std::to_string(i);
        list[i].LevelId = list[i].CategoryId = i + 4;
        list[i].BundleVersion = since[i];
    }
    auto& themes = ThemeResService::getInstance();
    themes.UpdateList(list);
    // Being built in isn't enough to be read from the package: without a bundle version, theme 6
    // still resolves to the device's own folder.
    themes.GetResInfo(6)->SetBuiltIn();
    auto packaged = Folders::Packaged() + "/MainTheme/", own = folder + "/MainTheme/";
    EXPECT_EQ(themes.GetResPath(4), packaged + "4/resource_android/mainthemesources4");
    // Theme 5 is too new for this app and theme 7 below isn't in the list, so both fall back to a
    // common theme.
    EXPECT_EQ(themes.GetResPath(5), packaged + "Common/3/resource_android/mainthemesources_common3");
    EXPECT_EQ(themes.GetResPath(6), own + "Item6/resource_android/mainthemesources6");
    EXPECT_EQ(themes.GetResPath(7), packaged + "Common/2/resource_android/mainthemesources_common2");
    EXPECT_EQ(themes.GetLevelDbResPath(6, 2), own + "Item6/dblevel/dblevel2/resource_android/mainthemesources");
    EXPECT_FALSE(themes.IsNotCurrency(5));
    // The device outlives the test. The checks above don't return on failure, so this line is
    // reached even after one fails.
    Device::Get().appVersion = before;
}

TEST_F(OtherDownloads, WithoutANetworkTheProgressOfThemesIsZero) {
    ThemeResInfo theme;
    theme.ResId = "1";
    theme.LevelId = theme.CategoryId = 4;
    // Shown as 2.0MB, so a megabyte here is 1,000,000 bytes and not 1,048,576.
    theme.SizeByte = 2'000'000;
    theme.LevelFile = NewPack(4);
    ThemeResService::getInstance().UpdateList({theme});
    Network::SetReachability(Reach::None);
    auto* screen = Spawn("Prefabs/Download/DownloadTheme", nullptr);
    PlayFor(1);
    EXPECT_EQ(screen->Need<Text>("Panel/Megabytes")->text, "已下载：0.0/2.0MB");
}

}  // namespace
