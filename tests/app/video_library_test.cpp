#include "../engine/double_tap.h"
#include "../shell/host_fixture.h"

#include <filesystem>

#include "courses/films/player_video_ctl.h"
#include "base/app_const.h"
#include "base/message_keys.h"
#include "base/path_helper.h"
#include "content/cache_times.h"
#include "engine/io/files.h"
#include "standin/standin.h"
#include "standin/tables.h"
#include "ui/messenger.h"

namespace {

class VideoLibrary : public WithHost {
protected:
    void SetUp() override {
        LoadAppConstants();
        // Both categories hold the same two films in opposite order, so the film that follows
        // tells which list is in use.
        ASSERT_TRUE(WriteFile(VideoTable(), "category_id\tname\timage\tvideo\n"
                                            "1\t出发吧\topening.jpg\topening.mp4\n1\t沃姆跳跳\tvom_hops.jpg\tvom_hops.mp4\n"
                                            "2\t沃姆去散步\tvom_hops.jpg\tvom_hops.mp4\n2\t小岛来了\tislands.jpg\topening.mp4\n"));
        standin::UseTable("literacy/videos", VideoTable());
        Standin::Start();
        WithHost::SetUp();
        PathHelper::InitPath(CourseOf(AppType::Chinese));
        // Tabs kept by an earlier run would hide whether they are fetched.
        std::filesystem::remove(CategoryFile());
    }
    void TearDown() override {
        WithHost::TearDown();
        Standin::BehaveWell();
        Standin::Stop();
        standin::UseTable("literacy/videos", "");
        std::filesystem::remove(CategoryFile());
        std::filesystem::remove(VideoTable());
    }
    static std::string VideoTable() { return ::testing::TempDir() + "videos.tsv"; }
    static std::string CategoryFile() { return PathHelper::GetConfigPath(CourseOf(AppType::Chinese)) + "VideoClassList.txt"; }
    Value Call(HostTarget, std::string_view, const std::vector<std::string>&) override { return std::string("VomChinese"); }

    PlayerVideoCtl* OpenLibrary() {
        Open("PlayerVideoScene");
        PlayFor(1);
        return FindComponent<PlayerVideoCtl>();
    }
    // Gives the file name of the current film, with "paused " before it when it isn't playing. A
    // path without a slash is returned whole, since npos + 1 is 0.
    static std::string Playing(PlayerVideoCtl* library) {
        auto& path = library->videoPlayer->path;
        return (library->videoPlayer->IsPlaying() ? "" : "paused ") + path.substr(path.rfind('/') + 1);
    }
};

TEST_F(VideoLibrary, PlaysItsVideosInTurnAndAnotherTabLeavesThemOn) {
    auto* library = OpenLibrary();
    EXPECT_EQ(Playing(library), "opening.mp4");
    // With the second that OpenLibrary waits, this makes eight, one more than the first film
    // lasts.
    PlayFor(7);
    EXPECT_EQ(Playing(library), "vom_hops.mp4");
    library->ActionChoose(1);
    PlayFor(1);
    EXPECT_TRUE(Shows("小岛来了"));
    EXPECT_EQ(Playing(library), "vom_hops.mp4");
    // The film was second in its list, so a third would be due, but the new list has only two.
    PlayFor(4);
    EXPECT_EQ(Playing(library), "vom_hops.mp4") << "past the end of the new list: its first one";
    // There is no such video, so nothing may change. The next call picks the second of the new
    // list.
    library->RActionChoose(7);
    library->RActionChoose(1);
    PlayFor(0.5);
    EXPECT_EQ(Playing(library), "opening.mp4");
    // The table has no films for this tab. The list is empty, yet the film goes on.
    library->ActionChoose(2);
    PlayFor(0.5);
    EXPECT_TRUE(library->EmptyText->IsActive());
    EXPECT_EQ(Playing(library), "opening.mp4");
}

// As when a server hangs up after the first picture of each.
TEST_F(VideoLibrary, StopsWhenAllItsVideosBreakOff) {
    auto* library = OpenLibrary();
    for (auto* expected : {"vom_hops.mp4", "paused vom_hops.mp4"}) {
        // The first picture must not count as success. Otherwise two broken films would follow
        // each other for ever, instead of stopping after each has failed once.
        for (auto event : {MediaEvent::FirstFrameReady, MediaEvent::Error}) library->videoPlayer->events(library->videoPlayer, event, 0);
        EXPECT_EQ(Playing(library), expected);
    }
}

TEST_F(VideoLibrary, PlaysWhenAskedAgainAfterAllItsVideosHaveFailed) {
    for (auto* film : {"videos/opening.mp4", "videos/vom_hops.mp4"}) Standin::Misbehave(film, "error");
    auto* library = OpenLibrary();
    EXPECT_EQ(Playing(library), "paused vom_hops.mp4");
    Standin::BehaveWell();
    library->PlayPauseVideo();
    // The film that had stopped plays again for its four seconds, and the next one follows.
    PlayFor(5);
    EXPECT_EQ(Playing(library), "opening.mp4") << "the one after it";
}

// There is always another film, so waiting for the last one would never let the parents' limit take effect.
TEST_F(VideoLibrary, ARestInterruptsNoFilmAndBeginsBeforeTheNext) {
    Preferences::SetInt(UserDefaultKey::TimeLimit, 30);
    GameManager::Instance();
    OpenLibrary();
    // One minute more than the limit of 30.
    Time::SetWall(Time::Wall() + 31 * 60);
    // Five seconds in, the first film is still on. After three more it has ended, and the rest
    // begins in place of the second.
    PlayFor(4);
    EXPECT_EQ(ActiveSceneName(), "PlayerVideoScene");
    PlayFor(3);
    EXPECT_EQ(ActiveSceneName(), "RestScene");
}

TEST_F(VideoLibrary, ADoubleTapInFullScreenCountsOnce) {
    auto* library = OpenLibrary();
    library->SettingScreen();
    // If both taps counted, the film would be playing again.
    TapTwice(*Find("btnPlay"));
    EXPECT_EQ(Playing(library), "paused opening.mp4");
    // The first tap leaves full screen. A second one that counted would leave the library.
    TapTwice(*library->backObj);
    PlayFor(3);
    EXPECT_EQ(ActiveSceneName(), "PlayerVideoScene");
    EXPECT_TRUE(library->ScreenBtn->IsActive());
}

TEST_F(VideoLibrary, OnlyTheTabThatWasChosenLastShowsItsVideos) {
    auto* library = OpenLibrary();
    Standin::Misbehave("v1/video/list", "delay 1");
    library->ActionChoose(1);
    // Lets the request go out while the delay applies. Its answer then comes after the other tab
    // was chosen and has to be ignored.
    PlayFor(0.2);
    Standin::BehaveWell();
    library->ActionChoose(0);
    PlayFor(3);
    EXPECT_TRUE(Shows("出发吧"));
    EXPECT_FALSE(Shows("小岛来了"));
}

TEST_F(VideoLibrary, TabsAreFetchedAgainOnlyWhenTheServerHasNewerOnes) {
    OpenLibrary();
    ASSERT_TRUE(std::filesystem::exists(CategoryFile()));
    // From here on tabs can't be fetched, so those that appear come from the file.
    Standin::Misbehave("v1/video/category", "error");
    OpenLibrary();
    EXPECT_TRUE(Shows("小故事"));
    // A local stamp of 0 makes the stored tabs out of date. The library asks, fails, and falls
    // back on them.
    CacheTimeService::Of(AppType::Chinese).SetLocal(Stamp::VideoCategory, 0);
    OpenLibrary();
    EXPECT_TRUE(Shows("小故事")) << "old ones are better than none";
    std::filesystem::remove(CategoryFile());
    EXPECT_TRUE(OpenLibrary()->EmptyText->IsActive());
}

TEST_F(VideoLibrary, IsStoppedFromOutsideAndSearched) {
    auto* library = OpenLibrary();
    Messenger::Broadcast(MsgConst::PauseVideo);
    EXPECT_EQ(Playing(library), "paused opening.mp4");
    library->_videoSeekSlider->SetValue(0.5f);
    PlayFor(0.5);
    // Half of 7,000 milliseconds. The film is still paused, so the wait adds nothing.
    EXPECT_NEAR(library->videoPlayer->CurrentTime(), 3500, 100);
    Messenger::Broadcast(MsgConst::ResetVideo);
    PlayFor(1);
    EXPECT_NEAR(library->videoPlayer->CurrentTime(), 4500, 150) << "showing the time doesn't seek";
    EXPECT_EQ(PlayerVideoCtl::TimeText(75000), "01:15");
    // While the bar is held, the controls stay for longer than the six seconds or so after which
    // they otherwise disappear.
    library->OnVideoSliderBegin();
    PlayFor(8);
    EXPECT_TRUE(library->videoControlImg->IsActive()) << "a finger holds the bar";
    library->OnVideoSliderEnd();
    PlayFor(6.1);
    EXPECT_FALSE(library->videoControlImg->IsActive());
}

}  // namespace
