#include "hotfix/vom_script_behaviour.h"

#include "engine/core/message_receiver.h"
#include "hotfix/app_domain_bll.h"
#include "hotfix/hotfix_behaviour.h"

SC_RECORD(ValueParam, name, value)
SC_RECORD(ObjectParam, name, value, sprite, clip, prefab)
SC_CLASS(VomScriptBehaviour, Component, scriptName, valueParams, objectParams, scriptInstance, isLoad, AnimationEvent1,
         AnimationEvent2, AnimationEvent3, AnimationEvent4, AnimationEvent5, AnimationEvent6, InvokeMethod1, InvokeMethod2, InvokeMethod3, clickButton)

Object* ObjectParam::Get() const {
    if (sprite) return sprite;
    if (clip) return clip;
    if (prefab) return prefab;
    return value;
}

void VomScriptBehaviour::OnWake() {
    if (scriptInstance) HandOverParams();  // a cloned object has its script, but the script lacks its parameters
    Bind();
}

void VomScriptBehaviour::Bind() {
    auto& module = AppDomainBll::getInstance();
    if (isLoad || scriptName.empty() || !module.IsReady) return;
    isLoad = true;
    auto* type = module.GetAppdomain()->FindClass(scriptName);
    if (!type || !type->Is(typeid(Component)))
        return LogError(object->Path() + ": the code module has no component " + scriptName);
    scriptInstance = World::AddSleeping(*object, *type);
    HandOverParams();
    World::Wake(*object);
}

void VomScriptBehaviour::HandOverParams() const {
    if (!scriptInstance->Type().HasMethod("ParamsLoaded")) return;
    std::map<std::string, std::string> texts;
    std::map<std::string, Ref<Object>> objects;
    for (auto& param : valueParams) texts[param.name] = param.value;
    for (auto& param : objectParams) objects[param.name] = param.Get();
    if (auto* base = dynamic_cast<HotfixBehaviour*>(scriptInstance.Get())) base->ParamsLoaded(texts, objects);  // scripts may override it
    Value tables[] = {Conversion<decltype(texts)>::Put(texts), Conversion<decltype(objects)>::Put(objects)};
    Guarded(scriptName + ".ParamsLoaded", [&] { CallAndStart(*scriptInstance, "ParamsLoaded", tables); });
}

void VomScriptBehaviour::Forward(const char* method, const Value& argument) const {
    if (!scriptInstance || MessageReceiver() == object) return;  // the script receives the message itself
    if (!scriptInstance->Type().HasMethod(method)) return;
    CallAndStart(*scriptInstance, method, argument.IsEmpty() ? Arguments() : Arguments(&argument, 1));
}
