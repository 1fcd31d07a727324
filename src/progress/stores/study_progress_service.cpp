#include "progress/stores/study_progress_service.h"

#include "account/login_supplies.h"
#include "account/membership.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/level_lists.h"
#include "shell/game_manager.h"

SC_RECORD(StudyProgressInfo, UserId, LevelId, Game, Exam, Star)

namespace {

constexpr int kLevels = LevelListInfoService::kLevels, kBlock = LevelListInfoService::kLevelsOfBlock;
constexpr int kStudyLevelsOfBlock = kBlock - 1;

const Course& Literacy() { return CourseOf(AppType::Chinese); }

// The test behind the level's five characters.
constexpr int ExamAfter(int levelId) { return (levelId / kBlock + 1) * kBlock; }

}  // namespace

void StudyProgressInfo::JsonMap(const Json& reply) {
    UserId = JsonDataConverter::GetInt(reply, "user_id");
    LevelId = JsonDataConverter::GetInt(reply, "scene_id");
    Game = JsonDataConverter::GetInt(reply, "game");
    Exam = JsonDataConverter::GetInt(reply, "test");
    Star = JsonDataConverter::GetInt(reply, "star");
}

void StudyProgressService::UpdateProgressForLevel(int levelId, StudyType studyType, int value, int) {
    Record({.LevelId = levelId, .Game = studyType == StudyType::Game ? value : 0});
}

// ---------- What comes next

int StudyProgressService::GetLevleIdForWordId(int wordId) {
    int levelId = LevelListInfoService::getInstance().LevelOfWord(wordId);
    return levelId ? levelId : wordId;
}
int StudyProgressService::GetWordIdForLevleId(int levelId) {
    int wordId = LevelListInfoService::getInstance().WordOfLevel(levelId);
    return wordId ? wordId : levelId;
}

const StudyProgressService::Reached& StudyProgressService::GetReached() {
    auto& skip = ChineseSkipService::getInstance();
    auto& records = GetList();
    auto levels = LevelListInfoService::getInstance().ListVersion();
    if (reached.progress == Version() && reached.skipped == skip.Version() && reached.levels == levels) return reached;

    Reached made{Version(), skip.Version(), levels, {}, std::vector<bool>(kLevels + 1)};
    auto add = [&](int levelId) {
        if (levelId < 1 || levelId > kLevels || made.has[levelId]) return;
        made.has[levelId] = true;
        made.list.push_back(levelId);
    };
    for (auto& record : records) add(record->LevelId);

    std::vector<int> skipped;
    for (int wordId : skip.GetListForInt()) skipped.push_back(GetLevleIdForWordId(wordId));
    std::sort(skipped.begin(), skipped.end());
    int run = 0, before = 0;
    for (int levelId : skipped) {
        add(levelId);
        if (before && levelId > ExamAfter(before)) run = 0;
        before = levelId;
        if (levelId < 1 || LevelListInfoService::IsExam(levelId) || ++run < kStudyLevelsOfBlock) continue;
        add(ExamAfter(levelId));
        run = 0;
    }
    return reached = std::move(made);
}

int StudyProgressService::StudyingLevel(int nowLevelId) {
    auto& known = GetReached();
    for (int i = 1; i <= kLevels; ++i)
        if (!known.has[i] && !LevelListInfoService::IsExam(i) && i != nowLevelId) return i;
    return kLevels;
}

StudyProgressInfo StudyProgressService::GetCurrentStudy() {
    std::map<int, const StudyProgressInfo*> byLevel;
    for (auto& record : GetList()) byLevel.try_emplace(record->LevelId, record.get());
    for (auto& [levelId, record] : byLevel)
        if (record->Game != 1 || levelId == kLevels) return *record;
    return {.UserId = Membership::Instance().UserId(), .LevelId = 1};
}

std::vector<StudyProgressService::Item> StudyProgressService::GetListNoExam() {
    std::vector<Item> studied;
    for (auto& record : GetList())
        if (!LevelListInfoService::IsExam(record->LevelId)) studied.push_back(record);
    return studied;
}
int StudyProgressService::GetListNoExamOrNoSkip() {
    std::vector<bool> isSkipped(kLevels + 1);
    for (int wordId : ChineseSkipService::getInstance().GetListForInt())
        if (int levelId = GetLevleIdForWordId(wordId); levelId >= 1 && levelId <= kLevels) isSkipped[levelId] = true;
    auto studied = GetListNoExam();
    return int(std::count_if(studied.begin(), studied.end(), [&](auto& record) { return !isSkipped[record->LevelId]; }));
}

// ---------- The servers

Task<StudyProgressDal::Progress> StudyProgressDal::GetStudyProgress() {
    auto reply = co_await Api(Literacy()).Get("v1/progress/user-progress-new", {{"user_id", Literacy().Session().UserId()}});
    auto list = reply.List<StudyProgressInfo>();
    auto envelope = Json::Parse(reply.text);
    co_return Progress{list.Code == 0, list.ErrMsg, std::move(list.Data),
                       envelope ? JsonDataConverter::GetString(*envelope, "user_id") : ""};
}

Task<bool> StudyProgressDal::UpdateProgress(StudyProgressInfo progressInfo) {
    HttpForm form;
    form.Add("user_id", Literacy().Session().UserId());
    form.Add("scene_id", std::to_string(progressInfo.LevelId));
    for (auto [name, value] : {std::pair("game", progressInfo.Game), std::pair("star", progressInfo.Star), std::pair("test", progressInfo.Exam)})
        if (value > 0) form.Add(name, std::to_string(value));
    auto reply = co_await Api(Literacy()).Post("v1/progress/progress-new", form);
    co_return reply.Model<StudyProgressInfo>().Code == 0;
}

Task<bool> StudyProgressDal::BatchAddProgress(std::string strJson) {
    HttpForm form;
    form.Add("user_id", Literacy().Session().UserId());
    form.Add("data", strJson);
    auto reply = co_await Api(Literacy()).Post("v1/progress/batch-progress", form);
    auto taken = JsonDataHelper::GetIntValue(reply.ok, reply.text);
    co_return taken.Code == 0 && taken.Data > 0;
}

Task<ApiBoolValueInfo> StudyProgressDal::ResetProgress() {
    auto reply = co_await Api(Literacy()).Get("v1/progress/reset-new", {{"user_id", Literacy().Session().UserId()}});
    co_return JsonDataHelper::GetBoolValue(reply.ok, reply.text);
}

Task<bool> StudyProgressService::Send(StudyProgressInfo record) {
    if (!IsOfWhoPlaysNow()) co_return false;
    co_return co_await StudyProgressDal::UpdateProgress(record);
}

Task<Result<>> StudyProgressService::Merge() {
    auto server = co_await StudyProgressDal::GetStudyProgress();
    if (!IsOfWhoPlaysNow()) co_return Result<>();
    if (server.ok && !server.list.empty() && server.userId != UserId()) co_return Result<>();
    CompareCloudProgress(server.ok ? server.list : std::vector<StudyProgressInfo>());
    co_return Result<>();
}

void StudyProgressService::ResetProgress(std::function<void(bool)> callback) { RunInBackground(Reset(std::move(callback))); }

Task<> StudyProgressService::Reset(std::function<void(bool)> callback) {
    auto* host = GameManager::Instance();
    host->ShowLoading("正在重置课程");
    co_await UploadsToEnd();
    auto done = co_await StudyProgressDal::ResetProgress();
    GameManager::Instance()->HideLoading();
    if (!done.Data) {
        GameManager::Instance()->ShowMsg(done.ErrMsg.empty() ? "重置课程失败" : "重置课程失败：" + done.ErrMsg);
        co_return;
    }
    Clear();
    ChineseDictionaryService::getInstance().DeleteChineseUserByUserId();
    GameManager::Instance()->ShowMsg("重置课程成功");
    ChineseSkipService::getInstance().GetSkipWordList();
    if (callback) callback(true);
}

// ---------- After a login

namespace {

struct LiteracyProgress : CourseProgress {
    Task<Result<>> Merge() override { return StudyProgressService::getInstance().Merge(); }
    void Forget() override { StudyProgressService::DestoryInstance(); }
};
struct Installation {
    Installation() { CourseProgress::Set(AppType::Chinese, &progress); }
    LiteracyProgress progress;
} installation;

}  // namespace
