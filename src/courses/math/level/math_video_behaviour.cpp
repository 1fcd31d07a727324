/*
 * Shows the controls around a film, hides them after a delay, and leads on when all films have
 * been seen. `ShowControls` is the one place that switches them and records the state in
 * `fullScreen`; the timer and the taps go through it. A `LevelId` below 1 means that the films run
 * outside a level, without tool bar or coins.
 */
#include "courses/math/level/math_video_behaviour.h"

#include "courses/level/level_scene_helper.h"
#include "shell/game_manager.h"

SC_CLASS(MathVideoBehaviour, LevelFilms, ClickFilm)

namespace {

constexpr double kUntilFullScreen = 5;
constexpr int kCoinsOfFilms = 10;

}  // namespace

void MathVideoBehaviour::OnStart() {
    if (LevelSceneHelper::LevelId > 0) {
        LevelSceneHelper::SetLevelToolStatus("MathVideoScene");
        LevelSceneHelper::ShowLevelTool();
    }
    LevelFilms::OnStart();
}

// No countdown yet: it starts with the first picture, so the controls stay while the film is being
// opened.
void MathVideoBehaviour::BeginFilm() { ShowControls(true); }

void MathVideoBehaviour::AllSeen() {
    // Otherwise the timer could still hide the controls during the award or after it.
    untilFullScreen.Stop();
    if (LevelSceneHelper::LevelId < 1 || !haveVideoFile) return GoOn();
    LevelSceneHelper::ShowGoldCollector(kCoinsOfFilms, 0, WhileHere([this] { GoOn(); }), false);
}

// After the lesson, the first game follows even if it hasn't been queued.
void MathVideoBehaviour::GoOn() {
    // Scenes that are already queued take precedence over both fixed destinations.
    if (LoadingCtrl::getInstance().HaveScene()) return LevelSceneHelper::GoLoading();
    if (IsLesson()) LevelSceneHelper::LoadScene("scene_2");
    else LevelSceneHelper::ActionBack();
}

// ---------- Controls

void MathVideoBehaviour::ShowControls(bool shown) {
    fullScreen = !shown;
    if (IsLesson()) return shown ? LevelSceneHelper::ShowLevelTool() : LevelSceneHelper::HideLevelTool();
    controls->SetActive(shown);
    auto* host = GameManager::Instance();
    if (shown) host->ShowBtnBack();
    else host->HideBtnBack();
}
void MathVideoBehaviour::ShowControlsFor() {
    ShowControls(true);
    // Without this, showing the controls again after 3 s would let the old timer hide them 2 s
    // later.
    untilFullScreen.Stop();
    untilFullScreen = After(kUntilFullScreen, [this] { ShowControls(false); });
}

void MathVideoBehaviour::ClickFilm() {
    if (LevelSceneHelper::IsShowToolPanel()) return;
    untilFullScreen.Stop();
    if (fullScreen) ShowControlsFor();
    else ShowControls(false);
}
