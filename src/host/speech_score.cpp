/*
 * Estimates from timing and loudness alone whether the sentence was spoken. `Listen` measures how
 * long and how loud the voice was, `SecondsFor` how long the sentence should take, and
 * `LengthPart` rates the relation of the two. The parts for length and loudness are multiplied, so
 * a recording that fails at either gets 0 points.
 */
#include "host/speech_score.h"

#include <cmath>

#include "engine/prelude.h"

namespace {

constexpr double kWindow = 0.02;            // seconds per measurement
constexpr double kSecondsPerCharacter = 0.25;  // for Chinese
constexpr double kSecondsPerLetter = 0.065;
constexpr double kQuiet = 0.008, kClearVoice = 0.04;  // loudness (RMS): the least for speech, and enough for full points

double SecondsFor(const std::string& sentence) {
    double seconds = 0;
    for (char32_t c : Decode(sentence)) {
        if (c >= 0x4E00 && c <= 0x9FFF) seconds += kSecondsPerCharacter;
        else if (c < 128 && std::isalpha(int(c))) seconds += kSecondsPerLetter;
    }
    // The minimum keeps the later division away from zero when a sentence has no character that
    // counts.
    return std::max(seconds, kSecondsPerCharacter);
}

struct Heard {
    double seconds = 0, loudness = 0;
};

Heard Listen(std::span<const float> samples, int rate) {
    // At 16000 Hz a window has 320 samples. A rest shorter than a window is ignored.
    size_t window = size_t(std::max(1.0, rate * kWindow)), loudWindows = 0;
    double power = 0;
    for (size_t start = 0; start + window <= samples.size(); start += window) {
        double sum = 0;
        for (float s : samples.subspan(start, window)) sum += double(s) * s;
        if (std::sqrt(sum / double(window)) < kQuiet) continue;
        ++loudWindows;
        power += sum / double(window);
    }
    if (!loudWindows) return {};
    return {double(loudWindows) * kWindow, std::sqrt(power / double(loudWindows))};
}

// `ratio` is time spoken over time expected: 1 point for 0.6 to 3, since children speak slowly.
double LengthPart(double ratio) {
    // A ratio of 0.375 gives 0.5, and 0.15 or less gives 0. On the long side 5 gives 0.5, and the
    // value never drops below 0.3.
    if (ratio < 0.6) return std::clamp((ratio - 0.15) / 0.45, 0.0, 1.0);
    return ratio <= 3 ? 1 : std::max(0.3, 1 - (ratio - 3) / 4);
}

}  // namespace

SpeechScore ScoreSpeech(std::span<const float> samples, int rate, const std::string& sentence) {
    auto heard = Listen(samples, rate);
    double wanted = SecondsFor(sentence);
    double length = LengthPart(heard.seconds / wanted);
    double loudness = std::clamp(heard.loudness / kClearVoice, 0.0, 1.0);
    // Four Chinese characters take 1 s; 0.5 s heard at loudness 0.02 gives 0.78 * 0.5, or 39
    // points.
    int points = int(std::lround(100 * length * loudness));
    return {points, "speech: " + std::to_string(points) + " points for \"" + sentence + "\": " + FixedText(heard.seconds, 1) +
                        " s heard, about " + FixedText(wanted, 1) + " s expected, loudness " + FixedText(heard.loudness, 3) +
                        " (" + FixedText(kClearVoice, 3) + " is enough)"};
}
