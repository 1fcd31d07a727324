#pragma once
#include "engine/ui/image.h"
#include "shell/game_back.h"

// The Pinyin course's back button. In its games a tap pauses the game and offers to leave or go on; a bar beside the
// button plays and pauses.
class GameBackBehaviourSpell : public GameBackBehaviour {
public:
    void HideBtnBack() override;
    void HideBtnBackNoStatus() override;
    bool ShowButtonBar(const std::string& sceneName);  // false if the scene isn't a game
    void HideButtonBar();

    void ClickBtnBack() override;
    void OnExit();      // the two choices
    void OnContinue();
    void OnGameState(bool isExit);  // plays or pauses; leaving never starts a paused game
    void exit();

    void OnWake() override {}

private:
    SC_PRIVATE;
    void ShowPaused(bool isPaused);  // also keeps touches from a paused game
    Ref<SceneObject> panelBackTips, panelButtonBar;
    Shared<Sprite> playSprite, pauseSprite;
    Ref<Image> playStateImage;
};
