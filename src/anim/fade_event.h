#pragma once
#include "engine/prelude.h"

namespace engine {
class AudioClip;
class AudioSource;
}

// Plays steps that its scene lists, one after another: objects that fade, and sounds. It is started by the name of its
// object (`FadeEventManager::Run`), plays once, and removes itself later.
//
//   <FadeEvent objs="@Cloud, @Sun" clips="sounds/whoosh" player="@" fadevalue="zero">
//     <events><item>@:FadeObject(0); @:PlayClip(0)</item><item>@:FadeObject(1)</item></events>
//   </FadeEvent>
class FadeEvent : public Component {
public:
    enum class FadeValue : int32_t { one, zero };

    std::vector<Ref<SceneObject>> objs;
    std::vector<Shared<AudioClip>> clips;
    Ref<AudioSource> player;
    FadeValue fadevalue = FadeValue::one;  // what objects fade to
    float delay = 0.2f;                    // seconds of each fade, and between the steps
    std::vector<Event<>> events;           // the steps

    void FadeObject(int i);
    void PlayClip(int i);  // the next step waits until it has been heard
    void Doit(const std::string& name);

    void OnWake() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    Task<> IDo();
    float clipTime = 0;
    std::string listedAs;
};
SC_ENUM(FadeEvent::FadeValue, one, zero)

// All fade events that can be started, by the names of their objects. Throws for a name that is already taken or unknown.
class FadeEventManager {
public:
    using FadeDelegate = std::function<void(const std::string&)>;
    static void Add(const std::string& key, FadeDelegate);
    static void Remove(const std::string& key);
    static void Run(const std::string& name);
};
