/*
 * Checks what happens between the tap on a song and its opening: the download, the choice among
 * several taps, changes of scene and a stalling network. Tap starts a LevelPreparation with one of
 * three rows, and its two callbacks write to happened; After plays some time and takes what was
 * written. Four songs are served, the fourth without the video that NeedsOf asks for.
 */
#include "content/level_preparation.h"

#include "../shell/host_fixture.h"
#include "content/module_catalogues.h"
#include "fresh_device.h"
#include "pack_server.h"
#include "shell/package_scene_helper.h"

namespace {

SongResService& Songs() { return SongResService::getInstance(); }

// A level needs its pack and, inside the pack's folder, song.mp4. The label of that file turns up
// in the message shown when it is missing.
Result<PackNeeds> NeedsOf(int id) {
    if (auto pack = Songs().GetPack(id)) return PackNeeds{{pack}, {{pack, pack.folder + "song.mp4", "视频文件"}}};
    return Failure{"未获取到资源信息"};
}
int Count(int change) { return Songs().SetDownloadCount(change); }
// kList differs from kMap only in the last value, which changes the message for a missing file and
// how long a stall is borne. In kLessons the latest tap takes the place of the count.
const PreparationRow kMap{NeedsOf, [] {}, Count}, kList{NeedsOf, [] {}, Count, false}, kLessons{NeedsOf, [] {}, LatestTapOpens, false};

// A screen with songs. `Tap` prepares one; `happened` records which songs open and which stay closed.
struct Preparations : FreshDevice {
    PackServer server;
    std::string happened;
    std::map<int, Shared<LevelPreparation>> cards;

    void SetUp() override {
        FreshDevice::SetUp();
        LoadScene("ComingSoonScene");
        PlayFor(0.05);
        std::vector<EnglishModuleResInfo> songs;
        for (int id = 1; id <= 4; ++id) {
            EnglishModuleResInfo song;
            song.ResId = std::to_string(id);
            song.LevelId = id;
            song.Version = "1.0";
            // Larger than the 3,000,000 bytes really served, so a total of 5000000 can only come
            // from the list.
            song.SizeByte = 5'000'000;
            song.LevelFile = server.Add({{id == 4 ? "nothing" : "song.mp4", std::string(3'000'000, char('a' + id))}}).url;
            songs.push_back(song);
        }
        Songs().UpdateList(songs);
    }
    void Tap(int id, const PreparationRow& row = kMap) {
        auto& card = cards[id] = Make<LevelPreparation>(row);
        auto note = [this, id](const char* what) { return [this, id, what] { happened += what + std::to_string(id) + " "; }; };
        card->Begin(id, note("opens"), note("stays"));
    }
    std::string After(double seconds) {
        PlayFor(seconds);
        return std::exchange(happened, "");
    }
};

TEST_F(Preparations, AReadyPackOpensAtOnceDuringOtherDownloads) {
    Tap(1);
    EXPECT_EQ(After(1), "opens1 ");
    Tap(2);
    Tap(1);
    // No time passes, so a ready song doesn't wait for the download of song 2, which still opens
    // later.
    EXPECT_EQ(After(0), "opens1 ");
    EXPECT_EQ(After(1), "opens2 ");
}

TEST_F(Preparations, TheLastOneToArriveOpensExceptForLessons) {
    Tap(1);
    Tap(2);
    auto end = After(1);
    // Either download may win; the one that ends first stays closed, since another is still under
    // way.
    EXPECT_TRUE(end == "stays1 opens2 " || end == "stays2 opens1 ") << end;
    EXPECT_TRUE(cards[1]->IsReady() && cards[2]->IsReady());
    Restart();
    // Without the files of the first half, both songs have to be downloaded again.
    ASSERT_TRUE(DeleteTree(Songs().GetModulePath()));
    SetUp();
    Tap(1);
    Tap(2, kLessons);
    end = After(1);
    EXPECT_NE(end.find("opens2"), end.npos) << end;
}

TEST_F(Preparations, APackThatNobodyWantsAnyMoreHoldsUpNothing) {
    Tap(1);
    Tap(2);
    // Neither of its callbacks may run any more, but the download itself goes on to the end.
    cards[1]->Detach();
    EXPECT_EQ(After(1), "opens2 ");
    EXPECT_TRUE(cards[1]->IsReady());
}

TEST_F(Preparations, TapsBeforeTheNextSceneOpenNothingInIt) {
    Tap(1);
    // Steps of 0 seconds let the download end while the clock stands still, so the second tap
    // still falls before the change of scene.
    PackageSceneHelper::LoadScene("Islands");
    while (cards[1]->IsRunning()) World::StepBeforeDrawing(0);
    Tap(1);
    EXPECT_EQ(After(0), "stays1 stays1 ");
    PlayFor(3);
    ASSERT_EQ(ActiveSceneName(), "Islands");
    server.stalls = 1;
    Tap(2);
    LoadScene("ComingSoonScene");
    PlayFor(0.1);
    Tap(3);
    EXPECT_EQ(After(1), "opens3 ") << "what still comes for the scene before is no reason to wait";
    // The stall lasts 10 seconds, so the answer for song 2 comes within these 15, long after its
    // scene has gone.
    EXPECT_EQ(After(15), "stays2 ");
}

TEST_F(Preparations, ATapIsAnsweredBeforeTheServerSaysAnything) {
    server.stalls = 1;
    cards[1] = Make<LevelPreparation>(kList);
    cards[1]->onDownload = [this](const std::string&, float, int64_t done, int64_t all) { happened = std::to_string(done) + "/" + std::to_string(all); };
    cards[1]->Begin(1, [] {}, [] {});
    EXPECT_EQ(After(0.2), "0/5000000");
    // The first request has used up its stall, so the next one needs another.
    server.stalls = 1;
    Tap(2);
    PlayFor(0.2);
    EXPECT_TRUE(Find("CanvasDownload(Clone)"));
}

TEST_F(Preparations, OnlyAMapHasPatienceWithANetworkThatStalls) {
    struct {
        const PreparationRow& row;
        std::string missing;
        TextAlign align;
        bool endsSoon;
    } cases[] = {{kMap, "未找到视频文件", TextAlign::MiddleCenter, false}, {kList, "未找到视频文件，点击后重新下载", TextAlign::MiddleLeft, true}};
    for (auto& [row, missing, align, endsSoon] : cases) {
        Tap(4, row);
        PlayFor(1);
        auto texts = FindAll<Text>();
        auto told = std::ranges::find(texts, missing, &Text::text);
        ASSERT_NE(told, texts.end()) << missing;
        EXPECT_EQ((*told)->align, align) << missing;
        EXPECT_FALSE(Songs().GetResInfo(4)->IsReady()) << "the next tap fetches it anew";
    }
    for (auto& [row, missing, align, endsSoon] : cases) {
        // Enough for every retry to stall as well. The loop plays 300 times 0.05, or 15 seconds,
        // which is longer than one stall of 10: by then the list has given up and the map still
        // tries.
        server.stalls = 100;
        Tap(3, row);
        for (int i = 0; i < 300; ++i) {
            PlayFor(0.05);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // so that the given clock doesn't outrun the network
        }
        EXPECT_EQ(!cards[3]->IsRunning(), endsSoon);
        cards[3]->Stop();
    }
}

}  // namespace
