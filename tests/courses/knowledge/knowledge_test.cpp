#include <random>
#include <thread>

#include "../../account/family.h"
#include "../../engine/double_tap.h"
#include "account/user_api.h"
#include "courses/knowledge/pages/finished_parts.h"
#include "courses/knowledge/pages/main_process.h"
#include "courses/knowledge/pages/request_base.h"
#include "courses/knowledge/parts/question_performance.h"
#include "courses/knowledge/parts/summary_performance.h"
#include "courses/knowledge/parts/video_performance.h"
#include "courses/knowledge/report/report_performance.h"
#include "engine/run/story_step.h"
#include "net/api.h"
#include "progress/limits/study_limiter.h"
#include "shell/network_alert.h"

namespace {

using Level = MainProcess::Level;

class Knowledge : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        KnowledgeMembership::Instance().SetUserInfo(Get(Make<UserApi>(CourseOf(AppType::Knowledge))->GuestLogin()).Data);
        OpenCourse();
    }
    static void OpenCourse() {
        // Also used in the middle of tests, where it throws away the open scene and starts again
        // at the albums.
        Enter(AppType::Knowledge);
        Open("BookList-ver2");
        PlayFor(2);
    }

    // Only valid while the course scene is open, as the component is not checked for null.
    static MainProcess& Course() { return *FindComponent<MainProcess>(); }
    static Level Now() { return Course().CurrentLevel(); }
    // Places count from 0 while finished parts count from 1: Cover(2, 0) is the item that is noted
    // as item 1.
    static SceneObject* Cover(int page, int place) { return Find("level" + std::to_string(page) + "/Row/Content")->Child(place); }
    static void OpenItem(int album = 0, int item = 0) {
        Course().EndingLevel1(Cover(1, album));
        PlayFor(4);
        Course().EndingLevel2(Cover(2, item));
        PlayFor(3);
    }
    static void OpenPart(int part) {
        // Child 1 is the film, 2 the questions and 3 the summary. A part that is still locked
        // stays closed, so callers check the level afterwards.
        Course().EndingLevel3(Find("BookList/level3/Content")->Child(part));
        PlayFor(4);
    }
    static bool IsShown(const char* path) {
        auto* object = Find(path);
        return object && object->IsActiveInTree();
    }
    // Asks the servers directly, past anything the program remembers itself.
    static Json Saved(int item) {
        HttpFields query{{"user_id", std::to_string(KnowledgeMembership::Instance().UserId())}, {"item_id", std::to_string(item)}};
        return (*Json::Parse(Get(Api(CourseOf(AppType::Knowledge)).Get("v1/progress/get-course-progress", query)).text))["data"];
    }
    static int SavedFilm(int item) { return Saved(item)["video"].To<int>(); }

    // Does what a child would do next, on any screen. True at the end of an item.
    static bool Play(std::mt19937& dice) {
        // An alert comes first, since nothing else should be touched while it is open.
        if (auto* alert = FindComponent<NetworkAlertBehaviour>()) {
            alert->OnClickConfirm();
            return false;
        }
        // The end of an item is looked for before the end of a part, because only this one ends
        // the round and leads home.
        if (IsShown("Complete/panel/ItemEnd/Ways")) {
            FindComponent<CompletePanel>()->OnClickHome();
            return true;
        }
        if (IsShown("Complete/panel/PartEnd")) {
            FindComponent<CompletePanel>()->OnClickNext();
            return false;
        }
        if (auto* questions = FindComponent<QuestionPerformance>(); questions && questions->IsAsking()) questions->OnClick(int(dice() % 2));
        if (auto* rockets = FindComponent<SummaryPerformance>()) rockets->OnClick();
        // Jumps close to the end once. After the jump the time is past the limit of 1000, so a
        // long film isn't sent back again and again.
        if (auto* film = FindComponent<MediaPlayer>(); film && film->IsPlaying() && film->CurrentTime() < 1000) film->Seek(film->Duration() - 500);
        if (Now() == Level::Level_1 && IsShown("level1/Row")) Course().EndingLevel1(Cover(1, int(dice() % 5)));
        else if (Now() == Level::Level_2 && IsShown("level2/Row")) Course().EndingLevel2(Cover(2, int(dice() % 6)));
        else if (Now() == Level::Level_3) Course().EndingLevel3(Find("BookList/level3/Content")->Child(1));
        return false;
    }
};

// Answers come late and in any order, one question in five fails, and every item can be played to its end.
TEST_F(Knowledge, NoItemComesToAStandstill) {
    const char* wanted = std::getenv("MOKALA_ITEMS");  // for a long run
    int items = wanted ? std::atoi(wanted) : 2;
    // A fixed seed gives the same numbers on every run.
    std::mt19937 dice(7);
    for (int item = 1; item <= items; ++item) {
        double begun = Time::Now();
        for (bool isDone = false; !isDone;) {
            // A new fault for each round of 15 steps: an error one time in five, otherwise a delay
            // between 0 and 1.9 s.
            Standin::Misbehave("*", dice() % 5 == 0 ? "error" : "delay " + std::to_string(dice() % 20 / 10.0));
            for (int step = 0; step < 15; ++step) {  // late answers need the clock to go on, so nothing waits for them here
                Step();
                if (step % 5 == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            isDone = Play(dice);
            // Measured in game time for each item, so a page that waits forever ends the test and
            // names the item and level.
            ASSERT_LT(Time::Now() - begun, 600) << "item " << item << ", level " << int(Now());
        }
    }
    Standin::BehaveWell();
    // Time for reports that failed or were late to be sent once more before the servers are asked.
    PlayFor(40);
    int saved = 0;
    // Five albums of six items make 30. Which ones were played is left to the dice, so all are
    // added up.
    for (int item = 1; item <= 30; ++item) saved += Saved(item)["practice_num"].To<int>();
    EXPECT_EQ(saved, items) << "each end counts once, however often it was sent";
}

TEST_F(Knowledge, WhatIsFinishedOpensTheNextPartAndReachesTheServersLater) {
    OpenItem();
    OpenPart(2);
    EXPECT_EQ(Now(), Level::Level_3) << "the questions wait for the film";
    Standin::Misbehave("v1/progress/save-course-progress", "error");
    FinishedParts::getInstance().Add({1, 1, "video"});
    // The page of the item is left and entered again so that it shows the newly finished film.
    Course().BackClick();
    PlayFor(4);
    Course().EndingLevel2(Cover(2, 0));
    PlayFor(3);
    OpenPart(2);
    EXPECT_EQ(Now(), Level::Question);
    // The questions opened on the word of the device alone; the servers refused the film.
    EXPECT_EQ(SavedFilm(1), 0);

    // The finished film has to survive the restart on the device, as nothing finishes it a second
    // time.
    RestartProgram();
    Standin::BehaveWell();
    OpenCourse();
    PlayFor(1);
    EXPECT_EQ(SavedFilm(1), 1);
}

TEST_F(Knowledge, TheFingerLeadsFromAFinishedAlbumToTheNextOne) {
    constexpr int kItems = 6;
    // A hidden finger counts as standing at the origin, which is no place that the test expects.
    auto shown = [] { return IsShown("Front/Finger") ? Find("Front/Finger")->Position() : Vec3{}; };
    for (int item = 1; item <= kItems; ++item)
        for (auto* part : {"video", "question", "summary"}) FinishedParts::getInstance().Add({1, item, part});
    PlayFor(10);
    // All six items are finished, yet the finger still points at this album until it has been
    // opened once.
    EXPECT_EQ(shown(), Cover(1, 0)->Position()) << "nobody has looked into the album yet";
    Course().EndingLevel1(Cover(1, 0));
    PlayFor(14);
    auto* back = Find("backCanvas/btnBack");
    EXPECT_EQ(shown(), back->Position()) << "nothing is left here";
    TapTwice(*back);
    PlayFor(12);
    ASSERT_TRUE(FindComponent<MainProcess>()) << "who taps twice stays in the course";
    EXPECT_EQ(shown(), Cover(1, 1)->Position());
}

TEST_F(Knowledge, ARefusedPartLetsTheOthersGoAhead) {
    // Only reports about item 1 are refused. The one about item 2 comes after it and must not wait
    // for it.
    Standin::Misbehave("v1/progress/save-course-progress", "deny item_id 1");
    for (int item : {1, 2}) FinishedParts::getInstance().Add({1, item, "video"});
    PlayFor(1);
    EXPECT_EQ(SavedFilm(1), 0);
    EXPECT_EQ(SavedFilm(2), 1);
    Standin::BehaveWell();
    OpenCourse();
    PlayFor(1);
    // The refused part was kept and sent again when the course was opened anew.
    EXPECT_EQ(SavedFilm(1), 1);
}

TEST_F(Knowledge, AResetAlsoDropsProgressThatIsStillBeingSent) {
    Standin::Misbehave("v1/progress/save-course-progress", "delay 2");
    FinishedParts::getInstance().Add({1, 1, "video"});
    // The report is now on its way and takes 2 s. The reset comes in between, and the wait of 3 s
    // afterwards is long enough for a late arrival to show.
    PlayFor(0.5);
    Standin::BehaveWell();
    EXPECT_TRUE(Get(RequestBase::CleanProgress()));
    PlayFor(3);
    EXPECT_EQ(SavedFilm(1), 0);
}

// The fault is shown at most once, and the way back works.
TEST_F(Knowledge, AChildCanLeaveWhenContentIsMissing) {
    // A null text stands for a fault the child isn't told about: a missing picture must not keep
    // the questions from being asked.
    struct {
        const char *path, *fault;
        int part;
        Level level;
        const char* told;
    } const cases[] = {
        {"packs/knowledge/films/1.mp4", "error", 1, Level::Play, "与服务器断开连接，请重试"},
        {"v1/question/all", "garbage", 2, Level::Question, "题目暂未上传"},
        {"v1/question/all", "error", 2, Level::Question, "与服务器断开连接，请重试"},
        {"v1/summary/all", "garbage", 3, Level::Summary, "题目暂未上传"},
        {"knowledge/picture/eagle.svg", "error", 2, Level::Question, nullptr},
    };
    OpenItem();
    for (auto* part : {"video", "question"}) FinishedParts::getInstance().Add({1, 1, part});
    for (auto& c : cases) {
        SCOPED_TRACE(c.path);
        // Every round begins and ends on the page of the item, so going back always leads to the
        // list of items first.
        Course().BackClick();
        PlayFor(4);
        Course().EndingLevel2(Cover(2, 0));
        PlayFor(3);
        Standin::Misbehave(c.path, c.fault);
        OpenPart(c.part);
        // Leaves time for repeated requests to fail before the message is looked for.
        PlayFor(16);
        EXPECT_EQ(Now(), c.level);
        // With no text to look for both sides are false, and only the next check decides.
        EXPECT_EQ(c.told && Shows(c.told), c.told != nullptr);
        if (!c.told) EXPECT_TRUE(FindComponent<QuestionPerformance>()->IsAsking());
        if (auto* alert = FindComponent<NetworkAlertBehaviour>()) alert->OnClickConfirm();
        PlayFor(20);
        // Once confirmed, the alert must stay away for 20 s although the fault is still there.
        EXPECT_FALSE(FindComponent<NetworkAlertBehaviour>());
        GameManager::Instance()->HideMsg();
        Standin::BehaveWell();
        Course().ConfirmBackToMenu(true);
        PlayFor(2);
        EXPECT_EQ(Now(), Level::Level_3);
        EXPECT_TRUE(IsShown("backCanvas/btnBack"));
    }
}

TEST_F(Knowledge, AnItemIsNoWhiteSquareUntilItsPictureComes) {
    Standin::Misbehave("knowledge/scene/1.svg", "error");
    OpenItem();
    auto* picture = Find("BookList/level3/Content/item1/img")->Need<Image>();
    auto before = picture->sprite;
    // Something is shown while the picture is missing. Later it has to be replaced by a different
    // sprite, not merely still be there.
    EXPECT_TRUE(before);
    Standin::BehaveWell();
    PlayFor(20);
    EXPECT_TRUE(picture->sprite && picture->sprite != before);
}

TEST_F(Knowledge, ARocketGetsItsPictureLateRatherThanNever) {
    for (auto* part : {"video", "question"}) FinishedParts::getInstance().Add({1, 1, part});
    OpenItem();
    Standin::Misbehave("knowledge/picture/eagle.svg", "error");
    OpenPart(3);
    ASSERT_EQ(Now(), Level::Summary);
    PlayFor(25);
    auto* window = Find("Rockets")->FindBelow("hz")->Need<Image>();
    ASSERT_TRUE(window->object->IsActiveInTree());
    // The object is active but its image is switched off, as an image without a sprite would be
    // drawn white.
    EXPECT_FALSE(window->IsActiveAndEnabled()) << "a white square";
    Standin::BehaveWell();
    PlayFor(20);
    EXPECT_TRUE(window->IsActiveAndEnabled() && window->sprite);
}

TEST_F(Knowledge, TheReportHasNoWhiteFieldsWhileItsPicturesCome) {
    Standin::Misbehave("*", "delay 2");
    FindComponent<ReportPerformance>(true)->Init();
    PlayStoryStep("wait album1");
    auto* title = Find("album1")->Need<Image>("Title");
    EXPECT_FALSE(title->IsEnabled());
    // Everything answers 2 s late and several answers are needed in turn, so this looks once a
    // second for up to 20 s.
    for (int i = 0; i < 20 && !title->IsEnabled(); ++i) PlayFor(1);
    EXPECT_TRUE(title->IsEnabled() && title->sprite);
}

TEST_F(Knowledge, SharingAtTheEndLeadsOnToTheItems) {
    OpenItem();
    for (auto* part : {"video", "question"}) FinishedParts::getInstance().Add({1, 1, part});
    // The summary stays locked until the page is entered again with the film and the questions
    // finished.
    Course().BackClick();
    PlayFor(4);
    Course().EndingLevel2(Cover(2, 0));
    PlayFor(3);
    OpenPart(3);
    FindComponent<CompletePanel>()->OpenCollect();
    PlayFor(3);
    EXPECT_EQ(Now(), Level::Level_2);
    // The call to the host is matched only up to its bracket, spelled as the program spells it.
    EXPECT_TRUE(std::ranges::any_of(calls, [](auto& call) { return call.starts_with("KonwledgeShare("); }));
}

TEST_F(Knowledge, AnAlbumWithoutItemsLeadsBack) {
    Standin::Misbehave("v1/album-item/list", "garbage");
    Course().EndingLevel1(Cover(1, 2));
    PlayFor(4);
    EXPECT_TRUE(Shows("题目暂未上传"));
    EXPECT_EQ(Now(), Level::Level_1);
    EXPECT_TRUE(IsShown("level1/Row"));
}

TEST_F(Knowledge, NobodyRestsDuringAPart) {
    // Set before play begins. The 60 s spent in each part below are meant to use up this limit.
    Preferences::SetInt(CourseOf(AppType::Knowledge).Key(UserDefaultKey::TimeLimit), 1);
    StudyLimiter::Of(AppType::Knowledge).BeginPlay();
    OpenItem();
    FinishedParts::getInstance().Add({1, 1, "video"});
    Course().BackClick();
    PlayFor(4);
    Course().EndingLevel2(Cover(2, 0));
    PlayFor(3);
    OpenPart(2);
    PlayFor(60);
    EXPECT_EQ(ActiveSceneName(), "BookList-ver2");
    // The time is already up, but the rest only comes once the part is left.
    Course().ConfirmBackToMenu(true);
    PlayFor(3);
    EXPECT_EQ(ActiveSceneName(), "RestScene");

    // Ends the rest and leads back to the albums, where the second half starts. This time the
    // child asks for another round instead of leaving.
    StudyLimiter::Of(AppType::Knowledge).ResetPlayTime();
    PlayFor(5);
    OpenItem();
    OpenPart(2);
    PlayFor(60);
    EXPECT_EQ(ActiveSceneName(), "BookList-ver2");
    FindComponent<CompletePanel>()->OnClickReplay();
    PlayFor(3);
    EXPECT_EQ(ActiveSceneName(), "RestScene") << "not after another round";
}

// Each part is left halfway, when something that belongs to its later course is on the screen: the
// avatar or the first rocket. On the second visit this must be hidden by the time the stage shows.
TEST_F(Knowledge, NothingOfTheLastTimeShowsWhenAPartOpens) {
    const struct { int part; const char* stage; const char* left; } kParts[] = {
        {2, "Questions/Stage", "Questions/Stage/learning_avatar"}, {3, "Rockets/Stage", "Rockets/Stage/Room/Space/Rocket1"}};
    for (auto* part : {"video", "question"}) FinishedParts::getInstance().Add({1, 1, part});
    OpenItem();
    for (auto& [part, stage, left] : kParts) {
        auto* tile = Find("BookList/level3/Content")->Child(part);
        Course().EndingLevel3(tile);
        // Gives up after 30 s. The questions are answered rightly so that they move on.
        for (int i = 0; i < 300 && !IsShown(left); ++i) {
            PlayFor(0.1);
            if (auto* questions = FindComponent<QuestionPerformance>(); questions && questions->IsAsking()) questions->OnClick(questions->RightChoice());
        }
        ASSERT_TRUE(IsShown(left));
        Course().ConfirmBackToMenu(true);
        PlayFor(3);
        Course().EndingLevel3(tile);
        for (int i = 0; i < 300 && !IsShown(stage); ++i) PlayFor(0.1);
        EXPECT_FALSE(IsShown(left)) << left;
        Course().ConfirmBackToMenu(true);
        PlayFor(3);
    }
}

TEST_F(Knowledge, AHintComesOnlyWhenAChildDoesNothing) {
    FinishedParts::getInstance().Add({1, 1, "video"});
    for (bool touches : {false, true}) {
        OpenItem();
        OpenPart(2);
        // Starts the watch at the second question's sound, so both rounds begin at the same point.
        for (int i = 0; i < 300 && !Find("audio_subject_2"); ++i) PlayFor(0.1);
        ASSERT_TRUE(Find("audio_subject_2"));
        for (auto what : {InputEvent::What::PointerDown, InputEvent::What::PointerUp})
            if (touches) {
                Input::Feed({what, {640, 700}});
                Step();
            }
        bool isHeard = false;
        for (int i = 0; i < 80; ++i) {
            PlayFor(0.1);
            // Looked for every 0.1 s over 8 s, as the sound may be gone again before the end.
            isHeard |= bool(Find("temp_audio"));
        }
        EXPECT_EQ(isHeard, !touches);
        OpenCourse();
    }
}

TEST_F(Knowledge, APartMayEndWithItsScene) {
    OpenItem();
    for (int part : {1, 2, 3}) {
        for (auto* name : {"video", "question"}) FinishedParts::getInstance().Add({1, 1, name});
        OpenPart(part);
        // Opens the scene anew while the part is still running. No performance may be left over
        // from it, and the course starts at the albums.
        OpenCourse();
        EXPECT_EQ(Now(), Level::Level_1);
        EXPECT_EQ(FindComponent<IPerformance>(), nullptr);
        OpenItem();
    }
}

TEST(FilmBar, SaysTheTimeInWholeSeconds) {
    // 59960 already counts as a full minute while 59940 stays at 59 s, so the time is neither
    // simply cut off nor rounded to the nearest second. 3725400 is one hour, two minutes and five
    // seconds.
    std::pair<float, const char*> cases[] = {{0, "00:00:00"}, {59960, "00:01:00"}, {3725400, "01:02:05"}, {59940, "00:00:59"}};
    for (auto& [milliseconds, text] : cases) EXPECT_EQ(FilmPlayer::TimeText(milliseconds, true), text);
}

TEST(KnowledgeServers, MayWriteNumbersAsTexts) {
    // An empty text where a number belongs must not make the whole answer fail; both entries have
    // to be read.
    auto progress = ReadData<std::vector<AlbumProgressData>>(R"({"data":[{"item_id":"12","finish":""},{"item_id":13,"finish":1}]})");
    ASSERT_EQ(progress.size(), 2u);
    EXPECT_EQ(progress[0].item_id, 12);
    EXPECT_EQ(progress[1].finish, 1);
}

}  // namespace
