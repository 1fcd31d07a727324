/*
 * Plays math scenes the way a child would and checks what the game made of each touch. A test
 * hands Play a story whose lines run in order: start a scene, wait for an object, let time pass,
 * tap or drag. It then looks at the scene's objects, at the stored progress and coins, or at
 * LevelSceneHelper::dicWrong, where mistakes are collected. That collection is static and outlives
 * a scene, so tests clear it around the touches they judge. The pauses in the stories matter too,
 * as several tests are about touches that come early, late or twice.
 */
#include "../with_packs.h"
#include "courses/level/level_scene_helper.h"
#include "courses/math/level/math_level_over_behaviour.h"
#include "courses/math/level/math_level_tips.h"
#include "courses/math/map/math_level_list_ui.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "progress/stores/math_study_progress_service.h"

namespace {

class MathGames : public WithPacks {};

// A rabbit and a frog are missing. A child may begin with either.
TEST_F(MathGames, TakeRightAnswersInAnyOrder) {
    Play("math 10 scene_4\nwait Choice2\npass 1 s");
    // Cleared only once the choices are there, so an entry found below can come from nothing but
    // the tap.
    LevelSceneHelper::dicWrong.clear();
    auto pictureOn = [](const char* choice) { return Find(choice)->Need("Picture")->Child(0)->Need<Image>()->sprite->name; };
    // The frog may sit in either choice, so the sprite's name decides which one is tapped.
    Play(pictureOn("Choice1") == "frog" ? "tap Choice1" : "tap Choice2");
    EXPECT_TRUE(LevelSceneHelper::dicWrong.empty());
}

TEST_F(MathGames, DontAskAgainAfterEachPiece) {
    Play("math 3 scene_2\nwait Piece3\npass 6 s\ndrag Piece1 Goal1\npass 1.5 s");
    // The static_cast checks nothing: it relies on levelTips holding a MathLevelTips while a math
    // scene runs.
    EXPECT_FALSE(static_cast<MathLevelTips*>(LevelSceneHelper::levelTips.Get())->IsSpeaking());
}

TEST_F(MathGames, KeepWhatIsInItsBasket) {
    Play("math 8 scene_2\nwait Thing1_0\npass 2 s\ndrag Thing1_0 Basket1\npass 1 s");
    // A copy of the resting place, so it keeps its value if the thing is moved afterwards.
    auto place = Find("Thing1_0")->Position();
    LevelSceneHelper::dicWrong.clear();
    // The drag to Basket2 is a mistake while the thing is still loose, as
    // CountWrongChoicesInAllKindsOfThem shows. Once the thing lies in its basket, the same drag
    // must neither move it nor count.
    Play("tap Thing1_0\npass 1 s\ndrag Thing1_0 Basket2\npass 1 s");
    EXPECT_NEAR(Distance(Find("Thing1_0")->Position(), place), 0, 1);
    EXPECT_TRUE(LevelSceneHelper::dicWrong.empty());
}

// Tapping the last one is enough.
TEST_F(MathGames, HaveAllThingsInEachRound) {
    // There is no EXPECT, as the story itself is the check. Piece3 has to go before it is waited
    // for again, or the piece of the first round would satisfy the last wait.
    Play("math 3 scene_2\nwait Piece3\npass 2 s\ndrag Piece1 Goal1\ndrag Piece2 Goal2\npass 1 s\ntap Piece3\nwait gone Piece3\nwait Piece3");
}

// Small children touch what they count or compare, and touch again what they have found.
TEST_F(MathGames, CountOnlyWrongChoicesAsMistakes) {
    for (auto story : {"math 1 scene_1\nwait Thing3\npass 2 s\ntap Thing2\npass 1 s\ntap Thing2",
                       "math 20 scene_1\nwait #3\npass 2 s\ntap Thing1\npass 1 s\ntap Thing2",
                       "math 2 scene_4\nwait Thing3\npass 2 s\ntap Thing1\npass 1 s\ntap Thing1",
                       "math 4 scene_1\nwait Thing3\npass 2 s\ntap Model",
                       "math 7 scene_1\nwait Piece\npass 2 s\ntap Spot3",
                       "math 10 scene_1\nwait Choice2\npass 2 s\ntap Link1\npass 1 s\ntap Link6",
                       "math 4 scene_3\nwait Piece3\npass 2 s\ndrag Piece1 Goal1\npass 1 s\ndrag Piece2 Goal2\npass 1 s\ntap Goal1",
                       "math 8 scene_1\nwait Thing2_1\npass 2 s\ndrag Thing1_0 Basket1\npass 1 s\ndrag Thing1_1 Basket1\npass 1 s\n"
                       "drag Thing2_0 Basket2\npass 1 s\ntap Basket1"}) {
        Play(story);
        Play("pass 1 s");
        EXPECT_TRUE(LevelSceneHelper::dicWrong.empty()) << story;
        // EXPECT_TRUE lets the loop go on after a failure, so without this one story's mistake
        // would be blamed on those that follow.
        LevelSceneHelper::dicWrong.clear();
    }
}

// The counterpart of the test above, partly in the same scenes. In "2 scene_4" a first tap on
// Thing1 is fine and one on Thing2 is a mistake; in "7 scene_1" touching a spot is fine, but
// dropping the piece on Spot2 is not.
TEST_F(MathGames, CountWrongChoicesInAllKindsOfThem) {
    for (auto story : {"math 1 scene_3\nwait Thing3\npass 2 s\ntap Thing2", "math 2 scene_4\nwait Thing3\npass 2 s\ntap Thing2",
                       "math 7 scene_1\nwait Piece\npass 2 s\ndrag Piece Spot2", "math 8 scene_2\nwait Thing1_0\npass 2 s\ndrag Thing1_0 Basket2",
                       "math 4 scene_3\nwait Piece3\npass 2 s\ndrag Piece1 Goal1\npass 1 s\ndrag Piece2 Goal1"}) {
        Play(story);
        Play("pass 1 s");
        EXPECT_EQ(LevelSceneHelper::dicWrong.size(), 1u) << story;
        LevelSceneHelper::dicWrong.clear();
    }
}

TEST_F(MathGames, DontMindAFingerThatSlips) {
    Play("math 7 scene_1\nwait Piece\npass 2 s");
    LevelSceneHelper::dicWrong.clear();
    // Both ends are offsets from the piece itself, so the finger travels only 55 - 20 = 35 along
    // y, too little to count as an answer.
    Drag(*Find("Piece"), {0, 20}, *Find("Piece"), {0, 55});
    PlayFor(1);
    EXPECT_TRUE(LevelSceneHelper::dicWrong.empty());
}

// Three bears have climbed the stairs, and one is touched while they are praised. The smallest turtle still waits below.
TEST_F(MathGames, DontTakeTouchesOfOneRoundForTheNext) {
    // The first round has only three things, so Thing4 tells that the next one has begun. A touch
    // carried over from the praise would have moved the new Thing1 away from y = 0.
    Play("math 2 scene_4\nwait Thing3\npass 2 s\ntap Thing1\npass 1 s\ntap Thing2\npass 1 s\ntap Thing3\npass 1 s\ntap Thing1\nwait Thing4\npass 2 s");
    EXPECT_NEAR(Find("Thing1")->LocalPosition().y, 0, 1);
}

TEST_F(MathGames, ShowTheThingsOfEachRoundAtFullSize) {
    Play("math 4 scene_3\nwait Piece3\npass 2 s\ndrag Piece1 Goal1\ndrag Piece2 Goal2\ndrag Piece3 Goal3\nwait gone Piece3\nwait Piece3\npass 1 s");
    EXPECT_NEAR(Find("Piece3")->LocalScale().x, 1, 0.01);
}

// In the scenes with the most things, too.
TEST_F(MathGames, KeepTheirThingsOnTheBoard) {
    constexpr float kRim = 14, kBlank = 0.08f;  // the board's lower rim, and the empty part of a picture on each side
    for (auto scene : {"2 scene_4", "9 scene_3", "11 scene_1", "11 scene_3", "23 scene_2", "24 scene_2"}) {
        Play(fmt::format("math {}\npass 5 s", scene));
        Rect board = Bounds(Find("Board")->WorldCorners());
        int count = 0;
        for (auto* image : Find("Canvas/Game(Clone)")->GetAllBelow<Image>(false)) {
            if (!image->object->name.starts_with("Part")) continue;
            Rect picture = image->WorldBounds();
            // The blank edge of a picture may overlap the rim. One that is 100 high has 8 blank at
            // the bottom, so its y must be more than board.y + 14 - 8 = board.y + 6; its top may
            // reach almost 8 above the board's.
            EXPECT_GT(picture.y + picture.height * kBlank, board.y + kRim) << scene;
            EXPECT_LT(picture.Top() - picture.height * kBlank, board.Top()) << scene;
            ++count;
        }
        // Without this, a scene in which no Part is found would pass unchecked.
        EXPECT_GE(count, 3) << scene;
    }
}

// The thing to tap first, and how many places it may have.
TEST_F(MathGames, HaveWhatIsRightInAnyPlace) {
    // The first pair is spelled out because the type of the list can't be deduced from the bare
    // braces after it.
    for (auto [scene, count] : {std::pair("1 scene_3", 3), {"6 scene_2", 3}, {"14 scene_1", 2}}) {
        std::set<int> places;
        // Starts the scene afresh up to 100 times and stops as soon as each place has been seen.
        for (int i = 0; i < 100 && int(places.size()) < count; ++i) {
            Play(fmt::format("math {}\nwait Thing{}\npass 1 s", scene, count));
            int place = 0;
            // The place is the number of other things to the left of Thing1. With Thing1 at x = 0,
            // Thing2 at -200 and Thing3 at 200 it is 1, the middle; for three things it runs from
            // 0 to 2.
            for (int other = 2; other <= count; ++other)
                place += Find(fmt::format("Thing{}", other))->LocalPosition().x < Find("Thing1")->LocalPosition().x;
            places.insert(place);
        }
        EXPECT_EQ(int(places.size()), count) << scene;
    }
}

// Even when the child doesn't wait for the praise; and only once when it does.
TEST_F(MathGames, AreWonWithTheLastAnswer) {
    Kept ended(LevelSceneHelper::isComplete);
    for (bool waits : {false, true}) {
        // Belongs inside the loop, as both turns expect exactly 2 coins and the second expects 3
        // new stars.
        BuyPhone();
        Play("math 1 scene_4\nwait Piece3\npass 2 s\ndrag Piece1 Goal1\ndrag Piece2 Goal2\ndrag Piece3 Goal3");
        // Checked before the end screen is waited for: progress must be stored by the last answer
        // itself, or leaving through the pause menu would lose it.
        EXPECT_TRUE(MathStudyProgressService::getInstance().CompleteGame(1));
        if (waits) {
            Play("wait MathLevelOver(Clone)");
            EXPECT_EQ(FindComponent<MathLevelOverBehaviour>()->newStar, 3) << "it shows what was new";
            Play("pass 2 s\ntap btnGoBack");
        } else {
            Play("tap btnPause\ntap btnGoBack");
        }
        Play("wait scene MathMainScene");
        EXPECT_EQ(FindComponent<MathLevelListUI>()->locationId, 2) << "the next one";
        EXPECT_EQ(Membership::Instance().Gold(), 2) << "the last scene's coins";
    }
    Play("math 5 scene_4\nwait Thing5\npass 2 s\ntap Thing1\ntap Thing2\ntap Thing3\ntap Thing4\ntap Thing5\npass 0.2 s");
    EXPECT_TRUE(MathStudyProgressService::getInstance().CompleteGame(5)) << "before all have hopped";
}

TEST_F(MathGames, PayForASkippedSceneAlsoAfterTheLastOne) {
    constexpr char kLast[] = "wait Piece3\npass 2 s\ndrag Piece1 Goal1\ndrag Piece2 Goal2\ndrag Piece3 Goal3";
    Kept ended(LevelSceneHelper::isComplete);
    BuyPhone();
    Play(fmt::format("math 1 scene_4\n{}\ntap btnPre\nwait scene scene_3\npass 3 s\nmath solve\nwait Coin", kLast));
    // The last scene brought 2 coins and scene_3, reached by going back, brings 2 more. They are
    // counted before the coin is tapped.
    EXPECT_EQ(Membership::Instance().Gold(), 4) << "the child may leave now";
    Play("tap Coin");
    Play(fmt::format("wait scene scene_4\n{}\nwait MathLevelOver(Clone)", kLast));
    // scene_4 has now been solved a second time, and still ends the level, but pays nothing more.
    EXPECT_EQ(Membership::Instance().Gold(), 4);
}

// The child pauses during the first sentence. The question after it would come while the clouds close.
TEST_F(MathGames, SayNoMoreToAChildThatHasLeft) {
    Play("math 1 scene_1\npass 4 s\ntap btnPause\ntap btnGoBack");
    // Looks every 0.1 s until the scene has changed. IsPlaying comes first, so the clip is read
    // only from a source that is playing.
    for (; World::SceneName() == "scene_1"; PlayFor(0.1))
        for (auto* source : FindAll<AudioSource>()) ASSERT_FALSE(source->IsPlaying() && source->clip->isSpoken) << source->clip->name;
}

TEST_F(MathGames, HaveBasketsWithCorners) {
    Play("math 8 scene_2\nwait Thing1_0\npass 2 s");
    // Drops the thing 155 to the left of and 80 below the basket's own point, instead of in its
    // middle.
    Drag(*Find("Thing1_0"), {}, *Find("Basket1"), {-155, -80});
    PlayFor(1);
    // LocalRect is in the basket's own coordinates, so the thing's world position is converted
    // before the comparison.
    EXPECT_TRUE(Find("Basket1")->LocalRect().Contains(Find("Basket1")->ToLocal(Find("Thing1_0")->Position())));
}

}  // namespace
