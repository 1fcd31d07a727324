#pragma once
#include "progress/stores/study_progress_service.h"

struct MathProgressRow : ProgressRow {
    using Record = StudyProgressInfo;
    static constexpr AppType course = AppType::Math;
    static constexpr int levels = 30;
    static constexpr std::tuple kFields{ProgressField{&Record::Game, "game", 1}, ProgressField{&Record::Star, "star", 3},
                                        ProgressField{&Record::Exam, "test", 100}};
};

// Which maths levels the child has done, with stars and the best score of each level's test.
class MathStudyProgressService : public ChildService<MathStudyProgressService, AppType::Math>, public ProgressStore<MathProgressRow> {
public:
    MathStudyProgressService() : ProgressStore(FileOf("LessonProgress"), UserId()) {}

    void UpdateProgressForLevel(int levelId, StudyType studyType, int value, int star = 0);
    Task<Result<>> Merge();  // including the scenes
    void ResetProgress() { StartTask(*this, Reset()); }

private:
    Task<> Reset();
};

// How many questions of one scene of a maths level the child has finished.
struct SceneProgressInfo {
    int user_id = 0;  // 0: made on this device
    int scene_id = 0;  // the level
    std::string name;  // of the scene
    int total_num = 0;
    int finish_num = 0;  // best result so far
};

// Level scenes report here through `LevelSceneHelper::SetSceneProgress`. The results are sent when the maths map opens.
class MathSceneProgressService : public Object, public ChildService<MathSceneProgressService, AppType::Math> {
public:
    using Item = std::shared_ptr<SceneProgressInfo>;
    MathSceneProgressService();

    const std::vector<Item>& GetList() { return file.Get(); }
    Item GetProgress(int levelId, const std::string& sceneName);

    void UpdateProgressForScene(int levelId, const std::string& sceneName, int totalNum, int finishNum);
    void UpdateProgress(const SceneProgressInfo& progress) {
        UpdateProgressForScene(progress.scene_id, progress.name, progress.total_num, progress.finish_num);
    }
    void UpdateCloud();  // sends everything that waits, in one request
    bool IsUploading() const { return uploading.IsRunning(); }
    void CompareCloudProgress(const std::vector<SceneProgressInfo>& cloudProgressList);
    Task<> Merge();
    void ResetProgress();

private:
    bool IsGood(const SceneProgressInfo& scene) const;
    void Save();
    Task<> Upload();

    RecordFile<SceneProgressInfo> file;
    std::vector<Item> updateCloudList;  // results that the servers don't know
    TaskHandle uploading;
    int beginnings = 0;
};

struct MathStudyProgressDal : ProgressDal<MathProgressRow> {
    static Task<ApiModelListInfo<SceneProgressInfo>> GetSceneProgress();
    static Task<bool> BatchAddSceneProgress(std::string strJson);
};
