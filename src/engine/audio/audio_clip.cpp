/*
 * Holds the samples of a sound and converts between them and sound files. Decoding reads a file in
 * memory through libsndfile, checks its header and fills a SoundData: at once for short sounds, on
 * a worker for long ones, so a clip can be handed out before its end is decoded. GetData waits
 * until everything is ready, and so do both encoders, which use it. The SoundData is shared with
 * the voices that play it and lives on while one of them holds it, even if the clip is unloaded.
 */
#include "engine/audio/audio_clip.h"

#include <sndfile.h>

#include <cstring>

#include "engine/core/registry.h"
#include "engine/core/workers.h"
#include "engine/io/outside_limits.h"
#include "engine/scene/resources.h"

SC_CLASS(engine::AudioClip, engine::Asset, Length, Samples, Channels, Frequency, (GetData), (GetData, int, int))

namespace engine {
namespace {

constexpr double kDecodedAtOnce = 15;                // seconds: longer sounds are decoded in the background

// A sound file in memory.
class SoundFile {
public:
    explicit SoundFile(std::string data) : bytes(std::move(data)) {
        static SF_VIRTUAL_IO io{&Size, &Seek, &Read, &Write, &Tell};
        // libsndfile keeps `this` and passes it to the callbacks on every later read, so the
        // object must stay at its address until sf_close.
        file = sf_open_virtual(&io, SFM_READ, &info, this);
        // No destructor runs when a constructor throws, so sf_close is not called with a null
        // file.
        if (!file) throw std::runtime_error(sf_strerror(nullptr));
    }
    ~SoundFile() { sf_close(file); }
    SoundFile(const SoundFile&) = delete;

    // Works in blocks of 8192 samples per channel and raises the ready mark after each, so the
    // beginning can be used while the rest is being decoded. It stops early when the file runs out
    // or nobody wants the sound; the caller must then mark the remainder as ready.
    template <class F> void DecodeInto(SoundData& sound, F isWanted) {
        std::vector<float> part(size_t(8192 * info.channels));
        size_t done = 0;
        while (done < sound.frames && isWanted()) {
            auto count = sf_readf_float(file, part.data(), 8192);
            if (count <= 0) break;
            sound.Write(done, {part.data(), size_t(count * info.channels)});
            done += size_t(count);
            sound.SetReady(std::min(done, sound.frames));
        }
    }

    SF_INFO info{};

private:
    static SoundFile& Self(void* user) { return *static_cast<SoundFile*>(user); }
    static sf_count_t Size(void* user) { return sf_count_t(Self(user).bytes.size()); }
    static sf_count_t Tell(void* user) { return Self(user).at; }
    static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }
    static sf_count_t Seek(sf_count_t offset, int from, void* user) {
        auto& self = Self(user);
        sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? self.at : Size(user);
        // Read relies on `at` staying between 0 and the size: otherwise its upper bound, size
        // minus `at`, would be negative.
        self.at = std::clamp<sf_count_t>(start + offset, 0, Size(user));
        return self.at;
    }
    static sf_count_t Read(void* out, sf_count_t count, void* user) {
        auto& self = Self(user);
        count = std::clamp<sf_count_t>(count, 0, Size(user) - self.at);
        std::memcpy(out, self.bytes.data() + self.at, size_t(count));
        self.at += count;
        return count;
    }

    std::string bytes;
    sf_count_t at = 0;
    SNDFILE* file = nullptr;
};

// Decodes on a worker. However the job ends, the sound is marked as ready, so nobody waits for it for ever.
struct BackgroundDecoding {
    std::unique_ptr<SoundFile> file;
    std::shared_ptr<SoundData> sound;
    ~BackgroundDecoding() { sound->SetReady(sound->frames); }
};

std::shared_ptr<SoundData> DecodeSound(std::string bytes) {
    auto file = std::make_unique<SoundFile>(std::move(bytes));
    auto& info = file->info;
    // Checked before any memory is reserved for the samples. Dividing the limit by the channels,
    // instead of multiplying the frames, can't overflow, and the test for fewer than one channel
    // has to come before that division.
    if (info.frames < 1 || info.channels < 1 || info.channels > OutsideLimits::kChannels || info.samplerate < 1000 ||
        info.frames > OutsideLimits::kSamples / info.channels)
        throw std::runtime_error("impossible sound: " + std::to_string(info.frames) + " samples, " + std::to_string(info.channels) +
                                 " channels");
    auto sound = std::make_shared<SoundData>(size_t(info.frames), info.channels, info.samplerate, true);
    if (sound->Length() > kDecodedAtOnce) {
        auto job = std::make_shared<BackgroundDecoding>(std::move(file), sound);
        // The job holds one reference itself, so a count of 1 means that neither a clip nor a
        // voice needs the sound any more. The lambda owns the job, whose destructor marks the
        // sound as ready once the worker lets go of it.
        OnWorker([job] { job->file->DecodeInto(*job->sound, [&] { return job->sound.use_count() > 1; }); });  // while others hold it
    } else {
        file->DecodeInto(*sound, [] { return true; });
        // Needed even after a complete loop: a file may end before the length its header promises,
        // and GetData would wait for the missing part.
        sound->SetReady(sound->frames);
    }
    return sound;
}

AssetKind clips(typeid(AudioClip), {"mp3", "wav", "ogg", "flac"}, [](const AssetFile& file) -> Shared<Asset> {
    auto clip = AudioClip::Decode(file.bytes);
    // Asset loading reports failure by exception, so the Result is turned back into one.
    if (!clip) throw std::runtime_error(clip.Error().details);
    return *clip;
});

}  // namespace

AudioClip::AudioClip(int frames, int channels, int frequency)
    : sound(std::make_shared<SoundData>(size_t(std::max(frames, 0)), channels, frequency, false)) {}

AudioClip::AudioClip(std::span<const float> samples, int channels, int frequency)
    : AudioClip(int(samples.size()) / channels, channels, frequency) {
    SetData(samples);
}

Result<Shared<AudioClip>> AudioClip::Decode(std::string bytes) {
    try {
        auto clip = Make<AudioClip>();
        clip->sound = DecodeSound(std::move(bytes));
        return clip;
    } catch (const std::exception& e) {
        return Failure{"这段声音打不开。", e.what()};
    }
}

std::vector<float> AudioClip::GetData(int first, int count) const {
    if (!sound || count <= 0) return {};
    sound->WaitUntilReady();
    std::vector<float> samples(size_t(count) * size_t(sound->channels));
    // With first = -100 and count = 300, the first 100 samples keep the zeros of the new vector,
    // and the other 200 are read from the start of the sound.
    int before = std::clamp(-first, 0, count);  // anything before the sound is silence
    sound->Read(size_t(std::max(first, 0)), std::span(samples).subspan(size_t(before * sound->channels)));
    return samples;
}

void AudioClip::SetData(std::span<const float> samples, int first) {
    // A negative start writes nothing at all, unlike in GetData, where it means silence.
    if (sound && first >= 0) sound->Write(size_t(first), samples);
}

std::string AudioClip::EncodeWav() const {
    constexpr uint32_t kHeader = 44, kBytesPerValue = 2;
    auto values = GetData();
    uint32_t channels = uint32_t(Channels()), rate = uint32_t(Frequency()), size = uint32_t(values.size()) * kBytesPerValue;
    std::string file;
    file.reserve(kHeader + size);
    auto add = [&](uint32_t number, int bytes) {
        // Lowest byte first, as WAV demands: 44100 in two bytes becomes 68, 172.
        for (int i = 0; i < bytes; ++i) file += char(number >> (8 * i) & 255);
    };
    file += "RIFF";
    // The size in a RIFF header leaves out its own first 8 bytes.
    add(kHeader - 8 + size, 4);
    file += "WAVEfmt ";
    add(16, 4);  // bytes up to "data"
    add(1, 2);   // not compressed
    add(channels, 2);
    add(rate, 4);
    // Bytes per second, then bytes per sample of all channels: 176400 and 4 for 44100 Hz stereo.
    add(rate * channels * kBytesPerValue, 4);
    add(channels * kBytesPerValue, 2);
    add(8 * kBytesPerValue, 2);
    file += "data";
    add(size, 4);
    // Clamped first, since a louder value would wrap round to the opposite sign. A value of -1
    // becomes -32767, whose two low bytes are 01 and 80 in hexadecimal.
    for (float value : values) add(uint32_t(int(std::clamp(value, -1.f, 1.f) * 32767)), kBytesPerValue);
    return file;
}

std::string AudioClip::EncodeMp3() const {
    struct File {
        std::string bytes;
        sf_count_t at = 0;
    } mp3;
    static constexpr auto self = [](void* user) -> File& { return *static_cast<File*>(user); };
    SF_VIRTUAL_IO io{
        [](void* user) { return sf_count_t(self(user).bytes.size()); },
        [](sf_count_t offset, int from, void* user) {
            auto& file = self(user);
            sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? file.at : sf_count_t(file.bytes.size());
            file.at = start + offset;
            return file.at;
        },
        [](void*, sf_count_t, void*) { return sf_count_t(0); },
        [](const void* data, sf_count_t count, void* user) {
            auto& file = self(user);
            // Grows the file only when writing passes its end. The library may seek back to
            // complete a header, and that must overwrite bytes without cutting off what follows.
            file.bytes.resize(std::max(file.bytes.size(), size_t(file.at + count)));
            std::memcpy(file.bytes.data() + file.at, data, size_t(count));
            file.at += count;
            return count;
        },
        [](void* user) { return self(user).at; }};
    SF_INFO info{.samplerate = Frequency(), .channels = Channels(), .format = SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III};
    auto* out = sf_open_virtual(&io, SFM_WRITE, &info, &mp3);
    // Unlike Decode, this reports failure by exception, for instance for a clip without sound,
    // whose rate and channels are 0.
    if (!out) throw std::runtime_error(std::string("can't write MP3: ") + sf_strerror(nullptr));
    auto samples = GetData();
    // This call counts single values, not samples per channel, so the size of the vector fits as
    // it is.
    sf_write_float(out, samples.data(), sf_count_t(samples.size()));
    // Closing makes the encoder write what it still holds through the callbacks, so the bytes may
    // be taken only afterwards.
    sf_close(out);
    return std::move(mp3.bytes);
}

}  // namespace engine
