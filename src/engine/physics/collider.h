#pragma once
#include "engine/core/scene_object.h"

namespace engine {

// "3D" shapes are their shadow on the plane; the kind is remembered so that queries for one don't see the other.
enum class Dimension { Flat, Solid };

// An area of its object that can be touched and that meets others. It turns and scales with the object.
class Collider : public Component {
public:
    bool isTrigger = false;
    Vec2 offset;
    Dimension dimension = Dimension::Flat;

    virtual std::vector<Vec2> WorldShape() const = 0;  // a polygon, convex or not
    virtual bool Contains(Vec2 world) const;
    Rect WorldBounds() const;
};

struct Contact {
    Ref<Collider> own, other;
    Ref<SceneObject> otherObject;
    bool isTrigger = false;
};

struct PointQuery {
    uint32_t layers = 0xFFFFFFFF;
    std::optional<Dimension> dimension;
    bool byDepthAlone = false;  // nearest z first, instead of the one drawn on top
};
// All colliders at a world point, front-most as drawn first.
std::vector<Collider*> CollidersAt(Vec2 world, const PointQuery& query = {});

}  // namespace engine
SC_ENUM(engine::Dimension, Flat, Solid)
