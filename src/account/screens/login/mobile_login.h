#pragma once
#include "account/screens/gates/agreement_select.h"
#include "account/screens/login/code_button.h"
#include "account/user_api.h"
#include "engine/ui/input_field.h"

// A parent logs in by a phone number and the code that is sent to it, or goes on as a guest. The literacy course's panel
// leads to the hub by itself. Those of the maths course tell their opener who is in, and stay until that removes them.
class MobileLogin : public Component {
public:
    std::function<void(const UserInfo&)> MobileLoginCallback;
    Action MobileLoginClose;
    // Binds the number to an outside account, for which the agreement was given already.
    bool IsBinding = false;
    LoginType loginType = LoginType::None;
    std::string SnsInfo;

    void ShowClose() { imgClose->SetActive(true); }
    void onClickCaptcha();
    void onMobileLogin();
    void onClickGuest();
    void onCloseMobileLogin();

    void OnWake() override;

private:
    SC_PRIVATE;
    bool MayGoOn() const { return IsBinding || bottomAgreementSelect->CheckIsSecect(); }
    void Try(const char* loading, Task<LoginReply> login, CheckLoginData begun);
    Task<> LogIn(const char* loading, Task<LoginReply> login, CheckLoginData begun);

    AppType course = AppType::Math;
    Ref<CodeButton> btnVerify;
    Ref<InputField> inputMobile, inputCaptcha;
    Ref<SceneObject> imgClose;
    Ref<AgreementSelect> bottomAgreementSelect;
    TaskHandle trying;
};

// The phone-login panel of the literacy course, over the whole of `parent`; once.
void OpenPhoneLogin(SceneObject* parent);

// The maths course's form for a parent's real name, where a login can't end without it. `module` says what has been tried:
// "login", "binding", or "onelogin" by the carrier's token.
void AskForRealName(SceneObject* parent, const std::string& module, const CheckLoginData& login,
                    std::function<void(const UserInfo&)> accepted);

// The first question on tablets whose maker has accounts of its own. What the host says about one comes to the screen.
class MobileLoginOther : public Component {
public:
    Action GoPhoneLoginAction;

    void ClickOtherLogin();
    void GoPhoneLogin() { GoPhoneLoginAction(); }

    void OnWake() override;

private:
    SC_PRIVATE;
    Ref<Image> btnOtherLogin;
    Ref<AgreementSelect> bottomAgreementSelect;
};

// Tells which number has been logged out, and leads to the phone-login panel.
class LoginAgain : public Component {
public:
    void onClickGoLogin();
    void onClickClose() { Destroy(object); }
    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<Text> textPhoneNum;
};
