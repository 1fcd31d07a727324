#include "base/deployment.h"
#include "engine/system/device.h"
#include "standin/endpoint.h"
#include "standin/store.h"
#include "standin/tables.h"

// What every course requests besides its lessons: settings, versions, statistics, announcements, pages.
namespace standin {
namespace {

Json SettingsOf(const std::string& host, const Call& call) {
    auto settings = ReadRecord("settings/" + host);
    settings["server_time"] = call.now;
    return settings;
}
Json Settings(Call& call) { return SettingsOf(call.host, call); }

Json CentreSettings(Call& call) {
    auto settings = SettingsOf("centre", call);
    settings["bootstrap_video"] = nullptr;  // each course has its own, built into the app
    return settings;
}

// The service that collects failed calls. It has its own headers and format.
Json FailedCall(Call& call) {
    bool isKnown = call.request.get_header_value("X-Bmob-Application-Id") == Deployment("errorlog.id") &&
                   call.request.get_header_value("X-Bmob-REST-API-Key") == Deployment("errorlog.key");
    if (!isKnown) {
        call.response.status = 401;
        return {};
    }
    call.Send(Json{{"createdAt", std::to_string(call.now)}, {"objectId", std::to_string(call.now)}}.dump(), "application/json");
    return {};
}

// The page of an app store, on which this version is always the newest.
Json StorePage(Call& call) {
    call.Send(Json{{"resultCount", 1}, {"results", {{{"version", Device::Get().appVersion}}}}}.dump(), "application/json");
    return {};
}

Json NoneYet(Call&) { return Json::array(); }

Json Now(Call& call) { return call.now; }
Json Yes(Call&) { return 1; }
Json Counted(Call&) { return "success"; }  // there is no use for the statistics of one family
Json Nothing(Call&) { return nullptr; }

Json Announcement(Call& call) {
    auto announcement = ReadRecord("announcement");
    announcement["count"] = call.store.KeptNumber(call.account, "announcement", "count");
    return announcement;
}

Json AnnouncementSeen(Call& call) {
    call.store.Keep(call.NeedAccount(), "announcement", "count", std::to_string(call.Number("read_count")));
    return "success";
}

// How often the account has seen an app's first guide. The app centre has no sessions, so the request names the account.
Json GuidesSeen(Call& call) { return call.store.KeptNumber(call.Number("user_id"), "guide", call.Need("app")); }
Json GuideSeen(Call& call) {
    int64_t seen = GuidesSeen(call).get<int64_t>() + 1;
    call.store.Keep(call.Number("user_id"), "guide", call["app"], std::to_string(seen));
    return seen;
}

// Agreements and notices for parents. They are the same for all courses, although each requests them from its own folder.
Json Page(Call& call) {
    auto file = call.rest.substr(call.rest.rfind('/') + 1);
    if (file.find('.') == file.npos) file += ".htm";
    bool isStyle = file.ends_with(".css");
    call.SendFile(ContentFolder() + "pages", file, isStyle ? "text/css" : "text/html; charset=utf-8");
    return {};
}

Json AppPage(Call& call) {
    call.rest = "app";
    return Page(call);
}

const Endpoint kEndpoints[] = {
    {"GET", "chinese english math knowledge", "v1/server/setting", Settings, Reply::Plain, Check::Untimed},
    {"GET", "centre", "v1/server/setting", CentreSettings, Reply::Plain, Check::Untimed},
    {"GET", "packs", "url.json", CentreSettings, Reply::Plain, Check::None},  // for devices that can't reach the app centre
    {"GET", "pinyin", "v1/service/setting", Settings, Reply::Plain, Check::Untimed},
    {"GET", "pinyin", "v1/service/timestamp", Now, Reply::Plain, Check::Untimed},
    {"GET", "courses", "v1/server/china-client", Yes},
    {"GET", "pinyin", "v1/service/china-client", Yes},
    {"GET", "courses", "v1/app-update/last", Nothing},
    {"GET", "pinyin", "v1/app-update", Nothing},
    {"POST", "courses", "v1/app-exception/create", Counted},
    {"GET", "courses", "v1/stats/", Counted},
    {"GET", "courses", "thirdParty/", Counted},
    {"GET", "pinyin", "v1/ad-promotion/active", Counted},
    {"GET", "chinese", "v1/announcement/get", Announcement},
    {"GET", "chinese", "v1/announcement/read", AnnouncementSeen},
    {"GET", "centre", "v1/first-bootstrap/check", GuidesSeen},
    {"GET", "centre", "v1/first-bootstrap/add", GuideSeen},
    {"GET", "centre", "v1/tamsel/get-deeplink", [](Call&) -> Json { return ""; }},
    {"GET", "pinyin", "v1/nursery/search", NoneYet},
    {"POST", "errorlog", "1/classes/TableName", FailedCall, Reply::Own, Check::None},
    {"GET", "www", "h5/", Page, Reply::Own, Check::None},
    {"GET", "www", "resources/html/", Page, Reply::Own, Check::None},
    {"GET", "www", "app/", AppPage, Reply::Own, Check::None},
    {"GET", "www", "store/lookup", StorePage, Reply::Own, Check::None},
};

const EndpointTable table{kEndpoints};

}  // namespace

}  // namespace standin
