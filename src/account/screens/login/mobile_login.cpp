/*
 * Holds the phone-login panel of both courses, the maker's panel that can precede it and the
 * notice after a logout. The buttons of `MobileLogin` check their input and build a request, `Try`
 * lets one run at a time, and `LogIn` passes the result on according to the course.
 * `OpenPhoneLogin` and `AskForRealName` open the panels that other screens need too. A number left
 * in `ApplicationUtil::alreadyBoundPhoneNum` fills in the next panel that wakes.
 */
#include "account/screens/login/mobile_login.h"

#include "account/screens/gates/real_name.h"
#include "account/screens/login/login_buttons.h"
#include "account/screens/login/outside_login.h"
#include "base/application_util.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"

SC_CLASS(MobileLogin, Component, IsBinding, loginType, SnsInfo, bottomAgreementSelect, course, btnVerify, inputMobile, inputCaptcha,
         imgClose, ShowClose, onClickCaptcha, onMobileLogin, onClickGuest, onCloseMobileLogin)
SC_CLASS(MobileLoginOther, Component, btnOtherLogin, bottomAgreementSelect, ClickOtherLogin, GoPhoneLogin)
SC_CLASS(LoginAgain, Component, textPhoneNum, onClickGoLogin, onClickClose)

void MobileLogin::OnWake() {
    // The shared number is emptied as it is taken, so a panel opened later starts without it.
    auto number = std::exchange(ApplicationUtil::alreadyBoundPhoneNum, {});
    if (!number.empty()) inputMobile->SetText(number);
}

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
    // When binding, the account's type and data go into the request and also into `begun`, from
    // where a real-name form can still get them.
    if (IsBinding)
        Try("正在绑定...", api->MobileBinding(mobile, captcha, loginType, SnsInfo), {.LoginType = loginType, .LoginSnsData = SnsInfo});
    else
        Try("正在登录...", api->MobileLogin(mobile, captcha), {.LoginType = LoginType::Mobile});
}

void MobileLogin::onClickGuest() {
    if (MayGoOn()) Try("正在游客登录", Make<UserApi>(CourseOf(course))->GuestLogin(), {.LoginType = LoginType::Guest});
}

// A code is valid once: a second tap would only be refused.
void MobileLogin::Try(const char* loading, Task<LoginReply> login, CheckLoginData begun) {
    // Phone login, binding and guest login share this handle, so a tap on guest is also ignored
    // while a phone login is waiting.
    if (!trying.IsRunning()) trying = Start(LogIn(loading, std::move(login), std::move(begun)));
}

Task<> MobileLogin::LogIn(const char* loading, Task<LoginReply> login, CheckLoginData begun) {
    auto accepted = co_await TryLogin(loading, std::move(login), std::move(begun));
    if (!accepted) co_return;
    // Only the maths course uses `MobileLoginCallback`. Its opener must have set it, since calling
    // an empty function throws. The real-name form is placed beside this panel, not inside it.
    if (course == AppType::Chinese) LoginTypeBehaviour::GoOn(*accepted);
    else if (accepted->NeedRealName) AskForRealName(object->Parent(), IsBinding ? "binding" : "login", *accepted, MobileLoginCallback);
    else MobileLoginCallback(accepted->UserInfo);
}

void MobileLogin::onCloseMobileLogin() {
    // Unlike `MobileLoginCallback`, this one may be left empty.
    if (MobileLoginClose) MobileLoginClose();
    Destroy(object);
}

void OpenPhoneLogin(SceneObject* parent) {
    constexpr char kName[] = "CanvasMobileLogin";
    if (parent ? parent->Find(kName) : Find(kName)) return;
    auto* panel = Spawn(ApplicationUtil::IsDeviceForPad() ? "Prefabs/Login/CanvasMobileLoginPad" : "Prefabs/Login/CanvasMobileLogin", parent);
    // The tablet and phone templates get the same name, so the check above recognises either one
    // on the next call.
    panel->name = kName;
}

void AskForRealName(SceneObject* parent, const std::string& module, const CheckLoginData& login,
                    std::function<void(const UserInfo&)> accepted) {
    // `module` also decides where `LoginSnsData` goes: "onelogin" puts it into `tempToken`, while
    // "login" and "binding" put it into `tempSnsInfo`.
    auto* form = Spawn("MathPrefabs/RealName/realNamePrefabs", parent)->Need<MathRealNameManager>();
    form->moduleName = module;
    form->tempLoginType = login.LoginType;
    form->tempMobile = login.Mobile;
    form->tempCaptcha = login.Captcha;
    (module == "onelogin" ? form->tempToken : form->tempSnsInfo) = login.LoginSnsData;
    // `accepted` is moved into the function because the form calls it long after this call has
    // returned. It runs only on success; a failure just shows the message.
    form->loginCallback = [accepted = std::move(accepted)](bool ok, const std::string& message, const UserInfo& user) {
        if (ok) accepted(user);
        else GameManager::Instance()->ShowMsg(message);
    };
}

// ---------- Accounts of tablet makers

namespace {

struct Maker {
    const char* channel;
    LoginType account;
    const char* picture;
};
constexpr Maker kMakers[] = {
    {"Tavelis", LoginType::tavelis, "MathSprites/moblieLogin/mobileLogin_tavelis"},
    {"Pennaro", LoginType::pennaro, "MathSprites/moblieLogin/mobileLogin_pennaro"},
};
const Maker* ThisMaker() {
    // The comparison is by content, against the channel that the host names. "Pennaro" gives the
    // second row, and a channel without a row gives null.
    auto* found = std::ranges::find(kMakers, ToText(CallHost("GetUmConfigTag")), &Maker::channel);
    return found == std::end(kMakers) ? nullptr : found;
}

}  // namespace

void MobileLoginOther::OnWake() {
    // For other makers the picture from the template stays.
    if (auto* maker = ThisMaker()) btnOtherLogin->sprite = Load<Sprite>(maker->picture);
}

void MobileLoginOther::ClickOtherLogin() {
    auto* maker = ThisMaker();
    // The maker is tested first, so without one the agreement isn't asked about.
    if (maker && bottomAgreementSelect->CheckIsSecect()) OutsideLogin::Of(maker->account).Ask();
}

// ---------- Logged out before

void LoginAgain::OnStart() {
    ApplicationUtil::loginAgainType = 1;
    // Only the text on the screen goes through `ReturnPhoneNO`; `onClickGoLogin` hands on the
    // saved number unchanged.
    auto number = ApplicationUtil::ReturnPhoneNO(Preferences::GetText(UserDefaultKey::MobileLoginAgain));
    textPhoneNum->text = "账号" + number + "已退出";
}

void LoginAgain::onClickGoLogin() {
    // This must be set before the panel opens, because the panel takes the number as it wakes.
    ApplicationUtil::alreadyBoundPhoneNum = Preferences::GetText(UserDefaultKey::MobileLoginAgain);
    OpenPhoneLogin(object->Parent());
    Destroy(object);
}
