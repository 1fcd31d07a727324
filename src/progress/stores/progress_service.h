#pragma once
#include "account/user_records.h"
#include "content/pack_records.h"
#include "progress/stores/progress_store.h"

struct PinyinProgressRow : ProgressRow {
    using Record = StudyProgressInfoPinYin;
    static constexpr AppType course = AppType::Spell;
    static constexpr int levels = 20;
    static constexpr std::tuple kFields{
        ProgressField{&Record::Game, "game", 100},
        ProgressField{&Record::Spell, "pin1", 100},
        ProgressField{&Record::Spell2, "pin2", 100},
        ProgressField{&Record::Write, "write1", 100},
        ProgressField{&Record::Write2, "write2", 100},
        ProgressField{&Record::Read, "read1", 100},
        ProgressField{&Record::Read2, "read2", 100},
        ProgressField{&Record::Exam, "test1", 100, &Record::ExamDate},
        ProgressField{&Record::Exam2, "test2", 100, &Record::Exam2Date},
        ProgressField{&Record::ExamDate, "test1_date"},
        ProgressField{&Record::Exam2Date, "test2_date"},
        ProgressField{&Record::Star, "star", 3},
    };
    static constexpr const char* kEnding = "_progress";
    static constexpr bool kNamesLevelInAddress = true;
};

// The child's progress in the Pinyin course. Its file is enciphered.
class ProgressService : public ChildService<ProgressService, AppType::Spell>, public ProgressStore<PinyinProgressRow> {
public:
    ProgressService();

    bool IsCompleteWrite(int levelId);
    float GetLevelProgress(const StudyProgressInfoPinYin& level) const;  // 0 to 100
    // The same for one kind of lesson; none when the level doesn't have it.
    std::optional<float> GetPartProgress(const StudyProgressInfoPinYin& level, LevelResTypeSpell resType) const;
    float GetTotalProgress();  // of the course, 0 to 1

    // Call it when a part of a level is done, or its exam has a score. If the level has two lessons of that kind, it
    // counts for both.
    void UpdateProgressForLevel(int levelId, LevelResTypeSpell resType, float value, int star = 0);
    // The same for a single lesson, by its number in the course.
    void UpdateProgressForIndex(int index, LevelResTypeSpell resType, float value);

    void ResetList() { Clear(); }  // after a reset on the server
    // Resets the course on the server, then here. Returns how often that can still be done.
    Task<Result<int>> Reset();
};

struct StudyDalSpell : ProgressDal<PinyinProgressRow> {
    static Task<ApiIntValueInfo> ResetStudyProgress();  // returns how often it can still be done
};
