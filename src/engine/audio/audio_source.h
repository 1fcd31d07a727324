#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/core/component.h"

namespace engine {

class ClipVoice;

// Plays one clip at a time. All sources of the scene: `FindAll<AudioSource>()`.
//
// A spoken clip interrupts one on any other source, and music (clips that loop) gets quieter meanwhile.
class AudioSource : public Component {
public:
    Shared<AudioClip> clip;
    float volume = 1;
    float pitch = 1;          // speed: 0 freezes the sound, 1 is normal
    bool loop = false;
    bool mute = false;
    bool playOnWake = false;  // starts by itself whenever it is enabled or its object is shown

    // Plays from the start, cutting off the current clip. A source that is disabled or hidden stays silent.
    void Play();
    void Play(Shared<AudioClip> clip);
    void Stop();  // back to the start
    bool IsPlaying() const { return playing != nullptr; }  // also while frozen

    float GetTime() const { return float(time); }  // seconds
    void SetTime(float seconds);

    void OnEnable() override;
    void OnDisable() override { Stop(); }

    static void StepAll();  // called by the loop

private:
    SC_PRIVATE;
    friend SceneObject* PlayOnce(Shared<AudioClip>, float, std::string);
    void Step();
    void End();
    void TellVoice();
    bool Speaks() const;

    Shared<AudioClip> playing;
    std::shared_ptr<ClipVoice> voice;
    double time = 0;
    bool endsWithSound = false;
};

// Plays a clip on a new object, which ends with the sound. Destroying it earlier silences the sound.
SceneObject* PlayOnce(Shared<AudioClip> clip, float volume = 1, std::string name = "PlayOnce");

}  // namespace engine
