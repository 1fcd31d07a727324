/*
 * Changes objects or plain numbers gradually over time. A factory function works out the start and
 * the end and packs them into a function of the share of the way; `TweenRunner::Start` stops
 * tweens that would compete for the same thing, adds the new one to `running` and applies its
 * first value. Once per frame the runner moves the list on, until a tween ends, is stopped or
 * loses its target. A `Tween` is a handle to the shared state, so easing, loops and completions
 * that are set after the start still take effect.
 */
#include "engine/motion/tween.h"

#include "engine/core/world.h"
#include "engine/gfx/drawable.h"
#include "engine/motion/alpha.h"
#include "engine/motion/curve.h"

namespace engine {
namespace {

enum class Change : uint8_t { Move, Scale, Rotate, Fade, Value };
// Bits, so that `&` finds moves that overlap: one along x and one along y run side by side, while
// a move on all axes stops both.
enum Axes : uint8_t { kX = 1, kY = 2, kAll = 7 };

constexpr float kAlmostDone = 1e-4f;  // seconds; steps don't add up to round times exactly
constexpr float kSwings = 3;          // of a punched object

// Returns the end itself at a share of 1, so no rounding error from `Lerp` remains.
template <class T> T Between(const T& from, const T& to, float share) { return share == 1 ? to : Lerp(from, to, share); }

// Gives an angle equal to `to` but at most half a turn from `from`: from 350 to 10, the remainder
// of -340 is 20, so the result is 370.
float ShorterWay(float from, float to) { return from + std::remainder(to - from, 360.f); }
Vec3 ShorterWay(Vec3 from, Vec3 to) { return {ShorterWay(from.x, to.x), ShorterWay(from.y, to.y), ShorterWay(from.z, to.z)}; }

SceneObject& Known(SceneObject* object) {
    if (!object) throw EmptyReference("a tween needs an object");
    return *object;
}

}  // namespace

struct Tween::State {
    Change kind;
    uint8_t axes;
    // `apply` may hold a plain reference or pointer to the same object, so this has to be checked
    // before each later step.
    Ref<const Object> target;
    std::function<void(float)> apply;  // takes the share of the way, 0 to 1
    float seconds;
    float elapsed = 0;
    engine::Ease ease = engine::Ease::Default;
    engine::Loop loop = engine::Loop::None;
    std::vector<std::function<void()>> completions;
    // Gets true when the tween ends by itself and false when it is stopped.
    Async<bool> over;

    // Needs `seconds` above 0; `Advance` ends tweens of no length before it gets here. With
    // PingPong every second round runs backwards: 1.25 rounds give 1 - 0.25 = 0.75, which is then
    // eased.
    float Share() const {
        float rounds = elapsed / seconds;
        if (loop == engine::Loop::None) return Eased(ease, std::min(rounds, 1.f));
        float t = rounds - std::floor(rounds);
        bool back = loop == engine::Loop::PingPong && int64_t(rounds) % 2;
        return Eased(ease, back ? 1 - t : t);
    }
};

struct TweenRunner {
    using State = Tween::State;
    static inline std::vector<std::shared_ptr<State>> running;

    static Tween Start(Change kind, const Object& target, float distance, Pace pace, std::function<void(float)> apply,
                       uint8_t axes = kAll) {
        // A new tween replaces those of the same kind on the same object if they share an axis.
        // Tweens of plain values don't replace each other, as one owner may have several for
        // different purposes.
        if (kind != Change::Value) StopIf([&](State& s) { return s.kind == kind && (s.axes & axes) && s.target == &target; });
        // A speed above 0 takes precedence over the seconds: a distance of 10 at speed 5 takes 2
        // seconds. The distance can be negative for plain values, hence `abs`.
        float seconds = pace.speed > 0 ? std::abs(distance) / pace.speed : pace.seconds;
        auto state = std::make_shared<State>(State{kind, axes, &target, std::move(apply), seconds > kAlmostDone ? seconds : 0});
        running.push_back(state);
        // The first value is visible at once, which matters for tweens that begin somewhere else.
        // One without length jumps to its end here but finishes in the next `Advance`, so the
        // caller can still add completions.
        state->apply(state->seconds > 0 ? 0.f : 1.f);
        return Tween(state);
    }

    template <class F> static void StopIf(F matches) {
        std::vector<std::shared_ptr<State>> stopped;
        for (auto& s : running)
            if (matches(*s)) stopped.push_back(s);
        // The tweens leave the list before `over` is resolved, so code that this wakes finds them
        // gone. `stopped` keeps their states alive until then.
        std::erase_if(running, [&](auto& s) { return std::find(stopped.begin(), stopped.end(), s) != stopped.end(); });
        for (auto& s : stopped) s->over.Resolve(false);
    }

    static void Advance() {
        if (Time::Delta() == 0) return;
        // Tweens may start or stop others, so the loop needs a copy. New ones wait for the next
        // frame, and those stopped meanwhile are skipped because `over` is done.
        auto snapshot = running;
        for (auto& state : snapshot)
            if (!state->over.IsDone()) Guarded("tween", [&] { Advance(state); });
    }
    static void Advance(const std::shared_ptr<State>& state) {
        if (!state->target) return StopIf([&](State& s) { return &s == state.get(); });
        state->elapsed += Time::Delta();
        // A loop has no end of its own, except when it has no length, which would make `Share`
        // divide by zero.
        bool ends = state->seconds == 0 || (state->loop == Loop::None && state->elapsed >= state->seconds - kAlmostDone);
        if (!ends) return state->apply(state->Share());
        std::erase(running, state);
        state->over.Resolve(true);
        state->apply(1);
        for (auto& completion : state->completions) Guarded("end of a tween", completion);
    }

    static Tween Move(SceneObject& o, Vec3 from, Vec3 to, Pace pace) {
        return Start(Change::Move, o, Distance(from, to), pace, [&o, from, to](float share) { o.SetPosition(Between(from, to, share)); });
    }
    static Tween MoveLocal(SceneObject& o, Vec3 to, Pace pace, Axes axes) {
        Vec3 from = o.LocalPosition();
        auto apply = [&o, from, to, axes](float share) {
            // Reads the position again in each step and replaces only its own axes, so a tween
            // along x keeps what another one does to y.
            Vec3 p = o.LocalPosition(), next = Between(from, to, share);
            if (axes & kX) p.x = next.x;
            if (axes & kY) p.y = next.y;
            if (axes == kAll) p.z = next.z;
            o.SetLocalPosition(p);
        };
        return Start(Change::Move, o, Distance(from, to), pace, apply, axes);
    }
    static Tween Scale(SceneObject& o, Vec3 from, Vec3 to, Pace pace) {
        return Start(Change::Scale, o, Distance(from, to), pace, [&o, from, to](float share) { o.SetLocalScale(Between(from, to, share)); });
    }
    static Tween Rotate(SceneObject& o, Vec3 from, Vec3 to, Pace pace, Vec3 atEnd) {
        // `to` may lie outside the usual range to give the right direction, so the last step sets
        // `atEnd` instead: a turn from 350 to 10 runs up to 370 and finishes at 10.
        return Start(Change::Rotate, o, Distance(from, to), pace,
                     [&o, from, to, atEnd](float share) { o.SetLocalAngles(share == 1 ? atEnd : Lerp(from, to, share)); });
    }

    struct Fading {
        Ref<Drawable> drawable;
        float from, to;
    };
    static Tween Fade(SceneObject& o, float alpha, Pace pace, bool isStart) {
        std::vector<Fading> all;
        float distance = 0;
        for (auto* drawable : o.GetAllBelow<Drawable>()) {
            float now = AlphaOf(*drawable);
            all.push_back(isStart ? Fading{drawable, alpha, now} : Fading{drawable, now, alpha});
            // Drawables can start from different alphas but share one duration. With a speed, the
            // one with the longest way decides it.
            distance = std::max(distance, std::abs(now - alpha));
        }
        return Start(Change::Fade, o, distance, pace, [all = std::move(all)](float share) {
            for (auto& f : all)
                if (f.drawable) SetAlpha(*f.drawable, Between(f.from, f.to, share));
        });
    }
};

static StepHook advance(Phase::Animate, &TweenRunner::Advance, -10);

// ---------- Kinds

Tween Tween::MoveTo(SceneObject* o, Vec3 to, Pace pace) { return TweenRunner::Move(Known(o), o->Position(), to, pace); }
Tween Tween::MoveFrom(SceneObject* o, Vec3 from, Pace pace) { return TweenRunner::Move(Known(o), from, o->Position(), pace); }
Tween Tween::MoveAdd(SceneObject* o, Vec3 movement, Pace pace) { return MoveTo(o, Known(o).Position() + movement, pace); }
Tween Tween::MoveLocalTo(SceneObject* o, Vec3 to, Pace pace) { return TweenRunner::MoveLocal(Known(o), to, pace, kAll); }
Tween Tween::MoveLocalX(SceneObject* o, float x, Pace pace) {
    // The other two coordinates stay as they are, so the distance used for a speed is the one
    // along x.
    Vec3 now = Known(o).LocalPosition();
    return TweenRunner::MoveLocal(*o, {x, now.y, now.z}, pace, kX);
}
Tween Tween::MoveLocalY(SceneObject* o, float y, Pace pace) {
    Vec3 now = Known(o).LocalPosition();
    return TweenRunner::MoveLocal(*o, {now.x, y, now.z}, pace, kY);
}
Tween Tween::MoveAlong(SceneObject* o, std::vector<Vec3> points, Pace pace) {
    Vec3 now = Known(o).Position();
    // The object doesn't jump to the first point: its present position is put in front, unless the
    // path already starts within 0.001 of it.
    if (points.empty() || Distance(points.front(), now) > 1e-3f) points.insert(points.begin(), now);
    Curve curve(std::move(points));
    float length = curve.Length();
    auto move = [o, curve = std::move(curve)](float share) { o->SetPosition(curve.AtLength(share)); };
    // Linear, because `AtLength` already turns even shares into even movement.
    return TweenRunner::Start(Change::Move, *o, length, pace, std::move(move)).Ease(engine::Ease::Linear);
}

Tween Tween::ScaleTo(SceneObject* o, Vec3 to, Pace pace) { return TweenRunner::Scale(Known(o), o->LocalScale(), to, pace); }
Tween Tween::ScaleFrom(SceneObject* o, Vec3 from, Pace pace) { return TweenRunner::Scale(Known(o), from, o->LocalScale(), pace); }
Tween Tween::ScaleAdd(SceneObject* o, Vec3 amount, Pace pace) { return ScaleTo(o, Known(o).LocalScale() + amount, pace); }
Tween Tween::ScaleBy(SceneObject* o, Vec3 factors, Pace pace) {
    Vec3 now = Known(o).LocalScale();
    return ScaleTo(o, {now.x * factors.x, now.y * factors.y, now.z * factors.z}, pace);
}

Tween Tween::RotateTo(SceneObject* o, Vec3 to, Pace pace) {
    Vec3 now = Known(o).LocalAngles();
    return TweenRunner::Rotate(*o, now, ShorterWay(now, to), pace, to);
}
Tween Tween::RotateFrom(SceneObject* o, Vec3 from, Pace pace) {
    Vec3 now = Known(o).LocalAngles();
    // Shifts the start rather than the end: from 350 to a present angle of 10, the turn runs from
    // -10 to 10.
    return TweenRunner::Rotate(*o, ShorterWay(now, from), now, pace, now);
}
Tween Tween::RotateAdd(SceneObject* o, Vec3 degrees, Pace pace) {
    Vec3 now = Known(o).LocalAngles();
    // The way isn't shortened here, so 720 degrees really are two full turns.
    return TweenRunner::Rotate(*o, now, now + degrees, pace, now + degrees);
}
Tween Tween::RotateBy(SceneObject* o, Vec3 turns, Pace pace) { return RotateAdd(o, turns * 360, pace); }
Tween Tween::PunchRotation(SceneObject* o, Vec3 degrees, Pace pace) {
    Vec3 rest = Known(o).LocalAngles();
    auto swing = [o, rest, degrees](float share) {
        float calm = 1 - share;
        // The swing dies away with the square of the remaining share. At a share of 1/12 the sine
        // is at its first peak and the factor is (11/12)², so the object is turned by about 84% of
        // `degrees`.
        o->SetLocalAngles(share == 1 ? rest : rest + degrees * (calm * calm * std::sin(share * kSwings * 2 * std::numbers::pi_v<float>)));
    };
    return TweenRunner::Start(Change::Rotate, *o, degrees.Length(), pace, swing).Ease(engine::Ease::Linear);
}

Tween Tween::FadeTo(SceneObject* o, float alpha, Pace pace) { return TweenRunner::Fade(Known(o), alpha, pace, false); }
Tween Tween::FadeFrom(SceneObject* o, float alpha, Pace pace) { return TweenRunner::Fade(Known(o), alpha, pace, true); }

Tween Tween::Value(const Object* owner, float from, float to, Pace pace, std::function<void(float)> change) {
    if (!owner) throw EmptyReference("a tween needs an owner");
    // The owner isn't changed: the tween stops when it is gone, and `StopAll` and `RunningOn` find
    // the tween by it.
    return TweenRunner::Start(Change::Value, *owner, to - from, pace,
                              [from, to, change = std::move(change)](float share) { change(Between(from, to, share)); });
}

// ---------- A running tween

Tween Tween::Ease(engine::Ease ease) const {
    state->ease = ease;
    return *this;
}
Tween Tween::Loop(engine::Loop loop) const {
    state->loop = loop;
    return *this;
}
Tween Tween::Then(std::function<void()> action) const {
    // Completions run in the order in which they were added; a tween that is stopped doesn't run
    // them.
    state->completions.push_back(std::move(action));
    return *this;
}
Tween Tween::Then(SceneObject* receiver, std::string method, engine::Value argument) const {
    return Then([receiver = Ref(receiver), method = std::move(method), argument = std::move(argument)] { Send(receiver, method, argument); });
}
void Tween::Stop() const {
    // Has no effect on a tween that is over, since it is no longer in the list, or on a handle
    // without a state.
    TweenRunner::StopIf([&](State& s) { return &s == state.get(); });
}
bool Tween::IsRunning() const { return state && !state->over.IsDone(); }
float Tween::Seconds() const { return state ? state->seconds : 0; }
void Tween::StopAll(const SceneObject* o) {
    TweenRunner::StopIf([&](State& s) { return s.target == o; });
}
Tween Tween::RunningOn(const SceneObject* o) {
    // Goes backwards because new tweens are added at the end, so the latest one is returned.
    // Without any, the handle has no state and `IsRunning` is false.
    for (auto s = TweenRunner::running.rbegin(); s != TweenRunner::running.rend(); ++s)
        if ((*s)->target == o) return Tween(*s);
    return Tween(nullptr);
}
Async<bool> Tween::operator co_await() const { return state->over; }

}  // namespace engine
