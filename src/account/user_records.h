#pragma once
#include "engine/io/json.h"
#include "engine/net/http_form.h"
#include "engine/prelude.h"

// What servers say about accounts. Every record reads itself from a reply's `data`; missing members are 0, empty or false.

// How an account of the literacy, English, maths or knowledge course logged in.
enum class LoginType { None, Guest, Mobile, QQ, WeiXin, Apple, kestrin, yulo, tamsel, corvent, tavelis, pennaro };
SC_ENUM(LoginType, None, Guest, Mobile, QQ, WeiXin, Apple, kestrin, yulo, tamsel, corvent, tavelis, pennaro)
std::string SnsType(LoginType);  // as servers call it: "qq", "wechat" …; empty for those that aren't outside accounts

enum class LoginTypePinYin { None, Guest, QQ, WeiXin, KestRin, Mobile, Yulo, Corvent, TamSel, Pennaro, OneKey };
SC_ENUM(LoginTypePinYin, None, Guest, QQ, WeiXin, KestRin, Mobile, Yulo, Corvent, TamSel, Pennaro, OneKey)

// An account of any course but Pinyin.
struct UserInfo {
    int UserId = 0;
    std::string NickName;
    std::string Avatar;  // an address, or the number of a built-in portrait
    int NewAvatar = 0;   // which of the two pictures in the settings
    bool IsSystemAvatar = false;
    std::string UserToken;
    bool Guest = false;
    bool IsTooManyDevice = false;
    int Gender = 0;  // 1 boy, 2 girl
    std::string Mobile;
    std::string Birthday;
    int Credit = 0;  // gold coins
    std::string PostName, PostMobile, PostAddress;
    int Age = 0;
    int FirstLogin = 0;
    std::string EnNickname, NicknameAudio;
    int NeedRealName = 0;
    int LoginMedal = 0;        // 1: already given
    int WordProgress = 0;      // characters learned since the last test,
    int WordProgressTemp = 0;  // and how many groups of five they make
    int newUser = 0;

    void JsonMap(const Json& data);
    // The profile as it is sent back. When a screen has made the record, empty texts are left out.
    HttpForm GetPostForm() const;

private:
    bool isFromServer = false;
};
using KnowledgeUserInfo = UserInfo;

struct UserInfoPinYin {
    std::string UserId, NickName, Avatar;
    bool IsSystemAvatar = false;
    std::string UserToken;
    bool IsGuestUser = false;
    bool IsTooManyDevice = false;
    int Gender = 0;
    std::string Mobile;
    int real_verify = 0;
    int ResetCount = 0;  // how often the course can still be started afresh; below 0: unknown

    void JsonMap(const Json& data);
};

// The profile in the Pinyin course's settings.
struct UserDetailInfo {
    std::string UserId, Nickname, Avatar;
    bool IsSystemAvatar = false;
    std::string Birthday;
    int Gender = 0;
    std::string Hobby, ProvinceId, ProvinceName, CityId, CityName, CountyId, CountyName, NurseryName, ParentMobile, ParentAddress;

    void JsonMap(const Json& data);
    HttpForm GetPostForm() const;
};

struct RealNameInfo {
    int real_verify = 0;       // 1: name and number are verified
    int need_real_verify = 0;  // 1: they must be verified before the login ends

    void JsonMap(const Json& data);
};
using MathRealNameInfo = RealNameInfo;
using EnglishRealNameInfo = RealNameInfo;

struct AvatarInfo {
    std::string AvatarUrl;
    void JsonMap(const Json& data);
};
using MathAvatarInfo = AvatarInfo;
using EnglishAvatarInfo = AvatarInfo;

struct UserNameList {
    int LevelId = 0;  // as every list item has it
    std::string Name, Audio;
    void JsonMap(const Json& data);
};

struct SchoolInfo {
    std::string SchoolName;
    void JsonMap(const Json& data);
};

// How far a child is in a level of the Pinyin course: percentages of its game and of up to two lessons of each kind, with
// the days on which the best scores of its exams were reached ("2025-06-02").
struct StudyProgressInfoPinYin {
    std::string UserId;  // empty: made on this device
    int LevelId = 0;
    float Game = 0, Spell = 0, Write = 0, Read = 0, Exam = 0, Spell2 = 0, Write2 = 0, Read2 = 0, Exam2 = 0;
    std::string ExamDate, Exam2Date;
    int Star = 0;

    void JsonMap(const Json& data);
};

struct UserCupInfo {
    int CupId = 0;
    double CreateTime = 0;
    void JsonMap(const Json& data);
};

// What a parent reads when an account is on more devices than allowed.
std::string TooManyDevices(const std::string& userId);

// A login that the server has accepted, or is about to, while it is checked. The checks fill in what is missing.
struct CheckLoginData {
    enum MobileType { Login, Binding };

    ::LoginType LoginType = ::LoginType::None;
    std::string LoginSnsData;  // of the outside account, or the carrier's token
    bool NeedMobileBinding = false;
    bool NeedRealName = false;
    MobileType mobileType = Login;
    std::string Mobile, Captcha;  // for the real-name form
    ::UserInfo UserInfo;          // the session to be
};
