/*
 * Fills a clip with sound while the program goes on. `Start` ends what ran before, takes the sound
 * given for tests or else opens a device, and hands out the clip while it is still silent. From
 * then on, a hook in the input phase moves what has come since the last step into it, until it is
 * full or `Stop` is called. All share one recording, whose `position` is both the count of samples
 * so far and the place for the next ones.
 */
#include "engine/audio/microphone.h"

#include <SDL.h>

#include <cmath>

#include "engine/audio/mixer.h"
#include "engine/core/registry.h"
#include "engine/core/world.h"

SC_STATIC(engine::Microphone, IsPresent, Start, Stop, IsRecording, Position)
SC_DEFAULTS(engine::Microphone, Start, 44100)

namespace engine {
namespace {

// Without a clip, no recording runs: `Record` returns at once. So assigning `{}` is all that
// `Stop` needs once the device is being closed.
struct Recording {
    Shared<AudioClip> clip;
    SDL_AudioDeviceID device = 0;  // 0: the sound comes from `Hear`
    int position = 0;
    double started = 0;
};
Recording& Current() {
    static auto* recording = new Recording;
    return *recording;
}
Shared<AudioClip>& GivenSound() {
    static auto* sound = new Shared<AudioClip>;
    return *sound;
}

std::vector<float> FromDevice(SDL_AudioDeviceID device) {
    std::vector<float> samples(SDL_GetQueuedAudioSize(device) / sizeof(float));
    samples.resize(SDL_DequeueAudio(device, samples.data(), Uint32(samples.size() * sizeof(float))) / sizeof(float));
    return samples;
}

// The stretch of the given sound since the last step, one channel at the recording's frequency.
std::vector<float> FromGivenSound(const Recording& recording) {
    int frequency = recording.clip->Frequency();
    // Counted from the start and not step by step, so that rounding doesn't add up: at 44100 Hz,
    // half a second in, this is 22050, and from position 21315 the step brings 735 samples.
    int until = int(std::lround((Time::SinceStart() - recording.started) * frequency));
    std::vector<float> samples(size_t(std::max(until - recording.position, 0)));
    if (!GivenSound()) return samples;
    double step = double(GivenSound()->Frequency()) / frequency;
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = GivenSound()->GetData(int((recording.position + double(i)) * step), 1)[0];
    return samples;
}

void Record() {
    auto& recording = Current();
    if (!recording.clip) return;
    auto samples = recording.device ? FromDevice(recording.device) : FromGivenSound(recording);
    recording.clip->SetData(samples, recording.position);
    recording.position += int(samples.size());
    if (recording.position >= recording.clip->Samples()) Microphone::Stop();
}
StepHook record(Phase::Input, &Record);

// 0 if it can't be opened, or doesn't answer in time.
SDL_AudioDeviceID OpenDevice(int frequency) {
    // Both sides exchange, and whoever comes second sees what the other left. If device 2 answers
    // after three seconds, the caller has already gone on with 0 and left this mark, so the thread
    // finds it and closes the device, which nobody else knows of.
    constexpr SDL_AudioDeviceID kTooLate = -1;
    auto opened = std::make_shared<std::atomic<SDL_AudioDeviceID>>(0);
    SoundDevices::Await([=] {
        SDL_AudioSpec want{}, have{};
        want.freq = frequency;
        want.format = AUDIO_F32SYS;
        want.channels = 1;
        want.samples = 1024;
        auto device = SDL_OpenAudioDevice(nullptr, 1, &want, &have, 0);
        if (opened->exchange(device) == kTooLate) SDL_CloseAudioDevice(device);
    });
    return opened->exchange(kTooLate);
}

}  // namespace

// Before a device has answered, SDL 2.26 would wait for it even here.
bool Microphone::IsPresent() {
    return GivenSound() || (Speakers::AreOpen() && !SoundDevices::AreAwaited() && SDL_GetNumAudioDevices(1) > 0);
}

Shared<AudioClip> Microphone::Start(int seconds, int frequency) {
    // Comes before the checks, so a call that returns null has ended the old recording, too.
    Stop();
    if (!IsPresent() || seconds <= 0 || frequency <= 0) return nullptr;
    auto& recording = Current();
    if (!GivenSound()) {
        recording.device = OpenDevice(frequency);
        if (!recording.device) return nullptr;
        SDL_PauseAudioDevice(recording.device, 0);
    }
    recording.clip = Make<AudioClip>(seconds * frequency, 1, frequency);
    recording.clip->name = "Microphone";
    recording.started = Time::SinceStart();
    return recording.clip;
}

void Microphone::Stop() {
    if (auto device = Current().device) SoundDevices::Await([=] { SDL_CloseAudioDevice(device); });
    Current() = {};
}
bool Microphone::IsRecording() { return Current().clip; }
int Microphone::Position() { return Current().position; }
void Microphone::Hear(Shared<AudioClip> sound) { GivenSound() = std::move(sound); }

}  // namespace engine
