#pragma once
#include "account/panels.h"
#include "account/screens/login/code_button.h"
#include "engine/gfx/sprite.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"

// Asks for a phone number when the server accepts an outside account only with one. The login that has opened this
// panel waits for its answer, then removes it.
class MobileBinding : public LoginPanel {
public:
    void onClickCaptcha();
    void CheckInput();  // after every change of a field
    void onMobileBinding();
    void onCloseMobileBinding();

    void OnWake() override;

private:
    SC_PRIVATE;
    Task<> Bind(std::string mobile, std::string captcha);

    Ref<CodeButton> btnVerify;
    Ref<InputField> inputMobile, inputCaptcha;
    Ref<Button> btnLogin;
    Ref<Image> imgLogin;
    Ref<Text> textLogin;
    Shared<Sprite> sLoginOn, sLoginOff;
};
