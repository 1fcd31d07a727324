#pragma once
#include "account/screens/login/mobile_login.h"
#include "account/screens/login/title_screen.h"

// The first screen of the maths edition. A known account needs one tap on start; all others log in here, on the panels
// in `loginMobileContent` or with an account that the host application knows, and go on to the maths hub.
class MathLoginBehaviour : public TitleScreen {
public:
    // ---------- Buttons
    void onClickMobile();  // start
    void onClickGuest();
    void CloseMobileContentA();  // the panel in front
    void DialogReport();
    void ClickVideo();

    // ---------- Accounts from the host application
    void onClickOneLogin(const std::string& token);
    void LoginWeixinCallBack(const std::string& data) { LogInOutside(LoginType::WeiXin, data); }
    void LoginQQCallBack(const std::string& data) { LogInOutside(LoginType::QQ, data); }
    void LoginTamselCallBack(const std::string& data) { LogInOutside(LoginType::tamsel, data); }
    void PennaroCallBack(const std::string& data) { LogInOutside(LoginType::pennaro, data); }
    void LoginTavelisCallBack(const std::string& data) { LogInOutside(LoginType::tavelis, data); }
    void LoginWeixinFail(const std::string& msg);
    void LoginQQFail(const std::string& msg);

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    // ---------- The last account
    void AskHost();  // once a parent has agreed
    Task<> LogInQuickly();
    Task<> FadeTips();

    // ---------- Panels
    void Begin();
    void onOneClickMobile();
    void onSwitchMobile();
    void onSwitchMobilePhone();
    void BindingMobile(const CheckLoginData& login);
    template <class Panel> Panel* OpenPanel(const char* path);

    // ---------- Logins
    void LogInOutside(LoginType type, const std::string& data);
    Task<> LogIn(Task<std::optional<CheckLoginData>> attempt);
    std::function<void(const UserInfo&)> AcceptAs(LoginType type);
    void LoginSuccess(const UserInfo& user);

    Ref<SceneObject> bgAnim, bgAnimPad, btnGuest, CloseMobileContent, btnStartLearning, loginTips, loginMobileContent;
    Ref<AudioSource> audioTitle;
    Ref<Text> textVersion;
    std::string alreadyPhoneNum, kestrinPuchToken;
    std::optional<UserInfo> info;  // the last account, once its server has confirmed it
};
