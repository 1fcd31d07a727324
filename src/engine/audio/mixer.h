#pragma once
#include <atomic>
#include <functional>
#include <memory>

#include "engine/audio/sound_data.h"

namespace engine {

inline constexpr int kMixRate = 48000;

// A sound that is playing. The sound device's thread asks it for its samples.
class Voice {
public:
    virtual ~Voice() = default;
    // Adds stereo samples at `kMixRate`. False once there will be no more.
    virtual bool AddTo(float* out, int frames) = 0;
};

// Mixes all voices. Any thread.
class Mixer {
public:
    static void Add(std::shared_ptr<Voice>);
    static void Mix(float* stereo, int frames);
    static size_t VoiceCount();
};

// Plays a clip with the settings of its owner, who may change them at any time.
class ClipVoice : public Voice {
public:
    ClipVoice(std::shared_ptr<const SoundData> sound, double seconds);

    std::atomic<float> volume{1}, pitch{1};
    std::atomic<bool> loop{false};
    std::atomic<bool> stopped{false};      // fades out within the next few milliseconds
    std::atomic<double> jumpTo{-1};        // seconds; negative: no jump is due

    bool AddTo(float* out, int frames) override;

private:
    std::shared_ptr<const SoundData> sound;
    double position;       // in frames
    float heardVolume = -1;  // volume at the end of the last buffer, from which the next one glides
};

// The loudspeaker, opened only when people use the program. In stories and films, or without a sound card, each step
// mixes its share of the sound itself, and nobody hears it.
//
// Program time and device time: a source's state (playing, position, end) follows the program's clock alone, so a story
// never waits for a device. The device plays each voice from where it was started, at its own pace, and a voice that
// has ended by the program's clock may still play its last milliseconds. Each start and each jump brings the two
// together again.
class Speakers {
public:
    static void Open();  // does nothing without a sound card
    // Called when the sound server ends or the only device is unplugged. Until one is back, each step mixes the sound itself.
    static void Lose(uint32_t device);
    static void ReconnectIfLost();  // reopens a device that has come back; called by the loop
    static void SetSilent(bool silent);  // pauses all sounds where they are
    static bool AreOpen();

    // Receives everything that is mixed without a device, silence included: stereo, at `kMixRate`.
    static inline std::function<void(const float* stereo, int frames)> recorder;
};

// SDL opens and closes devices here. It waits for their answer, which never comes from one that is busy or broken: after two
// seconds, the program goes on without it.
class SoundDevices {
public:
    static void Await(std::function<void()> work);  // on a thread of its own
    static bool AreAwaited();                       // some device still hasn't answered
};

}  // namespace engine
