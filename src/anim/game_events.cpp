/*
 * Plays lists of numbered armature animations as coroutines. A ClipEvent goes through its steps
 * once and may follow a voice with a translation. A SkeletonEvent registers under its object's
 * name when it wakes, so that the manager can start and stop it from elsewhere.
 */
#include "anim/game_events.h"

#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

SC_RECORD(GameEvents::ClipEvent::ClipEventProperty, gameObject, armature, reflect_properties_ch, animationClip, clip, isAddMusicTime, delay)
SC_CLASS(GameEvents::ClipEvent, Component, player, time, language_type, properties, properties_ch, Play)
SC_RECORD(GameEvents::SkeletonEvent::SkeletonEventProperty, animationClip, delay)
SC_CLASS(GameEvents::SkeletonEvent, Component, armature, loop, StartOnAwake, properties, Play, Stop)
SC_STATIC(GameEvents::SkeletonEventManager, list, Add, Remove, Play, Stop)

namespace GameEvents {

void ClipEvent::Play() { Start(IPlay()); }

Task<> ClipEvent::IPlay() {
    for (size_t i = 0; i < properties.size(); ++i) {
        auto step = properties[i];
        StartStep(step);
        // StartStep has just stored this clip's length in time, which PauseAfter reads: 2 seconds
        // of clip and a delay of 0.5 make 2.5. Without a clip, time still belongs to an earlier
        // step, so only the delay counts.
        co_await Seconds(step.clip ? PauseAfter(step) : step.delay);
        if (!step.clip || language_type != 0 || step.reflect_properties_ch == -1) continue;
        auto translation = properties_ch.at(step.reflect_properties_ch);
        StartStep(translation);
        co_await Seconds(PauseAfter(translation));
    }
}

void ClipEvent::StartStep(const ClipEventProperty& step) {
    if (step.armature) step.armature->Play(std::to_string(step.animationClip), 0);
    if (!step.clip) return;
    // Set even without a player, so that the steps keep their timing when nothing is heard.
    time = step.clip->Length();
    if (player) player->Play(step.clip);
}

void SkeletonEvent::OnWake() { SkeletonEventManager::Add(object->name, this); }
void SkeletonEvent::OnStart() {
    if (StartOnAwake) Play();
}
void SkeletonEvent::OnDestroy() { SkeletonEventManager::Remove(object->name); }

void SkeletonEvent::Play() {
    // Ends an earlier run first, or two coroutines would drive the same armature.
    self.Stop();
    self = Start(IPlay());
}

Task<> SkeletonEvent::IPlay() {
    // The test for an empty list keeps a looping event without steps from spinning here without
    // ever waiting.
    do {
        for (size_t i = 0; i < properties.size(); ++i) {
            if (armature) armature->Play(std::to_string(properties[i].animationClip));
            // Tested after the animation has begun, so a run without loop still shows the first
            // one. A Stop during the last wait ends the run at the outer condition instead, with
            // no further animation.
            if (!loop) co_return;
            co_await Seconds(properties[i].delay);
        }
    } while (loop && !properties.empty());
}

std::map<std::string, Ref<SkeletonEvent>> SkeletonEventManager::list;

void SkeletonEventManager::Play(const std::string& name) {
    auto found = list.find(name);
    if (found != list.end() && found->second) found->second->Play();
}
void SkeletonEventManager::Stop(const std::string& name) {
    auto found = list.find(name);
    if (found != list.end() && found->second) found->second->Stop();
}

}  // namespace GameEvents
