#pragma once
#include "anim/shake.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"

// The Pinyin course's questions for a parent's name and identity number.
class SpellRealName : public Component {
protected:
    SC_PRIVATE;
    // Shows what is missing; true when nothing is.
    bool IsFilledIn() const;
    // Asks the server and shows the result. `verified` runs once the parent has read that it went well.
    void Verify(Action verified);

    Ref<InputField> inputName, inputIdCard;

private:
    Task<> Ask(Action verified);
    TaskHandle asking;
};

// In the settings.
class SettingVerify : public SpellRealName {
public:
    Action BindingCallback, CancelBindingCallback;  // after the registration; when closed without one
    void setPad(bool pad) { isPad = pad; }

    void onClickVerify();
    void onClickCheckBox();
    void onClose();
    void ClickPrivacyText(bool isPrivate);

private:
    SC_PRIVATE;
    void ShowVerified();

    bool isPad = false, isCheck = false;
    Ref<Image> protocolBtn;
    Ref<ComponentShake> objectShake;
    Ref<SceneObject> privateTipsObj;
    Shared<Sprite> protocolOn, protocolOff;
};

// At a login.
class LoginVerify : public SpellRealName {
public:
    std::function<void(const std::string& name, const std::string& idCard)> VerifyCallback;
    Action CancelVerifyCallback;
    bool isOneKeyLogin = false;  // this login can't carry the name, so it is registered first

    // What the parent confirms next; none when the form is closed.
    struct Person {
        std::string name, idCard;
    };
    Async<std::optional<Person>> WaitForInput();

    void onClickVerify();
    void onClose();
};
