#pragma once
#include "base/app_const.h"
#include "content/list_service.h"
#include "net/api.h"

// A test of the literacy course, and the level that it belongs to.
struct ExamListInfo : ListItemInfo {  // LevelId is the test's own number, and its pack's
    std::string Name, Thumb;
    int SceneId = 0;
    int GenericId = 0;  // library pack with its scene and code; below 1: none
    void JsonMap(const Json& reply) override;
};

class ExamListService : public ListService<ExamListInfo>, public Service<ExamListService> {
public:
    ExamListService() : ListService(AppType::Chinese, AppConst::ExamListModuleName) {}
    Item GetInfoBySceneId(int sceneId);
    Item GetInfoByExamId(int examId) { return GetInfo(examId); }

    std::string GetThumbPath() const { return PathHelper::GetSaveDirectory(CourseOf(AppType::Chinese)) + "ExamThumb/"; }
    std::string GetFileName(const std::string& url) const;
    std::string GetThumbFilePath(const std::string& url) const { return GetThumbPath() + GetFileName(url); }
};

// How many characters the child has learned since the last test. The server also stores how many groups of five they make
// (`word_progress_temp`): after the next login, the child isn't invited to a test for these again.
struct ExamInfo {
    int wordProgress = 0;
    void JsonMap(const Json& reply) { wordProgress = JsonDataConverter::GetInt(reply, "word_progress"); }
};
struct ExamDal {
    static Task<ApiModelInfo<ExamInfo>> GetExamProgress();
    static Task<ApiResultInfo> SetExamProgress(int progress, int word_progress_temp);
};
