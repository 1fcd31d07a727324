/*
 * Keeps a brush painting at the position of a moving object for as long as a stroke has started
 * and not ended.
 */
#include "courses/literacy/writing/baking_material.h"

SC_CLASS(CCWrite::BakingMaterial, Component, start, end, tweenCallbck, Baking, UpdateTexture, ResetStatus)

namespace CCWrite {

void BakingMaterial::OnStart() {
    auto& guide = InScene<FingerGesture>();
    controller = InScene<PaintController>().painter;
    trace = guide.finger;
    // A callback that was set before the start is kept.
    if (!tweenCallbck) tweenCallbck = [guide = Ref(&guide)](BakingMaterial* baking, Action done) { guide->SetBaking(baking, std::move(done)); };
}

void BakingMaterial::OnFrame() {
    if (start && !end) controller->Drawing(OnScreen(trace->Position()), Camera::Main(), controller->renderTexture.Get(), true);
}

}  // namespace CCWrite
