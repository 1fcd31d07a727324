#pragma once
#include "account/user_records.h"
#include "base/course.h"
#include "net/api.h"

// The result of a login or profile request. `Code` is 0 when `Data` is the account that is logged in. Otherwise
// `ErrMsg` tells people why not; it is empty when the server only wants more information first:
//
//   auto login = co_await Make<UserDal>()->MobileLogin(mobile, captcha);
//   if (login.needRealName) ShowRealNameForm(login.mobile, login.captcha);
//   else if (login.Code != 0) GameManager::Instance()->ShowMsg(login.ErrMsg);
template <class User> struct LoginReplyOf : ApiModelInfo<User> {
    bool needRealName = false;    // name and number of a parent
    bool needBindMobile = false;  // a phone number for this outside account
    std::string mobile, captcha;  // what the real-name form sends again
};
using LoginReply = LoginReplyOf<UserInfo>;

// The reply to a real-name login. `login` is the account when `Data.real_verify` is 1.
struct RealNameReply : ApiModelInfo<RealNameInfo> {
    LoginReply login;
};

struct UserApiRow;

// What the accounts of all courses have in common.
class AccountApi : public Object {
public:
    // `Data` tells whether the code was sent, or the number bound.
    Task<ApiBoolValueInfo> GetCaptchaBinding(std::string mobile);
    Task<ApiBoolValueInfo> GetBindMobile(std::string mobile, std::string captcha);
    Task<ApiStringValueInfo> UploadPhoto(std::string imgPath);  // the new portrait's address

    void AddUserData(HttpForm& form) const;  // what every login tells about the device

protected:
    explicit AccountApi(const Course& course);
    HttpForm LoginForm(const HttpFields& own) const;
    std::string UserId() const { return course.Session().UserId(); }

    const Course& course;
    const UserApiRow& row;
};

// Accounts of one course, as its server knows them. Each call sends one request and stores nothing: the caller puts the
// answer into the course's `Membership`. Make a new object for each call; it lives until the answer is there.
//
// `data` and `snsInfo` are what the host application says about an outside account: "openid=…,nickname=…". A push token
// is sent when there is one.
class UserApi : public AccountApi {
public:
    explicit UserApi(const Course& course) : AccountApi(course) {}

    // ---------- Logins
    Task<LoginReply> GuestLogin(std::string push_token = {});
    Task<LoginReply> GuestLoagin(std::string push_token = {}) { return GuestLogin(push_token); }
    Task<LoginReply> MobileLogin(std::string mobile, std::string captcha, std::string push_token = {});
    // With a number that another course has verified. Never asks for more information.
    Task<LoginReply> MobileLoginByOther(std::string mobile, LoginType loginType = LoginType::Mobile, std::string push_token = {});
    // With the number that all courses share. If there is none, the current account goes on, or a new guest begins.
    // `hasSession` says that the child can play without an answer: the wait for a dead network is then short.
    Task<LoginReply> LoginByShared(std::string mobile, bool hasSession = false);
    Task<LoginReply> MobileBinding(std::string mobile, std::string captcha, LoginType loginType, std::string snsInfo,
                                   std::string push_token = {});
    Task<LoginReply> OneClickLogin(std::string token, std::string push_token = {});
    // `loginType` as servers call it. The other social logins are this one with their type.
    Task<LoginReply> ThirdLogin(std::string loginType, std::string data);
    Task<LoginReply> WeiXinLogin(std::string data) { return ThirdLogin("wechat", data); }
    Task<LoginReply> QQLogin(std::string data) { return ThirdLogin("qq", data); }
    Task<LoginReply> TamselLogin(std::string data) { return ThirdLogin("tamsel", data); }
    Task<LoginReply> PennaroLogin(std::string data) { return ThirdLogin("pennaro", data); }
    Task<LoginReply> AppleLogin(std::string user, std::string identityToken);
    // Accounts of tablet makers, which bring a phone number along.
    Task<LoginReply> TavelisLogin(std::string snsInfo, std::string push_token = {});
    Task<LoginReply> PennaroLoginForMobile(std::string snsInfo) { return TavelisLogin(snsInfo); }
    Task<LoginReply> VerifyToken(int userId, std::string token, std::string push_token = {});

    // ---------- Real names
    Task<RealNameReply> PostRealName(std::string name, std::string num);  // for the account that is logged in
    Task<RealNameReply> PostRealNameOneLogin(std::string token, std::string name, std::string num, std::string push_token = {});
    Task<RealNameReply> PostRealNameLogin(std::string name, std::string num, std::string mobile, std::string captcha,
                                          std::string push_token = {});
    Task<RealNameReply> PostRealNameBinding(std::string name, std::string num, std::string mobile, std::string captcha,
                                            LoginType loginType, std::string snsInfo, std::string push_token = {});
    // The same, but leaves out empty fields and returns the account alone.
    Task<LoginReply> BindingReadNameForMobile(std::string trueName, std::string idCard, std::string mobile, std::string captcha,
                                              LoginType loginType, std::string snsInfo);

    // ---------- Code for a login, and profile
    Task<ApiBoolValueInfo> GetCaptcha(std::string mobile);
    Task<LoginReply> GetUserInfo(int userId);
    Task<LoginReply> UpdateUserInfo(UserInfo userInfo);
    Task<ApiModelListInfo<AvatarInfo>> GetAvatarList();

    // ---------- Statistics
    Task<> AppStartup();
    // Literacy: reports that the app was started through an advert. Sets `ApplicationUtil::isUserStartupPopularize`
    // once the server has noted it.
    Task<> UserStartupPopularize();
    // Literacy: fetches the numbers of characters learned today and in all into the preferences.
    Task<ApiResultInfo> GetWordNewProgress();
    // Reports an event to the shop that brought the app: "1" activation, "2" registration, "3" still playing. `channel`
    // is one of the rows in channel_reports.cpp, such as "yulo"; a "3" is remembered under its key. True when the
    // server has accepted it; without an advertising id nothing is sent.
    Task<bool> Activate(std::string channel, std::string type, std::string oaid);

private:
    Task<LoginReply> Login(std::string path, HttpFields own, std::string push_token, HttpFields afterwards = {});
    Api Server() const { return Api(course).Within(patience); }
    Task<RealNameReply> LoginWithName(std::string path, HttpFields own, std::string push_token, HttpFields afterwards = {});
    void ShowGuidesAgain() const;

    float patience = 0;
};

template <AppType appType> struct UserApiOf : UserApi {
    UserApiOf() : UserApi(CourseOf(appType)) {}
};
using UserDal = UserApiOf<AppType::Chinese>;
using EnglishUserDal = UserApiOf<AppType::English>;
using MathUserDal = UserApiOf<AppType::Math>;
using KnowledgeUserDal = UserApiOf<AppType::Knowledge>;

// Turns "openid=1,nickname=a=b" into form fields. Names that servers don't expect there are dropped.
HttpFields AccountFields(const std::string& data);
