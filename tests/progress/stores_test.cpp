/*
 * Plays levels in four courses and checks what is left after lost files, refusing servers, a full
 * disk or a new start of the program. An update changes the local record at once and is sent in
 * the background while `PlayFor` runs; `Merge` joins the server's list with the local one and
 * sends what is still owed. The services show what the child sees, the Dal calls what the server
 * holds. `World::Shutdown` followed by `Open` drops what is in memory, so later answers rest on
 * files.
 */
#include "../account/family.h"
#include "../engine/full_disk.h"
#include "engine/io/files.h"
#include "engine/run/window.h"
#include "progress/rewards/gold_service.h"
#include "progress/rewards/level_gold_service.h"
#include "progress/stores/english_study_progress_service.h"
#include "progress/stores/math_study_progress_service.h"
#include "progress/stores/progress_service.h"
#include "account/user_api.h"
#include "account/user_api_spell.h"

namespace {

class Stores : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        for (auto course : {AppType::Chinese, AppType::English, AppType::Math}) CourseMembership::Of(course).SetUserInfo(LogIn());
        auto pinyin = Get(Make<UserDalSpell>()->MobileLogin("13800000001"));
        MembershipPinYin::Instance().SetUser(pinyin.Data);
    }
    static UserInfo LogIn() { return Get(Make<UserDal>()->MobileLoginByOther("13800000001")).Data; }

    // After `DeleteLocalProgress`, `Merge` brings what another tablet of the same family would get.
    static void Merge(AppType course) { (void)Get(CourseProgress::Of(course).Merge()); }
    // Shuts the program down before deleting, so that no store in memory can bring the records
    // back. The tests merge afterwards without a new login.
    void DeleteLocalProgress() {
        World::Shutdown();
        for (auto* place : {"/Config", "/english/Config", "/math/Config", "/PinYin/Config"}) (void)DeleteTree(folder + place);
        Open("ComingSoonScene");
    }
};

TEST_F(Stores, EveryCourseIsThereAgainOnAnotherTablet) {
    StudyProgressService::getInstance().UpdateProgressForLevel(7, StudyType::Game, 1);
    EnglishStudyProgressService::getInstance().UpdateProgressForLevel(3, EnglishStudyType::Book, 1);
    MathStudyProgressService::getInstance().UpdateProgressForLevel(2, StudyType::Game, 1, 2);
    MathStudyProgressService::getInstance().UpdateProgressForLevel(2, StudyType::Exam, 85);
    MathSceneProgressService::getInstance().UpdateProgressForScene(2, "scene_2", 6, 4);
    // The total follows the latest update while the finished number keeps its highest: 6, 4 and
    // then 5, 3 end as 5, 4.
    MathSceneProgressService::getInstance().UpdateProgressForScene(2, "scene_2", 5, 3);
    MathSceneProgressService::getInstance().UpdateCloud();
    ProgressService::getInstance().UpdateProgressForIndex(6, LevelResTypeSpell::Write, 100);  // the second one of level 7
    ProgressService::getInstance().UpdateProgressForLevel(1, LevelResTypeSpell::Exam, 60);
    PlayFor(1);
    DeleteLocalProgress();
    // Without this check the ones below could pass on records that had stayed on the device.
    EXPECT_FALSE(StudyProgressService::getInstance().CompleteGame(7));

    for (auto course : {AppType::Chinese, AppType::English, AppType::Math, AppType::Spell}) Merge(course);
    EXPECT_TRUE(StudyProgressService::getInstance().CompleteGame(7));
    EXPECT_EQ(EnglishStudyProgressService::getInstance().GetProgress(3)->Book, 1);
    auto math = MathStudyProgressService::getInstance().GetProgress(2);
    EXPECT_EQ(std::tuple(math->Game, math->Star, math->Exam), std::tuple(1, 2, 85));
    auto scene = MathSceneProgressService::getInstance().GetProgress(2, "scene_2");
    EXPECT_EQ(std::tuple(scene->total_num, scene->finish_num), std::tuple(5, 4));
    auto pinyin = ProgressService::getInstance().GetProgress(7);
    EXPECT_EQ(std::tuple(pinyin->Write, pinyin->Write2), std::tuple(0, 100));
    EXPECT_FLOAT_EQ(ProgressService::getInstance().GetLevelProgress(*pinyin), 20);  // a game, two to write, two to read
    auto exam = ProgressService::getInstance().GetProgress(1);
    EXPECT_EQ(exam->ExamDate, DataConverter::TimeStampToString(DataConverter::TimeToTimeStamp(), "yyyy-MM-dd"));
    auto stored = ReadFile(folder + "/PinYin/Config/LessonProgress_" + MembershipPinYin::Instance().UserId() + ".txt");
    ASSERT_TRUE(stored);
    EXPECT_EQ(stored->find("LevelId"), std::string::npos) << "readable";
}

TEST_F(Stores, ARefusedLevelHoldsUpNoOtherAndIsSentAgain) {
    // Gives for a course the address that will fail, a way to play a level, and the number of
    // levels which the server, not the device, holds.
    struct { AppType course; const char* path; void (*play)(int level); std::function<size_t()> arrived; } cases[] = {
        {AppType::Chinese, "v1/progress/progress-new", [](int level) { StudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1); },
         [] { return Get(StudyProgressDal::GetStudyProgress()).list.size(); }},
        {AppType::English, "v1/progress/progress",
         [](int level) { EnglishStudyProgressService::getInstance().UpdateProgressForLevel(level, EnglishStudyType::Game, 1); },
         [] { return Get(EnglishStudyProgressDal::GetStudyProgress()).list.size(); }},
        {AppType::Spell, "v1/progress/progress", [](int level) { ProgressService::getInstance().UpdateProgressForLevel(level, LevelResTypeSpell::Game, 100); },
         [] { return Get(StudyDalSpell::GetStudyProgress()).list.size(); }}};
    for (auto& c : cases) {
        SCOPED_TRACE(CourseOf(c.course).name);
        // Level 1 is refused first, so levels 2 and 3 have to get past it: two arrive. The merge
        // then sends level 1 again, which makes three.
        Standin::Misbehave(c.path, "deny scene_id 1");
        for (int level : {1, 2, 3}) c.play(level);
        PlayFor(0.5);
        EXPECT_EQ(c.arrived(), 2u);
        Standin::BehaveWell();
        Merge(c.course);
        PlayFor(0.5);
        EXPECT_EQ(c.arrived(), 3u);
    }
}

// An empty list from a server takes nothing away.
TEST_F(Stores, WhatWasPlayedWithoutANetworkArrivesAfterTheNextLogin) {
    Standin::Misbehave("*", "refuse");
    MathStudyProgressService::getInstance().UpdateProgressForLevel(2, StudyType::Game, 1, 2);
    MathSceneProgressService::getInstance().UpdateProgressForScene(2, "scene_2", 6, 4);
    // The unsent records have to come back from the disk, as the new start has nothing else to go
    // by: the servers have refused them.
    World::Shutdown();
    Open("ComingSoonScene");
    Standin::BehaveWell();
    Merge(AppType::Math);
    PlayFor(0.5);
    EXPECT_EQ(Get(MathStudyProgressDal::GetStudyProgress()).list.size(), 1u);
    EXPECT_EQ(Get(MathStudyProgressDal::GetSceneProgress()).Data.size(), 1u);
}

TEST_F(Stores, WhatWasLearnedOnAFullDiskIsKeptOnceThereIsRoom) {
    Standin::Misbehave("*", "refuse");
    {
        FullDisk full;
        StudyProgressService::getInstance().UpdateProgressForLevel(7, StudyType::Game, 1);
        ProgressService::getInstance().UpdateProgressForLevel(2, LevelResTypeSpell::Game, 100);
        PlayFor(1);
        // With no room for a file, destroying the instance could lose the record; the next
        // instance has to know it all the same. It is destroyed again below, so that the record
        // has to outlive that instance too.
        ProgressService::DestoryInstance();  // the child leaves the course
        EXPECT_TRUE(ProgressService::getInstance().CompleteGame(2));
        ProgressService::DestoryInstance();
    }
    // There is room again and the servers still refuse, so after this start both levels can come
    // from the disk alone.
    World::Shutdown();
    Open("ComingSoonScene");
    EXPECT_TRUE(StudyProgressService::getInstance().CompleteGame(7));
    EXPECT_TRUE(ProgressService::getInstance().CompleteGame(2));
}

TEST_F(Stores, ALevelOfTheOldFormatBecomesSixAndIsImportedOnce) {
    auto old = folder + "/Config/LessonProgress_" + std::to_string(Membership::Instance().UserId()) + ".txt";
    DeleteLocalProgress();
    ASSERT_TRUE(MakeFolders(folder + "/Config"));
    // Old level 2 becomes (2 - 1) * 6 + 1 = 7 up to 2 * 6 = 12; the entry with level 0 yields
    // nothing.
    ASSERT_TRUE(WriteFile(old, R"([{"UserId":0,"LevelId":2,"Game":1,"Exam":0,"Star":3},{"UserId":0,"LevelId":0,"Game":1,"Exam":0,"Star":0}])"));
    Merge(AppType::Chinese);
    PlayFor(0.5);
    std::vector<int> levels;
    for (auto& record : StudyProgressService::getInstance().GetList()) levels.push_back(record->LevelId);
    EXPECT_EQ(levels, (std::vector{7, 8, 9, 10, 11, 12}));
    EXPECT_EQ(Get(StudyProgressDal::GetStudyProgress()).list.size(), 6u);

    bool isReset = false;
    StudyProgressService::getInstance().ResetProgress([&](bool done) { isReset = done; });
    PlayFor(1);
    EXPECT_TRUE(isReset);
    // The old file must not be imported a second time: after the reset its six levels would be
    // back.
    World::Shutdown();
    Open("ComingSoonScene");
    Merge(AppType::Chinese);
    EXPECT_TRUE(StudyProgressService::getInstance().GetList().empty()) << "the reset is undone";
}

TEST_F(Stores, NonsenseChangesNothing) {
    auto& store = MathStudyProgressService::getInstance();
    store.UpdateProgressForLevel(4, StudyType::Game, 1, 2);
    int other = MathMembership::Instance().UserId() + 1;
    // Levels 31 and -1, a game of 2, a star of -1 and a record of another user are dropped. Those
    // without a user count as the child's own: for level 4 one star is less than the two it has,
    // and three replace them.
    store.CompareCloudProgress({{.LevelId = 31, .Game = 1}, {.LevelId = -1, .Game = 1}, {.LevelId = 5, .Game = 2}, {.LevelId = 6, .Star = -1},
                                {.UserId = other, .LevelId = 7, .Game = 1}, {.LevelId = 4, .Star = 1}, {.LevelId = 4, .Star = 3}});
    ASSERT_EQ(store.GetList().size(), 1u);
    EXPECT_EQ(store.GetProgress(4)->Star, 3);
}

TEST_F(Stores, AHigherScoreFromAnotherDeviceBringsItsDate) {
    auto& store = ProgressService::getInstance();
    store.UpdateProgressForIndex(1, LevelResTypeSpell::Exam, 60);
    auto today = store.GetProgress(1)->ExamDate;
    // 50 is below 60, so the date stays as well. 85 below is higher and brings its date along,
    // though that is older than today's.
    store.CompareCloudProgress({{.LevelId = 1, .Exam = 50, .ExamDate = "2020-01-01"}});
    EXPECT_EQ(store.GetProgress(1)->ExamDate, today);
    store.CompareCloudProgress({{.LevelId = 1, .Exam = 85, .ExamDate = "2020-01-02"}});
    EXPECT_EQ(store.GetProgress(1)->Exam, 85);
    EXPECT_EQ(store.GetProgress(1)->ExamDate, "2020-01-02");
}

TEST_F(Stores, WhatIsNextLeavesOutTestsAndKnownCharacters) {
    auto& store = StudyProgressService::getInstance();
    EXPECT_EQ(store.StudyingLevel(), 1);
    for (int level : {1, 2, 3, 4, 5}) store.UpdateProgressForLevel(level, StudyType::Game, 1);
    // With 1 to 5 done, 6 is passed over and 7 comes next; asked for what follows 7, the store
    // says 8. `OldStudyingLevel` doesn't leave 6 out.
    EXPECT_EQ(store.StudyingLevel(), 7);
    EXPECT_EQ(store.StudyingLevel(7), 8);
    EXPECT_EQ(store.OldStudyingLevel(), 6);
}

TEST_F(Stores, ThreePartsOfAnEnglishLevelEarnItsBonusOnce) {
    currentAppType = AppType::English;
    for (auto part : {EnglishStudyType::Game, EnglishStudyType::Assessment, EnglishStudyType::Book, EnglishStudyType::Spell})
        EnglishStudyProgressService::getInstance().UpdateProgressForLevel(3, part, 1);
    PlayFor(0.5);
    int before = Membership::Instance().Gold();
    LevelGoldService::getInstance().CheckReward();
    PlayFor(0.5);
    int after = Membership::Instance().Gold();
    EXPECT_GT(after, before);
    // Progress of level 3 earns the reward numbered 4, the same number that `AddReward` gets
    // below.
    EXPECT_TRUE(Shows("LV.4"));
    // Left open, this panel would make the last check fail.
    FindComponent<LevelGoldBehaviour>()->ClickClose();
    PlayFor(0.1);

    LevelGoldService::getInstance().AddReward(4);  // the server knows that it was given
    LevelGoldService::getInstance().CheckReward();
    PlayFor(0.5);
    EXPECT_EQ(Membership::Instance().Gold(), after);
    EXPECT_FALSE(Shows("LV.4"));
}

TEST_F(Stores, CoinsEarnedWithoutNetworkCountAfterALogin) {
    Standin::Misbehave("v1/credit/batch", "error");
    GoldService::getInstance().Earn(AddGoldType::Game, 10, 7);
    GoldService::getInstance().UpdateToClound();
    PlayFor(0.5);
    Membership::Instance().Loginout();
    Membership::Instance().SetUserInfo(LogIn());
    // The server knows of 0 coins and 10 are waiting here; the sum is shown. Once they are sent it
    // is 10 and none, not 20.
    EXPECT_EQ(Membership::Instance().Gold(), 10);
    Standin::BehaveWell();
    GoldService::getInstance().UpdateToClound();
    PlayFor(0.5);
    EXPECT_TRUE(GoldService::getInstance().GetList().empty());
    EXPECT_EQ(Membership::Instance().Gold(), 10);
    EXPECT_EQ(LogIn().Credit, 10);
}

TEST_F(Stores, CoinsOnTheirWayCountOnceThoughSomebodyClosesTheWindow) {
    GoldService::getInstance().Earn(AddGoldType::Game, 10, 7);
    GoldService::getInstance().UpdateToClound();
    // The window may close only when the answer is in. Closing earlier would leave the 10 coins in
    // the list, to be sent a second time at the next start.
    for (Window::Quit(); !Window::WantsToClose();) Step();
    EXPECT_TRUE(GoldService::getInstance().GetList().empty());
    EXPECT_EQ(LogIn().Credit, 10);
}

}  // namespace
