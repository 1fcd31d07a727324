#include <gtest/gtest.h>

#include "../engine/play.h"
#include "base/course.h"
#include "engine/io/preferences.h"
#include "engine/net/http.h"
#include "host/desktop_host.h"

class Listener : public Component {
public:
    std::string heard;
    void LoginSuccess(const std::string& data) { heard = "yes " + data; }
    void LoginFail(const std::string&) { heard = "no"; }
    void RequestYuloActivate(const std::string& id) { heard = "activate " + id; }
    void ShareFailCallBack(const std::string&) { heard = "not shared"; }
};
// Answers arrive by object and method name, so a method must be listed here to be found.
SC_CLASS(Listener, Component, heard, LoginSuccess, LoginFail, RequestYuloActivate, ShareFailCallBack)

namespace {

class Host : public testing::Test {
protected:
    DesktopHost host;
    Listener* Listen(const char* name) { return NewObject(name)->Add<Listener>(); }
    // This runs before the fixture's members are destroyed, so the host still exists while the
    // world shuts down.
    void TearDown() override { World::Shutdown(); }
};

TEST_F(Host, AnswersAsAPhoneWithoutOtherAppsAndAsTheSettingsSay) {
    EXPECT_FALSE(ToBool(CallHost("GetPrivacy")));
    EXPECT_TRUE(ToBool(CallHost("IsAudioPermissions")));
    EXPECT_EQ(ToText(CallHost("GetUmConfigTag")), "");
    EXPECT_FALSE(ToBool(CallHost("IsInstalled", {"Wechat"})));
    host.Set("app.wechat", "yes");
    host.Set("channel", "Yulo");
    EXPECT_TRUE(ToBool(CallHost("IsInstalled", {"Wechat"})));
    EXPECT_EQ(ToText(CallHost("GetUmConfigTag")), "Yulo");
    host.Set("network", "mobile");
    EXPECT_EQ(Network::Reachability(), Reach::Mobile);
    host.Set("network", "wifi");
    EXPECT_EQ(Network::Reachability(), Reach::Local);
    host.Set("package", "com.dru.app.english");
    EXPECT_EQ(HomeCourse().type, AppType::English);
    // This drops what Set changed: the package is no longer the English one and the course is
    // Chinese again.
    host.ReadSettingsAgain();
    EXPECT_EQ(HomeCourse().type, AppType::Chinese);
}

TEST_F(Host, RefusesUnknownCalls) {
    EXPECT_THROW(CallHost("noSuchCall"), std::invalid_argument);
    EXPECT_THROW(CallHost("JumpBrowser"), std::invalid_argument);
    EXPECT_THROW(CallHost("isOpenUse"), std::invalid_argument) << "only the Pinyin bridge has it";
    // Each target has its own set of calls: the same name that CallHost refuses is answered here.
    EXPECT_TRUE(ToBool(host.Call(HostTarget::SpellBridge, "isOpenUse", {})));
    EXPECT_EQ(ToText(host.Call(HostTarget::SpellBridge, "GetUmConfigTag", {})), "");
}

TEST_F(Host, LoginsAnswerLaterOnTheirButton) {
    auto* other = Listen("LoginWeixin");
    auto* button = Listen("LoginQQ");
    CallHost("showQQLogin");
    // Nothing may arrive inside the call itself, since the caller may not be ready for an answer
    // yet.
    EXPECT_EQ(button->heard, "");
    PlayFor(1);
    EXPECT_EQ(button->heard, "no");
    host.Set("login.qq", "openid=7");
    Time::SetScale(0);  // the phone can still call a paused game
    CallHost("showQQLogin");
    PlayFor(1);
    Time::SetScale(1);
    EXPECT_EQ(button->heard, "yes openid=7");
    // This object has the same methods under another name, so silence here shows that the answer
    // was addressed to LoginQQ.
    EXPECT_EQ(other->heard, "");
    CallHost("shareImageToQQ", {"cup.png"});
    PlayFor(1);
    EXPECT_EQ(other->heard, "not shared") << "whoever is there first takes what is sent to nobody by name";
}

TEST_F(Host, AsksForTheActivationUntilItSucceeded) {
    // The mark is kept in the preferences and would otherwise survive from an earlier run and
    // silence the calls below.
    Preferences::Delete("Host_Activated");
    auto* object = Listen("AndroidRequest");
    CallHost("ApplicationAuthority");
    PlayFor(0.1);
    EXPECT_EQ(object->heard, "") << "the official channel has no maker";
    host.Set("channel", "Yulo");
    host.Set("advertising.id", "ad-7");
    CallHost("ApplicationAuthority");
    PlayFor(0.1);
    // Emptying the text here lets the last check tell a new request from this old one.
    EXPECT_EQ(std::exchange(object->heard, ""), "activate ad-7");
    CallHost("ActivationSucceeded");
    // The channel and the id are still set, so it is the reported success that keeps this call
    // silent.
    CallHost("ApplicationAuthority");
    PlayFor(0.1);
    EXPECT_EQ(object->heard, "");
}

TEST_F(Host, SigningKeysStayOutOfTheCallLog) {
    CallHost("setPlaySpell", {"1", "3", "a key"});
    EXPECT_EQ(host.LatestCalls().back(), "setPlaySpell(1, 3, ***)");
}

}  // namespace
