#pragma once
#include <atomic>
#include <functional>
#include <memory>

#include "engine/audio/sound_data.h"

namespace engine {

inline constexpr int kMixRate = 48000;

// Something that is heard. It is asked for its sound on the thread of the sound device.
class Voice {
public:
    virtual ~Voice() = default;
    // Adds stereo sound at `kMixRate`. False when there will be no more.
    virtual bool AddTo(float* out, int frames) = 0;
};

// All voices together. Any thread.
class Mixer {
public:
    static void Add(std::shared_ptr<Voice>);
    static void Mix(float* stereo, int frames);
    static size_t VoiceCount();
};

// Plays a clip from the settings that its owner gives it; they may change at any time.
class ClipVoice : public Voice {
public:
    ClipVoice(std::shared_ptr<const SoundData> sound, double seconds);

    std::atomic<float> volume{1}, pitch{1};
    std::atomic<bool> loop{false};
    std::atomic<bool> stopped{false};      // fades out within the next few milliseconds
    std::atomic<double> jumpTo{-1};        // seconds; negative when there is nothing to do

    bool AddTo(float* out, int frames) override;

private:
    std::shared_ptr<const SoundData> sound;
    double position;       // in frames
    float heardVolume = -1;  // volume at the end of the last part, from which the next one glides
};

// The loudspeaker. Only the program that people use opens it; with a given clock, or without a sound card, each step
// takes its share of the sound itself, and nobody hears it.
//
// Game time and device time: what a source tells (playing, position, end) is counted in given time alone, so a story
// never waits for a device. The device plays each voice from where it was started, at its own pace, and a voice that
// has come to its end by game time may still play out its last milliseconds. They meet again at each start and jump.
class Speakers {
public:
    static void Open();  // without a sound card: nothing
    // The sound server has ended, or the only device was pulled out. Until one is back, the steps take the sound.
    static void Lose(uint32_t device);
    static void LookAgain();  // for one that came back; now and then, from the loop
    static void SetSilent(bool silent);  // all sounds stop where they are
    static bool AreOpen();

    // Hears everything that a given clock plays, silence included: stereo, at `kMixRate`.
    static inline std::function<void(const float* stereo, int frames)> recorder;
};

}  // namespace engine
