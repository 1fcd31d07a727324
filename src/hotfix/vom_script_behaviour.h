#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"
#include "engine/scene/template.h"

struct ValueParam {
    std::string name, value;
};
// One of the four is filled in.
struct ObjectParam {
    std::string name;
    Ref<Object> value;  // a scene object or component
    Shared<Sprite> sprite;
    Shared<AudioClip> clip;
    Shared<Template> prefab;

    Object* Get() const;
};

// Gives an object of a scene its behaviour from the code module, by the name of the class there:
//
//   <VomScriptBehaviour scriptName="Balloons.Basket">
//     <valueParams><item name="wanted" value="3"/></valueParams>
//     <objectParams><item name="counter" value="@/Canvas/Counter"/><item name="pop" clip="sounds/pop"/></objectParams>
//   </VomScriptBehaviour>
//
// When the module is ready, which may be long after the scene, a component of that class is added beside it. It first
// hears `ParamsLoaded(texts, objects)`, then wakes.
class VomScriptBehaviour : public Component {
public:
    std::string scriptName;  // with its name space
    std::vector<ValueParam> valueParams;
    std::vector<ObjectParam> objectParams;
    Ref<Component> scriptInstance;  // none before the module is ready
    bool isLoad = false;            // has been tried, which happens once

    // For buttons and other bindings of the scene file: the method of that name in the module is called.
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
