/*
 * Turns opened modules, lesson steps and finished levels into GET requests that run in the
 * background with their results ignored. Calls by module end in one shared `ReportModule`, which
 * drops them if the user id is "0"; they differ in their table of names and in the course whose
 * server and user they take. Calls by level go to the Chinese course through `ReportLevel`. A
 * static object also links `UsageStatistics` to these reports at program start.
 */
#include "progress/stats/stats_service.h"

#include "account/login_step.h"
#include "engine/system/device.h"
#include "net/api.h"

namespace {

constexpr std::pair<StatsService::ModuleType, const char*> kModules[] = {
    {StatsService::ModuleType::Main, "main"},       {StatsService::ModuleType::Game, "game"},
    {StatsService::ModuleType::Setting, "setting"}, {StatsService::ModuleType::Fish, "fish"},
    {StatsService::ModuleType::Spell, "spell"},     {StatsService::ModuleType::EnglishBook, "book"},
    {StatsService::ModuleType::AppList, "appFamily"}, {StatsService::ModuleType::Exam, "test"},
    {StatsService::ModuleType::Dictionary, "word"}, {StatsService::ModuleType::Radical, "radical"},
    {StatsService::ModuleType::Poem, "poem"},
};
constexpr std::pair<EnglishStatsService::ModuleType, const char*> kEnglishModules[] = {
    {EnglishStatsService::ModuleType::Main, "main"},   {EnglishStatsService::ModuleType::Game, "game"},
    {EnglishStatsService::ModuleType::Book, "book"},   {EnglishStatsService::ModuleType::Song, "song"},
    {EnglishStatsService::ModuleType::Spell, "spell"}, {EnglishStatsService::ModuleType::WordCard, "draw"},
    {EnglishStatsService::ModuleType::Fish, "fish"},   {EnglishStatsService::ModuleType::Assessment, "test"},
    {EnglishStatsService::ModuleType::AppList, "appFamily"}, {EnglishStatsService::ModuleType::Setting, "setting"},
};
// Indexed by the value of `SubModuleType` without a check, so the order must stay that of the
// enum: `BookRead` is 1 and gives "read".
constexpr const char* kSubModules[] = {"", "read", "follow_read"};
constexpr const char* kLessons[] = {"", "know", "learn", "practise", "write", "test"};

void Tell(const Course& course, const std::string& path, const HttpFields& query) { RunInBackground(Ignore(Api(course).Get(path, query))); }

void ReportLevel(const char* path, int levelId, const char* type) {
    auto& literacy = CourseOf(AppType::Chinese);
    HttpFields query{{"user_id", literacy.Session().UserId()}, {"scene_id", std::to_string(levelId)}};
    // A null `type` leaves the field out, while an empty one is sent as an empty field.
    if (type) query.emplace_back("type", type);
    query.emplace_back("ver", Device::Get().appVersion);
    Tell(literacy, path, query);
}

}  // namespace

StatsService& StatsService::Instance() {
    static StatsService instance;
    return instance;
}

namespace {

template <class Type> const char* NameOf(std::span<const std::pair<Type, const char*>> modules, Type module) {
    auto found = std::ranges::find(modules, module, &std::pair<Type, const char*>::first);
    // A module without an entry gets an empty name; its report is still sent.
    return found == modules.end() ? "" : found->second;
}

void ReportModule(const Course& course, const std::string& name, int levelId, const char* subModule) {
    if (course.Session().UserId() == "0") return;
    Tell(course, "v1/stats/module-click", {{"main_module", name}, {"sn", std::to_string(levelId)}, {"sub_module", subModule},
                                           {"user_id", course.Session().UserId()}});
}
void ReportModule(const std::string& name, int levelId, StatsService::SubModuleType subModule) {
    auto& course = CurrentCourse();
    if (course.type == AppType::Spell || course.type == AppType::Knowledge) return;
    // On this path just the Math course reports its sub-module; for other courses the field is
    // sent empty.
    ReportModule(course, name, levelId, course.type == AppType::Math ? kSubModules[int(subModule)] : "");
}
struct Installation {
    Installation() {
        // Modules opened this way count for the course that is open at that moment, with level 0
        // and no sub-module.
        UsageStatistics::moduleOpened = [](auto& module) { ReportModule(module, 0, StatsService::SubModuleType::None); };
    }
} installation;

}  // namespace

void StatsService::ModuleClick(ModuleType module, int levelId, SubModuleType subModule) {
    ReportModule(NameOf<ModuleType>(kModules, module), levelId, subModule);
}
void StatsService::ModuleProgress(int levelId, LessonType lessonType) { ReportLevel("v1/stats/module-progress", levelId, kLessons[int(lessonType)]); }
void StatsService::ModuleSkin(int levelId, LessonType lessonType) {
    // A skipped exam is sent with an empty type, whereas `ModuleProgress` takes its name from the
    // table.
    ReportLevel("v1/stats/module-skip", levelId, lessonType == LessonType::Exam ? "" : kLessons[int(lessonType)]);
}
void StatsService::LevelProgress(int levelId) { ReportLevel("v1/stats/scene-progress", levelId, nullptr); }

EnglishStatsService& EnglishStatsService::GetInstance() {
    static EnglishStatsService instance;
    return instance;
}
void EnglishStatsService::ModuleClick(ModuleType module, int levelId, SubModuleType subModule) {
    ReportModule(CourseOf(AppType::English), NameOf<ModuleType>(kEnglishModules, module), levelId, kSubModules[int(subModule)]);
}

void StatsServicePinYin::ModuleClick(ModuleTypeSpell module, int levelId, SubModuleTypeSpell subModule) {
    // `ModuleTypeSpell` is the English enum, so the English table fits here too. The course is
    // given outright: the overload for the open course returns at once for Pinyin.
    ReportModule(CourseOf(AppType::Spell), NameOf<ModuleTypeSpell>(kEnglishModules, module), levelId, kSubModules[int(subModule)]);
}
SC_STATIC(StatsServicePinYin, ModuleClick)
