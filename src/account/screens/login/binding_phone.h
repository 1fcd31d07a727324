#pragma once
#include "account/panels.h"
#include "account/screens/login/code_button.h"
#include "engine/ui/input_field.h"

// A guest's parent adds a phone number, so that the child's progress can be found on other devices. The hub and the
// settings open this panel.
class BindingPhone : public PhoneBindingPanel {
public:
    void onClickCaptcha();
    void BingingPhoneClick();
    void CloseClick();
    void OnClickCloseBtn() { Destroy(object); }  // doesn't run `actionBack`
    void OnCallCustomerServiceBtn();

    void OnWake() override;

private:
    SC_PRIVATE;
    Task<> Bind(std::string mobile, std::string captcha);
    void ShowAlreadyBound(const std::string& mobile, const std::string& message);

    Ref<CodeButton> btnCode;
    Ref<InputField> inputMobile, inputCaptcha;
    Ref<Text> textId;
    TaskHandle binding;
};

// The number already belongs to another account: the parent may switch to that one, or type another number.
class AlreadyBoundDialog : public Component {
public:
    Action OnClose;       // after the switch, while the maths hub opens
    Action OnOrderClose;  // the parent wants to type another number

    void SetPhoneNum(const std::string& phoneNum, const std::string& msg);
    void GoMobileLogin();
    void OrderPhone();
    void OnBtnClose() { Destroy(object); }

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> UpdateProgress(UserInfo user);

    Ref<Text> textPhone, textHint;
    std::string strPhoneNum;
};

// Tells a guest's parent to write down the account's number, and leads to binding a phone.
class BindngPhoneHint : public Component {
public:
    Action actionGoBind;

    void GoBinding();
    void Close() { DestroyNow(object); }
    void OnWake() override;

private:
    SC_PRIVATE;
    Ref<Text> textContent;
};
