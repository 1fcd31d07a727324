#pragma once
#include "shell/services.h"

// Tells the servers which parts of the app a child uses. Reports are sent in the background, and neither stored nor repeated.
class StatsService {
public:
    enum class ModuleType { Main, Game, Book, Setting, Fish = 5, Spell, EnglishBook, AppList, Exam, Dictionary, Radical, Poem };
    enum class SubModuleType { None, BookRead, BookFollowRead };

    static StatsService& Instance();
    static StatsService& GetInstance() { return Instance(); }

    // Goes to the servers of the open course. Does nothing in the Pinyin and knowledge courses.
    void ModuleClick(ModuleType module, int levelId = 0, SubModuleType subModule = SubModuleType::None);
    void ModuleProgress(int levelId, LessonType lessonType);  // a literacy level's module is done,
    void ModuleSkin(int levelId, LessonType lessonType);      // was skipped,
    void LevelProgress(int levelId);                          // or the whole level is done
};
SC_ENUM(StatsService::ModuleType, Main, Game, Book, Setting, Fish, Spell, EnglishBook, AppList, Exam, Dictionary, Radical, Poem)
SC_ENUM(StatsService::SubModuleType, None, BookRead, BookFollowRead)

// The same for parts that only the English course has, whichever course is open.
class EnglishStatsService {
public:
    enum class ModuleType { Main, Game, Book, Song, Spell, WordCard, Fish, Assessment = 8, AppList, Setting };
    using SubModuleType = StatsService::SubModuleType;

    static EnglishStatsService& GetInstance();
    void ModuleClick(ModuleType module, int levelId = 0, SubModuleType subModule = SubModuleType::None);
};
SC_ENUM(EnglishStatsService::ModuleType, Main, Game, Book, Song, Spell, WordCard, Fish, Assessment, AppList, Setting)

// The same for the Pinyin course. Only code modules use it.
class StatsServicePinYin {
public:
    using ModuleTypeSpell = EnglishStatsService::ModuleType;  // the same parts under the same names
    using SubModuleTypeSpell = StatsService::SubModuleType;

    static void ModuleClick(ModuleTypeSpell module, int levelId = 0, SubModuleTypeSpell subModule = SubModuleTypeSpell::None);
};
