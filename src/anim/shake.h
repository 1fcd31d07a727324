#pragma once
#include "engine/prelude.h"

// Trembles where it stands, more and more, and then calls back: for what a child or parent has overlooked. Set `isEnable`
// to start it; it clears it at the end.
class ComponentShake : public Component {
public:
    bool isEnable = false;
    Vec3 shakedegree{0.1f, 0.1f, 0.1f};  // how much farther it goes with each second
    float addDegreeTime = 2;             // seconds after which it grows no more
    Vec3 originPosition;                 // where it was at its start; it always comes back there
    float timeCount = 0;
    float duration = 0.2f;
    Action action;                       // at the end of each shake

    void OnStart() override;
    void OnFrame() override;
};
using ObjectShake = ComponentShake;

// Jumps about in the world for a moment.
class ShakeEffect : public Component {
public:
    Vec3 shakeRate{0.1f, 0.1f, 0.1f};  // the farthest on each axis
    float shakeTime = 0.5f;
    float shakeDertaTime = 0.1f;       // between two jumps

    void shake();

private:
    Task<> Shake_Routine();
    Vec3 home;
    TaskHandle shaking;
};
