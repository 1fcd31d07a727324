/*
 * Decides when the controls over a lesson's films show and whether a film can be skipped. Changes
 * of view go through `SetFullScreen`, which switches the controls, the back button and the timer
 * together. Leaving full screen starts the timer of `HideSoon`, which ends in full screen again.
 */
#include "courses/english/main/english_video_behaviour.h"

#include "base/preference_keys.h"
#include "courses/level/level_scene_helper.h"
#include "engine/io/preferences.h"
#include "progress/stores/english_study_progress_service.h"
#include "shell/game_manager.h"

SC_CLASS(EnglishVideoBehaviour, LevelFilms, btnSkin, CheckFullScreen)

namespace {

constexpr float kSecondsOfControls = 5;
// The preference stores these as 0, 1 and 2, so their order must stay.
enum class Skipping { FromSecondTime, Never, Always };  // as parents set it

}  // namespace

void EnglishVideoBehaviour::OnStart() {
    // Read before the base class starts, because `CheckButtonSkin` needs it as soon as a film
    // begins.
    isFirstStudy = !EnglishStudyProgressService::getInstance().CompleteGame(LevelSceneHelper::LevelId);
    LevelFilms::OnStart();
}

void EnglishVideoBehaviour::CheckButtonSkin() {
    auto choice = Skipping(Preferences::GetInt(EnglishUserDefaultKey::PassTeaching));
    // Films other than the lesson's can be skipped whatever the setting.
    btnSkin->SetActive(!IsLesson() || choice == Skipping::Always || (choice == Skipping::FromSecondTime && !isFirstStudy));
}

void EnglishVideoBehaviour::FirstPicture() {
    if (!fullScreen) HideSoon();
}

void EnglishVideoBehaviour::AllSeen() {
    SetFullScreen(true);
    if (LoadingCtrl::getInstance().HaveScene()) LevelSceneHelper::GoLoading();
    else LevelSceneHelper::ActionBack();
}

// ---------- Controls

void EnglishVideoBehaviour::CheckFullScreen() { SetFullScreen(!fullScreen); }

void EnglishVideoBehaviour::HideSoon() {
    hiding.Stop();
    hiding = After(kSecondsOfControls, [this] { SetFullScreen(true); });
}

void EnglishVideoBehaviour::SetFullScreen(bool isFull) {
    fullScreen = isFull;
    hiding.Stop();
    controls->SetActive(!isFull);
    if (isFull) return GameManager::Instance()->HideBtnBack();
    GameManager::Instance()->ShowBtnBack();
    HideSoon();
}
