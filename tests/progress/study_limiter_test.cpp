/*
 * Moves the wall clock under a running program and checks when it sends a child to `RestScene` and
 * back. A test sets the limit in the preferences, lets minutes pass with `Time::SetWall` and then
 * gives the program a few seconds with `PlayFor` to react. The time played is added up over a day
 * and survives a restart. A rest waits for a change of scene, another round or the end of a panel
 * where it would interrupt something.
 */
#include "../account/family.h"
#include "courses/level/level_scene_helper.h"
#include "engine/run/story_step.h"
#include "engine/system/device.h"
#include "progress/limits/study_limiter.h"
#include "shell/game_back.h"
#include "shell/package_scene_helper.h"

namespace {

using StudyLimits = Family;

// One child's evening and the next day, with thirty minutes allowed.
TEST_F(StudyLimits, SendAChildToRestWhereItInterruptsNothing) {
    enum Event { Plays, Opens, Restarts, IsCutOff, IsAway, MayPlay };
    // `minutes` pass first and `scene` is expected afterwards. With a limit of 30, 29 minutes are
    // too few and 2 more lead to a rest, which isn't over after 4.5 minutes but is after 5.5, with
    // or without a restart in between. `opened` matters for `Opens` alone; for `MayPlay` the
    // minutes are also the new limit.
    struct { const char* what; Event event; double minutes; std::string opened, scene; } moments[] = {
        {"on the map",                   Opens,    0,     "MainScene",        "MainScene"},
        {"not yet",                      Plays,    29,    "",                 "MainScene"},
        {"in time",                      Plays,    2,     "",                 "RestScene"},
        {"rests",                        Plays,    4.5,   "",                 "RestScene"},
        {"has rested",                   Plays,    1,     "",                 "MainScene"},
        {"plays a module to its end",    Opens,    31,    "recognizescene_1", "recognizescene_1"},
        {"and then rests",               Opens,    0,     "MainScene",        "RestScene"},
        {"a restart ends no rest",       Restarts, 2,     "",                 "RestScene"},
        {"which isn't longer for it",    Plays,    3.5,   "",                 "MainScene"},
        {"the next rest",                Plays,    31,    "",                 "RestScene"},
        {"the clock is set back",        Plays,    -600,  "",                 "MainScene"},
        {"and counts from there",        Plays,    20,    "",                 "MainScene"},
        {"closes the program",           Restarts, 0,     "",                 "ComingSoonScene"},
        {"and opens it again",           Opens,    0,     "MainScene",        "MainScene"},
        {"what is away doesn't play",    IsAway,   60,    "",                 "MainScene"},
        {"the parts of a day add up",    Plays,    11,    "",                 "RestScene"},
        {"back again",                   Plays,    6,     "",                 "MainScene"},
        {"plays on",                     Plays,    20,    "",                 "MainScene"},
        {"the computer is shut down",    IsCutOff, 0,     "",                 "MainScene"},
        {"which ends no play either",    Plays,    11,    "",                 "RestScene"},
        {"has rested once more",         Plays,    6,     "",                 "MainScene"},
        {"plays a little",               Plays,    25,    "",                 "MainScene"},
        {"sleeps",                       IsAway,   1440,  "",                 "MainScene"},
        {"a new day begins anew",        Plays,    25,    "",                 "MainScene"},
        {"a shorter limit holds now",    MayPlay,  4,     "",                 "RestScene"},
    };
    // Taking off the zone's offset makes it 16:00 on the clock of any machine. After 104 minutes
    // the clock goes back ten hours, to about 07:44, so that the date changes while the child
    // sleeps and not before.
    Time::SetWall(1748880000 - Time::ZoneOffset());  // an afternoon
    Preferences::SetInt(UserDefaultKey::TimeLimit, 30);
    GameManager::Instance();
    for (auto& moment : moments) {
        SCOPED_TRACE(moment.what);
        // Focus goes before the clock moves and comes back after it, so these minutes lie wholly
        // in the time away.
        if (moment.event == IsAway) World::TellFocus(false);
        // Setting the name makes the scene current without loading it. The rest is due after 31
        // minutes there, but comes when the map opens.
        if (moment.event == Opens && moment.minutes > 0) World::SceneName() = moment.opened;
        Time::SetWall(Time::Wall() + moment.minutes * 60);
        if (moment.event == IsAway) {
            PlayFor(1.1);
            World::TellFocus(true);
        }
        if (moment.event == MayPlay) Preferences::SetInt(UserDefaultKey::TimeLimit, int(moment.minutes));
        // The 20 minutes played before have to outlast this: 11 more make 31 and bring the rest.
        if (moment.event == IsCutOff) StudyLimiter::Of(AppType::Chinese).Forget();
        if (moment.event == Restarts) {
            RestartProgram();
            GameManager::Instance();
        }
        if (moment.event == Opens && moment.minutes == 0) Open(moment.opened);
        for (int i = 0; i < 8 && ActiveSceneName() != moment.scene; ++i) PlayFor(1);
        // Goes on a little after the expected scene has come, to notice if another one follows.
        PlayFor(1.1);
        ASSERT_EQ(ActiveSceneName(), moment.scene);
    }
}

TEST_F(StudyLimits, DontCountTitlesAndHubs) {
    struct { AppType home; const char* scene; } screens[] = {
        {AppType::Chinese, "LoginScene"}, {AppType::Math, "MathLoginScene"}, {AppType::Math, "MathMainNewScene"}};
    Kept edition(Device::Get().packageName);
    for (auto& screen : screens) {
        SCOPED_TRACE(screen.scene);
        Device::Get().packageName = CourseOf(screen.home).packageName;
        Enter(screen.home);
        Preferences::SetInt(CourseOf(screen.home).Key(UserDefaultKey::TimeLimit), 15);
        Open(screen.scene);
        // 20 minutes are more than the limit of 15: had they counted, the main scene would give
        // way to a rest.
        Time::SetWall(Time::Wall() + 20 * 60);
        PlayFor(1.1);
        for (bool hasFocus : {false, true}) World::TellFocus(hasFocus);
        Open(CourseOf(screen.home).mainScene);
        PlayFor(2);
        EXPECT_EQ(ActiveSceneName(), CourseOf(screen.home).mainScene) << "nobody has to rest";
    }
}

TEST_F(StudyLimits, WaitForRewardsAndForParentsWhoType) {
    for (auto* panel : {"Prefabs/Trophy/Trophy", "Prefabs/MainFirstSkip/ExamHintDialog", "Prefabs/Gold/LevelGold", "Prefabs/Vip/BindngPhone"}) {
        SCOPED_TRACE(panel);
        BuyPhone();
        Preferences::SetInt(UserDefaultKey::TimeLimit, 30);
        GameManager::Instance();
        Open("MainScene");
        Ref<SceneObject> shown = Spawn(panel, Find("CanvasTop"));
        Time::SetWall(Time::Wall() + 31 * 60);
        PlayFor(8);
        EXPECT_EQ(ActiveSceneName(), "MainScene");
        Destroy(shown);
        // The same 8 seconds that changed nothing before are enough now, so it was the panel that
        // held the rest back.
        PlayFor(8);
        EXPECT_EQ(ActiveSceneName(), "RestScene");
    }
}

// There is always another round.
TEST_F(StudyLimits, AlsoApplyWhenAGameIsPlayedAgainAndAgain) {
    struct {
        AppType course;
        std::string scene, end, again;
    } games[] = {
        {AppType::Chinese, "scene_1", "Prefabs/Exam/ExamResult", "btnReplay"},
        {AppType::Math, "scene_4", "MathPrefabs/Level/MathLevelOver", "btnRePlay"},
        {AppType::English, "scene_1", "Prefabs/NatureTalk/button_panel", "replay"},
        {AppType::English, "EnglishLevelOverScene", "", "btnReplay"},
    };
    for (auto& game : games) {
        SCOPED_TRACE(game.scene + " " + game.end);
        BuyPhone();
        Enter(game.course);
        Preferences::SetInt(CourseOf(game.course).Key(UserDefaultKey::TimeLimit), 30);
        GameManager::Instance();
        LevelSceneHelper::LevelId = 1;
        // An end that is a scene of its own is opened; the others are a panel in a game which is
        // current by name alone.
        if (game.end.empty()) {
            Open(game.scene);
        } else {
            World::SceneName() = game.scene;
            Spawn(game.end);
        }
        PlayFor(1);
        Time::SetWall(Time::Wall() + 31 * 60);
        PlayFor(4);
        EXPECT_EQ(ActiveSceneName(), game.scene) << "not before the end";
        // The replay button leads to another round without the map in between, so the limit has to
        // take hold here.
        PlayStoryStep("tap " + game.again);
        for (int i = 0; i < 10 && ActiveSceneName() != "RestScene"; ++i) PlayFor(1);
        EXPECT_EQ(ActiveSceneName(), "RestScene");
    }
}

TEST_F(StudyLimits, AlsoApplyWhenALessonIsRestartedBeforeItsEnd) {
    BuyPhone();
    Enter(AppType::English);
    Preferences::SetInt(EnglishUserDefaultKey::TimeLimit, 30);
    auto* host = GameManager::Instance();
    World::SceneName() = "scene_1";
    int rounds = 0;
    // In the first round the restart runs and counts 1. After 31 minutes the same button leads to
    // the rest instead, and `rounds` stays 1.
    for (double minutes : {0, 31}) {
        Time::SetWall(Time::Wall() + minutes * 60);
        PlayFor(2);
        host->ShowBtnBack([] { PackageSceneHelper::LoadScene("EnglishMainSceneNew", true); }, [&] { ++rounds; });
        host->object->FindBelow("btnGameBack")->Get<GameBackBehaviour>()->ClickBtnBack();
        PlayStoryStep("tap btnReset");
    }
    EXPECT_EQ(rounds, 1);
    for (int i = 0; i < 10 && ActiveSceneName() != "RestScene"; ++i) PlayFor(1);
    EXPECT_EQ(ActiveSceneName(), "RestScene");
}

}  // namespace
