/*
 * Adds components of module classes to scene objects and hands them their parameters before they
 * wake. A binding tries on waking and in each frame until its class is found, and loads its own
 * module at most once on the way.
 */
#include "engine/script/script_binding.h"

#include "engine/base/log.h"
#include "engine/core/world.h"
#include "engine/script/script_domain.h"

SC_CLASS(engine::ScriptBinding, engine::Component, className, module, texts, objects, isDone)

namespace engine {

Component* AddScript(SceneObject& object, const TypeInfo& moduleClass, const ScriptTexts& texts, const ScriptObjects& objects) {
    auto* component = World::AddSleeping(object, moduleClass);
    if (moduleClass.HasMethod("ParamsLoaded")) {
        Value parameters[] = {Conversion<ScriptTexts>::Put(texts), Conversion<ScriptObjects>::Put(objects)};
        Guarded(moduleClass.name + ".ParamsLoaded", [&] { component->CallByName("ParamsLoaded", parameters); });
    }
    World::Wake(object);
    return component;
}

void ScriptBinding::Bind() {
    if (isDone || className.empty()) return;
    if (module && !FindType(className)) {
        if (!ScriptDomain::Current()) ScriptDomain::SetCurrent(Make<ScriptDomain>());
        auto text = std::exchange(module, nullptr);  // once, even if it is broken
        if (auto loaded = ScriptDomain::Current()->Load(text->text, text->name + ".lua"); !loaded) LogError(loaded.Error().details);
    }
    auto* type = FindType(className);
    if (!type) return;
    // Set before the component is added, since AddScript wakes the object and a Bind that this
    // leads to must return at once.
    isDone = true;
    AddScript(*object, *type, texts, objects);
}

}  // namespace engine
