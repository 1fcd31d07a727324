#pragma once
#include "anim/animator_mini.h"
#include "engine/motion/keyframe_controller.h"

class AnimatorAttachTools {
public:
    // Puts a copy of the animator's object below the scene object "Tree", under a name that is still free ("bath(1)"),
    // and makes `animator` refer to the copy.
    static void LoadAnimator(Ref<AnimatorMini>& animator);
};

// Behaviours for states of keyframe controllers: they clear a parameter when the clip of their state has been played.
class SimpleAnimState : public StateBehaviour {  // "playing"
public:
    float normalizedTime = 1;
    void OnStateUpdate(KeyframePlayer&) override;
};
class SimpleOutAnimState : public StateBehaviour {  // "out"
public:
    void OnStateUpdate(KeyframePlayer&) override;
};
