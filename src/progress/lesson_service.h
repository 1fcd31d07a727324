#pragma once
#include <span>

// Which lessons the Pinyin levels have besides their game. The lessons of a kind are numbered through the whole course;
// a level has none, one or two of them.
class LessonService {
public:
    static LessonService& getInstance();

    bool CheckHaveWrite(int levelId) const { return Count(kWrite, levelId) > 0; }
    bool CheckHaveRead(int levelId) const { return Count(kRead, levelId) > 0; }
    bool CheckHaveSpell(int levelId) const { return Count(kSpell, levelId) > 0; }
    bool CheckHaveExam(int levelId) const { return Count(kExam, levelId) > 0; }
    bool CheckHaveSecondWrite(int levelId) const { return Count(kWrite, levelId) > 1; }
    bool CheckHaveSecondRead(int levelId) const { return Count(kRead, levelId) > 1; }
    bool CheckHaveSecondSpell(int levelId) const { return Count(kSpell, levelId) > 1; }
    bool CheckHaveSecondExam(int levelId) const { return Count(kExam, levelId) > 1; }

    // The level of the lesson with that number, from 1; 0 when there is none.
    int GetLevelIdForWriteIndex(int index) const { return LevelOf(kWrite, index); }
    int GetLevelIdForReadIndex(int index) const { return LevelOf(kRead, index); }
    int GetLevelIdForSpellIndex(int index) const { return LevelOf(kSpell, index); }
    int GetLevelIdForExamIndex(int index) const { return LevelOf(kExam, index); }
    bool CheckIsSecondWrite(int index) const { return IsSecond(kWrite, index); }
    bool CheckIsSecondRead(int index) const { return IsSecond(kRead, index); }
    bool CheckIsSecondSpell(int index) const { return IsSecond(kSpell, index); }
    bool CheckIsSecondExam(int index) const { return IsSecond(kExam, index); }

    // The level's first lesson; 0 when it has none.
    int GetWriteIdForLevelId(int levelId) const { return FirstOf(kWrite, levelId); }
    int GetReadIdForLevelId(int levelId) const { return FirstOf(kRead, levelId); }
    int GetSpellIdForLevelId(int levelId) const { return FirstOf(kSpell, levelId); }

private:
    // The level of each lesson.
    static constexpr int kWrite[] = {1, 2, 3, 5, 7, 7, 10, 10, 13, 14, 15, 16, 17, 18};
    static constexpr int kRead[] = {1, 2, 3, 5, 7, 7, 10, 10, 11, 11, 13, 13, 14, 15, 16, 17, 18, 20};
    static constexpr int kSpell[] = {4, 6, 8, 9, 12, 13, 14, 15, 16, 19, 19};
    static constexpr int kExam[] = {1, 2, 4, 6, 8, 9, 10, 11, 13, 14, 15, 16, 19, 20, 20};

    using Lessons = std::span<const int>;
    static int Count(Lessons lessons, int levelId);
    static int LevelOf(Lessons lessons, int index);
    static int FirstOf(Lessons lessons, int levelId);
    static bool IsSecond(Lessons lessons, int index);
};
