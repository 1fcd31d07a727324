#pragma once
#include "progress/stores/progress_store.h"

enum class EnglishStudyType { Game, Book, Assessment, Spell };
SC_ENUM(EnglishStudyType, Game, Book, Assessment, Spell)

// An English level: each of its four parts is 1 once it is done.
struct EnglishStudyProgressInfo {
    int UserId = 0;  // 0: made on this device
    int LevelId = 0;
    int Game = 0;  // the lesson
    int Book = 0;
    int Assessment = 0;
    int Spell = 0;
    void JsonMap(const Json& reply);
};

struct EnglishProgressRow : ProgressRow {
    using Record = EnglishStudyProgressInfo;
    static constexpr AppType course = AppType::English;
    static constexpr int levels = 20;
    static constexpr std::tuple kFields{ProgressField{&Record::Game, "game", 1}, ProgressField{&Record::Book, "book", 1},
                                        ProgressField{&Record::Assessment, "test", 1}, ProgressField{&Record::Spell, "spell", 1}};
};
using EnglishStudyProgressDal = ProgressDal<EnglishProgressRow>;

// Which English levels the child has done. Lesson, book and assessment together earn a bonus: see `LevelGoldService`.
class EnglishStudyProgressService : public ChildService<EnglishStudyProgressService, AppType::English>,
                                    public ProgressStore<EnglishProgressRow> {
public:
    EnglishStudyProgressService() : ProgressStore(FileOf("EnglishLessonProgress"), UserId()) {}

    void UpdateProgressForLevel(int levelId, EnglishStudyType studyType, int value);

    // The first level that was begun but still lacks its lesson, book or assessment; the other two look only for the
    // part that they name.
    EnglishStudyProgressInfo GetCurrentStudy();
    EnglishStudyProgressInfo GetCurrentStudyBook();
    EnglishStudyProgressInfo GetCurrentStudyAssessment();
};
