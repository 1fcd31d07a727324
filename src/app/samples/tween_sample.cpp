/*
 * Sets five scene objects moving when the component starts, and they go on without further calls.
 * Walker, heart and ghost run on looping tweens and the bell on a repeating timer, while a
 * coroutine drives the lift by awaiting one move after another.
 */
#include "engine/gfx/line_view.h"
#include "engine/motion/curve.h"
#include "engine/motion/tween.h"
#include "engine/prelude.h"

// Moves a walker round a path for ever, and several other objects, each with another kind of tween. For the gallery.
class TweenSample : public Component {
public:
    std::vector<Vec3> path;
    float speed = 2;
    Ref<SceneObject> walker, heart, bell, ghost, lift;

    void OnStart() override {
        if (path.empty()) throw std::logic_error("TweenSample needs a path");
        ShowPath();
        walker->SetPosition(path.front());
        Tween::MoveAlong(walker, path, BySpeed(speed)).Loop(Loop::Restart);
        Tween::ScaleTo(heart, 1.2f, 0.6f).Ease(Ease::CubicInOut).Loop(Loop::PingPong);
        Tween::FadeTo(ghost, 0.2f, 1).Loop(Loop::PingPong);
        Start(RideForEver());
        Every(2, [this] { Tween::PunchRotation(bell, {0, 0, 25}, 1); });
    }

private:
    Task<> RideForEver() {
        // Both stops are worked out from this one starting position, so repeated rides can't add
        // up to a drift.
        Vec3 ground = lift->LocalPosition();
        while (lift) {
            co_await Tween::MoveLocalTo(lift, ground + Vec3(0, 1.5f), 0.8f).Ease(Ease::CubicInOut);
            co_await Seconds(0.4);
            co_await Tween::MoveLocalTo(lift, ground, 0.8f).Ease(Ease::CubicInOut);
            co_await Seconds(0.4);
        }
    }
    void ShowPath() {
        auto* line = GetOrAdd<LineView>();
        line->points = Curve(path).Sample();
        // Puts the first path point ahead of the samples, so the line begins exactly where OnStart
        // places the walker.
        line->points.insert(line->points.begin(), path.front());
    }
};
SC_CLASS(TweenSample, Component, path, speed, walker, heart, bell, ghost, lift)
