#include "account/spell_login.h"

#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/screens/gates/real_name_spell.h"
#include "account/user_service.h"
#include "account/waiting.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/channels.h"
#include "base/native_host.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "shell/game_manager.h"
#include "shell/spell_scenes.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(SpellPhoneHint, Component, textContent, GoInstall, OnClickCloseBtn)

namespace {

// The course's servers have their own numbers and keys for the channels. The Pinyin edition always uses the official channel.
void SetChannelInfo() {
    bool isOwnEdition = HomeCourse().type == AppType::Spell;
    auto& channel = ChannelByTag(isOwnEdition ? "" : ToText(CallHost("GetUmConfigTag")));
    AppConstSpell::channel_id_Android = channel.ids[int(ChannelColumn::Spell)];
    AppConstSpell::ChannelTag_Android = SigningKey(channel, ChannelColumn::Spell);
}

Task<SpellLoginReply> AskFor(const std::string& phoneNumber, const LoginVerify::Person& parent = {}) {
    auto api = Make<UserDalSpell>();
    return phoneNumber.empty() ? api->GuestLoagin(parent.name, parent.idCard) : api->MobileLogin(phoneNumber, {}, parent.name, parent.idCard);
}

constexpr char kOpening[] = "正在跳转莫卡拉拼音";

}  // namespace

SpellLogin::SpellLogin(Component* behaviour) : behaviour(behaviour) { SetChannelInfo(); }

void SpellLogin::LoginByPhoneNum(const std::string& phoneNumber) { behaviour->Start(LogIn(phoneNumber)); }

Task<> SpellLogin::LogIn(std::string phoneNumber) {
    auto login = co_await WithLoading(GameManager::Instance(), kOpening, AskFor(phoneNumber));
    if (login.needRealName) {
        auto named = co_await LogInWithName(phoneNumber);
        if (!named) co_return;
        login = *named;
    }
    if (login.Code != 0) {
        auto last = IsRefusal(login) ? std::nullopt : MembershipPinYin::Instance().LastUser(phoneNumber);
        if (last) co_return co_await Open(*last);
        co_return GameManager::Instance()->ShowMsg(login.ErrMsg);
    }
    auto type = phoneNumber.empty() ? LoginTypePinYin::Guest : LoginTypePinYin::Mobile;
    UserServicePinYin::Instance().SetLoginType(type);
    co_await LoginSuccess(login.Data);
}

// The form stays until the server accepts what the parent has typed, or until it is closed.
Task<std::optional<SpellLoginReply>> SpellLogin::LogInWithName(std::string phoneNumber) {
    auto* canvas = Canvas::Of(*behaviour->object);
    Ref<LoginVerify> form = Spawn("Prefabs/Login/LoginVerify", canvas ? canvas->object : nullptr)->Need<LoginVerify>();
    for (;;) {
        auto parent = co_await form->WaitForInput();
        if (!parent) co_return std::nullopt;
        auto login = co_await WithLoading(GameManager::Instance(), kOpening, AskFor(phoneNumber, *parent));
        if (login.Code == 0) {
            if (form) Destroy(form->object);
            co_return login;
        }
        if (!form) co_return std::nullopt;
        GameManager::Instance()->ShowMsg(login.ErrMsg.empty() ? "实名验证失败" : login.ErrMsg);
    }
}

void SpellLogin::LoginVerifyToken(std::string user_id, std::string verifyToken) {
    if (verifyToken.empty()) verifyToken = Preferences::GetText(AppConstSpell::UserDefault_UserToken);
    if (user_id.empty()) user_id = Preferences::GetText(AppConstSpell::UserDefault_UserId);
    if (!user_id.empty()) behaviour->Start(Verify(user_id, verifyToken));
}

Task<> SpellLogin::Verify(std::string userId, std::string token) {
    auto login = co_await WithLoading(GameManager::Instance(), kOpening, Make<UserDalSpell>()->VerifyToken(userId, token));
    if (login.Code != 0) co_return GameManager::Instance()->ShowMsg(login.ErrMsg);
    co_await LoginSuccess(login.Data);
}

Task<> SpellLogin::LoginSuccess(UserInfoPinYin user) {
    Preferences::SetInt(AppConstSpell::UserDefault_RealVerify, user.real_verify);
    if (user.IsTooManyDevice) {
        GameManager::Instance()->ShowMsg(TooManyDevices(user.UserId), {}, TextAlign::MiddleLeft);
        co_return;
    }
    co_await Open(user);
}

Task<> SpellLogin::Open(UserInfoPinYin user) {
    MembershipPinYin::Instance().SetUser(user);
    (void)co_await WithLoading(GameManager::Instance(), "同步学习进度信息", CourseProgress::Of(AppType::Spell).Merge());
    LoadSpellScene("MainLoadingScene", false);
}

void SpellLogin::GetLoginUser(const std::string& phoneNum, Callback callBack) { behaviour->Start(Look(phoneNum, std::move(callBack))); }

Task<> SpellLogin::Look(std::string phoneNumber, Callback callBack) {
    auto login = co_await AskFor(phoneNumber);
    callBack(login.Code == 0, login.Code == 0 ? std::optional(login.Data) : std::nullopt);
}

// ---------- The hint

void SpellPhoneHint::OnWake() {
    ShrinkOnTablet(object, 0.8f);
    textContent->text = ApplicationUtil::ReturnPhoneNO(CommonMembership::Instance().Mobile()) + "登录";
}
void SpellPhoneHint::GoInstall() {
    ApplicationUtil::GoAppStore("com.dru.app.chinese", AppConst::ChinesLoadUrl);
    OnClickCloseBtn();
}
void SpellPhoneHint::OnClickCloseBtn() { Destroy(object); }
