/*
 * Throws coins in arcs and reports each landing. AddCoin starts a task that spawns them at
 * intervals; each copy moves and turns by itself, then calls back into CollectItem, which counts
 * the landings and schedules the end action once no coin is outstanding.
 */
#include "progress/rewards/coin_throw.h"

#include "engine/motion/tween.h"

SC_CLASS(ObliqueThrowPool, Component, from, to, coin, most, interval, height, AddCoin)
SC_CLASS(PhysicsObliqueThrow, Component, seconds)

namespace {

constexpr float kDegreesPerSecond = 300;
constexpr float kRestAfterLast = 0.3f;

}  // namespace

void ObliqueThrowPool::AddCoin(int count) {
    int thrown = std::min(count, most);
    if (thrown < 1) return;
    // The count restarts only when nothing is outstanding; an overlapping call keeps counting and
    // shares one end.
    if (flying == 0) collected = 0;
    flying += thrown;
    Start(Throw(thrown));
}

Task<> ObliqueThrowPool::Throw(int count) {
    for (int i = 0; i < count; ++i) {
        if (i > 0) co_await Seconds(interval);
        Vec3 start = from->Position(), target = to->Position();
        float scale = object->WorldScale().y;
        // With ends at y 100 and 300, a height of 220 and scale 1, the top lies at 520.
        Vec3 top{(start.x + target.x) / 2, std::max(start.y, target.y) + height * scale, 0};
        auto* thrown = coin->Spawn(object);
        thrown->SetPosition(start);
        thrown->Need<PhysicsObliqueThrow>()->Fly({start, top, target}, WhileHere([this] { CollectItem(); }));
    }
}

void ObliqueThrowPool::CollectItem() {
    landed(++collected);
    // Emptied as it is scheduled, so a bound action serves one end only.
    if (--flying == 0 && end) After(kRestAfterLast, std::exchange(end, {}));
}

void PhysicsObliqueThrow::Fly(std::vector<Vec3> way, Action collect) {
    Tween::MoveAlong(object, std::move(way), seconds);
    After(seconds, [this, collect = std::move(collect)] {
        collect();
        Destroy(object);
    });
}

void PhysicsObliqueThrow::OnFrame() { object->SetLocalAngles({0, 0, object->LocalAngles().z - kDegreesPerSecond * Time::Delta()}); }
