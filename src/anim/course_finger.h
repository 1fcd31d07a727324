#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
}

// The hand that shows where to tap. One per scene.
class CourseFinger : public Component {
public:
    Ref<ArmatureView> anim;  // on a child, hidden until the finger shows; "1" taps once, "2" again and again
    static Ref<CourseFinger> ProxyFace;

    void ShowFinger(float pos_x, float pos_y, float pos_z);  // puts the fingertip at this place in the world
    void LoopPlay();
    void Dispose() { Destroy(object); }

    void OnWake() override;
    void OnDestroy() override;
};
