/*
 * Starts engine tweens from plain arguments or from a map of options. Most TweenUtil methods pack
 * their arguments with GetHashtable, add the value under a key, and let Begin read everything
 * back; maps from callers of TweenPlugin take the same way through Begin. ValueTo goes to the
 * engine directly, because it needs a function for each new value. TweenPlugin pairs its tweens
 * with a separate task that waits and then calls back, so neither knows of the other.
 */
#include "anim/tween_util.h"

SC_STATIC(TweenUtil, MoveTo, MoveFrom, ScaleTo, ScaleFrom, ScaleAdd, ScaleBy, RotateTo, RotateFrom, RotateAdd, RotateBy, FadeTo,
    FadeFrom, PunchRotation, ValueTo, GetHashtable)
SC_STATIC(TweenPluginUtil::TweenPlugin, (TweenMoveTo, SceneObject*, Vec3, float, Action),
    (TweenMoveTo, SceneObject*, const TweenOptions&, Action), TweenRotateTo, TweenScaleTo, TweenStop)

namespace {

constexpr float kUsualTime = 1;
constexpr float kAfterOptions = 0.04f, kWithoutTime = 0.2f;  // how long a callback waits

// Goes through all entries because the map itself sorts by case. If both "Time" and "time" are
// present, "Time" comes first and wins.
const Value* Find(const TweenOptions& options, std::string_view key) {
    for (auto& [name, value] : options)
        if (EqualIgnoreCase(name, key)) return &value;
    return nullptr;
}
// A missing option gives `otherwise`, which is 0, null or empty unless the caller names something
// else.
template <class T> T Option(const TweenOptions& options, std::string_view key, T otherwise = {}) {
    auto* value = Find(options, key);
    return value ? T(Conversion<T>::Get(*value)) : otherwise;
}

// Starts a tween of this kind with the options; `key` names its value there.
template <class T> void Begin(Tween (*kind)(SceneObject*, T, Pace), SceneObject* go, std::string_view key, const TweenOptions& o) {
    // Without a "time" the pace gets 1 second, even if the options have a speed; a speed of 0
    // stands for none.
    Pace pace(Option(o, "time", kUsualTime), Option<float>(o, "speed"));
    Tween tween = kind(go, Option<T>(o, key), pace).Ease(Option<Ease>(o, "easeType")).Loop(Option<Loop>(o, "loopType"));
    auto* target = Option<SceneObject*>(o, "oncompletetarget");
    auto method = Option<std::string>(o, "oncomplete");
    // Needs both the object and the method; with just one of them the tween ends without a call.
    if (target && !method.empty()) tween.Then(target, method, Option<std::string>(o, "oncompleteparams"));
}

// The callback is taken by value, so the task owns it for the whole wait. A reference could
// outlive the caller's object.
Task<> CallAfter(float time, Action callback) {
    co_await Seconds(time);
    if (callback) callback();
}
TaskHandle CallLater(SceneObject* owner, float time, Action callback) {
    return StartTask(*owner, CallAfter(time, std::move(callback)));
}

}  // namespace

TweenOptions TweenUtil::GetHashtable(SceneObject* target, float time, float speed, const std::string& completeparams, Ease easeType,
                                     Loop loopType) {
    // Holds either "speed" or "time": a speed of 5 leaves the time out, a speed of 0 leaves the
    // speed out. A null target is stored as well, and makes Begin skip the call at the end.
    return {{"easeType", int(easeType)}, speed > 0 ? std::pair("speed", speed) : std::pair("time", time),
            {"loopType", int(loopType)}, {"oncomplete", "TweenOncomplete"}, {"oncompleteparams", completeparams},
            {"oncompletetarget", target}};
}

// `Name` stands for the method here and for the engine's function of the same name: FadeTo starts
// `Tween::FadeTo` with the value under "alpha". The same key is used to store the value and to
// read it, since Begin would take a missing one for 0.
#define TWEEN(Name, T, key)                                                                                              \
    void TweenUtil::Name(SceneObject* go, SceneObject* target, T value, float time, float speed,                         \
                         const std::string& completeparams, Ease easeType, Loop loopType) {                              \
        auto options = GetHashtable(target, time, speed, completeparams, easeType, loopType);                            \
        options[key] = value;                                                                                            \
        Begin<T>(&Tween::Name, go, key, options);                                                                        \
    }
TWEEN(MoveTo, Vec3, "position")
TWEEN(MoveFrom, Vec3, "position")
TWEEN(ScaleTo, Vec3, "scale")
TWEEN(ScaleFrom, Vec3, "scale")
TWEEN(ScaleAdd, Vec3, "amount")
TWEEN(ScaleBy, Vec3, "amount")
TWEEN(RotateTo, Vec3, "rotation")
TWEEN(RotateFrom, Vec3, "rotation")
TWEEN(RotateAdd, Vec3, "amount")
TWEEN(RotateBy, Vec3, "amount")
TWEEN(PunchRotation, Vec3, "amount")
TWEEN(FadeTo, float, "alpha")
TWEEN(FadeFrom, float, "alpha")
#undef TWEEN

void TweenUtil::ValueTo(SceneObject* go, SceneObject* target, float from, float to, float time, const std::string& completeparams,
                        Ease easeType, Loop loopType) {
    // Captures a reference that turns empty when the target is destroyed; a bare pointer would
    // dangle while the tween goes on.
    auto update = [target = Ref(target)](float value) { Send(target, "TweenOnUpdate", value); };
    Tween tween = Tween::Value(go, from, to, time, update).Ease(easeType).Loop(loopType);
    if (target) tween.Then(target, "TweenOncomplete", completeparams);
}

namespace TweenPluginUtil {

// The callback runs on its own clock of `time` seconds and doesn't ask whether the tween has
// arrived.
TaskHandle TweenPlugin::TweenMoveTo(SceneObject* object, Vec3 target, float time, Action callback) {
    Tween::MoveTo(object, target, time);
    return CallLater(object, time, std::move(callback));
}
TaskHandle TweenPlugin::TweenRotateTo(SceneObject* object, Vec3 target, float time, Action callback) {
    Tween::RotateTo(object, target, time);
    return CallLater(object, time, std::move(callback));
}
TaskHandle TweenPlugin::TweenScaleTo(SceneObject* object, Vec3 target, float time, Action callback) {
    Tween::ScaleTo(object, target, time);
    return CallLater(object, time, std::move(callback));
}
TaskHandle TweenPlugin::TweenMoveTo(SceneObject* object, const TweenOptions& options, Action callback) {
    // An "oncomplete" among the options is still called by the tween itself, in addition to
    // `callback`.
    Begin<Vec3>(&Tween::MoveTo, object, "position", options);
    // A time of 0.5 calls back after 0.54 s. Options with only a speed count as having no time,
    // however long the movement takes.
    float time = Find(options, "time") ? Option<float>(options, "time") + kAfterOptions : kWithoutTime;
    return CallLater(object, time, std::move(callback));
}
void TweenPlugin::TweenStop(SceneObject* object, const TaskHandle& handle) {
    // Stops every tween of the object, not just the one that belongs to the handle. The waiting
    // callback is a task and not a tween, so it has to be stopped separately.
    Tween::StopAll(object);
    TaskHandle(handle).Stop();
}

}  // namespace TweenPluginUtil
