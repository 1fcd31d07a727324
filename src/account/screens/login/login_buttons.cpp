/*
 * Fills the login panel with buttons for outside accounts and handles the logins that come of
 * them. A tap first needs the agreement's tick and then hands over to OutsideLogin, while Apple
 * and the carrier's one-click login ask the user server themselves. A login that works ends in
 * GoOn, which starts the further checks and closes the panel; after a failure the panel stays
 * open.
 */
#include "account/screens/login/login_buttons.h"

#include "account/login_pipeline.h"
#include "account/login_step.h"
#include "account/screens/gates/agreement_select.h"
#include "account/screens/login/outside_login.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"

SC_CLASS(LoginTypeBehaviour, Component, otherLogins, ClickClose)
SC_CLASS(LoginButton, Component, ClickLogin, LoginSuccess, LoginFail)
SC_CLASS(LoginQQ, LoginButton)
SC_CLASS(LoginWeixin, LoginButton)
SC_CLASS(LoginTamsel, LoginButton, LoginTamselCallBack, LoginTamselFail)
SC_CLASS(LoginTavelis, LoginButton, LoginTavelisCallBack, LoginTavelisFail)
SC_CLASS(LoginPennaro, LoginButton, PennaroCallBack, PennaroFail)
SC_CLASS(LoginApple, Component, LoginSuccess, LoginFail)
SC_CLASS(LoginOneClick, Component, LoginSuccess, LoginFail)

// ---------- The row

void LoginTypeBehaviour::OnWake() {
    AddOtherLogin("LoginQQ");
    AddOtherLogin("LoginWeixin");
    auto channel = ToText(CallHost("GetUmConfigTag"));
    // The tag is also the end of the prefab's name, so a further channel needs both an entry here
    // and a prefab called "Login" plus its tag.
    if (channel == "Tavelis" || channel == "Pennaro") AddOtherLogin("Login" + channel);
    // Saved only after the last button is added, so the stored list is complete.
    Preferences::SetText(UserDefaultKey::OtherLoginList, loginListForMogile);
    CheckOnLogin();
    if (auto* dub = Find("AudioDub")) audioDub = dub->Get<AudioSource>();
}

void LoginTypeBehaviour::AddOtherLogin(const std::string& name) {
    Spawn("Prefabs/Login/LoginType/" + name, otherLogins)->name = name;
    // The comma goes only between names: two buttons give "LoginQQ,LoginWeixin".
    loginListForMogile += (loginListForMogile.empty() ? "" : ",") + name;
}

// On an object of its own, since the carrier's page may outlast the panel.
void LoginTypeBehaviour::CheckOnLogin() {
    constexpr char kName[] = "LoginOneClick";
    Destroy(Find(kName));
    Spawn("Prefabs/Login/LoginType/LoginOneClick")->name = kName;
}

void LoginTypeBehaviour::ClickClose() {
    if (audioDub) audioDub->Stop();
    Destroy(object);
}

void LoginTypeBehaviour::GoOn(const CheckLoginData& login) {
    CheckLogin::Start(login);
    // The panel is searched for, because the one-click object lives outside it and the parent may
    // have closed it by now.
    if (auto* panel = FindComponent<LoginTypeBehaviour>()) Destroy(panel->object);
}

// ---------- Its buttons

void LoginButton::ClickLogin() {
    // Climbs from the button to the panel's part that holds "bottom", so moving the buttons to
    // another depth in the prefab breaks this lookup.
    auto* agreement = Ref(object->Ancestor(2))->Need<AgreementSelect>("bottom");
    if (agreement->CheckIsSecect()) OutsideLogin::Of(type).Ask();
}

Task<> LoginButton::LogIn(std::string data) {
    if (auto login = co_await OutsideLogin::Of(type).Try(CourseOf(AppType::Chinese), data)) LoginTypeBehaviour::GoOn(*login);
}

void LoginButton::LoginFail(const std::string& message) { OutsideLogin::Of(type).ShowFailure(message); }

void LoginApple::LoginSuccess(const std::string& data) {
    auto parts = Split(data, "&&&");
    // "a&&&b" gives the user a and the token b. Empty parts are dropped, so "&&&b" leaves one part
    // and is refused below.
    std::erase(parts, "");
    if (parts.size() < 2) return GameManager::Instance()->ShowMsg("苹果登录失败，未获取到用户凭证");
    Start(LogIn(parts[0], parts[1]));
}

Task<> LoginApple::LogIn(std::string user, std::string identityToken) {
    auto login = co_await TryLogin("正在苹果登录", Make<UserDal>()->AppleLogin(user, identityToken), {.LoginType = LoginType::Apple});
    if (login) LoginTypeBehaviour::GoOn(*login);
}

void LoginApple::LoginFail(const std::string& message) { GameManager::Instance()->ShowMsg("苹果登录失败，错误信息：" + message); }

// ---------- The carrier

void LoginOneClick::OnStart() {
    if (!ToBool(CallHost("CheckEnvAvailable"))) return;
    // Runs in the background, so the token request below doesn't wait for it.
    RunInBackground(Make<UserDal>()->AppStartup());
    CallHost("GetOneLoginToken");
}

Task<> LoginOneClick::LogIn(std::string token) {
    CallHost("ApplicationAuthority");
    // The token also goes into the login data, so the checks that GoOn starts still have it.
    auto login = co_await TryLogin("正在一键登录", Make<UserDal>()->OneClickLogin(token), {.LoginType = LoginType::Mobile, .LoginSnsData = token});
    if (login) LoginTypeBehaviour::GoOn(*login);
}
