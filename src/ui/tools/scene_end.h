#pragma once
#include "engine/prelude.h"

// Runs its callbacks when the scene ends.
class DestroyDelegateComponent : public Component {
public:
    std::vector<Action> callback;
    void OnDestroy() override;
};

struct DestroyDelegate {
    static void CreateDelegate(Action callback);
    static void CleanDelegate();  // drops all callbacks
};

namespace StaticUtilities {
struct Extension {
    template <class T>
    static void Ext_Component_GetReference(SceneObject* object, Ref<T>& reference) {
        reference = object->Get<T>();
    }
    static void Ext_Transform_ChangeLocalScale(SceneObject& object, const std::vector<float>& values);  // one to three values
    static TaskHandle Ext_Routine_StartRoutineWithCallback(Component& host, Action callback, float time);
    static void Ext_Screen_WhenIsPadRuntime(const Component* host, const Action& action);  // at once on narrow screens, otherwise never
};
}  // namespace StaticUtilities
