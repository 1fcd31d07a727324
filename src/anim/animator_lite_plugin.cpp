/*
 * Forwards static calls that name a scene object to the `AnimatorLite` on that object, which is
 * looked up anew each time, so no animator is held between calls. Listener calls take two steps:
 * `Listener` stores the object in one shared listener, and the next `AddListener` or
 * `RemoveListener` takes it out again and forwards to its animator. Both steps belong in one
 * expression, since another `Listener` call in between would change the target.
 */
#include "anim/animator_lite_plugin.h"

#include "anim/animator_lite.h"

SC_CLASS(AnimatorLitePlugin::AnimatorLitePluginListener, Object, AddListener, RemoveListener)
SC_STATIC(AnimatorLitePlugin::AnimatorLitePluginUtil, Play, Listener, SetAsDefaultState,
    (SetBool, SceneObject*, const std::string&, bool), (SetBool, SceneObject*, int, bool),
    (GetBool, SceneObject*, const std::string&), (GetBool, SceneObject*, int),
    (SetInteger, SceneObject*, const std::string&, int), (SetInteger, SceneObject*, int, int),
    (GetInteger, SceneObject*, const std::string&), (GetInteger, SceneObject*, int),
    (SetFloat, SceneObject*, const std::string&, float), (SetFloat, SceneObject*, int, float),
    (GetFloat, SceneObject*, const std::string&), (GetFloat, SceneObject*, int))

namespace AnimatorLitePlugin {
namespace {

AnimatorLite& AnimatorOf(SceneObject* object) {
    auto* animator = object ? object->Get<AnimatorLite>() : nullptr;
    if (!animator) throw std::runtime_error((object ? "'" + object->Path() + "'" : "no object") + " has no lite animator");
    return *animator;
}

}  // namespace

// Clears the aim while reading it, so a listener kept for a second call throws instead of reaching
// the earlier object.
SceneObject* AnimatorLitePluginListener::TakeAim() { return std::exchange(_object, nullptr); }

void AnimatorLitePluginListener::AddListener(const std::string& state, bool animOver, Action action) {
    AnimatorOf(TakeAim()).AddListener(state, animOver, std::move(action));
}
void AnimatorLitePluginListener::RemoveListener(const std::string& state, bool animOver) {
    AnimatorOf(TakeAim()).RemoveListener(state, animOver);
}

AnimatorLitePluginListener& AnimatorLitePluginUtil::Listener(SceneObject* object) {
    // One listener serves all callers. A null object is accepted here and throws only when a
    // callback is added or removed.
    static Shared<AnimatorLitePluginListener> listener = Make<AnimatorLitePluginListener>();
    listener->_object = object;
    return *listener;
}

// The lookup is inside the `try` too, so a missing animator is treated like a missing motion.
// Exceptions not derived from `std::exception` still get out.
void AnimatorLitePluginUtil::Play(SceneObject* object, const std::string& state) {
    try {
        AnimatorOf(object).Play(state);
    } catch (const std::exception&) {
        // A figure that can't be animated stands still, and the screen goes on.
    }
}

// Only stores the name: nothing is played, and an unknown state isn't noticed here.
void AnimatorLitePluginUtil::SetAsDefaultState(SceneObject* o, const std::string& state) { AnimatorOf(o).defaultState = state; }

// Unlike `Play`, the parameter calls catch nothing, so what `AnimatorOf` or the animator throws
// reaches the caller.
void AnimatorLitePluginUtil::SetBool(SceneObject* o, const std::string& name, bool value) { AnimatorOf(o).SetBool(name, value); }
void AnimatorLitePluginUtil::SetBool(SceneObject* o, int id, bool value) { AnimatorOf(o).SetBool(id, value); }
bool AnimatorLitePluginUtil::GetBool(SceneObject* o, const std::string& name) { return AnimatorOf(o).GetBool(name); }
bool AnimatorLitePluginUtil::GetBool(SceneObject* o, int id) { return AnimatorOf(o).GetBool(id); }
void AnimatorLitePluginUtil::SetInteger(SceneObject* o, const std::string& name, int value) { AnimatorOf(o).SetInteger(name, value); }
void AnimatorLitePluginUtil::SetInteger(SceneObject* o, int id, int value) { AnimatorOf(o).SetInteger(id, value); }
int AnimatorLitePluginUtil::GetInteger(SceneObject* o, const std::string& name) { return AnimatorOf(o).GetInteger(name); }
int AnimatorLitePluginUtil::GetInteger(SceneObject* o, int id) { return AnimatorOf(o).GetInteger(id); }
void AnimatorLitePluginUtil::SetFloat(SceneObject* o, const std::string& name, float value) { AnimatorOf(o).SetFloat(name, value); }
void AnimatorLitePluginUtil::SetFloat(SceneObject* o, int id, float value) { AnimatorOf(o).SetFloat(id, value); }
float AnimatorLitePluginUtil::GetFloat(SceneObject* o, const std::string& name) { return AnimatorOf(o).GetFloat(name); }
float AnimatorLitePluginUtil::GetFloat(SceneObject* o, int id) { return AnimatorOf(o).GetFloat(id); }

}  // namespace AnimatorLitePlugin
