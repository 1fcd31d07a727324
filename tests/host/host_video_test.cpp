/*
 * Plays films through HostVideo and writes down the callback names it reports, in order and with a
 * space after each. Comparing the whole text catches missing, repeated and misplaced callbacks
 * alike.
 */
#include "host/host_video.h"

#include <gtest/gtest.h>

#include "../engine/double_tap.h"

namespace {

class HostVideos : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }
    HostVideo* Show(const std::string& address) {
        // The function holds on to the fixture, so TearDown ends the world before the text goes
        // away.
        return HostVideo::Show(address, [this](const std::string& callback) { heard += callback + " "; });
    }
    std::string heard;
};

TEST_F(HostVideos, TellTheirBeginningAndTheirEndOnce) {
    Show("video/vom_hops.mp4");
    PlayFor(5);
    EXPECT_EQ(heard, "PlayFirstFrameCallback FinishPlayCallback ");
    EXPECT_FALSE(FindComponent<HostVideo>());
    heard.clear();
    Show("video/nothing.mp4");
    PlayFor(0.5);
    EXPECT_EQ(heard, "FinishPlayCallback ");
}

TEST_F(HostVideos, ADoubleTapCountsOnce) {
    auto* film = Show("video/vom_hops.mp4")->object;
    auto* controls = film->Find("Controls");
    PlayFor(3.5);
    ASSERT_FALSE(controls->IsActive());
    // If both taps counted, the second would hide the controls again. Likewise two counted taps on
    // the pause button would leave the film playing.
    TapTwice(*film->Find("Dark"));
    EXPECT_TRUE(controls->IsActive());
    TapTwice(*controls->Find("btnPause"));
    EXPECT_FALSE(film->GetBelow<MediaPlayer>()->IsPlaying());
}

TEST_F(HostVideos, GiveWayToTheNextOne) {
    Show("video/vom_hops.mp4");
    PlayFor(1);
    auto* next = Show("video/vom_hops.mp4");
    PlayFor(0.5);
    EXPECT_EQ(FindAll<HostVideo>().size(), 1u);
    next->ClickSkip();
    PlayFor(5);
    // The replaced film had reported its first frame but reports no end; the skip belongs to the
    // second one.
    EXPECT_EQ(heard, "PlayFirstFrameCallback PlayFirstFrameCallback SkinCallback ");
}

}  // namespace
