/*
 * Rewards a completed level with its cup and stars, and records the result. OnStart has WriteDown
 * store the progress and then takes what it noted: whether the level is new and whether the guide
 * leads on. OnFrame waits for the cup's animation, after which ShowStar reveals the stars and the
 * close button and starts the praise. Closing leads to the main scene, sharing to the share scene.
 */
#include "courses/pinyin/cup_behaviour.h"

#include "base/preference_keys.h"
#include "content/spell_catalogue.h"
#include "courses/pinyin/level_manager.h"
#include "engine/io/preferences.h"
#include "progress/lesson_service.h"
#include "progress/limits/study_limiter.h"
#include "progress/rewards/cups.h"
#include "progress/stores/progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager_spell.h"
#include "shell/open_scene.h"
#include "shell/spell_scenes.h"

SC_CLASS(CupBehaviour, Component, jb1, zi1, animator, stars, btnShare, btnClose, guide, audioEffects, OnClose, OnShare, OnClickGuide)

namespace {

// After these levels, the course's guide has something new to say.
struct GuideStep {
    // Once `level` is completed, a guide status less than `below` is raised to `status`.
    int level, below, status;
};
// After level 3, for example, a status of 4 becomes 6, while a status of 6 or more stays.
constexpr GuideStep kGuideSteps[] = {{1, 3, 4}, {3, 6, 6}, {4, 8, 8}};

constexpr int kMostStars = 3, kFetchesAhead = 3, kDone = 100;

// Clamped to the levels that have a cup, since the number is used to look up its picture and name.
int OpenLevel() { return std::clamp(LevelManager::getInstance().LevelId, 1, CupDal::kCount); }

void MarkNewLists(int level) {
    auto& lessons = LessonService::getInstance();
    // Flags are only set here; a list without news keeps the flag it has.
    for (auto [key, isNew] : {std::pair(AppConstSpell::UserDefault_IndicateRead, lessons.CheckHaveRead(level)),
                              std::pair(AppConstSpell::UserDefault_IndicateSpell, lessons.CheckHaveSpell(level)),
                              std::pair(AppConstSpell::UserDefault_IndicateExam, lessons.CheckHaveExam(level))})
        if (isNew) Preferences::SetInt(key, 1);
}

// Returns true if the guide leads on from here, rather than the next level.
bool Guide(int level) {
    auto* step = std::ranges::find(kGuideSteps, level, &GuideStep::level);
    if (step == std::end(kGuideSteps)) {
        MarkNewLists(level);
        return false;
    }
    // The guide has already passed this point, so the status must not fall back.
    if (Preferences::GetInt(AppConstSpell::UserDefault_GuideStatus) >= step->below) return false;
    Preferences::SetInt(AppConstSpell::UserDefault_GuideStatus, step->status);
    return true;
}

}  // namespace

void CupBehaviour::OnStart() {
    level = OpenLevel();
    star = std::clamp(LevelManager::Star, 0, kMostStars);
    auto* host = GameManagerSpell::Instance();
    if (host) host->HideButtonBar();
    CupDal::Show(*jb1, level, true);
    zi1->text = CupDal::GetCupName(level);
    btnShare->SetActive(SceneExists("ShareScene"));
    // Without stars, the object stays hidden, and ShowStar and Praise skip the animation and the
    // sound for them.
    stars->object->SetActive(star > 0);
    // WriteDown must come before Take, which collects the result it keeps.
    WriteDown(star);
    now = written.Take();
    // Levels 1 to 3 don't start a download in the background; from level 4 on they do, if there is
    // a host.
    auto* ahead = host && level > kFetchesAhead ? host->GetDownloadLevelBehaviour() : nullptr;
    if (ahead) static_cast<DownloadLevelBehaviour*>(ahead)->BackgroundDownloadRes(false);
}

void CupBehaviour::WriteDown(int stars) {
    int level = OpenLevel();
    // A result that is already kept for this level isn't written again.
    if (written.Find(level)) return;
    auto& progress = ProgressService::getInstance();
    // Has to be asked before the progress is updated below, which would make a first completion
    // look like a repeated one.
    bool isNew = !progress.CompleteGame(level);
    if (isNew) {
        Log("firstCompleteLevel");
        StudyTimeServiceSpell::getInstance().SetLastCompleteTime();
    }
    progress.UpdateProgressForLevel(level, LevelResTypeSpell::Game, kDone, std::clamp(stars, 0, kMostStars));
    // Guide changes the stored status, so it is called only for a first completion.
    auto& worth = written.Keep(level, {isNew, isNew && Guide(level)});
    // After level 5 this is 6, or 0 if the guide takes over.
    ApplicationUtilSpell::quitForLevelId = worth.isGuided ? 0 : level + 1;
}

void CupBehaviour::OnFrame() {
    constexpr float kAlmostIn = 0.99f;
    // isShowStar makes sure that this happens once, although the condition stays true in later
    // frames.
    if (!isShowStar && animator->IsInState("jb1") && animator->NormalizedTime() >= kAlmostIn) ShowStar();
}

void CupBehaviour::ShowStar() {
    isShowStar = true;
    if (star > 0) stars->Play(std::to_string(star));
    btnClose->SetActive(true);
    Praise();
    // The hint points to sharing, so it needs the share button to be visible.
    if (now.isGuided && level == 1 && btnShare->IsActive()) guide->SetActive(true);
}

void CupBehaviour::Praise() {
    auto praiseStars = WhileHere([this] {
        if (star > 0) AudioHelper::PlayAudio(audioEffects, "cup/cup_star" + std::to_string(star));
    });
    // On a first completion, the sound for the stars waits until the one for the level has ended,
    // so that they don't overlap.
    if (now.isNew) AudioHelper::PlayAudio(audioEffects, "cup/cup_level_" + std::to_string(level), praiseStars);
    else praiseStars();
}

void CupBehaviour::OnClose() { SpellNavigation::GoMainScene(true); }
void CupBehaviour::OnShare() { LoadSpellScene("ShareScene", true); }
void CupBehaviour::OnClickGuide() {
    guide->SetActive(false);
    OnShare();
}
