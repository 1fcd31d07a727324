#pragma once
#include "account/panels.h"
#include "account/user_api.h"
#include "base/course.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"

// The form in which a parent registers with name and identity number, opened by settings screens. Logins that need a
// registered parent open it in login mode (`moduleName`): it then also logs in, and `loginCallback` gets the result.
// The course's server decides; only the format of the input is checked here. Neither name nor number is stored or logged.
class RealNameManager : public Component {
public:
    Action postCallback;  // in the settings: runs once the parent has closed the message that it worked

    using LoginCallback = std::function<void(bool ok, const std::string& message, const UserInfo& user)>;
    LoginCallback loginCallback;
    std::string moduleName;  // "login", "binding", "onelogin"; empty in the settings
    std::string tempMobile, tempCaptcha, tempSnsInfo, tempToken;
    ::LoginType tempLoginType = ::LoginType::None;

    void OnNameEndEdit();
    void OnNumEndEdit();
    void OnSelectState();
    void OnProtocolBtn();
    void OnConfirmBtn();
    void OnTipsBtn();
    void OnCancelBtn() { Destroy(object); }

    void OnWake() override;

private:
    SC_PRIVATE;
    std::string Name() const { return std::string(Trim(nameInput->GetText())); }
    std::string Number() const { return std::string(Trim(numInput->GetText())); }
    Task<RealNameReply> Ask() const;
    Task<> Register();
    Task<> Complain(std::string message);
    void Tell(const std::string& message, Action afterwards = {});
    void Agree(bool agrees);

    AppType course = AppType::Chinese;
    Ref<InputField> nameInput, numInput;
    Ref<Image> protocolSelectState;
    Shared<Sprite> selectOn, selectOff;
    Ref<SceneObject> tips;  // where messages show; null: in the host's box
    Action afterTips;
    Ref<SceneObject> agreement;  // the dialog, while it is open
    TaskHandle registering;
};
using MathRealNameManager = RealNameManager;
using EnglishRealNameManager = RealNameManager;

// The same question in the middle of a literacy login.
class ReadNameLogin : public LoginPanel {
public:
    void ClickSave();
    void ClickClose() { answer.Resolve({}); }

private:
    SC_PRIVATE;
    Task<> Save(std::string name, std::string number);
    Task<LoginReply> LogIn(std::string name, std::string number) const;

    Ref<InputField> inputTrueName, inputIdCard;
    TaskHandle saving;
};
