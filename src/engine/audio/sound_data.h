#pragma once
#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <span>
#include <vector>

namespace engine {

// The samples of a clip, shared by everyone who plays or decodes it. Sounds from files are kept in 16 bits, which keeps
// long music small; sounds made by the program are kept as floats, and come back exactly as they were.
class SoundData {
public:
    SoundData(size_t frames, int channels, int rate, bool fromFile);

    const size_t frames;  // a frame is one sample of each channel
    const int channels, rate;
    double Length() const { return double(frames) / rate; }

    // Interleaved. Reading beyond the sound gives silence; writing there does nothing.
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
    std::unique_ptr<int16_t[], Free> decoded;  // from calloc: unwritten pages take no memory, and files may announce more than they hold
    std::vector<float> made;
    std::atomic<size_t> ready;
};

}  // namespace engine
