/*
 * Opens the song, book and painting lists of the English course and checks which cards are ready,
 * where the pointing finger shows and what a child is told when something is missing. The tests
 * fill a list service and a pack service first and then open the scene, because the cards are
 * built from both. These services are singletons whose contents would pass from one test to the
 * next, so SetUp empties those for songs and paintings. Taps go straight to a card's component.
 */
#include <gtest/gtest.h>

#include "../../shell/host_fixture.h"
#include "content/module_catalogues.h"
#include "courses/books/english/english_books.h"
#include "courses/english/cards/english_paint_list_ui.h"
#include "courses/english/songs/song_list_ui.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/run/story_step.h"

namespace {

// Without a network: what the device knows is all there is.
class CardLists : public WithHost {
protected:
    void SetUp() override {
        WithHost::SetUp();
        Enter(AppType::English);
        // The result is dropped because the folders needn't exist yet.
        for (auto* folder : {"Song", "Paint"}) (void)DeleteTree(Folders::Persistent() + "/english/" + folder);
        SongResService::DestoryInstance();
        EnglishPaintResService::DestoryInstance();
        SongListService::getInstance().SetList({});
    }
    // Text fields follow from the number: 7 gives the ResId "7" and a file called 7.zip.
    static EnglishModuleResInfo NewPack(int id) {
        EnglishModuleResInfo pack;
        pack.LevelId = id;
        pack.ResId = std::to_string(id);
        pack.LevelFile = "http://packs/" + pack.ResId + ".zip";
        pack.Version = "1.0";
        return pack;
    }
    // Makes one pack look fully installed: the record says downloaded and unzipped, and
    // LocalVersion equals Version, so no newer one seems to be waiting. The folder must come
    // before the file, since some callers put theirs inside resource_android. A failed assertion
    // leaves only this helper, not the test that called it.
    template <class Packs> static void PutOnDevice(int id, const std::string& file) {
        auto& packs = Packs::getInstance();
        packs.UpdateList({NewPack(id)});
        auto record = packs.GetResInfo(id);
        record->DownloadStatus = DownloadStatus::DownloadComplete;
        record->IsUnZiped = true;
        record->LocalVersion = record->Version;
        ASSERT_TRUE(MakeFolders(packs.GetItemPath(id) + "resource_android") && WriteFile(packs.GetItemPath(id) + file, "…"));
    }
    // Waits for the cards, which come once the servers have turned out to be unreachable.
    static void OpenList(const char* scene) {
        Open(scene);
        // At most 100 * 0.1 = 10 seconds.
        for (int i = 0; i < 100 && !Find("Item0"); ++i) PlayFor(0.1);
        ASSERT_TRUE(Find("Item0"));
    }
    // The card must exist, as nothing checks what Find returns; OpenList vouches for Item0 alone.
    static PackCard& Card(const char* name) { return *Find(name)->Need<PackCard>(); }
};

TEST_F(CardLists, TheFirstSongAnswersOnTheFirstVisitWhateverItsNumber) {
    // Song 7 heads the list and is the only one with a pack. Item1 must therefore be waiting,
    // which also shows that it isn't the second entry of 7.
    SongListService::getInstance().SetList({{7, "Seven"}, {1, "One"}, {7, "Seven again"}});
    PutOnDevice<SongResService>(7, "song.mp4");
    OpenList("SongListScene");
    EXPECT_EQ(Card("Item0").GetState(), PackCard::State::Ready);
    EXPECT_EQ(Card("Item1").GetState(), PackCard::State::Waiting);
    Card("Item0").ClickItem();  // before the voice has said what to do
    PlayFor(6);
    // On a first visit a tap on another card leaves the finger where it is; a tap on the first
    // card removes it, opens song 7 and stores that the visit is over.
    Card("Item1").ClickItem();
    EXPECT_TRUE(Find("Guidefinger(Clone)"));
    Card("Item0").ClickItem();
    EXPECT_FALSE(Find("Guidefinger(Clone)"));
    PlayFor(0.2);
    EXPECT_EQ(SongSceneHelper::SongId, 7);
    EXPECT_EQ(Preferences::GetInt("UserDefaultKey_FirstSongList"), 1);
}

TEST_F(CardLists, BooksHaveNoFingerOnceAChildHasSeenIt) {
    Preferences::SetInt("isTalkBook", 2);
    EnglishBookListService::getInstance().SetList({{"One", "", 1}});
    PutOnDevice<EnglishBookResService>(1, "resource_android/levelresources");
    OpenList("EnglishBookListScene");
    PlayFor(0.2);
    EXPECT_FALSE(Find("Guidefinger(Clone)"));
}

// A child who has read a lesson's book aloud before the first visit is shown at the next one where to hear the recording.
TEST_F(CardLists, BooksPointAtOneThingAtATime) {
    Preferences::SetInt("finishWord1", 1);
    EnglishBookListService::getInstance().SetList({{"One", "", 1}});
    PutOnDevice<EnglishBookResService>(1, "resource_android/levelresources");
    // With 0 stored the finger points at a book and the one on btnWorks is hidden; with 2 it is
    // the other way round.
    for (int visited : {0, 2}) {
        Preferences::SetInt("isTalkBook", visited);
        OpenList("EnglishBookListScene");
        PlayFor(0.2);
        EXPECT_EQ(Find("Guidefinger(Clone)") != nullptr, visited == 0);
        EXPECT_EQ(Find("btnWorks/Finger")->IsActive(), visited == 2);
    }
}

// Three things can be missing here, one after the other: the whole list, the pack of a song, and
// the film of a pack that counts as installed.
TEST_F(CardLists, TellWhatTheyLackAndLeadBack) {
    Open("SongListScene");
    PlayFor(3);
    EXPECT_TRUE(Shows("获取儿歌信息失败"));
    GameManager::Instance()->HideMsg();

    // Marks the first visit as done, since otherwise a tap on Item1 would only leave the finger on
    // Item0.
    Preferences::SetInt("UserDefaultKey_FirstSongList", 1);
    SongListService::getInstance().SetList({{7, "Seven"}, {8, "No pack"}});
    PutOnDevice<SongResService>(7, "song.mp4");
    OpenList("SongListScene");
    Card("Item1").ClickItem();
    EXPECT_TRUE(Shows("未获取到资源信息"));
    PlayStoryStep("tap btnConfirm");
    EXPECT_TRUE(Shows("正在获取儿歌资源信息"));
    PlayFor(3);
    // The record still says that the download is complete, so only the tap finds out that the film
    // is gone and puts the card back to waiting.
    ASSERT_TRUE(DeleteTree(SongResService::getInstance().GetItemPath(7) + "song.mp4"));
    Card("Item0").ClickItem();
    PlayFor(0.2);
    EXPECT_TRUE(Shows("未找到视频文件，点击后重新下载"));
    EXPECT_EQ(Card("Item0").GetState(), PackCard::State::Waiting);
}

TEST_F(CardLists, PicturesStandByTheirGroupAndTheLastRowCanBeReached) {
    Preferences::SetInt("UserDefaultKey_FirstPaintListUI", 1);
    Preferences::SetInt("kUserDefault_CurCategory", 99);  // a category that no longer exists
    PaintCategoryService::getInstance().SetList({{"Animals", "", "", "", 3}, {"Food", "", "", "", 4}});
    // Group 3 gets seven pictures and group 4 one, while "nowhere" belongs to 12, which no
    // category has. The unknown stored category 99 must fall back to the first, so seven cards are
    // expected, Item0 to Item6.
    std::vector<EnglishPaintInfo> paintings{{"apple", 4, "", 50}, {"nowhere", 12, "", 51}};
    for (int i = 1; i <= 7; ++i) paintings.push_back({"animal", 3, "", i});
    PaintListService::getInstance().SetList(paintings);
    PutOnDevice<EnglishPaintResService>(2, "resource_android/levelresources");
    OpenList("EnglishPaintListScene");
    auto* last = Find("Item6");
    ASSERT_TRUE(last && !Find("Item7"));
    // Seven cards in rows of three need three rows, so the content is 3 * 285 = 855 high; with two
    // rows the last card would be out of reach.
    EXPECT_EQ(last->Parent()->Size(), Vec2(700, 3 * 285));
    EXPECT_EQ(Card("Item1").GetState(), PackCard::State::Ready);
    // Group 4 holds just the picture 50, so no second card may remain from the group before.
    FindComponent<EnglishPaintListUI>()->ActionClickMenu(4);
    PlayFor(0.1);
    EXPECT_EQ(Card("Item0").ItemId, 50);
    EXPECT_FALSE(Find("Item1"));
}

}  // namespace
