#include "hotfix/hotfix_behaviour.h"

#include "engine/script/script_type.h"

SC_CLASS(HotfixBehaviour, Component, dicValueParam, dicObjectParam, ParamsLoaded, GetStringParam, GetIntParam, GetFloatParam,
         GetBoolParam, (GetObjectParam, const std::string&), (GetObjectParam, const std::string&, const TypeInfo&), LogParamErr,
         AnimationEvent1, AnimationEvent2, AnimationEvent3, AnimationEvent4, AnimationEvent5, AnimationEvent6)
SC_SCRIPTABLE(HotfixBehaviour)

void HotfixBehaviour::ParamsLoaded(const std::map<std::string, std::string>& values,
                                   const std::map<std::string, Ref<Object>>& objects) {
    dicValueParam = values;
    dicObjectParam = objects;
}

const std::string* HotfixBehaviour::FindValue(const std::string& key) const {
    auto found = dicValueParam.find(key);
    return key.empty() || found == dicValueParam.end() ? nullptr : &found->second;
}

std::string HotfixBehaviour::GetStringParam(const std::string& key, const std::string& defaultValue) const {
    if (auto* text = FindValue(key)) return *text;
    LogParamErr(key, "string");
    return defaultValue;
}

template <class T> T HotfixBehaviour::NumberParam(const std::string& key, T defaultValue, const char* type) const {
    auto* text = FindValue(key);
    T number{};
    if (text && ParseNumber(Trim(*text), number)) return number;
    LogParamErr(key, type);
    return defaultValue;
}
int HotfixBehaviour::GetIntParam(const std::string& key, int defaultValue) const {
    int64_t number = NumberParam<int64_t>(key, defaultValue, "int");
    if (number == int(number)) return int(number);
    LogParamErr(key, "int");
    return defaultValue;
}
float HotfixBehaviour::GetFloatParam(const std::string& key, float defaultValue) const {
    return float(NumberParam<double>(key, defaultValue, "float"));
}
bool HotfixBehaviour::GetBoolParam(const std::string& key, bool defaultValue) const {
    auto* text = FindValue(key);
    if (text && (*text == "true" || *text == "false")) return *text == "true";
    return NumberParam<int64_t>(key, defaultValue, "bool") == 1;
}

Object* HotfixBehaviour::GetObjectParam(const std::string& key) const {
    auto found = dicObjectParam.find(key);
    if (!key.empty() && found != dicObjectParam.end()) return found->second;
    LogParamErr(key, "Object");
    return nullptr;
}
Object* HotfixBehaviour::GetObjectParam(const std::string& key, const TypeInfo& kind) const {
    auto found = dicObjectParam.find(key);
    Object* value = key.empty() || found == dicObjectParam.end() ? nullptr : found->second.Get();
    if (value && value->Type().Is(kind)) return value;
    LogParamErr(key, "object");
    return nullptr;
}

void HotfixBehaviour::LogParamErr(const std::string& key, const std::string& type) {
    LogWarning("类型为" + type + "的参数" + key + "未获取到对应值");
}
