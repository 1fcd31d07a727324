#pragma once
#include "account/user_records.h"
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// The row of outside accounts on the phone-login panel. Which ones there are depends on who distributes the app.
class LoginTypeBehaviour : public Component {
public:
    void ClickClose();
    void OnWake() override;

    // Goes on with an account that the server knows: the login's checks ask for what is missing. Closes the panel, so
    // that start works again if they fail.
    static void GoOn(const CheckLoginData& login);

private:
    SC_PRIVATE;
    void AddOtherLogin(const std::string& name);
    void CheckOnLogin();

    Ref<SceneObject> otherLogins;
    Ref<AudioSource> audioDub;
    std::string loginListForMogile;  // with commas
};

// Logs in to the literacy course with an outside account. The host sends its answer to the scene object with the
// button's name, as one of the messages that the classes below add.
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

// Its accounts have two parts, joined by "&&&". Only phones of its maker offer them, so there is no button here.
class LoginApple : public Component {
public:
    void LoginSuccess(const std::string& data);
    void LoginFail(const std::string& message);

private:
    Task<> LogIn(std::string user, std::string identityToken);
};

// If the phone's carrier can tell the number, its page opens once by itself, and one tap there logs in.
class LoginOneClick : public Component {
public:
    void LoginSuccess(const std::string& token) { Start(LogIn(token)); }
    void LoginFail(const std::string&) {}  // the panel underneath offers the other ways
    void OnStart() override;

private:
    Task<> LogIn(std::string token);
};
