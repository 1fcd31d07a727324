#pragma once
#include <espeak-ng/speak_lib.h>

#include <cmath>

#include "engine/prelude.h"

// Sings. The synthesiser that also makes the program's voices says a syllable on one tone. Its periods are then moved closer
// together or farther apart for the pitch of a note, and the vowel is stretched to the note's length.
class Singer {
public:
    struct Sung {
        std::vector<float> samples;  // one channel, at `Rate`
        size_t vowel = 0;            // where the voice sets in, after sounds like t and s: this belongs on the beat
    };

    Singer() : rate(espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, espeakINITIALIZE_DONT_EXIT)) {
        if (rate <= 0 || espeak_SetVoiceByName("en-us+belinda") != EE_OK) throw std::runtime_error("can't load the voice en-us+belinda of espeak-ng");
        espeak_SetSynthCallback(&Collect);
        espeak_SetParameter(espeakRATE, 150, 0);
        espeak_SetParameter(espeakPITCH, 80, 0);
        espeak_SetParameter(espeakRANGE, 0, 0);
    }
    int Rate() const { return rate; }

    // The sounds of each syllable of "Twin-kle,".
    std::vector<std::string> Syllables(const std::string& word) const {
        auto plain = Replace(word, "-", "");
        const void* text = plain.c_str();
        std::vector<std::string> sounds, syllables(1);
        for (auto& sound : Split(espeak_TextToPhonemes(&text, espeakCHARS_UTF8, '_' << 8), "_"))
            if (!sound.empty()) sounds.push_back(sound);
        bool hasVowel = false;
        for (size_t i = 0; i < sounds.size(); ++i) {
            bool beginsNext = hasVowel && (IsVowel(sounds[i]) || (i + 1 < sounds.size() && IsVowel(sounds[i + 1])));
            if (beginsNext) {
                syllables.emplace_back();
                hasVowel = false;
            }
            syllables.back() += sounds[i];
            hasVowel |= IsVowel(sounds[i]);
        }
        if (syllables.size() != Split(word, "-").size())
            throw std::runtime_error("put a hyphen between all syllables of " + word + ", which sounds like " + Join(syllables, "-"));
        return syllables;
    }

    Sung Sing(const std::string& syllable, double pitch, double seconds) const {
        auto said = Say(syllable);
        auto marks = Periods(said);
        if (marks.size() < 8) return {said, 0};
        size_t first = marks.front(), last = marks.back(), edge = size_t(0.05 * rate);
        size_t rest = said.size() - last, held = std::max(size_t(seconds * rate) - std::min(size_t(seconds * rate), rest), 2 * edge);
        Sung sung{std::vector<float>(first + held + rest), first};
        std::copy_n(said.begin(), first, sung.samples.begin());
        for (size_t i = 0; i < rest; ++i) sung.samples[first + held + i] = said[last + i] * std::min(1.f, float(i) / (0.01f * float(rate)));

        edge = std::min(edge, (last - first) / 3);
        double middle = double(last - first - 2 * edge) / std::max(1.0, double(held) - 2 * double(edge));
        for (double at = 0; at < double(held);) {
            double from = at < double(edge) ? at : at > double(held - edge) ? double(last - first) - (double(held) - at) : double(edge) + (at - double(edge)) * middle;
            auto mark = std::min(size_t(std::lower_bound(marks.begin(), marks.end(), first + size_t(from)) - marks.begin()), marks.size() - 2);
            size_t period = std::max<size_t>(marks[mark + 1] - marks[mark], 20);
            double wave = std::min(1.0, at / (0.4 * rate)), time = at / rate;  // vibrato, which sets in slowly on a long note
            double step = rate / (pitch * (1 + 0.008 * wave * std::sin(2 * std::numbers::pi * 5.5 * time)));
            double loud = std::min(1.0, (double(held) - at) / (0.06 * rate)) * std::min(1.0, step / double(period));
            for (size_t i = 0; i < 2 * period; ++i) {
                size_t source = marks[mark] + i - period, target = first + size_t(at) + i - period;
                float window = 0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * float(i) / float(period));
                if (source < said.size() && target < sung.samples.size()) sung.samples[target] += said[source] * window * float(loud);
            }
            at += step;
        }
        Level(sung.samples);
        return sung;
    }

private:
    // Makes all syllables equally loud.
    static void Level(std::vector<float>& samples) {
        double sum = 0;
        for (float sample : samples) sum += double(sample) * sample;
        float gain = kLoudness / float(std::sqrt(sum / double(samples.size())) + 1e-3);
        for (float& sample : samples) sample *= gain;
    }
    static constexpr float kLoudness = 0.12f;

    static int Collect(short* samples, int count, espeak_EVENT*) {
        for (int i = 0; samples && i < count; ++i) Heard().push_back(float(samples[i]) / 32768);
        return 0;
    }
    static std::vector<float>& Heard() {
        static std::vector<float> heard;
        return heard;
    }
    static bool IsVowel(std::string_view sound) {
        auto first = sound.find_first_not_of("',%=");
        return first != sound.npos && std::string_view("aeiouAEIOUV03@").find(sound[first]) != std::string_view::npos;
    }

    static std::vector<float> Say(const std::string& sounds) {
        Heard().clear();
        auto text = "[[" + sounds + "]]";
        espeak_Synth(text.c_str(), text.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8 | espeakPHONEMES, nullptr, nullptr);
        auto said = Heard();
        auto isHeard = [](float s) { return std::abs(s) > 0.01f; };
        said.erase(std::find_if(said.rbegin(), said.rend(), isHeard).base(), said.end());
        said.erase(said.begin(), std::find_if(said.begin(), said.end(), isHeard));
        return said;
    }

    // Where each period of the voice begins: one after the other, the places that look most alike.
    std::vector<size_t> Periods(const std::vector<float>& said) const {
        size_t shortest = size_t(rate) / 420, longest = size_t(rate) / 130;
        auto likeness = [&](size_t a, size_t b) {
            double both = 0, one = 1e-6, other = 1e-6;
            for (size_t i = 0; i < longest; ++i) {
                both += said[a + i] * said[b + i];
                one += said[a + i] * said[a + i];
                other += said[b + i] * said[b + i];
            }
            return one < 0.02 ? 0 : both / std::sqrt(one * other);
        };
        std::vector<size_t> marks, best;
        for (size_t at = 0; at + 2 * longest < said.size();) {
            size_t next = 0;
            double most = 0.8;
            for (size_t period = shortest; period <= longest; ++period)
                if (double like = likeness(at, at + period) * (1 - 0.0005 * double(period)); like > most) {
                    most = like;
                    next = at + period;
                }
            if (!next) {
                if (marks.size() > best.size()) best = marks;
                marks.clear();
                at += shortest / 2;
                continue;
            }
            marks.push_back(at);
            at = next;
        }
        return marks.size() > best.size() ? marks : best;
    }

    int rate;
};
