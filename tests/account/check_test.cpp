#include "account/login_pipeline.h"
#include "account/panels.h"
#include "engine/net/http.h"
#include "family.h"

namespace {

// The checks between a login's reply and the session.
class Checks : public Family {
protected:
    static UserInfo User(int id, bool isTooManyDevice = false) {
        UserInfo user;
        user.UserId = id;
        user.UserToken = "token";
        user.IsTooManyDevice = isTooManyDevice;
        return user;
    }
    static LoginPanel* Panel() { return FindComponent<LoginPanel>(); }
    static void Answer(LoginAnswer answer) {
        // A failed ASSERT leaves this helper but not the test, so a test asserts Panel() again
        // before it reads from the next panel.
        ASSERT_TRUE(Panel());
        Panel()->answer.Resolve(std::move(answer));
        PlayFor(0.1);
    }
};

TEST_F(Checks, AnAccountOnTooManyDevicesLeavesRoomForAnother) {
    auto& session = Membership::Instance();
    // User 7 is logged in beforehand, so that IsLogin() turning false shows that the check ended a
    // session.
    session.SetUserInfo(User(7));
    CheckLogin::Start({.UserInfo = User(7, true)});
    PlayFor(0.1);
    EXPECT_TRUE(Shows("此账号（7）登录设备数超过了最大值，请更换账号后再进行登录。如有问题，请联系客服。"));
    EXPECT_FALSE(session.IsLogin());

    CheckLogin::Start({.UserInfo = User(8)});
    PlayFor(0.1);
    EXPECT_EQ(session.UserId(), 8);
}

TEST_F(Checks, ABoundNumberMayStillNeedARealName) {
    CheckLogin::Start({.LoginType = LoginType::QQ, .LoginSnsData = "openid=1", .NeedMobileBinding = true});
    PlayFor(0.1);
    ASSERT_TRUE(Panel());
    EXPECT_EQ(Panel()->login.LoginSnsData, "openid=1");
    Answer({.kind = LoginAnswer::NeedsRealName, .mobile = "13800000000", .captcha = "1234"});
    ASSERT_TRUE(Panel());
    EXPECT_EQ(Panel()->login.Mobile, "13800000000");
    EXPECT_EQ(Panel()->login.Captcha, "1234");
    EXPECT_FALSE(Membership::Instance().IsLogin());
    Answer({.kind = LoginAnswer::Accepted, .user = User(9)});
    EXPECT_FALSE(Panel());
    EXPECT_EQ(Membership::Instance().UserId(), 9);
    // The type was given to Start and to neither answer, so it has to survive both panels to be
    // stored here.
    EXPECT_EQ(Preferences::GetInt(UserDefaultKey::LoginType), int(LoginType::QQ));
}

TEST_F(Checks, ClosingAPanelEndsTheLoginSilently) {
    Membership::Instance().SetUserInfo(User(7));
    CheckLogin::Start({.NeedRealName = true});
    PlayFor(0.1);
    Answer({});
    EXPECT_FALSE(Panel());
    EXPECT_FALSE(GameManager::Instance()->HavePopupCanvas());
    EXPECT_EQ(Membership::Instance().UserId(), 7);
}

TEST_F(Checks, OnlyAServersRefusalEndsTheStoredSession) {
    auto& session = Membership::Instance();
    session.SetUserInfo(User(7));
    Preferences::SetInt(UserDefaultKey::ProtocolIndex, 0);
    ReadyLogin::Start();
    PlayFor(1);
    EXPECT_TRUE(Standin::AskedPaths().empty()) << "nobody has agreed yet";

    // These faults tell nothing about the token, so the session must outlast them. Once the
    // servers behave, they reject the made-up token of User and the session ends.
    for (auto* fault : {"refuse", "error", "garbage"}) {
        Standin::Misbehave("v1/user/verify-token", fault);
        Preferences::SetInt(UserDefaultKey::ProtocolIndex, 1);
        ReadyLogin::Start();
        PlayFor(1);
        EXPECT_TRUE(session.IsLogin()) << fault;
    }
    Standin::BehaveWell();
    ReadyLogin::Start();
    PlayFor(1);
    EXPECT_FALSE(session.IsLogin()) << "no server has given this token";
}

}  // namespace
