/*
 * Records from the microphone, takes the silence out and stores the rest as a WAV file.
 * `StartRecord` returns the clip, which the caller keeps and passes to `SaveRecord`; that trims
 * it, writes it and returns the trimmed clip.
 */
#include "host/voice_recorder.h"

#include <filesystem>

#include "base/native_host.h"
#include "engine/audio/microphone.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"

Result<> EncodeWave::convert(const AudioClip& clip, std::string filename) {
    // "zh" becomes "zh.wav", while "zh.WAV" stays as it is.
    if (!ToLower(filename).ends_with(".wav")) filename += ".wav";
    if (auto made = MakeFolders(std::filesystem::path(filename).parent_path()); !made) return made;
    return WriteFile(filename, clip.EncodeWav(), 0600);
}

Shared<AudioClip> EncodeWave::TrimSilence(const AudioClip& clip, float min) {
    return TrimSilence(clip.GetData(), min, clip.Channels(), clip.Frequency());
}
Shared<AudioClip> EncodeWave::TrimSilence(std::vector<float> samples, float min, int channels, int hz) {
    std::erase_if(samples, [=](float sample) { return std::abs(sample) <= min; });
    // Cuts to whole frames: 7 samples in 2 channels become 6.
    samples.resize(samples.size() / size_t(channels) * size_t(channels));
    return samples.empty() ? nullptr : Make<AudioClip>(samples, channels, hz);
}

std::string RecordMic::Folder() { return Folders::Persistent() + "/PinYin/ReadRecord/"; }

bool RecordMic::CanRecord() {
    // An answer that isn't a bool counts as no.
    auto allowed = CallHost("IsAudioPermissions");
    return Microphone::IsPresent() && allowed.As<bool>() && *allowed.As<bool>();
}
Shared<AudioClip> RecordMic::StartRecord(int seconds) { return Microphone::Start(seconds, samplingRate); }
void RecordMic::StopRecord() { Microphone::Stop(); }

// In the background: fifteen seconds of sound take a tenth of a second, too long for a frame.
Async<Result<Shared<AudioClip>>> RecordMic::SaveRecord(Shared<AudioClip> clip, std::string name, std::string folder) {
    // Recording must have ended before the background task reads the clip.
    StopRecord();
    return InBackground([=]() -> Result<Shared<AudioClip>> {
        auto heard = EncodeWave::TrimSilence(*clip, 0);
        // Null here is a success without sound: nothing is written, and an older file of that name
        // stays.
        if (!heard) return heard;
        auto written = EncodeWave::convert(*heard, folder + name);
        if (written) return heard;
        LogError(written.Error().details);
        return written.Error();
    });
}
