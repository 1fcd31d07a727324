#include "engine/audio/speech_synthesis.h"

#include <espeak-ng/speak_lib.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <numbers>

#include "engine/base/log.h"

namespace engine {
namespace {

// Chosen by measuring 18 voices: the clearest tone with the least hiss, and a pitch that children know from their mothers.
constexpr const char* kVariant = "+belinda";
constexpr int kWordsPerMinute = 150, kPitch = 55, kPitchRange = 60;
constexpr float kSoftAbove = 5000;  // Hz: what is higher fades away
constexpr float kLoudness = 0.14f;  // of the spoken parts, on average; the same for every text
constexpr float kLoudest = 0.9f;

std::vector<float>* target = nullptr;

int Collect(short* samples, int count, espeak_EVENT*) {
    for (int i = 0; samples && i < count; ++i) target->push_back(float(samples[i]) / 32768);
    return 0;
}

int StartSynthesizer() {
    int rate = espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, espeakINITIALIZE_DONT_EXIT);
    if (rate <= 0) {
        LogError("speech can't be made: the synthesiser's data is missing");
        return 0;
    }
    espeak_SetSynthCallback(&Collect);
    return rate;
}

// A second-order low-pass: takes the edge off the synthetic consonants.
void Soften(std::vector<float>& samples, int rate) {
    float w = 2 * std::numbers::pi_v<float> * kSoftAbove / float(rate), q = std::numbers::sqrt2_v<float> / 2;
    float alpha = std::sin(w) / (2 * q), c = std::cos(w), a0 = 1 + alpha;
    float b0 = (1 - c) / 2 / a0, b1 = (1 - c) / a0, a1 = -2 * c / a0, a2 = (1 - alpha) / a0;
    float x1 = 0, x2 = 0, y1 = 0, y2 = 0;
    for (float& sample : samples) {
        float y = b0 * (sample + x2) + b1 * x1 - a1 * y1 - a2 * y2;
        x2 = x1, x1 = sample, y2 = y1, y1 = y;
        sample = y;
    }
}

// Cuts the silence around the words, but for a breath, and gives all texts one loudness.
void Level(std::vector<float>& samples, int rate) {
    constexpr float kSilent = 0.01f;
    auto heard = [](float s) { return std::abs(s) > kSilent; };
    long breath = rate / 20;
    auto first = std::find_if(samples.begin(), samples.end(), heard);
    auto last = std::find_if(samples.rbegin(), samples.rend(), heard).base();
    if (first == samples.end()) return samples.clear();
    samples.erase(last + std::min(breath, samples.end() - last), samples.end());
    samples.erase(samples.begin(), first - std::min(breath, first - samples.begin()));

    double sum = 0, loudest = 0, count = 0;
    for (float s : samples) {
        if (heard(s)) sum += double(s) * s, ++count;
        loudest = std::max(loudest, double(std::abs(s)));
    }
    float gain = std::min(kLoudness / float(std::sqrt(sum / count)), kLoudest / float(loudest));
    for (float& s : samples) s *= gain;
}

}  // namespace

SpokenSound Synthesize(const std::string& text, const char* voice) {
    static std::mutex oneAtATime;
    std::lock_guard lock(oneAtATime);
    static const int rate = StartSynthesizer();
    SpokenSound sound{{}, rate};
    if (!rate || espeak_SetVoiceByName((std::string(voice) + kVariant).c_str()) != EE_OK) return sound;
    espeak_SetParameter(espeakRATE, kWordsPerMinute, 0);
    espeak_SetParameter(espeakPITCH, kPitch, 0);
    espeak_SetParameter(espeakRANGE, kPitchRange, 0);
    target = &sound.samples;
    espeak_Synth(text.c_str(), text.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8, nullptr, nullptr);
    Soften(sound.samples, rate);
    Level(sound.samples, rate);
    return sound;
}

}  // namespace engine
