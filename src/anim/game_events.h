#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
class AudioClip;
class AudioSource;
}

// Sequences of armature animations that a scene lists, so that its figures need no code. Animations have numbers as names.
namespace GameEvents {

// Plays animations with voices. A voice can be followed by its translation.
class ClipEvent : public Component {
public:
    struct ClipEventProperty {
        Ref<SceneObject> gameObject;
        Ref<ArmatureView> armature;
        int reflect_properties_ch = -1;  // which translation follows; -1: none
        int animationClip = 0;
        Shared<AudioClip> clip;          // without one no translation follows either
        bool isAddMusicTime = false;     // the next step waits until the clip has been heard
        float delay = 0;
    };

    Ref<AudioSource> player;
    float time = 0;         // seconds of the latest clip
    int language_type = 0;  // 0: with translations
    std::vector<ClipEventProperty> properties{{}}, properties_ch{{}};

    void Play();

private:
    SC_PRIVATE;
    Task<> IPlay();
    void StartStep(const ClipEventProperty&);
    float PauseAfter(const ClipEventProperty& p) const { return (p.isAddMusicTime ? time : 0) + p.delay; }
};

// Plays only the first animation, or all of them again and again.
class SkeletonEvent : public Component {
public:
    struct SkeletonEventProperty {
        int animationClip = 0;
        float delay = 0;
    };

    Ref<ArmatureView> armature;
    bool loop = false;
    bool StartOnAwake = false;
    std::vector<SkeletonEventProperty> properties{{}};

    void Play();
    void Stop() { loop = false; }  // ends once the next animation has begun

    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    Task<> IPlay();
    TaskHandle self;
};

// Starts and stops skeleton events by the names of their objects. The first one of a name counts; unknown names do nothing.
class SkeletonEventManager {
public:
    static std::map<std::string, Ref<SkeletonEvent>> list;
    static void Add(const std::string& name, SkeletonEvent* event) { list.emplace(name, event); }
    static void Remove(const std::string& name) { list.erase(name); }
    static void Play(const std::string& name);
    static void Stop(const std::string& name);
};

}  // namespace GameEvents
