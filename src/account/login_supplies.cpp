#include "account/login_supplies.h"

#include "account/login_step.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/preference_keys.h"
#include "net/api.h"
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
constexpr Kept kPinyinSettings[] = {
    {"guide_url", UserDefaultKeySpell::ParentGuideUrl},
    {"ad_image", SpellPreferenceNames::UserDefault_MainSceneAdImage},
    {"ad_link", SpellPreferenceNames::UserDefault_MainSceneAdLink},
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
    if (course.type != AppType::Spell) co_return;
    Preferences::SetInt(SpellPreferenceNames::UserDefault_MainSceneAdEnable, JsonDataConverter::GetInt(*data, "ad_enable"));
    for (auto& [member, key] : kPinyinSettings) Preferences::SetText(key, JsonDataConverter::GetString(*data, member));
}

Task<> GetCommonSettings() {
    auto data = ReadData(co_await Api::Centre().Get("/v1/server/setting"));
    if (!data) co_return;
    for (auto& [member, key] : kCommonSettings) Preferences::SetText(key, JsonDataConverter::GetString(*data, member));
}

}  // namespace

std::function<Task<>(const Course&)> ServerSettings::get = &GetSettings;
std::function<Task<>()> ServerSettings::getCommon = &GetCommonSettings;
