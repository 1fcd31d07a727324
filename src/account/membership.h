#pragma once
#include "account/user_records.h"
#include "base/course.h"

// Who is logged in to a course, with what screens show about them: `Membership::Instance().UserId()`. All of it lives in
// the preferences and outlasts the program; whether the token is still good, only a server can say.
class CourseMembership {
public:
    explicit CourseMembership(AppType course) : course(CourseOf(course)) {}
    static CourseMembership& Of(AppType course);  // any but Pinyin

    bool IsLogin() const { return UserId() >= 1 && !UserToken().empty(); }
    int UserId() const;  // of the knowledge course, 1 while nobody has ever logged in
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
    bool IsLoginMedal() const;  // was given already

    // What a login or a profile tells. A profile comes without a token: the one of the same user stays.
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

// Who plays the Pinyin course: a record in memory. Only id, token and phone number outlast the program.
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

    void SetUser(const UserInfoPinYin& user);  // is in from now on
    // Who was in last, as far as that is still known, if it was somebody with this phone number or, without one, a guest.
    std::optional<UserInfoPinYin> LastUser(const std::string& mobile) const;
    void Leave();                              // the child goes back to the hub; a login lets it in again
    void LoginOut();                           // asks first; then back to the title, out of all courses
    void Forget();                             // the same, without a question or a scene
};

// The account of the edition that runs. All courses log in with its phone number, or while it has none, with that of the
// literacy session.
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
    bool IsLogin() const { return Store().IsLogin(); }  // of the Pinyin edition: the literacy session
    void SetUserInfo(const UserInfo& user) const { Store().SetUserInfo(user); }

private:
    static bool IsPinyin();
    static CourseMembership& Store();
};
