/*
 * Checks what the account calls send to played servers and how they read the answers. Each test
 * starts with cleared preferences and two logged-in courses, runs a call to its end through `Ask`,
 * and then looks at the last request, the result or the stored preferences. `Path` and `Form`
 * reduce that request to strings that can be compared whole. State carries over between calls
 * within one test, so several tests depend on the order of their steps.
 */
#include <gtest/gtest.h>

#include "../net/server.h"
#include "account/accounts.h"
#include "account/membership.h"
#include "account/user_api_spell.h"
#include "engine/io/preferences.h"
#include "engine/net/address.h"
#include "progress/rewards/ranks.h"

namespace {

// What the servers are sent. The test chooses their answers.
class UserCalls : public testing::Test {
protected:
    // Cleared here as well as in `TearDown`, so that values left by an interrupted run don't
    // count. Both courses get user 7 with a token, which calls that name the user can draw on.
    void SetUp() override {
        Preferences::DeleteAll();
        OpenAccounts();
        for (auto type : {AppType::Chinese, AppType::Math}) {
            Preferences::SetInt(CourseOf(type).Key(UserDefaultKey::UserId), 7);
            Preferences::SetText(CourseOf(type).Key(UserDefaultKey::UserToken), "token");
        }
    }
    void TearDown() override {
        World::Shutdown();
        Preferences::DeleteAll();
    }

    // Runs a call as a task of `owner` and plays 0.1 seconds for it to finish. A call that takes
    // longer throws and so fails the test, instead of giving an empty result.
    template <class T> T Ask(Task<T> task) {
        std::optional<T> answer;
        StartTask(*owner, Keep(std::move(task), answer));
        PlayFor(0.1);
        if (!answer) throw std::runtime_error("no answer");
        return *answer;
    }
    // The task is taken by value, so it lives as long as this coroutine; the answer is written
    // straight into the variable in `Ask`.
    template <class T> static Task<> Keep(Task<T> task, std::optional<T>& answer) { answer = co_await task; }

    // The form's "name=value" fields, except those that describe the device.
    std::string Form() {
        std::vector<std::string> fields;
        static const std::set<std::string> device{"platform", "channel_id", "device", "device_id", "login_device"};
        // The body is split before it is decoded, so an encoded & inside a value doesn't cut the
        // field in two. Decoding leaves a plus as it is, which is why a space in a nickname is
        // expected as "+".
        for (auto& field : Split(servers.Last().body, "&"))
            if (!device.contains(field.substr(0, field.find('=')))) fields.push_back(PercentDecode(field));
        return Join(fields, " ");
    }
    // Host and path without the query, so one comparison covers both the course's server and the
    // call.
    std::string Path() { return servers.Last().get_header_value("Host") + servers.Last().path; }

    PlayedHost host;
    PlayedServers servers;
    // Tasks need an object to run on; the calls themselves are made on other instances.
    Shared<Object> owner = Make<UserDal>();
};

TEST_F(UserCalls, SendTheFieldsThatEachServerExpects) {
    // Awkward on purpose: a value with its own equals sign, a sns_type that must not replace the
    // one set by the login type, a name with a space and an ampersand, and a part without any
    // value. The second case expects openid and nickname to arrive whole, sns_type to stay empty
    // and "broken" to be left out.
    const std::string sns = "openid=a=b,sns_type=evil,nickname=小 明&,broken";
    auto literacy = [] { return Make<UserDal>(); };
    auto math = [] { return Make<MathUserDal>(); };
    auto english = [] { return Make<EnglishUserDal>(); };
    struct Case {
        std::function<void()> ask;
        const char *path, *form;
    } cases[] = {
        {[&] { Ask(literacy()->MobileLogin("138", "12")); }, "chinese.mokala.example/v1/user/login-by-mobile",
         "mobile=138 captcha=12 real_verify_ver=1"},
        {[&] { Ask(literacy()->MobileBinding("138", "12", LoginType::Apple, sns)); }, "chinese.mokala.example/v1/user/login-by-mobile",
         "mobile=138 captcha=12 sns_type= real_verify_ver=1 openid=a=b nickname=小+明&"},
        {[&] { Ask(literacy()->BindingReadNameForMobile("王", "1", "", "12", LoginType::Apple, "")); },
         "chinese.mokala.example/v1/user/login-by-mobile", "captcha=12 real_verify_ver=1 name=王 id_card=1"},
        {[&] { Ask(literacy()->QQLogin("openid=1")); }, "chinese.mokala.example/v1/user/login-by-sns", "openid=1 sns_type=qq"},
        {[&] { Ask(math()->MobileLoginByOther("138", LoginType::tamsel, "push")); }, "math.mokala.example/v1/user/login-by-other-app",
         "mobile=138 sns_type=tamsel real_verify_ver=1 push_token=push"},
        {[&] { Ask(math()->PostRealNameBinding("王", "1", "", "12", LoginType::QQ, "openid=1", "push")); },
         "math.mokala.example/v1/user/login-by-mobile",
         "mobile= captcha=12 real_verify_ver=1 name=王 id_card=1 sns_type=qq push_token=push openid=1"},
        {[&] { Ask(english()->MobileLoginByOther("138")); }, "english.mokala.example/v1/user/login-by-other-app",
         "mobile=138 real_verify_ver=1"},
        {[&] { Ask(Make<UserDalSpell>()->GuestLoagin("王", "1")); }, "pinyin.mokala.example/v1/user/login-by-guest",
         "real_verify_ver=1 name=王 id_card=1 real_verify_ver=1"},
        {[&] { Ask(Make<UserDalSpell>()->MobileLogin("138")); }, "pinyin.mokala.example/v1/user/login-by-other-app",
         "mobile=138 captcha= push_token= real_verify_ver=1"},
        {[&] { Ask(Make<UserDalSpell>()->OneKeyLogin("t")); }, "pinyin.mokala.example/v1/user/login-by-quick-mobile",
         "real_verify_ver=1 token=t"},
    };
    // Fields are compared as one string, so their order and repeats count too: the guest login of
    // the pinyin course is expected to send real_verify_ver twice.
    for (auto& c : cases) {
        c.ask();
        EXPECT_EQ(Path(), c.path);
        EXPECT_EQ(Form(), c.form);
    }
}

TEST_F(UserCalls, TellPlaceAndPushTokensOnlyWhenKnown) {
    // Only the latitude is stored, so the longitude is expected as 0: one known coordinate is
    // enough to send both.
    Preferences::SetFloat(UserDefaultKey::GPS_Latitude, 39.5f);
    Preferences::SetText(UserDefaultKey::UmPushToken, "push");
    Ask(Make<KnowledgeUserDal>()->GuestLogin());
    EXPECT_EQ(Form(), "umeng_push_token=push lat=39.5 lng=0");
    Ask(Make<MathUserDal>()->GuestLogin());
    // The same preferences are still stored, but this course's guest login sends neither place nor
    // push token.
    EXPECT_EQ(Form(), "");
    // The pinyin course reads its place from keys of its own. The latitude stored above therefore
    // doesn't show up, and lat is 0 beside the new longitude.
    Preferences::SetFloat("UserDefault_GPS_Longitude_Spell", 116.5f);
    Ask(Make<UserDalSpell>()->GetCaptcha("138"));
    EXPECT_EQ(Form(), "lat=0 lng=116.5 mobile=138");
}

TEST_F(UserCalls, ReadWhoLoggedInAndWhatIsStillMissing) {
    // An err_code of 0 isn't enough for a login: without a user in the data the code becomes -1,
    // and the flags or the message tell what is missing. A server's own error keeps its code and
    // text, while an answer that isn't JSON gives -1 and names the exception.
    struct {
        const char* answer;
        int code;
        bool needRealName, needBindMobile;
        const char* message;
    } cases[] = {
        {R"({"err_code":0,"data":{"user_id":7,"user_token":"t"}})", 0, false, false, ""},
        {R"({"err_code":0,"data":{"need_real_verify":1}})", -1, true, false, ""},
        {R"({"err_code":0,"data":{"need_bind_mobile":true}})", -1, false, true, ""},
        {R"({"err_code":0,"data":{}})", -1, false, false, "信息获取失败，请联系客服！"},
        {R"({"err_code":5,"err_msg":"验证码不正确"})", 5, false, false, "验证码不正确"},
        {"<html>", -1, false, false, "网络连接超时，错误码：JsonException"},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.answer);
        servers.answer = c.answer;
        auto login = Ask(Make<UserDal>()->TavelisLogin("mobile=138,captcha=12"));
        EXPECT_EQ(login.Code, c.code);
        EXPECT_EQ(login.needRealName, c.needRealName);
        EXPECT_EQ(login.needBindMobile, c.needBindMobile);
        EXPECT_EQ(login.ErrMsg, c.message);
        // Both come from the argument and not from the answer, so they must be there after a
        // failure too: "138" and "12" join to "13812".
        EXPECT_EQ(login.mobile + login.captcha, "13812");
    }
}

TEST_F(UserCalls, AGuestWhoLogsInSeesTheGuidesAgain) {
    Preferences::SetInt(UserDefaultKey::Guest, 1);
    Preferences::SetInt(UserDefaultKey::IsShowGuide, 1);
    // This login is expected to leave the guide flag at 1. It has to come first, because the next
    // one resets the flag to 0 and would hide the difference.
    Ask(Make<UserDal>()->MobileLoginByOther("138"));
    EXPECT_EQ(Preferences::GetInt(UserDefaultKey::IsShowGuide), 1);
    Ask(Make<UserDal>()->MobileLogin("138", "12"));
    EXPECT_EQ(Preferences::GetInt(UserDefaultKey::IsShowGuide), 0);
}

TEST_F(UserCalls, SearchForNamesAsFormsDo) {
    Ask(RankDal::GetRankList(RankListTypeSpell::Country, "ab c日"));
    // Expects the keyword in capitals, the space as a plus and 日 as its three UTF-8 bytes in
    // percent form. The whole target is printed if the search fails.
    EXPECT_NE(servers.Last().target.find("&keyword=AB+C%E6%97%A5&pageSize=100"), std::string::npos) << servers.Last().target;
}

TEST_F(UserCalls, ShopsHearOfEventsOnceTheDeviceHasAnId) {
    EXPECT_FALSE(Ask(Make<MathUserDal>()->Activate("yulo", "1", "00000000-0000-0000-0000-000000000000")));
    // Must be checked before the loop, whose calls do reach the server: the refused call may not
    // send anything.
    EXPECT_TRUE(servers.asked.empty());
    // Type "1" goes out without a user, "2" and "3" with one, and only "3" sets the success flag.
    // It comes last, because the flag stays in the preferences and would spoil the zeros expected
    // before it.
    for (auto [type, user, isKept] : {std::tuple("1", false, 0), {"2", true, 0}, {"3", true, 1}}) {
        EXPECT_TRUE(Ask(Make<MathUserDal>()->Activate("yulo", type, "id")));
        EXPECT_EQ(Path(), "math.mokala.example/thirdParty/yulo-ad/event");
        EXPECT_EQ(servers.Last().has_param("user_id"), user) << type;
        EXPECT_EQ(Preferences::GetInt(MathUserDefaultKey::IsYuloSuccess), isKept) << type;
    }
}

}  // namespace
