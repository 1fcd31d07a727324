// Makes the soft sounds of the interface in assets/sounds, and the tune of the title screens. Run it again after changing a tune: build/dev/make_sounds
#include <sndfile.h>

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <numbers>
#include <random>

#include "engine/prelude.h"

namespace {

constexpr int kRate = 44100;

// A struck note: `brightness` is the share of its overtones.
struct Note {
    double start, seconds, pitch;  // Hz
    double loudness = 0.3, brightness = 0.25;
    double glide = 1;              // the pitch at its end, as a factor
};

// Wind: noise whose pitch rises and falls.
struct Breath {
    double start, seconds, pitch, loudness;
};

struct Sound {
    const char* name;
    std::vector<Note> notes;
    std::vector<Breath> breaths = {};
};

constexpr double kC = 523.25, kE = 659.26, kG = 783.99, kHighC = 1046.5, kHighE = 1318.5;

// A tune of eighths in C major, for wooden bars: "1" to "7", "i" is the high C, "." lets the last note ring. The bass has a
// row of its own, two octaves lower. It can go on from its end to its beginning.
std::vector<Note> Tune(std::string_view melody, std::string_view bass) {
    constexpr double kEighth = 0.25;
    auto pitch = [](char step) {
        constexpr std::string_view kSteps = "1234567i";
        constexpr int kHalfTones[] = {0, 2, 4, 5, 7, 9, 11, 12};
        return kC * std::pow(2, kHalfTones[kSteps.find(step)] / 12.0);
    };
    std::vector<Note> notes{{kEighth * double(melody.size()) - 0.01, 0.01, kC, 0}};  // it lasts until here
    for (size_t i = 0; i < melody.size(); ++i) {
        if (melody[i] != '.') notes.push_back({kEighth * double(i), 0.9, pitch(melody[i]), 0.22, 0.15});
        if (bass[i] != '.') notes.push_back({kEighth * double(i), 1, pitch(bass[i]) / 4, 0.26, 0.3});
    }
    return notes;
}

const Sound kSounds[] = {
    {"tap", {{0, 0.12, 620, 0.28, 0.1, 0.85}}},
    {"right", {{0, 0.35, kC}, {0.13, 0.6, kE}}},
    {"wrong", {{0, 0.16, 196, 0.4, 0.15, 0.8}, {0.15, 0.22, 165, 0.4, 0.15, 0.8}}},
    {"coin", {{0, 0.12, kHighC, 0.2, 0.4}, {0.07, 0.5, kHighE, 0.22, 0.4}}},
    {"whoosh", {}, {{0, 0.45, 900, 0.5}}},
    {"cheer", {{0, 0.3, kC}, {0.12, 0.3, kE}, {0.24, 0.3, kG}, {0.36, 0.9, kHighC, 0.3}, {0.36, 0.9, kE, 0.18}, {0.36, 0.9, kG, 0.18}},
     {{0.36, 0.7, 1500, 0.12}}},
    {"title", Tune("3.5.i.6.5...3.5.6.5.3.2.3.......3.5.i.6.5...3.2.1.2.3.2.1.......",
                   "1...5...1...5...4...1...1...5...1...5...1...5...2...5...1.5.1...")},
};

void Add(const Note& note, std::vector<float>& out) {
    double phase = 0;
    for (int i = 0, count = int(note.seconds * kRate); i < count; ++i) {
        double part = double(i) / count;
        phase += 2 * std::numbers::pi * note.pitch * std::pow(note.glide, part) / kRate;
        double rise = std::min(1.0, i / (0.006 * kRate)), fall = std::exp(-5 * part) * (1 - part);
        double tone = std::sin(phase) + note.brightness * (std::sin(2 * phase) * std::exp(-6 * part) + 0.4 * std::sin(3 * phase) * std::exp(-12 * part));
        out[size_t(note.start * kRate) + size_t(i)] += float(note.loudness * rise * fall * tone);
    }
}

void Add(const Breath& breath, std::vector<float>& out) {
    std::mt19937 random(7);
    std::uniform_real_distribution<double> noise(-1, 1);
    double low = 0, band = 0;
    for (int i = 0, count = int(breath.seconds * kRate); i < count; ++i) {
        double swell = std::sin(std::numbers::pi * i / count);
        double f = 2 * std::sin(std::numbers::pi * breath.pitch * (0.4 + swell) / kRate);
        low += f * band;
        band += f * (noise(random) - low - 0.7 * band);
        out[size_t(breath.start * kRate) + size_t(i)] += float(breath.loudness * swell * swell * band);
    }
}

void Write(const Sound& sound) {
    double end = 0;
    for (auto& note : sound.notes) end = std::max(end, note.start + note.seconds);
    for (auto& breath : sound.breaths) end = std::max(end, breath.start + breath.seconds);
    std::vector<float> samples(size_t(end * kRate) + 2);
    for (auto& note : sound.notes) Add(note, samples);
    for (auto& breath : sound.breaths) Add(breath, samples);

    std::string path = std::string("assets/sounds/") + sound.name + ".ogg";
    SF_INFO info{.samplerate = kRate, .channels = 1, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    auto* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    sf_write_float(file, samples.data(), sf_count_t(samples.size()));
    sf_close(file);
    std::printf("%s %.2f s\n", path.c_str(), end);
}

}  // namespace

int main() {
    std::filesystem::create_directories("assets/sounds");
    for (auto& sound : kSounds) Write(sound);
}
