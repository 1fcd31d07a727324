#pragma once
#include "account/user_records.h"
#include "base/course.h"

// The account that is logged in to a course, with what screens show about it: `Membership::Instance().UserId()`. All of
// it is kept in the preferences; only a server can say whether the token is still valid.
class CourseMembership {
public:
    explicit CourseMembership(AppType course) : course(CourseOf(course)) {}
    static CourseMembership& Of(AppType course);  // any but Pinyin

    bool IsLogin() const { return UserId() >= 1 && !UserToken().empty(); }
    int UserId() const;  // 1 in the knowledge course until somebody has logged in
    std::string UserToken() const;
    std::string Mobile() const;
    bool Guest() const;
    bool IsTooManyDevice() const;  // on more devices than allowed; never in the English and maths courses

    std::string Nickname() const;
    void SetNickname(const std::string&);
    std::string Avatar() const;
    int NewAvatar() const;
    int Gender() const;
    int UserAge() const;
    int UserFirstLogin() const;
    int IsNewUser() const;
    std::string EnNickName() const;
    std::string UserNicknameAudio() const;
    int Gold() const;
    void SetGold(int);
    bool IsLoginMedal() const;  // already given

    // Stores the answer to a login or a profile request. A profile comes without a token: the same user keeps the old one.
    void SetUserInfo(const UserInfo& user);
    void Loginout();
    void LoginOut() { Loginout(); }

private:
    int Number(std::string_view key, int other = 0) const;
    std::string Text(std::string_view key) const;

    const Course& course;
};

template <AppType type> struct MembershipOf {
    static CourseMembership& Instance() { return CourseMembership::Of(type); }
    static CourseMembership& GetInstance() { return Instance(); }
};
using Membership = MembershipOf<AppType::Chinese>;
using EnglishMembership = MembershipOf<AppType::English>;
using MathMembership = MembershipOf<AppType::Math>;
using KnowledgeMembership = MembershipOf<AppType::Knowledge>;

// The account of the Pinyin course, kept in memory. Only id, token and phone number are stored.
class MembershipPinYin {
public:
    static MembershipPinYin& Instance();
    static MembershipPinYin& GetInstance() { return Instance(); }

    bool IsLogin = false;
    std::optional<UserInfoPinYin> CurLoginUser;

    std::string UserId() const { return CurLoginUser ? CurLoginUser->UserId : "0"; }
    std::string Mobile() const { return CurLoginUser ? CurLoginUser->Mobile : "0"; }
    std::string NickName() const { return CurLoginUser ? CurLoginUser->NickName : ""; }
    std::string Avatar() const { return CurLoginUser ? CurLoginUser->Avatar : ""; }
    bool Guest() const { return !CurLoginUser || CurLoginUser->IsGuestUser; }
    std::string UserToken() const;

    void SetUser(const UserInfoPinYin& user);  // logs in
    // The last user, if it had this phone number or, when `mobile` is empty, was a guest. Only the stored fields are filled in.
    std::optional<UserInfoPinYin> LastUser(const std::string& mobile) const;
    void Leave();                              // when the child goes back to the hub; coming back takes a login
    void LoginOut();                           // asks first, then logs out of all courses and goes to the title
    void Forget();                             // logs out of this course, without a question or a change of scene
};

// The account of the running edition. All courses log in with its phone number, or with the literacy session's while it has none.
class CommonMembership {
public:
    static CommonMembership& Instance();
    static CommonMembership& GetInstance() { return Instance(); }

    std::string UserId() const;
    std::string Mobile() const;
    std::string UserToken() const;
    std::string Avatar() const;
    std::string Nickname() const;
    bool Guest() const;
    bool IsLogin() const { return Store().IsLogin(); }  // the Pinyin edition asks the literacy session
    void SetUserInfo(const UserInfo& user) const { Store().SetUserInfo(user); }

private:
    static bool IsPinyin();
    static CourseMembership& Store();
};
