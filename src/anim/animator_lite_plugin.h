#pragma once
#include "engine/prelude.h"

// Controls the lite animator of an object without a reference to the animator:
//
//   AnimatorLitePluginUtil::Listener(cup).AddListener("appear", true, [=] { … });
//   AnimatorLitePluginUtil::Play(cup, "appear");
//
// For an object without an animator, `Play` does nothing and everything else throws.
namespace AnimatorLitePlugin {

// Works on the object given to `Listener`, for one call.
class AnimatorLitePluginListener : public Object {
public:
    void AddListener(const std::string& state, bool animOver, Action);
    void RemoveListener(const std::string& state, bool animOver);

private:
    SC_PRIVATE;
    friend class AnimatorLitePluginUtil;
    SceneObject* TakeAim();
    Ref<SceneObject> _object;
};

class AnimatorLitePluginUtil {
public:
    static void Play(SceneObject*, const std::string& state);
    static AnimatorLitePluginListener& Listener(SceneObject*);
    static void SetAsDefaultState(SceneObject*, const std::string& state);

    static void SetBool(SceneObject*, const std::string& name, bool value);
    static void SetBool(SceneObject*, int id, bool value);
    static bool GetBool(SceneObject*, const std::string& name);
    static bool GetBool(SceneObject*, int id);
    static void SetInteger(SceneObject*, const std::string& name, int value);
    static void SetInteger(SceneObject*, int id, int value);
    static int GetInteger(SceneObject*, const std::string& name);
    static int GetInteger(SceneObject*, int id);
    static void SetFloat(SceneObject*, const std::string& name, float value);
    static void SetFloat(SceneObject*, int id, float value);
    static float GetFloat(SceneObject*, const std::string& name);
    static float GetFloat(SceneObject*, int id);
};

}  // namespace AnimatorLitePlugin
using AnimatorLitePlugin::AnimatorLitePluginUtil;
