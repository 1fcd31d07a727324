/*
 * Works out which literacy levels a child has reached, and which comes next, from the stored
 * records and the characters skipped in ChineseSkipService. GetReached joins both into one cached
 * set, which StudyingLevel and StudyingLevelList read. Levels come in blocks, some characters and
 * then their test, and the arithmetic rests on that. Merge can fill an empty store from the old
 * format; Reset goes to the server before the related local stores are cleared.
 */
#include "progress/stores/study_progress_service.h"

#include <fmt/format.h>

#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/level_lists.h"

SC_RECORD(StudyProgressInfo, UserId, LevelId, Game, Exam, Star)

namespace {

constexpr int kLevels = LevelListInfoService::kLevels, kBlock = LevelListInfoService::kLevelsOfBlock;
constexpr int kStudyLevelsOfBlock = kBlock - 1;

const Course& Literacy() { return CourseOf(AppType::Chinese); }

// The test that follows the level's block of five characters.
constexpr int ExamAfter(int levelId) { return (levelId / kBlock + 1) * kBlock; }

}  // namespace

void StudyProgressInfo::JsonMap(const Json& reply) { StudyProgressDal::Map(*this, reply); }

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
    // The cache holds until one of the three versions moves. Callers get a reference into it, so
    // what they see changes with the next rebuild.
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
    // Two words may lead to the same level, and a duplicate would count twice in the run below.
    skipped.erase(std::unique(skipped.begin(), skipped.end()), skipped.end());
    int run = 0, before = 0;
    for (int levelId : skipped) {
        add(levelId);
        // A level beyond the previous one's test belongs to a later block, so counting starts
        // again. With blocks of 6, skipping 4, 5 and 7 gives ExamAfter(5) = 6, and 7 > 6 resets
        // the run.
        if (before && levelId > ExamAfter(before)) run = 0;
        before = levelId;
        if (levelId < 1 || LevelListInfoService::IsExam(levelId) || ++run < kStudyLevelsOfBlock) continue;
        // Skipping 1 to 5 brings the run to 5 at level 5, which adds test 6. With just 1, 2, 4 and
        // 5 the run stops at 4 and the test isn't added.
        add(ExamAfter(levelId));
        run = 0;
    }
    return reached = std::move(made);
}

int StudyProgressService::StudyingLevel(int nowLevelId) {
    auto& known = GetReached();
    // With 1 to 5 reached, 6 is passed over as a test and the answer is 7. A `nowLevelId` of 0
    // matches no level. If nothing is left, the last level is returned.
    for (int i = 1; i <= kLevels; ++i)
        if (!known.has[i] && !LevelListInfoService::IsExam(i) && i != nowLevelId) return i;
    return kLevels;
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

Task<bool> StudyProgressDal::BatchAddProgress(std::string strJson) {
    HttpForm form;
    form.Add("user_id", Literacy().Session().UserId());
    form.Add("data", strJson);
    auto reply = co_await Api(Literacy()).Post("v1/progress/batch-progress", form);
    auto taken = JsonDataHelper::GetIntValue(reply.ok, reply.text);
    // A reply without an error is still a failure unless its number is above 0; the caller then
    // marks nothing as sent.
    co_return taken.Code == 0 && taken.Data > 0;
}

Task<> StudyProgressService::BatchUpdateCloud() {
    co_await BlockUploads();
    std::vector<StudyProgressInfo> sent;
    std::vector<std::string> levels;
    for (int levelId : needUpdateCloudList)
        if (auto record = GetProgress(levelId)) {
            // A copy, because the record may change while the request is under way; Sent then gets
            // the values that were posted.
            sent.push_back(*record);
            levels.push_back(fmt::format("{{\"scene_id\":{},\"game\":{}}}", record->LevelId, record->Game));
        }
    // The child may have changed during the wait for BlockUploads, so this is checked just before
    // posting.
    if (!BelongsToCurrentChild() || !co_await StudyProgressDal::BatchAddProgress("[" + Join(levels, ",") + "]")) co_return;
    for (auto& record : sent) Sent(record);
}

Task<Result<>> StudyProgressService::Merge() {
    auto merged = co_await ProgressStore::Merge();
    if (!merged) CompareCloudProgress({});  // queues everything for the next chance
    // A file at Path() rules out the old format, even if there are no records in it.
    if (GetList().empty() && !FileExists(Path())) co_await TakeOldFormat();
    co_return Result<>();
}

Task<> StudyProgressService::TakeOldFormat() {
    auto& old = StudyProgressService_Old::getInstance();
    if (old.GetList().empty()) (void)co_await old.Merge();
    std::vector<StudyProgressInfo> levels;
    // With blocks of 6, old level 3 becomes levels 13 to 18, from (3 - 1) * 6 + 1 up to the test.
    // All of them count as done and take over the old level's stars.
    for (auto& record : old.GetList())
        for (int i = 1; i <= kBlock; ++i)
            levels.push_back({.UserId = record->UserId, .LevelId = (record->LevelId - 1) * kBlock + i, .Game = 1, .Star = record->Star});
    // Checked again because the child may have finished a level during the wait above, and SetList
    // would replace that record.
    if (levels.empty() || !GetList().empty()) co_return;
    SetList(std::move(levels));
    for (auto& record : GetList()) AddNeedUpdateCloud(record->LevelId);
    StartTask(*this, BatchUpdateCloud());
}

void StudyProgressService::ResetProgress(std::function<void(bool)> callback) { StartTask(*this, Reset(std::move(callback))); }

Task<> StudyProgressService::Reset(std::function<void(bool)> callback) {
    ShowResetting();
    co_await ChineseDictionaryService::getInstance().Sent();  // otherwise the server would learn the old characters again
    co_await ChineseSkipService::getInstance().Sent();
    // After a failure the stores below keep their contents and the callback isn't run.
    if (!co_await StartOver("重置课程失败：")) co_return;
    StudyProgressService_Old::getInstance().Clear();
    ChineseDictionaryService::getInstance().DeleteChineseUserByUserId();
    ChineseSkipService::getInstance().StartOver();
    if (callback) callback(true);
}

void StudyProgressService_Old::UpdateProgressForLevel(int levelId, StudyType studyType, int value, int star) {
    // A test result is recorded by itself, while a Book result goes in with Game and Star at 0.
    if (studyType == StudyType::Exam) Record({.LevelId = levelId, .Exam = value});
    else Record({.LevelId = levelId, .Game = studyType == StudyType::Game ? value : 0, .Star = studyType == StudyType::Game ? star : 0});
}

namespace {

CourseProgressOf<StudyProgressService> progress(AppType::Chinese);

}  // namespace

SC_CLASS(StudyProgressService, Object, getInstance, DestoryInstance, CompleteGame, GetTotalComplete, GetListNoExamOrNoSkip,
         StudyingLevel, StudyingLevelList, UpdateProgressForLevel, GetLevleIdForWordId, GetWordIdForLevleId)
SC_DEFAULTS(StudyProgressService, StudyingLevel, 0)
SC_DEFAULTS(StudyProgressService, UpdateProgressForLevel, 0)
