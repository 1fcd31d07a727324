/*
 * Moves a rocket across the screen with the scroll position and picks its animation by heading,
 * movement and rest. FlyIn runs first and holds off UpdateDirection and OnFrame until the rocket
 * has landed. Then UpdateDirection places it and starts turning or flying, while OnFrame brings it
 * to rest and lets it blink. Both kinds of movement share the handle `acting`, so that a new one
 * can stop the old.
 */
#include "courses/math/map/rocket_fly_control.h"

#include "engine/gfx/camera.h"
#include "engine/motion/tween.h"

SC_CLASS(RocketFlyControl, Component, vomRocket, rectScrollContent)

namespace {

struct Movements {
    const char *turn, *fly, *rest, *blink;
};
constexpr Movements kForward{"5", "6", "1", "11"}, kBack{"16", "17", "12", "19"};
constexpr char kWaits[] = "8", kFliesIn[] = "9", kLands[] = "10";

constexpr float kFirst = -5.7f, kLast = 3.63f;  // x in the world
constexpr float kFromEdge = 1.2f;
constexpr float kBlinkSeconds = 3, kStillSeconds = 0.5f, kStart = 0.00001f;

}  // namespace

// Narrow screens don't reach the last places, so the way is shorter there.
float RocketFlyControl::PlaceOf(float part) const {
    Ref camera = Camera::Main();
    float edge = camera->object->Position().x + camera->halfHeight * camera->Aspect();
    // With the edge at 4, the last place is 2.8 instead of 3.63, and half the way is -5.7 + 0.5 *
    // 8.5 = -1.45.
    return kFirst + std::clamp(part, 0.0f, 1.0f) * (std::min(kLast, edge - kFromEdge) - kFirst);
}

void RocketFlyControl::OnStart() { Start(FlyIn()); }

Task<> RocketFlyControl::FlyIn() {
    vomRocket->Play(kWaits, 0);
    co_await Seconds(0.5);
    auto* view = rectScrollContent->GetInParents<ScrollView>();
    auto place = vomRocket->object->Position();
    place.x = PlaceOf(view ? view->HorizontalPosition() : 0);
    vomRocket->Play(kFliesIn, 0);
    co_await Tween::MoveTo(vomRocket->object, place, 0.5f).Ease(Ease::QuadOut);
    vomRocket->Play(kLands, 1);
    co_await Seconds(vomRocket->Duration(kLands));
    isFirstFly = false;
    Rest();
}

void RocketFlyControl::UpdateDirection(Vec2 pos) {
    if (isFirstFly) return;
    auto place = vomRocket->object->Position();
    place.x = PlaceOf(pos.x);
    vomRocket->object->SetPosition(place);
    sinceMoved = 0;
    // At either end the rocket faces the way that is still open, wherever it came from.
    bool isAtEnd = pos.x <= kStart || pos.x >= 1 - kStart;
    bool goesForward = isAtEnd ? pos.x < 0.5f : pos.x > tempPos;
    auto heading = goesForward ? Heading::Forward : Heading::Back;
    // Has to be compared before `direction` is overwritten.
    bool turns = heading != direction, starts = !isFlying;
    direction = heading;
    if (isAtEnd) return Rest();
    tempPos = pos.x;
    isFlying = true;
    // Scrolling calls this again and again; a restart each time would hold the animation at its
    // beginning.
    if (!turns && !starts) return;
    // An unfinished turn or blink would otherwise change the animation later on.
    acting.Stop();
    acting = Start(Fly(turns));
}

Task<> RocketFlyControl::Fly(bool turnsFirst) {
    auto& moves = direction == Heading::Forward ? kForward : kBack;
    if (turnsFirst) {
        vomRocket->Play(moves.turn, 1);
        co_await Seconds(vomRocket->Duration(moves.turn));
    }
    vomRocket->Play(moves.fly, 0);
}

void RocketFlyControl::Rest() {
    isFlying = false;
    acting.Stop();
    // Counts the pause before the next blink from the moment of coming to rest.
    sinceBlinked = 0;
    vomRocket->Play((direction == Heading::Forward ? kForward : kBack).rest, 0);
}

Task<> RocketFlyControl::Blink() {
    auto* blink = (direction == Heading::Forward ? kForward : kBack).blink;
    vomRocket->Play(blink, 1);
    co_await Seconds(vomRocket->Duration(blink));
    Rest();
}

void RocketFlyControl::OnFrame() {
    if (isFirstFly) return;
    sinceMoved += Time::Delta();
    sinceBlinked += Time::Delta();
    // Half a second without scrolling counts as standing still.
    if (isFlying && sinceMoved >= kStillSeconds) return Rest();
    if (isFlying || acting.IsRunning() || sinceBlinked < kBlinkSeconds) return;
    acting = Start(Blink());
}
