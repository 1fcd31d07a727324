/*
 * Builds an armature on its own object from a skeleton text, an atlas text and a picture, then
 * plays or poses it and reports back through `callback`.
 */
#include "courses/literacy/writing/generate_skeleton.h"

#include "engine/skeleton/skeleton_factory.h"

SC_CLASS(CCWrite::GenerateSkeleton, Component, armatureName, skeleton, textureData, texture, defaultAnimationState, OrderInLayer, isGenerateOnAwake,
         isPlayOnAwake, isLoop, stopTime, state, callback, Generate, SetCallBack, GetArmatureComponent)

namespace CCWrite {

void GenerateSkeleton::OnWake() {
    if (isGenerateOnAwake) Generate();
}

void GenerateSkeleton::Generate() {
    SkeletonFactory factory;
    auto data = factory.AddSkeleton(skeleton->text);
    auto* view = GetOrAdd<ArmatureView>();
    view->Build(data, factory.AddAtlas(textureData->text, texture->texture), armatureName == "empty" ? "" : armatureName);
    view->sortingOrder = OrderInLayer;
    // Replaces the placeholder "empty" with the name the view holds, so a later Generate() asks
    // for that armature.
    armatureName = view->armature;
    state = view->Animations();
    if (isPlayOnAwake) view->Play(defaultAnimationState, isLoop ? 0 : 1);
    else view->PlayFrom(defaultAnimationState, stopTime);
    if (callback) callback();
}

void GenerateSkeleton::SetCallBack(Action value, bool add) {
    if (!add || !callback) {
        callback = std::move(value);
        return;
    }
    // Adding wraps both actions in a new one: after A is set and B is added, each build runs A and
    // then B.
    callback = [first = std::move(callback), second = std::move(value)] {
        first();
        second();
    };
}

}  // namespace CCWrite
