#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"

// Cheers when a module is done, then calls `ActionComplete`. Stays until the scene ends.
class LevelModuleOver : public Component {
public:
    Ref<KeyframePlayer> animator;  // its state "1" is played once
    Ref<AudioSource> audioEffects;
    Action ActionComplete;
    bool isComplete = false;

    void OnStart() override;
    void OnFrame() override;
};
