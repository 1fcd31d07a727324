#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"
#include "engine/scene/template.h"

struct ValueParam {
    std::string name, value;
};
// Exactly one of the four values is set.
struct ObjectParam {
    std::string name;
    Ref<Object> value;  // a scene object or component
    Shared<Sprite> sprite;
    Shared<AudioClip> clip;
    Shared<Template> prefab;

    Object* Get() const;
};

// Attaches a class of the code module to an object of a scene, by name:
//
//   <VomScriptBehaviour scriptName="Balloons.Basket">
//     <valueParams><item name="wanted" value="3"/></valueParams>
//     <objectParams><item name="counter" value="@/Canvas/Counter"/><item name="pop" clip="sounds/pop"/></objectParams>
//   </VomScriptBehaviour>
//
// Once the module is ready, which may be long after the scene has opened, a component of that class is added next to this one.
// It first receives `ParamsLoaded(texts, objects)`, then wakes.
class VomScriptBehaviour : public Component {
public:
    std::string scriptName;  // including its namespace
    std::vector<ValueParam> valueParams;
    std::vector<ObjectParam> objectParams;
    Ref<Component> scriptInstance;  // null until the module is ready
    bool isLoad = false;            // the class has been looked up, which happens only once

    // For buttons and other bindings in scene files: they call the module's method of the same name.
    void AnimationEvent1() { Forward("AnimationEvent1"); }
    void AnimationEvent2() { Forward("AnimationEvent2"); }
    void AnimationEvent3() { Forward("AnimationEvent3"); }
    void AnimationEvent4(const std::string& param) { Forward("AnimationEvent4", param); }
    void AnimationEvent5(const std::string& param) { Forward("AnimationEvent5", param); }
    void AnimationEvent6(const std::string& param) { Forward("AnimationEvent6", param); }
    void InvokeMethod1() { Forward("InvokeMethod1"); }
    void InvokeMethod2() { Forward("InvokeMethod2"); }
    void InvokeMethod3() { Forward("InvokeMethod3"); }
    void clickButton() { Log("clickButton"); }

    void OnWake() override;
    void OnFrame() override { Bind(); }

private:
    void Bind();
    void HandOverParams() const;
    void Forward(const char* method, const Value& argument = {}) const;
};
