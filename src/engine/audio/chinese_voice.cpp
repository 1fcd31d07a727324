#include "engine/audio/chinese_voice.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <span>

#include "engine/audio/english_voice.h"
#include "engine/audio/recorded_syllable.h"
#include "engine/base/text.h"

namespace engine {
namespace {

constexpr int kRate = RecordedSyllable::kRate;
constexpr int kNeutral = 5;
constexpr int Samples(float seconds) { return int(seconds * float(kRate)); }

struct Syllable {
    std::string letters;
    int tone;
    RecordedSyllable sound;
    int start = 0, length = 0;  // in samples
    int consonant = 0;          // its voiceless beginning
    int rise = 0;               // until it has its loudness; meanwhile the syllable before still sounds
};

// What is said in one breath, in Chinese or English.
struct Phrase {
    std::vector<Syllable> syllables;
    std::string english;
    bool isQuestion = false;
    float pause = 0;  // seconds after it
};

// ---------- Text

// In seconds.
float PauseAt(char32_t c) {
    constexpr std::u32string_view kShort = U",，、:：;；", kLong = U".。!！?？…";
    if (kShort.find(c) != kShort.npos) return 0.19f;
    return kLong.find(c) != kLong.npos ? 0.45f : 0;
}

// A word without a tone is English. So is the sound of a few rare characters that nobody recorded.
void AddWord(std::vector<Phrase>& phrases, const std::string& word, int tone) {
    auto letters = word == "r" ? "er" : word;  // 花儿 is huār
    auto sound = tone ? ReadSyllable(letters) : std::nullopt;
    bool goesOn = !phrases.empty() && phrases.back().pause == 0 && (sound ? phrases.back().english.empty() : phrases.back().syllables.empty());
    if (!goesOn) phrases.emplace_back();
    auto& [syllables, english, isQuestion, pause] = phrases.back();
    if (sound) syllables.push_back({letters, tone, std::move(*sound)});
    else english += (english.empty() ? "" : " ") + word;
}

std::vector<Phrase> ReadPhrases(const std::string& pinyin) {
    std::vector<Phrase> phrases;
    std::string word;
    for (char32_t c : Decode(pinyin + " ")) {
        bool isLetter = ((c | 32) >= 'a' && (c | 32) <= 'z') || c == U'ü', isApostrophe = c == '\'' || c == U'’';
        if (isLetter || (isApostrophe && !word.empty())) {
            word += isApostrophe ? "'" : Encode(c);
            continue;
        }
        if (!word.empty()) AddWord(phrases, std::exchange(word, {}), c >= '1' && c <= '5' ? int(c - '0') : 0);
        if (phrases.empty()) continue;
        auto& phrase = phrases.back();
        phrase.pause = std::max(phrase.pause, PauseAt(c));
        phrase.isQuestion |= c == '?' || c == U'？';
    }
    return phrases;
}

// ---------- Rhythm

// `usual` is the length of most syllables, in seconds.
void SetRhythm(Phrase& phrase, float usual) {
    constexpr std::string_view kStops = "bpdtgkjqzc";  // they begin with a closed mouth
    int at = 0;
    for (auto& syllable : phrase.syllables) {
        auto& sound = syllable.sound;
        bool isFirst = &syllable == &phrase.syllables.front(), isLast = &syllable == &phrase.syllables.back();
        bool isStop = kStops.find(syllable.letters[0]) != kStops.npos;
        if (!isStop) syllable.rise = Samples(sound.beginsWithVoice && !isFirst ? 0.06f : 0.015f);
        syllable.start = isFirst ? 0 : at - syllable.rise;
        syllable.length = Samples(usual * (syllable.tone == kNeutral ? 0.7f : 1) * (isLast ? 1.25f : 1));
        if (!sound.beginsWithVoice) syllable.consonant = std::min({sound.vibrations.front().at, syllable.length / 2, Samples(usual / 3)});
        if (!isLast) sound.vibrations.resize(sound.vibrations.size() * 92 / 100 + 1);  // only the last one fades
        at = syllable.start + syllable.length;
    }
}

// How much of a syllable's vowel has been said at this moment, from 0 to 1.
float Progress(const Syllable& syllable, int at) {
    return std::clamp(float(at - syllable.start - syllable.consonant) / float(syllable.length - syllable.consonant), 0.f, 1.f);
}

// ---------- Melody

using Curve = std::array<float, 5>;  // semitones above the middle of the voice, from the vowel's beginning to its end

// How people say the tones of Mandarin. A third tone rises at the end only where the voice comes to rest.
constexpr Curve kTones[] = {{6, 6, 6, 6, 6}, {-1, -3.5, -2.5, 3, 5}, {0, -3, -5, -5.5, -6}, {8.5, 6, 0, -3.5, -4}};
constexpr Curve kLastThirdTone = {-1, -5, -8, -6, -1};
// A neutral tone goes on from the tone before; from none at the beginning of a phrase.
constexpr Curve kNeutralAfter[] = {
    {0, 0, -1, -2.5, -2.5},
    {3.5, -1, -4, -4, -4},
    {2.5, 2.5, 1, -2.5, -3.5},
    {-5, -2.5, 0, 0, -1},
    {-5, -5, -5.5, -6, -7},
    {-3.5, -3.5, -4, -5, -5},
};

const Curve& CurveOf(const Phrase& phrase, size_t index) {
    int tone = phrase.syllables[index].tone;
    if (tone == kNeutral) return kNeutralAfter[index > 0 ? phrase.syllables[index - 1].tone : 0];
    bool isLast = index + 1 == phrase.syllables.size();
    return tone == 3 && isLast ? kLastThirdTone : kTones[tone - 1];
}

// How far above the middle of the voice it is at this moment.
float Semitones(const Phrase& phrase, int at) {
    auto& syllables = phrase.syllables;
    size_t i = syllables.size() - 1;
    while (i > 0 && syllables[i].start > at) --i;
    auto& syllable = syllables[i];
    float progress = Progress(syllable, at);
    size_t part = std::min(size_t(progress * 4), size_t(3));
    auto& curve = CurveOf(phrase, i);
    float semitones = std::lerp(curve[part], curve[part + 1], progress * 4 - float(part));
    bool comesFromBelow = i > 0 && (syllables[i - 1].tone == 3 || syllables[i - 1].tone == 4);
    if (comesFromBelow && semitones > 0) semitones /= 2;
    if (phrase.isQuestion) return i + 1 == syllables.size() ? semitones + 3 * progress : semitones;
    constexpr float kFall = 2;
    float end = float(syllables.back().start + syllables.back().length);
    return syllables.size() > 1 ? semitones - kFall * float(at) / end : semitones;
}

// When the voice vibrates. Its pitch moves smoothly from one tone to the next.
std::vector<int> Vibrations(const Phrase& phrase) {
    constexpr float kMiddle = 155;  // Hz
    int end = phrase.syllables.back().start + phrase.syllables.back().length;
    std::vector<int> times;
    for (int at = 0; at < end;) {
        times.push_back(at);
        float sum = 0;
        for (int offset = -2; offset <= 2; ++offset) sum += Semitones(phrase, std::max(0, at + offset * Samples(0.01f)));
        at += int(float(kRate) / (kMiddle * std::exp2(sum / 5 / 12)) + 0.5f);
    }
    return times;
}

// ---------- Sound

constexpr int kBlend = Samples(0.005f);  // from a voiceless consonant to the first vibration

// Falls smoothly from 1 to 0.
float Slope(int distance, int width) {
    return 0.5f + 0.5f * std::cos(std::numbers::pi_v<float> * float(std::min(distance, width)) / float(width));
}

float LoudnessAt(const Syllable& syllable, int at) {
    constexpr int kFade = Samples(0.03f);
    float in = float(at - syllable.start + 1) / float(syllable.rise + 1);
    float out = float(syllable.start + syllable.length - at) / float(kFade);
    return std::clamp(std::min(in, out), 0.f, 1.f) * (syllable.tone == kNeutral ? 0.63f : 1) / syllable.sound.loudness;
}

// The wave between two of its samples.
float Between(const std::vector<float>& wave, float at) {
    auto before = size_t(at);
    return std::lerp(wave[before], wave[before + 1], at - float(before));
}

// This speaker's zh, ch, sh and r are nearly z, c, s and l. Somewhat lower, they are easier to tell apart.
constexpr float kLower = 0.85f;

void AddConsonant(const Syllable& syllable, int firstVibration, std::span<float> samples) {
    float speed = syllable.letters.size() > 1 && syllable.letters[1] == 'h' ? kLower : 1;
    for (int at = syllable.start; at < firstVibration; ++at) {
        float from = float(syllable.sound.vibrations.front().at) - speed * float(firstVibration - at);
        if (from < 0) continue;
        float gain = LoudnessAt(syllable, at) * (1 - Slope(firstVibration - at, kBlend));
        samples[size_t(at)] += gain * Between(syllable.sound.wave, from);
    }
}

// Copies what the speaker said at about this part of the vowel, from the vibration before to the one after.
void AddVibration(const Syllable& syllable, int at, std::span<float> samples) {
    auto& [wave, vibrations, loudness, beginsWithVoice] = syllable.sound;
    float progress = Progress(syllable, at);
    auto& vibration = vibrations[size_t(progress * float(vibrations.size()))];
    int first = std::max(-vibration.before, -at), last = std::min(vibration.after, int(samples.size()) - at);
    float speed = syllable.letters[0] == 'r' ? std::min(1.f, std::lerp(kLower, 1.f, 3 * progress)) : 1;
    float gain = LoudnessAt(syllable, at);
    for (int i = first; i < last; ++i) {
        float fade = Slope(std::abs(i), i < 0 ? vibration.before : vibration.after);
        samples[size_t(at + i)] += gain * fade * Between(wave, float(vibration.at) + speed * float(i));
    }
}

void Say(const Phrase& phrase, std::vector<float>& text) {
    auto vibrations = Vibrations(phrase);
    size_t begin = text.size();
    text.resize(begin + size_t(vibrations.back() + kRate / 50));
    auto samples = std::span(text).subspan(begin);
    for (auto& syllable : phrase.syllables) {
        auto first = std::ranges::lower_bound(vibrations, syllable.start + syllable.consonant);
        auto last = std::ranges::lower_bound(vibrations, syllable.start + syllable.length);
        if (syllable.consonant > 0) AddConsonant(syllable, *first, samples);
        for (auto at = first; at != last; ++at) AddVibration(syllable, *at, samples);
    }
}

void SayEnglish(const std::string& words, std::vector<float>& text) {
    constexpr float kAsLoud = 6;  // as the syllables around it, before `Level`
    auto [english, rate] = SpeakEnglish(words);
    float step = float(rate) / kRate;
    auto count = int(float(english.size()) / step) - 1;
    for (int i = 0; i < count; ++i) text.push_back(kAsLoud * Between(english, float(i) * step));
}

}  // namespace

SpokenSound SpeakChinese(const std::string& pinyin) {
    if (!HasRecordings()) return {};
    auto phrases = ReadPhrases(pinyin);
    bool isSyllable = phrases.size() == 1 && phrases[0].syllables.size() == 1;
    SpokenSound sound{{}, kRate};
    for (auto& phrase : phrases) {
        if (phrase.syllables.empty()) {
            SayEnglish(phrase.english, sound.samples);
        } else {
            SetRhythm(phrase, isSyllable ? 0.44f : 0.36f);
            Say(phrase, sound.samples);
        }
        if (&phrase != &phrases.back()) sound.samples.resize(sound.samples.size() + size_t(Samples(phrase.pause)));
    }
    sound.Level();
    return sound;
}

}  // namespace engine
