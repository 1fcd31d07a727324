/*
 * Sends logins to the server and turns each reply into one result that the screens can act on.
 * `kLogins` describes each outside account in a row: how to ask the host, what to show and which
 * request to send. `Try` picks that request and leaves the reply to `TryLogin`.
 */
#include "account/screens/login/outside_login.h"

#include "account/waiting.h"
#include "base/native_host.h"
#include "shell/game_manager.h"

Task<std::optional<CheckLoginData>> TryLogin(std::string loading, Task<LoginReply> login, CheckLoginData begun) {
    auto reply = co_await WithLoading(GameManager::Instance(), loading, std::move(login));
    // A code other than 0 isn't a refusal if something can still be supplied: with
    // `needBindMobile` set, the login goes on to binding.
    if (reply.Code != 0 && !reply.needBindMobile && !reply.needRealName) {
        GameManager::Instance()->ShowMsg(reply.ErrMsg);
        co_return std::nullopt;
    }
    // The login type and the account's data stay as the caller gave them; the reply fills in the
    // rest.
    begun.NeedMobileBinding = reply.needBindMobile;
    begun.NeedRealName = reply.needRealName;
    begun.Mobile = reply.mobile;
    begun.Captcha = reply.captcha;
    begun.UserInfo = reply.Data;
    co_return begun;
}

namespace {

// Gives requests that take only the account's data the signature that `kLogins` needs, so the push
// token is dropped.
template <Task<LoginReply> (UserApi::*logIn)(std::string data)>
Task<LoginReply> By(const Course& course, std::string data, std::string) {
    return (Make<UserApi>(course)->*logIn)(data);
}
Task<LoginReply> ByTavelis(const Course& course, std::string data, std::string pushToken) {
    return Make<UserApi>(course)->TavelisLogin(data, pushToken);
}
Task<LoginReply> ByPennaro(const Course& course, std::string data, std::string) {
    auto api = Make<UserApi>(course);
    return course.type == AppType::Chinese ? api->PennaroLoginForMobile(data) : api->PennaroLogin(data);
}

const OutsideLogin kLogins[] = {
    {LoginType::QQ, "showQQLogin", {}, "正在QQ登录", "QQ登录失败，错误信息：", By<&UserApi::QQLogin>},
    {LoginType::WeiXin, "showWxLogin", {}, "正在微信登录", "微信登录失败，错误信息：", By<&UserApi::WeiXinLogin>},
    {LoginType::tamsel, "TamselApiCall", {"1", "", "", ""}, "正在坦塞登录", "坦塞登录失败，错误信息：", By<&UserApi::TamselLogin>},
    {LoginType::tavelis, "getMerrowUserData", {"1"}, "正在塔维丽登录", "塔维丽登录失败，错误信息：", ByTavelis},
    {LoginType::pennaro, "goNebbetStandardAuthLogin", {}, "正在佩纳罗登录", "佩纳罗登录失败，", ByPennaro},
};

}  // namespace

// The type must have a row in `kLogins`, because the result is used without a test. `Guest` and
// `Mobile` have none.
const OutsideLogin& OutsideLogin::Of(LoginType type) { return *std::ranges::find(kLogins, type, &OutsideLogin::type); }

void OutsideLogin::Ask() const { CallHost(hostCall, arguments); }

Task<std::optional<CheckLoginData>> OutsideLogin::Try(const Course& course, const std::string& data, const std::string& pushToken) const {
    return TryLogin(loading, logIn(course, data, pushToken), {.LoginType = type, .LoginSnsData = data});
}

void OutsideLogin::ShowFailure(const std::string& message) const { GameManager::Instance()->ShowMsg(failure + message); }
