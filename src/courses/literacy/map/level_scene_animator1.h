#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"

// Animates the props of the map: a tap on one plays its animation once, with its sound. Only one plays at a time.
class LevelSceneAnimator1 : public Component {
public:
    void AnimatorClickEvent(const std::string& colliderName);  // the name of the prop that was tapped

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> Play(Ref<KeyframePlayer> player, std::string state);
    Task<> PlaySweetConeAnimator(Ref<KeyframePlayer> cone);
    Task<> PlayCircustroupClownAnimator(Ref<KeyframePlayer> clown);

    Ref<AudioSource> audioDubProp;
    bool isAnimatorIng = false;
    int sweetConeNum = 2, circustroupClownNum = 2;  // the animations to play next
};
