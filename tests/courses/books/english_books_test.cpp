/*
 * Plays an English picture book from its pack to its end: how the paper folds, how spreads turn,
 * and what becomes of the child's recordings. `OpenBook::Read` packs a small book in memory,
 * chooses lesson 3 and opens a scene. The tests then tap, drag or broadcast messages, let time
 * pass with `PlayFor`, and look at components, preferences and files. `Recordings` adds a played
 * microphone and reading files on disk for the same book. Files and preferences outlive a scene,
 * so several tests open a second one to see what the first left behind.
 */
#include <set>

#include "../../engine/double_tap.h"
#include "../../net/server.h"
#include "../../shell/host_fixture.h"
#include "account/membership.h"
#include "courses/books/english/auto_flip.h"
#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_book_pro.h"
#include "courses/books/english/english_page_view.h"
#include "courses/books/english/page_fold.h"
#include "courses/books/english/share_ctl.h"
#include "engine/audio/microphone.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/run/window.h"
#include "engine/ui/button.h"
#include "hotfix/bundle_cache.h"
#include "progress/rewards/gold_behaviour.h"
#include "progress/stores/english_study_progress_service.h"
#include "ui/messenger.h"

namespace {

// ---------- How paper folds

TEST(PageFold, FollowsTheFingerAsFarAsThePaperAllows) {
    struct Case {
        const char* what;
        Vec2 finger, corner, foot;
        // Degrees between the crease and the upright, negative when the corner rises. The crease
        // runs at half the angle through which the lower edge has turned about the foot: an edge
        // turned by 11.31 degrees has its crease 5.66 above the lower edge, which is 84.34 from
        // the upright.
        float lean;
    };
    // Coordinates start at the spine, halfway up, so in a book of 1000 by 600 the lower right
    // corner rests at (500, -300). It can't get farther than 500 from the spine's foot at (0,
    // -300): a finger at (500, -200) is 509.9 away, so the corner is drawn back to (490.29,
    // -201.94). The foot of the crease is as far from the moved corner as from the resting one:
    // for (400, -340) it lies at x = 442, 58 from both.
    for (auto& [what, finger, corner, foot, lean] : {
             Case{"not lifted", {500, -300}, {500, -300}, {500, -300}, 0},
             {"along the lower edge", {100, -300}, {100, -300}, {300, -300}, 0},
             {"up into the page", {300, -100}, {300, -100}, {300, -300}, -45},
             {"below the book", {400, -340}, {400, -340}, {442, -300}, 21.8f},
             {"beyond the other side", {-900, -300}, {-500, -300}, {0, -300}, 0},
             {"straight up: the spine holds it", {500, -200}, {490.29f, -201.94f}, {0, -300}, -84.34f},
         }) {
        auto fold = FoldPage(finger, {1000, 600});
        EXPECT_NEAR(Distance(fold.corner, corner), 0, 0.1) << what;
        EXPECT_NEAR(Distance(fold.foot, foot), 0, 0.1) << what;
        EXPECT_NEAR(fold.lean, lean, 0.1) << what;
    }
}

// ---------- An open book

// Its pack has `pages` pages and one object with the book's code.
class OpenBook : public WithHost {
protected:
    // The pack and the level are in place before the scene opens. A test may call this again for a
    // fresh scene; references into the old one must not be used afterwards.
    static void Read(int pages, const std::string& scene = "EnglishPictureBookScene", const std::string& strip = "pages") {
        Enter(AppType::English);
        std::string text = "<Object name='Pages' size='0 0' pivot='0 0'><Object name='Script'/>";
        for (int i = 0; i < pages; ++i) text += "<Object name='Page" + std::to_string(i) + "' size='520 580'/>";
        text += "</Object>";
        // Without pages the pack is still valid, but its prefab has a name other than `strip`, so
        // the scene finds nothing under the name it needs.
        std::vector<PackedFiles::File> files{{"book3/Prefabs/" + (pages > 0 ? strip : "others") + ".xml", text}};
        AssetBundleManager::getInstance().assetBundle = Bundle::FromBytes(PackedFiles::Pack(files), "levelresources");
        BookSceneHelper::LevelId = 3;
        Open(scene);
    }
    // The bundle belongs to a singleton and would otherwise reach the next test.
    void TearDown() override {
        AssetBundleManager::DestoryInstance();
        WithHost::TearDown();
    }
    static EnglishBookPro& Book() { return *FindComponent<EnglishBookPro>(); }
    // The pages that lie open, on the left and on the right.
    static std::string Spread() {
        // The set drops duplicates and sorts the numbers as text, which matches the page order as
        // long as they have one digit.
        std::set<std::string> open;
        for (auto* group : FindAll<CanvasGroup>())
            if (group->object->name.starts_with("Page") && group->alpha == 1) open.insert(group->object->name.substr(4));
        return Join(std::vector(open.begin(), open.end()), " ");
    }
    // Calls the given handler on the first box that is showing. If there is none, the test fails
    // here but goes on.
    static void Answer(void (MessageBoxBehaviour::*tap)()) {
        for (auto* box : FindAll<MessageBoxBehaviour>())
            if (box->IsShowBox()) return (box->*tap)();
        ADD_FAILURE() << "nothing is asked";
    }
    static void Turn(FlipMode mode) {
        Book().TurnByItself(mode, 1);
        // Longer than the turn itself, so the spread has settled when the caller looks.
        PlayFor(1.2);
    }
};

TEST_F(OpenBook, TurnsBetweenItsFirstAndLastPages) {
    // Pages count from 0, so seven of them end with Page6 and the last spread is "5 6".
    Read(7);
    EXPECT_EQ(Spread(), "1 2");
    Turn(FlipMode::LeftToRight);
    EXPECT_EQ(Spread(), "1 2") << "nothing comes before";
    for (auto* next : {"3 4", "5 6", "5 6"}) {
        Turn(FlipMode::RightToLeft);
        EXPECT_EQ(Spread(), next);
    }
    Turn(FlipMode::LeftToRight);
    EXPECT_EQ(Spread(), "3 4");
    EXPECT_EQ(Preferences::GetInt("PaperLengthCount"), 3);
}

TEST_F(OpenBook, ACornerThatHardlyMovedFallsBack) {
    // Distances on either side of the limit: a corner let go after 9 falls back, after 10.5 the
    // page turns over.
    for (auto [moved, spread] : {std::pair(9.f, "1 2"), {10.5f, "3 4"}}) {
        Read(7);
        auto& book = Book();
        book.DragRightPageToPoint(book.EndBottomRight() - Vec2(moved, 0));
        book.ReleasePage();
        PlayFor(0.5);
        EXPECT_EQ(Spread(), spread) << moved;
        EXPECT_FALSE(book.IsTurning());
    }
}

TEST_F(OpenBook, TellsItsPagesOfEachTurn) {
    Read(7);
    std::string told;
    for (auto* what : {"Page2viewDidAppear", "Page4viewWillAppear", "Page4viewWillDisappear", "Page2viewDidDisappear", "currentPaper"})
        Messenger::AddListener(what, &Book(), [&told, what](const std::string& page) { told += std::string(what) + "=" + page + " "; });
    Messenger::AddListener("refreshNextPreBtn", &Book(), [&told] { told += "refresh"; });
    Turn(FlipMode::RightToLeft);
    EXPECT_EQ(told, "currentPaper=2 Page4viewWillAppear=Page4 Page2viewDidAppear=Page2 currentPaper=2 Page4viewWillDisappear=Page4 "
                    "Page2viewDidDisappear=Page2 refresh");
}

TEST_F(OpenBook, EndsOnceAndOnlyAfterTurningForward) {
    Read(7);
    Turn(FlipMode::RightToLeft);
    // Going back takes away the right to an end: the book is at its first spread again, and
    // "PlayerEnd" brings no coins until a page has been turned forward once more.
    Turn(FlipMode::LeftToRight);
    Messenger::Broadcast("PlayerEnd");
    PlayFor(2);
    EXPECT_FALSE(FindComponent<GoldBehaviour>());
    Turn(FlipMode::RightToLeft);
    Messenger::Broadcast("PlayerEnd");
    // The second message comes before any time has passed, so the end must be marked as reached at
    // once and not when the coins appear.
    Messenger::Broadcast("PlayerEnd");
    PlayFor(2);
    EXPECT_EQ(FindAll<GoldBehaviour>().size(), 1u);
    EXPECT_TRUE(Find("TheEnd"));
    auto lesson = EnglishStudyProgressService::getInstance().GetProgress(3);
    EXPECT_TRUE(lesson && lesson->Book == 1) << "without a microphone nobody can read it aloud";
}

TEST_F(OpenBook, TurningByItselfStaysOffOnceItIsOff) {
    Preferences::SetInt("IsAutoClip", 1);
    Read(7);
    EXPECT_FALSE(Find("btnNext"));
    Messenger::Broadcast("AutoClip");
    PlayFor(2.3);
    EXPECT_EQ(Spread(), "3 4");
    // This asks for another turn, and the switch goes off while it is pending. The first turn was
    // over within 2.3 s, so 8 s would show one that was not called off.
    Messenger::Broadcast("AutoClip");
    FindComponent<AutoFlip>()->ClipedClick();
    PlayFor(8);
    EXPECT_EQ(Spread(), "3 4");
    EXPECT_TRUE(Find("btnNext") && Find("btnPre"));
    // A new scene reads the preference again, so this shows that the switch was stored and not
    // just changed in the old scene.
    Read(7);
    EXPECT_EQ(Preferences::GetInt("IsAutoClip"), 0);
}

TEST_F(OpenBook, WithoutPagesItLeadsBack) {
    Read(0);
    EXPECT_TRUE(Shows("未获取到场景资源信息"));
    // Both arrive while the message is still open. With no pages they must neither bring coins nor
    // disturb the answer that follows.
    Messenger::Broadcast("PlayerEnd");
    Book().TurnByItself(FlipMode::RightToLeft, 1);
    PlayFor(2);
    EXPECT_FALSE(FindComponent<GoldBehaviour>());
    Answer(&MessageBoxBehaviour::OnClickCancel);
    PlayFor(6);
    EXPECT_EQ(ActiveSceneName(), "EnglishBookListScene");
}

// Without a microphone, the child may leave each page at once.
TEST_F(OpenBook, ADoubleTapTurnsOnePageWhenReadingAloud) {
    // The object with the code takes a place in the strip too, so there are four, and three turns
    // lead from index 0 to 3. A double tap that counted twice would show 2 in the first round.
    Read(3, "EnglishToReadScene", "recordContent");
    for (int page : {1, 2, 3}) {
        PlayFor(1);
        TapTwice(*Find("btnNext"));
        EXPECT_EQ(FindComponent<EnglishPageView>()->GetCurrentPageIndex(), page);
    }
}

TEST_F(OpenBook, IsOpenedFromItsCover) {
    for (auto [button, scene] : {std::pair("btnHear", "EnglishPictureBookScene"), {"btnReadAloud", "EnglishToReadScene"}}) {
        // Gives the scene behind the button a pack to open. It also leaves another scene active,
        // which the cover then replaces.
        Read(7);
        Open("samples/BookCover");
        Find(button)->Need<Button>()->Click();
        PlayFor(0.5);
        EXPECT_EQ(ActiveSceneName(), scene);
    }
}

// ---------- The child's voice

class Recordings : public OpenBook {
protected:
    static constexpr int kPages = 3;
    // The number must be the level that `Read` sets, or the tests would look into another book's
    // folders.
    BookRecordings recordings{3};

    void SetUp() override {
        OpenBook::SetUp();
        // The folder names end with a separator, which is cut off here. The result doesn't matter,
        // since the folders may not exist yet.
        for (auto* folder : {&recordings.newFolder, &recordings.keptFolder}) (void)DeleteTree(folder->substr(0, folder->size() - 1));
    }
    void TearDown() override {
        // The microphone is shared, so a sound left in it would be heard by the next test.
        Microphone::Hear(nullptr);
        OpenBook::TearDown();
    }
    // Grants the permission to record and passes other calls on. The tests of `OpenBook` run
    // without this answer, and so without a microphone.
    Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) override {
        return method == "IsAudioPermissions" ? Value(true) : OpenBook::Call(target, method, arguments);
    }
    // Stores plain text in place of sound, so that `Kept` can tell one reading from another. Pages
    // count from 0 and may leave gaps. A failed assertion ends this helper but not the test that
    // called it.
    void Say(const std::string& what, std::initializer_list<int> pages) {
        ASSERT_TRUE(MakeFolders(recordings.newFolder));
        for (int page : pages) ASSERT_TRUE(WriteFile(recordings.NewPath(page), what));
    }
    // One word for each page, "-" where no file is kept, with a space after each: pages 0 and 2
    // alone would give "first - first ".
    std::string Kept() const {
        std::string all;
        for (int page = 0; page < kPages; ++page) all += ReadFile(recordings.KeptPath(page)).ValueOr("-") + " ";
        return all;
    }
    // Opens a fresh scene, since `Show` needs its canvas. The page returned belongs to that scene
    // and is gone after the next `Read`.
    ShareCtl& Result() {
        Read(7);
        return *ShareCtl::Show(Find("Canvas"), kPages, [] {});
    }
};

TEST_F(Recordings, TheFirstReadingIsKeptAtOnceAndALaterOneWhenTheChildWantsIt) {
    Say("first", {0, 1, 2});
    Result();
    EXPECT_EQ(Kept(), "first first first ");
    // Keeping a reading also takes it out of the new ones, so the next `Say` starts from none.
    EXPECT_EQ(recordings.CountNew(kPages), 0);

    Say("second", {0, 1, 2});
    auto& page = Result();
    EXPECT_EQ(Kept(), "first first first ");
    page.SaveBtnBtnClick();
    EXPECT_TRUE(Shows("是否覆盖"));
    Answer(&MessageBoxBehaviour::OnClickConfirm);
    PlayFor(1);
    EXPECT_EQ(Kept(), "second second second ");
}

TEST_F(Recordings, AChildThatHasListenedIsntAskedAboutAnotherReading) {
    Say("first", {0, 1, 2});
    Result();
    Say("second", {0, 1, 2});
    Read(7);
    // Without the third argument the page is shown as after listening. The second reading is still
    // not kept here, and yet neither button appears.
    ShareCtl::Show(Find("Canvas"), kPages);
    EXPECT_FALSE(Find("btnAskedBack"));
    EXPECT_FALSE(Find("btnKeep"));
}

TEST_F(Recordings, AreKeptBeforeAChildRestsThatWantsToReadAgain) {
    Preferences::SetInt(EnglishUserDefaultKey::TimeLimit, 30);
    Say("first", {0, 1, 2});
    Result();
    Say("second", {0, 1, 2});
    auto& page = Result();
    // One minute past the limit of 30, so the child has to rest.
    Time::SetWall(Time::Wall() + 31 * 60);
    page.againReadBtnClick();
    // Nothing is moved before the question is answered. The reading must still be new here, and is
    // kept once the box is confirmed.
    EXPECT_EQ(recordings.CountNew(kPages), 3);
    Answer(&MessageBoxBehaviour::OnClickConfirm);
    for (int i = 0; i < 10 && ActiveSceneName() != "RestScene"; ++i) PlayFor(1);
    EXPECT_EQ(ActiveSceneName(), "RestScene");
    EXPECT_EQ(Kept(), "second second second ");
}

TEST_F(Recordings, ADeclinedReadingStartsOver) {
    Say("first", {0, 1, 2});
    Result();
    Say("second", {0, 1, 2});
    Read(kPages - 1, "EnglishToReadScene", "recordContent");  // the object with the code counts as a page
    PlayFor(0.5);
    EXPECT_FALSE(FindComponent<ShareCtl>());
    EXPECT_EQ(recordings.CountNew(kPages), 0);
}

TEST_F(Recordings, AreGoneOnceTheirBookWasCleared) {
    Say("first", {0, 1, 2});
    Result();
    Say("declined", {0, 1, 2});
    // Clears both the kept and the new reading, so opening the book again has nothing to show a
    // result for.
    recordings.DeleteAll();
    EXPECT_EQ(Kept(), "- - - ");
    Read(kPages - 1, "EnglishToReadScene", "recordContent");
    PlayFor(0.5);
    EXPECT_FALSE(FindComponent<ShareCtl>());
}

TEST_F(Recordings, WhatCantBeKeptIsStillThere) {
    Say("first", {0, 1, 2});
    // A file under the folder's own name keeps the folder from being made, so keeping the reading
    // fails. Once it is out of the way, the three new recordings must still be there.
    auto inTheWay = recordings.keptFolder.substr(0, recordings.keptFolder.size() - 1);
    ASSERT_TRUE(WriteFile(inTheWay, "a file"));
    Result();
    ASSERT_TRUE(DeleteTree(inTheWay));
    EXPECT_EQ(recordings.CountNew(kPages), 3);
    EXPECT_TRUE(Find("btnAskedBack")) << "the way back asks again";
}

// The reply of the servers, what the parent is told in the end, and how many pages the servers have been sent by then.
TEST_F(Recordings, AreSharedOnlyWhole) {
    if (!Window::IsOpen()) Window::Open({.visible = false});  // for the poster
    PlayedServers servers;
    constexpr char kLeave[] = R"({"policy":"p","url":"u","host":"store","Signature":"s","OSSAccessKeyId":"o","key":"k","callback":"c"})";
    std::string three = Join(std::vector<std::string>(kPages, kLeave), ",");
    // The servers give one and the same answer to all requests of a case. The leaves matter to the
    // request before the uploads, `ret` to the uploads: with three leaves and "no room" the first
    // upload goes out, is refused, and the other two are not tried. With one leaf for three pages
    // nothing is sent.
    auto reply = [](const std::string& leaves, const char* ret) {
        return R"({"err_code":0,"data":{"ret":")" + std::string(ret) + R"(","buffer":"no picture","policy":[)" + leaves + "]}}";
    };
    struct {
        std::string answer;
        const char* told;
        long sent;
    } cases[] = {
        {reply(kLeave, "success"), "上传失败", 0},
        {"<html>", "网络连接超时，错误码：JsonException", 0},
        {R"({"err_code":3,"err_msg":"请先登录"})", "请先登录", 0},
        {reply(three, "no room"), "网络不好，\r\n 上传失败，请联系家长", 1},
        {reply(three, "success"), "分享给朋友", 3},
    };
    Say("RIFF", {0, 1, 2});
    for (auto& [answer, told, sent] : cases) {
        auto& page = Result();
        servers.answer = answer;
        servers.asked.clear();
        page.shareBtnClick();
        // With this tap counted as well, the last case would send six files instead of three.
        page.shareBtnClick();  // an impatient parent
        PlayFor(3);
        EXPECT_TRUE(Shows(told)) << told;
        // Only uploads carry a file named "key", which sets them apart from the request for the
        // leaves.
        EXPECT_EQ(std::ranges::count_if(servers.asked, [](auto& each) { return each.has_file("key"); }), sent) << told;
    }
}

TEST_F(Recordings, ArentRequiredWhenTheMicrophoneHearsNothing) {
    auto muted = Make<AudioClip>(44100, 1, 44100), voice = Make<AudioClip>(std::vector<float>(22050, 0.5f), 1, 44100);
    // `muted` is a second of silence, `voice` half a second of steady sound. In the last row the
    // sound goes away after the first page.
    const std::array<Shared<AudioClip>, kPages> heard[] = {{muted, muted, muted}, {voice, muted, voice}, {muted, voice, muted}, {voice, nullptr, nullptr}};
    for (auto& sounds : heard) {
        recordings.DeleteNewReading();
        // Silent before the scene opens, so that the button can't be there until a page has had
        // its turn.
        Microphone::Hear(muted);
        Read(kPages - 1, "EnglishToReadScene", "recordContent");
        EXPECT_FALSE(Find("btnNext"));
        for (auto& sound : sounds) {
            Microphone::Hear(sound);
            // Up to 20 s for each page. The wait ends as soon as the button to leave it appears.
            for (int i = 0; i < 200 && !Find("btnNext"); ++i) PlayFor(0.1);
            ASSERT_TRUE(Find("btnNext")) << "case " << &sounds - heard << ", page " << &sound - sounds.data();
            Find("btnNext")->Need<Button>()->Click();
            PlayFor(1);
        }
        PlayFor(5);
        EXPECT_EQ(ActiveSceneName(), "EnglishBookListScene");
        auto lesson = EnglishStudyProgressService::getInstance().GetProgress(3);
        EXPECT_TRUE(lesson && lesson->Book == 1);
    }
}

// A child may leave before it has heard itself.
TEST_F(Recordings, CountWithTheLastPage) {
    Microphone::Hear(Make<AudioClip>(std::vector<float>(22050, 0.5f), 1, 44100));
    Say("read", {0, 1});
    Read(kPages - 1, "EnglishToReadScene", "recordContent");
    // Worked out before the last page is read, as the sum must be reached once and not exceeded.
    int coins = Membership::Instance().Gold() + GoldBehaviour::CoinsFor(AddGoldType::BookFollowRead);
    Messenger::Broadcast("wordCurrentPageChange", kPages - 1);
    // The file of the last page is the sign that it has been read. A moment later coins and
    // progress are there, though the result page is not.
    for (int i = 0; i < 200 && !recordings.HasNew(kPages - 1); ++i) PlayFor(0.1);
    PlayFor(0.1);
    EXPECT_EQ(Membership::Instance().Gold(), coins);
    auto lesson = EnglishStudyProgressService::getInstance().GetProgress(3);
    EXPECT_TRUE(lesson && lesson->Book == 1);
    EXPECT_FALSE(FindComponent<ShareCtl>());
    PlayFor(5);
    EXPECT_TRUE(FindComponent<ShareCtl>() && FindComponent<GoldBehaviour>());
    // The coins are shown by now but must not be paid a second time.
    EXPECT_EQ(Membership::Instance().Gold(), coins);
}

TEST_F(Recordings, AreKeptWhenAChildLeavesBeforeHearingTheLastPage) {
    Say("read", {0, 1});
    Read(kPages - 1, "EnglishToReadScene", "recordContent");
    // Written after the scene has opened, as if the last page had just been recorded. Leaving the
    // scene has to notice it and keep the whole reading.
    Say("read", {2});
    Open("EnglishBookListScene");
    EXPECT_EQ(Kept(), "read read read ");
    EXPECT_TRUE(recordings.IsFinished()) << "the list of recordings shows it";
}

TEST_F(Recordings, TheLastPageStaysWhenAChildSwipesOn) {
    Read(kPages, "EnglishToReadScene", "recordContent");
    Say("read", {0, 1, 2});
    auto* pages = FindComponent<EnglishPageView>();
    auto* strip = pages->Get<ScrollView>();
    // Room for three screens side by side. Size and recordings are ready before `StartInit` runs,
    // so it begins with both.
    strip->content->SetSize(Vec2(kPages, 1) * strip->viewport->Size());
    pages->StartInit(EnglishPageView::ReadAloud);
    Messenger::Broadcast("wordCurrentPageChange", kPages - 1);
    PlayFor(0.5);
    strip->Wheel({0, -1});
    PlayFor(0.5);
    EXPECT_EQ(pages->GetCurrentPageIndex(), kPages - 1) << "by the wheel";
    using What = InputEvent::What;
    // One long and one short swipe to the left, 500 and 60 from where the finger came down. The
    // second follows without a pause.
    for (float to : {300.f, 740.f}) {  // twice, in a hurry
        for (auto& event : {InputEvent{What::PointerDown, {800, 400}}, {What::PointerMove, {780, 400}}, {What::PointerMove, {to, 400}}, {What::PointerUp, {to, 400}}}) {
            Input::Feed(event);
            // Lets a frame pass for each event, so that the swipe arrives as a movement and not
            // all at once.
            Step();
        }
    }
    PlayFor(0.5);
    EXPECT_EQ(pages->GetCurrentPageIndex(), kPages - 1) << "by a finger";
}

TEST_F(Recordings, CountUpToTheFirstGap) {
    Say("some", {0, 2});
    // Page 1 is missing, so the count stops after page 0 although page 2 exists.
    EXPECT_EQ(recordings.CountNew(kPages), 1);
}

}  // namespace
