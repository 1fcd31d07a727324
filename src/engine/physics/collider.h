#pragma once
#include "engine/core/scene_object.h"

namespace engine {

// Solid ("3D") shapes are reduced to their outline on the plane, but queries for one dimension don't find the other.
enum class Dimension { Flat, Solid };

// An area of its object that can be tapped and that other colliders can touch. It turns and scales with the object;
// every field may change at any time.
//
// Two colliders of one dimension are in contact while they overlap, if either of their objects has a `Body` when that
// begins. All components of both objects are told (OnContactEnter, OnContactStay, OnContactExit).
class Collider : public Component {
public:
    bool isTrigger = false;  // `Body::MoveTo` may end inside it
    Vec2 offset;
    Dimension dimension = Dimension::Flat;

    virtual std::vector<Vec2> WorldShape() const = 0;  // a polygon, convex or not
    virtual bool Contains(Vec2 world) const;
    Rect WorldBounds() const;

    // Subclasses that override these must call them.
    void OnEnable() override;
    void OnDisable() override;

    static const std::vector<Collider*>& Active();  // those that are on

    std::vector<Vec2> lastShape;  // as of the last tick; empty for a new one

protected:
    std::vector<Vec2> ToWorld(std::vector<Vec2> shape) const;  // moved by the offset, turned and scaled
};

class BoxCollider : public Collider {
public:
    Vec2 size{1, 1};

    void Cover(Rect world);  // makes it cover this area: the bounds of a picture, say
    std::vector<Vec2> WorldShape() const override;
};

class CircleCollider : public Collider {
public:
    float radius = 0.5f;

    std::vector<Vec2> WorldShape() const override;
};

class PolygonCollider : public Collider {
public:
    std::vector<Vec2> points;

    std::vector<Vec2> WorldShape() const override;
};

struct Contact {
    Ref<Collider> own, other;
    Ref<SceneObject> otherObject;
    bool isTrigger = false;  // either side is one
};

struct PointQuery {
    uint32_t layers = 0xFFFFFFFF;
    std::optional<Dimension> dimension;
    bool byDepthAlone = false;  // nearest z first, instead of the one drawn on top
};
// All colliders at a world point, front-most as drawn first.
std::vector<Collider*> CollidersAt(Vec2 world, const PointQuery& query = {});

struct RayHit {
    Ref<Collider> collider;
    Vec2 point;
    float distance = 0;  // 0 for a collider around the start
};
// All colliders that a ray along the plane meets, nearest first. Without a direction, only those at its start.
std::vector<RayHit> CastRay(Vec2 start, Vec2 direction, float length = INFINITY, const PointQuery& query = {});

}  // namespace engine
SC_ENUM(engine::Dimension, Flat, Solid)
