#pragma once
#include "engine/motion/keyframe_player.h"
#include "engine/skeleton/armature_view.h"

// A planet far behind the maths map. It plays its animations "1", "2" … in an order that is different each round.
class BigPlanetControl : public Component {
public:
    int animationCount = 1;

    void OnStart() override;

private:
    Task<> Play();
};

// Something small that drifts over the maths map and answers one tap: it does what it can, flies off, and tells that it has
// gone. What makes the seven different stands in their templates.
class MathMapProp : public Component {
public:
    Ref<ArmatureView> armature;    // "1" waits, "2" answers
    Ref<KeyframePlayer> animator;  // how it leaves; off until then
    std::string leaves = "an1";    // its state of the animator
    float holdTime = 1.1f;         // seconds until it has gone
    Vec2 comesFrom;                // seen from its place; none: it is there from the start

    void onMoveClick();
    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> PlayOut();
    bool isTapped = false;
};
