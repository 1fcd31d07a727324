/*
 * Turns reports about Pinyin lessons into level records, and these records into percentages. The
 * table `kKinds` ties each kind of lesson to its two fields and to the questions that
 * `LessonService` answers about it, so the methods look up a row instead of branching. The game
 * has no row and is handled apart. Both update methods end in the base store's `Record`, which
 * checks, raises, saves and uploads.
 */
#include "progress/stores/progress_service.h"

#include "base/deployment.h"
#include "engine/io/hashes.h"
#include "progress/lesson_service.h"

SC_RECORD(StudyProgressInfoPinYin, UserId, LevelId, Game, Spell, Spell2, Write, Write2, Read, Read2, Exam, Exam2, ExamDate, Exam2Date,
          Star)
SC_CLASS(ProgressService, Object, getInstance, DestoryInstance, CompleteGame, IsCompleteWrite, StudyingLevel, GetTotalProgress,
         UpdateProgressForLevel, UpdateProgressForIndex)
SC_DEFAULTS(ProgressService, UpdateProgressForLevel, 0)

namespace {

using Level = StudyProgressInfoPinYin;

// The two functions must mirror each other: enciphering comes before Base64, so reading undoes
// Base64 first. Text that can't be decoded gives no value.
constexpr TextSeal kSeal{
    [](const std::string& text) { return Base64(EncipherEcb(text, Deployment("cipher.progress"))); },
    [](const std::string& sealed) -> std::optional<std::string> {
        auto bytes = FromBase64(sealed);
        return bytes ? DecipherEcb(*bytes, Deployment("cipher.progress")) : std::nullopt;
    },
};

// The fields are member pointers, to be applied to a record or to the `LessonService`. `has` and
// `hasTwo` take a level, `levelOf` and `isSecond` a lesson's number in the course.
struct Kind {
    LevelResTypeSpell type;
    float Level::*first;
    float Level::*second;
    bool (LessonService::*has)(int levelId) const;
    bool (LessonService::*hasTwo)(int levelId) const;
    int (LessonService::*levelOf)(int index) const;
    bool (LessonService::*isSecond)(int index) const;
};
using Lessons = LessonService;
constexpr Kind kKinds[] = {
    {LevelResTypeSpell::Write, &Level::Write, &Level::Write2, &Lessons::CheckHaveWrite, &Lessons::CheckHaveSecondWrite,
     &Lessons::GetLevelIdForWriteIndex, &Lessons::CheckIsSecondWrite},
    {LevelResTypeSpell::Read, &Level::Read, &Level::Read2, &Lessons::CheckHaveRead, &Lessons::CheckHaveSecondRead,
     &Lessons::GetLevelIdForReadIndex, &Lessons::CheckIsSecondRead},
    {LevelResTypeSpell::Spell, &Level::Spell, &Level::Spell2, &Lessons::CheckHaveSpell, &Lessons::CheckHaveSecondSpell,
     &Lessons::GetLevelIdForSpellIndex, &Lessons::CheckIsSecondSpell},
    {LevelResTypeSpell::Exam, &Level::Exam, &Level::Exam2, &Lessons::CheckHaveExam, &Lessons::CheckHaveSecondExam,
     &Lessons::GetLevelIdForExamIndex, &Lessons::CheckIsSecondExam},
};
// Null for a type without a row, such as `Game`; the callers rely on this.
const Kind* KindOf(LevelResTypeSpell type) {
    auto found = std::find_if(std::begin(kKinds), std::end(kKinds), [&](auto& kind) { return kind.type == type; });
    return found != std::end(kKinds) ? found : nullptr;
}

CourseProgressOf<ProgressService> progress(AppType::Spell);

}  // namespace

ProgressService::ProgressService() : ProgressStore(FileOf("LessonProgress"), UserId(), &kSeal) {}

bool ProgressService::IsCompleteWrite(int levelId) {
    auto level = GetProgress(levelId);
    // 100 is the highest value that the store accepts, so an exact comparison is enough.
    return level && level->Write == 100;
}

// The average over the lessons that the level has, with the game as the one part that always
// counts. With one writing and two reading lessons there are 4 parts: game 100, writing 100,
// reading 50 and 0 give 250 / 4 = 62.5.
float ProgressService::GetLevelProgress(const Level& level) const {
    auto& lessons = Lessons::getInstance();
    float sum = level.Game;
    int parts = 1;
    for (auto& kind : kKinds) {
        sum += level.*kind.first + level.*kind.second;
        parts += (lessons.*kind.has)(level.LevelId) + (lessons.*kind.hasTwo)(level.LevelId);
    }
    return sum / float(parts);
}
// No value means that the level lacks this kind, while 0 means that it isn't begun. Two lessons at
// 80 and 40 give 60.
std::optional<float> ProgressService::GetPartProgress(const Level& level, LevelResTypeSpell resType) const {
    auto& lessons = Lessons::getInstance();
    auto* kind = KindOf(resType);
    if (!kind) return level.Game;
    if (!(lessons.*kind->has)(level.LevelId)) return {};
    return (lessons.*kind->hasTwo)(level.LevelId) ? (level.*kind->first + level.*kind->second) / 2 : level.*kind->first;
}
// Levels without a record count as 0: five full levels out of 20 give 500 / 2000 = 0.25.
float ProgressService::GetTotalProgress() {
    float sum = 0;
    for (auto& level : GetList()) sum += GetLevelProgress(*level);
    return sum / (100 * PinyinProgressRow::levels);
}

void ProgressService::UpdateProgressForLevel(int levelId, LevelResTypeSpell resType, float value, int star) {
    // The fields left at 0 can't lower anything, because `Record` only raises values.
    Level news{.LevelId = levelId};
    // Stars belong to the game; for other kinds `star` is ignored.
    if (resType == LevelResTypeSpell::Game) {
        news.Game = value;
        news.Star = star;
    }
    if (auto* kind = KindOf(resType)) {
        news.*kind->first = value;
        if ((Lessons::getInstance().*kind->hasTwo)(levelId)) news.*kind->second = value;
    }
    Record(news);
}
// Unlike `UpdateProgressForLevel`, this ignores the game, which has no lesson number here. If the
// number leads to a level outside 1 to 20, `Record` drops the report.
void ProgressService::UpdateProgressForIndex(int index, LevelResTypeSpell resType, float value) {
    auto* kind = KindOf(resType);
    if (!kind) return;
    auto& lessons = Lessons::getInstance();
    Level news{.LevelId = (lessons.*kind->levelOf)(index)};
    news.*((lessons.*kind->isSecond)(index) ? kind->second : kind->first) = value;
    Record(news);
}

// The child is checked after the wait, during which the login may have changed. The server comes
// first: if it refuses, the progress here stays untouched.
Task<Result<int>> ProgressService::Reset() {
    co_await BlockUploads();  // an upload under way would bring the old progress back
    if (!BelongsToCurrentChild()) co_return Failure{};
    auto left = co_await StudyDalSpell::ResetStudyProgress();
    if (left.Code != 0) co_return Failure{left.ErrMsg};
    Clear();
    co_return left.Data;
}

Task<ApiIntValueInfo> StudyDalSpell::ResetStudyProgress() {
    auto reply = co_await ResetProgress();
    // The shared call returns the raw answer because courses read its `data` differently; here it
    // is a number.
    co_return JsonDataHelper::GetIntValue(reply.ok, reply.text);
}
