/*
 * Tells an app shop's server about an event of a user it has brought. `Activate` finds the row for
 * its course and channel, sends the event through that course's API and returns true only if the
 * server accepts it. An accepted event of type "3" is also noted in the preferences, under the key
 * in the row.
 */
#include "account/user_api.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"

// App shops that want reports on the users they have brought.
namespace {

struct ChannelReport {
    AppType course;
    std::string_view channel;
    const char* path;  // between "thirdParty/" and "-ad/event"
    const char* doneKey;
};
// A channel name alone isn't unique: "yulo" has a row for literacy and one for maths, with
// different keys. The lookup therefore compares both columns.
const ChannelReport kReports[] = {
    {AppType::Chinese, "tirnPop",    "vexo",        UserDefaultKey::IsTirnPopSuccess},
    {AppType::Chinese, "lustriOcpc", "lustri-flow", UserDefaultKey::IsLustriOcpcSuccess},
    {AppType::Chinese, "tamsel",     "tamsel",      UserDefaultKey::IsTamselSuccess},
    {AppType::Chinese, "kestrin",    "kestrin",     UserDefaultKey::IsKestrinSuccess},
    {AppType::Chinese, "lustri",     "lustri",      UserDefaultKey::IsLustriSuccess},
    {AppType::Chinese, "yulo",       "yulo",        UserDefaultKey::IsYuloSuccess},
    {AppType::Chinese, "yuloOcpc",   "yulo-flow",   UserDefaultKey::IsYuloOcpcSuccess},
    {AppType::Chinese, "pexa",       "pexa",        UserDefaultKey::IsPexaSuccess},
    {AppType::Math,    "yulo",       "yulo",        MathUserDefaultKey::IsYuloSuccess},
    {AppType::Math,    "pexa",       "pexa",        MathUserDefaultKey::IsPexaSuccess},
    {AppType::Math,    "kestrin",    "kestrin",     MathUserDefaultKey::IsKestrinSuccess},
    {AppType::Math,    "ferrow",     "ferrow",      MathUserDefaultKey::IsFerrowSuccess},
    {AppType::Math,    "tamsel",     "tamsel",      MathUserDefaultKey::IsTamselSuccess},
};

constexpr char kNoId[] = "00000000-0000-0000-0000-000000000000";

}  // namespace

Task<bool> UserApi::Activate(std::string channel, std::string type, std::string oaid) {
    auto* report = std::find_if(std::begin(kReports), std::end(kReports),
                                [&](auto& r) { return r.course == course.type && r.channel == channel; });
    // Thrown for a known name in the wrong course too: "ferrow" exists only for maths.
    if (report == std::end(kReports)) throw std::invalid_argument("unknown channel: " + channel);
    // Without a usable identifier no request goes out, and the done key stays as it was.
    if (oaid.empty() || oaid == kNoId) co_return false;

    HttpFields query{{"type", type}, {"oaid", oaid}};
    if (type != "1") query.emplace_back("user_id", UserId());
    // The channel "yuloOcpc" leads to "thirdParty/yulo-flow-ad/event".
    auto reply = co_await Api(course).Get(std::string("thirdParty/") + report->path + "-ad/event", query);
    // An unreadable reply becomes an empty object, whose missing code counts as -1 and so as a
    // refusal.
    if (!reply.ok || JsonDataConverter::GetInt(Json::Parse(reply.text).ValueOr({}), "err_code", -1) != 0) co_return false;
    if (type == "3") Preferences::SetInt(report->doneKey, 1);
    co_return true;
}
