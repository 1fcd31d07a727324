/*
 * Animates the map's scenery with coroutines that start with the object or at a tap. The planet
 * loops for as long as it exists, while a prop flies in, waits for one tap, plays its exit and
 * destroys itself.
 */
#include "courses/math/map/map_scenery_actors.h"

#include "courses/math/map/math_main_ui.h"
#include "engine/motion/tween.h"
#include "shell/audio_helper.h"
#include "ui/messenger.h"

SC_CLASS(BigPlanetControl, Component, animationCount)
SC_CLASS(MathMapProp, Component, armature, animator, leaves, holdTime, comesFrom, onMoveClick)

void BigPlanetControl::OnStart() { Start(Play()); }

Task<> BigPlanetControl::Play() {
    Ref armature = Need<ArmatureView>();
    while (true)
        for (int number : MathMainUi::GetIndexRandomNum(1, animationCount + 1)) {
            auto name = std::to_string(number);
            armature->Play(name);
            // The minimum makes time pass even if an animation has no length; otherwise this
            // endless loop could spin without letting a frame through.
            co_await Seconds(std::max(armature->Duration(name), 0.1f));
        }
}

void MathMapProp::OnStart() {
    constexpr double kOnTheWay = 0.5;
    if (comesFrom == Vec2()) return;
    // Read before the prop is moved away, as it is the target of the flight.
    Vec3 home = object->LocalPosition();
    object->SetLocalPosition(home + comesFrom);
    Tween::MoveLocalTo(object, home, kOnTheWay).Ease(Ease::Linear);
}

void MathMapProp::onMoveClick() {
    // `exchange` returns the old value, so only the first tap starts the exit.
    if (!std::exchange(isTapped, true)) Start(PlayOut());
}

Task<> MathMapProp::PlayOut() {
    armature->Play("2", 1);
    co_await Seconds(armature->Duration("2"));
    armature->Play("1", 0);
    animator->SetEnabled(true);
    animator->Play(leaves);
    co_await Seconds(holdTime);
    Messenger::Broadcast("DestroyProps", MessengerMode::DONT_REQUIRE_LISTENER);
    Destroy(object);
}
