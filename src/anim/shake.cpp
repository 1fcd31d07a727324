/*
 * Shakes objects by placing them at random offsets from a remembered position, so the offsets
 * never add up. ComponentShake works frame by frame while isEnable is set and grows stronger with
 * time; ShakeEffect runs a coroutine of constant strength for each call of shake.
 */
#include "anim/shake.h"

#include "engine/system/random.h"

SC_CLASS(ComponentShake, Component, isEnable, shakedegree, addDegreeTime, originPosition, timeCount, duration, action)
SC_ALIAS("ObjectShake", ComponentShake)
SC_CLASS(ShakeEffect, Component, shakeRate, shakeTime, shakeDertaTime, shake)

namespace {

Vec3 Jitter(Vec3 most) {
    return {Random::Float(-most.x, most.x), Random::Float(-most.y, most.y), Random::Float(-most.z, most.z)};
}

}  // namespace

void ComponentShake::OnStart() { originPosition = object->LocalPosition(); }

void ComponentShake::OnFrame() {
    if (isEnable) {
        // timeCount is both clock and strength, and is held at addDegreeTime. With addDegreeTime 1
        // and duration 3 it never passes the duration, so the shaking lasts until isEnable is
        // cleared.
        timeCount = timeCount < addDegreeTime ? timeCount + Time::Delta() : addDegreeTime;
        object->SetLocalPosition(originPosition + Jitter(shakedegree * timeCount));
        if (timeCount <= duration) return;
        isEnable = false;
        timeCount = 0;
        if (Action ended = action) ended();
    } else if (timeCount > 0) {
        timeCount -= Time::Delta();  // `isEnable` was cleared before the end
    } else if (object->LocalPosition() != originPosition) {
        object->SetLocalPosition(originPosition);
    }
}

void ShakeEffect::shake() {
    Log("shake()");
    if (shaking.IsRunning()) {
        shaking.Stop();
        // The new routine takes the current position as home, so the object must first leave its
        // shaken one.
        object->SetPosition(home);
    }
    shaking = Start(Shake_Routine());
}

Task<> ShakeEffect::Shake_Routine() {
    home = object->Position();
    // A pause of zero would never advance passed, and the loop would not end.
    float pause = std::max(shakeDertaTime, float(kStepSeconds));
    for (float passed = 0; passed < shakeTime; passed += pause) {
        object->SetPosition(home + Jitter(shakeRate));
        co_await Seconds(pause);
    }
    object->SetPosition(home);
}
