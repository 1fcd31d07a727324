#pragma once
#include "engine/audio/sound_data.h"
#include "engine/base/result.h"
#include "engine/core/asset.h"

namespace engine {

// A sound to be played: from a file (MP3, WAV, OGG, FLAC), from samples, or spoken (see speech.h).
class AudioClip : public Asset {
public:
    AudioClip() = default;
    AudioClip(int frames, int channels, int frequency);  // silence, to be filled by `SetData`
    AudioClip(std::span<const float> samples, int channels, int frequency);

    // Any thread. The length is known at once; a long sound is decoded in the background, faster than it plays.
    static Result<Shared<AudioClip>> Decode(std::string bytes);

    float Length() const { return sound ? float(sound->Length()) : 0; }  // seconds
    int Samples() const { return sound ? int(sound->frames) : 0; }       // of each channel
    int Channels() const { return sound ? sound->channels : 0; }
    int Frequency() const { return sound ? sound->rate : 0; }

    // Interleaved values from -1 to 1. `first` and `count` are in samples of each channel.
    std::vector<float> GetData(int first, int count) const;
    std::vector<float> GetData() const { return GetData(0, Samples()); }
    void SetData(std::span<const float> samples, int first = 0);

    // A 16-bit WAV file. Any thread.
    std::string EncodeWav() const;
    std::string EncodeMp3() const;

    const std::shared_ptr<SoundData>& Sound() const { return sound; }

    bool isSpoken = false;  // speech: only one such clip is heard at a time

protected:
    void OnUnload() override { sound = nullptr; }

private:
    std::shared_ptr<SoundData> sound;  // shared with the voices that play it
};

// Length of a clip, or 0 if there is none.
inline float LengthOf(const AudioClip* clip) { return clip ? clip->Length() : 0; }

}  // namespace engine
