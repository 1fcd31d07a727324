#pragma once
#include "engine/prelude.h"

// Lets its object come to its place with a short movement whenever it appears.
class SlidesIn : public Component {
public:
    Vec2 from{0, -80};  // seen from its place
    float seconds = 0.25f;

    void OnEnable() override;
    void OnDisable() override;

private:
    Vec3 home;
};
