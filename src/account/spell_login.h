#pragma once
#include "account/user_api_spell.h"
#include "engine/ui/text.h"

// Logs in to the Pinyin course when it is entered from the hub, brings its progress up to date and opens its first scene. A
// parent gives a name when the server wants one.
// While no server can be reached, the account that was in last lets the child in.
// The requests belong to the component that was given, and end with it.
class SpellLogin : public Object {
public:
    explicit SpellLogin(Component* behaviour);

    void GuestLogin() { LoginByPhoneNum({}); }
    void LoginByPhoneNum(const std::string& phoneNumber);
    // What is empty is taken from the last login.
    void LoginVerifyToken(std::string user_id, std::string verifyToken);

    // Only asks whose number it is. Without one it is the guest of this device.
    using Callback = std::function<void(bool ok, const std::optional<UserInfoPinYin>& user)>;
    void GetLoginUser(const std::string& phoneNum, Callback callBack);

private:
    Task<> LogIn(std::string phoneNumber);
    Task<std::optional<SpellLoginReply>> LogInWithName(std::string phoneNumber);
    Task<> Verify(std::string userId, std::string token);
    Task<> Look(std::string phoneNumber, Callback callBack);
    Task<> LoginSuccess(UserInfoPinYin user);
    Task<> Open(UserInfoPinYin user);

    Ref<Component> behaviour;
};

// Tells the parent in the Pinyin edition's hub by which number to log in to the literacy app, and where to get that.
class SpellPhoneHint : public Component {
public:
    void GoInstall();
    void OnClickCloseBtn();
    void OnWake() override;

private:
    SC_PRIVATE;
    Ref<Text> textContent;
};
