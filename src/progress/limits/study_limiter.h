#pragma once
#include "shell/services.h"

// Sends a child to rest for five minutes once it has played a course for as long as its parents allow. There is one
// limiter per course; the host calls it once a second, and when the app goes to the background and comes back. A rest
// never interrupts anything but a Pinyin game, which starts over afterwards. A rest survives a restart of the program.
//
// It also remembers on which days new levels were finished: courses let a child begin one or two a day.
class StudyLimiter : public StudyTime {
public:
    struct Row;
    explicit StudyLimiter(const Row& row) : row(row) {}
    static StudyLimiter& Of(AppType);

    void BeginPlay() override;
    void PausePlay() override;
    void CheckPlayTime() override;
    bool IsTimeUp() override;
    void ResetPlayTime();  // ends the rest; the child returns to where it was

    void SetLastCompleteTime();  // a new level was finished today
    bool IsCompleteOnce() const;
    bool IsCompleteTwo() const;  // only for maths and knowledge

    void Forget() { isLoaded = false; }  // the next call reads the stored values again

private:
    void Load();
    void UpdateRestSetting();
    double PlayedSeconds();
    bool IsPlayed() const;
    bool CheckCanRestScene() const;
    bool IsRestOver() const;
    void BeginRest();
    void GoHome() const;
    void GoBack() const;
    void SetInRest(bool resting);
    void SetTotalPlayTime(int seconds);
    std::string Key(const std::string& name) const;
    std::string DayKey(bool second) const;

    const Row& row;
    bool isLoaded = false;
    int needRestTime = 0;  // in minutes; 0: no limit
    int lastPlayDay = 0, totalPlayTime = 0;  // seconds, before `beginTime`
    double beginTime = 0, beginRestTime = 0;
    bool inRest = false;
    bool catchUpRest = false;  // the program was restarted during a rest, and doesn't show its scene yet
    std::string preSceneName;
};

template <AppType type> struct StudyTimeOf {
    static StudyLimiter& getInstance() { return StudyLimiter::Of(type); }
};
using MathStudyTimeService = StudyTimeOf<AppType::Math>;
using EnglishStudyTimeService = StudyTimeOf<AppType::English>;
using KnowStudyTimeService = StudyTimeOf<AppType::Knowledge>;
using StudyTimeServiceSpell = StudyTimeOf<AppType::Spell>;

// No rest begins while one of these is active: for screens that a rest would spoil.
class Undisturbed : public Component {};

int DayOfYear();  // 1 to 366, by the local date
