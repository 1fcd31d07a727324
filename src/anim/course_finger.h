#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
}

// The hand that shows where to tap. One per scene.
class CourseFinger : public Component {
public:
    Ref<ArmatureView> anim;  // on a child, hidden until the finger shows; its "1" taps once, its "2" again and again
    static Ref<CourseFinger> ProxyFace;

    void ShowFinger(float pos_x, float pos_y, float pos_z);  // the tip comes to lie there, in the world
    void LoopPlay();
    void Dispose() { Destroy(object); }

    void OnWake() override;
    void OnDestroy() override;
};
