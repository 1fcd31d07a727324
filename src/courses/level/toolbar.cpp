/*
 * Drives the bar of a literacy level: which buttons and tabs show, the pause, and the ways out of
 * a module. SetStatus decides the layout from playType, the status and what OnWake read about
 * skipping. The pause button toggles between SetPause and SetPlay, which keep isPause, the icon
 * and ScenePause in step. Back, previous and next end in an Action that the level has put in, and
 * resume play before they call it. The speaker methods pass their calls on to toolBarSpeaker.
 */
#include "courses/level/toolbar.h"

#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/ui/text.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/scene_pause.h"

SC_CLASS(Toolbar, Component, statusLesson, current, btnPause, btnPre, btnNext, spritePlay, spritePause, toolBarSpeaker, PanelConfirm,
         audioDub, isPause, SetStatus, ClickBack, ClickGoBack, ClickContinue, ClickPre, ClickNext, ClickPause)

namespace {

// `label` is the name of a child of statusLesson, `character` the text that the marker shows while
// it stands on that tab.
struct Tab {
    const char *label, *character;
};
constexpr Tab kTabs[] = {{"textRecognize", "认"}, {"textLesson", "学"}, {"textPractise", "练"}, {"textWrite", "写"}};

}  // namespace

void Toolbar::OnWake() {
    // With nothing stored the value is 2, for which HidesNext is false.
    passTeaching = Preferences::GetInt(UserDefaultKey::PassTeaching, 2);
    // Read once, so LevelId has to be set before the bar wakes, and finishing the level later
    // doesn't change the answer for this bar.
    isFirstStudy = !StudyProgressService::getInstance().CompleteGame(LevelSceneHelper::LevelId);
}

void Toolbar::OnDestroy() {
    if (isPause) ScenePause::End();
}

bool Toolbar::HidesNext() const { return passTeaching == 1 || (passTeaching == 0 && isFirstStudy); }

// Reads playType, which must be set before. A normal level in Recognize gets pause, tabs and
// perhaps next, but no previous. Exam keeps only the pause button, and a Dictionary or Stroke game
// shows none of these parts.
void Toolbar::SetStatus(ToolbarStatus status) {
    bool isWhole = playType != LevelPlayType::Dictionary && playType != LevelPlayType::Stroke;
    bool isModule = isWhole && status != ToolbarStatus::Exam;
    btnPause->SetActive(isWhole);
    btnPre->SetActive(isModule && status != ToolbarStatus::Recognize);
    btnNext->SetActive(isModule && !HidesNext());
    statusLesson->SetActive(isModule);
    current->SetActive(isModule);
    if (!isModule) return;
    // The status is used as an index, so the order of kTabs must follow the values of
    // ToolbarStatus.
    auto& tab = kTabs[int(status)];
    current->Need<Text>("Text")->text = tab.character;
    auto place = current->LocalPosition();
    place.x = statusLesson->Need(tab.label)->LocalPosition().x;
    current->SetLocalPosition(place);
}

// ---------- The word that is asked for

void Toolbar::ShowSpeaker(int wordIndex, bool showWord) {
    toolBarSpeaker->object->SetActive(true);
    toolBarSpeaker->ShowSpeaker(wordIndex, showWord);
}
void Toolbar::StopSpell() { toolBarSpeaker->StopSpeaker(); }
void Toolbar::HideSpell() { toolBarSpeaker->object->SetActive(false); }
void Toolbar::PlayAudioPath(AudioSource* audioSource, const std::string& audioPath, Action actionPlayEnd) {
    toolBarSpeaker->PlayAudioPath(audioSource, audioPath, std::move(actionPlayEnd));
}
void Toolbar::PlayAudioClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd) {
    toolBarSpeaker->PlayAudioClip(audioSource, std::move(audioClip), std::move(actionPlayEnd));
}

// ---------- Pause

void Toolbar::ShowPaused(bool paused) {
    isPause = paused;
    btnPause->Need<Image>("Icon")->sprite = paused ? spritePlay : spritePause;
    object->Need("Held")->SetActive(paused);
}
void Toolbar::SetPause() {
    if (LevelSceneHelper::ForbidPauseScene) return;
    ShowPaused(true);
    ScenePause::Begin(audioDub.Get(), WhileHere([this] { ClickContinue(); }));
}
void Toolbar::SetPlay() {
    ShowPaused(false);
    ScenePause::End();
}
void Toolbar::ClickPause() {
    if (isPause) SetPlay();
    else SetPause();
}

// ---------- Leaving and skipping

void Toolbar::ClickBack() {
    // Only the first run of a normal level asks before leaving. A level that was done before, or
    // another play type, is left at once.
    if (playType != LevelPlayType::Normal || !isFirstStudy) return Leave();
    SetPause();
    PanelConfirm->SetActive(true);
    AudioHelper::PlayAudio(audioDub.Get(), "Level/toolbar_goback");
}
void Toolbar::ClickGoBack() {
    SetPlay();
    Leave();
}
// Also runs as the callback given to ScenePause::Begin, so it has to work when PanelConfirm was
// never opened. Stopping audioDub cuts off the question if it is still being spoken.
void Toolbar::ClickContinue() {
    SetPlay();
    PanelConfirm->SetActive(false);
    audioDub->Stop();
}
void Toolbar::Leave() {
    // Copied first, because ActionBack belongs to the component whose object the next line
    // destroys.
    auto leave = ActionBack;
    Destroy(object);
    if (!leave) return;
    GameManager::Instance()->HideBtnBack();
    leave();
}

void Toolbar::ClickPre() {
    if (LevelSceneHelper::ForbidPauseScene) return;
    SetPlay();
    if (ActionPre) ActionPre();
}
void Toolbar::ClickNext() {
    if (LevelSceneHelper::ForbidPauseScene) return;
    SetPlay();
    if (ActionNext) ActionNext();
}
