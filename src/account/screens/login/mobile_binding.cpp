/*
 * Binds a phone number to the outside account in `login`. The fields are checked on a tap, `Bind`
 * sends them with the account's data, and the result goes to the opener through `answer`. A
 * refusal resolves nothing, so the panel stays for another try.
 */
#include "account/screens/login/mobile_binding.h"

#include "account/screens/login/outside_login.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "shell/game_manager.h"

SC_CLASS(MobileBinding, LoginPanel, btnVerify, inputMobile, inputCaptcha, btnLogin, imgLogin, textLogin, sLoginOn, sLoginOff,
         onClickCaptcha, CheckInput, onMobileBinding, onCloseMobileBinding)

void MobileBinding::OnWake() {
    // Taking the number also empties the shared one, so it fills in only one panel. Otherwise the
    // saved number is offered.
    auto number = std::exchange(ApplicationUtil::alreadyBoundPhoneNum, {});
    inputMobile->SetText(number.empty() ? Preferences::GetText(UserDefaultKey::MobileLoginAgain) : number);
    CheckInput();
}

void MobileBinding::CheckInput() {
    // This only asks whether both fields hold something; the stricter checks wait for the tap.
    bool isComplete = !inputMobile->GetText().empty() && !inputCaptcha->GetText().empty();
    btnLogin->interactable = isComplete;
    imgLogin->sprite = isComplete ? sLoginOn : sLoginOff;
    textLogin->color = Color::Hex(isComplete ? 0xB45C1A : 0x7B776C);
}

void MobileBinding::onClickCaptcha() {
    if (CheckPhoneNumber(inputMobile->GetText())) btnVerify->Send(Make<UserDal>()->GetCaptcha(inputMobile->GetText()));
}

void MobileBinding::onMobileBinding() {
    if (!CheckPhoneNumber(inputMobile->GetText()) || !CheckCode(inputCaptcha->GetText())) return;
    Start(Bind(inputMobile->GetText(), inputCaptcha->GetText()));
}

// Both texts are copies, because the fields can change while the server is answering. A real-name
// check gets exactly the number and code that were sent.
Task<> MobileBinding::Bind(std::string mobile, std::string captcha) {
    auto request = Make<UserDal>()->MobileBinding(mobile, captcha, login.LoginType, login.LoginSnsData);
    auto bound = co_await TryLogin("正在绑定...", std::move(request), login);
    if (!bound) co_return;
    if (bound->NeedRealName) answer.Resolve({.kind = LoginAnswer::NeedsRealName, .mobile = mobile, .captcha = captcha});
    else answer.Resolve({.kind = LoginAnswer::Accepted, .user = bound->UserInfo});
}

void MobileBinding::onCloseMobileBinding() {
    ApplicationUtil::loginType = 0;
    Destroy(object);  // this answers `Closed`
}
