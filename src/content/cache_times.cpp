/*
 * Keeps two numbers for a course's lists: when the server last changed them and which change this
 * device has seen. The tables say which stamps a course has and what they are called in the file
 * and in the reply. The constructor lays out the entries from them and fills in what the file
 * holds. RequestCacheTime then renews the server's times and SetLocal the device's, and both write
 * the whole file again.
 */
#include "content/cache_times.h"

#include "base/path_helper.h"
#include "engine/core/world.h"

namespace {

struct StampRow {
    AppType course;
    Stamp stamp;
    const char* name;        // "Res": the file has "ResTime" and "LocalResTime"
    const char* key;         // in the server's reply
    bool localIsLast = false;  // the file has the local time at its end
    const char* local = "";  // name of the local time when it is shared with another stamp; "-" for none
};
constexpr auto C = AppType::Chinese, E = AppType::English, M = AppType::Math, S = AppType::Spell;
// The order of a course's rows decides the order of entries in its file, and RowOf takes the first
// row that matches.
constexpr StampRow kStamps[] = {
    {C, Stamp::Scene, "Scene", "scene_new"},
    {C, Stamp::Res, "Res", "res_package_new"},
    {C, Stamp::SceneCategory, "SceneCategory", "scene_category_new"},
    {C, Stamp::VideoCategory, "VideoCategory", "video_category"},
    {C, Stamp::SceneCategoryPackage, "SceneCategoryPackage", "scene_category_package_new"},
    {C, Stamp::Exam, "Exam", "test"},
    {C, Stamp::ExamRes, "ExamRes", "test_package"},
    {C, Stamp::SingleModule, "SingleModule", "module_package"},
    {C, Stamp::Chinese, "Chinese", "word"},
    {C, Stamp::NewChinese, "NewChinese", "word_new"},
    {C, Stamp::StrokeRedical, "StrokeRedical", "stroke_redical"},
    {C, Stamp::StrokeRedicalPackage, "StrokeRedicalPackage", "stroke_redical_package"},
    {C, Stamp::StrokeCategory, "StrokeCategory", "stroke_category"},
    {C, Stamp::StrokeCategoryPackage, "StrokeCategoryPackage", "stroke_category_package"},
    {C, Stamp::StrokeExample, "StrokeExample", "stroke_example"},
    {C, Stamp::GenericRes, "GenericRes", "pub_library_package"},
    {C, Stamp::HuiBen, "HuiBen", "huiben", true, "-"},
    {C, Stamp::HuiBenRes, "HuiBenRes", "huiben_package", true},
    {C, Stamp::HuiBenPadRes, "HuiBenPadRes", "huiben_pad_package", true, "HuiBenRes"},
    {E, Stamp::Scene, "Scene", "scene"},
    {E, Stamp::Res, "Res", "res_package"},
    {E, Stamp::PaintCategory, "PaintCategory", "draw_category"},
    {E, Stamp::PaintRes, "PaintRes", "draw_package"},
    {E, Stamp::PaintList, "PaintList", "draw"},
    {E, Stamp::BookRes, "BookRes", "book_package"},
    {E, Stamp::BookList, "BookList", "book"},
    {E, Stamp::SongList, "SongList", "children_song"},
    {E, Stamp::SongRes, "SongRes", "children_song_package"},
    {E, Stamp::NatureTalkRes, "NatureTalkRes", "spell_package"},
    {E, Stamp::AssessmentList, "AssessmentList", "test"},
    {E, Stamp::AssessmentRes, "AssessmentRes", "test_package"},
    {E, Stamp::SingleModule, "SingleModule", "module_package"},
    {M, Stamp::Scene, "Scene", "scene"},
    {M, Stamp::Res, "Res", "res_package"},
    {M, Stamp::SceneCategory, "SceneCategory", "scene_category"},
    {M, Stamp::Exam, "Exam", "test"},
    {M, Stamp::ExamRes, "ExamRes", "test_package"},
    {M, Stamp::SingleModule, "SingleModule", "module_package"},
    {S, Stamp::Scene, "Scene", "scene", true},
    {S, Stamp::Res, "Res", "res", true},
};

struct CourseRow {
    AppType course;
    const char* file;
    const char* path;  // where to ask for the times
};
constexpr CourseRow kCourses[] = {
    {C, "NewCacheTime.txt", "v1/server/last-updated-at"},
    {E, "EnglishCacheTime.txt", "v1/server/last-updated-at"},
    {M, "CacheTime.txt", "v1/server/last-updated-at"},
    {S, "CacheTime.txt", "v1/service/last-updated-at"},
};

const StampRow& RowOf(AppType course, Stamp stamp) {
    for (auto& row : kStamps)
        if (row.course == course && row.stamp == stamp) return row;
    throw std::logic_error("the course " + CourseOf(course).name + " has no stamp " + std::to_string(int(stamp)));
}
// A course without a row gets the first one, whereas an unknown stamp throws. Of goes by the
// course in the row found, so such a course shares the service of the Chinese one.
const CourseRow& RowOf(AppType course) {
    for (auto& row : kCourses)
        if (row.course == course) return row;
    return kCourses[0];
}

std::string ServerName(const StampRow& row) { return std::string(row.name) + "Time"; }
// Stamps can share a local time: HuiBenPadRes uses "LocalHuiBenResTime", so marking it as seen
// marks HuiBenRes too. With "-" the name is "Local-Time", which the constructor never adds. Get
// then returns 0, so HuiBen is never current and Refresh fetches it each time.
std::string LocalName(const StampRow& row) { return "Local" + std::string(*row.local ? row.local : row.name) + "Time"; }

// A std::map leaves its entries in place when others are added, so references from Of hold until
// the shutdown hook clears it.
std::map<AppType, CacheTimeService> services;
StepHook forgetServices(Phase::Shutdown, [] { services.clear(); });

}  // namespace

CacheTimeService& CacheTimeService::Of(AppType course) {
    auto own = RowOf(course).course;
    return services.try_emplace(own, own).first->second;
}

CacheTimeService::CacheTimeService(AppType course)
    : course(course), path(PathHelper::GetConfigPath(CourseOf(course)) + RowOf(course).file) {
    PathHelper::InitPath(CourseOf(course));
    // Until the first answer of the server, packs count as never seen.
    auto add = [&](const std::string& name, int64_t time) {
        // Skips a name that is there already, so a shared local time has a single entry.
        if (!Find(name)) times.emplace_back(name, time);
    };
    // The first pass adds the server times, each followed by its local one, and the second the
    // local times that belong at the end. For Spell this gives SceneTime, ResTime, LocalSceneTime,
    // LocalResTime.
    for (bool last : {false, true})
        for (auto& row : kStamps) {
            if (row.course != course) continue;
            if (!last) add(ServerName(row), 0);
            // Spell needs -1 as its start because IsCurrent accepts 0 there: 0 >= 0 would pass for
            // seen, while -1 >= 0 doesn't.
            if (row.localIsLast == last && *row.local != '-')
                add(LocalName(row), row.stamp == Stamp::Res || course == S ? -1 : 0);
        }
    FileUtil::LoadWith(path, [this](const std::string& text) {
        auto stored = FromJson<std::map<std::string, int64_t>>(text);
        if (!stored) return false;
        // Goes by the names in the tables: an entry missing from the file keeps its starting
        // value, and one that no row names is dropped at the next Save.
        for (auto& [name, time] : times)
            if (auto found = stored->find(name); found != stored->end()) time = found->second;
        return true;
    });
}

int64_t* CacheTimeService::Find(const std::string& name) {
    for (auto& [own, time] : times)
        if (own == name) return &time;
    return nullptr;
}
int64_t CacheTimeService::Get(const std::string& name) const {
    auto* time = const_cast<CacheTimeService*>(this)->Find(name);
    return time ? *time : 0;
}

int64_t CacheTimeService::Server(Stamp stamp) const { return Get(ServerName(RowOf(course, stamp))); }
int64_t CacheTimeService::Local(Stamp stamp) const { return Get(LocalName(RowOf(course, stamp))); }
bool CacheTimeService::IsCurrent(Stamp stamp) const {
    // Outside Spell a local time of 0 means never seen, even if the server's time is 0 too.
    return (Local(stamp) != 0 || course == S) && Local(stamp) >= Server(stamp);
}

// Refresh passes the server time it read before fetching. If that was 100 and the list changes at
// 120 meanwhile, 100 is stored, and the list counts as old once the server's times are asked for
// again.
void CacheTimeService::SetLocal(Stamp stamp, int64_t serverTime) {
    if (auto* time = Find(LocalName(RowOf(course, stamp)))) *time = serverTime;
    Save();
}

Task<bool> CacheTimeService::RequestCacheTime() {
    // Keeps the whole object, since the keys to read come from the table and not from fixed
    // fields.
    struct Reply {
        Json data;
        void JsonMap(const Json& object) { data = object; }
    };
    auto reply = (co_await Api(CourseOf(course)).Get(RowOf(course).path)).Model<Reply>();
    if (reply.Code != 0) co_return false;
    for (auto& row : kStamps)
        if (row.course == course) *Find(ServerName(row)) = JsonDataConverter::GetInt64(reply.Data.data, row.key);
    Save();
    co_return true;
}

void CacheTimeService::Save() const {
    auto file = std::make_shared<ValueMap>();
    for (auto& [name, time] : times) file->emplace_back(name, time);
    (void)FileUtil::WriteToFile(WriteJson(Value(file)), path);
}
