#pragma once
#include "engine/core/scene_object.h"
#include "engine/scene/resources.h"

namespace engine {

using ScriptTexts = std::map<std::string, std::string>;
using ScriptObjects = std::map<std::string, Ref<Object>>;

// Adds a component of a module class that first hears `ParamsLoaded(texts, objects)`, before it wakes.
Component* AddScript(SceneObject&, const TypeInfo& moduleClass, const ScriptTexts& texts, const ScriptObjects& objects);

// For scenes that are there before their module: names a class and what it needs to know, and adds the component when it
// wakes or in the first frame after the class is known.
class ScriptBinding : public Component {
public:
    std::string className;
    Shared<TextAsset> module;  // loaded first when nobody has; none: it comes from elsewhere
    ScriptTexts texts;
    ScriptObjects objects;

    void OnWake() override { Bind(); }
    void OnFrame() override { Bind(); }

private:
    SC_PRIVATE;
    void Bind();
    bool isDone = false;  // a copy of the object has the component already
};

}  // namespace engine
