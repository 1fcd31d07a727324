#pragma once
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
    Ref<SceneObject> bottomAgreementSelect;

    void ShowClose() { imgClose->SetActive(true); }
    void onClickCaptcha();
    void onMobileLogin();
    void onClickGuest();
    void onCloseMobileLogin();

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    bool MayGoOn() const;
    Task<> LogIn(const char* loading, Task<LoginReply> login, CheckLoginData begun);
    void GoOn(const CheckLoginData& login);

    AppType course = AppType::Math;
    Ref<CodeButton> btnVerify;
    Ref<InputField> inputMobile, inputCaptcha;
    Ref<SceneObject> imgClose, bg, bgPad;
};

// The phone-login panel of the literacy course, over the whole of `parent`; once.
void OpenPhoneLogin(SceneObject* parent);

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
