/*
 * Checks the hub from which the courses are entered: the page it opens on, its arrows and guides,
 * the way into a course, and what it exchanges with the server and the host. OpenHub sets the
 * edition and the stored page and then opens the scene; a test goes on by tapping or by calling
 * OnClickBtn with a course's tag. Outcomes are read from the page shown, the page stored and the
 * current course. These values and the package name outlive a scene, so SetUp and the tests set
 * them before the hub opens.
 */
#include "../account/family.h"
#include "account/main_dal.h"
#include "account/panels.h"
#include "account/user_api.h"
#include "account/user_service.h"
#include "app/hub/main_guide_one_back.h"
#include "app/hub/main_new_scene_controller.h"
#include "base/application_util.h"
#include "engine/input/input.h"
#include "engine/run/story_step.h"
#include "engine/scene/resources.h"
#include "engine/system/device.h"
#include "engine/ui/scroll_view.h"

namespace {

class Hub : public Family {
protected:
    // Starts as for a family that has been here before: a mask value of 1 keeps the first guide
    // away, which would otherwise swallow drags. The startup flag is static and would carry over
    // from an earlier test.
    void SetUp() override {
        Family::SetUp();
        Preferences::SetInt(UserDefaultKey::MainNewSceneMask, 1);
        UserDefaultKey::MainNewSayHi = 1;
        ApplicationUtil::isUserStartupPopularize = false;
    }
    void TearDown() override {
        // The package name decides the edition and belongs to the whole process, so it is put back
        // before the base class cleans up.
        Device::Get().packageName = CourseOf(AppType::Chinese).packageName;
        Family::TearDown();
    }
    // Answers the question for the channel with what the test has chosen and passes other calls on
    // to Family.
    Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) override {
        if (method == "GetUmConfigTag") return channel;
        return Family::Call(target, method, arguments);
    }

    static void LogIn() { Membership::Instance().SetUserInfo(Get(Make<UserApi>(CourseOf(AppType::Chinese))->GuestLogin()).Data); }
    // The package name and the page are set first, because the hub reads both while it opens. A
    // stored page of 0 means that no course has been entered yet.
    static void OpenHub(AppType edition = AppType::Chinese, int storedPage = 0) {
        Device::Get().packageName = CourseOf(edition).packageName;
        Preferences::SetInt(UserDefaultKey::MainNewScenePageIndex, storedPage);
        Open("MainNewScene");
    }
    static void Tap(const std::string& what) { PlayStoryStep("tap " + what); }
    static int Page() { return FindComponent<MainPageScrollView>()->GetCurrentPageIndex(); }
    static bool IsShown(const char* name) { return Find(name) != nullptr; }
    static int StoredPage() { return Preferences::GetInt(UserDefaultKey::MainNewScenePageIndex); }

    std::string channel;
};

TEST_F(Hub, OpensWhereTheFamilyWasLast) {
    // The stored number counts from 1 and the page from 0, so 5 opens page 4. With 0 or a number
    // beyond the last page, the edition's own page opens: 9 gives page 2 in the Chinese edition,
    // and so does 5 in the English one.
    struct {
        AppType edition;
        int stored, page;
    } const cases[] = {
        {AppType::Chinese, 0, 2}, {AppType::Chinese, 1, 0}, {AppType::Chinese, 5, 4}, {AppType::Chinese, 9, 2},
        {AppType::English, 0, 2}, {AppType::English, 4, 3}, {AppType::English, 5, 2},  // it has four pages
        {AppType::Math, 0, 3},    {AppType::Spell, 2, 1},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(CourseOf(c.edition).name + " " + std::to_string(c.stored));
        OpenHub(c.edition, c.stored);
        EXPECT_EQ(Page(), c.page);
        PlayFor(1);
        auto* strip = FindComponent<MainPageScrollView>();
        // The page number alone could be right while the strip still stands elsewhere, so its
        // position is compared with the stop as well.
        EXPECT_NEAR(strip->Get<ScrollView>()->HorizontalPosition(), strip->Stops()[size_t(c.page)], 0.001);
        // On the last page there is nothing further right, so the arrow is gone.
        EXPECT_EQ(IsShown("btnRight"), c.page < int(strip->Stops().size()) - 1);
    }
}

TEST_F(Hub, ASecondTapDoesNotEnterASecondCourse) {
    OpenHub();
    // Entering a course leaves the hub's scene, so this reference may turn empty before the third
    // click.
    Ref<MainNewSceneController> hub = FindComponent<MainNewSceneController>();
    hub->OnClickBtn("siwei");
    // Comes in the same frame as the first click, and the next one half a second later. Neither
    // may replace siwei, which stores 4.
    hub->OnClickBtn("ABC");
    PlayFor(0.5);
    if (hub) hub->OnClickBtn("zsk");
    PlayFor(3);
    EXPECT_EQ(StoredPage(), 4);
    EXPECT_EQ(currentAppType, AppType::Math);
}

TEST_F(Hub, AnArrowIgnoresTapsWhileVomWalks) {
    OpenHub();
    PlayFor(2);
    Tap("btnRight");
    PlayFor(0.5);
    // Half a second after the first tap the walk is still on, so this one is lost: the page goes
    // from 2 to 3 and not to 4.
    Tap("btnRight");
    PlayFor(3);
    EXPECT_EQ(Page(), 3);
    Tap("btnRight");
    PlayFor(3);
    EXPECT_EQ(Page(), 4);
    EXPECT_FALSE(IsShown("btnRight"));
    EXPECT_EQ(StoredPage(), 0) << "only a course that was entered is remembered";
}

TEST_F(Hub, TheFirstGuideStaysUntilATapAndNeverComesBack) {
    Preferences::SetInt(UserDefaultKey::MainNewSceneMask, 0);
    OpenHub();  // which logs in to the courses
    EXPECT_TRUE(IsShown("Mask"));
    // Under the mask the drag does nothing, and the page stays at 2.
    PlayStoryStep("drag 900,300 400,300");
    PlayFor(2);
    EXPECT_EQ(Page(), 2);
    // The server already answers 1 while the guide is still on the screen, before anyone has
    // tapped.
    EXPECT_EQ(Get(MainBootstrapDal::CheckBootstrap()).Data, 1);

    Tap("Title2");
    PlayFor(2);
    EXPECT_FALSE(IsShown("Mask"));
    EXPECT_EQ(Page(), 1);
    OpenHub();
    EXPECT_FALSE(IsShown("Mask"));
    // The same drag as before now turns the page from 2 to 3, which shows that it was the mask
    // that stopped it.
    PlayStoryStep("drag 900,300 400,300");
    PlayFor(2);
    EXPECT_EQ(Page(), 3);
}

TEST_F(Hub, ShowsTheFaceThatAnotherCourseHasSaved) {
    LogIn();
    auto maths = Make<UserApi>(CourseOf(AppType::Math));
    auto child = Get(maths->GuestLogin()).Data;
    MathMembership::Instance().SetUserInfo(child);
    // The new face is saved through the maths course, while the login above went through the
    // Chinese one. The hub must show it all the same.
    child.NewAvatar = 1;
    ASSERT_EQ(Get(maths->UpdateUserInfo(child)).Code, 0);
    OpenHub();
    PlayFor(1);
    EXPECT_EQ(FindComponent<ChildPortrait>()->Get<Image>()->sprite, Load<Sprite>("Sprites/Avatar/avatar_1"));
}

TEST_F(Hub, AFingerShowsWhereToTapWhenNobodyDoes) {
    OpenHub();
    // The finger comes after ten idle seconds: not yet at 9.8, but there at 10.2. A tap hides it
    // and starts the count again, so 9 s later there is still none.
    PlayFor(9.8);
    EXPECT_FALSE(IsShown("Finger"));
    PlayFor(0.4);
    EXPECT_TRUE(IsShown("Finger"));
    Tap("btnLeft");
    EXPECT_FALSE(IsShown("Finger"));
    PlayFor(9);
    EXPECT_FALSE(IsShown("Finger"));
}

TEST_F(Hub, NoFingerPointsWhileAParentTypes) {
    OpenHub();
    PlayFor(1);
    Tap("btnUser");
    // Longer than the ten seconds after which the finger would come if no panel were open.
    PlayFor(11);
    ASSERT_TRUE(FindComponent<PhoneBindingPanel>());
    EXPECT_FALSE(IsShown("Finger"));
}

TEST_F(Hub, TheGuideToTheSettingsAsksForAParent) {
    OpenHub();
    auto* guide = Spawn("Prefabs/Main/MainGuideOneBack")->Get<MainGuideOneBack>();
    PlayFor(0.2);
    EXPECT_EQ(Preferences::GetInt(UserDefaultKey::IsShowOneGuide), 1);
    // Down and up at the same place make a tap; the time after it lets the input be handled.
    auto press = [](Vec2 place) {
        Input::Feed({InputEvent::What::PointerDown, place});
        Input::Feed({InputEvent::What::PointerUp, place});
        PlayFor(0.2);
    };
    press({100, 100});
    EXPECT_FALSE(GameManager::Instance()->HavePopupCanvas());
    // The guide stands in the world and input comes in screen places, so the button's position has
    // to be converted.
    press(Camera::Main()->WorldToScreen(guide->object->FindBelow("btn_go_setting")->Position()));
    EXPECT_TRUE(GameManager::Instance()->HavePopupCanvas());
    bool isClosed = false;
    guide->closeAction = [&] { isClosed = true; };
    guide->CloseObj();
    EXPECT_TRUE(isClosed);
}

TEST_F(Hub, ACourseThatDoesNotLetTheChildInLeavesTheHubAsItWas) {
    for (auto* tag : {"ABC", "pingying", "zsk"}) {
        SCOPED_TRACE(tag);
        OpenHub();
        PlayFor(1);
        for (auto type : {AppType::English, AppType::Knowledge}) CourseMembership::Of(type).Loginout();
        Standin::Misbehave("*", "refuse");
        FindComponent<MainNewSceneController>()->OnClickBtn(tag);
        PlayFor(2);
        // Put right before the checks, so that the next round can open its hub as usual.
        Standin::BehaveWell();
        EXPECT_EQ(ActiveSceneName(), "MainNewScene");
        EXPECT_TRUE(GameManager::Instance()->HavePopupCanvas()) << "nobody says why";
        // Moving about the hub afterwards must not bring up the refused course: the current one is
        // still Chinese.
        FindComponent<MainNewSceneController>()->OnClickBtn("left");
        PlayFor(1);
        EXPECT_EQ(currentAppType, AppType::Chinese);
    }
}

TEST_F(Hub, TheMathsEditionLeadsToTheAppOfTheOtherCourses) {
    OpenHub(AppType::Math);
    UserInfo parent;
    parent.UserId = 5;
    parent.UserToken = "token";
    parent.Mobile = "13800000000";
    MathMembership::Instance().SetUserInfo(parent);
    FindComponent<MainNewSceneController>()->OnClickBtn("zsk");
    PlayFor(1);
    // The parent's number is shown with its four middle digits starred, next to 登录, "log in".
    // Nothing has been entered yet, so the stored page stays 0.
    EXPECT_TRUE(Shows("138****0000登录"));
    EXPECT_EQ(StoredPage(), 0);
    PlayFor(1);
    // This course belongs to the edition itself, so it opens without the other app.
    FindComponent<MainNewSceneController>()->OnClickBtn("siwei");
    PlayFor(2);
    EXPECT_EQ(StoredPage(), 4);
}

TEST_F(Hub, BindingAPhoneForTheOtherCoursesOpensTheirShopOnce) {
    OpenHub(AppType::Math);
    FindComponent<MainNewSceneController>()->OnClickBtn("ABC");
    PlayFor(1);
    for (auto* step : {"type inputMobile 13800000041", "tap btnVerify", "pass 1 s", "code inputCaptcha", "tap btnBind", "wait text 绑定成功"})
        PlayStoryStep(step);
    PlayFor(1);
    // Counted rather than searched for, since a second call would open the shop twice.
    EXPECT_EQ(std::ranges::count_if(calls, [](auto& call) { return call.starts_with("GoToScore"); }), 1);
}

TEST_F(Hub, ShopsHearOfStartsInTheFirstWeekOnly) {
    // Of these cases, just the Chinese edition with the first channel in its first week is told.
    // Eight days is past the week; the last two rows change the channel and the edition.
    struct {
        AppType edition;
        const char* channel;
        int daysSinceFirst;
        bool isTold;
    } const cases[] = {{AppType::Chinese, "Yulo", 0, true},      {AppType::Chinese, "Yulo", 8, false},
                       {AppType::Chinese, "Corvent", 0, false}, {AppType::Knowledge, "Yulo", 0, false}};
    for (auto& c : cases) {
        SCOPED_TRACE(std::string(c.channel) + " " + std::to_string(c.daysSinceFirst));
        channel = c.channel;
        // Reset for each row, or the first one, which sets it, would decide those after it.
        ApplicationUtil::isUserStartupPopularize = false;
        Preferences::SetText(UserDefaultKey::PopularizeTime, "");
        // Zero days leaves the time empty, as on a first start. Otherwise it is in seconds: 8 days
        // are 8 * 86400 = 691200 before now.
        if (c.daysSinceFirst)
            Preferences::SetText(UserDefaultKey::PopularizeTime, std::to_string(int64_t(Time::Wall()) - c.daysSinceFirst * 86400));
        OpenHub(c.edition);
        PlayFor(0.5);
        EXPECT_EQ(ApplicationUtil::isUserStartupPopularize, c.isTold);
    }
}

TEST_F(Hub, TheNewsArrivesAsTheServersSendIt) {
    LogIn();
    EXPECT_EQ(Get(MainDal::GetAnnouncement()).Data.count, 0);
    EXPECT_EQ(Get(MainDal::SaveAnnouncementCount(3)).Code, 0);
    auto news = Get(MainDal::GetAnnouncement());
    EXPECT_EQ(news.Code, 0);
    EXPECT_EQ(news.Data.count, 3);
    // However the server fails, the caller gets a code other than 0, an error text and empty news,
    // and never the count saved before as if it were fresh.
    for (auto* fault : {"error", "garbage", "refuse"}) {
        SCOPED_TRACE(fault);
        Standin::Misbehave("*", fault);
        auto none = Get(MainDal::GetAnnouncement());
        EXPECT_NE(none.Code, 0);
        EXPECT_TRUE(none.Data.content.empty());
        EXPECT_FALSE(none.ErrMsg.empty());
        EXPECT_NE(Get(MainBootstrapDal::CheckBootstrap()).Code, 0) << "a failure isn't 'never seen'";
    }
}

}  // namespace
