/*
 * Walks from the tap on start into the hub and on into single courses while Standin refuses,
 * delays or spoils replies. TapStart picks the same branch as the login screen, IsInHub reads the
 * recorded calls, and Enter goes from the hub into a course. Most of it turns on what a device
 * keeps: a test logs in once, restarts the program or drops a session, and then sees how far the
 * stored data leads. Sessions are singletons, so a course that the hub has logged in must be
 * logged out before its own login can be tested.
 */
#include <sys/stat.h>

#include "account/course_entry.h"
#include "account/login_pipeline.h"
#include "account/spell_login.h"
#include "account/user_api.h"
#include "family.h"
#include "progress/rewards/gold_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/game_manager_spell.h"

namespace {

constexpr char kMobile[] = "13800000002";

// The whole way from a tap on start to the hub, without the screens.
class Road : public Family {
protected:
    // Like the login screen: a number that is already logged in goes on, otherwise a parent types one.
    void TapStart() {
        // IsInHub searches these calls, so without clearing them an earlier success would count
        // for this tap.
        calls.clear();
        auto& session = Membership::Instance();
        // A session without a mobile number isn't enough, as the hub's login is given that number.
        if (session.IsLogin() && !session.Mobile().empty()) ChineseMergeManager::OnChineseLogin(session.Mobile());
        else TypeNumber();
        PlayFor(0.5);
    }
    // Gives up silently when the code or the login is refused, like a parent who sees an error.
    // The caller notices by IsInHub.
    void TypeNumber() {
        if (Get(Make<UserDal>()->GetCaptcha(kMobile)).Code != 0) return;
        auto login = Get(Make<UserDal>()->MobileLogin(kMobile, Standin::LastCode()));
        if (login.Code == 0) CheckLogin::Start({.LoginType = LoginType::Mobile, .Mobile = kMobile, .UserInfo = login.Data});
    }
    // Reaching the hub is recognised by the call that stops the music of the login screen.
    bool IsInHub() const { return std::find(calls.begin(), calls.end(), "StopLoginBgm()") != calls.end(); }

    void Enter(AppType course) {
        // A course is entered from the home course. If that fails the value is still Chinese,
        // which is what the tests look for.
        currentAppType = AppType::Chinese;
        NewObject("Entry")->Add<CourseEntry>()->Enter(course);
        PlayFor(0.5);
    }
};

TEST_F(Road, WhicheverRequestIsCutTheNextTapOnStartWorks) {
    // The first round runs undisturbed and only collects the paths that are asked on the way.
    ReadyLogin::Start();
    TapStart();
    ASSERT_TRUE(IsInHub());
    auto requests = Standin::AskedPaths();
    // With an empty or short list the loop below would pass without having tested much.
    EXPECT_GT(requests.size(), 15u);
    for (auto& path : requests) {
        BuyPhone();
        Standin::Misbehave(path, "refuse");
        ReadyLogin::Start();
        TapStart();
        Standin::BehaveWell();
        // A refused request may cost one tap but not two. If the first tap got through anyway,
        // that request wasn't needed.
        if (!IsInHub()) TapStart();
        EXPECT_TRUE(IsInHub()) << path;
        EXPECT_EQ(Membership::Instance().Mobile(), kMobile);
    }
}

TEST_F(Road, FromTheSecondStartOnNoNetworkIsNeeded) {
    TapStart();
    ASSERT_TRUE(IsInHub());
    Enter(AppType::English);
    auto english = EnglishMembership::Instance().UserId();
    EXPECT_GT(english, 0);
    // Math then has no session to fall back on after the restart, while English keeps the one from
    // its visit.
    MathMembership::Instance().Loginout();  // undoes the hub's login

    RestartProgram();
    Standin::Misbehave("*", "refuse");
    ReadyLogin::Start();
    PlayFor(0.5);
    TapStart();
    EXPECT_TRUE(IsInHub());
    Enter(AppType::English);
    EXPECT_EQ(currentAppType, AppType::English);
    EXPECT_EQ(EnglishMembership::Instance().UserId(), english);
    MathMembership::Instance().Loginout();
    // Without a session and a network Math can't be entered, so the type stays at what Enter has
    // set. English got in under the same conditions.
    Enter(AppType::Math);
    EXPECT_EQ(currentAppType, AppType::Chinese);
}

TEST_F(Road, ANetworkThatLeadsNowhereKeepsNobodyWaiting) {
    TapStart();
    ASSERT_TRUE(IsInHub());
    RestartProgram();
    Standin::Misbehave("v1/user/login-by-other-app", "delay 30");
    TapStart();
    // Gives up after about 5 seconds on top of the half second in TapStart. The reply takes 30, so
    // the hub has to open without it.
    for (double waited = 0; waited < 5 && !IsInHub(); waited += kStepSeconds) PlayFor(kStepSeconds);
    EXPECT_TRUE(IsInHub());
}

TEST_F(Road, ThePinyinCourseOpensForTheLastUserWithoutANetwork) {
    auto& session = MembershipPinYin::Instance();
    // Overwrites the shared session in place and leaves the stored data alone. That is the state
    // of a program that has just started.
    auto logIn = [&](const std::string& mobile) {
        session = {};  // the program has just started
        Make<SpellLogin>(GameManager::Instance())->LoginByPhoneNum(mobile);
        PlayFor(0.5);
        return session.IsLogin;
    };
    ASSERT_TRUE(logIn(kMobile));
    auto user = session.UserId();
    ASSERT_TRUE(GameManagerSpell::Instance());
    // Leaves the course that the first login opened, before the next ones are tried.
    GameManagerSpell::Instance()->GoBack(true);
    Standin::Misbehave("*", "refuse");
    EXPECT_FALSE(logIn("13800000003")) << "that's another family";
    EXPECT_TRUE(logIn(kMobile));
    EXPECT_EQ(session.UserId(), user);
    // Drops what the login without a network relied on: the number that worked two lines above is
    // now refused.
    session.Forget();
    EXPECT_FALSE(logIn(kMobile));

    Standin::BehaveWell();
    // The network is back, so this failure comes from a token that doesn't belong to the user.
    Make<SpellLogin>(GameManager::Instance())->LoginVerifyToken(user, "somebody else's");
    PlayFor(0.5);
    EXPECT_FALSE(session.IsLogin);
}

TEST_F(Road, TheKnowledgeCourseReportsWhetherItsLoginWorked) {
    TapStart();
    std::string told;
    auto knock = [&] {
        // User 1 is what the Knowledge session reports when nobody is logged in, so only a higher
        // number counts as in.
        KonwledgeManager::getInstance().OnChineseLogin([&](bool ok, auto& user) { told += ok && user.UserId > 1 ? "in " : "not "; }, false);
        PlayFor(0.5);
    };
    KnowledgeMembership::Instance().Loginout();  // undoes the hub's login
    Standin::Misbehave("*", "refuse");
    knock();
    Standin::BehaveWell();
    knock();
    // One word for each knock: "not " while requests are refused, "in " once they are answered.
    EXPECT_EQ(told, "not in ");
    EXPECT_EQ(currentAppType, AppType::Knowledge);
}

TEST_F(Road, ARefusedNumberMakesRoomForAnother) {
    TapStart();
    Standin::Misbehave("v1/user/login-by-other-app", "say too_many_device 1");
    // The session exists by now, so this tap takes the branch of the logged-in number and meets
    // the refusal there.
    TapStart();
    EXPECT_FALSE(IsInHub());
    EXPECT_FALSE(Membership::Instance().IsLogin());
    // The session is gone, but its number is kept for the next login.
    EXPECT_EQ(Preferences::GetText(UserDefaultKey::MobileLoginAgain), kMobile);
}

TEST_F(Road, ATabletWhoseClockIsWrongKeepsItsSession) {
    TapStart();
    Standin::Misbehave("*", "old time");
    ReadyLogin::Start();
    PlayFor(0.5);
    EXPECT_TRUE(Membership::Instance().IsLogin());
    TapStart();
    EXPECT_TRUE(IsInHub());
}

TEST_F(Road, ACourseThatCantBeEnteredLeavesTheHubAsItWas) {
    TapStart();
    // Entering can fail at the login or later at the progress. Both have to end in the same way.
    for (auto* path : {"v1/user/login-by-other-app", "v1/progress/user-progress"}) {
        // With a session left, the course might not ask for a login at all and the spoiled reply
        // would go unnoticed.
        MathMembership::Instance().Loginout();  // undoes the hub's login
        Standin::Misbehave(path, "garbage");
        MathMembership::Instance().Loginout();
        Enter(AppType::Math);
        EXPECT_EQ(currentAppType, AppType::Chinese) << path;
        EXPECT_TRUE(GameManager::Instance()->object->Find("PanelConfirm")) << "that's how one knows the home course's host";
        EXPECT_TRUE(Shows("网络连接超时，错误码：JsonException")) << path;
        Standin::BehaveWell();
    }
    // The same entry works as soon as replies are good again, so the failed attempts have left
    // nothing that blocks it.
    Enter(AppType::Math);
    EXPECT_EQ(currentAppType, AppType::Math);
    EXPECT_EQ(Preferences::GetInt(MathUserDefaultKey::TimeLimit), 30);
    EXPECT_EQ(Preferences::GetInt(MathUserDefaultKey::LevelLimit), 2);
}

TEST_F(Road, WithoutTheServersOwnFileTheFamilyGoesOn) {
    TapStart();
    auto& session = Membership::Instance();
    int user = session.UserId();
    // These 10 coins are sent to the server, the 5 below stay on the device. Together they make
    // the 15 expected after the restart.
    GoldService::getInstance().Earn(AddGoldType::Game, 10, 7);
    GoldService::getInstance().UpdateToClound();
    StudyProgressService::getInstance().UpdateProgressForLevel(7, StudyType::Game, 1);
    PlayFor(0.5);
    GoldService::getInstance().Earn(AddGoldType::Game, 5, 8);  // no server has them yet

    // The server has to let go of its database first. SQLite keeps recent writes in the -wal file,
    // so removing the main file alone isn't enough. Removing a file that isn't there is no error.
    Standin::Stop();
    for (auto* file : {"/standin.db", "/standin.db-wal", "/standin.db-shm"}) std::filesystem::remove(folder + file);
    RestartProgram();
    Standin::Start();
    ReadyLogin::Start();
    PlayFor(0.5);
    TapStart();
    EXPECT_TRUE(IsInHub());
    // The server has forgotten the family, yet its number must stay the same, as the device's data
    // hangs on it.
    EXPECT_EQ(session.UserId(), user);
    EXPECT_EQ(session.Gold(), 15);
    GoldService::getInstance().UpdateToClound();
    PlayFor(0.5);
    // Asks the new server and not the session: the coins from before and after the loss have both
    // arrived.
    EXPECT_EQ(Get(Make<UserDal>()->MobileLoginByOther(kMobile)).Data.Credit, 15);
    EXPECT_EQ(Get(StudyProgressDal::GetStudyProgress()).list.size(), 1u);
}

TEST_F(Road, TokensAndNumbersStayWithTheirUser) {
    // Only what this login writes is searched below.
    ForgetRecentLog();
    // One reply can't be read, so the search also covers what is logged about that.
    Standin::Misbehave("v1/user/profile", "garbage");
    TapStart();
    // Writes the preferences out, so that there is a file to look at.
    Preferences::Save();
    for (auto* file : {"preferences.json", "standin.db", "standin.db-wal"}) {
        struct stat info {};
        ASSERT_EQ(stat((folder + "/" + file).c_str(), &info), 0) << file;
        // The octal mask 077 covers the rights of group and others: 0600 leaves 0, while 0644
        // would leave 044.
        EXPECT_EQ(info.st_mode & 077, 0u) << file;
    }
    // An empty token would be found in any entry, so this also needs the login to have worked.
    for (auto& entry : RecentLog())
        for (auto& secret : {Membership::Instance().UserToken(), std::string(kMobile)})
            EXPECT_EQ(entry.text.find(secret), std::string::npos) << entry.text;
}

}  // namespace
