/*
 * Keeps maths progress on two layers: level records, which the base store handles, and question
 * counts for single scenes, which have their own file and queue. A scene result is checked, raised
 * in the list, saved, and then waits in `updateCloudList` until `UpdateCloud` sends it. `Merge`
 * handles the levels first and then the scenes. A reset raises `beginnings`, by which tasks that
 * were waiting for the server notice that their answer is out of date.
 */
#include "progress/stores/math_study_progress_service.h"

#include <set>

SC_RECORD(SceneProgressInfo, user_id, scene_id, name, total_num, finish_num)
SC_CLASS(MathStudyProgressService, Object, getInstance, DestoryInstance, CompleteGame, GetTotalComplete, StudyingLevel,
         UpdateProgressForLevel, ResetProgress)
SC_DEFAULTS(MathStudyProgressService, UpdateProgressForLevel, 0)
SC_CLASS(MathSceneProgressService, Object, getInstance, DestoryInstance, UpdateProgressForScene, UpdateCloud)

namespace {

const Course& Math() { return CourseOf(AppType::Math); }

// Constructing this object registers the store for its course, so that logins can reach `Merge`
// and `Forget`.
CourseProgressOf<MathStudyProgressService> progress(AppType::Math);

}  // namespace

void MathStudyProgressService::UpdateProgressForLevel(int levelId, StudyType studyType, int value, int star) {
    switch (studyType) {
        // `Record` drops the whole report if one value is out of range, so 4 stars would also lose
        // the finished game.
        case StudyType::Game: Record({.LevelId = levelId, .Game = value, .Star = star}); break;
        case StudyType::Exam: Record({.LevelId = levelId, .Exam = value}); break;
        // Without values this only marks the level as begun: a missing record is created with
        // zeros, an existing one stays as it is.
        default: Record({.LevelId = levelId});
    }
}

Task<Result<>> MathStudyProgressService::Merge() {
    auto merged = co_await ProgressStore::Merge();
    // The child may have changed during the wait. A failure with the scenes doesn't show in the
    // result, which speaks for the levels only.
    if (merged && BelongsToCurrentChild()) co_await MathSceneProgressService::getInstance().Merge();
    co_return merged;
}

// `StartOver` waits only for uploads of levels, so an upload of scenes has to end here first. The
// scenes are cleared only once the server has agreed and the same child is still logged in.
Task<> MathStudyProgressService::Reset() {
    ShowResetting();
    while (MathSceneProgressService::getInstance().IsUploading()) co_await NextFrame();
    if (co_await StartOver("重置课程失败:")) MathSceneProgressService::getInstance().ResetProgress();
}

// ---------- Scenes

Task<ApiModelListInfo<SceneProgressInfo>> MathStudyProgressDal::GetSceneProgress() {
    auto reply = co_await Api(Math()).Get("v1/progress/user-progress-detail", {{"user_id", Math().Session().UserId()}});
    co_return reply.List<SceneProgressInfo>();
}
Task<bool> MathStudyProgressDal::BatchAddSceneProgress(std::string strJson) {
    HttpForm form;
    form.Add("user_id", Math().Session().UserId());
    form.Add("data", strJson);
    auto reply = co_await Api(Math()).Post("v1/progress/progress-detail", form);
    co_return JsonDataHelper::GetBoolValue(reply.ok, reply.text).Data;
}

MathSceneProgressService::MathSceneProgressService() : file(FileOf("SceneProgress")) {
    std::vector<SceneProgressInfo> stored;
    for (auto& scene : file.Get())
        if (IsGood(*scene)) stored.push_back(*scene);
    file.Set(std::move(stored));
}

// A `user_id` of 0 passes, because results made on this device carry none.
bool MathSceneProgressService::IsGood(const SceneProgressInfo& scene) const {
    constexpr int kMostQuestions = 1000;
    return scene.scene_id >= 1 && scene.scene_id <= MathProgressRow::levels && !scene.name.empty() && scene.total_num >= 0 &&
           scene.total_num <= kMostQuestions && scene.finish_num >= 0 && scene.finish_num <= kMostQuestions &&
           (scene.user_id == 0 || std::to_string(scene.user_id) == UserId());
}
void MathSceneProgressService::Save() {
    if (PathHelper::InitPath(Math())) (void)file.Save();
}

// Level and scene name together are the key; the name alone doesn't identify a scene.
MathSceneProgressService::Item MathSceneProgressService::GetProgress(int levelId, const std::string& sceneName) {
    for (auto& scene : GetList())
        if (scene->scene_id == levelId && scene->name == sceneName) return scene;
    return nullptr;
}

// With 6 of 10 stored, a report of 4 of 10 changes nothing. A report of 4 of 12 sets the total to
// 12, keeps the 6, and is saved and queued.
void MathSceneProgressService::UpdateProgressForScene(int levelId, const std::string& sceneName, int totalNum, int finishNum) {
    SceneProgressInfo news{.scene_id = levelId, .name = sceneName, .total_num = totalNum, .finish_num = finishNum};
    if (!IsGood(news)) return;
    auto own = GetProgress(levelId, sceneName);
    if (!own) {
        own = std::make_shared<SceneProgressInfo>(news);
        file.Add(own);
    } else if (own->total_num == totalNum && own->finish_num >= finishNum) {
        return;
    }
    own->total_num = totalNum;
    own->finish_num = std::max(own->finish_num, finishNum);
    Save();
    // The queue shares the record with the list, so an upload sends the values of the moment at
    // which it starts.
    updateCloudList.push_back(own);
}

// With 6 finished here and 4 on the server, the scene is queued; with 4 here and 6 there, it rises
// to 6 and counts as known. Scenes that the server doesn't mention are queued too.
void MathSceneProgressService::CompareCloudProgress(const std::vector<SceneProgressInfo>& cloudProgressList) {
    bool isNew = GetList().empty(), isChanged = false;
    std::set<Item> known;  // those for which the server has the same result
    for (auto& theirs : cloudProgressList) {
        if (!IsGood(theirs)) continue;
        auto own = GetProgress(theirs.scene_id, theirs.name);
        if (!own) {
            own = std::make_shared<SceneProgressInfo>(theirs);
            file.Add(own);
            isChanged = true;
        }
        if (own->finish_num <= theirs.finish_num) known.insert(own);
        if (own->finish_num < theirs.finish_num) {
            own->finish_num = theirs.finish_num;
            isChanged = true;
        }
    }
    if (isChanged) Save();
    for (auto& own : GetList())
        if (!isNew && !known.contains(own)) updateCloudList.push_back(own);
    UpdateCloud();
}

Task<> MathSceneProgressService::Merge() {
    auto begun = beginnings;
    auto server = co_await MathStudyProgressDal::GetSceneProgress();
    // An empty list names no child, so it is accepted as this child's.
    bool isOwn = server.Data.empty() || std::to_string(server.Data.front().user_id) == UserId();
    if (server.Code == 0 && isOwn && begun == beginnings) CompareCloudProgress(server.Data);
}

// Results that arrive during an upload wait for the next call, since `Upload` sends only one
// batch.
void MathSceneProgressService::UpdateCloud() {
    if (!uploading.IsRunning() && !updateCloudList.empty()) uploading = StartTask(*this, Upload());
}
Task<> MathSceneProgressService::Upload() {
    auto begun = beginnings;
    // New results are appended behind these entries, so the first `count` are the ones sent. Only
    // a reset empties the queue meanwhile, and then nothing may be erased. After a failure all of
    // them stay for the next try.
    auto count = std::ptrdiff_t(updateCloudList.size());
    std::vector<std::string> scenes;
    for (auto& scene : updateCloudList) scenes.push_back(ToJson(*scene));
    if (!BelongsToCurrentChild() || !co_await MathStudyProgressDal::BatchAddSceneProgress("[" + Join(scenes, ",") + "]")) co_return;
    // Results reported meanwhile still have to be sent.
    if (begun == beginnings) updateCloudList.erase(updateCloudList.begin(), updateCloudList.begin() + count);
}

void MathSceneProgressService::ResetProgress() {
    // Makes a running `Merge` or `Upload` leave the new list and queue alone when its answer
    // arrives.
    ++beginnings;
    updateCloudList.clear();
    file.Set({});
    Save();
}
