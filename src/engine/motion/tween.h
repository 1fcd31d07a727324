#pragma once
#include "engine/core/scene_object.h"
#include "engine/motion/ease.h"

namespace engine {

// How long a tween takes: a fixed time, or as long as its way takes at a speed (world units, degrees or parts per second).
struct Pace {
    float seconds = 0, speed = 0;
    Pace(float seconds) : seconds(seconds) {}
    Pace(double seconds) : seconds(float(seconds)) {}
    Pace(int seconds) : seconds(float(seconds)) {}
    Pace(float seconds, float speed) : seconds(seconds), speed(speed) {}  // a speed above 0 takes precedence
};
inline Pace BySpeed(float perSecond) { return {0, perSecond}; }

// Changes an object over game time, and ends with it:
//
//   Tween::MoveTo(card, home, 0.4f).Ease(Ease::CubicInOut).Then([=] { … });
//   co_await Tween::FadeTo(box, 0, 0.25f);
//
// A new tween replaces a running one of the same kind on the same object, whose completion then never runs. The "From"
// functions start at the given value and end at the one that the object has now. Without time the value is set at once.
class Tween {
public:
    static Tween MoveTo(SceneObject*, Vec3 position, Pace);
    static Tween MoveFrom(SceneObject*, Vec3 position, Pace);
    static Tween MoveAdd(SceneObject*, Vec3 movement, Pace);
    static Tween MoveLocalTo(SceneObject*, Vec3 position, Pace);
    static Tween MoveLocalX(SceneObject*, float x, Pace);  // leaves y to others
    static Tween MoveLocalY(SceneObject*, float y, Pace);
    // Moves evenly along a smooth curve through these points of the world, beginning where the object is.
    static Tween MoveAlong(SceneObject*, std::vector<Vec3> points, Pace);

    static Tween ScaleTo(SceneObject*, Vec3 scale, Pace);
    static Tween ScaleTo(SceneObject* o, float scale, Pace pace) { return ScaleTo(o, {scale, scale, scale}, pace); }
    static Tween ScaleFrom(SceneObject*, Vec3 scale, Pace);
    static Tween ScaleAdd(SceneObject*, Vec3 amount, Pace);
    static Tween ScaleBy(SceneObject*, Vec3 factors, Pace);

    // Local angles in degrees. RotateTo and RotateFrom take the shorter way round.
    static Tween RotateTo(SceneObject*, Vec3 angles, Pace);
    static Tween RotateFrom(SceneObject*, Vec3 angles, Pace);
    static Tween RotateAdd(SceneObject*, Vec3 degrees, Pace);
    static Tween RotateBy(SceneObject*, Vec3 turns, Pace);           // in full turns
    static Tween PunchRotation(SceneObject*, Vec3 degrees, Pace);    // a knock: swings out and comes to rest where it was

    // Fade everything visible on the object and below it.
    static Tween FadeTo(SceneObject*, float alpha, Pace);
    static Tween FadeFrom(SceneObject*, float alpha, Pace);

    // Passes a changing number to `change`. Several may run for one owner.
    static Tween Value(const Object* owner, float from, float to, Pace, std::function<void(float)> change);

    Tween Ease(engine::Ease) const;
    Tween Loop(engine::Loop) const;
    // Runs once the final value is set; never if the tween loops, or was stopped or replaced.
    Tween Then(std::function<void()>) const;
    Tween Then(SceneObject* receiver, std::string method, engine::Value argument = {}) const;

    void Stop() const;  // leaves things as they are
    bool IsRunning() const;
    float Seconds() const;  // of one round; 0 for none

    static void StopAll(const SceneObject*);
    static Tween RunningOn(const SceneObject*);  // the one started last, or none

    // Waits for its end; true if it has reached its final value.
    Async<bool> operator co_await() const;

private:
    struct State;
    friend struct TweenRunner;
    explicit Tween(std::shared_ptr<State> state) : state(std::move(state)) {}
    std::shared_ptr<State> state;
};

}  // namespace engine
