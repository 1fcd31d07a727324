#pragma once
#include "account/screens/login/code_button.h"
#include "engine/ui/input_field.h"

enum class BindingTypeSpell { Setting = 0, GuestLogin = 2, MainBind = 4 };
SC_ENUM(BindingTypeSpell, Setting, GuestLogin, MainBind)

// The Pinyin course's own form for binding a phone number.
class SettingBindMobile : public Component {
public:
    Action BindingCallback;        // after the parent has read that it succeeded
    Action CancelBindingCallback;  // whenever it closes

    void onClickCaptcha();
    void onBindingMobile();
    void onClose();

private:
    SC_PRIVATE;
    Task<> Bind(std::string mobile, std::string captcha);

    Ref<InputField> inputMobile, inputCaptcha;
    Ref<CodeButton> btnCaptcha;
    BindingTypeSpell bindingType = BindingTypeSpell::Setting;
    TaskHandle binding;
};
