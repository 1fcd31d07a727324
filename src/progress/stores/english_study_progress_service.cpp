/*
 * Records a child's progress in the parts of each English level and adds a reward when a level is
 * complete. `ProgressStore` looks up the current level; this code supplies the test for a finished
 * one, by all rewarded parts, by book or by assessment.
 */
#include "progress/stores/english_study_progress_service.h"

#include "progress/rewards/level_gold_service.h"

SC_RECORD(EnglishStudyProgressInfo, UserId, LevelId, Game, Book, Assessment, Spell)
SC_CLASS(EnglishStudyProgressService, Object, getInstance, DestoryInstance, CompleteGame, GetTotalComplete, StudyingLevel,
         UpdateProgressForLevel, GetCurrentStudy, GetCurrentStudyBook, GetCurrentStudyAssessment)

namespace {

// Spell is left out: it is recorded, but a level earns its reward without it.
bool EarnsCoins(const EnglishStudyProgressInfo& level) { return level.Game && level.Book && level.Assessment; }

CourseProgressOf<EnglishStudyProgressService> progress(AppType::English);

}  // namespace

void EnglishStudyProgressInfo::JsonMap(const Json& reply) { EnglishStudyProgressDal::Map(*this, reply); }

void EnglishStudyProgressService::UpdateProgressForLevel(int levelId, EnglishStudyType studyType, int value) {
    constexpr int EnglishStudyProgressInfo::*kParts[] = {&EnglishStudyProgressInfo::Game, &EnglishStudyProgressInfo::Book,
                                                         &EnglishStudyProgressInfo::Assessment, &EnglishStudyProgressInfo::Spell};
    EnglishStudyProgressInfo news{.LevelId = levelId};
    // The order of `kParts` must match `EnglishStudyType`. A type beyond the table sets no part,
    // and the record then holds just the level.
    if (size_t(studyType) < std::size(kParts)) news.*kParts[size_t(studyType)] = value;
    bool isNew = Record(news);
    // The reward goes to the next level: completing level 3 adds one for level 4, so the last
    // level adds none.
    if (isNew && levelId < EnglishProgressRow::levels && EarnsCoins(*GetProgress(levelId)))
        LevelGoldService::getInstance().AddReward(levelId + 1);
}

EnglishStudyProgressInfo EnglishStudyProgressService::GetCurrentStudy() { return ProgressStore::GetCurrentStudy(&EarnsCoins); }
EnglishStudyProgressInfo EnglishStudyProgressService::GetCurrentStudyBook() {
    return ProgressStore::GetCurrentStudy([](auto& level) { return level.Book == 1; });
}
EnglishStudyProgressInfo EnglishStudyProgressService::GetCurrentStudyAssessment() {
    return ProgressStore::GetCurrentStudy([](auto& level) { return level.Assessment == 1; });
}
