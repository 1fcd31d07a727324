#pragma once
#include "account/user_records.h"
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// The row of outside accounts on the phone-login panel. Which ones there are depends on who distributes the app.
class LoginTypeBehaviour : public Component {
public:
    void ClickClose();
    void OnWake() override;

    // The server knows the account: checks ask for the rest. The panel goes, so that start works again when they end badly.
    static void GoOn(const CheckLoginData& login);

private:
    SC_PRIVATE;
    void AddOtherLogin(const std::string& name);
    void CheckOnLogin();

    Ref<SceneObject> otherLogins;
    Ref<AudioSource> audioDub;
    std::string loginListForMogile;  // with commas
};

// Logs in to the literacy course by an outside account. The host answers to the scene object that has the button's name,
// by the messages that the classes below add.
class LoginButton : public Component {
public:
    void ClickLogin();
    void LoginSuccess(const std::string& data) { Start(LogIn(data)); }
    void LoginFail(const std::string& message);

protected:
    explicit LoginButton(LoginType type) : type(type) {}

private:
    Task<> LogIn(std::string data);
    const LoginType type;
};

struct LoginQQ : LoginButton {
    LoginQQ() : LoginButton(LoginType::QQ) {}
};
struct LoginWeixin : LoginButton {
    LoginWeixin() : LoginButton(LoginType::WeiXin) {}
};
struct LoginTamsel : LoginButton {
    LoginTamsel() : LoginButton(LoginType::tamsel) {}
    void LoginTamselCallBack(const std::string& data) { LoginSuccess(data); }
    void LoginTamselFail(const std::string& message) { LoginFail(message); }
};
struct LoginTavelis : LoginButton {
    LoginTavelis() : LoginButton(LoginType::tavelis) {}
    void LoginTavelisCallBack(const std::string& data) { LoginSuccess(data); }
    void LoginTavelisFail(const std::string& message) { LoginFail(message); }
};
struct LoginPennaro : LoginButton {
    LoginPennaro() : LoginButton(LoginType::pennaro) {}
    void PennaroCallBack(const std::string& data) { LoginSuccess(data); }
    void PennaroFail(const std::string& message) { LoginFail(message); }
};

// Its account has two parts, joined by "&&&". Only the phones of its maker have it, so nothing here asks for it.
class LoginApple : public Component {
public:
    void LoginSuccess(const std::string& data);
    void LoginFail(const std::string& message);

private:
    Task<> LogIn(std::string user, std::string identityToken);
};

// Where the phone's carrier can tell its number, its page opens by itself, once, and one tap there is enough.
class LoginOneClick : public Component {
public:
    void LoginSuccess(const std::string& token) { Start(LogIn(token)); }
    void LoginFail(const std::string&) {}  // the panel below is there for that
    void OnStart() override;

private:
    Task<> LogIn(std::string token);
};
