#pragma once
#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <span>
#include <vector>

namespace engine {

// The samples of a clip, shared by everyone who hears or decodes them. They have one of two forms: 16 bits for what was
// decoded from a file, which keeps long music small, and floats for what was made here, which come back as they were.
class SoundData {
public:
    SoundData(size_t frames, int channels, int rate, bool fromFile);

    const size_t frames;  // a frame is one sample of each channel
    const int channels, rate;
    double Length() const { return double(frames) / rate; }

    // Interleaved, as many whole frames as fit. What lies outside of the sound is silence (or, written, ignored).
    void Read(size_t firstFrame, std::span<float> out) const;
    void Write(size_t firstFrame, std::span<const float> samples);

    // Of a sound that is still being decoded, only the first `Ready` frames are there.
    size_t Ready() const { return ready; }
    void SetReady(size_t count);
    void WaitUntilReady() const;

private:
    struct Free {
        void operator()(int16_t* samples) const { std::free(samples); }
    };
    std::unique_ptr<int16_t[], Free> decoded;  // takes no memory where nothing was written: files announce more than they hold
    std::vector<float> made;
    std::atomic<size_t> ready;
};

}  // namespace engine
