#include "account/user_api.h"

#include <span>

#include "account/device_fields.h"
#include "account/learned_today.h"
#include "account/membership.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/system/device.h"

SC_CLASS(AccountApi, Object)
SC_CLASS(UserApi, AccountApi)

// What differs between the courses' servers.
struct UserApiRow {
    AppType course;
    const char* loginFields;  // that every login begins with, in their order
    AppType device;           // whose preferences hold place and push tokens
    bool tellsLoginType = false;  // with a number that another course has verified
    const char* captchaScene = "";
    const char* bindingPath = "v1/user/send-captcha";
};

namespace {

constexpr char kPlainFields[] = "platform channel_id device device_id place login_device";
constexpr UserApiRow kRows[] = {
    {AppType::Chinese, "platform channel_id push_token? umeng_push_token? device device_id place login_device", AppType::Chinese, true,
     "user_signup"},
    {AppType::English, kPlainFields, AppType::English},
    {AppType::Math, kPlainFields, AppType::Math, true},
    {AppType::Knowledge, "platform channel_id device device_id push_token? umeng_push_token? place login_device", AppType::Chinese, false,
     "", "v1/user/send-sms"},
    {AppType::Spell, "place login_device", AppType::Spell},
};
const UserApiRow& RowOf(const Course& course) {
    for (auto& row : kRows)
        if (row.course == course.type) return row;
    return kRows[0];
}

constexpr char kUnreadable[] = "信息获取失败，请联系客服！";

LoginReply ReadUser(const ApiReply& reply) {
    LoginReply login;
    static_cast<ApiModelInfo<UserInfo>&>(login) = reply.Model<UserInfo>();
    if (login.Code == 0 && login.Data.UserId < 1) {
        login.Code = -1;
        login.ErrMsg = kUnreadable;
    }
    return login;
}

// Accounts arrive enciphered; only a request for more information is plain text.
LoginReply ReadLogin(const ApiReply& reply, bool mayAskForMore) {
    if (mayAskForMore && reply.Model<RealNameInfo>().Data.need_real_verify == 1) return {{{-1}}, true};
    auto opened = reply.Opened();
    auto data = opened.ok ? Json::Parse(opened.text).ValueOr({})["data"] : Json();
    if (mayAskForMore && data.IsObject() && JsonDataConverter::GetBool(data, "need_bind_mobile")) return {{{-1}}, false, true};
    return ReadUser(opened);
}

}  // namespace

AccountApi::AccountApi(const Course& course) : course(course), row(RowOf(course)) {}

// ---------- Forms

void AccountApi::AddUserData(HttpForm& form) const {
    for (auto& [name, value] : DeviceFields(row.loginFields, course, CourseOf(row.device))) form.Add(name, value);
}

HttpForm AccountApi::LoginForm(const HttpFields& own) const {
    HttpForm form;
    AddUserData(form);
    for (auto& [name, value] : own) form.Add(name, value);
    return form;
}

// A guest who logs in sees the literacy course's guides once more.
void UserApi::ShowGuidesAgain() const {
    if (course.type != AppType::Chinese || Preferences::GetInt(UserDefaultKey::Guest) != 1) return;
    for (auto* key : {UserDefaultKey::IsFirstLoginFly, UserDefaultKey::IsShowOneGuide, UserDefaultKey::IsShowGuide})
        Preferences::SetInt(key, 0);
}

Task<LoginReply> UserApi::Login(std::string path, HttpFields own, std::string push_token, HttpFields afterwards) {
    if (!push_token.empty()) own.emplace_back("push_token", push_token);
    Append(own, afterwards);
    co_return ReadLogin(co_await Api(course).Post(path, LoginForm(own)), true);
}

// ---------- Logins

Task<LoginReply> UserApi::LoginByShared(std::string mobile, bool hasSession) {
    constexpr float kChildsPatience = 4;
    patience = hasSession ? kChildsPatience : 0;
    if (!mobile.empty()) co_return co_await MobileLoginByOther(mobile);
    // Not straight to a guest login: the stored account may have got a number elsewhere, and would be lost.
    auto& session = CourseMembership::Of(course.type);
    if (!session.IsLogin()) co_return co_await GuestLogin();
    auto login = co_await VerifyToken(session.UserId(), session.UserToken());
    bool isParents = !session.Guest() && course.type == AccountCourse().type;  // a parent can log in again with that outside account
    co_return IsRefusal(login) && !isParents ? co_await GuestLogin() : login;
}

Task<LoginReply> UserApi::GuestLogin(std::string push_token) {
    HttpFields own;
    if (!push_token.empty()) own.emplace_back("push_token", push_token);
    HttpFields query{{"version", Device::Get().appVersion}};
    co_return ReadLogin(co_await Server().Post("v1/user/login-by-guest", LoginForm(own), query), false);
}

Task<LoginReply> UserApi::MobileLogin(std::string mobile, std::string captcha, std::string push_token) {
    ShowGuidesAgain();
    auto login = co_await Login("v1/user/login-by-mobile", {{"mobile", mobile}, {"captcha", captcha}, kAsksName}, push_token);
    login.mobile = mobile;
    login.captcha = captcha;
    co_return login;
}

Task<LoginReply> UserApi::MobileLoginByOther(std::string mobile, LoginType loginType, std::string push_token) {
    HttpFields own{{"mobile", mobile}};
    if (row.tellsLoginType) own.emplace_back("sns_type", SnsType(loginType));
    own.push_back(kAsksName);
    if (!push_token.empty()) own.emplace_back("push_token", push_token);
    co_return ReadLogin(co_await Server().Post("v1/user/login-by-other-app", LoginForm(own)), false);
}

Task<LoginReply> UserApi::MobileBinding(std::string mobile, std::string captcha, LoginType loginType, std::string snsInfo,
                                        std::string push_token) {
    HttpFields own{{"mobile", mobile}, {"captcha", captcha}, {"sns_type", SnsType(loginType)}, kAsksName};
    auto login = co_await Login("v1/user/login-by-mobile", own, push_token, AccountFields(snsInfo));
    login.mobile = mobile;
    login.captcha = captcha;
    co_return login;
}

Task<LoginReply> UserApi::OneClickLogin(std::string token, std::string push_token) {
    ShowGuidesAgain();
    co_return co_await Login("v1/user/login-by-quick-mobile", {{"token", token}, kAsksName}, push_token);
}

Task<LoginReply> UserApi::ThirdLogin(std::string loginType, std::string data) {
    ShowGuidesAgain();
    HttpForm form;
    for (auto& [name, value] : AccountFields(data)) form.Add(name, value);
    AddUserData(form);
    form.Add("sns_type", loginType);
    co_return ReadLogin(co_await Api(course).Post("v1/user/login-by-sns", form), true);
}

Task<LoginReply> UserApi::AppleLogin(std::string user, std::string identityToken) {
    ShowGuidesAgain();
    co_return co_await Login("v1/user/login-by-apple", {{"user_token", user}, {"token", identityToken}}, {});
}

Task<LoginReply> UserApi::TavelisLogin(std::string snsInfo, std::string push_token) {
    ShowGuidesAgain();
    auto own = AccountFields(snsInfo);
    own.push_back(kAsksName);
    auto login = co_await Login("v1/user/login-by-mobile", own, push_token);
    for (auto& [name, value] : own) {
        if (name == "mobile") login.mobile = value;
        if (name == "captcha") login.captcha = value;
    }
    co_return login;
}

Task<LoginReply> UserApi::VerifyToken(int userId, std::string token, std::string push_token) {
    HttpFields own{{"user_id", std::to_string(userId)}, {"token", token}, {"ver", Device::Get().appVersion}};
    if (!push_token.empty()) own.emplace_back("push_token", push_token);
    co_return ReadLogin(co_await Server().Post("v1/user/verify-token", LoginForm(own)), false);
}

// ---------- Real names

Task<RealNameReply> UserApi::LoginWithName(std::string path, HttpFields own, std::string push_token, HttpFields afterwards) {
    if (!push_token.empty()) own.emplace_back("push_token", push_token);
    Append(own, afterwards);
    auto reply = co_await Api(course).Post(path, LoginForm(own));
    RealNameReply result{reply.Model<RealNameInfo>(), {}};
    if (result.Code == 0 && result.Data.real_verify == 1) result.login = ReadUser(reply);
    co_return result;
}

Task<RealNameReply> UserApi::PostRealName(std::string name, std::string num) {
    auto reply = co_await Api(course).Post("v1/user/real-verify", LoginForm({{"name", name}, {"id_card", num}, {"user_id", UserId()}}));
    co_return RealNameReply{reply.Model<RealNameInfo>(), {}};
}

Task<RealNameReply> UserApi::PostRealNameOneLogin(std::string token, std::string name, std::string num, std::string push_token) {
    HttpFields own{{"token", token}, kAsksName, {"name", name}, {"id_card", num}};
    return LoginWithName("v1/user/login-by-quick-mobile", own, push_token);
}

Task<RealNameReply> UserApi::PostRealNameLogin(std::string name, std::string num, std::string mobile, std::string captcha,
                                               std::string push_token) {
    HttpFields own{{"mobile", mobile}, {"captcha", captcha}, kAsksName, {"name", name}, {"id_card", num}};
    return LoginWithName("v1/user/login-by-mobile", own, push_token);
}

Task<RealNameReply> UserApi::PostRealNameBinding(std::string name, std::string num, std::string mobile, std::string captcha,
                                                 LoginType loginType, std::string snsInfo, std::string push_token) {
    HttpFields own{{"mobile", mobile}, {"captcha", captcha}, kAsksName, {"name", name}, {"id_card", num}, {"sns_type", SnsType(loginType)}};
    return LoginWithName("v1/user/login-by-mobile", own, push_token, AccountFields(snsInfo));
}

Task<LoginReply> UserApi::BindingReadNameForMobile(std::string trueName, std::string idCard, std::string mobile, std::string captcha,
                                                   LoginType loginType, std::string snsInfo) {
    HttpFields own;
    if (!mobile.empty()) own.emplace_back("mobile", mobile);
    Append(own, {{"captcha", captcha}, kAsksName, {"name", trueName}, {"id_card", idCard}});
    if (auto type = SnsType(loginType); !type.empty()) own.emplace_back("sns_type", type);
    Append(own, AccountFields(snsInfo));
    co_return ReadUser(co_await Api(course).Post("v1/user/login-by-mobile", LoginForm(own)));
}

// ---------- Phone numbers

namespace {
ApiBoolValueInfo ReadYes(const ApiReply& reply) { return JsonDataHelper::GetBoolValue(reply.ok, reply.text); }
}  // namespace

Task<ApiBoolValueInfo> UserApi::GetCaptcha(std::string mobile) {
    HttpFields query{{"mobile", mobile}};
    if (*row.captchaScene) query.emplace_back("scene", row.captchaScene);
    co_return ReadYes(co_await Api(course).Get("v1/user/send-captcha", query));
}
Task<ApiBoolValueInfo> AccountApi::GetCaptchaBinding(std::string mobile) {
    co_return ReadYes(co_await Api(course).Get(row.bindingPath, {{"mobile", mobile}, {"scene", "user_bind"}}));
}
Task<ApiBoolValueInfo> AccountApi::GetBindMobile(std::string mobile, std::string captcha) {
    HttpFields query{{"mobile", mobile}, {"captcha", captcha}, {"user_id", UserId()}};
    co_return ReadYes(co_await Api(course).Get("v1/user/bind-mobile", query));
}

// ---------- Profile

Task<LoginReply> UserApi::GetUserInfo(int userId) {
    co_return ReadLogin(co_await Api(course).Get("v1/user/profile", {{"user_id", std::to_string(userId)}}), false);
}
Task<LoginReply> UserApi::UpdateUserInfo(UserInfo userInfo) {
    co_return ReadLogin(co_await Api(course).Post("v1/user/update-profile", userInfo.GetPostForm(), {{"user_id", UserId()}}), false);
}
Task<ApiModelListInfo<AvatarInfo>> UserApi::GetAvatarList() {
    co_return (co_await Api(course).Get("v1/user/avatar-list")).List<AvatarInfo>();
}

Task<ApiStringValueInfo> AccountApi::UploadPhoto(std::string imgPath) {
    auto picture = ReadFile(imgPath);
    if (!picture) co_return ApiStringValueInfo{{-1, "获取上传头像文件失败！"}};
    HttpForm form;
    form.AddFile("data", imgPath.substr(imgPath.rfind('/') + 1), *picture, "multipart/form-data");
    auto reply = co_await Api(course).Post("v1/user/update-avatar", form, {{"user_id", UserId()}});
    co_return JsonDataHelper::GetStringValue(reply.ok, reply.text);
}

// ---------- Statistics

Task<> UserApi::AppStartup() {
    co_await Api(course).Get("v1/stats/app-startup", {{"device_id", ApplicationUtil::GetDeviceUniqueIdentifier()}});
}

Task<> UserApi::UserStartupPopularize() {
    auto reply = co_await Api(course).Get("v1/stats/user-startup", {{"user_id", UserId()}});
    if (reply.ok && JsonDataConverter::GetInt(Json::Parse(reply.text).ValueOr({}), "err_code", -1) == 0)
        ApplicationUtil::isUserStartupPopularize = true;
}

Task<ApiResultInfo> UserApi::GetWordNewProgress() {
    auto user = UserId();
    auto reply = co_await Api(course).Get("v1/progress/word-new-progress", {{"user_id", user}});
    co_return JsonDataHelper::GetSingleValue<int>(reply.ok, reply.text, [&](auto&, const Json& data) {
        if (user != UserId()) return;  // another child plays by now
        // The server may not know yet what was learned here.
        SetLearnedToday(std::max(LearnedToday(), JsonDataConverter::GetInt(data, "learn_today")));
        Preferences::SetInt(UserDefaultKey::LearnTotalCount, JsonDataConverter::GetInt(data, "learn_total"));
    });
}
