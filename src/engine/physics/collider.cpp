/*
 * Keeps the list of enabled colliders and finds those at a point or along a ray. A shape is worked
 * out anew from its fields and the object's matrix whenever it is asked for, as a polygon in world
 * space, so nothing has to be refreshed when an object moves. Both queries filter by layer and
 * dimension and share one sort, so the same rules decide which collider is in front for either.
 */
#include "engine/physics/collider.h"

#include "engine/core/world.h"
#include "engine/gfx/drawable.h"
#include "engine/physics/polygon.h"

SC_CLASS(engine::Collider, engine::Component, isTrigger, offset, dimension, Contains, WorldBounds)
SC_CLASS(engine::BoxCollider, engine::Collider, size, Cover)
SC_CLASS(engine::CircleCollider, engine::Collider, radius)
SC_CLASS(engine::PolygonCollider, engine::Collider, points)
SC_RECORD(engine::Contact, own, other, otherObject, isTrigger)

namespace engine {
namespace {

std::vector<Collider*>& List() {
    static auto* list = new std::vector<Collider*>;
    return *list;
}

// A collider's place in the draw order: that of its object's first renderer, or of the first one below it.
struct DrawnPlace {
    Collider* collider;
    bool shows = false;
    SortKey key;
    int sceneOrder = 0;

    explicit DrawnPlace(Collider* c) : collider(c) {
        auto* drawable = c->object->GetBelow<Drawable>(false);
        shows = drawable != nullptr;
        if (shows) key = drawable->Sorting();
        else key.z = c->object->Position().z;
        sceneOrder = (shows ? drawable->object : c->object)->SceneOrder();
    }
    bool IsAbove(const DrawnPlace& o) const {
        // A collider with nothing drawn lies below all that have a renderer. With equal keys, the
        // one later in the scene is above.
        if (shows != o.shows) return shows;
        return key == o.key ? sceneOrder > o.sceneOrder : o.key.IsBehind(key);
    }
};

void SortFrontFirst(std::vector<Collider*>& colliders, bool byDepthAlone) {
    if (colliders.size() < 2) return;
    World::RefreshOrder();
    std::vector<DrawnPlace> places(colliders.begin(), colliders.end());
    std::stable_sort(places.begin(), places.end(), [](auto& a, auto& b) { return a.IsAbove(b); });
    for (size_t i = 0; i < places.size(); ++i) colliders[i] = places[i].collider;
    if (!byDepthAlone) return;
    // Stable, so colliders at the same z keep the draw order from the first sort.
    std::stable_sort(colliders.begin(), colliders.end(),
                     [](auto* a, auto* b) { return a->object->Position().z < b->object->Position().z; });
}

bool IsWanted(const Collider& c, const PointQuery& query) {
    // Bit n of the mask stands for layer n: a mask of 5 lets layers 0 and 2 through, but not 1.
    return !c.IsGone() && (query.layers >> c.object->GetLayer() & 1) && (!query.dimension || *query.dimension == c.dimension);
}

}  // namespace

const std::vector<Collider*>& Collider::Active() { return List(); }
void Collider::OnEnable() {
    // Without an old outline, a collider that is turned on again counts as changed even in the
    // same place, and isn't swept from where it was before.
    lastShape.clear();
    List().push_back(this);
}
void Collider::OnDisable() { std::erase(List(), this); }

bool Collider::Contains(Vec2 world) const { return IsInside(WorldShape(), world); }
Rect Collider::WorldBounds() const { return BoundsOf(WorldShape()); }

std::vector<Vec2> Collider::ToWorld(std::vector<Vec2> shape) const {
    auto& matrix = object->WorldMatrix();
    // The offset is added before the matrix is applied, so it is in the object's own units.
    for (auto& p : shape) p = matrix.Apply(p + offset);
    return shape;
}

void BoxCollider::Cover(Rect world) {
    // An object at the origin scaled by 2 covers a 4 by 4 area around (6, 0) with offset (3, 0)
    // and size (2, 2). If the object is turned, the upright local box around the corners covers
    // more than the area.
    Rect local = BoundsOf(Apply(object->WorldMatrix().Inverse(), Corners(world)));
    offset = local.Center();
    size = local.Size();
}
std::vector<Vec2> BoxCollider::WorldShape() const {
    auto corners = Corners(Rect::Around({}, size));
    return ToWorld({corners.begin(), corners.end()});
}

std::vector<Vec2> CircleCollider::WorldShape() const {
    static const auto kUnitCircle = [] {
        std::array<Vec2, 24> points;
        // The corners lie on the circle, 15 degrees apart, so the middle of a side is only about
        // 0.991 of the radius from the center.
        for (size_t i = 0; i < points.size(); ++i) points[i] = Affine::Rotation(360.f * float(i) / points.size()).Apply({1, 0});
        return points;
    }();
    std::vector<Vec2> shape(kUnitCircle.begin(), kUnitCircle.end());
    for (auto& p : shape) p *= radius;
    return ToWorld(std::move(shape));
}

std::vector<Vec2> PolygonCollider::WorldShape() const { return ToWorld(points); }

std::vector<Collider*> CollidersAt(Vec2 world, const PointQuery& query) {
    std::vector<Collider*> found;
    for (auto* c : List())
        if (IsWanted(*c, query) && c->Contains(world)) found.push_back(c);
    SortFrontFirst(found, query.byDepthAlone);
    return found;
}

std::vector<RayHit> CastRay(Vec2 start, Vec2 direction, float length, const PointQuery& query) {
    direction = direction.Normalized();
    std::vector<Collider*> candidates;
    for (auto* c : List())
        if (IsWanted(*c, query)) candidates.push_back(c);
    SortFrontFirst(candidates, query.byDepthAlone);

    std::vector<RayHit> hits;
    for (auto* c : candidates) {
        if (c->Contains(start)) {
            hits.push_back({c, start, 0});
        } else if (direction != Vec2()) {
            auto distance = DistanceAlongRay(c->WorldShape(), start, direction);
            if (distance && *distance <= length) hits.push_back({c, start + direction * *distance, *distance});
        }
    }
    // Equal distances, such as the 0 of all colliders around the start, keep the front-first order
    // of the candidates.
    std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
    return hits;
}

}  // namespace engine
