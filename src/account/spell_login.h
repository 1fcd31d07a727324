#pragma once
#include "account/user_api_spell.h"
#include "engine/ui/text.h"

// Logs in to the Pinyin course when it is entered from the hub, updates its progress and opens its first scene. A parent
// is asked for a name when the server wants one. While no server can be reached, the last account lets the child in.
// The requests belong to the given component, and end with it.
class SpellLogin : public Object {
public:
    explicit SpellLogin(Component* behaviour);

    void GuestLogin() { LoginByPhoneNum({}); }
    void LoginByPhoneNum(const std::string& phoneNumber);
    // Empty arguments are taken from the last login.
    void LoginVerifyToken(std::string user_id, std::string verifyToken);

    // Only asks whose number it is. An empty number stands for this device's guest.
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

// Tells a parent in the Pinyin edition's hub which number to use in the literacy app, and where to get that app.
class SpellPhoneHint : public Component {
public:
    void GoInstall();
    void OnClickCloseBtn();
    void OnWake() override;

private:
    SC_PRIVATE;
    Ref<Text> textContent;
};
