/*
 * Flies an object through a small state machine and lets meteors drift in the background.
 * SetPointAndStart stores both points and enters Approach; from then on OnFrame runs the handler
 * of the current stage, which moves the object and sets the next stage when its goal is reached.
 * The callbacks run on arrival at the first and the last point. MeteorPhysicMove shares none of
 * this: it places itself at random, drifts, and destroys its object.
 */
#include "anim/physics_move.h"

#include "engine/gfx/camera.h"
#include "engine/system/random.h"

SC_RECORD(PhysicsMove::PointArgs, callback, position)
SC_CLASS(PhysicsMove, Component, _1acceleration, _3acceleration, acceleration, MaxHeight, flip, SetPointAndStart, CalculateAngle)
SC_DEFAULTS(PhysicsMove, CalculateAngle, Vec3(1, 0, 0))
SC_CLASS(MeteorPhysicMove, Component, curientTime)

namespace {

constexpr float kClimbSpeed = 4, kSpin = 90;       // units and degrees a second
constexpr float kTurnHeight = 0.5f;                // above the climb
constexpr Vec3 kTurnSpeed{-4, 2, 0};
constexpr Vec3 kDriftPerFrame{-0.034641016f, -0.02f, 0};
constexpr float kMeteorSeconds = 10;
constexpr float kSkyHeight = 360;

Vec3 MoveTowards(Vec3 from, Vec3 to, float step) {
    float distance = Distance(from, to);
    // Returning the target itself lets Approach and Dive test arrival by exact comparison. It also
    // avoids a division by zero when the object is already there.
    return distance <= step ? to : from + (to - from) * (step / distance);
}

void Mirror(SceneObject& object, Vec3 factors) {
    Vec3 s = object.LocalScale();
    object.SetLocalScale({s.x * factors.x, s.y * factors.y, s.z * factors.z});
}

}  // namespace

float PhysicsMove::CalculateAngle(Vec3 vector, Vec3 center, Vec3 direction) {
    Vec3 offset = vector - center;
    float lengths = offset.Length() * direction.Length();
    // A point at the centre or a direction of zero has no angle, and dividing by its length would
    // fail.
    if (lengths == 0) return 0;
    float cosine = (offset.x * direction.x + offset.y * direction.y + offset.z * direction.z) / lengths;
    // Rounding can push the cosine just past 1, where acos gives no number.
    float angle = Degrees(std::acos(std::clamp(cosine, -1.f, 1.f)));
    // For an offset of (-1, 1, 0) and the default direction the angle is 135, returned as -135.
    return vector.x < center.x ? -angle : angle;
}

void PhysicsMove::SetPointAndStart(PointArgs args1, PointArgs args2) {
    first = std::move(args1);
    last = std::move(args2);
    stage = Stage::Approach;
}

void PhysicsMove::OnFrame() {
    if (stage == Stage::Approach) Approach();
    else if (stage == Stage::Climb) Climb();
    else if (stage == Stage::Dive) Dive();
}

void PhysicsMove::Approach() {
    if (object->Position() != first.position) {
        object->SetPosition(MoveTowards(object->Position(), first.position, Time::Delta() * _1acceleration * 2));
        return;
    }
    // Set before the callback, so that a new flight started from there is not overwritten. The
    // callback is copied for the same reason, since such a start replaces first.
    stage = Stage::Climb;
    if (Action arrived = first.callback) arrived();
}

void PhysicsMove::Climb() {
    float delta = Time::Delta();
    Vec3 place = object->Position();
    if (place.y < MaxHeight) {
        // The sideways speed falls by one each second until about -1. From 2 it reaches zero after
        // two seconds, so a long climb bends to the right and then back to the left.
        if (acceleration > -1) acceleration -= delta;
        object->SetAngles(object->Angles() + Vec3(0, 0, kSpin * delta));
        object->SetPosition(place + Vec3(acceleration, kClimbSpeed, 0) * delta);
        return;
    }
    Mirror(*object, {-1, 1, 1});
    object->SetAngles({0, 0, CalculateAngle({last.position.x, MaxHeight + kTurnHeight, 0}, place, {-1, 0, 0})});
    stage = Stage::Dive;
}

void PhysicsMove::Dive() {
    float delta = Time::Delta();
    if (!flip) {
        // Half a unit at 2 units a second takes about a quarter of a second, in which the object
        // also moves about one unit to the left.
        if (object->Position().y < MaxHeight + kTurnHeight) {
            object->SetPosition(object->Position() + kTurnSpeed * delta);
            return;
        }
        Log("Step3");
        // Together with the mirroring after the climb this restores x and leaves y reversed.
        Mirror(*object, {-1, -1, 1});
        object->SetAngles({0, 0, CalculateAngle(last.position, object->Position())});
        flip = true;
    }
    object->SetPosition(MoveTowards(object->Position(), last.position, delta * _3acceleration));
    if (object->Position() != last.position) return;
    // Both are reset before the callback, which may start the next flight.
    flip = false;
    stage = Stage::None;
    if (Action arrived = last.callback) arrived();
}

void MeteorPhysicMove::OnStart() {
    auto* camera = Camera::Main();
    // With an aspect of 16:9 the width is 640, so x lies between -320 and 640, and y between 180
    // and 360.
    float width = kSkyHeight * (camera ? camera->Aspect() : 1);
    object->SetLocalPosition({Random::Float(-width / 2, width), Random::Float(kSkyHeight / 2, kSkyHeight), 0});
}

void MeteorPhysicMove::OnFrame() {
    // At 60 frames a second, ten seconds carry it about 20.8 units left and 12 down.
    object->SetPosition(object->Position() + kDriftPerFrame);
    curientTime += Time::Delta();
    if (curientTime > kMeteorSeconds) Destroy(object);
}
