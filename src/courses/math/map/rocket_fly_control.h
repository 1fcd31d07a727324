#pragma once
#include "engine/skeleton/armature_view.h"
#include "engine/ui/scroll_view.h"

// The rocket on the maths map. It flies in, then moves along as the child scrolls, and turns round to fly back.
class RocketFlyControl : public Component {
public:
    Ref<ArmatureView> vomRocket;  // the animations are listed in rocket_fly_control.cpp
    Ref<SceneObject> rectScrollContent;

    void UpdateDirection(Vec2 pos);  // `pos` is the scroll position of the map, 0 to 1

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    enum class Heading { Forward, Back };
    Task<> FlyIn();
    Task<> Blink();
    Task<> Fly(bool turnsFirst);
    void Rest();
    float PlaceOf(float part) const;

    Heading direction = Heading::Forward;
    bool isFlying = false, isFirstFly = true;
    float tempPos = 0;       // scroll position at the last update
    float sinceMoved = 0;    // in seconds
    float sinceBlinked = 0;
    TaskHandle acting;       // turning or blinking
};
