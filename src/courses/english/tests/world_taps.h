#pragma once
#include "engine/prelude.h"

// What the child taps in the world, for those who wait for it in a task. A press counts once; one that came while nothing could be
// tapped still counts as long as the finger is down.
class WorldTaps : public Component {
public:
    bool isWorking = false;  // things can be tapped

    SceneObject* Touched();  // in this frame; mostly none
    Task<SceneObject*> Tapped();

    void OnFrame() override;

private:
    bool isTouchedPower = false;  // a press that nothing has answered yet
    Ref<SceneObject> touched;
};
