#pragma once
#include "engine/prelude.h"

// What the child taps in the world, for tasks that wait for it. Each press counts once; a press from before taps were
// allowed still counts if the finger is still down.
class WorldTaps : public Component {
public:
    bool isWorking = false;  // taps are allowed

    SceneObject* Touched();  // in this frame; usually none
    Task<SceneObject*> Tapped();

    void OnFrame() override;

private:
    bool isTouchedPower = false;  // a press that hasn't been used yet
    Ref<SceneObject> touched;
};
