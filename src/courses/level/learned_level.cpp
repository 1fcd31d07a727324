/*
 * Books a finished level: the first time it raises the counters for the day and the tests, and
 * each time it updates the progress and pays the coins, if there are any.
 */
#include "courses/level/learned_level.h"

#include "account/learned_today.h"
#include "account/login_step.h"
#include "base/preference_keys.h"
#include "courses/level/level_scene_helper.h"
#include "engine/io/preferences.h"
#include "progress/exam_lists.h"
#include "progress/level_lists.h"
#include "progress/limits/chinese_study_time_service.h"
#include "progress/rewards/gold_service.h"
#include "progress/stores/study_progress_service.h"

namespace {

int CountUp(const char* key) {
    int count = Preferences::GetInt(key) + 1;
    Preferences::SetInt(key, count);
    return count;
}

// Whole division: 13 words give 2. The result of the call is dropped.
Task<> SendWordProgress(int words) { (void)co_await ExamDal::SetExamProgress(words, words / 5); }

void CountNewLevel(int levelId) {
    SetLearnedToday(LearnedToday() + 1);
    CountUp(UserDefaultKey::LearnTotalCount);
    // The argument is evaluated first, so the new count is stored before sending begins.
    RunInBackground(SendWordProgress(CountUp(UserDefaultKey::LearnTotalTemp)));

    auto level = LevelListInfoService::getInstance().GetInfo(levelId);
    // Level 1 counts even if the list has no entry for it.
    if (levelId == 1 || (level && level->LevelType == LevelType::Study)) ChineseStudyTimeService::getInstance().SetLastCompleteTime();
}

}  // namespace

bool RecordLearnedLevel(int levelId, int coins) {
    if (levelId < 1) return false;
    auto& progress = StudyProgressService::getInstance();
    // Asked before the progress is updated below, or a first finish would look like a repeat.
    bool isNew = !progress.CompleteGame(levelId);
    if (isNew) CountNewLevel(levelId);
    progress.UpdateProgressForLevel(levelId, StudyType::Game, 1);
    if (coins > 0) GoldService::getInstance().Earn(AddGoldType::Game, coins, levelId);
    return isNew;
}
