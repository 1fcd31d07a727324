#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// The button that floats over levels and leads out of them. The code that shows it decides what a tap does: leave at
// once, ask first, or (if the level can be played again) open a panel with the choice.
class GameBackBehaviour : public Component {
public:
    void ShowBtnBack(bool noAlertMsg);  // keeps the previous actions
    void ShowBtnBack(Action actionBack, Action actionReset, bool noAlertMsg,
                     const std::function<void(SceneObject*)>& actionCustom);
    void SetBtnBackCustom(const std::function<void(SceneObject*)>& actionCustom);
    virtual void HideBtnBack();
    virtual void HideBtnBackNoStatus();
    bool GetIsShowStatus() const { return isShow; }

    virtual void ClickBtnBack();

    void OnWake() override;

protected:
    SC_PRIVATE;
    void Leave();
    void OpenPanel();

    bool isShow = false;  // the button is wanted, though it may be hidden for a while
    Action ActionBack, ActionReset;
    bool NoAlertMsg = false;
};

// The choice to leave, play again or go on. The game is paused meanwhile.
class GameBackPanel : public Component {
public:
    Action ActionBack, ActionReset;

    void ClickReturn();
    void ClickReset();
    void ClickContinue();

    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    void Close(bool goesOn = false);
    Ref<AudioSource> audioDub;
    bool holdsGame = true;
};
