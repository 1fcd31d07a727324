/*
 * Plays a sound at the start, then checks the animation each frame and reports its end once.
 */
#include "courses/level/level_module_over.h"

#include "shell/audio_helper.h"

SC_CLASS(LevelModuleOver, Component, animator, audioEffects, ActionComplete, isComplete)

void LevelModuleOver::OnStart() { AudioHelper::PlayAudio(audioEffects, "Level/module_over_open"); }

void LevelModuleOver::OnFrame() {
    if (isComplete || !animator->IsInState("1") || animator->NormalizedTime() < 1) return;
    // Set before the callback, so later frames can't report again.
    isComplete = true;
    if (ActionComplete) ActionComplete();
}
