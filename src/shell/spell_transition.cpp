#include "shell/spell_transition.h"

#include "engine/scene/scenes.h"

SC_CLASS(SpellTransition, Component, spellAnimator, transitionSceneName, PlayAnimation, LoadTransitionScene,
         DestroyTransition)
SC_CLASS(SpellAnimator, Component, spellTransition, animator, clips, Play, OnStartEvent, OnEndEvent)

void SpellTransition::PlayAnimation(const std::string& name) { spellAnimator->Play(name); }
void SpellTransition::LoadTransitionScene() { LoadScene(transitionSceneName); }
void SpellTransition::DestroyTransition() { Destroy(object); }

void SpellAnimator::OnStart() {
    if (!animator) animator = Get<KeyframePlayer>();
    clips = animator->Clips();
    for (size_t i = 0; i < clips.size(); ++i) {
        if (i == 1) animator->AddCall(clips[i], 0, "OnStartEvent", clips[i]);
        else animator->AddCall(clips[i], animator->ClipLength(clips[i]), "OnEndEvent", clips[i]);
    }
    animator->Rebind();
}
void SpellAnimator::OnDestroy() {
    if (!animator) return;
    for (auto& clip : clips) animator->RemoveCalls(clip);
}

void SpellAnimator::Play(const std::string& state) { animator->Play(state); }
void SpellAnimator::OnStartEvent(const std::string& clip) {
    if (clip == "2") spellTransition->LoadTransitionScene();
}
void SpellAnimator::OnEndEvent(const std::string& clip) {
    if (clip == "1") Play("2");
    if (clip == "3") spellTransition->DestroyTransition();
}
