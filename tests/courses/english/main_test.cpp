/*
 * Checks the main scene of the English course: which part comes next, when a lesson turns a tap
 * away, what its end pays and stores, how its films are skipped and how its tests and books are
 * opened. EnglishMain writes straight into the progress store, while LessonParts signs in as a
 * guest and fetches catalogues so that packs can be downloaded. The current lesson and its coins
 * are static in LevelSceneHelper, so tests set them before opening the scene that reads them.
 */
#include "../../engine/double_tap.h"
#include "../with_packs.h"
#include "account/membership.h"
#include "account/user_api.h"
#include "base/preference_keys.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_draw_controller.h"
#include "courses/english/main/english_lesson_controller.h"
#include "courses/english/main/english_lessons.h"
#include "courses/english/main/english_main_new_view.h"
#include "courses/english/main/english_video_behaviour.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/english_test_controller.h"
#include "courses/level/level_scene_helper.h"
#include "engine/run/folders.h"
#include "hotfix/hot_patch_ctrl.h"
#include "progress/limits/study_limiter.h"
#include "progress/rewards/gold_behaviour.h"

namespace {

class EnglishMain : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        Enter(AppType::English);
    }
    static void Finish(int lesson, EnglishStudyType part) { EnglishStudyProgressService::getInstance().UpdateProgressForLevel(lesson, part, 1); }
    // Finishes all four parts; a lesson that lacks one would still be named by Next.
    static void FinishLesson(int lesson) {
        for (auto part : {EnglishStudyType::Game, EnglishStudyType::Book, EnglishStudyType::Assessment, EnglishStudyType::Spell}) Finish(lesson, part);
    }
    static std::pair<int, int> Next() {
        auto turn = NextEnglishTurn();
        return {turn.lesson, turn.part};
    }
    // Whether a tap on the lesson itself is answered with these words.
    static bool Refuses(int lesson, const std::string& words) {
        // Opened anew on each call, so that the scene shows the progress and settings stored just
        // before.
        Open("EnglishMainSceneNew");
        FindComponent<EnglishMainNewView>()->ClickPart(0, lesson);
        PlayFor(0.1);
        return Shows(words);
    }
};

// The parts are asked for in the order 0, 2, 3, 1, which is game, assessment, spelling and book,
// and not in the order of their numbers.
TEST_F(EnglishMain, TheNextThingToDoIsTheFirstThatLacks) {
    EXPECT_EQ(Next(), std::pair(1, 0));
    Finish(1, EnglishStudyType::Game);
    EXPECT_EQ(Next(), std::pair(1, 2));
    Finish(1, EnglishStudyType::Assessment);
    EXPECT_EQ(Next(), std::pair(1, 3));
    Finish(1, EnglishStudyType::Spell);
    EXPECT_EQ(Next(), std::pair(1, 1));
    Finish(1, EnglishStudyType::Book);
    EXPECT_EQ(Next(), std::pair(2, 0));
    for (int lesson = 1; lesson <= 20; ++lesson) FinishLesson(lesson);
    EXPECT_EQ(Next(), std::pair(20, 0)) << "there is no lesson 21";
    Open("EnglishMainSceneNew");
    // Pages count from 0, so lesson 20 is page 19.
    EXPECT_EQ(FindComponent<MainPageScrollView>()->GetCurrentPageIndex(), 19);
}

// Twenty lessons are a long way.
TEST_F(EnglishMain, ItsArrowsHearEveryTap) {
    Open("EnglishMainSceneNew");
    TapTwice(*Find("btnRight"), 0.4);
    PlayFor(1);
    // Both taps count, from page 0 to page 2; if the second were swallowed while the page still
    // moves, this would be 1.
    EXPECT_EQ(FindComponent<MainPageScrollView>()->GetCurrentPageIndex(), 2);
}

TEST_F(EnglishMain, LessonsComeInTheirOrderAndOneADay) {
    constexpr const char *kOrder = "要先完成上一关，才能继续学习后面的内容", *kTomorrow = "一天只能学习一个关卡，明天再来玩吧";
    EXPECT_TRUE(Refuses(2, kOrder));
    // The game alone is enough to open lesson 2; the other parts of lesson 1 may still be missing.
    Finish(1, EnglishStudyType::Game);
    // Notes that a lesson was completed today. That holds lesson 2 back only once LevelLimit is 1,
    // and never lesson 1, which has been played.
    EnglishStudyTimeService::getInstance().SetLastCompleteTime();
    EXPECT_FALSE(Refuses(2, kTomorrow)) << "the parents haven't asked for it";
    Preferences::SetInt(EnglishUserDefaultKey::LevelLimit, 1);
    EXPECT_TRUE(Refuses(2, kTomorrow));
    EXPECT_FALSE(Refuses(1, kTomorrow)) << "it was played already";
}

TEST_F(EnglishMain, ALessonWithoutPacksIsToldOf) { EXPECT_TRUE(Refuses(1, "未获取到场景资源信息")); }

TEST_F(EnglishMain, ALessonWithoutFilmsBeginsWithItsCards) {
    LevelSceneHelper::LevelId = 5;
    LevelSceneHelper::LoadCardScene();
    // With no films for lesson 5 the loader of the cards is the current one at once, and no
    // further scene is queued behind it.
    auto way = LoadingCtrl::getInstance().GetCurrent();
    auto* cards = dynamic_cast<LoadHotPatchCtrl*>(way.Get());
    ASSERT_TRUE(cards);
    EXPECT_EQ(cards->SceneName, "ClickCard");
    EXPECT_FALSE(LoadingCtrl::getInstance().HaveScene());
}

TEST_F(EnglishMain, TheEndOfALessonPaysAndCountsForToday) {
    LevelSceneHelper::LevelId = 1;
    LevelSceneHelper::Gold = 12;
    int before = Membership::Instance().Gold();
    // Complete stores the progress before the last film begins; the closing scene then pays the
    // coins.
    LevelSceneHelper::Complete();
    EXPECT_TRUE(EnglishStudyProgressService::getInstance().CompleteGame(1)) << "the child may leave the film that comes now";
    EXPECT_TRUE(EnglishStudyTimeService::getInstance().IsCompleteOnce());
    Open("EnglishLevelOverScene");
    EXPECT_EQ(Membership::Instance().Gold(), before + 12);
    // Wipes the stored progress and the note about today. Opening the closing scene without
    // Complete must not write that note again.
    Preferences::DeleteAll();
    Open("EnglishLevelOverScene");
    EXPECT_FALSE(EnglishStudyTimeService::getInstance().IsCompleteOnce()) << "it was no new lesson";
    LevelSceneHelper::Complete();  // and the child leaves the film
    // Lesson 1 was completed but its closing scene never came. When that of lesson 2 opens, it has
    // to store lesson 2 itself and not take the earlier call for its own.
    LevelSceneHelper::LevelId = 2;
    Open("EnglishLevelOverScene");
    EXPECT_TRUE(EnglishStudyProgressService::getInstance().CompleteGame(2)) << "the one before doesn't stand for it";
}

TEST_F(EnglishMain, AwardsHaveTheirWorth) {
    LevelSceneHelper::Gold = 0;
    EXPECT_EQ(GoldBehaviour::CoinsFor(AddGoldType::Game), 5);
    EXPECT_EQ(GoldBehaviour::CoinsFor(AddGoldType::Exam), 20);
    // Without a stored setting an exam is worth 20 coins; with 0 stored it drops to 5, the same as
    // a song.
    Preferences::SetInt(UserDefaultKey::Credit_Achievement, 0);
    EXPECT_EQ(GoldBehaviour::CoinsFor(AddGoldType::Exam), 5);
    EXPECT_EQ(GoldBehaviour::CoinsFor(AddGoldType::Song), 5);
}

TEST_F(EnglishMain, ButtonsThatHaveGoneStayAwayDuringTheNextFilm) {
    LevelSceneHelper::LevelId = 3;
    auto way = Make<LoadVideoSceneCtrl>();
    // Both lists go together by position, so they need the same length; here three names share one
    // film.
    way->VideoNameList = {"scene_1.mp4", "scene_2.mp4", "lesson.mp4"};
    way->VideoList.assign(3, Folders::Packaged() + "/video/vom_hops.mp4");
    LoadingCtrl::getInstance().AddScene(way);
    LoadingCtrl::getInstance().GoLoading();
    for (int i = 0; i < 100 && ActiveSceneName() != "EnglishVideoScene"; ++i) PlayFor(0.1);
    PlayFor(0.3);
    Ref<EnglishVideoBehaviour> films = FindComponent<EnglishVideoBehaviour>();
    // Two quick taps may use up only one of the three films, so the scene is still there for the
    // rest of the test.
    TapTwice(*films->btnSkin);  // which skips one film
    EXPECT_TRUE(films->controls->IsActive());
    films->CheckFullScreen();
    films->ClickSkin();
    // The controls were hidden before the next film started, and its start must not bring them
    // back.
    PlayFor(0.3);
    EXPECT_FALSE(films->controls->IsActive());
    TapTwice(*Find("Canvas/Touch"));
    EXPECT_TRUE(films->controls->IsActive()) << "a tap brings them back, and a double one doesn't hide them again";
}

TEST_F(EnglishMain, ParentsSayWhetherALessonsFilmMayBeSkipped) {
    struct Case {
        int choice;
        bool wasSeen, maySkip;
    };
    // Choice 0 allows skipping once the lesson has been seen, 1 never and 2 always. The unseen
    // cases have to come first, because Finish stores progress that the loop doesn't take back.
    for (auto [choice, wasSeen, maySkip] : {Case{0, false, false}, {1, false, false}, {2, false, true}, {0, true, true}, {1, true, false}}) {
        Preferences::SetInt(EnglishUserDefaultKey::PassTeaching, choice);
        if (wasSeen) Finish(3, EnglishStudyType::Game);
        LevelSceneHelper::LevelId = 3;
        auto way = Make<LoadVideoSceneCtrl>();
        way->VideoNameList = {"lesson.mp4"};
        way->VideoList = {Folders::Packaged() + "/video/vom_hops.mp4"};
        LoadingCtrl::getInstance().AddScene(way);
        LoadingCtrl::getInstance().GoLoading();
        for (int i = 0; i < 100 && ActiveSceneName() != "EnglishVideoScene"; ++i) PlayFor(0.1);
        PlayFor(0.1);
        EXPECT_EQ(Ref(FindComponent<EnglishVideoBehaviour>())->btnSkin->IsActive(), maySkip) << choice << wasSeen;
        // Leaves the film, or the wait in the next round would find the old scene still active and
        // end at once.
        Open("ComingSoonScene");
    }
}

// ---------- Books and tests of lessons

class LessonParts : public WithPacks {
protected:
    void SetUp() override {
        WithPacks::SetUp();
        // Signs the guest in first, so that the catalogues below are requested for a known user.
        EnglishMembership::Instance().SetUserInfo(Get(Make<UserApi>(CourseOf(AppType::English))->GuestLogin()).Data);
        Enter(AppType::English);
        (void)Get(EnglishLevelResService::getInstance().RequestResList(true));
        (void)Get(EnglishBookResService::getInstance().RequestResList(true));
        (void)Get(EnglishAssessmentResService::getInstance().RequestResList(true));
        Play("open EnglishMainSceneNew\npass 1 s");
    }
    // Makes the lesson's pack download slowly.
    template <class Packs> static void DelayDownload(int lesson) {
        auto& address = Packs::getInstance().GetResInfo(lesson)->LevelFile;
        Standin::Misbehave(address.substr(address.find("packs/")), "delay 1");
    }
};

TEST_F(LessonParts, OpenWhereAChildHasTappedLast) {
    // Lesson 1 is tapped first but arrives slowly. Half a second later the child taps lesson 2,
    // and the scene that opens must belong to 2, whichever download ends first.
    DelayDownload<EnglishAssessmentResService>(1);
    DelayDownload<EnglishBookResService>(1);
    auto* tests = FindComponent<EnglishTestController>();
    tests->EnterLevel(1);
    PlayFor(0.5);
    tests->EnterLevel(2);
    Play("wait scene EnglishAssessmentScene");
    EXPECT_EQ(AssessmentSceneHelper::LevelId, 2);

    Play("open EnglishMainSceneNew\npass 1 s");
    auto* books = FindComponent<EnglishDrawController>();
    books->EnterLevel(1);
    PlayFor(0.5);
    books->EnterLevel(2);
    Play("wait scene EnglishPictureBookScene");
    EXPECT_EQ(BookSceneHelper::LevelId, 2);
    // Cleared by hand, so that the last check of this test speaks only of the taps that follow.
    BookSceneHelper::IsNewMainScene = false;

    Play("open EnglishMainSceneNew\npass 1 s");
    FindComponent<EnglishLessonController>()->EnterLevel(2);
    Play("wait scene ClickCard\nopen EnglishMainSceneNew\npass 1 s");
    FindComponent<EnglishDrawController>()->EnterLevel(2);  // already downloaded: a voice says that it opens
    PlayFor(0.5);
    // Tapped while the voice still announces the book. The lesson has to win, and the book that
    // was given up must not leave its flag set.
    FindComponent<EnglishLessonController>()->EnterLevel(2);
    Play("wait scene ClickCard");
    EXPECT_FALSE(BookSceneHelper::IsNewMainScene) << "the next book leads back to its list";
}

TEST_F(LessonParts, AreDoneWithTheLastAnswer) {
    // The child goes back right after the last balloon or 2.4 seconds later. In both cases the
    // star has to show on Part0, so the result must be stored with the last answer and not after
    // the praise.
    for (auto* praised : {"0 s", "2.4 s"}) {  // the last film mustn't call back a child who goes home just before it
        Play("english 1\nwait scene scene_1");
        // The names are read from the scene, so the taps follow the order of its children; the
        // pause lets each question be asked.
        for (auto* balloon : Find("Balloons")->Children()) Play("pass 2 s\ntap " + balloon->name);  // they are asked for in this order
        Play(std::string("pass ") + praised + "\nkey Back\npass 1 s\ntap btnReturn\nwait Part0\nexpect Part0/Star");
    }
}

TEST_F(LessonParts, ASecondTapAtOnceDoesntStopASongThatComesSlowly) {
    (void)Get(SongResService::getInstance().RequestResList(true));
    DelayDownload<SongResService>(1);
    // Skips the guidance of a first visit, so that the taps below go to an ordinary card.
    Preferences::SetInt("UserDefaultKey_FirstSongList", 1);
    Play("open SongListScene\nwait Item0\npass 1 s");
    // The second tap lands while the delayed pack is still loading; it must neither cancel the
    // download nor keep the song from opening.
    TapTwice(*Find("Item0"));
    Play("wait scene SongScene");
}

}  // namespace
