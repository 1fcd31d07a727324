#pragma once
#include "engine/motion/keyframe_player.h"

class SpellAnimator;

// The Pinyin course's own transition. Its clips call back when the scene should change and when the screen is free again.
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

// Sits beside the player. The controller's second clip calls back when it begins, the others when they end.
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
