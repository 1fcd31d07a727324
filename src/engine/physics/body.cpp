#include "engine/physics/body.h"

SC_CLASS(engine::Body, engine::Component, velocity, sweeps, MoveTo)

namespace engine {
namespace {

std::vector<Body*>& List() {
    static auto* list = new std::vector<Body*>;
    return *list;
}

// The shortest movement that gets a box out of the solid one that it overlaps; zero if they are apart.
Vec2 WayOut(const Rect& own, const Rect& solid) {
    if (!own.Overlaps(solid)) return {};
    float left = solid.x - own.Right(), right = solid.Right() - own.x;
    float down = solid.y - own.Top(), up = solid.Top() - own.y;
    float x = -left < right ? left : right, y = -down < up ? down : up;
    return std::abs(x) < std::abs(y) ? Vec2(x, 0) : Vec2(0, y);
}

}  // namespace

const std::vector<Body*>& Body::Active() { return List(); }
void Body::OnEnable() {
    for (auto* collider : object->GetAll<Collider>()) collider->lastShape.clear();
    List().push_back(this);
}
void Body::OnDisable() { std::erase(List(), this); }

void Body::MoveTo(Vec2 world) {
    object->SetPosition({world.x, world.y, object->Position().z});
    auto* own = Get<Collider>();
    if (!own || !own->IsActiveAndEnabled() || own->isTrigger) return;
    constexpr int kRounds = 4;  // the way out of one may lead into the next
    for (int round = 0; round < kRounds; ++round) {
        bool moved = false;
        for (auto* other : Collider::Active()) {
            if (other->isTrigger || other->IsGone() || other->dimension != own->dimension || other->object->IsBelow(*object)) continue;
            Vec2 push = WayOut(own->WorldBounds(), other->WorldBounds());
            if (push == Vec2()) continue;
            object->SetPosition(object->Position() + push);
            moved = true;
        }
        if (!moved) return;
    }
}

}  // namespace engine
