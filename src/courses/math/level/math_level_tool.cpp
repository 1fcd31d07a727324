/*
 * Connects the tool bar's buttons to the actions that the level has put into `ActionPre`,
 * `ActionNext` and `ActionBack`. `SetStatus` is called for a scene and decides which step and
 * buttons are visible. The buttons first close a pause that may be open, then act. The pause
 * dialog's visibility doubles as the flag for a running pause.
 */
#include "courses/math/level/math_level_tool.h"

#include "base/preference_keys.h"
#include "courses/level/level_scene_helper.h"
#include "engine/io/preferences.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/game_manager.h"
#include "shell/scene_pause.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(LevelTool, Component, ActionBack, ActionReset, ActionPre, ActionNext, TotalScene)
SC_CLASS(MathLevelTool, LevelTool, imgKnow, imgLesson, imgGame, btnPre, btnNext, textTitle, backPanel, passTeaching, isFirstStudy, sceneNums,
         Show, SetStatus, IsShowToolPanel, ClickPause, ClickContinue, ClickPre, ClickNext, ClickReturn)

namespace {

struct Installation {
    // Runs during static initialisation and gives the shared level code its way to store progress
    // for maths.
    Installation() {
        LevelTool::updateSceneProgress = [](int levelId, const std::string& sceneName, int total, int finished) {
            MathSceneProgressService::getInstance().UpdateProgressForScene(levelId, sceneName, total, finished);
        };
    }
} installation;

}  // namespace

void MathLevelTool::OnWake() {
    KeepAcrossScenes(object);
    ShrinkOnTablet(backPanel, 0.8f);
    passTeaching = Preferences::GetInt(MathUserDefaultKey::PassTeaching, 2);
    // Read once, so `LevelId` must be set before the bar awakes, and completing the level doesn't
    // change it during this visit.
    isFirstStudy = !MathStudyProgressService::getInstance().CompleteGame(LevelSceneHelper::LevelId);
}
void MathLevelTool::OnDestroy() {
    // Ends a pause that is still open when the bar goes; `ClickReturn` has closed it by then.
    if (IsShowToolPanel()) ScenePause::End();
}

void MathLevelTool::SetStatus(LevelToolStatus status, int sceneNum) {
    using enum LevelToolStatus;
    sceneNums = sceneNum;
    imgKnow->SetActive(status == Know);
    imgLesson->SetActive(status == Lesson);
    imgGame->SetActive(status == Game);
    for (auto* part : {"imgStatus", "imgTitle"}) object->Need(part)->SetActive(status != End);
    // With setting 0 the button appears in lessons once the level has been completed; outside
    // lessons no setting hides it.
    bool hidesNext = status == Lesson && (passTeaching == 1 || (passTeaching == 0 && isFirstStudy));
    btnPre->SetActive(status != End && sceneNum != 1);
    btnNext->SetActive(status != End && !hidesNext);
}

// ---------- Pause

void MathLevelTool::ClickPause() {
    if (IsShowToolPanel()) return;
    ScenePause::Begin(nullptr, WhileHere([this] { EndPause(); }));
    backPanel->SetActive(true);
}
void MathLevelTool::EndPause(bool goesOn) {
    // Together with the check in `ClickPause`, this keeps `Begin` and `End` in pairs, however
    // often the buttons are tapped.
    if (!IsShowToolPanel()) return;
    ScenePause::End(goesOn);
    backPanel->SetActive(false);
}
void MathLevelTool::ClickContinue() { EndPause(); }

// ---------- Buttons

void MathLevelTool::ClickPre() {
    EndPause();
    if (!LevelSceneHelper::ForbidPauseScene && ActionPre) ActionPre();
}
void MathLevelTool::ClickNext() {
    EndPause();
    if (LevelSceneHelper::ForbidPauseScene) return;
    // With five scenes, scene 4 still calls `ActionNext` and scene 5 completes the level.
    if (sceneNums >= TotalScene) LevelSceneHelper::Complete();
    else if (ActionNext) ActionNext();
}
void MathLevelTool::ClickReturn() {
    EndPause(false);
    // Copied so that the call below doesn't depend on the object being destroyed.
    auto leave = ActionBack;
    Destroy(object);
    if (!leave) return;
    GameManager::Instance()->HideBtnBack();
    leave();
}
