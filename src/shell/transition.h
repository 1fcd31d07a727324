#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Covers the screen while one scene is left and the next one loads. It belongs to the host, so that it survives the
// scene changes below it: it covers the old scene, changes to the empty "TransitionScene", starts the current
// controller of `LoadingCtrl`, and leaves when the new scene is ready (MsgConst::LoadSceneComplete).
//
// The subclasses in transitions.h define how it moves. They call `ShowComplete` when everything is covered, and
// `HideComplete` when they have left.
class TransitionBehaviour : public Component {
public:
    bool IsShow = false;  // everything is covered, and the controller has begun
    int animStep = 0;     // 2: covered, 3: left

    bool IsLeaving() const { return isLeaving; }

    void HideTransition();
    void FinishShowTransition();  // for a covered screen: starts the current controller
    void ShowComplete();
    void BeginLoadScene();
    void LoadSceneComplete();
    void HideComplete();          // call it at the end of the leaving animation
    void FinishHideTransition();
    void ShowBtnBack();

    // Waits until the transition's voice has ended, which may be after it has left. Call it before another voice begins.
    static Task<> WaitForVoice();

    void OnStart() override;
    void OnFrame() override { UpdateTransition(); }

protected:
    SC_PRIVATE;
    virtual void TransitionInit() {}    // begins to cover
    virtual void UpdateTransition() {}  // each frame
    virtual void Leave() = 0;           // begins to uncover; called once
    void PlaySound(const std::string& word);

    Ref<AudioSource> audioDub;
    Ref<SceneObject> tips;  // of the old scene; hidden, or they would show behind the transition
    Ref<SceneObject> wayBack;

private:
    bool hasBegun = false, isLeaving = false;
};

// The button that leads out of a loading or transition screen.
class TransitionBack : public Component {
public:
    void ClickBack();
};
class TransitionPinYinBack : public Component {
public:
    void ClickBack();
};
