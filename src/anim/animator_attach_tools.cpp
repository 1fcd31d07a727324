/*
 * Copies animators into the scene under unused names, and lets states of a keyframe controller
 * clear their own parameter once their clip has run far enough.
 */
#include "anim/animator_attach_tools.h"

#include "engine/motion/keyframe_player.h"

SC_CLASS(SimpleAnimState, StateBehaviour, normalizedTime)
SC_CLASS(SimpleOutAnimState, StateBehaviour)

void AnimatorAttachTools::LoadAnimator(Ref<AnimatorMini>& animator) {
    std::string name = animator->object->name, free = name;
    // With "bath" and "bath(1)" taken, the loop stops at "bath(2)". The name is chosen before the
    // copy exists, so the copy can't collide with itself.
    for (int number = 1; Find(free, true); ++number) free = name + "(" + std::to_string(number) + ")";
    auto* tree = Find("Tree", true);
    if (!tree) tree = NewObject("Tree");
    auto* copy = Clone(animator->object, tree);
    copy->name = free;
    animator = copy->Get<AnimatorMini>();
}

void SimpleAnimState::OnStateUpdate(KeyframePlayer& player) {
    // Compares with `>=`, because a frame seldom falls exactly on the limit.
    if (player.NormalizedTime() >= normalizedTime) player.SetBool("playing", false);
}
void SimpleOutAnimState::OnStateUpdate(KeyframePlayer& player) {
    if (player.NormalizedTime() >= 1) player.SetBool("out", false);
}
