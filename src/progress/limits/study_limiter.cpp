#include "progress/limits/study_limiter.h"

#include <ctime>

#include "base/data_converter.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/scenes.h"
#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"

SC_CLASS(Undisturbed, Component)

struct StudyLimiter::Row {
    AppType type;
    const char *keyBegin, *keyEnd;  // of this course's keys, around literacy's name
    int minutes;                    // limit until parents choose one
    const char* restScene;
    const char* home;               // where play continues if the last scene is unknown
    bool forgivesOverrun;           // time played beyond the limit to finish a lesson is forgotten at the next start
    bool countsTwoLevels;
    bool waitsForLessons;           // false: a rest interrupts lessons, and the game starts over afterwards
};

namespace {

constexpr double kRestSeconds = 300;
constexpr char kDateFormat[] = "yyyy-MM-dd HH:mm:ss";

const StudyLimiter::Row kRows[] = {
    {AppType::Chinese,   "",      "",       0,  "RestScene",      "MainScene",           true,  false, true},
    {AppType::Spell,     "",      "_Spell", 60, "SpellRestScene", "MainNewScene",        false, false, false},
    {AppType::English,   "EN_",   "",       0,  "RestScene",      "EnglishMainSceneNew", false, false, true},
    {AppType::Math,      "Math_", "",       0,  "RestScene",      "MathMainScene",       true,  true,  true},
    {AppType::Knowledge, "Know_", "",       0,  "RestScene",      "BookList-ver2",       false, true,  true},
};
StudyLimiter limiters[] = {StudyLimiter(kRows[0]), StudyLimiter(kRows[1]), StudyLimiter(kRows[2]), StudyLimiter(kRows[3]),
                           StudyLimiter(kRows[4])};

// Lessons in packs. The program's own scenes contain `<Undisturbed/>` where no rest may begin.
constexpr std::string_view kLessons[] = {"scene", "recognizescene", "studyscene", "practisescene", "writescene"};
// Pinyin screens with a back button of their own.
constexpr std::string_view kWithoutBackButton[] = {"SpellMain", "SpellExamListScene", "ReadListScene", "SpellListScene",
                                                   "WriteListScene"};

bool BeginsWithAny(const std::string& name, std::span<const std::string_view> beginnings) {
    return std::ranges::any_of(beginnings, [&](std::string_view beginning) { return name.starts_with(beginning); });
}

struct Installation {
    Installation() {
        for (auto& row : kRows) StudyTime::Set(row.type, &StudyLimiter::Of(row.type));
    }
} installation;
StepHook forget{Phase::Shutdown, [] { for (auto& limiter : limiters) limiter.Forget(); }};

}  // namespace

int DayOfYear() {
    std::time_t local = std::time_t(Time::Wall() + Time::ZoneOffset());
    std::tm parts{};
    gmtime_r(&local, &parts);
    return parts.tm_yday + 1;
}

StudyLimiter& StudyLimiter::Of(AppType type) { return limiters[int(type)]; }

// ---------- What is stored

std::string StudyLimiter::Key(const std::string& name) const { return row.keyBegin + name + row.keyEnd; }

void StudyLimiter::SetInRest(bool resting) {
    inRest = resting;
    Preferences::SetInt(Key(UserDefaultKey::InRest), resting);
}
void StudyLimiter::SetTotalPlayTime(int seconds) {
    totalPlayTime = seconds;
    Preferences::SetInt(Key(UserDefaultKey::TotalPlayTime), seconds);
}

void StudyLimiter::Load() {
    if (std::exchange(isLoaded, true)) return;
    needRestTime = Preferences::GetInt(CourseOf(row.type).Key(UserDefaultKey::TimeLimit), row.minutes);
    lastPlayDay = Preferences::GetInt(Key(UserDefaultKey::LastPlayDay));
    totalPlayTime = std::max(0, Preferences::GetInt(Key(UserDefaultKey::TotalPlayTime)));
    beginTime = Time::Wall();
    beginRestTime = 0;
    preSceneName.clear();
    inRest = Preferences::GetInt(Key(UserDefaultKey::InRest)) == 1;
    if (inRest) Guarded("The rest's begin", [&] {
        beginRestTime = DataConverter::StringToDateTime(Preferences::GetText(Key(UserDefaultKey::BeginRestTime)), kDateFormat);
    });
    catchUpRest = inRest && !IsRestOver();
    if (inRest && !catchUpRest) SetInRest(false);
}

// Parents can change the limit while the child is in a level, too. The time played before `beginTime` is then forgotten,
// and in the Pinyin course all of it.
void StudyLimiter::UpdateRestSetting() {
    int minutes = Preferences::GetInt(CourseOf(row.type).Key(UserDefaultKey::TimeLimit), row.minutes);
    if (needRestTime == minutes) return;
    needRestTime = minutes;
    SetTotalPlayTime(0);
    if (row.type == AppType::Spell) beginTime = Time::Wall();
}

// ---------- Play

void StudyLimiter::BeginPlay() {
    Load();
    UpdateRestSetting();
    if (inRest) return;
    beginTime = Time::Wall();
    bool isNewDay = lastPlayDay != DayOfYear();
    if (isNewDay) {
        lastPlayDay = DayOfYear();
        Preferences::SetInt(Key(UserDefaultKey::LastPlayDay), lastPlayDay);
    }
    if (isNewDay || (row.forgivesOverrun && totalPlayTime > needRestTime * 60.0)) SetTotalPlayTime(0);
}

void StudyLimiter::PausePlay() {
    Load();
    if (inRest) return;
    if (IsPlayed()) SetTotalPlayTime(int(PlayedSeconds()));
    beginTime = Time::Wall();
}

double StudyLimiter::PlayedSeconds() {
    beginTime = std::min(beginTime, Time::Wall());  // the clock was set back
    return totalPlayTime + Time::Wall() - beginTime;
}

bool StudyLimiter::IsPlayed() const {
    return currentAppType == row.type && (row.type != AppType::Spell || SpellCourse::Instance().PlayType() == "1");
}

bool StudyLimiter::IsTimeUp() { return needRestTime > 0 && IsPlayed() && PlayedSeconds() > needRestTime * 60.0; }

void StudyLimiter::CheckPlayTime() {
    Load();
    UpdateRestSetting();
    if (currentAppType != row.type) return;
    if (!World::HasFocus()) beginTime = Time::Wall();  // another window is in use, or the computer has slept behind its lock
    if (inRest && IsRestOver()) return ResetPlayTime();
    if (inRest) {
        if (!catchUpRest || !CheckCanRestScene()) return;
        catchUpRest = false;
        if (row.type == AppType::Spell) preSceneName = ActiveSceneName();
        LoadScene(row.restScene);
    } else if (IsTimeUp() && CheckCanRestScene()) {
        BeginRest();
    } else if (IsPlayed()) {  // the program may end at any moment
        Preferences::SetInt(Key(UserDefaultKey::TotalPlayTime), int(PlayedSeconds()) / 60 * 60);
    }
}

// ---------- Rest

// A rest that begins in the future is over too: the clock was set back, and nobody should rest for a day.
bool StudyLimiter::IsRestOver() const {
    double seconds = Time::Wall() - beginRestTime;
    return seconds > kRestSeconds || seconds < 0;
}

bool StudyLimiter::CheckCanRestScene() const {
    bool isInLesson = row.waitsForLessons && BeginsWithAny(ActiveSceneName(), kLessons);
    if (isInLesson || FindComponent<Undisturbed>()) return false;
    return row.type == AppType::Spell || !GameManager::Instance()->IsShowTransition;
}

void StudyLimiter::BeginRest() {
    beginTime = beginRestTime = Time::Wall();
    SetTotalPlayTime(0);
    SetInRest(true);
    Preferences::SetText(Key(UserDefaultKey::BeginRestTime), DataConverter::TimeStampToString(beginRestTime, kDateFormat));
    preSceneName = ActiveSceneName();
    if (row.type != AppType::Spell) {
        GameManager::Instance()->HideBtnBackNoStatus();
        if (LevelSession::showTools) LevelSession::showTools(false);
    } else if (auto* host = GameManagerSpell::Instance()) {
        host->HideBtnBack();
    }
    LoadScene(row.restScene);
}

void StudyLimiter::ResetPlayTime() {
    Load();
    if (!inRest) return;  // it has ended while a parent was still at the gate
    beginTime = Time::Wall();
    SetInRest(false);
    SetTotalPlayTime(0);
    catchUpRest = false;
    if (ActiveSceneName() != row.restScene) return;  // the child has left it in another way, by a logout for instance
    if (preSceneName.empty() || preSceneName.starts_with(row.home)) return GoHome();
    GoBack();
}

void StudyLimiter::GoHome() const {
    switch (row.type) {
        case AppType::Chinese: return PackageSceneHelper::LoadMainScene();
        case AppType::Spell:
            if (auto* host = GameManagerSpell::Instance()) host->HideBtnBack();
            return OpenScene(row.home);
        default: PackageSceneHelper::LoadScene(row.home, true);
    }
}

void StudyLimiter::GoBack() const {
    OpenScene(preSceneName);
    if (row.type == AppType::Spell) {
        auto* host = GameManagerSpell::Instance();
        if (!host || BeginsWithAny(preSceneName, kWithoutBackButton)) return;
        host->ShowBtnBack();
        host->ShowButtonBar(preSceneName);
        return;
    }
    auto* host = GameManager::Instance();
    if (host->GetIsShowStatus()) host->ShowBtnBack();
    if (LevelSession::showTools) LevelSession::showTools(true);
}

// ---------- The day's new levels

std::string StudyLimiter::DayKey(bool second) const {
    std::string name = std::string("UserDefaultKey_LastCompleteDay") + row.keyEnd + (second ? "_Two_" : "_");
    return row.keyBegin + name + CourseOf(row.type).Session().UserId();
}
void StudyLimiter::SetLastCompleteTime() {
    Preferences::SetInt(DayKey(row.countsTwoLevels && IsCompleteOnce()), DayOfYear());
}
bool StudyLimiter::IsCompleteOnce() const { return Preferences::GetInt(DayKey(false)) == DayOfYear(); }
bool StudyLimiter::IsCompleteTwo() const { return Preferences::GetInt(DayKey(true)) == DayOfYear(); }
