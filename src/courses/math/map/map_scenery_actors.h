#pragma once
#include "engine/motion/keyframe_player.h"
#include "engine/skeleton/armature_view.h"

// A planet in the background of the maths map. It plays its animations "1", "2" … in a new random order each round.
class BigPlanetControl : public Component {
public:
    int animationCount = 1;

    void OnStart() override;

private:
    Task<> Play();
};

// A small prop that drifts over the maths map. At the first tap it plays its trick, flies away and reports that it has gone.
// The seven props differ only in their templates.
class MathMapProp : public Component {
public:
    Ref<ArmatureView> armature;    // "1" idles, "2" is the trick
    Ref<KeyframePlayer> animator;  // the flight away; disabled until then
    std::string leaves = "an1";    // the state of `animator` to play
    float holdTime = 1.1f;         // seconds until the prop is gone
    Vec2 comesFrom;                // where it flies in from, relative to its place; zero: it is there at once

    void onMoveClick();
    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> PlayOut();
    bool isTapped = false;
};
