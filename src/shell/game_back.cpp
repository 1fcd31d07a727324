/*
 * Leads the child out of a level, through a button and a panel that pauses the game. A tap leaves
 * at once, opens the panel or asks aloud, depending on what was passed when the button was shown.
 * The panel gets copies of the button's actions. `OpenPanel` begins the pause and the panel owes
 * its end, which comes from `Close` or, failing that, from `OnDestroy`.
 */
#include "shell/game_back.h"

#include "base/application_util.h"
#include "engine/scene/template.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/scene_pause.h"
#include "shell/services.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(GameBackBehaviour, Component, isShow, ActionBack, ActionReset, NoAlertMsg, (ShowBtnBack, bool),
         SetBtnBackCustom, HideBtnBack, HideBtnBackNoStatus, GetIsShowStatus, ClickBtnBack)
SC_CLASS(GameBackPanel, Component, ActionBack, ActionReset, audioDub, ClickReturn, ClickReset, ClickContinue)

// ---------- Button

void GameBackBehaviour::OnWake() {
    if (currentAppType == AppType::English) return object->SetAnchoredPosition({80, -80});  // where the course's other screens have theirs
    bool isPad = ApplicationUtil::IsDeviceForPad();
    float scale = isPad ? 0.58f : 0.75f;
    object->SetLocalScale({scale, scale, 0});
    object->SetAnchoredPosition(isPad ? Vec2{52, -52} : Vec2{66, -56});
}

void GameBackBehaviour::ShowBtnBack(bool noAlertMsg) {
    object->SetActive(true);
    NoAlertMsg = noAlertMsg;
    isShow = true;
}

// Empty actions replace the old ones too, so a caller that passes none clears them.
void GameBackBehaviour::ShowBtnBack(Action actionBack, Action actionReset, bool noAlertMsg,
                                    const std::function<void(SceneObject*)>& actionCustom) {
    ActionBack = std::move(actionBack);
    ActionReset = std::move(actionReset);
    ShowBtnBack(noAlertMsg);
    SetBtnBackCustom(actionCustom);
}

void GameBackBehaviour::SetBtnBackCustom(const std::function<void(SceneObject*)>& actionCustom) {
    if (actionCustom) actionCustom(object);
}

void GameBackBehaviour::HideBtnBack() {
    HideBtnBackNoStatus();
    isShow = false;
}
void GameBackBehaviour::HideBtnBackNoStatus() { object->SetActive(false); }

// `NoAlertMsg` wins over `ActionReset`: with both set, a tap leaves without opening the panel.
void GameBackBehaviour::ClickBtnBack() {
    if (NoAlertMsg) return Leave();
    if (ActionReset) return OpenPanel();
    GameManager::Instance()->AskToLeave(WhileHere([this] { Leave(); }));
}

// Hides before it runs the action; the other way round, a button that the action shows for the
// next screen would vanish again.
void GameBackBehaviour::Leave() {
    HideBtnBack();
    if (Action leave = ActionBack) leave();  // copied first, since it may give the button new actions
}

void GameBackBehaviour::OpenPanel() {
    ScenePause::Begin();
    auto* panel = Spawn(CurrentScreens().backPanel, GameManager::Instance()->object);
    panel->Stretch();
    panel->SetLocalScale(1);
    auto* choice = panel->Need<GameBackPanel>();
    choice->ActionBack = ActionBack;
    choice->ActionReset = ActionReset;
}

// ---------- Panel

void GameBackPanel::OnWake() { ShrinkOnTablet(object, 0.8f); }
void GameBackPanel::OnStart() { AudioHelper::PlayAudio(audioDub, "Common/return"); }

void GameBackPanel::OnDestroy() {
    if (holdsGame) ScenePause::End(false);  // the host was replaced while the panel was open
}

// `holdsGame` is cleared before `Destroy`, or `OnDestroy` would end the same pause a second time.
void GameBackPanel::Close(bool goesOn) {
    holdsGame = false;
    ScenePause::End(goesOn);
    Destroy(object);
}

// Without an `ActionBack` the panel just closes and the button stays.
void GameBackPanel::ClickReturn() {
    Close();
    if (!ActionBack) return;
    GameManager::Instance()->HideBtnBack();
    ActionBack();
}

void GameBackPanel::ClickReset() {
    // Once the play time is up, playing again turns into leaving. This is checked before `Close`,
    // because `ClickReturn` closes the panel itself and the pause must end only once.
    if (StudyTime::Of(currentAppType).IsTimeUp()) return ClickReturn();
    Close();
    if (ActionReset) ActionReset();
}

void GameBackPanel::ClickContinue() { Close(true); }
