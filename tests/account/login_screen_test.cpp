#include "account/common_merge_manager.h"
#include "account/learned_today.h"
#include "account/screens/login/binding_phone.h"
#include "account/screens/login/login_buttons.h"
#include "account/screens/login/mobile_binding.h"
#include "account/screens/login/mobile_login.h"
#include "base/application_util.h"
#include "engine/system/device.h"
#include "family.h"
#include "progress/stores/math_study_progress_service.h"

namespace {

// The screens between the splash and the hub, tapped by a parent.
class LoginScreens : public Family {
protected:
    // Plays half a second after the click, so that a reply can arrive and the next screen can
    // open. Tests that must look at the very moment of a click call Click() on the button
    // themselves.
    static void Tap(const std::string& name) {
        auto* object = Find(name);
        ASSERT_TRUE(object) << name;
        object->Get<Button>()->Click();
        PlayFor(0.5);
    }
    // The field has to be there already, and no time is played, so a check right after it sees the
    // immediate effect of the text.
    static void Type(const std::string& name, const std::string& text) { Find(name)->Get<InputField>()->SetText(text); }
    // Opens the title and taps start.
    static void TapStart() {
        // The start button can be tapped once the title has played for these six seconds. It has
        // one of two names, and begin_star is preferred where it exists.
        Open("LoginScene");
        PlayFor(6);
        Tap(Find("begin_star") ? "begin_star" : "begin");
    }
    static SceneObject* Canvas() { return Find("CanvasLogin"); }
    // Answers the program's questions to the phone. The base class goes first, because it keeps
    // the record in calls that tests count; its own result is dropped. Methods that aren't named
    // here get an empty string.
    Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) override {
        Family::Call(target, method, arguments);
        if (method == "GetUmConfigTag") return channel;
        if (method == "CheckEnvAvailable") return false;
        return std::string();
    }
    // What the phone names as the app's distributor; tests change it before they open the login.
    std::string channel;
};

TEST_F(LoginScreens, StartKnowsWhoWasThereBefore) {
    auto& session = Membership::Instance();
    TapStart();
    EXPECT_TRUE(Find("CanvasMobileLogin")) << "nobody";

    Preferences::SetText(UserDefaultKey::MobileLoginAgain, "13800000001");
    ApplicationUtil::loginAgainType = 0;
    TapStart();
    EXPECT_TRUE(Shows("账号138****0001已退出")) << "logged out in the settings";
    EXPECT_FALSE(Find("CanvasMobileLogin"));
    // The number is carried over into the form, so the parent needn't type it again.
    Tap("CanvasLoginAgain(Clone)/Sheet/btnLogin");
    EXPECT_EQ(Find("CanvasMobileLogin/Sheet/inputMobile")->Get<InputField>()->GetText(), "13800000001");
    TapStart();
    EXPECT_TRUE(Find("CanvasMobileLogin")) << "that is told once";

    // These are functions rather than tasks, because a task runs once and each account is logged
    // in twice, once for each state of the network.
    std::pair<const char*, std::function<Task<LoginReply>()>> accounts[] = {
        {"phone", [] { return Make<UserDal>()->MobileLoginByOther("13800000001"); }},
        {"guest", [] { return Make<UserDal>()->GuestLogin(); }},
        {"chat account without a number", [] { return Make<UserDal>()->QQLogin("openid=1"); }}};
    for (auto& [name, logIn] : accounts)
        for (auto* network : {"delay 0", "refuse"}) {
            SCOPED_TRACE(std::string(name) + ", " + network);
            // The round before may have left the servers refusing, and the login two lines down
            // needs them.
            Standin::BehaveWell();
            session.SetUserInfo(Get(logIn()).Data);
            int user = session.UserId();
            Standin::Misbehave("*", network);
            TapStart();
            PlayFor(3);
            // CanvasLogin belongs to the login scene, so its absence shows that the scene was
            // left.
            EXPECT_FALSE(Canvas()) << "the hub is open";
            EXPECT_EQ(session.UserId(), user);
        }
    Standin::BehaveWell();
    auto before = std::exchange(Device::Get().packageName, CourseOf(AppType::English).packageName);
    TapStart();
    PlayFor(3);
    EXPECT_EQ(ActiveSceneName(), "MainNewScene") << "in other editions too";
    Device::Get().packageName = before;
}

TEST_F(LoginScreens, LeadToTheHubAtOnceWhenAllListsAreThere) {
    Membership::Instance().SetUserInfo(Get(Make<UserDal>()->LoginByShared("13800000001")).Data);
    for (bool isFirst : {true, false}) {
        Open("LoginScene");
        PlayFor(6);
        double begin = Time::SinceStart();
        // Clicks directly, because Tap would play half a second in one go, too coarse for a limit
        // of 0.6. The loop below goes step by step and gives up after 30 seconds.
        Find("begin_star")->Get<Button>()->Click();
        while (Canvas() && Time::SinceStart() < begin + 30) PlayFor(kStepSeconds);
        // The first start may take longer, as it still has to fetch the lists. The second finds
        // them and is the one that is measured.
        if (!isFirst) EXPECT_LT(Time::SinceStart() - begin, 0.6);
    }
}

TEST_F(LoginScreens, OfferTheAccountsOfWhoeverDistributesTheApp) {
    // The tag is given to the program through Call, as the reply to GetUmConfigTag, and
    // OpenPhoneLogin stores the list that follows from it.
    for (auto& [tag, list] : std::map<std::string, std::string>{{"", "LoginQQ,LoginWeixin"}, {"Tavelis", "LoginQQ,LoginWeixin,LoginTavelis"}}) {
        channel = tag;
        Open("ComingSoonScene");
        OpenPhoneLogin(NewObject("Canvas"));
        EXPECT_EQ(Preferences::GetText(UserDefaultKey::OtherLoginList), list);
    }
}

TEST_F(LoginScreens, AnOutsideAccountMayNeedAPhoneNumberFirst) {
    Open("LoginScene");
    OpenPhoneLogin(Canvas());
    Tap("LoginQQ");
    // Calls to the phone are counted, so this shows that the tap went no further than the login
    // screen while the agreement was not ticked.
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "showQQLogin()"), 0) << "without the agreement";
    Tap("CanvasMobileLogin/Sheet/bottom/btnProtocol");
    Tap("LoginQQ");
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "showQQLogin()"), 1);

    Standin::Misbehave("v1/user/login-by-sns", "say need_bind_mobile 1");
    // Plays the part of the chat app, whose answer comes back as a message to the button that
    // asked for it.
    Send(Find("LoginQQ"), "LoginSuccess", std::string("openid=1001"));
    PlayFor(0.5);
    ASSERT_TRUE(Find("CanvasMobileBinding(Clone)"));
    // The server knows the account by now, but without a number it must not become the session.
    EXPECT_FALSE(Membership::Instance().IsLogin());

    auto* bind = Find("CanvasMobileBinding(Clone)/Sheet/btnLogin")->Get<Button>();
    EXPECT_FALSE(bind->interactable);
    Type("CanvasMobileBinding(Clone)/Sheet/inputMobile", "13800000051");
    Tap("CanvasMobileBinding(Clone)/Sheet/btnVerify");
    // One code is too short, one has a letter among its four characters, and one is too long.
    for (std::string wrong : {"123", "12a4", "12345"}) {
        Type("CanvasMobileBinding(Clone)/Sheet/inputCaptcha", wrong);
        bind->Click();
        EXPECT_TRUE(Shows("请输入四位数字验证码")) << wrong;
    }
    Type("CanvasMobileBinding(Clone)/Sheet/inputCaptcha", Standin::LastCode());
    EXPECT_TRUE(bind->interactable);
    bind->Click();
    PlayFor(0.5);
    EXPECT_EQ(Membership::Instance().Mobile(), "13800000051");
    EXPECT_FALSE(Find("CanvasMobileBinding(Clone)"));
}

TEST_F(LoginScreens, TellAPhoneMakersStoreOfTheFirstActivation) {
    // Counts anew at each call, so the loop has to clear calls before the next scene may expect
    // exactly one again.
    auto succeeded = [&] { return std::count(calls.begin(), calls.end(), "ActivationSucceeded()"); };
    for (auto* scene : {"LoginScene", "MathLoginScene"}) {
        Open(scene);
        Send(Find("AndroidRequestObject"), "RequestYuloActivate", std::string("00000000-0000-0000-0000-000000000000"));
        PlayFor(0.2);
        EXPECT_EQ(succeeded(), 0) << "a device without an advertising id";
        Send(Find("AndroidRequestObject"), "RequestYuloActivate", std::string("ad-7"));
        // The request is still under way when its scene goes, so its answer must not depend on an
        // object of the title.
        Open("ComingSoonScene");  // the title may be left meanwhile
        Enter(AppType::English);
        PlayFor(0.2);
        EXPECT_EQ(succeeded(), 1) << scene;
        calls.clear();
    }
}

TEST_F(LoginScreens, AnAppleAccountHasTwoParts) {
    auto* apple = NewObject("LoginApple")->Add<LoginApple>();
    // The two parts are joined by &&&. In turn there is nothing at all, a user without a
    // separator, an empty token and an empty user.
    for (std::string data : {"", "user", "user&&&", "&&&token"}) {
        apple->LoginSuccess(data);
        EXPECT_TRUE(Shows("苹果登录失败，未获取到用户凭证")) << data;
        // Replaces the message, so that the next round can't pass on the one from this round.
        GameManager::Instance()->ShowMsg("…");
    }
    // Two separators in a row leave an empty piece in the middle, and the login has to work
    // nevertheless.
    apple->LoginSuccess("user&&&&&&token");
    PlayFor(0.5);
    EXPECT_TRUE(Membership::Instance().IsLogin());
}

TEST_F(LoginScreens, ACodeCanBeAskedForOnceAMinute) {
    Open("LoginScene");
    OpenPhoneLogin(Canvas());
    Tap("CanvasMobileLogin/Sheet/bottom/btnProtocol");
    auto* button = Find("CanvasMobileLogin/Sheet/btnVerify")->Get<Button>();
    button->Click();
    EXPECT_TRUE(Shows("请输入手机号码"));
    Type("CanvasMobileLogin/Sheet/inputMobile", "13800000052");
    Standin::Misbehave("v1/user/send-captcha", "refuse");
    Tap("CanvasMobileLogin/Sheet/btnVerify");
    // A request that failed must not start the countdown, or the parent would wait a minute for a
    // code that was never sent.
    EXPECT_TRUE(button->interactable) << "nothing was sent";
    Standin::BehaveWell();
    Tap("CanvasMobileLogin/Sheet/btnVerify");
    EXPECT_TRUE(Shows("59s"));
    EXPECT_FALSE(button->interactable);
    // Tap has already played half a second, so this looks 58.5 seconds after the click and the
    // next check 59.5 seconds after it. The countdown, which starts at 59, ends in between.
    PlayFor(58);
    EXPECT_FALSE(button->interactable);
    PlayFor(1);
    EXPECT_TRUE(button->interactable);
}

// ---------- The maths edition

class MathTitle : public LoginScreens {
protected:
    // The state in which the next start finds the phone after a login.
    void SetUp() override {
        // The base class has to go first, since it starts the servers that the login below asks
        // and empties the preferences that are written here.
        LoginScreens::SetUp();
        MathMembership::Instance().SetUserInfo(Get(Make<MathUserDal>()->MobileLoginByOther("13800000071")).Data);
        Preferences::SetInt(MathUserDefaultKey::PassStartLearning, 1);
    }
    static void OpenTitle() {
        Open("MathLoginScene");
        PlayFor(3);
    }
};

TEST_F(MathTitle, KeepsTheAccountWithoutANetwork) {
    // Refused connections say nothing about the account, so the title must neither complain nor
    // ask for a login.
    Standin::Misbehave("*", "refuse");
    OpenTitle();
    EXPECT_FALSE(GameManager::Instance()->HavePopupCanvas());
    Tap("btnStartLearning");
    PlayFor(2);
    EXPECT_FALSE(Canvas()) << "the hub is open";
}

TEST_F(MathTitle, AsksAnewWhenTheServerRefuses) {
    // The servers can be reached this time but don't know this token. That is a real refusal, so
    // the phone login opens and the mark of a finished start is taken back.
    Preferences::SetText(MathUserDefaultKey::UserToken, "old");
    OpenTitle();
    EXPECT_TRUE(FindComponent<MobileLogin>());
    EXPECT_EQ(Preferences::GetInt(MathUserDefaultKey::PassStartLearning), 0);
}

TEST_F(MathTitle, OffersAnotherAccountInPlaceOfOneOnTooManyDevices) {
    // Adds the mark to an otherwise good reply. The title keeps quiet about it until start is
    // tapped, and then the session ends and the phone login opens.
    Standin::Misbehave("v1/user/verify-token", "say too_many_device 1");
    OpenTitle();
    EXPECT_FALSE(FindComponent<MobileLogin>());
    // Read before the tap, because the message names the account and the session has lost it by
    // then.
    auto user = std::to_string(MathMembership::Instance().UserId());
    Tap("btnStartLearning");
    EXPECT_TRUE(Shows(TooManyDevices(user)));
    EXPECT_TRUE(FindComponent<MobileLogin>());
    EXPECT_FALSE(MathMembership::Instance().IsLogin());
}

TEST_F(MathTitle, ALoginThroughTheCarrierWaitsForTheRealName) {
    Open("MathLoginScene");
    // SetUp has logged in an account. It has to go, or IsLogin() would be true whatever the
    // carrier login does.
    MathMembership::Instance().Loginout();
    Standin::Misbehave("v1/user/login-by-quick-mobile", "say need_real_verify 1");
    Send(Canvas(), "onClickOneLogin", std::string("token"));
    PlayFor(0.5);
    EXPECT_FALSE(MathMembership::Instance().IsLogin());
    Standin::BehaveWell();
    Type("realNamePrefabs(Clone)/Sheet/inputName", "王小明");
    // A well-formed number: its first seventeen digits have the weighted sum 167, and 167 mod 11 =
    // 2 calls for the check character X.
    Type("realNamePrefabs(Clone)/Sheet/inputIdCard", "11010519491231002X");
    Tap("realNamePrefabs(Clone)/Sheet/btnConfirm");
    EXPECT_FALSE(MathMembership::Instance().IsLogin()) << "the parent reads first that it went well";
    Tap("PanelMessage/PanelMessageBg/btnCancel");
    // Closing the message is what completes the login, so the session is filled at this point and
    // not at the confirmation.
    EXPECT_TRUE(MathMembership::Instance().IsLogin());
    EXPECT_EQ(Preferences::GetInt(UserDefaultKey::LoginType), int(LoginType::Guest));
}

// ---------- A guest gets a phone number

class GuestsPhone : public LoginScreens {
protected:
    // Binds the number in the panel that the hub opens for this.
    static void Bind(const std::string& mobile) {
        // Opens the scene afresh, so a second Bind in the same test starts with a new panel. The
        // name replaces the one that Spawn gives and keeps the paths below short. The code has to
        // be requested before LastCode can return it, and the last Tap leaves time for the
        // server's answer.
        Open("LoginScene");
        Spawn(kPhoneBindingPanel, Canvas())->name = "Panel";
        Type("Panel/Sheet/inputMobile", mobile);
        Tap("Panel/Sheet/btnVerify");
        Type("Panel/Sheet/inputCaptcha", Standin::LastCode());
        Tap("Panel/Sheet/btnBind");
    }
};

TEST_F(GuestsPhone, IsBoundEvenWhenACourseDoesNotAnswer) {
    Membership::Instance().SetUserInfo(Get(Make<UserDal>()->GuestLogin()).Data);
    int guest = Membership::Instance().UserId();
    // Set after the guest exists, so that it hits the logins of the other courses and not the one
    // above. Their failure must not undo the binding.
    Standin::Misbehave("v1/user/login-by-guest", "refuse");
    Bind("13800000061");
    EXPECT_TRUE(Shows("绑定成功"));
    EXPECT_FALSE(Find("Panel"));
    EXPECT_EQ(Membership::Instance().UserId(), guest) << "the child keeps what it has learned";
    EXPECT_EQ(Membership::Instance().Mobile(), "13800000061");
}

TEST_F(GuestsPhone, IsBoundToTheSameChildWhenAnAnswerWasLost) {
    for (bool opensHub : {false, true}) {
        SCOPED_TRACE(opensHub);
        BuyPhone();
        auto& session = Membership::Instance();
        session.SetUserInfo(Get(Make<UserDal>()->GuestLogin()).Data);
        int guest = session.UserId();
        // Spoils the answer and not the request: the server has bound the number while the phone
        // believes that it failed.
        Standin::Misbehave("v1/user/bind-mobile", "cut 10");
        Bind("13800000064");
        EXPECT_FALSE(Shows("绑定成功"));
        Standin::BehaveWell();
        // Opening the hub logs in all courses between the two attempts, which must not put another
        // account in the child's place.
        if (opensHub) CommonMergeManager::StartAllUserLogin();
        PlayFor(0.5);
        EXPECT_EQ(session.UserId(), guest);
        // The number is bound on the server by now. The second attempt must count as a success for
        // the same child and not as a number that somebody else has.
        Bind("13800000064");
        EXPECT_TRUE(Shows("绑定成功"));
        EXPECT_EQ(session.UserId(), guest);
        EXPECT_EQ(session.Mobile(), "13800000064");
    }
}

// The outside account was made on another tablet. On this one, all other courses have known only a guest.
TEST_F(GuestsPhone, MergesTheProgressOfAnOutsideAccountAndOfAGuest) {
    // Needed for its effect on the server, where the account now exists under the first device;
    // the reply is dropped.
    Get(Make<UserDal>()->QQLogin("openid=1002"));
    auto device = std::exchange(Device::Get().id, "another tablet");
    MathMembership::Instance().SetUserInfo(Get(Make<MathUserDal>()->GuestLogin()).Data);
    // This progress belongs to the guest of the second device. The outside account has none of it,
    // so finding level 2 done at the end proves the merge.
    MathStudyProgressService::getInstance().UpdateProgressForLevel(2, StudyType::Game, 1, 3);
    PlayFor(0.5);
    auto& session = Membership::Instance();
    session.SetUserInfo(Get(Make<UserDal>()->QQLogin("openid=1002")).Data);
    int user = session.UserId();
    // With equal ids there would be nothing to merge and the rest of the test would prove nothing.
    ASSERT_NE(user, MathMembership::Instance().UserId());
    Bind("13800000063");
    EXPECT_TRUE(Shows("绑定成功"));
    EXPECT_EQ(session.UserId(), user);
    EXPECT_EQ(session.Mobile(), "13800000063");
    // Moves maths from the guest to the account that now has the number; the merge below then
    // brings the progress along.
    CommonMergeManager::StartAllUserLogin();
    PlayFor(0.5);
    EXPECT_EQ(MathMembership::Instance().UserId(), user);
    ASSERT_TRUE(Get(CourseProgress::Of(AppType::Math).Merge()));
    EXPECT_TRUE(MathStudyProgressService::getInstance().CompleteGame(2));
    Device::Get().id = device;
}

TEST_F(GuestsPhone, MayBelongToAnotherAccountAlready) {
    auto edition = std::exchange(Device::Get().packageName, CourseOf(AppType::Knowledge).packageName);
    auto& session = Membership::Instance();
    session.SetUserInfo(Get(Make<UserDal>()->MobileLoginByOther("13800000062")).Data);
    // Sent straight to the server, as if from another phone, so that this phone has no record of
    // the lesson until it logs in.
    HttpForm learned;
    learned.Add("user_id", std::to_string(session.UserId()));
    learned.Add("scene_id", "3");
    Get(Api(CourseOf(AppType::Chinese)).Post("v1/progress/progress-new", learned));
    session.Loginout();
    Bind("13800000062");
    EXPECT_TRUE(Shows("138****0062"));
    // The parent may choose another number, for which the field must be empty again.
    Tap("alreadyBoundOrderphone");
    EXPECT_EQ(Find("Panel/Sheet/inputMobile")->Get<InputField>()->GetText(), "");

    Type("Panel/Sheet/inputMobile", "13800000062");
    Type("Panel/Sheet/inputCaptcha", "");
    Bind("13800000062");
    Tap("alreadyBoundLogin");
    auto* login = FindComponent<MobileLogin>();
    ASSERT_TRUE(login);
    EXPECT_EQ(Find("mobileLogin(Clone)/Sheet/inputMobile")->Get<InputField>()->GetText(), "13800000062");
    // A limit that a parent has set on this phone; it is read again at the end, because it must
    // outlast the login to another account.
    Preferences::SetInt(MathUserDefaultKey::TimeLimit, 20);
    Tap("mobileLogin(Clone)/Sheet/bottom/btnProtocol");
    Tap("mobileLogin(Clone)/Sheet/btnVerify");
    Type("mobileLogin(Clone)/Sheet/inputCaptcha", Standin::LastCode());
    Tap("mobileLogin(Clone)/Sheet/btnLogin");
    // One login has to fill both sessions, that of maths and the common one.
    EXPECT_EQ(MathMembership::Instance().Mobile(), "13800000062");
    EXPECT_EQ(session.Mobile(), "13800000062") << "by which all others log in";
    EXPECT_EQ(LearnedToday(), 1) << "on the old phone";
    Device::Get().packageName = edition;
    EXPECT_EQ(Preferences::GetInt(MathUserDefaultKey::TimeLimit), 20);
    EXPECT_EQ(Preferences::GetInt(MathUserDefaultKey::LevelLimit), 2);
}

}  // namespace
