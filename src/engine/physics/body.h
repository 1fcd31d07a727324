#pragma once
#include "engine/physics/collider.h"

namespace engine {

// Makes contacts happen: two colliders report each other only if one of them has a body. It doesn't matter which side
// moves, so a body may stand still. There is no gravity, and nothing turns or bounces.
class Body : public Component {
public:
    Vec2 velocity;        // world units a second
    bool sweeps = false;  // for fast objects: also meets everything crossed since the last tick

    // Moves the object to this point, or as near as the solid colliders of its dimension allow. All count as upright boxes.
    void MoveTo(Vec2 world);

    void OnEnable() override;
    void OnDisable() override;

    static const std::vector<Body*>& Active();
};

}  // namespace engine
