#pragma once
#include "engine/prelude.h"

// Slides its object into place whenever it appears.
class SlidesIn : public Component {
public:
    Vec2 from{0, -80};  // relative to its place
    float seconds = 0.25f;

    void OnEnable() override;
    void OnDisable() override;

private:
    Vec3 home;
};
