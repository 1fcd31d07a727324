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

struct LiteracyProgressRow {
    using Record = StudyProgressInfo;
    static constexpr AppType course = AppType::Chinese;
    static constexpr int levels = 1439;
    static constexpr std::tuple rising{Rising{&Record::Game, 1}};
};

// Which literacy levels the child has done, and which is next: `StudyProgressService::getInstance().StudyingLevel()`.
class StudyProgressService : public ChildService<StudyProgressService, AppType::Chinese>,  // first: it knows the file
                             public ProgressStore<LiteracyProgressRow> {
public:
    StudyProgressService() : ProgressStore(FileOf("NewLessonProgress"), UserId()) {}

    void UpdateProgressForLevel(int levelId, StudyType studyType, int value, int star = 0);

    // The first level that is neither done nor skipped, tests aside. `nowLevelId` counts as done: what comes after it?
    int StudyingLevel(int nowLevelId = 0);
    // Done, skipped, and the tests of which all five characters were skipped.
    const std::vector<int>& StudyingLevelList() { return GetReached().list; }
    StudyProgressInfo GetCurrentStudy();

    std::vector<Item> GetListNoExam();  // one for each character that was learned
    int GetListNoExamOrNoSkip();        // how many of them the parents haven't ticked as known

    // What the level list doesn't say has the same number on both sides.
    static int GetLevleIdForWordId(int wordId);
    static int GetWordIdForLevleId(int levelId);

    // Merges with the server after a login. Levels of the old format, of which one was six, are taken over once.
    Task<Result<>> Merge();
    // Asks the server first. `callback` comes with true, when it is done.
    void ResetProgress(std::function<void(bool)> callback = {});

protected:
    Task<bool> Send(StudyProgressInfo record) override;

private:
    struct Reached {
        uint64_t progress = 0, skipped = 0, levels = 0;  // versions of the lists that it was made from
        std::vector<int> list;
        std::vector<bool> has;  // by level
    };
    const Reached& GetReached();
    Task<> Reset(std::function<void(bool)> callback);

    Reached reached;
};

// The calls for it.
struct StudyProgressDal {
    struct Progress {
        bool ok = false;
        std::string msg;
        std::vector<StudyProgressInfo> list;
        std::string userId;  // whose it is
    };
    static Task<Progress> GetStudyProgress();
    static Task<bool> UpdateProgress(StudyProgressInfo progressInfo);
    static Task<bool> BatchAddProgress(std::string strJson);
    static Task<ApiBoolValueInfo> ResetProgress();
};
