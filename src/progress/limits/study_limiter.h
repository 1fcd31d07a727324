#pragma once
#include "shell/services.h"

// Sends a child to rest for five minutes once it has played a course for as long as its parents allow. There is one per
// course; the host calls it once a second, and when the app goes away and comes back. A rest begins only where it
// interrupts nothing but a game of Pinyin, which begins anew after it, and outlives a restart of the program.
//
// It also remembers which days had new levels: courses let a child begin one or two of them a day.
class StudyLimiter : public StudyTime {
public:
    struct Row;
    explicit StudyLimiter(const Row& row) : row(row) {}
    static StudyLimiter& Of(AppType);

    void BeginPlay() override;
    void PausePlay() override;
    void CheckPlayTime() override;
    bool IsTimeUp() override;
    void ResetPlayTime();  // the rest is over, and the child goes back to where it was

    void SetLastCompleteTime();  // a new level was done today
    bool IsCompleteOnce() const;
    bool IsCompleteTwo() const;  // English and Pinyin don't count so far

    void Forget() { isLoaded = false; }  // the next call reads what is stored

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
    int lastPlayDay = 0, totalPlayTime = 0;  // seconds before this stretch
    double beginTime = 0, beginRestTime = 0;
    bool inRest = false;
    bool catchUpRest = false;  // the program was restarted during a rest, whose scene isn't shown yet
    std::string preSceneName;
};

template <AppType type> struct StudyTimeOf {
    static StudyLimiter& getInstance() { return StudyLimiter::Of(type); }
};
using MathStudyTimeService = StudyTimeOf<AppType::Math>;
using EnglishStudyTimeService = StudyTimeOf<AppType::English>;
using KnowStudyTimeService = StudyTimeOf<AppType::Knowledge>;
using StudyTimeServiceSpell = StudyTimeOf<AppType::Spell>;

// While one of these is active no rest begins: what shows there would be for nothing.
class Undisturbed : public Component {};

int DayOfYear();  // 1 to 366, by the local date
