#pragma once
#include "engine/prelude.h"

// Flies in three stages: to a first point, up with a spin, and in a dive to a second one.
class PhysicsMove : public Component {
public:
    struct PointArgs {
        Action callback;  // on arrival
        Vec3 position;    // in the world
    };

    float _1acceleration = 5, _3acceleration = 5;
    float acceleration = 2;  // sideways while it climbs, in units a second
    float MaxHeight = 2;     // where the climb ends
    bool flip = false;       // it has turned and dives

    // Starts again if a flight is under way.
    void SetPointAndStart(PointArgs args1, PointArgs args2);

    // Degrees between the direction and the way from `center` to `vector`; negative when that leads to the left.
    static float CalculateAngle(Vec3 vector, Vec3 center, Vec3 direction = {1, 0, 0});

    void OnFrame() override;

private:
    enum class Stage { None, Approach, Climb, Dive };
    void Approach();
    void Climb();
    void Dive();

    Stage stage = Stage::None;
    PointArgs first, last;
};

// A meteor in the background. It appears at a random place in the upper sky, drifts down to the left, and is gone after
// ten seconds. Its speed depends on frames, not on time.
class MeteorPhysicMove : public Component {
public:
    float curientTime = 0;
    void OnStart() override;
    void OnFrame() override;
};
