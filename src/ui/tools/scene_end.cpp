/*
 * Collects callbacks on one component and runs them, in the order they were added, when it is
 * destroyed. The first callback creates the component and later ones find it again, so they share
 * a list. The helpers after it stand alone: scaling, delayed calls and a check for narrow screens.
 */
#include "ui/tools/scene_end.h"

#include "base/device_rules.h"
#include "engine/gfx/camera.h"

void DestroyDelegateComponent::OnDestroy() {
    // The list is taken out first, so a callback that adds or drops callbacks can't disturb the
    // loop.
    for (auto& action : std::exchange(callback, {}))
        if (action) action();
}

void DestroyDelegate::CreateDelegate(Action callback) {
    auto* shared = FindComponent<DestroyDelegateComponent>(true);
    if (!shared) shared = NewObject("DestroyDelegateComponent")->Add<DestroyDelegateComponent>();
    shared->callback.push_back(std::move(callback));
}
void DestroyDelegate::CleanDelegate() {
    if (auto* shared = FindComponent<DestroyDelegateComponent>(true)) shared->callback.clear();
}

namespace StaticUtilities {

void Extension::Ext_Transform_ChangeLocalScale(SceneObject& object, const std::vector<float>& values) {
    Vec3 scale = object.LocalScale();
    // An empty list throws here, before the object is changed. Axes without a value keep theirs:
    // {2} turns (1, 1, 1) into (2, 1, 1).
    scale.x = values.at(0);
    if (values.size() > 1) scale.y = values[1];
    if (values.size() > 2) scale.z = values[2];
    object.SetLocalScale(scale);
}

TaskHandle Extension::Ext_Routine_StartRoutineWithCallback(Component& host, Action callback, float time) {
    return host.After(time, [callback = std::move(callback)] {
        if (callback) callback();
    });
}

void Extension::Ext_Screen_WhenIsPadRuntime(const Component*, const Action& action) {
    auto* camera = Camera::Main();
    // Without a main camera there is no aspect to judge, so nothing runs.
    if (action && camera && IsNarrowerThanWide(camera->Aspect())) action();
}

}  // namespace StaticUtilities

SC_CLASS(DestroyDelegateComponent, Component)
SC_STATIC(DestroyDelegate, CreateDelegate, CleanDelegate)
SC_STATIC(StaticUtilities::Extension, Ext_Transform_ChangeLocalScale, Ext_Routine_StartRoutineWithCallback,
          Ext_Screen_WhenIsPadRuntime)
