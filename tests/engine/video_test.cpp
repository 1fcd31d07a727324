/*
 * Plays short films in game time and checks the events, the pictures and the clock of the players.
 * Pass runs the steps of the game, and a player from NewPlayer writes the names of its events into
 * told, so a test compares one string with the order it expects. Other tests feed broken files and
 * servers to the player, count frames in a loop, and film a scene to play it back.
 */
#include <gtest/gtest.h>
#include <malloc.h>

#include <filesystem>

#include "../content/pack_server.h"
#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/film_maker.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"
#include "engine/video/video_player.h"
#include "rude_server.h"

namespace {

constexpr const char* kClip = "video/vom_hops.mp4";  // 4 seconds, 24 frames a second

// Rounds, so that a product a hair below a whole number doesn't lose a step: 3.8 seconds are 228
// steps.
void Pass(double seconds) {
    for (int i = 0; i < int(std::lround(seconds * 60)); ++i) PlayStep(kStepSeconds, false);
}

class Video : public testing::Test {
protected:
    void TearDown() override { World::Shutdown(); }

    MediaPlayer* NewPlayer() {
        auto* player = NewObject("Player")->Add<MediaPlayer>();
        // The handler writes into the fixture, so the world has to be shut down while told still
        // exists; TearDown runs before the fixture is destroyed.
        player->events.Add([this](MediaPlayer*, MediaEvent event, int) {
            for (auto& item : kEnumItems<MediaEvent>)
                if (item.value == int64_t(event)) told += std::string(item.name) + " ";
        });
        return player;
    }
    std::string told;
};

TEST_F(Video, TellsWhatHappensFromOpeningToTheEndInGivenTime) {
    auto* player = NewPlayer();
    player->Open(kClip);
    Pass(0.1);
    EXPECT_EQ(told, "MetaDataReady ReadyToPlay Started FirstFrameReady ");
    EXPECT_EQ(player->Duration(), 4000);
    // Now 3.9 of the 4 seconds have passed, and the 0.3 further down lead beyond the end.
    Pass(3.8);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_NEAR(player->CurrentTime(), 3900, 50);
    told.clear();
    Pass(0.3);
    EXPECT_FALSE(player->IsPlaying());
    player->Close();
    EXPECT_EQ(told, "FinishedPlaying Closing ");
}

TEST_F(Video, ASeekShowsTheFrameThereEvenWhilePaused) {
    auto* player = NewPlayer();
    player->Open(kClip, false);
    Pass(0.1);
    auto sunHeight = [&] {  // it rises by 20 pixels a second
        // Rows count from the bottom, so the scan starts in the top row and goes down column 540
        // to the first strongly red pixel, or to 0 if there is none. Three seconds at 20 pixels
        // make the 60 expected below.
        int y = player->Picture()->Height() - 1;
        while (y > 0 && player->Picture()->Pixel(540, y).r < 0.9f) --y;
        return y;
    };
    int atStart = sunHeight();
    player->Seek(3000);
    Pass(0.1);
    EXPECT_NEAR(sunHeight(), atStart + 60, 2);
    EXPECT_EQ(player->CurrentTime(), 3000);
    EXPECT_FALSE(player->IsPlaying());
    player->Rewind();
    Pass(0.1);
    EXPECT_EQ(sunHeight(), atStart);
}

TEST_F(Video, WhatIsNoVideoRaisesTheErrorEvent) {
    for (auto* path : {"/no/such/file.mp4", "../voices.txt", "../sounds/tap.ogg"}) {
        told.clear();
        NewPlayer()->Open(path);
        Pass(0.1);
        EXPECT_EQ(told, "Error ") << path;
    }
}

TEST_F(Video, AServerThatSendsSomethingElseThanItSaysIsGivenUp) {
    // The length is right, but 99 times x is no gzip stream, so the body can't be unpacked.
    RudeServer server("HTTP/1.1 200 OK\r\nContent-Type: video/mp4\r\nContent-Encoding: gzip\r\nContent-Length: 99\r\n\r\n" + std::string(99, 'x'));
    NewPlayer()->Open(server.url);
    Pass(0.1);
    EXPECT_EQ(told, "Error ");
}

TEST_F(Video, WithSoundThatCannotBeDecodedItPlaysSilently) {
    auto bytes = *ReadFile(Folders::Packaged() + "/" + kClip);
    // If "esds" isn't there, the second search starts at npos and finds nothing either, so the
    // assertion below catches both cases.
    auto settings = bytes.find("\x05\x80\x80\x80", bytes.find("esds"));  // of the sound's decoder
    ASSERT_NE(settings, bytes.npos);
    // Two bytes replace two, so the file keeps its length and the offsets inside it still hold.
    bytes.replace(settings + 5, 2, "\xff\xff");
    auto path = testing::TempDir() + "bad-sound.mp4";
    ASSERT_TRUE(WriteFile(path, bytes));
    auto* player = NewPlayer();
    player->Open(path);
    Pass(0.1);
    player->Seek(3900);
    Pass(0.3);
    EXPECT_TRUE(told.ends_with("FinishedPlaying ")) << told;
}

TEST_F(Video, TheFramePlayerCountsFramesAndLoops) {
    auto* player = NewObject("Video")->Add<VideoPlayer>();
    int ends = 0;
    player->reachedEnd.Add([&](VideoPlayer*) { ++ends; });
    player->url = kClip;
    player->SetLoop(true);
    player->Play();
    Pass(0.1);
    EXPECT_EQ(player->FrameCount(), 96);
    // Frame 72 is second 3 at 24 frames a second. Two more seconds pass the end at 4 once and come
    // to second 1 of the next round.
    player->SetFrame(72);
    EXPECT_EQ(player->GetFrame(), 72);
    Pass(2);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_NEAR(player->GetTime(), 1, 0.1);
    player->Stop();
    EXPECT_EQ(player->GetTime(), 0);
}

TEST_F(Video, ACutFileIsAnErrorAndACutDownloadGoesOn) {
    auto film = ReadFile(Folders::Packaged() + "/" + kClip).ValueOr("");
    auto cut = testing::TempDir() + "cut.mp4";
    ASSERT_TRUE(WriteFile(cut, film.substr(0, film.size() / 2)));
    PackServer server;
    // Both sources break off in the middle of the film. The file has no more to give, but the
    // server can be asked again, which the count of requests below shows.
    for (auto& [address, end] : {std::pair(cut, "Error "), {server.AddFile("film.mp4", film), "FinishedPlaying "}}) {
        server.cutAfter = int64_t(film.size() / 2);
        NewPlayer()->Open(address);
        Pass(6);
        EXPECT_TRUE(told.ends_with(end)) << told;
        told.clear();
    }
    EXPECT_GT(server.requests, 1);
}

// A second of red, then one of some blue.
TEST_F(Video, ASceneCanBeFilmed) {
    std::string folder = testing::TempDir() + "film/", film = testing::TempDir() + "filmed.mp4";
    std::filesystem::create_directories(folder);
    ASSERT_TRUE(WriteFile(folder + "film.xml", R"(<Scene>
        <Object name="Camera" tag="MainCamera"><Camera background="#FF0000"/></Object>
        <Object name="Director"><FilmScene seconds="2"/><Turn/></Object></Scene>)"));
    // The blue lies between 0.875 and 1, above the 0.8 asked for below. As it is random, the two
    // films can match only if the random numbers repeat.
    ASSERT_TRUE(WriteFile(folder + "turn.lua", R"(local Turn = class("Turn", Component)
        function Turn:OnStart()
            self:Start(function() wait(1) Find("Camera"):GetComponent(Camera).background = Color(0, 0, 1 - math.random() / 8) end)
        end)"));
    mallopt(M_PERTURB, 85);  // the encoder reads memory that it never wrote, so that the same pictures could give different bytes
    MakeFilm(folder, film);
    // Read before the second call, which writes to the same path.
    auto first = *ReadFile(film);
    MakeFilm(folder, film);
    // Zero ends the filling of memory blocks with a fixed pattern, which has to cover both calls
    // of MakeFilm.
    mallopt(M_PERTURB, 0);
    EXPECT_TRUE(*ReadFile(film) == first) << "made again, it is another film";

    auto* player = NewPlayer();
    player->Open(film, false);
    Pass(0.1);
    EXPECT_NEAR(player->Duration(), 2000, 50);
    // Both times lie in the middle of their second, far from the change of color at 1000.
    for (float time : {500.f, 1500.f}) {
        player->Seek(time);
        Pass(0.1);
        auto color = player->Picture()->Pixel(100, 100);
        EXPECT_GT(time < 1000 ? color.r - color.b : color.b - color.r, 0.8f) << time;
    }
}

}  // namespace
