#include "base/application_util.h"
#include "engine/io/hashes.h"
#include "engine/prelude.h"
#include "standin/endpoint.h"
#include "standin/profile.h"
#include "standin/progress.h"
#include "standin/store.h"
#include "standin/text_messages.h"

// Logins and profiles. A family has one account for all courses. It is found by its phone number, by its accounts with other
// services, or, for a guest, by its device. Linking another of these to an account doesn't change its progress.
namespace standin {
namespace {

constexpr int kBoundElsewhere = 540;

// Returns the account with this mobile number or device, and creates it if necessary.
int64_t AccountBy(Store& store, const char* find, const char* make, const std::string& value) {
    int64_t account = 0;
    store.Together([&] {
        store.Run(make, {value});
        account = engine::NumberIn(store.Run(find, {value}).at(0)[0]);
    });
    return account;
}
int64_t AccountOfMobile(Store& store, const std::string& mobile) {
    return AccountBy(store, "SELECT id FROM accounts WHERE mobile = ?", "INSERT OR IGNORE INTO accounts (mobile) VALUES (?)", mobile);
}
int64_t GuestAccount(Store& store, const std::string& device) {
    return AccountBy(store, "SELECT id FROM accounts WHERE device = ?", "INSERT OR IGNORE INTO accounts (device) VALUES (?)", device);
}

// Returns what identifies an outside account, according to the form. Empty for other kinds of login.
std::string OutsideName(const Call& call) {
    for (auto* field : {"openid", "unionid", "uid", "user_token", "token"})
        if (auto found = call.form.find(field); found != call.form.end() && !found->second.empty()) return HexText(Sha1(found->second));
    return {};
}

std::string DeviceOf(const Call& call) {
    auto device = call["device_id"];
    return device.empty() ? call.request.get_header_value("device-id") : device;
}

// Returns the device's guest if it has no other identity yet, otherwise 0.
int64_t NamelessGuest(Store& store, const std::string& device) {
    auto found = store.Run("SELECT id FROM accounts WHERE device = ? AND mobile IS NULL AND id NOT IN (SELECT account FROM outside)", {device});
    return found.empty() ? 0 : engine::NumberIn(found[0][0]);
}

// A new outside account continues the progress of the device's guest, because the other courses still log in as that guest.
int64_t AccountOfOutside(Call& call, const std::string& name) {
    auto& store = call.store;
    int64_t account = 0;
    store.Together([&] {
        auto known = store.Run("SELECT account FROM outside WHERE name = ?", {name});
        if (!known.empty()) {
            account = engine::NumberIn(known[0][0]);
            return;
        }
        if (auto device = DeviceOf(call); !device.empty()) {
            GuestAccount(store, device);
            account = NamelessGuest(store, device);
        }
        if (!account) account = engine::NumberIn(store.Run("INSERT INTO accounts DEFAULT VALUES RETURNING id").at(0)[0]);
        store.Run("INSERT INTO outside VALUES (?, ?)", {name, account});
    });
    return account;
}

// Seventeen digits and a check character.
bool IsIdentityNumber(const std::string& number) {
    constexpr int kWeights[] = {7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2};
    if (number.size() != 18 || number.find_first_not_of("0123456789") < 17) return false;
    int sum = 0;
    for (size_t i = 0; i < 17; ++i) sum += (number[i] - '0') * kWeights[i];
    return ToUpper(number.substr(17))[0] == "10X98765432"[sum % 11];
}
void CheckPerson(const Call& call) {
    call.Need("name");
    if (!IsIdentityNumber(call.Need("id_card"))) throw Refusal{"身份证号不对，请检查后再试", 400};
}

Json Enter(Call& call, int64_t account) {
    bool bringsName = !call["id_card"].empty() && !call["name"].empty();
    if (bringsName) CheckPerson(call);
    auto token = Secret();
    call.store.Run("INSERT INTO sessions VALUES (?, ?)", {token, account});
    if (call.store.Kept(account, "account", "since").empty()) call.store.Keep(account, "account", "since", std::to_string(call.now));
    // A name and an identity number in the login register the person. They aren't stored.
    if (bringsName) {
        call.store.Keep(account, "profile", "real_verify", "1");
        call.isOpen = true;
    }
    auto profile = Profile(call, account);
    profile["user_token"] = token;
    return profile;
}

std::string NeedMobile(const Call& call) {
    auto mobile = call.Need("mobile");
    if (!ApplicationUtil::IsValidPhoneNumber(mobile)) throw Refusal{"手机号码格式不正确", 400};
    return mobile;
}

std::string NeedProvenMobile(const Call& call) {
    auto mobile = NeedMobile(call);
    if (!Messages().Accept(mobile, call.Need("captcha"), call.now)) throw Refusal{"验证码不正确或已过期，请检查后再试", 400};
    return mobile;
}

Json EnterAsGuest(Call& call) {
    auto device = DeviceOf(call);
    return Enter(call, GuestAccount(call.store, device.empty() ? call.Need("device_id") : device));
}
// For logins whose number has already been verified by another course.
Json EnterByKnownMobile(Call& call) { return Enter(call, AccountOfMobile(call.store, NeedMobile(call))); }

Json EnterByOutside(Call& call) {
    auto name = OutsideName(call);
    if (name.empty()) throw Refusal{"登录信息不完整", 400};
    return Enter(call, AccountOfOutside(call, name));
}

// The carrier's token stands for the phone's number. Here it can be the number itself.
Json EnterByCarrier(Call& call) {
    auto token = call.Need("token");
    return ApplicationUtil::IsValidPhoneNumber(token) ? Enter(call, AccountOfMobile(call.store, token)) : EnterByOutside(call);
}

void Join(Store& store, int64_t from, int64_t to) {
    if (from == 0 || from == to) return;
    JoinProgress(store, from, to);
    store.Run("UPDATE accounts SET device = NULL WHERE id = ?", {from});
}

// Links an outside account to a phone number, along with the progress made before it had one.
void LinkToMobile(Store& store, const std::string& outside, const std::string& mobile) {
    store.Together([&] {
        auto known = store.Run("SELECT id FROM accounts JOIN outside ON id = account WHERE name = ? AND mobile IS NULL", {outside});
        int64_t before = known.empty() ? 0 : engine::NumberIn(known[0][0]);
        store.Run("UPDATE OR IGNORE accounts SET mobile = ?, device = NULL WHERE id = ?", {mobile, before});  // unless the number is taken
        auto account = AccountOfMobile(store, mobile);
        Join(store, before, account);
        store.Run("INSERT OR REPLACE INTO outside VALUES (?, ?)", {outside, account});
    });
}

// An outside account in the form is linked to the number. Tablet makers that identify the family by themselves need no number.
Json EnterByMobile(Call& call) {
    auto outside = OutsideName(call);
    if (!outside.empty() && call["mobile"].empty()) return EnterByOutside(call);
    auto mobile = NeedProvenMobile(call);
    if (!outside.empty()) LinkToMobile(call.store, outside, mobile);
    return Enter(call, AccountOfMobile(call.store, mobile));
}

Json VerifyToken(Call& call) {
    auto token = call.Need("token");
    auto rows = call.store.Run("SELECT account FROM sessions WHERE token = ?", {token});
    if (rows.empty() || engine::NumberIn(rows[0][0]) != call.Number("user_id")) throw Refusal{"登录已过期，请重新登录", 401};
    auto profile = Profile(call, engine::NumberIn(rows[0][0]));
    profile["user_token"] = token;
    return profile;
}

Json ReadProfile(Call& call) {
    auto profile = Profile(call, call.NeedAccount());
    profile["user_token"] = call.Token();
    return profile;
}

Json WriteProfile(Call& call) {
    ChangeProfile(call, call.NeedAccount());
    return ReadProfile(call);
}

Json SendCode(Call& call) {
    Messages().Send(NeedMobile(call), call.now);
    return true;
}

// Adds a phone number to the account, which keeps its identity. Courses that only knew the device's guest continue with this account.
void Bind(Call& call, int64_t account) {
    auto mobile = NeedProvenMobile(call);
    call.store.Together([&] {
        auto owner = call.store.Run("SELECT id FROM accounts WHERE mobile = ?", {mobile});
        if (!owner.empty() && engine::NumberIn(owner[0][0]) != account) throw Refusal{"该手机号已绑定其他账号", 1, kBoundElsewhere};
        Join(call.store, NamelessGuest(call.store, DeviceOf(call)), account);
        call.store.Run("UPDATE accounts SET mobile = ?, device = NULL WHERE id = ?", {mobile, account});
    });
    if (Messages().served) Messages().served();
}

Json BindMobile(Call& call) {
    Bind(call, call.NeedAccount());
    if (call.host == "pinyin") return {{"user", ReadProfile(call)}, {"progress", Json::array()}};
    return true;
}

// The app centre has no sessions, so it uses the guest of the device.
Json BindDevice(Call& call) {
    Bind(call, GuestAccount(call.store, call.Need("device_id")));
    return true;
}

Json RegisterRealName(Call& call) {
    auto account = call.NeedAccount();
    CheckPerson(call);
    call.store.Keep(account, "profile", "real_verify", "1");
    return {{"real_verify", 1}, {"need_real_verify", 0}};
}

const Endpoint kEndpoints[] = {
    {"POST", "courses", "v1/user/login-by-guest", EnterAsGuest, Reply::Enciphered},
    {"POST", "courses", "v1/user/login-by-mobile", EnterByMobile, Reply::Enciphered},
    {"POST", "courses", "v1/user/login-by-other-app", EnterByKnownMobile, Reply::Enciphered},
    {"POST", "courses", "v1/user/login-by-quick-mobile", EnterByCarrier, Reply::Enciphered},
    {"POST", "courses", "v1/user/login-by-sns", EnterByOutside},
    {"POST", "courses", "v1/user/login-by-apple", EnterByOutside},
    {"POST", "courses", "v1/user/verify-token", VerifyToken, Reply::Enciphered},
    {"GET", "chinese english math knowledge", "v1/user/profile", ReadProfile, Reply::Enciphered},
    {"GET", "pinyin", "v1/user/profile", ReadProfile},
    {"POST", "chinese english math knowledge", "v1/user/update-profile", WriteProfile, Reply::Enciphered},
    {"POST", "pinyin", "v1/user/update-profile", WriteProfile},
    {"POST", "courses", "v1/user/update-avatar", TakePortrait},
    {"GET", "courses", "v1/user/avatar-list", Portraits},
    {"GET", "courses", "portraits/", SendPortrait, Reply::Own, Check::None},
    {"GET", "courses", "v1/user/send-captcha", SendCode},
    {"POST", "pinyin", "v1/user/send-captcha", SendCode},
    {"GET", "courses centre", "v1/user/send-sms", SendCode},
    {"GET", "courses", "v1/user/bind-mobile", BindMobile},
    {"GET", "centre", "v1/user/bind-mobile", BindDevice},
    {"POST", "courses", "v1/user/real-verify", RegisterRealName},
};

const EndpointTable table{kEndpoints};

}  // namespace

}  // namespace standin
