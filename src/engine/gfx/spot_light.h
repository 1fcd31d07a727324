#pragma once
#include "engine/core/scene_object.h"
#include "engine/gfx/painter.h"

namespace engine {

// The only light of a scene. It shines from its object's z onto the plane of the sprites, at z = 0. Drawables with the
// shader "Sprites/Diffuse" are visible only in its light; without a light they look as usual.
class SpotLight : public Component {
public:
    float angle = 30;        // of the whole cone, in degrees
    float range = 10;        // what lies farther away stays dark
    float rest = 0.12f;      // brightness outside the light
    Shared<Texture> cookie;  // shape of the light; null: round

    float Radius() const;
    Spot ToSpot() const;

    // The first one that is switched on; null when there is none.
    static SpotLight* Current();

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
