/*
 * Cuts speech down to its audible stretch plus a short margin, then scales what is left by one
 * gain.
 */
#include "engine/audio/spoken_sound.h"

#include <algorithm>
#include <cmath>

namespace engine {

void SpokenSound::Level() {
    constexpr float kSilent = 0.01f;
    constexpr float kLoudness = 0.14f;  // RMS of the audible parts
    constexpr float kLoudest = 0.9f;
    auto heard = [](float s) { return std::abs(s) > kSilent; };
    long breath = rate / 20;
    auto first = std::find_if(samples.begin(), samples.end(), heard);
    auto last = std::find_if(samples.rbegin(), samples.rend(), heard).base();
    if (first == samples.end()) return samples.clear();
    // The tail goes first: erasing at the front would invalidate `last`.
    samples.erase(last + std::min(breath, samples.end() - last), samples.end());
    samples.erase(samples.begin(), first - std::min(breath, first - samples.begin()));

    double sum = 0, loudest = 0, count = 0;
    for (float s : samples) {
        if (heard(s)) {
            sum += double(s) * s;
            ++count;
        }
        loudest = std::max(loudest, double(std::abs(s)));
    }
    // The smaller gain wins: an RMS of 0.07 asks for 2, but a peak of 0.5 allows only 1.8.
    float gain = std::min(kLoudness / float(std::sqrt(sum / count)), kLoudest / float(loudest));
    for (float& s : samples) s *= gain;
}

}  // namespace engine
