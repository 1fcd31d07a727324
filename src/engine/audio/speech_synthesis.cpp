#include "engine/audio/speech_synthesis.h"

#include <espeak-ng/speak_lib.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <numbers>
#include <regex>

#include "engine/base/log.h"
#include "engine/base/text.h"

namespace engine {
namespace {

// The voice whose tones are as distinct as in natural speech. Up to four syllables are a word being taught, and spoken more
// slowly.
constexpr const char* kVoice = "cmn-latn-pinyin+Annie";
constexpr int kPitch = 75, kPitchRange = 80, kWordsPerMinute = 130, kWordsPerMinuteWhenShort = 110;
constexpr int kShortText = 4;

constexpr float kSoftAbove = 5000;  // Hz: higher frequencies are damped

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
        x2 = x1;
        x1 = sample;
        y2 = y1;
        y1 = y;
        sample = y;
    }
}

// Writes phoneme codes for syllables that the synthesiser would mispronounce. It knows de, te, ne and le only as
// particles, whose vowel differs from that of dé, tè, nè and lè. Newer versions take r, wong, jiong, qiong and xiong for
// English, and also every syllable with ü, unless that is written as v.
std::string WithSigns(const std::string& pinyin) {
    struct Signs {
        const char *beforeTone, *afterTone;
    };
    static const std::map<std::string, Signs> kSigns = {
        {"de", {"t'o-", ""}},       {"te", {"th'o-", ""}},    {"ne", {"n'o-", ""}},
        {"le", {"l'o-", ""}},       {"r", {"'@r", ""}},       {"jiong", {"tS;'y", "N"}},
        {"qiong", {"tS;h'u", "N"}}, {"xiong", {"S;'y", "N"}}, {"wong", {"w'o", "N"}},
    };
    constexpr const char* kTones[] = {"55", "35", "214", "51", "11"};
    static const std::regex kSyllable("(^|[^a-z])([dtnl]e(?=[1-4])|r|wong|[jqx]iong)([1-5])");
    auto plain = Replace(pinyin, "ü", "v");
    std::string result;
    auto rest = plain.cbegin();
    for (std::sregex_iterator found(plain.cbegin(), plain.cend(), kSyllable), end; found != end; ++found) {
        auto& match = *found;
        auto& signs = kSigns.at(match[2]);
        result.append(rest, match[2].first);
        result += std::string("[[") + signs.beforeTone + kTones[*match[3].first - '1'] + signs.afterTone + "]]";
        rest = match[0].second;
    }
    return result.append(rest, plain.cend());
}

}  // namespace

SpokenSound Synthesize(const std::string& pinyin) {
    auto spoken = WithSigns(pinyin);
    bool isShort = std::ranges::count_if(pinyin, [](char c) { return c >= '1' && c <= '5'; }) <= kShortText;
    static std::mutex oneAtATime;
    std::lock_guard lock(oneAtATime);
    static const int rate = StartSynthesizer();
    SpokenSound sound{{}, rate};
    if (!rate || espeak_SetVoiceByName(kVoice) != EE_OK) return sound;
    espeak_SetParameter(espeakRATE, isShort ? kWordsPerMinuteWhenShort : kWordsPerMinute, 0);
    espeak_SetParameter(espeakPITCH, kPitch, 0);
    espeak_SetParameter(espeakRANGE, kPitchRange, 0);
    target = &sound.samples;
    espeak_Synth(spoken.c_str(), spoken.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8 | espeakPHONEMES, nullptr, nullptr);
    Soften(sound.samples, rate);
    sound.Level();
    return sound;
}

}  // namespace engine
