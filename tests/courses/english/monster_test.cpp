/*
 * Plays the monster game step by step with a simulated child, and checks how often it wins, what
 * the end picture does and that a victory is kept when the child leaves early. Open seeds the
 * game's random numbers before it loads the scene, and the child has a generator of its own, so a
 * run can be repeated from its seed. Both read the game through statics: MonsterManager holds the
 * monsters and the boss, and GlobeManager::enemies_count equals kBossBeaten after a victory.
 */
#include <random>

#include "../../account/family.h"
#include "courses/english/talk/monster_end.h"
#include "courses/english/talk/monster_hero.h"
#include "courses/english/talk/monster_walkers.h"
#include "courses/english/talk/nature_talk.h"
#include "content/module_catalogues.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/render_target.h"
#include "engine/input/pointer.h"
#include "engine/io/preferences.h"
#include "engine/system/random.h"
#include "progress/rewards/gold_behaviour.h"
#include "progress/stores/english_study_progress_service.h"

using namespace NatureTalk;

namespace {

// A child that sees a monster, thinks for a moment and taps it.
struct Child {
    // Separate from the game's random numbers, so that the child's pauses don't change what the
    // monsters do.
    std::minstd_rand chance;
    double until = 0;
    explicit Child(unsigned seed) : chance(seed) {}

    // Called once per step. The first call only sets a pause, since until is still 0; later ones
    // tap when it is over and draw the next. If the first call comes at 2.0 and draws 0.8, the
    // first tap falls at 2.8 or just after.
    void Play() {
        if (Time::Now() < until) return;
        if (until > 0) Tap();
        until = Time::Now() + std::uniform_real_distribution(0.5, 1.5)(chance);
    }
    void Tap() {
        auto& game = *MonsterManager::_instance;
        // The child taps nothing to the right of this edge: with the game at x = 5 it lies at
        // 3.58.
        float edge = game.GetPostion().x - 1.42f;
        if (game.isBossLevel) {
            if (game.boss->Position().x < edge) game.boss->Need<BossMove>()->Touch();
            return;
        }
        // Picks the monster farthest to the left among those that are active, past the edge and
        // still accept a tap. When there is none, the turn passes without a tap.
        SceneObject* nearest = nullptr;
        for (auto& monster : game.monsters) {
            bool isThere = monster->IsActive() && monster->Position().x < edge && monster->Need<RayerButton>()->Interactable;
            if (isThere && (!nearest || monster->Position().x < nearest->Position().x)) nearest = monster;
        }
        if (nearest) nearest->Need<MonsterMove>()->Touched();
    }
};

class MonsterGame : public Family {
protected:
    // The seed must be set before the scene loads, as its objects may draw numbers when they
    // start. The render target gives the camera the shape of the screen that is being tried.
    static void Open(Vec2 shape, unsigned seed, const char* scene = "samples/Monsters") {
        Random::SetSeed(seed);
        LoadScene(scene);
        Step();
        FindComponent<Camera>()->target = Make<RenderTarget>(int(shape.x), int(shape.y));
    }
    // No such panel exists during play, so 0 means that the game is still on.
    static int EndPanels() { return int(FindAll<NewGameSetTexture>().size()); }
    // Plays a whole game; true when the child has won.
    static bool Play(Vec2 shape, unsigned seed, bool taps = true) {
        Open(shape, seed);
        return PlayOn(seed, taps);
    }
    static bool PlayOn(unsigned seed, bool taps = true) {
        Child child(seed);
        // The limit is 24000 steps, 400 seconds at 60 steps a second, so a game that never ends
        // fails below instead of hanging.
        for (int i = 0; i < 60 * 400 && EndPanels() == 0; ++i) {
            Step();
            if (taps) child.Play();
        }
        // Time enough for a second panel to appear by mistake, which the next check would notice.
        StepFor(5);
        EXPECT_EQ(EndPanels(), 1);
        return GlobeManager::enemies_count == GlobeManager::kBossBeaten;
    }
};

TEST_F(MonsterGame, ASmallChildWinsNearlyAlways) {
    for (Vec2 shape : {Vec2(1280, 720), Vec2(1600, 720), Vec2(1024, 768)}) {
        int won = 0;
        // Each victory adds 1, so at least nine of the ten seeds must be won on every shape of
        // screen.
        for (unsigned seed = 1; seed <= 10; ++seed) won += Play(shape, seed);
        EXPECT_GE(won, 9) << shape.x << " x " << shape.y;
        EXPECT_FALSE(Play(shape, 1, false)) << "a child who never taps";
    }
}

TEST_F(MonsterGame, MadeElsewhereIsPlayedToItsEnd) {
    int won = 0;
    for (unsigned seed = 1; seed <= 10; ++seed) {
        Open({1280, 720}, seed, "samples/MonstersByHand");
        // Gives the scene time to fill its monster slots before they are counted.
        Step(2);
        EXPECT_EQ(std::ranges::count_if(MonsterManager::_instance->monsters, [](auto& monster) { return bool(monster); }), 10) << "copies fill the slots";
        won += PlayOn(seed);
    }
    EXPECT_GE(won, 9);
}

TEST_F(MonsterGame, TheButtonsOnTheEndPictureSendThatOfTheLevelAndLeave) {
    EnglishNatureTalkSceneHelper::LevelId = 2;
    auto pack = EnglishNatureTalkResService::getInstance().GetItemPath(2), picture = pack + "Share/share.png";
    ASSERT_TRUE(MakeFolders(pack + "Share") && WriteFile(picture, "picture"));
    Open({1280, 720}, 1, "samples/MonstersByHand");
    Step(2);
    // Forgets the calls made while loading, so that any call found afterwards comes from the
    // button.
    calls.clear();
    GameSetTexture::_instance->share2->Event();
    EXPECT_TRUE(calls.empty() && !LoadingCtrl::getInstance().IsLeaving()) << "the game goes on";
    // Ends the game without playing it; the same button that did nothing before now sends the
    // picture and leaves.
    GlobeManager::_instance->Decide();
    GameSetTexture::_instance->share2->Event();
    EXPECT_TRUE(std::ranges::count(calls, "weChatShare(2, " + picture + ", , , , 1)"));
    EXPECT_TRUE(LoadingCtrl::getInstance().IsLeaving());
}

TEST_F(MonsterGame, APackWithoutWordsIsPlayedToo) {
    Open({1280, 720}, 1);
    // Emptied after loading but before play goes on, so the whole game has to run with no picture
    // or sound of a word.
    TextureManager::_instance->sprites.clear();
    ClipManager::Interface->clips.clear();
    EXPECT_TRUE(PlayOn(1));
}

TEST_F(MonsterGame, CountsForAChildThatLeavesAtOnce) {
    auto isWon = [] { return GlobeManager::enemies_count == GlobeManager::kBossBeaten; };
    Kept level(EnglishNatureTalkSceneHelper::LevelId);
    for (int panels : {0, 1}) {  // while everybody cheers, or when the picture of the victory shows
        int before = Membership::Instance().Gold();
        // Each round uses a lesson of its own, 1 and then 2, so the progress found in the second
        // can't stem from the first.
        level.shared = panels + 1;
        Open({1280, 720}, 1);
        Child child(1);
        // Stops at the very step at which the game is won and the wanted number of panels is
        // there: with 0 that is before the end picture comes.
        for (int i = 0; i < 60 * 400 && !(isWon() && EndPanels() == panels); ++i) {
            Step();
            child.Play();
        }
        // Leaves at once. The coins and the spelling progress must arrive all the same, so neither
        // may depend on the end picture being closed.
        LoadScene("ComingSoonScene");
        Step(2);
        EXPECT_EQ(Membership::Instance().Gold(), before + GoldBehaviour::CoinsFor(AddGoldType::Spell)) << panels;
        auto progress = EnglishStudyProgressService::getInstance().GetProgress(level.shared);
        EXPECT_TRUE(progress && progress->Spell) << panels;
    }
}

TEST_F(MonsterGame, TheButtonsAtTheEndIgnoreTapsAtFirst) {
    Open({1280, 720}, 1);
    Child child(1);
    for (int i = 0; i < 60 * 400 && EndPanels() == 0; ++i) {
        Step();
        child.Play();
    }
    ASSERT_EQ(EndPanels(), 1);
    // At 0.8 seconds the button can't be tapped yet, at 1.3 it can; a child still tapping at
    // monsters would otherwise restart the game unawares.
    StepFor(0.8);
    EXPECT_FALSE(WhereToTap(*Find("replay")));
    StepFor(0.5);
    EXPECT_TRUE(WhereToTap(*Find("replay")));
}

TEST_F(MonsterGame, OnlyOneShotIsOnItsWay) {
    Open({1280, 720}, 1);
    StepFor(15);
    auto& game = *MonsterManager::_instance;
    game.LetAllWalk();
    auto *first = game.monsters[0].Get(), *second = game.monsters[1].Get();
    // Both are touched within the same step. Only the first may fall; the second stays and keeps
    // walking, so it can be tapped again later.
    first->Need<MonsterMove>()->Touched();
    second->Need<MonsterMove>()->Touched();
    StepFor(3);
    EXPECT_FALSE(first->IsActive());
    EXPECT_TRUE(second->IsActive());
    EXPECT_EQ(GlobeManager::enemies_count, -1);
    EXPECT_FALSE(FindComponent<CourseAction>(true)) << "the first shot ends the tutorial";
    EXPECT_TRUE(second->Need<MonsterMove>()->start_move);
}

}  // namespace
