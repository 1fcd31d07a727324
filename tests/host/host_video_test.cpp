#include "host/host_video.h"

#include <gtest/gtest.h>

#include "../engine/play.h"

namespace {

class HostVideos : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }
    HostVideo* Show(const std::string& address) {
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

TEST_F(HostVideos, GiveWayToTheNextOne) {
    Show("video/vom_hops.mp4");
    PlayFor(1);
    auto* next = Show("video/vom_hops.mp4");
    PlayFor(0.5);
    EXPECT_EQ(FindAll<HostVideo>().size(), 1u);
    next->ClickSkip();
    PlayFor(5);
    EXPECT_EQ(heard, "PlayFirstFrameCallback PlayFirstFrameCallback SkinCallback ");
}

}  // namespace
