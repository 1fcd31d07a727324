/*
 * Shows a tapping hand at a given place: the hidden figure is switched on and moved, then after a
 * short wait taps once and goes on tapping in a loop.
 */
#include "anim/course_finger.h"

#include "engine/skeleton/armature_view.h"

SC_CLASS(CourseFinger, Component, anim, ProxyFace, ShowFinger, LoopPlay, Dispose)

Ref<CourseFinger> CourseFinger::ProxyFace;

namespace {

constexpr float kTipOffset = 0.2f;  // of the fingertip, to the right of the drawing's origin
constexpr double kBeforeTap = 0.02;

}  // namespace

void CourseFinger::OnWake() {
    ProxyFace = this;
    if (anim) anim->object->SetActive(false);
}
void CourseFinger::OnDestroy() {
    if (ProxyFace == this) ProxyFace = nullptr;
}

void CourseFinger::ShowFinger(float pos_x, float pos_y, float pos_z) {
    if (!anim) return;
    anim->object->SetActive(true);
    // For pos_x 1 the object goes to 0.8, which puts the fingertip on 1.
    object->SetPosition({pos_x - kTipOffset, pos_y, pos_z});
    After(kBeforeTap, [this] { LoopPlay(); });
}

void CourseFinger::LoopPlay() {
    if (!anim) return;
    anim->Play("1", 1);
    After(anim->Duration(), [this] {
        if (anim) anim->Play("2", 0);
    });
}
