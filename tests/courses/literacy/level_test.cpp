/*
 * Plays whole levels through the static functions and fields of LevelSceneHelper and checks how
 * they end, pause, are left and are counted. Because that state outlives a single test, the
 * fixture sets it anew before each one. Most tests follow the same path: start or end something,
 * let time run with PlayFor, then look in the scene for the component that should have come or
 * gone. Results are read back from the helper, from StudyProgressService and from Membership, so a
 * payment or a record made twice shows up as a wrong number.
 */
#include "../../hotfix/loading_fixture.h"
#include "account/membership.h"
#include "courses/level/level_module_over.h"
#include "courses/level/level_over_behaviour.h"
#include "courses/level/level_scene_helper.h"
#include "courses/level/toolbar.h"
#include "courses/level/video_behaviour.h"
#include "courses/math/level/math_level_tool.h"
#include "engine/input/pointer.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "progress/rewards/gold_collect_animation.h"
#include "progress/rewards/gold_service.h"
#include "progress/stores/study_progress_service.h"

namespace {

using Helper = LevelSceneHelper;

class Level : public LoadsPacks {
protected:
    // The base is set up first and torn down last, so everything here works inside its world. An
    // empty progress list matters as much as the static fields: several tests expect CompleteGame
    // to turn true, which would prove nothing if the level had been recorded before.
    void SetUp() override {
        LoadsPacks::SetUp();
        StudyProgressService::getInstance().SetList({});
        Helper::LevelId = 7;
        Helper::playType = LevelPlayType::Normal;
        Helper::isComplete = Helper::ForbidPauseScene = false;
        Helper::Gold = 0;
        Helper::dicGold.clear();
        Helper::dicWrong.clear();
        Helper::dicWrongSecond.clear();
    }
    void TearDown() override {
        // Tests that enter the math course change the global course, so it goes back to Chinese
        // for whatever runs next.
        currentAppType = AppType::Chinese;
        Helper::LevelId = 0;
        Helper::isComplete = false;
        LoadsPacks::TearDown();
    }
};

TEST_F(Level, AModuleThatEndsTwicePaysItsCoinsOnceAndLeadsOn) {
    // Both calls come before any time passes, as when two events end a module in the same frame.
    // One LevelModuleOver and 2 coins, not two panels or 4 coins, show that the second call added
    // nothing.
    Helper::CompleteRecognize();
    Helper::CompleteRecognize();
    PlayFor(0.5);
    EXPECT_EQ(FindAll<LevelModuleOver>().size(), 1u);
    EXPECT_TRUE(Helper::ForbidPauseScene);
    PlayFor(2);
    auto* collector = FindComponent<GoldCollectAnimation>();
    ASSERT_TRUE(collector);
    EXPECT_EQ(collector->coinCount, 2);
    PlayFor(1);
    collector->OnClick();
    PlayFor(5);
    EXPECT_FALSE(FindComponent<GoldCollectAnimation>());
    // The coins are credited by the time the collector has gone, and the sum must equal the
    // coinCount that it showed.
    EXPECT_EQ(Helper::Gold, 2);
    EXPECT_NE(ActiveSceneName(), "Start");  // none of the other modules is here: back to the map
}

TEST_F(Level, CoinsThatComeWhileOthersFlyFindThePurseInItsPlace) {
    std::string heard;
    GoldCollectAnimation::Show(3, [&] { heard += "first "; });
    // This pointer is used again after the second Show, so the test relies on the collector
    // staying alive and being reused.
    auto* collector = FindComponent<GoldCollectAnimation>();
    float below = collector->gold->object->LocalPosition().y;  // where it waits for the tap
    PlayFor(2);
    GoldCollectAnimation::Show(5, [&] { heard += "second "; });
    PlayFor(2);
    collector->OnClick();
    PlayFor(1);
    // After the tap the purse has to rise by more than 400 units from its waiting place. If the
    // second Show took a position in mid-flight for the resting one, the distance would come out
    // wrong.
    EXPECT_GT(collector->gold->object->LocalPosition().y, below + 400);
    PlayFor(6);
    // The exact text says two things: the second callback replaces the first, and it runs once.
    EXPECT_EQ(heard, "second ");
}

// The last task is solved at the very moment when pause is tapped: what comes next would stand still above the panel.
TEST_F(Level, ATaskSolvedInTheMomentOfAPauseStillLeadsOn) {
    // The members are plain function pointers, so the lambdas can't capture anything and find
    // their toolbars through the helper or the scene.
    struct { AppType course; void (*pause)(), (*end)(); } cases[] = {
        {AppType::Chinese, [] { Helper::AddToolbar(); Helper::toolbarScript->ClickPause(); }, &Helper::CompleteRecognize},
        {AppType::Math, [] { Helper::AddLevelTool(); FindComponent<MathLevelTool>()->ClickPause(); },
         [] { Helper::ShowGoldCollector(20, 0, {}, false); }}};
    for (auto& c : cases) {
        SCOPED_TRACE(CourseOf(c.course).name);
        Enter(c.course);
        c.pause();
        EXPECT_EQ(Time::Scale(), 0);
        c.end();
        // Time stood at scale 0 a moment ago. The collector can only appear within these 4 seconds
        // if ending the task sets the clock going again.
        PlayFor(4);
        auto* collector = FindComponent<GoldCollectAnimation>();
        ASSERT_TRUE(collector);
        collector->OnClick();
        PlayFor(5);
        EXPECT_FALSE(FindComponent<GoldCollectAnimation>());
        EXPECT_FALSE(Helper::IsShowToolPanel());
    }
}

TEST_F(Level, NothingInAPausedLevelReactsToTouches) {
    auto* screen = NewObject("Canvas");
    screen->Add<Canvas>();
    auto* thing = screen->NewChild("Thing");
    thing->Add<Button>();
    thing->Add<TapArea>();
    Helper::AddToolbar();
    // The click at the end of each round flips the pause for the next one: free, paused, free
    // again. The pause button itself must stay within reach in all three rounds, or nobody could
    // resume.
    for (bool isPaused : {false, true, false}) {
        PlayFor(0.1);
        EXPECT_EQ(WhereToTap(*thing).has_value(), !isPaused);
        EXPECT_TRUE(WhereToTap(*Helper::toolbarScript->btnPause));
        Helper::toolbarScript->ClickPause();
    }
}

// The parental gate and the panel of downloads speak in the middle of levels, too.
TEST_F(Level, TheHostAndTheNextSceneSpeakAfterItsVoicesWereStopped) {
    struct { AppType course; void (*stop)();
    } cases[] = {{AppType::Chinese, [] { Helper::AddToolbar(); Helper::toolbarScript->ClickNext(); }},
                 {AppType::Chinese, [] { Helper::AddToolbar(); Helper::toolbarScript->ClickPause(); DestroyNow(Helper::toolbarScript->object); }},
                 {AppType::Math, [] { Helper::AddLevelTool(); FindComponent<MathLevelTool>()->ClickNext(); }},
                 {AppType::Math, [] { Helper::AddLevelTool(); FindComponent<MathLevelTool>()->ClickPause(); FindComponent<MathLevelTool>()->ClickReturn(); }}};
    for (auto& c : cases) {
        // The difference of the pointers is the index of the case, 0 to 3, since two cases share
        // each course.
        SCOPED_TRACE(&c - cases);
        // The voices are collected before the stop, because afterwards it would be unclear which
        // ones had been there to be silenced.
        auto voices = Enter(c.course)->object->GetAllBelow<AudioSource>();
        ASSERT_FALSE(voices.empty());
        auto* later = NewObject("Film")->Add<AudioSource>();
        c.stop();
        // A voice can be left mute in two ways, disabled or with its pitch changed, so both are
        // checked. The source made outside the host must keep its pitch as well.
        for (auto* voice : voices) EXPECT_TRUE(voice->IsEnabled() && voice->pitch == 1) << voice->object->Path();
        EXPECT_EQ(later->pitch, 1);
        EXPECT_EQ(Time::Scale(), 1);
        PlayFor(3);
    }
}

TEST_F(Level, AFilmWaitsUntilVomHasSpokenAndVomIsSilentOnceItIsSkipped) {
    auto isTold = [] { return FindComponent<LessonTips>() != nullptr; };
    for (bool isSkipped : {false, true}) {
        SCOPED_TRACE(isSkipped);
        Helper::LevelId = 4;
        Helper::ChineseIndex = 1;
        Helper::LoadVideo("lesson.mp4", true);
        // Waits in steps of 0.1 up to 10 seconds, so the test doesn't depend on the exact moment
        // when the tips appear, and still ends if they never do.
        for (int i = 0; i < 100 && !isTold(); ++i) PlayFor(0.1);
        ASSERT_TRUE(isTold());
        // Held by a Ref because the player is questioned again after ClickNext, when the scene may
        // have let go of it.
        Ref<MediaPlayer> film = Ref(FindComponent<VideoBehaviour>())->videoPlayer;
        // Pausing and resuming while Vom still speaks must not start the film early.
        Helper::toolbarScript->ClickPause();
        Helper::toolbarScript->ClickPause();
        EXPECT_FALSE(film->IsPlaying());
        // When skipped, no time passes before the checks, so the tips have to vanish within the
        // click itself. Otherwise the loop waits until they have been spoken, and then the film
        // must be running.
        if (isSkipped) Helper::toolbarScript->ClickNext();
        else for (int i = 0; i < 100 && isTold(); ++i) PlayFor(0.1);
        EXPECT_FALSE(isTold());
        EXPECT_EQ(film->IsPlaying(), !isSkipped);
    }
}

// Packs may lead on to a level by ways of their own.
TEST_F(Level, ALevelLeftDuringItsCheersDoesntKeepTheNextFromCounting) {
    // Nothing is reset between the two levels. If recording 7 left a mark that blocks further
    // records, 8 would not count.
    for (int level : {7, 8}) {
        Helper::LevelId = level;
        LevelOverBehaviour::Record();
        EXPECT_TRUE(StudyProgressService::getInstance().CompleteGame(level)) << level;
    }
}

TEST_F(Level, ALevelThatEndsTwiceIsWrittenDownOnce) {
    int coins = Membership::Instance().Gold();
    Helper::CompleteLevel();
    EXPECT_TRUE(StudyProgressService::getInstance().CompleteGame(7)) << "before the stage comes";
    Helper::CompleteLevel();
    PlayFor(1);
    EXPECT_EQ(FindAll<LevelOverBehaviour>().size(), 1u);
    EXPECT_EQ(Membership::Instance().Gold(), coins + 10);
    EXPECT_EQ(Helper::LevelId, 0);
    // With the flag cleared, the third call is no longer held back by it and meets LevelId 0, for
    // which no coins may be paid.
    Helper::isComplete = false;
    Helper::CompleteLevel();  // without a level
    PlayFor(1);
    EXPECT_EQ(Membership::Instance().Gold(), coins + 10);
}

TEST_F(Level, KeepsTheBestCoinsOfASceneAndCountsMistakesByWord) {
    int heard = 0;
    // The best value stands in the middle, so keeping the first (20), the last (5) or the sum (55)
    // would all fail. The callback is counted without any PlayFor: here it runs inside the call.
    for (int coins : {20, 30, 5}) Helper::ShowGoldCollector(coins, 0, [&] { ++heard; }, true);
    EXPECT_EQ(heard, 3);
    EXPECT_EQ(Helper::dicGold[ActiveSceneName()], 30);
    Helper::SetWrong(0, 5);
    Helper::SetWrong(0, 6);
    Helper::SetWrong(0, 6);
    // Whole maps are compared, so a stray key fails too. The three calls made with 0 all end up
    // under key 1, one in dicWrong and two in dicWrongSecond.
    EXPECT_EQ(Helper::dicWrong, (std::map<int, int>{{1, 1}}));
    EXPECT_EQ(Helper::dicWrongSecond, (std::map<int, int>{{1, 2}}));
}

}  // namespace
