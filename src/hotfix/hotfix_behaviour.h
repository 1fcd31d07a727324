#pragma once
#include "engine/prelude.h"

// A base for module classes that read the parameters set in the scene, with default values for missing ones:
//
//   local Basket = class("Balloons.Basket", HotfixBehaviour)
//   function Basket:OnStart() self.left = self:GetIntParam("wanted", 3) end
class HotfixBehaviour : public Component {
public:
    std::map<std::string, std::string> dicValueParam;
    std::map<std::string, Ref<Object>> dicObjectParam;
    void ParamsLoaded(const std::map<std::string, std::string>& values, const std::map<std::string, Ref<Object>>& objects);

    // For missing or invalid parameters, these return the default and log a warning.
    std::string GetStringParam(const std::string& key, const std::string& defaultValue) const;
    int GetIntParam(const std::string& key, int defaultValue) const;
    float GetFloatParam(const std::string& key, float defaultValue) const;
    bool GetBoolParam(const std::string& key, bool defaultValue) const;  // "true", "false" or a number, where 1 is true
    Object* GetObjectParam(const std::string& key) const;
    Object* GetObjectParam(const std::string& key, const TypeInfo& kind) const;
    static void LogParamErr(const std::string& key, const std::string& type);

    // Called by animations of the scene. Subclasses can override them.
    virtual void AnimationEvent1() {}
    virtual void AnimationEvent2() {}
    virtual void AnimationEvent3() {}
    virtual void AnimationEvent4(const std::string& /*param*/) {}
    virtual void AnimationEvent5(const std::string& /*param*/) {}
    virtual void AnimationEvent6(const std::string& /*param*/) {}

private:
    const std::string* FindValue(const std::string& key) const;
    template <class T> T NumberParam(const std::string& key, T defaultValue, const char* type) const;
};
