/*
 * Adds the common parameters to an address and computes the headers that a profile lists. The
 * profile's signing decides which channel, clock and signature apply, and Spell profiles also take
 * their own way through the query. SignedHeaders collects its input in one Question and looks up
 * each listed name in kHeaders. The signature functions receive the address exactly as passed in,
 * so the query should be complete before the headers are made.
 */
#include "net/signed_request.h"

#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/native_host.h"
#include "base/signature.h"
#include "engine/net/address.h"
#include "engine/system/device.h"

namespace {

// ---------- Query

bool Contains(const std::string& text, std::string_view part) { return text.find(part) != text.npos; }

// The channel has to come from the same source as the tags in SignatureOf: the centre, the Spell
// utility or the profile's own course.
int ChannelId(const ApiProfile& profile) {
    if (profile.signing == Signing::Centre) return ApplicationUtil::GetCenterChannelId();
    if (profile.signing == Signing::Spell) return ApplicationUtilSpell::GetChannelId();
    return ApplicationUtil::GetChannelId(profile.TheCourse().name);
}

// Empty unless the host reports this one configuration tag; WithCommonQuery then leaves the
// parameter out.
std::string AdvertisingId() {
    if (ToText(CallHost("GetUmConfigTag")) != "Kestrin") return {};
    auto id = ToText(CallHost("getStrOaid"));
    return id == "00000000-0000-0000-0000-000000000000" ? "" : id;
}

// An empty result means that no token is added. WhenLoggedIn asks the session first; the remaining
// rule takes the session's token without asking, except for the two addresses that perform a
// login.
std::string QueryToken(const ApiProfile& profile, const std::string& url) {
    if (profile.token == TokenRule::None) return {};
    auto& session = profile.TheCourse().Session();
    if (profile.token == TokenRule::WhenLoggedIn) return session.IsLogin() ? session.UserToken() : "";
    bool isLogin = Contains(url, "user/login-by-other-app") || Contains(url, "user/login-by-guest");
    return isLogin ? "" : session.UserToken();
}

// The Pinyin course only adds parameters whose names don't occur anywhere in the caller's address.
std::string WithSpellQuery(std::string url) {
    // The filler gives the address a query, so that each parameter below can start with an
    // ampersand.
    if (!Contains(url, "?")) url += "?abc=1";
    const std::pair<const char*, std::string> known[] = {
        {"channel_id", std::to_string(ApplicationUtilSpell::GetChannelId())},
        {"platform", ApplicationUtilSpell::GetPlatform()},
        {"device", ApplicationUtilSpell::GetDevice()},
        {"framework_ver", Device::Get().appVersion}};
    // This is a search for text, not for a parameter: a caller's device_id=5 already keeps device
    // from being added.
    for (auto& [key, value] : known)
        if (!Contains(url, key)) url += std::string("&") + key + "=" + value;
    return url;
}

// ---------- Headers

struct Question {
    const ApiProfile& profile;
    const std::string& url;
    // Read once for each set of headers, so that ts, timestamp and the Spell signature agree. The
    // initializer uses profile, which therefore has to be declared before it.
    int64_t time = profile.signing == Signing::Spell
                       ? DataConverter::TimeToTimeStamp() - ApplicationUtilSpell::ServerTimespan()
                       : ApplicationUtil::ServerTime();
};

std::string SignatureOf(const Question& q) {
    if (q.profile.signing == Signing::Spell)
        return SpellSignature(q.url, ApplicationUtilSpell::GetChannelId(), q.time,
                              ApplicationUtilSpell::GetChannelTags());
    // Unlike the Spell signature, this one isn't given the time, only the address and the channel
    // tags.
    return CourseSignature(q.url, q.profile.signing == Signing::Centre
                                      ? ApplicationUtil::GetCenterChannelTags()
                                      : ApplicationUtil::GetChannelTags(q.profile.TheCourse().name));
}

// An iPad is a pad under every rule. Other devices are tested by IsDeviceForPad only if the
// profile asks for it; otherwise they count as mobile.
std::string DeviceKind(const Question& q) {
    bool isPad =
        ApplicationUtil::IsIpad() || (q.profile.pad == PadRule::ByAspectOrRatio && ApplicationUtil::IsDeviceForPad());
    return isPad ? "pad" : "mobile";
}

// The functions are plain pointers, so the lambdas in the table can't capture anything and take
// all they need from the Question.
struct Header {
    std::string_view name;
    std::string (*value)(const Question&);
};
// Some values appear under two names, such as ts and timestamp or app-sign and sign, and a profile
// lists the one its server reads. Every name that a profile lists needs an entry here, spelled
// identically.
constexpr Header kHeaders[] = {
    {"ts",           [](auto& q) { return std::to_string(q.time); }},
    {"timestamp",    [](auto& q) { return std::to_string(q.time); }},
    {"app-sign",     SignatureOf},
    {"sign",         SignatureOf},
    {"platform",     [](auto&) { return ApplicationUtil::GetPlatform(); }},
    {"client-type",  [](auto&) { return std::string("app"); }},
    {"channel-id",   [](auto& q) { return std::to_string(ChannelId(q.profile)); }},
    {"device",       DeviceKind},
    {"encrypt",      [](auto&) { return std::string("1"); }},
    {"package-name", [](auto&) { return Device::Get().packageName; }},
    {"from-app",     [](auto&) { return ApplicationUtil::GetFromAppForPackage(); }},
    {"app-name",     [](auto&) { return ApplicationUtil::GetFromAppForPackage(); }},
    {"device-id",    [](auto&) { return ApplicationUtil::GetDeviceUniqueIdentifier(); }},
    {"merge",        [](auto&) { return std::string("0"); }},
    {"user-id",      [](auto& q) { return q.profile.TheCourse().Session().UserId(); }},
    {"user-token",   [](auto& q) { return q.profile.TheCourse().Session().UserToken(); }},
};

}  // namespace

std::string WithCommonQuery(const ApiProfile& profile, std::string url) {
    if (profile.signing == Signing::Spell) return WithSpellQuery(std::move(url));
    // Three cases: "a" gets a question mark, "a?" gets nothing and "a?b=1" gets an ampersand, so
    // the next parameter always starts correctly.
    url += !Contains(url, "?") ? "?" : url.ends_with('?') ? "" : "&";
    url += "platform=" + ApplicationUtil::GetPlatform() + "&channel_id=" + std::to_string(ChannelId(profile)) +
           "&device=" + ApplicationUtil::GetDevice() + "&framework_ver=" + Device::Get().appVersion;
    auto id = profile.sendsAdvertisingId ? AdvertisingId() : "";
    // An oaid that the caller has already put into the address stays the only one.
    if (!id.empty() && !Contains(url, "oaid")) url += "&oaid=" + PercentEncode(id);
    auto token = QueryToken(profile, url);
    return token.empty() ? url : url + "&user_token=" + PercentEncode(token);
}

HttpFields SignedHeaders(const ApiProfile& profile, const std::string& url) {
    Question question{profile, url};
    HttpFields headers;
    for (auto& name : Split(profile.headers, " ")) {
        auto* header = std::find_if(std::begin(kHeaders), std::end(kHeaders), [&](auto& h) { return h.name == name; });
        auto value = header->value(question);
        // Without a session token the header is left out altogether, whereas other headers are
        // sent even when empty. The order is that of the profile's list.
        if (name != "user-token" || !value.empty()) headers.emplace_back(name, value);
    }
    return headers;
}
