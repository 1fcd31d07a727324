#pragma once
#include "progress/child_service.h"
#include "progress/stores/progress_store.h"

enum class StudyType { Game, Book, Exam };
SC_ENUM(StudyType, Game, Book, Exam)

// A level of the literacy or the maths course.
struct StudyProgressInfo {
    int UserId = 0;  // 0: made on this device
    int LevelId = 0;
    int Game = 0;    // 1: done
    int Exam = 0;
    int Star = 0;
    void JsonMap(const Json& reply);
};

struct LiteracyProgressRow : ProgressRow {
    using Record = StudyProgressInfo;
    static constexpr AppType course = AppType::Chinese;
    static constexpr int levels = 1439;
    static constexpr std::tuple kFields{ProgressField{&Record::Game, "game", 1}, ProgressField{&Record::Star, "star"},
                                        ProgressField{&Record::Exam, "test"}};
    static constexpr const char *kRead = "v1/progress/user-progress-new", *kWrite = "v1/progress/progress-new",
                                *kReset = "v1/progress/reset-new";
};

// Which literacy levels the child has done, and which is next: `StudyProgressService::getInstance().StudyingLevel()`.
class StudyProgressService : public ChildService<StudyProgressService, AppType::Chinese>,  // first: it knows the file
                             public ProgressStore<LiteracyProgressRow> {
public:
    StudyProgressService() : ProgressStore(FileOf("NewLessonProgress"), UserId()) {}

    void UpdateProgressForLevel(int levelId, StudyType studyType, int value, int star = 0);

    // The first level that is neither done nor skipped, tests aside. `nowLevelId` counts as done: what comes after it?
    int StudyingLevel(int nowLevelId = 0);
    int OldStudyingLevel() { return ProgressStore::StudyingLevel(); }  // with tests, and without what was skipped
    // Done, skipped, and the tests of which all five characters were skipped.
    const std::vector<int>& StudyingLevelList() { return GetReached().list; }

    std::vector<Item> GetListNoExam();  // one for each character that was learned
    int GetListNoExamOrNoSkip();        // how many of them the parents haven't ticked as known

    // What the level list doesn't say has the same number on both sides.
    static int GetLevleIdForWordId(int wordId);
    static int GetWordIdForLevleId(int levelId);

    // Merges with the server after a login. Levels of the old format, of which one was six, are taken over once.
    Task<Result<>> Merge();
    // Asks the server first. `callback` comes with true, when it is done.
    void ResetProgress(std::function<void(bool)> callback = {});

private:
    struct Reached {
        uint64_t progress = 0, skipped = 0, levels = 0;  // versions of the lists that it was made from
        std::vector<int> list;
        std::vector<bool> has;  // by level
    };
    const Reached& GetReached();
    Task<> TakeOldFormat();
    Task<> BatchUpdateCloud();
    Task<> Reset(std::function<void(bool)> callback);

    Reached reached;
};

// The old format: one of its levels was a test and the five before it.
struct OldProgressRow : ProgressRow {
    using Record = StudyProgressInfo;
    static constexpr AppType course = AppType::Chinese;
    static constexpr int levels = 240;
    static constexpr std::tuple kFields{ProgressField{&Record::Game, "game", 1}, ProgressField{&Record::Star, "star", 100},
                                        ProgressField{&Record::Exam, "test", 100}};
};
class StudyProgressService_Old : public ChildService<StudyProgressService_Old, AppType::Chinese>, public ProgressStore<OldProgressRow> {
public:
    StudyProgressService_Old() : ProgressStore(FileOf("LessonProgress"), UserId()) {}
    void UpdateProgressForLevel(int levelId, StudyType studyType, int value, int star = 0);
    using ProgressStore::Clear;
};

// The calls, by the names that they have had.
struct StudyProgressDal : ProgressDal<LiteracyProgressRow> {
    static Task<bool> BatchAddProgress(std::string strJson);
};
using StudyProgressDal_Old = ProgressDal<OldProgressRow>;
