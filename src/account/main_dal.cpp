/*
 * Asks the literacy servers and the app centre for data and turns their JSON replies into records.
 * A call awaits a GET request, then has the reply parsed into a result whose code tells callers
 * whether the data can be used. The records' JsonMap methods copy the server's fields into
 * members. Account ids are read when a request is built: from the literacy session for literacy
 * calls, from the running edition's account for the bootstrap calls.
 */
#include "account/main_dal.h"

#include "account/membership.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/system/device.h"

SC_RECORD(ListItemInfo, LevelId)
SC_CLASS(LevelListInfo, ListItemInfo, categoryId, name, image, scene_status, wordId, LevelType)
SC_CLASS(SceneCategoryInfo, ListItemInfo, categoryId, name, image, audio)

// Does nothing, but the map's scenes contain it.
class MainRequesst : public Component {};
SC_CLASS(MainRequesst, Component)

void LevelListInfo::JsonMap(const Json& reply) {
    // The inherited LevelId holds the server's scene_id, so a level and a scene share one number
    // here.
    LevelId = JsonDataConverter::GetInt(reply, "scene_id");
    categoryId = JsonDataConverter::GetInt(reply, "category_id");
    name = JsonDataConverter::GetString(reply, "name");
    image = JsonDataConverter::GetString(reply, "image");
    scene_status = JsonDataConverter::GetString(reply, "scene_status");
    wordId = JsonDataConverter::GetString(reply, "word_id");
    // Just the text "test" makes an exam; another value, such as "study", falls to Study. The
    // leading :: is needed because the member LevelType hides the enum of that name inside the
    // struct.
    LevelType = JsonDataConverter::GetString(reply, "type") == "test" ? ::LevelType::Exam : ::LevelType::Study;
}
void SceneCategoryInfo::JsonMap(const Json& reply) {
    categoryId = JsonDataConverter::GetString(reply, "category_id");
    name = JsonDataConverter::GetString(reply, "name");
    image = JsonDataConverter::GetString(reply, "image");
    audio = JsonDataConverter::GetString(reply, "audio");
}

// ---------- The literacy servers

namespace {

const Course& Literacy() { return CourseOf(AppType::Chinese); }

// Takes the path by value, so the coroutine's own copy lives across the await.
template <class T> Task<ApiModelListInfo<T>> GetList(std::string path) {
    auto reply = co_await Api(Literacy()).Get(path);
    co_return reply.template List<T>();
}

}  // namespace

Task<ApiModelListInfo<LevelListInfo>> MainDal::GetLevelList() { return GetList<LevelListInfo>("v1/scene-new/list"); }
Task<ApiModelListInfo<SceneCategoryInfo>> MainDal::GetSceneCategory() {
    return GetList<SceneCategoryInfo>("v1/scene-new/category");
}
Task<ApiModelListInfo<ThemeResInfo>> MainDal::GetCategoryPackage() {
    return GetList<ThemeResInfo>("v1/scene-new/category-package");
}

Task<ApiModelInfo<Announcement>> MainDal::GetAnnouncement() {
    auto reply = co_await Api(Literacy()).Get("v1/announcement/get", {{"user_id", Literacy().Session().UserId()}});
    co_return JsonDataHelper::GetSingleValue<Announcement>(reply.ok, reply.text, [](auto& result, const Json& data) {
        result.Data = {JsonDataConverter::GetString(data, "content"), JsonDataConverter::GetInt(data, "count")};
    });
}

Task<ApiResultInfo> MainDal::SaveAnnouncementCount(int read_count) {
    auto reply = co_await Api(Literacy()).Get("v1/announcement/read", {{"user_id", Literacy().Session().UserId()},
                                                                       {"read_count", std::to_string(read_count)}});
    // The int is a filler type: the parser sets no data, and callers get a plain result.
    co_return JsonDataHelper::GetSingleValue<int>(reply.ok, reply.text, [](auto&, const Json&) {});
}

// ---------- The app centre

namespace {

Task<ApiIntValueInfo> AskBootstrap(std::string path) {
    auto reply = co_await Api::Centre().Get(
        path, {{"user_id", CommonMembership::Instance().UserId()}, {"app", HomeCourse().fromApp}});
    co_return JsonDataHelper::GetIntValue(reply.ok, reply.text);
}

}  // namespace

Task<ApiIntValueInfo> MainBootstrapDal::CheckBootstrap() { return AskBootstrap("/v1/first-bootstrap/check"); }
Task<ApiIntValueInfo> MainBootstrapDal::AddBootstrap() { return AskBootstrap("/v1/first-bootstrap/add"); }

Task<std::optional<std::string>> CommonAssistDal::TamselGetDp(std::string code) {
    auto reply = co_await Api::Centre().Get("/v1/tamsel/get-deeplink",
                                            {{"id", code}, {"senderPackageName", Device::Get().packageName}});
    auto link = JsonDataHelper::GetStringValue(reply.ok, reply.text);
    // On failure the address stored by an earlier call stays in the preferences, though this call
    // returns none.
    if (link.Code != 0) co_return std::nullopt;
    Preferences::SetText(UserDefaultKey::TamDeeplink, link.Data);
    co_return link.Data;
}
