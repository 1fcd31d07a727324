/*
 * Runs the stage at the end of an English lesson: the result is recorded, the coins are shown, and
 * the buttons appear some seconds later. `Record` may already have run before this scene opens;
 * the lesson it keeps in the static `written` makes the second call return at once, and `ShowGold`
 * takes the coins from there. The ways out share `isLeaving`, so that only the first tap loads a
 * scene.
 */
#include "courses/english/main/english_level_over_behaviour.h"

#include "courses/level/level_scene_helper.h"
#include "content/level_catalogues.h"
#include "engine/scene/template.h"
#include "progress/limits/study_limiter.h"
#include "progress/rewards/gold_behaviour.h"
#include "progress/stores/english_study_progress_service.h"
#include "shell/game_manager.h"
#include "share/share.h"
#include "shell/package_scene_helper.h"
#include "shell/services.h"

SC_CLASS(EnglishLevelOverBehaviour, Component, buttons, Record, ClickReturn, ClickRePlay, ClickShare)

void EnglishLevelOverBehaviour::Record() {
    int lesson = LevelSceneHelper::LevelId;
    if (written.Find(lesson)) return;
    auto& progress = EnglishStudyProgressService::getInstance();
    // Asked before the progress is updated below, so it tells whether the lesson was complete
    // earlier. A replay of a completed lesson leaves the last completion time as it is.
    if (!progress.CompleteGame(lesson)) EnglishStudyTimeService::getInstance().SetLastCompleteTime();
    progress.UpdateProgressForLevel(lesson, EnglishStudyType::Game, 1);
    GoldService::getInstance().Earn(AddGoldType::Game, written.Keep(lesson, GoldBehaviour::CoinsFor(AddGoldType::Game)), lesson);
}

void EnglishLevelOverBehaviour::OnStart() {
    Record();
    ShowGold();
    constexpr int kUntilCoinsAreThere = 3;
    After(kUntilCoinsAreThere, [this] { buttons->SetActive(true); });
}

void EnglishLevelOverBehaviour::ShowGold() const {
    auto* panel = Spawn("Prefabs/Gold/CanvasGold")->Need<GoldBehaviour>();
    panel->Earned = written.Take();
    panel->AutoHideGold = panel->ShowMask = false;
    panel->ShowGoldPig();
}

void EnglishLevelOverBehaviour::ClickReturn() {
    if (std::exchange(isLeaving, true)) return;
    GameManager::Instance()->HideBtnBack();
    PackageSceneHelper::LoadScene("EnglishMainSceneNew", true);
}
void EnglishLevelOverBehaviour::ClickRePlay() {
    // Comes before `isLeaving` is set here, since `ClickReturn` sets it itself and would return at
    // once if it were already true.
    if (StudyTime::Of(currentAppType).IsTimeUp()) return ClickReturn();
    if (!std::exchange(isLeaving, true)) LevelSceneHelper::LoadCardScene();
}

void EnglishLevelOverBehaviour::ClickShare() {
    int lesson = LevelSceneHelper::LevelId;
    auto picture = EnglishLevelResService::getInstance().GetGamePath(lesson) + "Share/share.png";
    GetOrAdd<Share>()->SharePoster(buttons->Parent(), {PosterKind::EnglishLevel, lesson, picture});
}
