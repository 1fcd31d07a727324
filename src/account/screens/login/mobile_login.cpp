#include "account/screens/login/mobile_login.h"

#include "account/login_pipeline.h"
#include "account/screens/login/agreement.h"
#include "account/screens/login/outside_login.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"

SC_CLASS(MobileLogin, Component, IsBinding, loginType, SnsInfo, bottomAgreementSelect, course, btnVerify, inputMobile, inputCaptcha,
         imgClose, bg, bgPad, ShowClose, onClickCaptcha, onMobileLogin, onClickGuest, onCloseMobileLogin)
SC_CLASS(LoginAgain, Component, textPhoneNum, onClickGoLogin, onClickClose)

void MobileLogin::OnWake() {
    bool isPad = ApplicationUtil::IsDeviceForPad();
    if (bg) bg->SetActive(!isPad);
    if (bgPad) bgPad->SetActive(isPad);
}

void MobileLogin::OnStart() {
    auto number = std::exchange(ApplicationUtil::alreadyBoundPhoneNum, {});
    if (!number.empty()) inputMobile->SetText(number);
}

bool MobileLogin::MayGoOn() const { return HasAgreed(bottomAgreementSelect) || IsBinding; }

void MobileLogin::onClickCaptcha() {
    if (!MayGoOn()) return;
    auto& mobile = inputMobile->GetText();
    if (mobile.empty()) return GameManager::Instance()->ShowMsg("请输入手机号码");
    btnVerify->Send(Make<UserApi>(CourseOf(course))->GetCaptcha(mobile));
}

void MobileLogin::onMobileLogin() {
    if (!MayGoOn()) return;
    auto &mobile = inputMobile->GetText(), &captcha = inputCaptcha->GetText();
    if (mobile.empty()) return GameManager::Instance()->ShowMsg("请输入手机号码");
    if (captcha.empty()) return GameManager::Instance()->ShowMsg("请输入手机验证码");
    auto api = Make<UserApi>(CourseOf(course));
    if (IsBinding)
        Start(LogIn("正在绑定...", api->MobileBinding(mobile, captcha, loginType, SnsInfo), {.LoginType = loginType, .LoginSnsData = SnsInfo}));
    else
        Start(LogIn("正在登录...", api->MobileLogin(mobile, captcha), {.LoginType = LoginType::Mobile}));
}

void MobileLogin::onClickGuest() {
    if (!MayGoOn()) return;
    Start(LogIn("正在游客登录", Make<UserApi>(CourseOf(course))->GuestLogin(), {.LoginType = LoginType::Guest}));
}

Task<> MobileLogin::LogIn(const char* loading, Task<LoginReply> login, CheckLoginData begun) {
    if (auto accepted = co_await TryLogin(loading, std::move(login), std::move(begun))) GoOn(*accepted);
}

void MobileLogin::GoOn(const CheckLoginData& login) {
    if (course == AppType::Chinese) CheckLogin::Start(login);  // which asks for what is missing
    else if (MobileLoginCallback) MobileLoginCallback(login.UserInfo);
}

void MobileLogin::onCloseMobileLogin() {
    if (MobileLoginClose) MobileLoginClose();
    Destroy(object);
}

void OpenPhoneLogin(SceneObject* parent) {
    constexpr char kName[] = "CanvasMobileLogin";
    if (parent->Find(kName)) return;
    auto* panel = Spawn(ApplicationUtil::IsDeviceForPad() ? "Prefabs/Login/CanvasMobileLoginPad" : "Prefabs/Login/CanvasMobileLogin", parent);
    panel->name = kName;
}

// ---------- Logged out before

void LoginAgain::OnStart() {
    ApplicationUtil::loginAgainType = 1;
    auto number = ApplicationUtil::ReturnPhoneNO(Preferences::GetText(UserDefaultKey::MobileLoginAgain));
    textPhoneNum->text = "账号" + number + "已退出";
}

void LoginAgain::onClickGoLogin() {
    OpenPhoneLogin(object->Parent());
    Destroy(object);
}
