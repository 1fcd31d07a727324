// Makes the soft sounds of the interface in assets/sounds, and the tune of each place. Run it again after changing one of them:
//   build/dev/make_sounds [name…]
#include <sndfile.h>

#include <cstdio>
#include <filesystem>

#include "made_sound.h"

namespace {

// Pitches in Hz. The high ones lie an octave above kC and kE, so they are twice as large.
constexpr double kC = 523.25, kD = 587.33, kE = 659.26, kG = 783.99, kHighC = 1046.5, kHighE = 1318.5;

// Each sound has its notes first, then its breaths. They may overlap, since their samples are
// added up. No loopSeconds is given, so a sound lasts until its last note or breath ends: "right"
// takes 0.13 + 0.6 = 0.73 s. The last number of a note bends its pitch: "tap" falls from 620 to
// 620 * 0.85 = 527 Hz.
const Sound kSounds[] = {
    {"tap", {{0, 0.12, 620, 0.28, {.brightness = 0.1}, 0.85}}},
    {"paper", {}, {{0, 0.09, 4200, 0.22}, {0.06, 0.12, 3000, 0.16}}},
    {"wood", {{0, 0.16, 520, 0.45, kWood}}},
    {"water", {{0, 0.12, 420, 0.3, {.brightness = 0.05}, 2.1}, {0.09, 0.16, 560, 0.24, {.brightness = 0.05}, 2.2}}},
    {"bell", {{0, 1.4, kHighE, 0.26, kBell}}},
    {"puff", {{0, 0.2, 190, 0.45, kDrum, 0.5}}, {{0, 0.3, 900, 0.4}, {0.1, 0.4, 500, 0.25}}},
    {"rumble", {{0, 0.5, 98, 0.5, kBass, 0.7}, {0.18, 0.5, 82, 0.5, kBass, 0.7}, {0.36, 0.8, 65, 0.55, kBass, 0.6}}, {{0, 1, 220, 0.2}}},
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
    // Spaces in the melody only set the bars apart for the reader; Arranged removes them. Letters
    // must come from kWhiteKeys.
    std::string_view melody, chords;
};

// The tune of a place, which repeats without a gap.
struct Tune {
    std::string_view name;
    double step;  // seconds from one letter to the next
    int key;      // half tones above middle C
    Voice voice;
    // Its length is also the length of a bar in steps. The beat needs as many letters, because
    // AddBar reads both at the same position.
    std::string_view chord;  // the accompaniment of a bar: 1 the root, 3 and 5 its other tones, 8 the root above
    std::string_view beat;   // o drum, x brush
    // Each part is named by a single digit, which must be below the number of parts. A part may
    // come back as often as needed.
    std::string_view order;  // the parts by their number, from 0
    std::vector<Part> parts;
};

// "meadow" plays 6 parts of 4 bars with 8 steps of 0.25 s, so its loop lasts 48 s. Its key of 7
// half tones makes a written C sound as the G above.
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
    {"garden_rabbit", 0.3, 9, kBar, "1...5...", "o...x...", "0102",
     {{"C.E.G.E. A.G.E... F.A.c.A. G.......", "CACF"}, {"c.A.G.E. F.E.D... E.G.A.G. C.......", "AFGC"}, {"E.E.G.A. c...A... G.E.D.E. D.......", "CFGG"}}},
    {"garden_butterfly", 0.34, 5, kFlute, "1.3.5.", "......", "0121",
     {{"G..A.c d..c.. A..G.E G.....", "CFCG"}, {"E..G.A c..A.. G..E.D C.....", "CFGC"}, {"A..c.d e..d.. c..A.G A.....", "FCFA"}}},
    {"garden_bee", 0.26, 7, kString, "1.5.8.5.", "o...x...", "010212",
     {{"E.G.A.c. A.G.E... D.E.G.E. C.......", "CAGC"}, {"G.A.c.d. c.A.G... A.c.A.G. E.......", "CFFC"}, {"c.d.e.d. c.A.c... G.A.G.E. D.......", "AFCG"}}},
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

// Lays the parts one after the other in the given order, each with its melody, a faint echo and
// the accompaniment.
Sound Arranged(const Tune& tune) {
    Sound sound{"tunes/" + std::string(tune.name), {}};
    // The position stays at the beginning of a part while its melody is placed, and moves on bar
    // by bar with the chords.
    int bar = int(tune.chord.size()), at = 0;  // in steps
    for (char number : tune.order) {
        auto& part = tune.parts[size_t(number - '0')];
        std::string melody(part.melody);
        std::erase(melody, ' ');
        // Without this check, melody and chords would drift apart from the next part on. A part
        // with 4 chords and bars of 8 steps needs 32 letters.
        if (melody.size() != part.chords.size() * size_t(bar)) throw std::runtime_error(sound.name + ": a part needs one chord for each bar of its melody");
        for (size_t i = 0; i < melody.size(); ++i) {
            if (melody[i] == '.') continue;
            // A note lasts until the next letter, or to the end of its part if none follows. Dots
            // at the beginning of a part are silent, as no note reaches over from the part before.
            size_t next = std::min(melody.find_first_not_of('.', i + 1), melody.size());
            // Notes overlap a little, and short ones ring for at least 0.9 s. With steps of 0.25
            // s, "E." would last 0.55 s and gets 0.9, while "E......." lasts 2 * 1.1 = 2.2 s.
            double seconds = std::max(0.9, tune.step * double(next - i) * 1.1), pitch = Pitch(int(kWhiteKeys.find(melody[i])), tune.key);
            double start = tune.step * double(at + int(i));
            sound.notes.push_back({start, seconds, pitch, 0.22, tune.voice});
            sound.notes.push_back({start + 3 * tune.step, seconds, pitch, 0.045, tune.voice});  // an echo
        }
        for (char chord : part.chords) {
            // In a bar with the chord G, white key 4, the letter 3 plays key 4 + 2 = 6, which is
            // B.
            AddBar(sound, tune.step * at, chord, {tune.step, tune.key, tune.chord, tune.beat});
            at += bar;
        }
    }
    // The length is set by the steps and not by the last note. What rings on or echoes beyond it
    // is added at the beginning by Add, which hides the seam.
    sound.loopSeconds = tune.step * at;
    return sound;
}

void Write(const Sound& sound) {
    auto samples = SamplesOf(sound);
    // The path is relative, so the program has to be started in the folder that contains assets.
    std::string path = "assets/sounds/" + sound.name + ".ogg";
    SF_INFO info{.samplerate = kRate, .channels = 1, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    auto* file = sf_open(path.c_str(), SFM_WRITE, &info);
    // There is no file to ask after a failed opening, and with a null pointer the library tells
    // its last error.
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    constexpr size_t kAtOnce = 1 << 16;  // the encoder keeps what it is given on its stack
    // A piece is 65536 samples, about 1.5 s; the last one is shorter. With one channel, samples
    // and frames are the same number.
    for (size_t i = 0; i < samples.size(); i += kAtOnce) sf_write_float(file, &samples[i], sf_count_t(std::min(kAtOnce, samples.size() - i)));
    sf_close(file);
    // The projection only serves the comparison. What comes back is the sample itself, perhaps
    // negative, hence the outer abs. Nothing limits the sum of the notes, so a value above 1 here
    // means that the sound is too loud for its range.
    float loudest = std::abs(std::ranges::max(samples, {}, [](float s) { return std::abs(s); }));
    std::printf("%-34s %5.2f s, loudest %.2f\n", path.c_str(), double(samples.size()) / kRate, loudest);
}

}  // namespace

int main(int count, char** names) {
    std::filesystem::create_directories("assets/sounds/tunes");
    std::vector<Sound> sounds(std::begin(kSounds), std::end(kSounds));
    // All tunes are arranged even if only some sounds are asked for, so a mistake in any of them
    // stops the program before it writes.
    for (auto& tune : kTunes) sounds.push_back(Arranged(tune));
    // Names are compared with the end of a sound's name, so "meadow" finds "tunes/meadow" and
    // "bee" finds "tunes/garden_bee", but "coin" doesn't find "coins". Without names, all are
    // written.
    for (auto& sound : sounds)
        if (count < 2 || std::any_of(names + 1, names + count, [&](std::string_view name) { return sound.name.ends_with(name); })) Write(sound);
}
