#pragma once
#include "account/user_api.h"

using SpellLoginReply = LoginReplyOf<UserInfoPinYin>;

// Accounts of the Pinyin course, whose server has calls of its own. Logins send a parent's name and identity number
// when both are given; without them a reply may say `needRealName`, and then has no account.
class UserDalSpell : public AccountApi {
public:
    UserDalSpell() : AccountApi(CourseOf(AppType::Spell)) {}

    // ---------- Logins
    Task<SpellLoginReply> GuestLoagin(std::string name = {}, std::string id_Card = {});
    // An empty code is for a number that another course has verified.
    Task<SpellLoginReply> MobileLogin(std::string mobile, std::string captcha = {}, std::string name = {}, std::string id_Card = {});
    Task<SpellLoginReply> OneKeyClickLogin(std::string token);
    Task<SpellLoginReply> OneKeyLogin(std::string token) { return OneKeyClickLogin(token); }
    // `loginType`: "wechat", "qq", "kestrin", "yulo", "tamsel", "corvent", "pennaro" or "tvl".
    Task<SpellLoginReply> ThirdLoginWithVerify(std::string name, std::string id_Card, std::string loginType, std::string data);
    Task<SpellLoginReply> ThirdLogin(std::string loginType, std::string data) { return ThirdLoginWithVerify({}, {}, loginType, data); }
    Task<SpellLoginReply> VerifyToken(std::string userId, std::string token);

    // ---------- Who is logged in
    Task<ApiModelInfo<UserDetailInfo>> GetUserInfo(std::string userId);
    Task<ApiModelInfo<UserDetailInfo>> UpdateUserInfo(UserDetailInfo userInfo);
    Task<ApiModelInfo<RealNameInfo>> CheckRealVerify(std::string name, std::string id_Card);
    Task<ApiModelListInfo<UserCupInfo>> GetCups();
    Task<ApiModelListInfo<SchoolInfo>> GetSchoolList(std::string keyword);
    Task<ApiBoolValueInfo> GetCaptcha(std::string mobile);

    // The account that has the number now, if the server names one, and its progress.
    struct Bound {
        std::optional<UserInfoPinYin> user;
        std::vector<StudyProgressInfoPinYin> progress;
        void JsonMap(const Json& data);
    };
    Task<ApiModelInfo<Bound>> BindingMobile(std::string mobile, std::string captcha);

private:
    Task<SpellLoginReply> Login(std::string path, HttpForm form, HttpFields query = {});
    HttpFields Device(const char* fields) const;
};
