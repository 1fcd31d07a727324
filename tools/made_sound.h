#pragma once
#include <cmath>
#include <numbers>
#include <random>

#include "engine/prelude.h"

// Sounds and tunes that are made from notes.

inline constexpr int kRate = 44100;

// The sound of something that is struck, plucked or blown.
struct Voice {
    double rise = 0.006;      // seconds until it is loud
    double fall = 5;          // how fast it fades: 1 holds its tone
    double brightness = 0.25; // share of its overtones
    double metal = 0;         // share of a bell's overtones, which fit no scale
};
inline constexpr Voice kBar{.brightness = 0.15}, kString{.rise = 0.003, .fall = 3.5, .brightness = 0.5}, kFlute{0.05, 1.1, 0.12},
    kBell{0.002, 4, 0.1, 0.3}, kWood{0.001, 14, 0.5, 0.5}, kBass{0.01, 3, 0.3}, kDrum{0.002, 7, 0};

struct Note {
    double start, seconds, pitch;  // Hz
    double loudness = 0.3;
    Voice voice = {};
    double glide = 1;              // the pitch at its end, as a factor
};

// Wind: noise whose pitch rises and falls.
struct Breath {
    double start, seconds, pitch, loudness;
};

struct Sound {
    std::string name;
    std::vector<Note> notes;
    std::vector<Breath> breaths = {};
    double loopSeconds = 0;  // the length of a loop, whose last notes ring on at its beginning; 0 for other sounds
};

inline constexpr double kMiddleC = 261.625;

// The pitch of a white key, counted from middle C across octaves, raised by half tones.
inline double Pitch(int whiteKey, int halfTones) {
    constexpr int kHalfTones[] = {0, 2, 4, 5, 7, 9, 11};
    return kMiddleC * std::pow(2, whiteKey / 7 + (kHalfTones[whiteKey % 7] + halfTones) / 12.0);
}

inline void Add(const Note& note, std::vector<float>& out) {
    double phase = 0;
    const Voice& voice = note.voice;
    for (int i = 0, count = int(note.seconds * kRate); i < count; ++i) {
        double part = double(i) / count;
        phase += 2 * std::numbers::pi * note.pitch * std::pow(note.glide, part) / kRate;
        double rise = std::min(1.0, i / (voice.rise * kRate)), fall = std::exp(-voice.fall * part) * (1 - part);
        double tone = std::sin(phase) + voice.brightness * (std::sin(2 * phase) * std::exp(-6 * part) + 0.4 * std::sin(3 * phase) * std::exp(-12 * part)) +
                      voice.metal * std::sin(2.76 * phase) * std::exp(-9 * part);
        out[(size_t(note.start * kRate) + size_t(i)) % out.size()] += float(note.loudness * rise * fall * tone);
    }
}

inline void Add(const Breath& breath, std::vector<float>& out) {
    std::mt19937 random(7);
    std::uniform_real_distribution<double> noise(-1, 1);
    double low = 0, band = 0;
    for (int i = 0, count = int(breath.seconds * kRate); i < count; ++i) {
        double swell = std::sin(std::numbers::pi * i / count);
        double f = 2 * std::sin(std::numbers::pi * breath.pitch * (0.4 + swell) / kRate);
        low += f * band;
        band += f * (noise(random) - low - 0.7 * band);
        out[(size_t(breath.start * kRate) + size_t(i)) % out.size()] += float(breath.loudness * swell * swell * band);
    }
}

// The accompaniment below a melody, step by step of a bar.
struct Backing {
    double step;              // seconds from one letter to the next
    int key;                  // half tones above middle C
    std::string_view chord;   // 1 the root, 3 and 5 its other tones, 8 the root above
    std::string_view beat;    // o drum, x brush
};
inline constexpr std::string_view kWhiteKeys = "CDEFGABcdefgab";

inline void AddBar(Sound& sound, double start, char chord, const Backing& backing) {
    int root = int(kWhiteKeys.find(chord));
    for (size_t i = 0; i < backing.chord.size(); ++i, start += backing.step) {
        if (char tone = backing.chord[i]; tone == '1') sound.notes.push_back({start, 1.4, Pitch(root, backing.key) / 4, 0.26, kBass});
        else if (tone != '.') sound.notes.push_back({start, 0.8, Pitch(root + tone - '1', backing.key) / 2, 0.09, kString});
        if (backing.beat[i] == 'o') sound.notes.push_back({start, 0.2, 95, 0.2, kDrum, 0.6});
        if (backing.beat[i] == 'x') sound.breaths.push_back({start, 0.07, 5200, 0.06});
    }
}

// The samples of the whole sound, or of one loop.
inline std::vector<float> SamplesOf(const Sound& sound) {
    double end = sound.loopSeconds;
    if (end <= 0) {
        for (auto& note : sound.notes) end = std::max(end, note.start + note.seconds);
        for (auto& breath : sound.breaths) end = std::max(end, breath.start + breath.seconds);
    }
    std::vector<float> samples(size_t(end * kRate) + 2);
    for (auto& note : sound.notes) Add(note, samples);
    for (auto& breath : sound.breaths) Add(breath, samples);
    return samples;
}
