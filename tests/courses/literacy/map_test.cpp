/*
 * Opens the real map scene for a logged-in child and checks which levels let it in, what the map
 * shows and how it copes with bad lists and packs. The fixture logs in and fetches the dictionary,
 * then each test prepares progress, preferences or lists and opens the map, and the helpers find
 * level items by object name. Services, preferences and the fields of ApplicationUtil and
 * LevelSceneHelper are shared by all of this, so the order of the steps inside a test matters:
 * each part builds on what the one before left behind.
 */
#include "../../account/family.h"
#include "../../engine/double_tap.h"
#include "account/user_api.h"
#include "base/application_util.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/map/level_item.h"
#include "courses/literacy/map/level_list_ui.h"
#include "engine/io/files.h"
#include "engine/motion/keyframe_player.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/ui/button.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/level_lists.h"
#include "progress/limits/chinese_study_time_service.h"
#include "progress/stores/study_progress_service.h"

namespace {

class Map : public Family {
protected:
    void SetUp() override {
        // The scenes need a window to be drawn in. One that is already open is used again.
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
        auto login = Get(Make<UserApi>(CourseOf(AppType::Chinese))->MobileLoginByOther("13800000001"));
        // A fatal failure in SetUp keeps the body of the test from running, so no test goes on
        // without a user.
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        Membership::Instance().SetUserInfo(login.Data);
        ASSERT_TRUE(Get(ChineseDictionaryService::getInstance().UpdateChineseDatas()));
        ApplicationUtil::tempLevelId = 0;  // the map opens where the child played last
    }
    static void OpenMap() {
        Open("MainScene");
        PlayFor(2);
    }
    static MLevelItem* Item(const std::string& name) {
        // Hidden items are searched as well, so null means that the map has no such item, not
        // merely that it is out of sight.
        for (auto* item : FindAll<MLevelItem>(true))
            if (item->object->name == name) return item;
        return nullptr;
    }
    static void Learn(int levels) {
        for (int level = 1; level <= levels; ++level) StudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1);
    }
    // What keeps a child from entering the level that stands there; "opens" when nothing does.
    static std::string Tap(const std::string& name) {
        // Asks the item for permission directly instead of clicking it, then reads the reason from
        // what popped up. The dialogs are looked for in a fixed order, and one left open from an
        // earlier call would be reported again; tests therefore destroy each dialog before the
        // next Tap that may be refused. "?" means refused without a known reason.
        auto* item = Item(name);
        if (!item) return "there is no " + name;
        if (item->CheckPermissions(item->LevelId)) return "opens";
        PlayFor(0.5);
        return FindAll("DialogSkipTip(Clone)") ? "skipped" : FindAll("MainGuideOneBack(Clone)") ? "not yet" : Shows("今天的学习任务完成了，明天再继续学习哦") ? "enough for today" : "?";
    }
    // Declaring FindAll in the class hides the engine's functions of that name, so the template
    // below passes the search for components on to them.
    static bool FindAll(const std::string& name) { return Find(name); }
    template <class T> static std::vector<T*> FindAll(bool hidden) { return engine::FindAll<T>(hidden); }
};

TEST_F(Map, LetsAChildInWhereItsParentsAllowIt) {
    // Levels 1 and 2 are learned, which makes 3 the next one, 5 out of order and 2 a repetition in
    // the checks below.
    Learn(2);
    ChineseSkipService::getInstance().Keep({"9"});
    OpenMap();
    EXPECT_EQ(Tap("level3"), "opens");
    EXPECT_EQ(Tap("level5"), "opens") << "out of order";
    EXPECT_EQ(Tap("level9"), "skipped");
    DestroyNow(Find("DialogSkipTip(Clone)"));

    ApplicationUtil::isShowSkipTips = false;  // it is shown only once
    Preferences::SetInt(UserDefaultKey::LearnInOrder, 1);
    EXPECT_EQ(Tap("level3"), "opens") << "it is next";
    EXPECT_EQ(Tap("level2"), "opens") << "again";
    EXPECT_EQ(Tap("level5"), "not yet");
    DestroyNow(Find("MainGuideOneBack(Clone)"));
    // Order is switched off again so that only the daily limit can refuse anything from here on.
    Preferences::SetInt(UserDefaultKey::LearnInOrder, 0);

    Preferences::SetInt(UserDefaultKey::LevelLimit, 1);
    // Four completions are noted, so level3 would be the fifth and still opens. One more makes
    // five, and then level3 is refused while level1, already learned, stays open.
    for (int i = 0; i < 4; ++i) ChineseStudyTimeService::getInstance().SetLastCompleteTime();
    EXPECT_EQ(Tap("level3"), "opens") << "the fifth of today";
    ChineseStudyTimeService::getInstance().SetLastCompleteTime();
    EXPECT_EQ(Tap("level1"), "opens") << "what was learned can always be played again";
    EXPECT_EQ(Tap("level3"), "enough for today");
}

TEST_F(Map, ShowsNoLanternWithoutItsCharacter) {
    OpenMap();  // so that its lists are here
    Open("ComingSoonScene");
    Kept played(ApplicationUtil::tempLevelId);
    ApplicationUtil::tempLevelId = 700;  // levels that haven't been shown yet
    // OpenMap would let 2 seconds pass, and titles that arrive late would go unnoticed. Here the
    // scene is stepped frame by frame, at most 10 times, and looked at as soon as the first
    // visible item exists.
    engine::LoadScene("MainScene");
    for (int i = 0; i < 10 && FindAll<MLevelItem>(false).empty(); ++i) Step();
    auto seen = FindAll<MLevelItem>(false);
    // Without this the loop below would pass on an empty map.
    EXPECT_FALSE(seen.empty());
    // Exams are let off, since they may stand there without a title.
    for (auto* item : seen) EXPECT_TRUE(item->spTitle->object->IsActive() || LevelListInfoService::IsExam(item->LevelId)) << item->object->name;
}

// This is the first thing that a child taps. Vom stands where the other levels hang their lanterns.
TEST_F(Map, TheLanternAboveVomOpensItsLevel) {
    // Cleared first, so that the 1 at the end can only come from the tap.
    LevelSceneHelper::LevelId = 0;
    OpenMap();
    PlayStoryStep("tap level1/Top");
    EXPECT_EQ(LevelSceneHelper::LevelId, 1);
}

TEST_F(Map, ShowsItsOtherStagesAfterADoubleTap) {
    OpenMap();
    TapTwice(*Find("btnStage"));
    PlayFor(1);
    EXPECT_TRUE(Find("switchStage/Other"));
}

TEST_F(Map, EveryToyAlongTheRoadAnswers) {
    OpenMap();
    auto toys = Ref(Find("PropsOfPage"))->Children();
    EXPECT_GE(toys.size(), 4u);
    for (auto* toy : toys) {
        toy->GetBelow<Button>()->Click();
        PlayFor(0.1);
        // A toy that answers has left state "1" within 0.1 seconds of the click.
        EXPECT_FALSE(toy->GetBelow<KeyframePlayer>()->IsInState("1")) << toy->name;
        PlayFor(10);  // only one plays at a time
    }
}

// After a restart nobody knows how many coins the game was worth; they were paid when it ended.
TEST_F(Map, AGameOfTheDictionaryPaysOnceThoughTheProgramWasClosedInIt) {
    ChineseDictionaryService::getInstance().UpdateStatus({ChineseDictionaryUserInfo::AllDone(9, Membership::Instance().UserId())});
    for (auto [type, coins] : {std::pair(LevelPlayType::Normal, 0), {LevelPlayType::Dictionary, 10}}) {
        // Written anew in each round, so the second doesn't depend on what the scene did with it
        // in the first.
        Preferences::SetText("enterToPlay", "火");
        LevelSceneHelper::playType = type;
        LevelSceneHelper::Gold = 10;
        // Gold is 10 in both rounds, yet only the round with the Dictionary type may add it.
        // Comparing with the balance just before keeps the rounds independent of each other.
        int before = Membership::Instance().Gold();
        Open("ChineseDictionaryScene");
        PlayFor(0.2);
        EXPECT_EQ(Membership::Instance().Gold() - before, coins);
    }
    // playType is static and would otherwise stay at Dictionary for the tests that follow.
    LevelSceneHelper::playType = LevelPlayType::Normal;
}

// Holes, doubles, and levels that the course doesn't have.
TEST_F(Map, ShowsWhatIsGoodOfABrokenList) {
    // The first opening fills the list that is copied and spoiled below.
    OpenMap();
    std::vector<LevelListInfo> broken;
    // The entries are copied by value, so changing an id below doesn't touch the levels that the
    // service holds.
    for (auto& level : LevelListInfoService::getInstance().GetList())
        if (level->LevelId != 4) broken.push_back(*level);
    ASSERT_GT(broken.size(), 1000u);
    broken.push_back(broken[2]);
    for (int id : {0, -3, 1440, 2000000000}) {
        // Each bad entry is a sound level with only its id changed: zero, negative, and two large
        // ones. Nothing else about it gives a reason to drop it.
        broken.push_back(broken[0]);
        broken.back().LevelId = id;
    }
    LevelListInfoService::getInstance().SetList(broken);
    // The log is emptied so that only the opening with the broken list is judged.
    ForgetRecentLog();
    OpenMap();
    EXPECT_TRUE(Item("level3"));
    EXPECT_FALSE(Item("level4"));
    EXPECT_TRUE(Item("level5"));
    // Hidden items count too, so the doubled and invalid entries can't have produced extra items
    // behind the scenes.
    EXPECT_LE(engine::FindAll<MLevelItem>(true).size(), size_t(LevelListInfoService::kLevelsOfPage));
    // Kinds are compared by their order: Assert and whatever comes after it fail the test, those
    // before it pass.
    for (auto& entry : RecentLog()) EXPECT_LT(entry.kind, LogKind::Assert) << entry.text;
}

// A fault in a pack is shown at most once, and the child comes back to where it was.
TEST_F(Map, APackThatLacksSomethingLeadsBack) {
    constexpr int kLevel = 8;
    Kept way(ApplicationUtil::mainSceneType);
    auto folder = LevelResService::getInstance().GetKindPath(kLevel, LevelResType::Recognize);
    // Goes from the running program up to the parent of its directory: /a/b/test leads to
    // /a/packaged/Res/Levels/Item1/Recognize. The test therefore depends on where the program
    // lies, not on the working directory.
    auto lesson = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "packaged/Res/Levels/Item1/Recognize";
    // Each round starts from a complete fresh copy and takes one file away, so exactly one thing
    // is missing at a time.
    for (auto* missing : {"dll/VomProject.dll", "resource_android/recognizescene", "resource_android/recognizeresources"}) {
        (void)DeleteTree(folder);
        std::filesystem::create_directories(folder);
        std::filesystem::copy(lesson, folder, std::filesystem::copy_options::recursive);
        // The names are joined without a separator, so the folder's path has to end in one. The
        // assertion stops the test if nothing could be removed, as the pack would then be whole.
        ASSERT_TRUE(DeleteTree(folder + missing));
        Open("ChineseDictionaryScene");
        ApplicationUtil::mainSceneType = 3;
        LevelSceneHelper::LevelId = kLevel;
        LevelSceneHelper::LoadRecognizeForDictionary(kLevel);
        int told = 0;
        bool wasThere = false;
        for (int i = 0; i < 100; ++i) {
            PlayFor(0.2);
            // Remembers whether another scene was ever active, even if it was left again before
            // the 20 seconds of the loop are over.
            wasThere |= ActiveSceneName() != "ChineseDictionaryScene";
            auto* box = Find("btnCancel");
            if (!box || !box->IsActiveInTree()) continue;
            ++told;
            // Closing the box at once lets a second message show itself as a second count.
            box->Need<Button>()->Click();
        }
        EXPECT_LE(told, 1) << missing;
        // Being back in the dictionary proves little alone, because the test started there. Either
        // a message or another scene must have been seen in between.
        EXPECT_TRUE(told || wasThere) << "nothing was opened without " << missing;
        EXPECT_EQ(ActiveSceneName(), "ChineseDictionaryScene") << missing;
    }
}

}  // namespace
