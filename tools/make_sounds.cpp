// Makes the soft sounds of the interface in assets/sounds, and the tune of each place. Run it again after changing one:
//   build/dev/make_sounds [name…]
#include <sndfile.h>

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <numbers>
#include <random>

#include "engine/prelude.h"

namespace {

constexpr int kRate = 44100;

// How something sounds that is struck, plucked or blown.
struct Voice {
    double rise = 0.006;      // seconds until it is loud
    double fall = 5;          // how fast it fades: 1 holds its tone
    double brightness = 0.25; // share of its overtones
    double metal = 0;         // share of a bell's overtones, which fit no scale
};
constexpr Voice kBar{.brightness = 0.15}, kString{.rise = 0.003, .fall = 3.5, .brightness = 0.5}, kFlute{0.05, 1.1, 0.12},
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
    double loopSeconds = 0;  // what rings on beyond this is heard at the beginning again
};

constexpr double kC = 523.25, kD = 587.33, kE = 659.26, kG = 783.99, kA = 880, kHighC = 1046.5, kHighE = 1318.5;

const Sound kSounds[] = {
    {"tap", {{0, 0.12, 620, 0.28, {.brightness = 0.1}, 0.85}}},
    {"paper", {}, {{0, 0.09, 4200, 0.22}, {0.06, 0.12, 3000, 0.16}}},
    {"wood", {{0, 0.16, 520, 0.45, kWood}}},
    {"water", {{0, 0.12, 420, 0.3, {.brightness = 0.05}, 2.1}, {0.09, 0.16, 560, 0.24, {.brightness = 0.05}, 2.2}}},
    {"bell", {{0, 1.4, kHighE, 0.26, kBell}}},
    {"right", {{0, 0.35, kC}, {0.13, 0.6, kE}}},
    {"wrong", {{0, 0.2, 330, 0.5, kWood}, {0.17, 0.26, 262, 0.5, kWood}}},
    {"coin", {{0, 0.12, kHighC, 0.2, {.brightness = 0.4}}, {0.07, 0.5, kHighE, 0.22, {.brightness = 0.4}}}},
    {"coins", {{0, 0.3, 1568, 0.14, kBell}, {0.09, 0.3, 1760, 0.14, kBell}, {0.17, 0.3, 1568, 0.15, kBell}, {0.24, 0.3, 1976, 0.15, kBell},
               {0.33, 0.3, 1760, 0.16, kBell}, {0.4, 0.3, 2093, 0.16, kBell}, {0.5, 0.3, 1976, 0.16, kBell}, {0.58, 0.8, 2637, 0.18, kBell}}},
    {"star_1", {{0, 0.9, kC, 0.28, kBell}}},
    {"star_2", {{0, 0.9, kD, 0.28, kBell}}},
    {"star_3", {{0, 0.9, kE, 0.28, kBell}}},
    {"star_4", {{0, 0.9, kG, 0.28, kBell}}},
    {"star_5", {{0, 1.4, kHighC, 0.28, kBell}}},
    {"giggle", {{0, 0.13, 740, 0.6, kFlute, 1.25}, {0.13, 0.12, 880, 0.65, kFlute, 1.2}, {0.25, 0.12, 820, 0.6, kFlute, 1.2},
                {0.37, 0.12, 900, 0.55, kFlute, 1.15}, {0.49, 0.2, 780, 0.45, kFlute, 0.9}}},
    {"whoosh", {}, {{0, 0.45, 900, 0.5}}},
    {"cheer", {{0, 0.3, kC}, {0.12, 0.3, kE}, {0.24, 0.3, kG}, {0.36, 0.9, kHighC, 0.3}, {0.36, 0.9, kE, 0.18}, {0.36, 0.9, kG, 0.18}},
     {{0.36, 0.7, 1500, 0.12}}},
};

// Some bars of a melody: "C" to "B" and "c" to "b" are two octaves, "." lets the last note ring. Each bar has its chord.
struct Part {
    std::string_view melody, chords;
};

// The tune of a place. It goes on from its end to its beginning.
struct Tune {
    std::string_view name;
    double step;  // seconds from one letter to the next
    int key;      // half tones above middle C
    Voice voice;
    std::string_view chord;  // what accompanies a bar: 1 the root, 3 and 5 its other tones, 8 the root above
    std::string_view beat;   // o drum, x brush
    std::string_view order;  // of the parts, from 0
    std::vector<Part> parts;
};

const Tune kTunes[] = {
    {"meadow", 0.25, 7, kBar, "1.5.3.5.", "o...x...", "012301",
     {{"E.G.c.A. G...E.G. A.G.E.D. E.......", "CCFC"}, {"E.G.c.A. G...E.D. C.D.E.D. C.......", "CCGC"},
      {"A.A.c.A. G.G.E... F.F.A.F. E.......", "FCFC"}, {"A.A.c.A. G.E.G... D.E.F.D. E.D.D...", "FCGG"}}},
    {"beach", 0.26, 5, kString, "1.35.135", "o..x..x.", "010212",
     {{"G..E..G. A..G..E. G..c..B. A.......", "CACF"}, {"F..A..c. E..G..c. D..F..A. G.......", "FCDG"}, {"E..G..A. c..A..G. F..E..D. C.......", "CFGC"}}},
    {"lane", 0.29, 9, kString, "1.5.8.5.", "o.....x.", "0121",
     {{"E.G.A.G. E.D.E... G.A.c.A. G.......", "CAFC"}, {"A.c.d.c. A.G.A... E.G.D.E. C.......", "FAGC"}, {"e.d.c.A. c.A.G... A.G.E.D. E.......", "AFGC"}}},
    {"bamboo", 0.36, 7, kFlute, "1...5...", "........", "0102",
     {{"A...c.A. G...E... D.E.G.E. A.......", "ACGA"}, {"c...d.c. A...G... E.G.A.G. E.......", "FACA"}, {"E.G.A... G.E.D... C.D.E.D. C.......", "ACFC"}}},
    {"castle", 0.24, 7, kString, "1.3.5.", "o.x.x.", "01230123",
     {{"E.GFED C.E.G. A.cBAG E.....", "CCFC"}, {"F.AGFE D.F.A. G.BAGF E.....", "FDGC"}, {"c.BAGA B.G.B. A.FGAF G.....", "CGFG"}, {"E.GFED C.E.G. F.EDED C.....", "CCGC"}}},
    {"blocks", 0.22, 7, kWood, "1.5.3.5.", "o.x.o.x.", "010212",
     {{"C.G.E.G. F.A.G... E.E.D.E. F.D.G...", "CFCG"}, {"c.cBA.G. A.AGF.E. F.FED.C. D.E.D...", "CFDG"}, {"C.G.E.G. F.A.G... E.G.F.D. C...C...", "CFGC"}}},
    {"observatory", 0.38, 7, kBell, "1.5.8.5.", "........", "0120",
     {{"A...e... d...c... B...G... A.......", "AFGA"}, {"c...g... e...d... c...A... B.......", "CGFE"}, {"F...A... E...G... D...F... E.......", "FCDE"}}},
    {"desk", 0.34, 9, kBar, "1...5...", "....x...", "0102",
     {{"E...G... D....... C...E... G.......", "CGAC"}, {"A...G... E....... F...A... G.......", "FCFG"}, {"A...c... G...E... F...D... C.......", "FCGC"}}},
    {"reading", 0.36, 9, kBar, "1.3.5.", "......", "0121",
     {{"E..DC. G..... A..GE. D.....", "CCFG"}, {"E..DC. A..... G..ED. C.....", "CFGC"}, {"F..GA. c..... B..AG. E.....", "FFGC"}}},
    {"stage", 0.2, 7, kBar, "1.5.1.5.", "o.x.o.xx", "01210121",
     {{"C.E.G.GG A.G.E... F.F.E.E. D.D.G...", "CCFG"}, {"C.E.G.GG A.G.E... G.F.E.D. C...C...", "CCGC"}, {"A.A.AGAB c...G... A.G.F.E. D.E.D...", "FCFG"}}},
};

// Steps of the white keys above C, in any octave.
double Pitch(int whiteKey, int halfTones) {
    constexpr int kHalfTones[] = {0, 2, 4, 5, 7, 9, 11};
    return kC / 2 * std::pow(2, whiteKey / 7 + (kHalfTones[whiteKey % 7] + halfTones) / 12.0);
}

Sound Arranged(const Tune& tune) {
    constexpr std::string_view kLetters = "CDEFGABcdefgab";
    Sound sound{"tunes/" + std::string(tune.name), {}};
    int bar = int(tune.chord.size()), at = 0;  // in steps
    for (char number : tune.order) {
        auto& part = tune.parts[size_t(number - '0')];
        std::string melody(part.melody);
        std::erase(melody, ' ');
        if (melody.size() != part.chords.size() * size_t(bar)) throw std::runtime_error(sound.name + ": bars and chords differ");
        for (size_t i = 0; i < melody.size(); ++i) {
            if (melody[i] == '.') continue;
            size_t next = std::min(melody.find_first_not_of('.', i + 1), melody.size());
            double seconds = std::max(0.9, tune.step * double(next - i) * 1.1), pitch = Pitch(int(kLetters.find(melody[i])), tune.key);
            double start = tune.step * double(at + int(i));
            sound.notes.push_back({start, seconds, pitch, 0.22, tune.voice});
            sound.notes.push_back({start + 3 * tune.step, seconds, pitch, 0.045, tune.voice});  // an echo
        }
        for (char chord : part.chords) {
            for (int i = 0; i < bar; ++i, ++at) {
                double start = tune.step * at;
                int root = int(kLetters.find(chord));
                if (char tone = tune.chord[size_t(i)]; tone == '1') sound.notes.push_back({start, 1.4, Pitch(root, tune.key) / 4, 0.26, kBass});
                else if (tone != '.') sound.notes.push_back({start, 0.8, Pitch(root + tone - '1', tune.key) / 2, 0.09, kString});
                if (tune.beat[size_t(i)] == 'o') sound.notes.push_back({start, 0.2, 95, 0.2, kDrum, 0.6});
                if (tune.beat[size_t(i)] == 'x') sound.breaths.push_back({start, 0.07, 5200, 0.06});
            }
        }
    }
    sound.loopSeconds = tune.step * at;
    return sound;
}

void Add(const Note& note, std::vector<float>& out) {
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

void Add(const Breath& breath, std::vector<float>& out) {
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

void Write(const Sound& sound) {
    double end = sound.loopSeconds;
    if (end <= 0) {
        for (auto& note : sound.notes) end = std::max(end, note.start + note.seconds);
        for (auto& breath : sound.breaths) end = std::max(end, breath.start + breath.seconds);
    }
    std::vector<float> samples(size_t(end * kRate) + 2);
    for (auto& note : sound.notes) Add(note, samples);
    for (auto& breath : sound.breaths) Add(breath, samples);

    std::string path = "assets/sounds/" + sound.name + ".ogg";
    SF_INFO info{.samplerate = kRate, .channels = 1, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    auto* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    constexpr size_t kAtOnce = 1 << 16;  // the encoder keeps what it is given on its stack
    for (size_t i = 0; i < samples.size(); i += kAtOnce) sf_write_float(file, &samples[i], sf_count_t(std::min(kAtOnce, samples.size() - i)));
    sf_close(file);
    float loudest = std::abs(std::ranges::max(samples, {}, [](float s) { return std::abs(s); }));
    std::printf("%-34s %5.2f s, loudest %.2f\n", path.c_str(), end, loudest);
}

}  // namespace

int main(int count, char** names) {
    std::filesystem::create_directories("assets/sounds/tunes");
    std::vector<Sound> sounds(std::begin(kSounds), std::end(kSounds));
    for (auto& tune : kTunes) sounds.push_back(Arranged(tune));
    for (auto& sound : sounds)
        if (count < 2 || std::any_of(names + 1, names + count, [&](std::string_view name) { return sound.name.ends_with(name); })) Write(sound);
}
