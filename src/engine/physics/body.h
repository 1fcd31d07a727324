#pragma once
#include "engine/physics/collider.h"

namespace engine {

// Makes contacts happen: colliders tell of each other only where one side has a body. How either side moves doesn't
// matter, so a body may stand still. There is no gravity, and nothing turns or bounces.
class Body : public Component {
public:
    Vec2 velocity;        // world units a second
    bool sweeps = false;  // for what is fast: it also meets what it crossed since the last tick

    // Puts the object at this point, or as near as the solid colliders of its dimension let it. Boxes stand upright.
    void MoveTo(Vec2 world);

    void OnEnable() override;
    void OnDisable() override;

    static const std::vector<Body*>& Active();
};

}  // namespace engine
