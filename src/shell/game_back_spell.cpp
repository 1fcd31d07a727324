/*
 * Runs the back button and the play/pause bar of the Pinyin course. The time scale itself is the
 * pause flag: 0 means paused, and there is no field beside it. In a game, a tap opens the tips
 * panel and pauses through `OnGameState`; `OnContinue` and `OnExit` close the panel and set time
 * going again. In other scenes the button leaves or asks first.
 */
#include "shell/game_back_spell.h"

#include "engine/scene/scenes.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_CLASS(GameBackBehaviourSpell, GameBackBehaviour, panelBackTips, panelButtonBar, playSprite, pauseSprite,
         playStateImage, ShowButtonBar, HideButtonBar, OnExit, OnContinue, OnGameState, exit)

void GameBackBehaviourSpell::HideBtnBack() {
    GameBackBehaviour::HideBtnBack();
    HideButtonBar();
}
void GameBackBehaviourSpell::HideBtnBackNoStatus() {
    GameBackBehaviour::HideBtnBackNoStatus();
    HideButtonBar();
}

bool GameBackBehaviourSpell::ShowButtonBar(const std::string& sceneName) {
    if (!sceneName.starts_with("scene") && !sceneName.starts_with("writescene_")) return false;
    panelButtonBar->SetActive(true);
    ShowPaused(false);
    return true;
}
// Both ways of hiding the back button end here, so hiding it also resumes a paused game.
void GameBackBehaviourSpell::HideButtonBar() {
    panelButtonBar->SetActive(false);
    if (Time::Scale() == 0) OnContinue();  // no button could end the pause any more
}

void GameBackBehaviourSpell::ClickBtnBack() {
    auto& scene = ActiveSceneName();
    if (scene.starts_with("scene") || scene.starts_with("writescene")) {
        panelBackTips->SetActive(true);
        return OnGameState(true);
    }
    if (NoAlertMsg) return Leave();
    if (ActionReset) return;
    Ref(GameManagerSpell::Instance())->AskToLeave(WhileHere([this] { exit(); }));
}

// With `isExit` false this toggles: scale 1 becomes 0, and 0 becomes 1. With `isExit` true it can
// only pause: 1 becomes 0, and 0 stays 0. Any scale other than 0 counts as running, and resuming
// sets 1.
void GameBackBehaviourSpell::OnGameState(bool isExit) {
    Log("OnGameState = " + NumberText(Time::Scale()));
    bool isPaused = Time::Scale() == 0;
    if (!isPaused || !isExit) {
        Time::SetScale(isPaused ? 1 : 0);
        ShowPaused(!isPaused);
    }
    for (auto* source : FindAll<AudioSource>())
        if (source->object->Root()->tag != "GameManager") source->pitch = Time::Scale();  // host sounds go on, such as the button's click
}

void GameBackBehaviourSpell::ShowPaused(bool isPaused) {
    playStateImage->sprite = isPaused ? playSprite : pauseSprite;
    panelButtonBar->Need("Held")->SetActive(isPaused);
}

void GameBackBehaviourSpell::OnContinue() {
    panelBackTips->SetActive(false);
    OnGameState(false);
}

void GameBackBehaviourSpell::OnExit() {
    panelBackTips->SetActive(false);
    // The scale is shared by all scenes, so it must be back at 1 before the next one opens.
    Time::SetScale(1);
    ShowPaused(false);
    if (NoAlertMsg) Leave();
    else if (!ActionReset) exit();
}

void GameBackBehaviourSpell::exit() {
    // A given `ActionBack` takes precedence and leaves `quitType` untouched for a later exit.
    if (ActionBack) return Leave();
    HideBtnBack();
    // Reading `quitType` also resets it to `Main`, so a destination serves for one exit. After
    // `ReadList` has led to the reading list, the next exit goes to the main scene unless somebody
    // sets the type again.
    switch (std::exchange(ApplicationUtilSpell::quitType, QuitTypeSpell::Main)) {
        case QuitTypeSpell::ReadList: return LoadSpellScene("ReadListScene", true);
        case QuitTypeSpell::WriteList:
            Ref(GameManagerSpell::Instance())->Start(LevelResources::removeSpell());
            LoadSpellScene("WriteListScene", true);
            return;
        case QuitTypeSpell::SpellList: return LoadSpellScene("SpellListScene", true);
        case QuitTypeSpell::ExamList: return LoadSpellScene("ExamListScene", true);
        default: SpellNavigation::GoMainScene(true);
    }
}
