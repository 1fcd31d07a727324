#include "account/login_supplies.h"

#include "account/login_step.h"
#include "account/membership.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/file_util.h"
#include "base/path_helper.h"
#include "base/preference_keys.h"
#include "content/cache_times.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"

// ---------- Progress

namespace {

CourseProgress* services[5] = {};

struct LeastProgress : CourseProgress {
    explicit LeastProgress(AppType type) { course = type; }
};

}  // namespace

Task<Result<>> CourseProgress::Merge() {
    auto& asked = CourseOf(course);
    auto* path = course == AppType::Chinese ? "v1/progress/user-progress-new" : "v1/progress/user-progress";
    auto reply = co_await Api(asked).Get(path, {{"user_id", asked.Session().UserId()}});
    if (auto read = JsonDataHelper::GetSingleValue<int>(reply.ok, reply.text, [](auto&, const Json&) {}); read.Code != 0)
        co_return Failure{read.ErrMsg, path};
    co_return Result<>();
}

CourseProgress& CourseProgress::Of(AppType type) {
    static LeastProgress least[] = {LeastProgress(AppType::Chinese), LeastProgress(AppType::Spell), LeastProgress(AppType::English),
                                    LeastProgress(AppType::Math), LeastProgress(AppType::Knowledge)};
    auto* service = services[int(type)];
    return service ? *service : least[int(type)];
}
void CourseProgress::Set(AppType type, CourseProgress* service) { services[int(type)] = service; }

// ---------- Lists

namespace {

// One object of a list, as the server wrote it.
struct ListItem {
    Json item;
    void JsonMap(const Json& object) { item = object; }
};

// Until its room reads a list, it is kept as it came.
struct KeptList {
    Stamp stamp;
    const char* path;
    const char* file;

    std::string Place() const { return PathHelper::GetConfigPath() + file; }
    bool IsHere() const { return FileExists(Place()); }
    bool Keep(const std::vector<ListItem>& list) const {
        if (list.empty()) return bool(DeleteTree(Place()));  // as if there had never been one
        std::vector<std::string> items;
        for (auto& one : list) items.push_back(WriteJson(one.item.Get()));
        return bool(FileUtil::WriteToFile("[" + Join(items, ",") + "]", Place()));
    }
    Task<Result<>> Refresh(bool always) const {
        auto user = CourseOf(AppType::Chinese).Session().UserId();
        auto address = WithQuery(path, {{"user_id", user}});
        return CacheTimeService::Of(AppType::Chinese)
            .Refresh<ListItem>(stamp, address, !always && IsHere(), [this](auto& list) { return Keep(list); });
    }
};
const KeptList kCategories{Stamp::SceneCategory, "v1/scene-new/category", "LoginCategories.txt"},
    kLevels{Stamp::Scene, "v1/scene-new/list", "LoginLevels.txt"}, kExams{Stamp::Exam, "v1/test/list", "LoginExams.txt"},
    kCharacters{Stamp::NewChinese, "v1/word-new/all", "LoginCharacters.txt"};

HubList Serve(const KeptList& list) {
    return {[&list] { return list.IsHere(); }, [&list](bool always) { return list.Refresh(always); },
            [&list] { (void)DeleteTree(list.Place()); }};
}

Task<Result<>> UpdateCharacters() {
    auto done = co_await kCharacters.Refresh(false);
    if (done || kCharacters.IsHere()) co_return Result<>();
    auto& cause = done.Error().message;
    co_return Failure{cause.empty() ? "获取汉字数据失败" : "获取汉字数据失败，错误：" + cause};
}

// Asks for something of the child's that nobody keeps yet.
Action Ask(const char* path) {
    return [path] {
        auto& literacy = CourseOf(AppType::Chinese);
        RunInBackground(Ignore(Api(literacy).Get(path, {{"user_id", literacy.Session().UserId()}})));
    };
}

}  // namespace

HubList HubLists::sceneCategories = Serve(kCategories), HubLists::levels = Serve(kLevels), HubLists::exams = Serve(kExams);

std::function<Task<Result<>>()> CharacterKnowledge::updateCharacters = &UpdateCharacters;
Action CharacterKnowledge::updateStatus = Ask("v1/progress/word-new");
Action CharacterKnowledge::fetchSkipped = Ask("v1/skip-word/list");
Action CharacterKnowledge::forgetSkipped = [] {};
Action CharacterKnowledge::fetchMedals = Ask("v1/medal-status/list");
Action CharacterKnowledge::forgetMedals = [] {};

// ---------- Settings

namespace {

using Kept = std::pair<const char*, const char*>;  // member of the reply, preference
constexpr Kept kCourseSettings[] = {
    {"share_url", UserDefaultKey::ShareAppUrl},     {"share_title", UserDefaultKey::ShareAppTitle},
    {"share_image", UserDefaultKey::ShareAppImage}, {"share_description", UserDefaultKey::ShareAppDescription},
    {"publicity_video", UserDefaultKey::OpenVideo},
    {"yulo_success_sec", UserDefaultKey::YuloSuccessSec},       {"yulo_register_sec", UserDefaultKey::YuloRegisterSec},
    {"pexa_success_sec", UserDefaultKey::PexaSuccessSec},       {"pexa_register_sec", UserDefaultKey::PexaRegisterSec},
    {"kestrin_success_sec", UserDefaultKey::KestrinSuccessSec}, {"kestrin_register_sec", UserDefaultKey::KestrinRegisterSec},
    {"tamsel_success_sec", UserDefaultKey::TamselSuccessSec},   {"tamsel_register_sec", UserDefaultKey::TamselRegisterSec},
    {"ferrow_success_sec", UserDefaultKey::FerrowSuccessSec},   {"ferrow_register_sec", UserDefaultKey::FerrowRegisterSec},
};
constexpr Kept kCommonSettings[] = {
    {"service_url", UserDefaultKey::serviceUrl},
    {"activity_h5_url", UserDefaultKey::activityUrl},
    {"activity_h5_url_v2025", UserDefaultKey::ActivityH5UrlV2025},
};

std::optional<Json> ReadData(const ApiReply& reply) {
    std::optional<Json> found;
    JsonDataHelper::GetSingleValue<int>(reply.ok, reply.text, [&](auto&, const Json& data) {
        if (data.IsObject()) found = data;
    });
    return found;
}

Task<> GetSettings(const Course& course) {
    auto data = ReadData(co_await Api(course).Get(course.type == AppType::Spell ? "v1/service/setting" : "v1/server/setting"));
    if (!data) co_return;
    if (auto serverTime = JsonDataConverter::GetInt64(*data, "server_time"); serverTime >= 1)
        Preferences::SetInt(course.Key(UserDefaultKey::TimeSpan),
                            int(DataConverter::TimeToTimeStamp() - serverTime - Time::DaylightDelta()));
    for (auto& [member, key] : kCourseSettings) Preferences::SetText(course.Key(key), JsonDataConverter::GetString(*data, member));
}

Task<> GetCommonSettings() {
    auto data = ReadData(co_await Api::Centre().Get("/v1/server/setting"));
    if (!data) co_return;
    for (auto& [member, key] : kCommonSettings) Preferences::SetText(key, JsonDataConverter::GetString(*data, member));
}

}  // namespace

std::function<Task<>(const Course&)> ServerSettings::get = &GetSettings;
std::function<Task<>()> ServerSettings::getCommon = &GetCommonSettings;
