/*
 * Keeps the logged-in account of each course and answers questions about it. CourseMembership
 * holds no account values itself: its getters read the preferences, and SetUserInfo and Loginout
 * write them, so there is no copy to keep in step. Two tables decide which values a course stores.
 * The Pinyin account lives in memory instead, with a stored copy of its id, token and phone number
 * from which LastUser can rebuild a login. CommonMembership stores nothing and forwards to the one
 * or the other, depending on the running edition.
 */
#include "account/membership.h"

#include "account/login_supplies.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "engine/io/preferences.h"
#include "shell/game_manager_spell.h"

namespace {

constexpr char kNewUser[] = "kUserDefaultsKey_NewUser";
// The Pinyin course's last user. The course's own keys won't do, since it clears them whenever the child leaves.
constexpr char kPinyinMobile[] = "UserDefault_Mobile_Spell", kPinyinUser[] = "LastUserId_Spell", kPinyinToken[] = "LastUserToken_Spell";

// One value of an account: the literacy key under which it is stored, and the courses that keep it, a letter each for
// literacy, English, maths and knowledge.
struct KeptNumber {
    const char* key;
    int UserInfo::*value;
    std::string_view courses = "LEM";
};
// A row without a third value takes the default "LEM": Age is stored for literacy, English and
// maths, while kNewUser with "K" is stored for knowledge alone.
constexpr KeptNumber kNumbers[] = {
    {UserDefaultKey::UserLoginMedal, &UserInfo::LoginMedal, "L"},
    {UserDefaultKey::UserId, &UserInfo::UserId, "LEMK"},
    {UserDefaultKey::NewAvatar, &UserInfo::NewAvatar, "LEMK"},
    {UserDefaultKey::Age, &UserInfo::Age},
    {UserDefaultKey::FirstLogin, &UserInfo::FirstLogin},
    {UserDefaultKey::Gender, &UserInfo::Gender},
    {UserDefaultKey::Gold, &UserInfo::Credit},
    {kNewUser, &UserInfo::newUser, "K"},
};
struct KeptText {
    const char* key;
    std::string UserInfo::*value;
    std::string_view courses = "LEM";
};
constexpr KeptText kTexts[] = {
    {UserDefaultKey::UserToken, &UserInfo::UserToken, "LEMK"},
    {UserDefaultKey::Nickname, &UserInfo::NickName, "LEMK"},
    {UserDefaultKey::Avatar, &UserInfo::Avatar, "LEMK"},
    {UserDefaultKey::Mobile, &UserInfo::Mobile, "LEMK"},
    {UserDefaultKey::NicknameAudio, &UserInfo::NicknameAudio},
    {UserDefaultKey::PostName, &UserInfo::PostName},
    {UserDefaultKey::PostAddress, &UserInfo::PostAddress},
};

bool Includes(std::string_view courses, const Course& course) {
    // Indexed by the enum's value, so the letters must stand in the order of AppType. P is in none
    // of the tables' lists, so no row would match Pinyin.
    return courses.find("LPEMK"[int(course.type)]) != courses.npos;
}

}  // namespace

// ---------- Reading

CourseMembership& CourseMembership::Of(AppType course) {
    static CourseMembership literacy(AppType::Chinese), english(AppType::English), math(AppType::Math), knowledge(AppType::Knowledge);
    switch (course) {
        case AppType::English: return english;
        case AppType::Math: return math;
        case AppType::Knowledge: return knowledge;
        default: return literacy;
    }
}

int CourseMembership::Number(std::string_view key, int other) const { return Preferences::GetInt(course.Key(key), other); }
std::string CourseMembership::Text(std::string_view key) const { return Preferences::GetText(course.Key(key)); }

// The 1 stands in just while no id is stored; Loginout writes 0, which then counts as the value.
// IsLogin still says no to that 1 as long as there is no token.
int CourseMembership::UserId() const { return Number(UserDefaultKey::UserId, course.type == AppType::Knowledge ? 1 : 0); }
std::string CourseMembership::UserToken() const { return Text(UserDefaultKey::UserToken); }
std::string CourseMembership::Mobile() const { return Text(UserDefaultKey::Mobile); }
bool CourseMembership::Guest() const { return Number(UserDefaultKey::Guest) == 1; }
bool CourseMembership::IsTooManyDevice() const { return IsLogin() && Number(UserDefaultKey::IsTooManyDeviceLogin) == 1; }
std::string CourseMembership::Nickname() const { return Text(UserDefaultKey::Nickname); }
std::string CourseMembership::Avatar() const { return Text(UserDefaultKey::Avatar); }
int CourseMembership::NewAvatar() const { return Number(UserDefaultKey::NewAvatar); }
int CourseMembership::Gender() const { return Number(UserDefaultKey::Gender); }
int CourseMembership::UserAge() const { return Number(UserDefaultKey::Age); }
int CourseMembership::UserFirstLogin() const { return Number(UserDefaultKey::FirstLogin); }
int CourseMembership::IsNewUser() const { return Number(kNewUser); }
std::string CourseMembership::UserNicknameAudio() const { return Text(UserDefaultKey::NicknameAudio); }
int CourseMembership::Gold() const { return Number(UserDefaultKey::Gold); }
bool CourseMembership::IsLoginMedal() const { return Number(UserDefaultKey::UserLoginMedal) == 1; }
std::string CourseMembership::EnNickName() const {
    // This key is used as it is, without course.Key, so the answer is the same whichever course's
    // object is asked.
    auto name = Preferences::GetText(EnglishUserDefaultKey::EnNickName);
    return name.empty() ? EnglishMembership::Instance().Nickname() : name;
}

// ---------- Writing

void CourseMembership::SetNickname(const std::string& name) { Preferences::SetText(course.Key(UserDefaultKey::Nickname), name); }
void CourseMembership::SetGold(int gold) { Preferences::SetInt(course.Key(UserDefaultKey::Gold), gold); }

void CourseMembership::SetUserInfo(const UserInfo& user) {
    // Must come first: with user 7 stored and user 9 coming in, it sets the stored id to 0, so
    // isSame below is false and neither token nor coins carry over.
    if (UserId() >= 1 && UserId() != user.UserId) Loginout();  // the new user doesn't inherit what the last one has learned
    // Compared before the loops overwrite the stored id; afterwards any user would look the same.
    bool isSame = user.UserId == UserId(), keepsToken = user.UserToken.empty() && isSame;
    // Loginout leaves the coins stored, so another user has to start from 0 here. The read comes
    // before the loop writes user.Credit to the same key: in literacy, with 120 stored and a count
    // of 100 from the server, the same user ends with 120.
    int coinsBefore = isSame ? Gold() : 0;
    for (auto& [key, value, courses] : kNumbers)
        if (Includes(courses, course)) Preferences::SetInt(course.Key(key), user.*value);
    // The member pointer picks out the token's row, so a profile without a token updates the other
    // texts and leaves that one.
    for (auto& [key, value, courses] : kTexts)
        if (Includes(courses, course) && !(keepsToken && value == &UserInfo::UserToken)) Preferences::SetText(course.Key(key), user.*value);
    Preferences::SetInt(course.Key(UserDefaultKey::Guest), user.Guest);
    if (Includes("LK", course)) Preferences::SetInt(course.Key(UserDefaultKey::IsTooManyDeviceLogin), user.IsTooManyDevice);
    if (course.type == AppType::English) Preferences::SetText(EnglishUserDefaultKey::EnNickName, user.EnNickname);
    if (course.type != AppType::Chinese) return;

    // The reply may be older than the latest coins earned here.
    SetGold(std::max(coinsBefore, Coins::count(user.Credit)));
    if (!user.Mobile.empty()) Preferences::SetText(UserDefaultKey::MobileLoginAgain, user.Mobile);
    // Counting on this device begins with the server's counts.
    for (auto [key, learned] : {std::pair(UserDefaultKey::LearnTotalTemp, user.WordProgress),
                                std::pair(UserDefaultKey::LearnExamTemp, user.WordProgressTemp)})
        if (Number(key) == 0) Preferences::SetInt(key, learned);
}

void CourseMembership::Loginout() {
    // An id of 0 is enough to turn IsLogin false. Values left alone here, such as the avatar, are
    // overwritten by the next SetUserInfo.
    for (auto* key : {UserDefaultKey::UserId, UserDefaultKey::PassStartLearning}) Preferences::SetInt(course.Key(key), 0);
    for (auto* key : {UserDefaultKey::UserToken, UserDefaultKey::Mobile, UserDefaultKey::Nickname})
        Preferences::SetText(course.Key(key), "");
    CourseProgress::Of(course.type).Forget();
    if (course.type != AppType::Chinese) return;

    // The zeros in LearnTotalTemp and LearnExamTemp matter: SetUserInfo fills them from the
    // server's counts just where it finds 0.
    for (auto* key : {UserDefaultKey::UserLoginMedal, UserDefaultKey::IsMainFirstSkip, UserDefaultKey::LearnTodayCount,
                      UserDefaultKey::LearnTotalCount, UserDefaultKey::LearnTotalTemp, UserDefaultKey::LearnExamTemp})
        Preferences::SetInt(key, 0);
    CharacterKnowledge::forgetSkipped();
    CharacterKnowledge::forgetMedals();
    ApplicationUtil::tempLevelId = 0;
}

// ---------- Pinyin

MembershipPinYin& MembershipPinYin::Instance() {
    static MembershipPinYin instance;
    return instance;
}

std::string MembershipPinYin::UserToken() const {
    // After Leave the memory is empty, yet the stored token still answers; after Forget both are
    // gone.
    if (CurLoginUser && !CurLoginUser->UserToken.empty()) return CurLoginUser->UserToken;
    return Preferences::GetText(AppConstSpell::UserDefault_UserToken);
}

void MembershipPinYin::SetUser(const UserInfoPinYin& user) {
    IsLogin = true;
    CurLoginUser = user;
    Preferences::SetText(AppConstSpell::UserDefault_UserId, user.UserId);
    Preferences::SetText(AppConstSpell::UserDefault_UserToken, user.UserToken);
    Preferences::SetText(kPinyinMobile, user.Mobile);
    Preferences::SetText(kPinyinUser, user.UserId);
    Preferences::SetText(kPinyinToken, user.UserToken);
}

std::optional<UserInfoPinYin> MembershipPinYin::LastUser(const std::string& mobile) const {
    UserInfoPinYin user;
    user.UserId = Preferences::GetText(kPinyinUser);
    user.UserToken = Preferences::GetText(kPinyinToken);
    user.Mobile = Preferences::GetText(kPinyinMobile);
    user.IsGuestUser = user.Mobile.empty();
    user.ResetCount = -1;
    // A guest is stored with an empty number, so an empty `mobile` matches a guest, and a real
    // number doesn't. After Forget the id is empty and nothing is returned.
    if (user.UserId.empty() || user.UserToken.empty() || user.Mobile != mobile) return {};
    return user;
}

// Touches memory alone, so LastUser can still offer this user afterwards.
void MembershipPinYin::Leave() {
    IsLogin = false;
    CurLoginUser.reset();
}

void MembershipPinYin::Forget() {
    Leave();
    Preferences::SetInt(AppConstSpell::ProtocolIndexLogin, 0);
    for (auto* key : {AppConstSpell::UserDefault_UserId, AppConstSpell::UserDefault_UserToken, kPinyinMobile, kPinyinUser, kPinyinToken})
        Preferences::SetText(key, "");
    CourseProgress::Of(AppType::Spell).Forget();
}

void MembershipPinYin::LoginOut() {
    auto* host = GameManagerSpell::Instance();
    if (!host) return;
    // The callback captures nothing, because it destroys the very host that showed the box.
    host->ShowConfirmBox("确定要退出登录吗？", [] {
        GameManagerSpell::DestoryInstance();
        ApplicationUtil::LoginOutAll();
    });
}

// ---------- The edition's own account

CommonMembership& CommonMembership::Instance() {
    static CommonMembership instance;
    return instance;
}
bool CommonMembership::IsPinyin() { return HomeCourse().type == AppType::Spell; }
CourseMembership& CommonMembership::Store() { return CourseMembership::Of(AccountCourse().type); }
std::string CommonMembership::UserId() const {
    // Pinyin ids are text already. With nobody logged in Pinyin gives "0", and a stored 0 gives
    // the same text.
    return IsPinyin() ? MembershipPinYin::Instance().UserId() : std::to_string(Store().UserId());
}
std::string CommonMembership::Mobile() const {
    // Reads the user directly, since MembershipPinYin::Mobile answers "0" when nobody is logged
    // in. That isn't empty, so the literacy number below would not be tried.
    auto& pinyin = MembershipPinYin::Instance().CurLoginUser;
    auto own = !IsPinyin() ? Store().Mobile() : pinyin ? pinyin->Mobile : "";
    return own.empty() ? Membership::Instance().Mobile() : own;  // several editions share the literacy course's login screen
}
std::string CommonMembership::UserToken() const { return IsPinyin() ? MembershipPinYin::Instance().UserToken() : Store().UserToken(); }
std::string CommonMembership::Avatar() const { return IsPinyin() ? MembershipPinYin::Instance().Avatar() : Store().Avatar(); }
std::string CommonMembership::Nickname() const { return IsPinyin() ? MembershipPinYin::Instance().NickName() : Store().Nickname(); }
bool CommonMembership::Guest() const { return IsPinyin() ? MembershipPinYin::Instance().Guest() : Store().Guest(); }
