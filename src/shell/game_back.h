#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// The button that floats over levels and leads out of them. Whoever shows it says what a tap does: leave at once, ask
// first, or (when the level can be played again) open a panel with the choice.
class GameBackBehaviour : public Component {
public:
    void ShowBtnBack(bool noAlertMsg);  // the actions stay as they are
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

    bool isShow = false;  // somebody wants it, though it may be hidden for a while
    Action ActionBack, ActionReset;
    bool NoAlertMsg = false;
};

// Leave, play again, or go on. The game stands still meanwhile.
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
