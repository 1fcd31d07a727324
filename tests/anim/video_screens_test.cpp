/*
 * Opens three kinds of video screen from their prefabs and checks how they start, end and cope
 * with a missing file. The loading hooks and the close action all write into one string, so a
 * single comparison shows both which of them ran and in what order. Whether a screen has closed is
 * read from a reference that turns false when the object is destroyed.
 */
#include <gtest/gtest.h>

#include "../engine/play.h"
#include "anim/video_screens.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"

namespace {

class VideoScreens : public testing::Test {
protected:
    void SetUp() override {
        // The hooks are static and the new ones capture this fixture, so the old ones are kept to
        // be put back before it dies.
        show = std::exchange(VideoLoading::show, [this](const std::string&) { heard += "wait "; });
        hide = std::exchange(VideoLoading::hide, [this] { heard += "go "; });
        canvas->Add<Canvas>();
    }
    void TearDown() override {
        // The world goes first, while the hooks and the string they write to still exist. The
        // stored path is deleted so that the next test plays the usual opening.
        World::Shutdown();
        VideoLoading::show = show;
        VideoLoading::hide = hide;
        Preferences::Delete(UserDefaultKey::OpenVideo);
    }
    template <class T> T* Open(const char* path) {
        screen = Spawn(path, canvas);
        auto* behaviour = screen->Get<T>();
        // Decided at compile time, so a behaviour without a close action can be opened by the same
        // helper. It is set before the first frame, in time for a video that fails at once.
        if constexpr (requires { behaviour->videoCloseAction; }) behaviour->videoCloseAction = [this] { heard += "closed"; };
        return behaviour;
    }
    std::function<void(const std::string&)> show;
    Action hide;
    std::string heard;
    SceneObject* canvas = NewObject("Canvas");
    Ref<SceneObject> screen;
};

TEST_F(VideoScreens, TheOpeningPlaysToItsEndAndCloses) {
    Open<OpenVideoBehaviour>("Prefabs/Login/OpenVideo");
    PlayFor(5);
    EXPECT_EQ(heard, "wait go ");
    EXPECT_TRUE(screen);
    // The opening is still on after 5 s and has ended by 9 s.
    PlayFor(4);
    EXPECT_EQ(heard, "wait go closed");
    EXPECT_FALSE(screen);
}

TEST_F(VideoScreens, AVideoThatCannotBePlayedLetsPeopleGoOn) {
    Preferences::SetText(UserDefaultKey::OpenVideo, "video/nothing.mp4");
    Open<OpenVideoBehaviour>("Prefabs/Login/OpenVideo");
    PlayFor(1);
    // The screen closes before the loading sign is hidden. "closed" is written without a space,
    // hence the run-together text.
    EXPECT_EQ(heard, "wait closedgo ");
    EXPECT_FALSE(screen);

    heard.clear();
    // The path is set after spawning but before time runs, so the screen must not read it any
    // earlier. It never shows the loading sign, so there is no "wait".
    Open<SingleVideoBehaviour>("Prefabs/Video/SingleVideo")->videoPath = "video/nothing.mp4";
    PlayFor(1);
    EXPECT_EQ(heard, "go closed");
    EXPECT_FALSE(screen);
}

TEST_F(VideoScreens, ATapPlaysAndStops) {
    auto* video = Open<VideoControl>("Prefabs/Video/VideoControl");
    PlayFor(1);
    EXPECT_FALSE(video->mediaPlayer->IsPlaying()) << "it shows its first picture";
    EXPECT_LT(video->mediaPlayer->CurrentTime(), 100);
    video->button->Click();
    PlayFor(8);
    EXPECT_TRUE(video->IsFinish);
    // A click on a finished video starts it over; one second later its position is still below
    // 2000.
    video->button->Click();
    PlayFor(1);
    EXPECT_TRUE(video->mediaPlayer->IsPlaying());
    EXPECT_LT(video->mediaPlayer->CurrentTime(), 2000) << "from the start";
}

}  // namespace
