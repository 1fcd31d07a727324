#pragma once
#include "engine/prelude.h"

// Shakes its object more and more, and then calls back: draws attention to something that a child or parent has
// overlooked. Set `isEnable` to start it; it is cleared at the end.
class ComponentShake : public Component {
public:
    bool isEnable = false;
    Vec3 shakedegree{0.1f, 0.1f, 0.1f};  // how much the shaking grows each second
    float addDegreeTime = 2;             // seconds after which it stops growing
    Vec3 originPosition;                 // where the object was at the start, and always returns to
    float timeCount = 0;
    float duration = 0.2f;
    Action action;                       // at the end of each shake

    void OnStart() override;
    void OnFrame() override;
};
using ObjectShake = ComponentShake;

// Makes its object jump about for a moment.
class ShakeEffect : public Component {
public:
    Vec3 shakeRate{0.1f, 0.1f, 0.1f};  // the farthest on each axis
    float shakeTime = 0.5f;
    float shakeDertaTime = 0.1f;       // seconds between two jumps

    void shake();

private:
    Task<> Shake_Routine();
    Vec3 home;
    TaskHandle shaking;
};
