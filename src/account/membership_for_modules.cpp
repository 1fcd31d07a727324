/*
 * Offers the literacy session to code modules as an object whose methods pass straight on to the
 * literacy course's CourseMembership. It holds no account values, so a change made through it
 * shows in native code at once, and the other way round, by way of the preferences. The
 * registration at the end lists the methods by name.
 */
#include "account/membership.h"

namespace {

// The literacy session as code modules know it: an object with properties, asked for by the name `Membership`.
class MembershipForModules : public Object {
public:
    // Makes a new object at each call. Callers still see one session, since all these objects
    // refer to the same store, and DestoryInstance has nothing to undo.
    static Shared<MembershipForModules> GetInstance() { return Make<MembershipForModules>(); }
    static void DestoryInstance() {}
    bool Init() { return true; }
    void RefreshUserInfo() {}  // nothing to refresh: every value is read from the preferences

    void SetUserInfo(const UserInfo& user) { store.SetUserInfo(user); }
    void Loginout() { store.Loginout(); }

    int GetUserId() const { return store.UserId(); }
    std::string GetUserToken() const { return store.UserToken(); }
    bool GetIsLogin() const { return store.IsLogin(); }
    bool GetGuest() const { return store.Guest(); }
    bool GetIsTooManyDevice() const { return store.IsTooManyDevice(); }
    std::string GetMobile() const { return store.Mobile(); }
    std::string GetAvatar() const { return store.Avatar(); }
    int GetGender() const { return store.Gender(); }
    int GetUserAge() const { return store.UserAge(); }
    int GetUserFirstLogin() const { return store.UserFirstLogin(); }
    std::string GetUserNicknameAudio() const { return store.UserNicknameAudio(); }
    std::string GetNickname() const { return store.Nickname(); }
    void SetNickname(const std::string& name) { store.SetNickname(name); }
    int GetGold() const { return store.Gold(); }
    void SetGold(int gold) { store.SetGold(gold); }

private:
    // Refers to a static object inside CourseMembership::Of and doesn't own it.
    CourseMembership& store = Membership::Instance();
};

}  // namespace

SC_CLASS(MembershipForModules, Object, GetInstance, DestoryInstance, Init, RefreshUserInfo, SetUserInfo, Loginout, GetUserId,
         GetUserToken, GetIsLogin, GetGuest, GetIsTooManyDevice, GetMobile, GetAvatar, GetGender, GetUserAge, GetUserFirstLogin,
         GetUserNicknameAudio, GetNickname, SetNickname, GetGold, SetGold)
SC_ALIAS("Membership", MembershipForModules)
