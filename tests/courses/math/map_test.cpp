/*
 * Checks the math map and the ways into and out of its levels: which levels open, where the map
 * stands, and what a finished, abandoned or repeated level leaves behind. The fixture logs a
 * family in; tests then write progress, open the map and ask its items. LevelSceneHelper's static
 * fields carry the current level, its stars and its completion from scene to scene, so many tests
 * set them before a scene is opened or a screen is spawned. Standin controls how the servers
 * answer, including not at all.
 */
#include <filesystem>

#include "../../account/family.h"
#include "account/course_entry.h"
#include "account/user_api.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "courses/math/level/math_level_over_behaviour.h"
#include "courses/math/level/math_level_tips.h"
#include "courses/math/level/math_video_behaviour.h"
#include "courses/math/map/math_level_item.h"
#include "courses/math/map/math_level_list_ui.h"
#include "courses/math/report/math_learning_progress.h"
#include "courses/math/videos/math_know_lists.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/ui/button.h"
#include "progress/limits/study_limiter.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/network_alert.h"

namespace {

class MathMap : public Family {
protected:
    void SetUp() override {
        // A window that an earlier test has opened is used again.
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
        auto login = Get(Make<UserApi>(CourseOf(AppType::Math))->MobileLoginByOther("13800000002"));
        // A fatal failure in SetUp keeps the test's body from running, so no test goes on without
        // a login.
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        Enter(AppType::Math);
        MathMembership::Instance().SetUserInfo(login.Data);
    }
    static void OpenMap() {
        Open("MathMainScene");
        PlayFor(2);
    }
    // Gives null when the map has no such item. Opens doesn't check for that, so it may only be
    // asked about levels that are on the map.
    static MathLevelItem* Item(int level) {
        auto* object = Find("levelItem" + std::to_string(level), true);
        return object ? object->Get<MathLevelItem>() : nullptr;
    }
    // Marks levels 1 to the given one as played. It only adds progress: Learn(0) does nothing, and
    // a smaller number later takes nothing back.
    static void Learn(int levels) {
        for (int level = 1; level <= levels; ++level) MathStudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1, 2);
    }
    static bool Opens(int level) {
        bool opens = Item(level)->CheckPermissions(level);
        // A refusal shows a message; this gives it time to appear, so that a test can ask Shows
        // right after.
        PlayFor(0.2);
        return opens;
    }
};

TEST_F(MathMap, LetsAChildInWhereItsParentsAllowIt) {
    Learn(3);
    OpenMap();
    EXPECT_TRUE(Opens(9)) << "in any order";
    // From here on order counts. With 1 to 3 done, 4 is next and 2 is a repetition, but 5 would
    // skip one.
    Preferences::SetInt(MathUserDefaultKey::FreeModeIndex, 0);
    EXPECT_TRUE(Opens(4));
    EXPECT_TRUE(Opens(2));
    EXPECT_FALSE(Opens(5));
    EXPECT_TRUE(Shows("要先完成上一关，才能继续学习后面的内容"));

    auto& days = MathStudyTimeService::getInstance();
    Preferences::SetInt(MathUserDefaultKey::LevelLimit, 2);
    // Each call counts one more level as finished today. After one, level 4 is still within the
    // limit of 2; after the second it is refused, while levels already done stay open.
    days.SetLastCompleteTime();
    EXPECT_TRUE(Opens(4)) << "the second one of today";
    days.SetLastCompleteTime();
    EXPECT_FALSE(Opens(4));
    EXPECT_TRUE(Shows("一天只能学习两个关卡，明天再来玩吧"));
    EXPECT_TRUE(Opens(3)) << "what is done can always be played again";
    EXPECT_TRUE(Opens(1));
}

TEST_F(MathMap, OpensWhereTheChildIs) {
    struct Case {
        int done, played, shown;
    };
    // With 8 levels done the map opens at 9, unless level 7 was just played: then LevelId wins.
    // With all 30 done there is no next one and the result is 0. The cases are in rising order of
    // done, because Learn can't take progress back.
    for (auto [done, played, shown] : {Case{0, 0, 1}, Case{8, 0, 9}, Case{8, 7, 7}, Case{30, 0, 0}}) {
        Learn(done);
        LevelSceneHelper::LevelId = played;
        OpenMap();
        EXPECT_EQ(FindComponent<MathLevelListUI>()->locationId, shown) << done;
        // Null for the last case, where no level is shown and there is nothing to measure.
        if (auto* item = Item(shown)) {
            float x = item->object->Position().x - Ref(Find("Main Camera"))->Position().x;
            // Later levels must be within 1.3 of the camera's x; level 1 may be up to 7 away.
            EXPECT_LT(std::abs(x), shown > 1 ? 1.3f : 7) << "level " << shown << " is in the middle";
        }
    }
}

TEST_F(MathMap, KnowsNothingOfAnotherCoursesLesson) {
    Enter(AppType::Chinese);
    // LevelId is shared by the courses. If it survived the change of course, the map would take 20
    // for a math level and open there.
    LevelSceneHelper::LevelId = 20;
    NewObject("Entry")->Add<CourseEntry>()->Enter(AppType::Math);
    // Waits up to 100 * 0.1 = 10 s for the map.
    for (int i = 0; i < 100 && !FindComponent<MathLevelListUI>(); ++i) PlayFor(0.1);
    ASSERT_TRUE(FindComponent<MathLevelListUI>());
    EXPECT_EQ(FindComponent<MathLevelListUI>()->locationId, 1);
}

TEST_F(MathMap, SomeOfItsPropsFlyIn) {
    OpenMap();
    for (auto* name : {"props01", "props02"}) {
        Ref prop = Spawn(std::string("MathPrefabs/MathMain/") + name, Find("Props"));
        // Must be read before time passes: once the prop is animated, it starts more than 300 away
        // and is back within 1 of this place after 0.7 s.
        Vec3 home = prop->LocalPosition();
        PlayFor(0.1);
        EXPECT_GT(Distance(prop->LocalPosition(), home), 300) << name;
        PlayFor(0.6);
        EXPECT_LT(Distance(prop->LocalPosition(), home), 1) << name;
    }
}

TEST_F(MathMap, TellsOnceThatItWaitsForTheNetwork) {
    Standin::Misbehave("*", "refuse");
    OpenMap();
    EXPECT_TRUE(Shows(AppConst::NoNetworkAlertMsg));
    FindComponent<NetworkAlertBehaviour>()->OnClickConfirm();
    // The servers still refuse during these 12 s, so an alert raised again by a further attempt
    // would be seen below.
    PlayFor(12);
    EXPECT_FALSE(Shows(AppConst::NoNetworkAlertMsg));
    Standin::BehaveWell();
    PlayFor(6);
    // Nothing has reopened the map since the servers recovered, so the item can only come from an
    // attempt the map made itself.
    EXPECT_TRUE(Item(1)) << "and goes on by itself";
}

TEST_F(MathMap, FilmsThatAreKnownShowWhileTheServersThink) {
    OpenMap();
    // This visit has to fill the list, as the later part relies on what is kept across the
    // restart.
    ASSERT_FALSE(MathKnowVideoListService::getInstance().GetList().empty());
    RestartProgram();
    Enter(AppType::Math);
    Standin::Misbehave("*", "delay 1");
    auto& themes = MathKnowCategoryService::getInstance().GetList();
    // Changes the entry in the service's own list, so it has to happen before the scene is loaded
    // and reads it.
    themes[1]->CategoryId = 90;
    LoadScene("MathKnowledgeListScene");
    // Only a few steps, so that the delayed answers can't be what fills the scene.
    Step(5);
    EXPECT_TRUE(Find("KnowVideoItem0"));
    EXPECT_TRUE(Find("KnowCategoryItem0/icon")->Get<Image>()->IsEnabled());
    EXPECT_FALSE(Find("KnowCategoryItem1/icon")->Get<Image>()->IsEnabled()) << "no level has that theme";
    Standin::BehaveWell();
    StepFor(1.5);
}

// Levels without a theme, from the future, doubled or unknown: the map goes on working.
TEST_F(MathMap, ShowsWhatServersSendInsteadOfLevels) {
    OpenMap();
    std::vector<MathLevelListInfo> broken;
    // Copies the values, so that the changes below don't touch the entries the service holds.
    for (auto& level : MathLevelListInfoService::getInstance().GetList()) broken.push_back(*level);
    ASSERT_EQ(broken.size(), 30u);
    // Indexes start at 0: this is level 5, which is asked for below, and the next line takes the
    // theme from level 6.
    broken[4].scene_status = "test";
    broken[5].categoryId = 0;
    for (int id : {31, 35, 2000000000, -4}) {
        // push_back may be given an element of the same vector, even when it has to grow. The
        // copies differ from level 1 only in their LevelId.
        broken.push_back(broken[0]);
        broken.back().LevelId = id;
    }
    MathLevelListInfoService::getInstance().SetList(broken);
    OpenMap();
    EXPECT_FALSE(Opens(5));
    EXPECT_TRUE(Shows("正在开发中，敬请期待！"));
    // Level -4 was appended last, so it is the 34th entry and the one that needs the most room.
    auto last = Item(-4)->object;
    EXPECT_TRUE(last->Parent()->LocalRect().Contains(last->LocalPosition())) << "the map is long enough for all";
    Item(35)->ClickItem();
    PlayFor(1);
    EXPECT_TRUE(Shows("未获取到场景资源信息"));
    // A click that ends in an error must clear this flag, or the item would stay blocked.
    EXPECT_FALSE(Item(35)->isClicking) << "it can be tried again";
}

// A fault in a pack is shown at most once, and the way back works.
TEST_F(MathMap, APackThatLacksSomethingLeadsBack) {
    constexpr int kLevel = 8;
    auto folder = MathLevelResService::getInstance().GetKindPath(kLevel, LevelResType::Game);
    auto first = std::filesystem::path(Folders::Packaged()) / "Res/Math_Game/Item1/Game";
    for (auto* missing : {"dll/VomProject.dll", "resource_android/scene_1", "resource_android/levelresources"}) {
        (void)DeleteTree(folder);
        std::filesystem::create_directories(folder);
        std::filesystem::copy(first, folder, std::filesystem::copy_options::recursive);
        // Makes sure that something was really removed; with a wrong path the pack would be whole
        // and the test would prove nothing.
        ASSERT_TRUE(DeleteTree(folder + missing));
        OpenMap();
        LevelSceneHelper::LevelId = kLevel;
        LevelSceneHelper::LoadFirstScene("分分类");
        int told = 0;
        // Watches for 60 * 0.2 = 12 s and closes each box as it comes. A fault that is reported
        // again opens a new box and is counted again.
        for (int i = 0; i < 60; ++i) {
            PlayFor(0.2);
            auto* box = Find("btnCancel");
            if (!box || !box->IsActiveInTree()) continue;
            // Adds 1 for a box about the pack and 0 for one about the catalogue. One of each gives
            // 1, which is what is expected.
            told += !Shows("获取关卡资源信息失败");  // the map has no catalogue here
            box->Need<Button>()->Click();
        }
        EXPECT_EQ(told, 1) << missing;
        EXPECT_EQ(ActiveSceneName(), "MathMainScene") << missing;
    }
}

// Parents see how much there is to do, including the games that the child hasn't opened yet.
TEST_F(MathMap, ItsReportCountsAllGamesOfALevel) {
    OpenMap();
    MathSceneProgressService::getInstance().UpdateProgressForScene(1, "scene_1", 1, 1);
    OpenMap();  // tells the servers
    Open("MathProgressScene");
    PlayFor(1);
    float done = Ref(FindComponent<MathProgressItem>())->percentImg->fillAmount;
    // One game of the level is done. If only games that were opened counted, that would be one of
    // one and the bar would be full.
    EXPECT_GT(done, 0);
    EXPECT_LT(done, 1);

    Standin::Stop();  // the progress is unknown now
    Open("MathProgressScene");
    PlayFor(2);
    // Unknown progress must not be reported as none.
    EXPECT_FALSE(Shows("0%") || Shows("已学0课"));
}

TEST_F(MathMap, ALevelIsWorthItsStarsOnce) {
    // Shows the end screen for one result and returns the name of the last animation it played.
    // The static fields are set before Spawn, and the name is read before the screen is destroyed.
    auto finish = [](int level, int stars, int coins) {
        LevelSceneHelper::LevelId = level;
        LevelSceneHelper::Star = stars;
        LevelSceneHelper::Gold = coins;
        Ref<MathLevelOverBehaviour> over = Spawn("MathPrefabs/Level/MathLevelOver")->Get<MathLevelOverBehaviour>();
        PlayFor(4);
        auto rest = over->armatureAnim->LastAnimation();
        DestroyNow(over->object);
        return rest;
    };
    int before = Membership::Instance().Gold();
    EXPECT_EQ(finish(2, 2, 16), "5");
    EXPECT_EQ(LevelSceneHelper::LevelId, 0) << "the map shows the next one";
    // The same two stars again bring nothing new, so LevelId stays at 2 instead of going to 0.
    // Three stars are new again; one star afterwards doesn't lower the 3 that are kept.
    EXPECT_EQ(finish(2, 2, 16), "9") << "no more than before";
    EXPECT_EQ(LevelSceneHelper::LevelId, 2);
    EXPECT_EQ(finish(2, 3, 0), "7");
    EXPECT_EQ(finish(2, 1, 4), "9");
    EXPECT_EQ(MathStudyProgressService::getInstance().GetProgress(2)->Star, 3);
    // Coins are added each time, unlike stars: 16 + 16 + 0 + 4 = 36.
    EXPECT_EQ(Membership::Instance().Gold(), before + 36);
}

TEST_F(MathMap, ALevelEndsOnce) {
    LevelSceneHelper::LevelId = 2;
    Kept ended(LevelSceneHelper::isComplete);
    LevelSceneHelper::Complete();
    // The second call must do nothing, or there would be two end screens.
    LevelSceneHelper::Complete();
    int coins = 0;
    // The level has already ended, so the callback that would lead on to the next game must not
    // run.
    LevelSceneHelper::ShowGoldCollector(2, 0, [&] { ++coins; }, true);
    PlayFor(6);
    EXPECT_EQ(FindAll<MathLevelOverBehaviour>().size(), 1u);
    EXPECT_EQ(coins, 0) << "\"next\" came before the last game's coins";
}

TEST_F(MathMap, LeavingWithTheLastAnswerKeepsTheStars) {
    OpenMap();
    LevelSceneHelper::LevelId = 2;
    Kept ended(LevelSceneHelper::isComplete);
    LevelSceneHelper::ActionBack();
    PlayFor(2.7);  // the curtain has closed
    // The child is already on the way out: the progress must be stored, but no end screen may open
    // over the map.
    LevelSceneHelper::Complete();
    PlayFor(4);
    EXPECT_TRUE(FindAll<MathLevelOverBehaviour>().empty());
    EXPECT_TRUE(MathStudyProgressService::getInstance().CompleteGame(2));
}

TEST_F(MathMap, GoingBackASceneWithTheLastAnswerDoesntEndTheLevel) {
    PlayStoryStep("math 1 scene_4");
    PlayStoryStep("tap btnPre");
    // Comes while scene_3 is being loaded. A level ends only once, so if isComplete stayed true,
    // the real end would pass without a screen.
    LevelSceneHelper::Complete();
    PlayStoryStep("wait scene scene_3");
    EXPECT_EQ(LevelSceneHelper::LevelId, 1);
    EXPECT_FALSE(LevelSceneHelper::isComplete) << "nothing would come at the end";
}

// The game below the stage still ends: its last answer was being praised when the child went on.
TEST_F(MathMap, ALevelThatIsPlayedAgainAtOnceEndsAgain) {
    PlayStoryStep("math 1 scene_4");
    PlayFor(2);
    LevelSceneHelper::Complete();
    PlayFor(1.5);
    Ref(FindComponent<MathLevelOverBehaviour>())->ClickRePlay();
    // The old game reports its end once more after the replay was chosen; the new run must still
    // start with isComplete false.
    LevelSceneHelper::Complete();
    PlayStoryStep("wait scene scene_1");
    EXPECT_FALSE(LevelSceneHelper::isComplete) << "nothing would come at the end";
}

// Its friend shows how a question is answered, and then waits until somebody is there.
TEST_F(MathMap, ALevelThatNobodyTouchesStaysUnsolved) {
    // How often scene_3 has been solved, or 0 while it has no record.
    auto solved = [] {
        auto scene = MathSceneProgressService::getInstance().GetProgress(1, "scene_3");
        return scene ? scene->finish_num : 0;
    };
    PlayStoryStep("math 1 scene_3");
    LevelSceneHelper::dicWrong.clear();
    for (int i = 0; i < 100 && !solved(); ++i) PlayFor(1);
    EXPECT_EQ(solved(), 1);
    EXPECT_EQ(LevelSceneHelper::dicWrong.size(), 1u) << "it counts as a mistake";
    // Two minutes without a touch: after showing the answer once, the friend must not solve the
    // scene again.
    PlayFor(120);
    EXPECT_EQ(solved(), 1);
    // Pressing and letting go at one point makes a single touch. It only tells that somebody is
    // there; the second solution then comes without further help.
    for (auto what : {InputEvent::What::PointerDown, InputEvent::What::PointerUp}) Input::Feed({what, {640, 700}});
    for (int i = 0; i < 60 && solved() < 2; ++i) PlayFor(1);
    EXPECT_EQ(solved(), 2);
}

TEST_F(MathMap, ThingsThatAreComparedHaveOneSize) {
    PlayStoryStep("math 1 scene_3");
    PlayStoryStep("wait Thing2");
    PlayFor(2);
    // The world scale includes the scales of the parents, so it compares what is seen even if the
    // two things are built differently.
    auto sizeIn = [](const char* thing) { return Ref(Ref(Find(thing))->Need("Picture")->Child(0))->WorldScale().x; };
    EXPECT_FLOAT_EQ(sizeIn("Thing1"), sizeIn("Thing2"));
}

TEST_F(MathMap, AFilmIsPaidOnceAndLeadsOn) {
    // Plays a film and returns the scene it ends in and the coins it brought, such as "scene_2
    // 10". Gold and completion are cleared first, so that calls don't influence each other.
    auto play = [](const std::string& film) {
        LevelSceneHelper::LevelId = 1;
        LevelSceneHelper::dicGold.clear();
        LevelSceneHelper::isComplete = false;
        LevelSceneHelper::LoadVideo(film, true);
        for (int i = 0; i < 50 && ActiveSceneName() != "MathVideoScene"; ++i) PlayFor(0.1);
        PlayFor(1);
        // The film may be missing and its scene already left, so there may be nothing to click.
        if (Ref<MathVideoBehaviour> films = FindComponent<MathVideoBehaviour>()) {
            films->ClickSkin();
            // A second click before any time passes must neither pay nor lead on again.
            films->ClickSkin();
        }
        auto isUnderWay = [] { return ActiveSceneName() == "MathVideoScene" || ActiveSceneName() == "TransitionScene"; };
        for (int i = 0; i < 200 && isUnderWay(); ++i) PlayFor(0.1);
        int coins = 0;
        // Sums up all entries, so a second payment shows even under another scene's name.
        for (auto& [scene, gold] : LevelSceneHelper::dicGold) coins += gold;
        return ActiveSceneName() + " " + std::to_string(coins);
    };
    OpenMap();
    EXPECT_EQ(play("lesson.mp4"), "scene_2 10") << "nobody has queued the game";
    EXPECT_EQ(play("lost.mp4"), "MathMainScene 0") << "there is no such film";
}

TEST_F(MathMap, ItsFriendSaysOneThingAtATime) {
    LevelSceneHelper::ShowBottomTips(0);
    PlayFor(1.5);
    auto* source = NewObject("Voice")->Add<AudioSource>();
    std::string heard;
    LevelSceneHelper::PlayTipsAudioClip(source, Load<AudioClip>("第一句话"), [&] { heard += "first "; });
    PlayFor(0.4);
    // Interrupts the first clip after 0.4 s. Its callback is dropped, not delayed: 5 s later only
    // "second" has been heard.
    LevelSceneHelper::PlayTipsAudioClip(source, Load<AudioClip>("第二句话"), [&] { heard += "second "; });
    PlayFor(5);
    EXPECT_EQ(heard, "second ");
    auto* friend_ = static_cast<MathLevelTips*>(LevelSceneHelper::levelTips.Get());
    friend_->ClickVom();
    PlayFor(0.5);
    EXPECT_TRUE(source->IsPlaying()) << "a tap lets it say that again";
    PlayFor(5);
    // The repetition has played to its end, but the callback belongs to the first playing and
    // isn't run again.
    EXPECT_EQ(heard, "second ");
    // Without a clip there is nothing to wait for, but the callback must still run, or whatever
    // follows the sentence would never begin.
    LevelSceneHelper::PlayTipsAudioClip(source, nullptr, [&] { heard += "silence"; });
    PlayFor(1);
    EXPECT_EQ(heard, "second silence");
}

}  // namespace
