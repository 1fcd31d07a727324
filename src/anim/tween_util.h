#pragma once
#include "engine/motion/tween.h"
#include "engine/prelude.h"

// Options of a tween, by name: "position" (or "scale", "rotation", "amount", "alpha"), "time" in seconds or "speed",
// "easeType", "loopType", and "oncomplete", the method of the object "oncompletetarget" that is called with
// "oncompleteparams" at the end. Names ignore case.
using TweenOptions = std::map<std::string, Value>;

// Tweens for screens and packs. At the end they call `TweenOncomplete(completeparams)` on the target, which may be null.
// A speed above 0 replaces the time.
class TweenUtil {
public:
    static void MoveTo(SceneObject* go, SceneObject* target, Vec3 position, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void MoveFrom(SceneObject* go, SceneObject* target, Vec3 position, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void ScaleTo(SceneObject* go, SceneObject* target, Vec3 scale, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void ScaleFrom(SceneObject* go, SceneObject* target, Vec3 scale, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void ScaleAdd(SceneObject* go, SceneObject* target, Vec3 amount, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void ScaleBy(SceneObject* go, SceneObject* target, Vec3 amount, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void RotateTo(SceneObject* go, SceneObject* target, Vec3 rotation, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void RotateFrom(SceneObject* go, SceneObject* target, Vec3 rotation, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void RotateAdd(SceneObject* go, SceneObject* target, Vec3 amount, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void RotateBy(SceneObject* go, SceneObject* target, Vec3 amount, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void PunchRotation(SceneObject* go, SceneObject* target, Vec3 amount, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void FadeTo(SceneObject* go, SceneObject* target, float alpha, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);
    static void FadeFrom(SceneObject* go, SceneObject* target, float alpha, float time, float speed = 0,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);

    // Calls `TweenOnUpdate(value)` on the target in each frame. Ends with `go`.
    static void ValueTo(SceneObject* go, SceneObject* target, float from, float to, float time,
        const std::string& completeparams = {}, Ease easeType = Ease::Default, Loop loopType = Loop::None);

    // The options that all of them share.
    static TweenOptions GetHashtable(SceneObject* target, float time, float speed, const std::string& completeparams,
        Ease easeType, Loop loopType);
};

namespace TweenPluginUtil {

// Tweens that call back after their time, even if they were stopped or replaced in the meantime. The handle cancels the callback.
class TweenPlugin {
public:
    static TaskHandle TweenMoveTo(SceneObject*, Vec3 target, float time, Action callback);
    static TaskHandle TweenRotateTo(SceneObject*, Vec3 target, float time, Action callback);
    static TaskHandle TweenScaleTo(SceneObject*, Vec3 target, float time, Action callback);
    // Calls back 0.04 s after the options' time, or after 0.2 s when they have none.
    static TaskHandle TweenMoveTo(SceneObject*, const TweenOptions&, Action callback);
    static void TweenStop(SceneObject*, const TaskHandle& = {});
};

}  // namespace TweenPluginUtil
using TweenPluginUtil::TweenPlugin;
