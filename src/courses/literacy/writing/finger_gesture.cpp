/*
 * Demonstrates the current stroke by moving one object along its path in an endless task. The
 * index `step` picks the entry in `paths`, whose name leads to the nodes, and the markers and the
 * baking run use the same nodes. Moving to another stroke changes `step` and then restarts the
 * demonstration through InitPathMove(), while Drawing() ends it and hides the finger.
 */
#include "courses/literacy/writing/finger_gesture.h"

#include "anim/vom_skeleton_factory.h"
#include "courses/literacy/writing/baking_material.h"
#include "courses/literacy/writing/stroke_items.h"
#include "engine/motion/tween.h"

SC_RECORD(CCWrite::FingerGesture::ParamArgs, speed, name)
SC_CLASS(CCWrite::FingerGesture, Component, finger, touch_start, touch_end, touch_temp, paths, playOnAwake, InitPathMove, Drawing, NextPath,
         ResetStep, ResetTouch, GetStartPosition, GetEndPosition, (PlayStarEffect), (PlayStarEffect, Vec3), GetE_Star, LoadSkeleton)

namespace CCWrite {

constexpr float kBakingSpeed = 100;

void FingerGesture::OnStart() {
    touch_start = Find("touch_start", true);
    touch_end = Find("touch_end", true);
    guide_finger = Find("guide", true);
    star = Find("star", true);
    touch_temp = NewObject("touch_temp");
    touch_temp->Add<BoxCollider>()->size = {0.8f, 0.8f};
    touch_temp->SetActive(false);
    // As a child of the end marker, the star travels with it when ResetTouch() moves the marker to
    // another stroke.
    if (star && touch_end) star->SetParent(touch_end.Get());
    if (star) star->SetActive(false);
    if (finger)
        if (auto* view = finger->Get<SpriteView>()) view->SetEnabled(false);
    itemManager = FindComponent<ItemManager>();
    // The hand sits exactly on the finger object, so moving the finger is enough to move both.
    if (guide_finger && finger) {
        guide_finger->SetParent(finger.Get());
        guide_finger->SetLocalPosition({});
        guide_finger->SetLocalScale({0.5f, 0.5f, 1});
    }
    if (playOnAwake) InitPathMove(0);
    else if (finger) finger->SetActive(false);
}

// An index past the list gives no nodes. The two getters below then throw from at(), so callers
// need a stroke that has nodes.
std::vector<Vec3> FingerGesture::Nodes() const { return step < int(paths.size()) ? NodesOf(paths[size_t(step)].name) : std::vector<Vec3>(); }
Vec3 FingerGesture::GetStartPosition() const { return Nodes().at(0); }
Vec3 FingerGesture::GetEndPosition() const {
    auto nodes = Nodes();
    return nodes.at(nodes.size() - 1);
}

// The id is only logged; `step` decides which stroke is shown.
void FingerGesture::InitPathMove(int id) {
    Log("path调用id: " + std::to_string(id));
    loop.Stop();
    // This check must come before GetStartPosition(), which throws without nodes. The old loop has
    // already been stopped by then, even if no new one starts.
    if (!finger || Nodes().empty()) return;
    // A movement still under way would pull the finger off the start and compete with the new
    // loop.
    Tween::StopAll(finger.Get());
    finger->SetActive(true);
    Log("显示finger");
    finger->SetPosition(GetStartPosition());
    ResetTouch();
    loop = Start(Demonstrate());
}

Task<> FingerGesture::Demonstrate() {
    auto* hand = guide_finger ? guide_finger->Get<ArmatureView>() : nullptr;
    if (hand) hand->PlayFrom("1", 0);
    co_await Seconds(0.02);
    for (;;) {
        finger->SetPosition(GetStartPosition());
        if (hand) hand->Play("1");
        // Without a hand both animation waits are zero and the finger just slides along the path.
        co_await Seconds(hand ? hand->Duration("1") : 0);
        co_await Tween::MoveAlong(finger.Get(), Nodes(), BySpeed(paths[size_t(step)].speed));
        if (hand) hand->Play("2");
        co_await Seconds(hand ? hand->Duration("2") : 0);
        // Gives up at least one frame per round, so the endless loop cannot hold up the program
        // when the other waits are zero.
        co_await NextFrame();
    }
}

void FingerGesture::Drawing() {
    // The loop ends before its movement does, so it cannot start another one.
    loop.Stop();
    if (!finger) return;
    Tween::StopAll(finger.Get());
    finger->SetActive(false);
    Log("隐藏finger");
}

void FingerGesture::NextPath() {
    // With three paths, `step` stops at 2: the call then returns before the items move on or the
    // demonstration restarts.
    if (step + 1 >= int(paths.size())) return;
    ++step;
    if (itemManager) itemManager->Next();
    InitPathMove(-1);
}

void FingerGesture::ResetStep() {
    step = 0;
    InitPathMove(0);
}

void FingerGesture::ResetTouch() {
    if (touch_start) touch_start->SetPosition(GetStartPosition());
    if (touch_end) touch_end->SetPosition(GetEndPosition());
}

void FingerGesture::PlayStarEffect() {
    if (star) PlayStarEffect(star->Position());
}
void FingerGesture::PlayStarEffect(Vec3 pos) {
    if (!star) return;
    star->SetActive(true);
    star->SetPosition(pos);
    if (auto* burst = star->Get<ArmatureView>()) burst->Play("1", 1);
}

void FingerGesture::SetBaking(BakingMaterial* bakingMaterial, Action callBack) { Start(Bake(bakingMaterial, std::move(callBack))); }

Task<> FingerGesture::Bake(Ref<BakingMaterial> baking, Action callBack) {
    loop.Stop();
    finger->SetActive(true);
    finger->SetPosition(GetStartPosition());
    if (guide_finger) guide_finger->SetActive(false);
    co_await Seconds(0.02);
    // The flags enclose the movement: `start` is set before the finger leaves the first node,
    // `end` once it has arrived. At a speed of 100, a stroke 5 units long takes 0.05 seconds.
    baking->start = true;
    co_await Tween::MoveAlong(finger.Get(), Nodes(), BySpeed(kBakingSpeed));
    baking->end = true;
    if (guide_finger) guide_finger->SetActive(true);
    if (callBack) callBack();
}

void FingerGesture::LoadSkeleton(const std::string& path, ArmatureView* anim, const std::string& skeleton, const std::string& defaultAnimName, int layer) {
    auto& factory = *VomSkeletonFactory::GetVomFactory();
    auto atlas = factory.LoadAtlas(path + "/texture");
    auto data = factory.LoadSkeleton(path + "/skeleton");
    // Both parts are loaded before the armature is touched, so if either is missing it keeps its
    // present figure.
    if (!atlas || !data) return;
    Ref(anim)->Build(data, atlas, skeleton);
    anim->sortingOrder = layer;
    anim->Play(defaultAnimName);
}

}  // namespace CCWrite
