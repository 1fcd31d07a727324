#pragma once
#include "account/screens/gates/agreement_select.h"
#include "account/screens/login/code_button.h"
#include "account/user_api.h"
#include "engine/ui/input_field.h"

// A parent logs in with a phone number and the code sent to it, or goes on as a guest. The literacy course's panel leads
// to the hub by itself. The maths course's panels report the user to their opener, and stay until it removes them.
class MobileLogin : public Component {
public:
    std::function<void(const UserInfo&)> MobileLoginCallback;
    Action MobileLoginClose;
    // Binds the number to an outside account. The agreements were accepted before.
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

// Opens the literacy course's phone-login panel over the whole of `parent`, unless it is open already.
void OpenPhoneLogin(SceneObject* parent);

// Opens the maths course's form for a parent's real name, when a login can't end without it. `module` says which login
// was tried: "login", "binding", or "onelogin" with the carrier's token.
void AskForRealName(SceneObject* parent, const std::string& module, const CheckLoginData& login,
                    std::function<void(const UserInfo&)> accepted);

// The first question on tablets whose maker has accounts of its own. The host sends its answer about them to the login screen.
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
