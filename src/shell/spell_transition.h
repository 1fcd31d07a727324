#pragma once
#include "engine/motion/keyframe_player.h"

class SpellAnimator;

// The Pinyin course's own transition: its clips tell by calls when the scene shall change and when it has left.
class SpellTransition : public Component {
public:
    std::string transitionSceneName;

    void PlayAnimation(const std::string& name);
    void LoadTransitionScene();
    void DestroyTransition();

private:
    SC_PRIVATE;
    Ref<SpellAnimator> spellAnimator;
};

// Sits beside the player. The second clip of the controller tells when it begins, the others when they end.
class SpellAnimator : public Component {
public:
    void Play(const std::string& state);
    void OnStartEvent(const std::string& clip);
    void OnEndEvent(const std::string& clip);

    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    Ref<SpellTransition> spellTransition;
    Ref<KeyframePlayer> animator;
    std::vector<std::string> clips;
};
