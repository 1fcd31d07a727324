/*
 * Checks the drumming game of the songs: how beats are read, whether falling things arrive on
 * time, and what hits, misses and missing files lead to. The game tests write a small beat file
 * for a made-up song, open the real scene with a real film and follow the clock of that film, not
 * their own. Drums tell their state by the name of their last animation.
 */
#include <gtest/gtest.h>

#include "../../shell/host_fixture.h"
#include "content/module_catalogues.h"
#include "courses/english/songs/song_controller.h"
#include "courses/english/songs/song_list_ui.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/physics/body.h"

namespace {

TEST(SongBeats, AreReadOrRefused) {
    // Times are minutes and seconds, so 1:05.5 becomes 65.5. Only the first line is read.
    auto beats = SongBeats::Read("{\"R\":\"0:12,0:13.5\",\"L\":\"1:05.5\"}\nmore lines don't count").ValueOr({});
    EXPECT_EQ(beats.right, (std::vector<double>{12, 13.5}));
    EXPECT_EQ(beats.left, std::vector<double>{65.5});
    // Both hands must be there with at least one beat, and each beat needs its minutes, a finite
    // number that is not negative and nothing behind it.
    for (auto* bad : {"", "[]", "{\"R\":\"0:12\"}", "{\"R\":\"0:12\",\"L\":\"\"}", "{\"R\":\"0:12\",\"L\":\"12\"}", "{\"R\":\"0:12\",\"L\":\"0:1x\"}",
                      "{\"R\":\"0:12\",\"L\":\"0:nan\"}", "{\"R\":\"0:12\",\"L\":\"0:-3\"}", "{\"R\":[12],\"L\":\"0:12\"}"})
        EXPECT_FALSE(SongBeats::Read(bad)) << bad;
}

class SongGame : public WithHost {
protected:
    void Play(const std::string& config) {
        Enter(AppType::English);
        Preferences::SetInt("UserDefaultKey_FirstSong", 1);
        SongListService::getInstance().SetList({{7, "A song"}});
        EnglishModuleResInfo pack;
        pack.LevelId = 7;
        pack.ResId = "7";
        SongResService::getInstance().UpdateList({pack});
        auto folder = SongResService::getInstance().GetItemPath(7);
        ASSERT_TRUE(MakeFolders(folder) && WriteFile(folder + "config.txt", config));
        // The scene takes its song and film from these, so they are set before it opens.
        SongSceneHelper::SongId = 7;
        SongSceneHelper::VideoPath = "video/vom_hops.mp4";
        Open("SongScene");
    }
    static double Now() { return FindComponent<VideoPlayer>()->GetTime(); }
    // Needs a running film: with a paused one the clock stands still and this would not end.
    static void PlayUntil(double second) {
        while (Now() < second) PlayFor(kStepSeconds);
    }
    static void Tap(const char* button) {
        Vec2 place = Camera::Main()->WorldToScreen(Find(button)->Position());
        for (auto what : {InputEvent::What::PointerDown, InputEvent::What::PointerUp}) Input::Feed({.what = what, .position = place});
        Step();
    }
    static std::string Plays(const char* figure) { return Find(figure)->Need<ArmatureView>()->LastAnimation(); }
};

TEST_F(SongGame, ThingsMeetTheirBeatAfterPausesAndLostFrames) {
    Play("{\"R\":\"0:01.5,0:03\",\"L\":\"0:01,0:02.5\"}");
    constexpr float kDrum = -2.28f;
    const std::vector<double> right{1.5, 3};
    int seen = 0;
    for (int i = 0; Now() < 3.1; ++i) {
        Settle();
        // Every fortieth frame lasts 0.2 s, as if frames had been lost. The places are checked
        // before drawing, where a child would see them.
        World::StepBeforeDrawing(i % 40 == 20 ? 0.2 : kStepSeconds);
        for (auto* thing : FindAll<Body>()) {
            Vec2 place = thing->object->Position();
            if (place.x < 0) continue;
            // Things fall one unit a second. One that is still a unit above the drum when the film
            // is at 0.5 has to belong to the beat at 1.5.
            double beat = Now() + double(place.y - kDrum);  // when it will reach the drum
            EXPECT_TRUE(std::any_of(right.begin(), right.end(), [&](double own) { return std::abs(own - beat) < 0.02; })) << beat << " at " << Now();
            ++seen;
        }
        World::StepAfterDrawing();
        if (i == 50) {
            FindComponent<VideoPlayer>()->Pause();
            PlayFor(0.7);
            FindComponent<VideoPlayer>()->Play();
        }
    }
    // Without this the test would also pass if nothing ever fell.
    EXPECT_GT(seen, 100);
}

TEST_F(SongGame, ThreeHitsInARowCrownBothDrumsUntilOneMisses) {
    Play("{\"R\":\"0:01.5\",\"L\":\"0:01,0:02\"}");
    for (auto [second, drum, button] : {std::tuple(1.0, "Drum_L", "Button_L"), {1.5, "Drum_R", "Button_R"}}) {
        PlayUntil(second);
        Tap(button);
        EXPECT_EQ(Plays(drum), "3");
    }
    // The third hit in a row changes both drums, the left one to "7" and the right one to "5",
    // though only the left was hit.
    PlayUntil(2);
    Tap("Button_L");
    EXPECT_EQ(Plays("Drum_L") + Plays("Drum_R"), "75");
    EXPECT_EQ(Plays("L_TX"), "8");
    // No beat of the right hand is near 2, so this tap is a miss.
    Tap("Button_R");
    EXPECT_EQ(Plays("Drum_R"), "2");
    PlayFor(1);
    EXPECT_EQ(Plays("Drum_L") + Plays("Drum_R"), "11");
}

TEST_F(SongGame, WithoutBeatsOrWithoutAVideoItLeadsBackToTheList) {
    Play("no beats");
    PlayFor(15);
    EXPECT_EQ(World::SceneName(), "SongListScene");
    SongSceneHelper::VideoPath = "video/nothing.mp4";
    Open("SongScene");
    PlayFor(0.5);
    EXPECT_EQ(World::SceneName(), "SongListScene");
    EXPECT_TRUE(Shows("未找到视频文件，点击后重新下载"));
}

}  // namespace
