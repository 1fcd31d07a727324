/*
 * Plays the part of a parent at the real-name forms: a form is spawned, or brought up by a login
 * that asks for names, then Write fills it, Tap confirms it, and messages, callbacks and sessions
 * tell the outcome. Replies come from Standin, which is told per path to demand verification. A
 * login has to be asked for while that demand is in force and the form confirmed after BehaveWell.
 * The last tests need no form and look at the remembered way of logging in, at portraits and at
 * lists of names.
 */
#include "account/login_pipeline.h"
#include "account/screens/gates/real_name.h"
#include "account/screens/gates/real_name_spell.h"
#include "account/user_api.h"
#include "account/user_api_spell.h"
#include "account/user_service.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/scene/resources.h"
#include "family.h"

namespace {

class RealNames : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        canvas = NewObject("Canvas");
        canvas->Add<Canvas>();
    }
    // Replaces both texts, so a second call on the same form corrects a refused attempt. Both
    // inputs have to exist somewhere below the form.
    static void Write(SceneObject& form, const std::string& name, const std::string& number) {
        form.FindBelow("inputName")->Get<InputField>()->SetText(name);
        form.FindBelow("inputIdCard")->Get<InputField>()->SetText(number);
    }
    // Half a second is played after the click, so that requests, replies and the messages they
    // cause are over before the caller looks.
    static void Tap(SceneObject& top, const char* button) {
        top.FindBelow(button)->Get<Button>()->Click();
        PlayFor(0.5);
    }
    // The box hangs below the game manager's object and not below the canvas, so it has no part in
    // the canvas's count of children.
    static void CloseBox() { Tap(*GameManager::Instance()->object->Find("PanelMessage"), "btnCancel"); }
    // LastCode takes no number, so the code has to be read before another number asks for one.
    static std::string SendCode(const std::string& mobile) {
        EXPECT_TRUE(Get(Make<UserDal>()->GetCaptcha(mobile)).Data);
        PlayFor(0.1);
        return Standin::LastCode();
    }

    // The forms accept this number, while the first test has another one of eighteen characters
    // refused.
    static constexpr char kNumber[] = "11010519491231002X";
    SceneObject* canvas = nullptr;
};

TEST_F(RealNames, LetAParentIntoACourseThatAsksForThem) {
    for (auto* course : {"Math", "English"}) {
        auto* form = Spawn(course + std::string("Prefabs/RealName/realNamePrefabs"), canvas)->Get<RealNameManager>();
        form->moduleName = "login";
        form->tempMobile = "13800000001";
        form->tempCaptcha = SendCode(form->tempMobile);
        // 0 means that the callback hasn't run, -1 that the login failed, and a positive number is
        // the user who got in.
        int user = 0;
        form->loginCallback = [&](bool ok, const std::string&, const UserInfo& info) { user = ok ? info.UserId : -1; };
        auto* object = form->object;

        Write(*object, "张小明", "123456789012345678");
        Tap(*object, "btnConfirm");
        EXPECT_TRUE(Shows("身份证号不对，请检查后再试"));
        // A refused number must not reach the callback, neither as success nor as failure: the
        // form stays open for the second attempt below.
        EXPECT_EQ(user, 0);
        // The courses show messages in two ways: as a "tips" child of the form, closed by the form
        // itself, or in the shared box.
        object->Find("tips") ? form->OnTipsBtn() : CloseBox();

        Write(*object, "张小明", kNumber);
        Tap(*object, "btnConfirm");
        EXPECT_TRUE(Shows("实名认证成功！"));
        object->Find("tips") ? form->OnTipsBtn() : CloseBox();
        // Checked after the message is closed. The form must have left the canvas by then, and the
        // next course begins with an empty one.
        EXPECT_GT(user, 0) << course;
        EXPECT_EQ(canvas->ChildCount(), 0);
    }
}

TEST_F(RealNames, EndALiteracyLoginThatAsksForThem) {
    Standin::Misbehave("v1/user/login-by-mobile", "say need_real_verify 1");
    // The reply demands a name instead of logging in. Its mobile and captcha are handed to the
    // pipeline, so that the form can finish the login without a new code.
    auto login = Get(Make<UserDal>()->MobileLogin("13800000002", SendCode("13800000002")));
    ASSERT_TRUE(login.needRealName);
    // Ends the demand before the form is confirmed, otherwise a login by the same path would be
    // asked for a name again.
    Standin::BehaveWell();
    CheckLogin::Start({.LoginType = LoginType::Mobile, .NeedRealName = true, .Mobile = login.mobile, .Captcha = login.captcha});
    PlayFor(0.1);
    auto* form = FindComponent<ReadNameLogin>()->object;
    // The number is a good one here, so the message can only be about the empty name.
    Write(*form, "", kNumber);
    Tap(*form, "btnConfirm");
    EXPECT_TRUE(Shows("请输入正确的姓名！"));
    CloseBox();
    Write(*form, "张小明", kNumber);
    Tap(*form, "btnConfirm");
    EXPECT_FALSE(FindComponent<ReadNameLogin>());
    EXPECT_EQ(Membership::Instance().Mobile(), "13800000002");
}

TEST_F(RealNames, CompleteALoginWithoutAPhoneNumberToo) {
    struct {
        // Misbehave works by path, so this must be the path that the login of the same row asks.
        // The second row shares its path with the login by mobile.
        const char* path;
        CheckLoginData login;
        // Made along with the table, but its reply must not be there before Misbehave is set in
        // the loop, or it wouldn't ask for a name. It is moved out, as it can be awaited once.
        Task<LoginReply> begun;
    } cases[] = {{"v1/user/login-by-quick-mobile", {.LoginType = LoginType::Mobile, .LoginSnsData = "13800000003"},
                  Make<UserDal>()->OneClickLogin("13800000003")},
                 {"v1/user/login-by-mobile", {.LoginType = LoginType::tavelis, .LoginSnsData = "openid=7"},
                  Make<UserDal>()->TavelisLogin("openid=7")}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.path);
        Standin::Misbehave(c.path, "say need_real_verify 1");
        EXPECT_TRUE(Get(std::move(c.begun)).needRealName);
        Standin::BehaveWell();
        // Without this the session of the first row would still be there and IsLogin would prove
        // nothing for the second.
        Membership::Instance().Loginout();
        c.login.NeedRealName = true;
        CheckLogin::Start(c.login);
        PlayFor(0.1);
        auto* form = FindComponent<ReadNameLogin>()->object;
        Write(*form, "张小明", kNumber);
        Tap(*form, "btnConfirm");
        EXPECT_FALSE(FindComponent<ReadNameLogin>());
        EXPECT_TRUE(Membership::Instance().IsLogin());
    }
}

TEST_F(RealNames, OfThePinyinCourseNeedTheAgreementFirst) {
    // This course has a session of its own, and a guest is enough to be verified.
    MembershipPinYin::Instance().SetUser(Get(Make<UserDalSpell>()->GuestLoagin()).Data);
    // The form changes the text of this button after success, so the button is there before the
    // form is.
    auto* label = NewObject("btnVerify", canvas)->NewChild("Text")->Add<Text>();
    auto* form = Spawn("Prefabs/Setting/PanelVerify", canvas)->Get<SettingVerify>();
    std::string told;
    // Both callbacks add to one text, so the comparison below also shows that nothing was told
    // twice and that closing wasn't reported.
    form->BindingCallback = [&] { told += "registered;"; };
    form->CancelBindingCallback = [&] { told += "closed;"; };
    PlayFor(0.1);
    Write(*form->object, "张小明", kNumber);
    // Tap takes half a second, and the hint still shows. It is gone after another second, so it
    // lasts between 0.5 and 1.5 seconds.
    Tap(*form->object, "btnConfirm");
    auto* hint = form->object->FindBelow("PrivateTips");
    EXPECT_TRUE(hint->IsActive());
    PlayFor(1);
    EXPECT_FALSE(hint->IsActive());

    // Accepts the agreement. Name and number aren't written again: they have to survive the
    // refused attempt.
    Tap(*form->object, "btnProtocol");
    Tap(*form->object, "btnConfirm");
    EXPECT_TRUE(Shows("实名验证成功"));
    CloseBox();
    EXPECT_EQ(told, "registered;");
    EXPECT_EQ(label->text, "已认证");
    EXPECT_EQ(Preferences::GetInt(AppConstSpell::UserDefault_RealVerify), 1);
}

// ---------- Who is shown

TEST_F(RealNames, TheWayOfLoggingInIsRemembered) {
    struct {
        LoginType type;
        const char* icon;
    } cases[] = {{LoginType::WeiXin, "Sprites/Main/logintype_weixin"}, {LoginType::tamsel, "Sprites/Main/logintype_tamsel"},
                 {LoginType::Apple, ""}, {LoginType::pennaro, ""}};
    for (auto& c : cases) {
        UserService::Instance().SetLoginType(c.type);
        // The next Instance() is a new object, so the type can only come from what was stored.
        UserService::DestoryInstance();
        EXPECT_EQ(UserService::Instance().GetLoginTypeImage(), c.icon);
    }
    // The pinyin course has its own enumeration and icons: Pennaro has a picture here, whereas
    // pennaro has none above.
    UserServicePinYin::Instance().SetLoginType(LoginTypePinYin::Pennaro);
    EXPECT_EQ(UserServicePinYin::Instance().GetLoginTypeImage(), "Sprites/Main/logintype_mobile");
    UserServicePinYin::Instance().SetLoginType(LoginTypePinYin::TamSel);
    EXPECT_EQ(UserServicePinYin::Instance().GetLoginTypeImage(), "");
}

TEST_F(RealNames, APortraitStaysWhenThereIsNoOther) {
    auto* image = canvas->NewChild("Portrait")->Add<Image>();
    auto& service = UserService::Instance();
    service.DisplayPortrait(true, "3", image);
    auto shown = image->sprite;
    EXPECT_EQ(shown, Load<Sprite>("Sprites/Avatar/avatar_3"));
    // Neither a portrait that isn't wanted nor one without a picture may clear what is shown.
    service.DisplayPortrait(false, "", image);
    service.DisplayPortrait(true, "9999", image);
    EXPECT_EQ(image->sprite, shown);
}

TEST_F(RealNames, ForChildrenCanBeChosen) {
    std::vector<UserNameList> boys, girls;
    // The callback writes to names by reference, so the request is played out before ask returns.
    auto ask = [](const char* gender, auto& names) {
        GameManager::Instance()->Start(UserSet::GetNameList(gender, [&](bool ok, auto&, auto&, auto& list) {
            EXPECT_TRUE(ok);
            names = list;
        }));
        PlayFor(0.5);
    };
    ask("1", boys);
    ask("2", girls);
    ASSERT_FALSE(boys.empty() || girls.empty());
    // Different first names show that the gender makes a difference to the reply. The assertion
    // before keeps [0] off empty lists.
    EXPECT_NE(boys[0].Name, girls[0].Name);
}

}  // namespace
