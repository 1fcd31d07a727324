/*
 * Sends the Pinyin course's account requests and turns the replies into records. Each login method
 * gathers its own fields and the device's, puts them in a form, a query or both, and passes them
 * to `Login`, which posts them and judges the reply. The remaining calls send one request each and
 * convert its reply directly. Nothing is stored in the object here: a caller gets the account, the
 * error or the wish for a real name in the returned value.
 */
#include "account/user_api_spell.h"

#include "account/device_fields.h"

SC_CLASS(UserDalSpell, AccountApi)

namespace {

constexpr char kInQuery[] = "device_id channel_id platform push_token device";

// Adds both fields or neither, so half a pair is not sent: a name with an empty number leaves
// `fields` as it was.
void AddPerson(HttpFields& fields, const std::string& name, const std::string& id_Card) {
    if (name.empty() || id_Card.empty()) return;
    fields.emplace_back("name", name);
    fields.emplace_back("id_card", id_Card);
}

}  // namespace

HttpFields UserDalSpell::Device(const char* fields) const { return DeviceFields(fields, course, course); }

// Takes its arguments by value because the login methods are plain functions that return this
// task. Their local forms and queries are gone by the time the awaited reply arrives, so
// references would dangle.
Task<SpellLoginReply> UserDalSpell::Login(std::string path, HttpForm form, HttpFields query) {
    auto reply = (co_await Api(course).Post(path, form, query)).Opened();
    SpellLoginReply login;
    // The same reply is read as a real-name notice first, since it then has no account to read.
    // Code -1 keeps callers that test for 0 from taking it for a finished login, and `Data` stays
    // at its defaults.
    if (reply.Model<RealNameInfo>().Data.need_real_verify == 1) {
        login.Code = -1;
        login.needRealName = true;
    } else {
        // Assigns just the `ApiModelInfo` part of `login`: code, message and account come from the
        // reply.
        static_cast<ApiModelInfo<UserInfoPinYin>&>(login) = reply.Model<UserInfoPinYin>();
        // A reply can report success and still name no user. It becomes a failure with a message
        // of its own, while a reply with another code keeps the server's message.
        if (login.Code == 0 && login.Data.UserId.empty()) {
            login.Code = -1;
            login.ErrMsg = "信息获取失败，请联系客服！";
        }
    }
    co_return login;
}

// ---------- Logins

Task<SpellLoginReply> UserDalSpell::GuestLoagin(std::string name, std::string id_Card) {
    HttpFields own{kAsksName};
    AddPerson(own, name, id_Card);
    own.push_back(kAsksName);
    return Login("v1/user/login-by-guest", LoginForm(own), Device(kInQuery));
}

Task<SpellLoginReply> UserDalSpell::MobileLogin(std::string mobile, std::string captcha, std::string name, std::string id_Card) {
    HttpFields own{{"mobile", mobile}, {"captcha", captcha}};
    Append(own, Device("push_token channel_id platform device_id device"));
    own.push_back(kAsksName);
    AddPerson(own, name, id_Card);
    // The captcha picks the path: "1234" goes to login-by-mobile, an empty one to
    // login-by-other-app. The device fields are already in the form, so no query is passed.
    return Login(captcha.empty() ? "v1/user/login-by-other-app" : "v1/user/login-by-mobile", LoginForm(own));
}

Task<SpellLoginReply> UserDalSpell::OneKeyClickLogin(std::string token) {
    auto own = Device("platform channel_id push_token? device device_id");
    Append(own, {kAsksName, {"token", token}});
    return Login("v1/user/login-by-quick-mobile", LoginForm(own));
}

Task<SpellLoginReply> UserDalSpell::ThirdLoginWithVerify(std::string name, std::string id_Card, std::string loginType, std::string data) {
    HttpForm form;
    for (auto& [field, value] : AccountFields(data)) form.Add(field, value);
    AddUserData(form);
    HttpFields own{kAsksName};
    AddPerson(own, name, id_Card);
    for (auto& [field, value] : own) form.Add(field, value);
    // The kind of outside account travels in the query as `type`, next to the device fields, while
    // the account's own data is in the form.
    HttpFields query{{"type", loginType}};
    Append(query, Device(kInQuery));
    return Login("v1/user/login-by-sns", form, query);
}

Task<SpellLoginReply> UserDalSpell::VerifyToken(std::string userId, std::string token) {
    HttpFields query{{"user_id", userId}, {"token", token}};
    Append(query, Device("push_token platform device_id device"));
    // Goes through `Login` as well, so a stored token can also end in `needRealName` or in the
    // failure for a missing user id.
    return Login("v1/user/verify-token", LoginForm({}), query);
}

// ---------- Who is logged in

Task<ApiModelInfo<UserDetailInfo>> UserDalSpell::GetUserInfo(std::string userId) {
    co_return (co_await Api(course).Get("v1/user/profile", {{"user_id", userId}})).Model<UserDetailInfo>();
}
Task<ApiModelInfo<UserDetailInfo>> UserDalSpell::UpdateUserInfo(UserDetailInfo userInfo) {
    // The id has to go in the query, because the form made by `GetPostForm` doesn't contain it.
    auto reply = co_await Api(course).Post("v1/user/update-profile", userInfo.GetPostForm(), {{"user_id", userInfo.UserId}});
    co_return reply.Model<UserDetailInfo>();
}
Task<ApiModelInfo<RealNameInfo>> UserDalSpell::CheckRealVerify(std::string name, std::string id_Card) {
    // Unlike `AddPerson`, this sends name and number even when they are empty. The id is that of
    // the current session, not an argument.
    HttpFields own{{"name", name}, {"id_card", id_Card}, {"user_id", UserId()}};
    co_return (co_await Api(course).Post("v1/user/real-verify", LoginForm(own))).Model<RealNameInfo>();
}
Task<ApiModelListInfo<UserCupInfo>> UserDalSpell::GetCups() {
    co_return (co_await Api(course).Get("v1/user/medal", {{"user_id", UserId()}})).List<UserCupInfo>();
}
Task<ApiModelListInfo<SchoolInfo>> UserDalSpell::GetSchoolList(std::string keyword) {
    co_return (co_await Api(course).Get("v1/nursery/search", {{"keyword", keyword}})).List<SchoolInfo>();
}
Task<ApiBoolValueInfo> UserDalSpell::GetCaptcha(std::string mobile) {
    auto reply = co_await Api(course).Post("v1/user/send-captcha", LoginForm({{"mobile", mobile}}));
    co_return JsonDataHelper::GetBoolValue(reply.ok, reply.text);
}

void UserDalSpell::Bound::JsonMap(const Json& data) {
    // `user` stays unset unless the reply has an object there. Levels are appended, so a `Bound`
    // that is mapped twice would hold both lists; a `progress` that isn't a list adds nothing.
    if (data["user"].IsObject()) user.emplace().JsonMap(data["user"]);
    auto levels = data["progress"];
    for (size_t i = 0; levels.IsList() && i < levels.Count(); ++i) progress.emplace_back().JsonMap(levels[i]);
}
Task<ApiModelInfo<UserDalSpell::Bound>> UserDalSpell::BindingMobile(std::string mobile, std::string captcha) {
    HttpFields query{{"user_id", UserId()}, {"mobile", mobile}, {"captcha", captcha}};
    co_return (co_await Api(course).Get("v1/user/bind-mobile", query)).Model<Bound>();
}
