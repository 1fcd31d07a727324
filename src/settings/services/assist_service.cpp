/*
 * Sends a course's small side requests: settings, the shop's version and usage statistics. The
 * statistics go through Tell, which drops the reply, so a failure there goes unnoticed. Fetching
 * settings is left to the functions in ServerSettings; GetStoreVersion and AdPromotion look at
 * their replies and store a flag.
 */
#include "settings/services/assist_service.h"

#include "account/login_supplies.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/deployment.h"
#include "engine/io/preferences.h"
#include "engine/system/device.h"
#include "net/api.h"

Task<> Assist::GetSetting(Action done) {
    co_await ServerSettings::get(course);
    if (done) done();
}

Task<> Assist::GetIsChinaClient() { return ServerSettings::getIsChinaClient(course); }

Task<bool> Assist::GetStoreVersion() {
    // The apps' ids in the shop.
    constexpr const char* kApps[] = {"1", "2", "3", "4", "5"};
    // kApps is indexed by the course's type, so its order has to follow AppType.
    auto address = WithQuery(Deployment("page.lookup"), {{"id", kApps[int(course.type)]}, {"country", "cn"}});
    std::string version;
    co_await Make<ApiClient>(ApiProfileOf(course))->CallThird(address, [&](bool ok, const std::string& text) {
        // A failed request is parsed as an empty text, which yields no page and leaves `version`
        // empty.
        auto page = Json::Parse(ok ? text : "");
        if (page && (*page)["results"].Count() > 0) version = JsonDataConverter::GetString((*page)["results"][0], "version");
    });
    // Compares for equality, not order: a shop version that is older or newer than this one gives
    // false, and the stored flag stays as it is.
    bool isNewest = version == Device::Get().appVersion;
    if (isNewest) Preferences::SetInt(course.Key(UserDefaultKey::Auditing), 0);
    co_return isNewest;
}

// ---------- Statistics: sent without waiting for an answer

Task<> Assist::Tell(std::string path, HttpFields query) { (void)co_await Api(course).Get(path, query); }

Task<> Assist::AccessList(int categoryId) { return Tell("v1/stats/access", {{"category_id", std::to_string(categoryId)}}); }

Task<> Assist::StatActiveUser() { return Tell("v1/stats/active-user", {{"user_id", course.Session().UserId()}}); }

Task<> AssistServiceSpell::AdPromotion() {
    auto reply = co_await Api(course).Get("v1/ad-promotion/active", {{"idfa", ApplicationUtil::GetDeviceUniqueIdentifier()}});
    // Stored only after a successful report, so a failed one doesn't count as done.
    if (reply.ok) Preferences::SetInt(UserDefaultKey::CompleteAdPromotion, 1);
}
Task<> AssistServiceSpell::HomeWebAdStats() { return Tell("v1/stats/click", {{"type", "xuetang"}, {"user_id", course.Session().UserId()}}); }
Task<> AssistServiceSpell::AppListClickStats(int appId) {
    return Tell(AppConstSpell::ApiEnglishHost + "v1/stats/app-click", {{"source", "pinyin"}, {"app_id", std::to_string(appId)}});
}
Task<> AssistServiceSpell::ModuleClick(std::string mainModule) {
    auto user = course.Session().UserId();
    // A click under the user id "0" is not sent.
    if (user != "0") co_await Tell("v1/stats/module-click", {{"main_module", mainModule}, {"user_id", user}});
}
