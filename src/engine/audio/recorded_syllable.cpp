#include "engine/audio/recorded_syllable.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <mutex>
#include <numbers>
#include <span>

#include "engine/audio/audio_clip.h"
#include "engine/audio/pronunciation.h"
#include "engine/base/log.h"

namespace engine {
namespace {

constexpr int kRate = RecordedSyllable::kRate;
constexpr const char* kRecordings = "/usr/share/gcin-voice/ogg/";

// ---------- Files

// The recordings are filed by Zhuyin, another script for the sounds of Chinese: "xiong" is ㄒㄩㄥ.
std::string Zhuyin(const std::string& letters) {
    return Transliterate(letters + "1", "Latin-Bopomofo");  // the first tone has no sign
}

// Removes what the recordings have beside the voice: a constant offset, and the hum of the mains. Both are the same from the
// beginning to the end, so a single value of the Fourier transform tells how strong each is.
void RemoveHum(std::vector<float>& samples) {
    for (double hertz : {0., 60.}) {
        auto turn = std::polar(1., 2 * std::numbers::pi * hertz / kRate);
        std::complex<double> hum = 0, angle = 1;
        for (float sample : samples) {
            hum += double(sample) * std::conj(angle);
            angle *= turn;
        }
        hum *= (hertz > 0 ? 2. : 1.) / double(samples.size());
        angle = 1;
        for (float& sample : samples) {
            sample -= float((hum * angle).real());
            angle *= turn;
        }
    }
}

// Empty if there is no such recording. `ReadFile` won't do: the program also speaks for code modules, which may not read here.
std::vector<float> ReadRecording(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    auto clip = AudioClip::Decode({std::istreambuf_iterator<char>(stream), {}}).ValueOr(nullptr);
    if (!clip || clip->Channels() != 1 || clip->Frequency() != 2 * kRate) return {};
    auto samples = clip->GetData();
    std::vector<float> halved(samples.size() / 2);
    for (size_t i = 0; i < halved.size(); ++i) halved[i] = (samples[2 * i] + samples[2 * i + 1]) / 2;
    RemoveHum(halved);
    return halved;
}

// ---------- Vibrations

constexpr int kShortest = kRate / 225, kLongest = kRate / 65;  // periods of this speaker's voice

// The wave below some 1,000 Hz. There, hissing consonants are silent.
std::vector<float> Muffled(const std::vector<float>& wave) {
    constexpr int kReach = 10;
    std::vector<float> muffled(wave.size());
    for (int i = kReach; i + kReach < int(wave.size()); ++i)
        for (int j = -kReach; j <= kReach; ++j) muffled[size_t(i)] += wave[size_t(i + j)] * float(kReach + 1 - std::abs(j));
    return muffled;
}

float Loudness(const std::vector<float>& wave, int at) {
    float sum = 0;
    for (int i = std::max(0, at - kLongest / 2); i < std::min(at + kLongest / 2, int(wave.size())); ++i) sum += wave[size_t(i)] * wave[size_t(i)];
    return std::sqrt(sum / kLongest);
}

// How alike the wave is around two places, from -1 to 1.
float Likeness(const std::vector<float>& wave, int a, int b, int reach) {
    if (std::min(a, b) < reach || std::max(a, b) + reach >= int(wave.size())) return 0;
    float both = 0, first = 1e-6f, second = 1e-6f;
    for (int i = -reach; i <= reach; ++i) {
        float x = wave[size_t(a + i)], y = wave[size_t(b + i)];
        both += x * y;
        first += x * x;
        second += y * y;
    }
    return both / std::sqrt(first * second);
}

struct Neighbour {
    int at;
    float likeness;
};

// The next vibration, or the one before it if the period is negative.
Neighbour FindNeighbour(const std::vector<float>& wave, int from, int period) {
    Neighbour best{from + period, 0};
    int way = period < 0 ? -1 : 1, length = std::abs(period);
    for (int distance = length * 17 / 20; distance <= length * 23 / 20; ++distance) {
        int at = from + way * distance;
        float likeness = Likeness(wave, from, at, length / 2);
        if (likeness > best.likeness) best = {at, likeness};
    }
    return best;
}

// The next vibration, if nothing is known about the period yet.
Neighbour FindFirstNeighbour(const std::vector<float>& wave, int from) {
    constexpr float kBetter = 1.04f;  // with less, two vibrations might be taken for one; with more, half of one
    Neighbour best{from, 0};
    for (int at = from + kShortest; at <= from + kLongest; at += 2) {
        float likeness = Likeness(wave, from, at, kLongest / 2);
        if (likeness > kBetter * best.likeness) best = {at, likeness};
    }
    return best;
}

// A place in the middle of the vowel, where the voice is loud and above all steady: the puff of air in "ping" is louder than
// its vowel. No period if there is no voice.
struct Steady {
    int at = 0, period = 0;
};
Steady FindSteady(const std::vector<float>& wave) {
    Steady steady;
    float clearest = 0;
    for (int at = kLongest; at + 2 * kLongest < int(wave.size()); at += kRate / 50) {
        auto next = FindFirstNeighbour(wave, at);
        float clearness = Loudness(wave, at) * std::pow(next.likeness, 3.f);
        if (clearness <= clearest) continue;
        clearest = clearness;
        steady = {at, next.at - at};
    }
    return steady;
}

// All vibrations after this one, or before it if the period is negative, until the voice is too faint or too unlike itself.
std::vector<int> Follow(const std::vector<float>& wave, int at, int period, float faintest, float leastLikeness) {
    std::vector<int> peaks;
    while (true) {
        auto next = FindNeighbour(wave, at, period);
        if (next.at < 0 || next.at >= int(wave.size()) || Loudness(wave, next.at) < faintest || next.likeness < leastLikeness) return peaks;
        peaks.push_back(next.at);
        int length = std::clamp(std::abs(next.at - at), kShortest, kLongest);
        period = period < 0 ? -length : length;
        at = next.at;
    }
}

void FindVibrations(RecordedSyllable& syllable) {
    auto muffled = Muffled(syllable.wave);
    auto [start, period] = FindSteady(muffled);
    if (!period) return;
    auto peak = int(std::max_element(muffled.begin() + start, muffled.begin() + start + period) - muffled.begin());
    float loudest = Loudness(muffled, start), faint = 0.05f * loudest;
    auto peaks = syllable.beginsWithVoice ? Follow(muffled, peak, -period, faint, 0)
                                          : Follow(muffled, peak, -period, 0.12f * loudest, 0.35f);  // up to the consonant's noise
    std::ranges::reverse(peaks);
    peaks.push_back(peak);
    std::ranges::copy(Follow(muffled, peak, period, faint, 0), std::back_inserter(peaks));

    int last = std::max(0, peaks.front() - kRate / 200);  // the first one begins at most 5 ms before its peak
    for (size_t i = 0; i + 1 < peaks.size(); ++i) {
        syllable.vibrations.push_back({peaks[i], peaks[i] - last, peaks[i + 1] - peaks[i]});
        last = peaks[i];
    }
}

float AverageLoudness(const RecordedSyllable& syllable) {
    float energy = 1e-9f;
    int length = 0;
    for (auto& [at, before, after] : syllable.vibrations) {
        for (int i = at; i < at + after; ++i) energy += syllable.wave[size_t(i)] * syllable.wave[size_t(i)];
        length += after;
    }
    return std::sqrt(energy / float(length));
}

// ---------- Syllables

std::optional<RecordedSyllable> Read(const std::string& folder, bool beginsWithVoice) {
    RecordedSyllable syllable{ReadRecording(kRecordings + folder + "/3.ogg")};
    syllable.beginsWithVoice = beginsWithVoice;
    if (!syllable.wave.empty()) FindVibrations(syllable);
    if (syllable.vibrations.empty()) return {};
    return syllable;
}

// Which recording of a syllable to take, named by its tone as folders are: nothing for the first tone, 1 for the neutral one.
// Any would do, since the melody is made anew. Mostly the second tone is the clearest, but its "ma" sounds like "ba".
const char* ClearestTone(const std::string& letters) {
    constexpr std::string_view kFirst = " hai hun ma she tuo xing yong ";
    constexpr std::string_view kFourth = " bing en geng guan guang kan kuang pan qie tai ying zhuang ";
    auto word = " " + letters + " ";
    if (kFirst.find(word) != kFirst.npos) return "";
    return kFourth.find(word) != kFourth.npos ? "4" : "2";
}

// Lets a syllable end like another one: says this part of it, then the other without its first part.
void ReplaceEnd(RecordedSyllable& syllable, float kept, const RecordedSyllable& other, float skipped) {
    auto& vibrations = syllable.vibrations;
    vibrations.resize(size_t(kept * float(vibrations.size())) + 1);
    auto end = std::span(other.vibrations).subspan(size_t(skipped * float(other.vibrations.size())));
    float louder = Loudness(syllable.wave, vibrations.back().at) / Loudness(other.wave, end.front().at);
    int offset = int(syllable.wave.size());
    for (float sample : other.wave) syllable.wave.push_back(sample * louder);
    for (auto& [at, before, after] : end) vibrations.push_back({offset + at, before, after});
}

// This speaker says ing nearly as in, and eng as en. Only his néng ends as it should, so it lends its end to the others.
void MendEnd(RecordedSyllable& syllable, const std::string& letters) {
    bool isIng = letters.ends_with("ing"), isEng = letters.ends_with("eng") && letters != "neng" && letters != "leng" && letters != "weng";
    auto neng = isIng || isEng ? Read("ㄋㄥ2", true) : std::nullopt;
    if (!neng) return;
    if (isIng) ReplaceEnd(syllable, 0.55f, *neng, 0.55f);
    else ReplaceEnd(syllable, 0.15f, *neng, 0.45f);
}

std::optional<RecordedSyllable> TakeApart(const std::string& letters) {
    // These were only recorded with a consonant before them, which is left out.
    static const std::map<std::string, std::string, std::less<>> kLonger = {{"wong", "gong"}, {"ei", "bei"}};
    constexpr std::string_view kVoiced = "mnlrywaeo";
    auto longer = kLonger.find(letters);
    bool isWhole = longer == kLonger.end(), beginsWithVoice = kVoiced.find(letters[0]) != kVoiced.npos;
    auto folder = Zhuyin(isWhole ? letters : longer->second);
    for (const char* tone : {ClearestTone(letters), "", "4", "3", "1"}) {
        auto syllable = Read(folder + tone, beginsWithVoice && isWhole);
        if (!syllable) continue;
        syllable->beginsWithVoice = beginsWithVoice;
        MendEnd(*syllable, letters);
        return syllable;
    }
    return {};
}

// Nobody recorded the syllables of 嫩, 俩 and 揣. Each begins like one syllable, and ends like another.
std::optional<RecordedSyllable> PutTogether(const std::string& letters) {
    static const std::map<std::string, std::pair<const char*, const char*>> kParts = {
        {"nen", {"neng", "men"}}, {"lia", {"liang", "jia"}}, {"chuai", {"chuang", "huai"}}};
    auto parts = kParts.find(letters);
    if (parts == kParts.end()) return {};
    auto syllable = TakeApart(parts->second.first), end = TakeApart(parts->second.second);
    if (syllable && end) ReplaceEnd(*syllable, 0.4f, *end, 0.4f);
    return syllable;
}

}  // namespace

bool HasRecordings() {
    static const bool isInstalled = [] {
        bool isThere = std::filesystem::exists(kRecordings);
        if (!isThere) LogError("Chinese can't be spoken: Debian's package gcin-voice is missing");
        return isThere;
    }();
    return isInstalled;
}

// Keeps what was read, since taking a recording apart takes some milliseconds, and games make new sentences between two
// pictures. For the same reason, no thread waits for another's: at worst, both take the same one apart.
std::optional<RecordedSyllable> ReadSyllable(const std::string& letters) {
    static std::mutex mutex;
    static std::map<std::string, std::optional<RecordedSyllable>> known;
    {
        std::lock_guard lock(mutex);
        if (auto syllable = known.find(letters); syllable != known.end()) return syllable->second;
    }
    auto syllable = TakeApart(letters);
    if (!syllable) syllable = PutTogether(letters);
    if (syllable) syllable->loudness = AverageLoudness(*syllable);
    std::lock_guard lock(mutex);
    return known.try_emplace(letters, std::move(syllable)).first->second;
}

}  // namespace engine
