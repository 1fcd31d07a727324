/*
 * Records failed calls, sends them to a hosted table and keeps those that fail in a file.
 * BmobLoggerReport filters and blanks a call, then BmobLogger posts it; the reply decides whether
 * the record is added to the file or removed from it. SupplementReportAsync puts the stored
 * records through the same BmobLogger, so both paths end alike. Changes to the file go through
 * ChangeList.
 */
#include "net/error_log.h"

#include <fmt/chrono.h>

#include "base/application_util.h"
#include "base/deployment.h"
#include "base/file_util.h"
#include "base/json_data_converter.h"
#include "base/path_helper.h"
#include "base/preference_keys.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/system/device.h"
#include "net/privacy.h"
#include "net/table_service.h"

SC_RECORD(BmobLoggerBean, userId, urlApi, responseEror, requestTime, requestBody, requestHeater)

namespace {

constexpr char kUnknownHost[] = "Cannot resolve destination host";

// An HTTP status takes precedence over the error text. The replacement brings the wording for an
// unknown host to the one that IsWorthARecord searches for; changing only one of them would let
// those errors through.
std::string TransportError(const HttpRequest& request) {
    if (request.IsHttpError()) return "HTTP " + std::to_string(request.Status());
    return Replace(request.Error(), "Could not resolve host", kUnknownHost);
}

// Skips mistakes made by users rather than servers, and a host that can't be reached from everywhere.
bool IsWorthARecord(const std::string& error, const std::string& serviceName) {
    // The error searched here may be a transport message or the text of a server's refusal, so one
    // match anywhere in it drops the record.
    for (auto* text : {"手机号码格式", "验证码", "发送太频繁", "Unknown", "记录已存在"})
        if (error.find(text) != error.npos) return false;
    return serviceName != "KnowledgeNetworkService" || error.find(kUnknownHost) == error.npos;
}

// Adds the eight hours and then formats as UTC, so the device's time zone has no influence: 20:30
// UTC gives 04:30 of the next day.
std::string BeijingTime() {
    constexpr int kEightHours = 8 * 3600;
    return fmt::format("{:%Y-%m-%d %H:%M:%S}", fmt::gmtime(std::time_t(Time::Wall()) + kEightHours));
}

std::string HeaderSummary(const HttpRequest& request, const std::string& time, const std::string& serviceName) {
    static constexpr std::pair<const char*, const char*> kHeaders[] = {
        {"ts", "ts"},
        {"app-sign", "app-sign"},
        {"platform", "platform"},
        {"clientType", "client-type"},
        {"channelId", "channel-id"},
        {"clientType", "client-type"},  // twice, as readers of the table expect
        {"device", "device"},
        {"encrypt", "encrypt"},
        {"packageName", "package-name"},
        {"fromApp", "from-app"},
    };
    std::string line = "time=" + time;
    for (auto& [label, header] : kHeaders) line += std::string(" | ") + label + "=" + request.Header(header);
    // The item is found by the enum's value as an index, so AppType's values must run from 0 in
    // the order of kEnumItems.
    return line + " | MyfromApp=" + ApplicationUtil::GetFromAppForPackage() + " | version=" + Device::Get().appVersion +
           " | serviceName=" + serviceName +
           " | appType=" + std::string(engine::kEnumItems<AppType>[size_t(currentAppType)].name);
}

std::string ReadableBody(const HttpRequest& request, const std::optional<std::string>& body) {
    // No body at all means a get request; an empty posted form is a different case and goes on
    // below.
    if (!body) return "get请求无body参数";
    bool hasFiles = request.Header("Content-Type").starts_with("multipart/");  // photos and recordings stay on the device
    return hasFiles ? std::to_string(body->size()) + " bytes" : BlankedForm(*body);
}

std::vector<BmobLoggerBean> ReadList(const std::string& path) {
    std::vector<BmobLoggerBean> list;
    FileUtil::LoadWith(
        path, [&](const std::string& text) { return bool(ReadJson(text, &list, ValueTypeOf<decltype(list)>())); });
    return list;
}

}  // namespace

BmobLoggerManager& BmobLoggerManager::Instance() {
    static auto manager = Make<BmobLoggerManager>();
    return *manager;
}

BmobLoggerManager::BmobLoggerManager() {
    // The path is built once, in the constructor. An id that isn't a plain file name is left out,
    // which gives "BmobLogger_.txt".
    PathHelper::InitPath();
    auto user = AccountCourse().Session().UserId();
    configPath = PathHelper::GetConfigPath() + "BmobLogger_" + (IsPlainFileName(user) ? user : "") + ".txt";
}

// ---------- Reports

bool BmobLoggerManager::IsOn() {
    auto domain = Deployment("domain");
    // An empty domain setting must count as off, since it could otherwise equal an empty stored
    // text.
    return !domain.empty() && Preferences::GetText(UserDefaultKey::DoMainApi) == domain;
}

void BmobLoggerManager::BmobLoggerReport(const std::string& urlApi, const HttpRequest& request,
                                         const std::optional<std::string>& responseBody,
                                         const std::string& responseError, const std::string& serviceName) {
    if (!IsOn()) return;
    auto error = TransportError(request);
    // The server's reply only matters if the transport itself reported nothing.
    if (error.empty()) error = responseError;
    if (!IsWorthARecord(error, serviceName)) return;
    auto time = BeijingTime();
    // The address, the error and the form are blanked here, before the record reaches the network
    // or the file.
    BmobLoggerBean record{.userId = AccountCourse().Session().UserId(),
                          .urlApi = Blanked(urlApi),
                          .responseEror = Blanked(error),
                          .requestTime = time,
                          .requestBody = ReadableBody(request, responseBody),
                          .requestHeater = HeaderSummary(request, time, serviceName)};
    Log("responseHeater === " + record.requestHeater);
    StartTask(*this, BmobLogger(ToJson(record), record));
}

// Both parameters are copies because the task outlives the call that started it. `json` is what
// gets posted, while `record` is what the file is searched for.
Task<> BmobLoggerManager::BmobLogger(std::string json, BmobLoggerBean record) {
    std::string reply;
    co_await Make<BmobNetworkService>()->IRequestByJsonBodyPost(
        Deployment("host.errorlog"), "/1/classes/TableName", json,
        [&](bool ok, const std::string& text) { reply = ok ? text : ""; });
    // Only a reply with createdAt counts as stored. A failed call leaves `reply` empty, parsing
    // then yields the empty fallback, and the record goes to the file.
    auto createdAt = JsonDataConverter::GetString(Json::Parse(reply).ValueOr({}), "createdAt");
    Log("BmobLogger createdAt: " + createdAt);
    if (createdAt.empty()) AddList(record);
    else StartTask(*this, RemoveList(record));
}

Task<> BmobLoggerManager::SupplementReportAsync() {
    auto waiting = GetList();
    if (waiting.empty()) Log("=== 无本地log ===");
    for (auto& record : waiting) {
        // Spaces out the requests: 50 records take at least a second to start. They aren't
        // awaited, so several can be under way together.
        co_await RealSeconds(0.02);
        Log("SupplementReportAsync");
        StartTask(*this, BmobLogger(ToJson(record), record));
    }
}

// ---------- Records that couldn't be sent yet

std::vector<BmobLoggerBean> BmobLoggerManager::GetList() const { return ReadList(configPath); }

void BmobLoggerManager::AddList(const BmobLoggerBean& record) {
    ChangeList([record](auto& list) {
        // A stored record that fails again isn't added twice. The comparison includes requestTime,
        // so the same error at another second is a separate record.
        bool isNew = std::find(list.begin(), list.end(), record) == list.end();
        if (isNew) list.push_back(record);
        return isNew;
    });
}

Task<> BmobLoggerManager::RemoveList(BmobLoggerBean record) {
    co_await RealSeconds(2);
    ChangeList([record](auto& list) {
        auto found = std::find(list.begin(), list.end(), record);
        // Records sent at the first attempt usually aren't in the file; returning false then
        // avoids rewriting it.
        if (found == list.end()) return false;
        list.erase(found);
        return true;
    });
}

// Runs in the background, because without a network many records arrive at once.
void BmobLoggerManager::ChangeList(std::function<bool(std::vector<BmobLoggerBean>&)> change) {
    // The job reads the file afresh, so `change` works on what is stored at that moment. It runs
    // after the caller has returned and must own what it uses, which is why the path and the
    // record are captured by value.
    file.Run([path = configPath, change = std::move(change)] {
        auto list = ReadList(path);
        if (change(list)) (void)FileUtil::WriteToFile(ToJson(list), path);  // logs its own errors
    });
}
