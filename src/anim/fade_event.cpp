/*
 * Runs a list of steps as a coroutine, started through a registry of callbacks keyed by object
 * name. Waking registers a callback to Doit; Run looks it up, and the coroutine then fires the
 * events of one step at a time, where PlayClip sets how much longer it waits.
 */
#include "anim/fade_event.h"

#include "engine/audio/audio_source.h"
#include "engine/motion/tween.h"

SC_CLASS(FadeEvent, Component, objs, clips, player, fadevalue, delay, events, FadeObject, PlayClip, Doit)
SC_STATIC(FadeEventManager, Remove, Run)

namespace {

constexpr double kUntilRemoved = 10;

std::map<std::string, FadeEventManager::FadeDelegate>& Events() {
    static std::map<std::string, FadeEventManager::FadeDelegate> events;
    return events;
}

}  // namespace

void FadeEvent::OnWake() {
    FadeEventManager::Add(object->name, [this](const std::string& name) { Doit(name); });
    // Set only once Add has succeeded: after a throw for a taken name it stays empty, and
    // OnDestroy leaves the other event's entry alone.
    listedAs = object->name;
}
void FadeEvent::OnDestroy() {
    if (!listedAs.empty()) FadeEventManager::Remove(listedAs);
}

void FadeEvent::FadeObject(int i) {
    if (SceneObject* target = objs.at(i)) Tween::FadeTo(target, fadevalue == FadeValue::zero ? 0 : 1, delay);
}

void FadeEvent::PlayClip(int i) {
    if (!player || !clips.at(i)) return;
    clipTime = clips[i]->Length();
    player->Play(clips[i]);
}

void FadeEvent::Doit(const std::string& name) {
    if (name == object->name) Start(IDo());
}

Task<> FadeEvent::IDo() {
    for (size_t i = 0; i < events.size(); ++i) {
        events[i]();
        // With delay 0.2 and a clip of 1.5 seconds the next step comes after 1.7.
        co_await Seconds(delay + clipTime);
    }
    Log("over");
    Destroy(this, kUntilRemoved);
}

void FadeEventManager::Add(const std::string& key, FadeDelegate run) {
    if (!Events().emplace(key, std::move(run)).second) throw std::runtime_error("there is already a fade event '" + key + "'");
}
void FadeEventManager::Remove(const std::string& key) { Events().erase(key); }
void FadeEventManager::Run(const std::string& name) {
    auto found = Events().find(name);
    if (found == Events().end()) throw std::runtime_error("there is no fade event '" + name + "'");
    // The copy stays valid even if the call removes its own entry from the map.
    FadeDelegate run = found->second;
    run(name);
}
