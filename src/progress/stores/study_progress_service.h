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
class StudyProgressService : public ChildService<StudyProgressService, AppType::Chinese>,  // first: the other base needs its file name
                             public ProgressStore<LiteracyProgressRow> {
public:
    StudyProgressService() : ProgressStore(FileOf("NewLessonProgress"), UserId()) {}

    void UpdateProgressForLevel(int levelId, StudyType studyType, int value, int star = 0);

    // The first level that is neither done nor skipped, tests aside. `nowLevelId` is taken as done.
    int StudyingLevel(int nowLevelId = 0);
    int OldStudyingLevel() { return ProgressStore::StudyingLevel(); }  // counts tests too, and ignores skips
    // Levels done or skipped, and tests whose five characters were all skipped.
    const std::vector<int>& StudyingLevelList() { return GetReached().list; }

    std::vector<Item> GetListNoExam();  // one record for each learned character
    int GetListNoExamOrNoSkip();        // how many of those the parents haven't ticked as known

    // If the level list doesn't say, level and character have the same number.
    static int GetLevleIdForWordId(int wordId);
    static int GetWordIdForLevleId(int levelId);

    // Merges with the server after a login. Levels in the old format, each worth six of today's, are taken over once.
    Task<Result<>> Merge();
    // Asks the server first. `callback` runs with true once the reset is done.
    void ResetProgress(std::function<void(bool)> callback = {});

private:
    struct Reached {
        uint64_t progress = 0, skipped = 0, levels = 0;  // versions of the lists from which it was made
        std::vector<int> list;
        std::vector<bool> has;  // by level
    };
    const Reached& GetReached();
    Task<> TakeOldFormat();
    Task<> BatchUpdateCloud();
    Task<> Reset(std::function<void(bool)> callback);

    Reached reached;
};

// The old format: each of its levels held five of today's and their test.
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

// The server calls, under the names that callers use.
struct StudyProgressDal : ProgressDal<LiteracyProgressRow> {
    static Task<bool> BatchAddProgress(std::string strJson);
};
using StudyProgressDal_Old = ProgressDal<OldProgressRow>;
