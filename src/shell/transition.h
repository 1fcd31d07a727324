#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Covers the screen while one scene is left and the next one loads. It lives on the host, so that it survives the scene
// changes below it: it comes in over the old scene, changes to the empty "TransitionScene", starts the controller that
// `LoadingCtrl` has in hand, and leaves when the new scene tells that it is ready (MsgConst::LoadSceneComplete).
//
// The classes in transitions.h say how it moves. They call `ShowComplete` when everything is covered, and
// `HideComplete` when they have left.
class TransitionBehaviour : public Component {
public:
    bool IsShow = false;  // everything is covered, and the controller has begun
    int animStep = 0;     // 2: covered, 3: left

    bool IsLeaving() const { return isLeaving; }

    void HideTransition();
    void FinishShowTransition();  // the next controller begins under a screen that is there already
    void ShowComplete();
    void BeginLoadScene();
    void LoadSceneComplete();
    void HideComplete();          // for the end of an animation
    void FinishHideTransition();
    void ShowBtnBack();

    // What it announces is heard to its end, also when it has left already: who speaks next waits for that.
    static Task<> Announced();

    void OnStart() override;
    void OnFrame() override { UpdateTransition(); }

protected:
    SC_PRIVATE;
    virtual void TransitionInit() {}    // begins to cover
    virtual void UpdateTransition() {}  // each frame
    virtual void Leave() = 0;           // begins to uncover; once
    void PlaySound(const std::string& word);

    Ref<AudioSource> audioDub;
    Ref<SceneObject> tips;  // of the old scene: they would stand behind the screen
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
