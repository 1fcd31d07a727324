#pragma once
#include "engine/skeleton/armature_view.h"
#include "engine/ui/scroll_view.h"

// The rocket on the maths map. It flies in, and then along as the child scrolls: right to left it turns round.
class RocketFlyControl : public Component {
public:
    Ref<ArmatureView> vomRocket;  // what it plays stands in rocket_fly_control.cpp
    Ref<SceneObject> rectScrollContent;

    void UpdateDirection(Vec2 pos);  // where the map has been scrolled to, 0 to 1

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
    float tempPos = 0;       // of the last update
    float sinceMoved = 0;    // seconds
    float sinceBlinked = 0;
    TaskHandle acting;       // turns and blinks
};
