/*
 * Keeps samples in one of two stores, chosen at construction; Read and Write tell which by whether
 * `decoded` is null. Samples must be written before SetReady counts them, since that wakes the
 * threads in WaitUntilReady.
 */
#include "engine/audio/sound_data.h"

#include <algorithm>
#include <cmath>
#include <new>

namespace engine {

SoundData::SoundData(size_t frames, int channels, int rate, bool fromFile)
    : frames(frames), channels(channels), rate(rate), ready(fromFile ? 0 : frames) {
    if (fromFile) decoded.reset(static_cast<int16_t*>(std::calloc(frames * size_t(channels), sizeof(int16_t))));
    if (fromFile && !decoded) throw std::bad_alloc();
    if (!fromFile) made.resize(frames * size_t(channels));
}

void SoundData::Read(size_t firstFrame, std::span<float> out) const {
    // A start past the end becomes the end, so the next subtraction can't wrap around. Of 100
    // stereo frames, 6 values from frame 99 give first 198, count 2 and four zeros.
    size_t first = std::min(firstFrame, frames) * size_t(channels);
    size_t count = std::min(out.size(), frames * size_t(channels) - first);
    if (!decoded) std::copy_n(made.begin() + long(first), count, out.begin());
    else std::transform(&decoded[first], &decoded[first] + count, out.begin(), [](int16_t s) { return float(s) / 32768; });
    std::fill(out.begin() + long(count), out.end(), 0.f);
}

void SoundData::Write(size_t firstFrame, std::span<const float> samples) {
    size_t first = std::min(firstFrame, frames) * size_t(channels);
    size_t count = std::min(samples.size(), frames * size_t(channels) - first);
    if (!decoded) {
        std::copy_n(samples.begin(), count, made.begin() + long(first));
        return;
    }
    // A sample of 1.0 would become 32768, one more than 16 bits hold, hence the clamp.
    std::transform(samples.begin(), samples.begin() + long(count), &decoded[first],
                   [](float s) { return int16_t(std::clamp(std::lround(s * 32768), -32768l, 32767l)); });
}

void SoundData::SetReady(size_t count) {
    ready = count;
    ready.notify_all();
}

void SoundData::WaitUntilReady() const {
    // A partial count wakes this too, so it waits again until `frames` is reached.
    for (size_t now = ready; now < frames; now = ready) ready.wait(now);
}

}  // namespace engine
