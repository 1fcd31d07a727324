/*
 * Reads the literacy course's tests from JSON, finds them by map level or thumbnail address, and
 * exchanges the child's word progress with the server. An object built at program start puts
 * functions into HubLists::exams and LiteracyLevel::describe, so other code reaches the list
 * through these hooks. The requests take the user id from the literacy course's session, whichever
 * course is open.
 */
#include "progress/exam_lists.h"

#include "account/login_supplies.h"
#include "base/url_hash.h"
#include "content/background_download.h"
#include "progress/level_lists.h"

SC_CLASS(ExamListInfo, ListItemInfo, Name, Thumb, SceneId, GenericId)

void ExamListInfo::JsonMap(const Json& reply) {
    // The test's own number goes into LevelId and the map level into SceneId, so a search by map
    // level can't use LevelId.
    LevelId = JsonDataConverter::GetInt(reply, "test_id");
    Name = JsonDataConverter::GetString(reply, "name");
    Thumb = JsonDataConverter::GetString(reply, "image");
    SceneId = JsonDataConverter::GetInt(reply, "scene_id");
    GenericId = JsonDataConverter::GetInt(reply, "library_id");
}

// Linear search in list order: the first test with this scene wins, and the result is null if
// there is none.
ExamListService::Item ExamListService::GetInfoBySceneId(int sceneId) {
    for (auto& test : GetList())
        if (test->SceneId == sceneId) return test;
    return nullptr;
}
// The name depends on the whole address, so a changed address leads to another file; the ending is
// .png whatever the address ends in.
std::string ExamListService::GetFileName(const std::string& url) const { return std::to_string(UrlHash(url)) + ".png"; }

Task<ApiModelInfo<ExamInfo>> ExamDal::GetExamProgress() {
    auto& literacy = CourseOf(AppType::Chinese);
    auto reply = co_await Api(literacy).Get("v1/user/get-word-progress", {{"user_id", literacy.Session().UserId()}});
    co_return reply.Model<ExamInfo>();
}
// Saving is a GET too: both numbers travel as decimal text in the query.
Task<ApiResultInfo> ExamDal::SetExamProgress(int progress, int word_progress_temp) {
    auto& literacy = CourseOf(AppType::Chinese);
    auto reply = co_await Api(literacy).Get("v1/user/save-word-progress", {{"user_id", literacy.Session().UserId()},
                                                                           {"word_progress", std::to_string(progress)},
                                                                           {"word_progress_temp", std::to_string(word_progress_temp)}});
    co_return JsonDataHelper::GetIntValue(reply.ok, reply.text);
}

// ---------- The hub doesn't open without these

namespace {

struct Installation {
    Installation() {
        HubLists::exams = {[] { return !ExamListService::getInstance().GetList().empty(); },
                           [](bool always) {
                               // Built at each refresh, so the path carries the user id that the
                               // session has at that moment.
                               auto path = WithQuery("v1/test/list", {{"user_id", CourseOf(AppType::Chinese).Session().UserId()}});
                               return ExamListService::getInstance().Refresh(Stamp::Exam, path, always);
                           },
                           [] { ExamListService::getInstance().DeleteConfig(); }};
        LiteracyLevel::describe = [](int levelId) {
            // Three outcomes: level 7 isn't a multiple of 6 and gets the default description;
            // level 12 is a test and gets its numbers if the list has a row with scene 12,
            // otherwise exists = false.
            if (!LevelListInfoService::IsExam(levelId)) return LiteracyLevel{};
            auto test = ExamListService::getInstance().GetInfoBySceneId(levelId);
            return test ? LiteracyLevel{true, test->LevelId, test->GenericId} : LiteracyLevel{.exists = false};
        };
    }
} installation;

}  // namespace
