/*
 * Adds up the playing voices into stereo sound for whoever pulls it: the device's callback on a
 * thread of SDL, or `PullSound` in each step while no device takes any. Both go through
 * `Mixer::Mix`, which also drops the voices that have ended, so one lock guards their list. The
 * speakers are opened on a helper thread with a limited wait, so the device's id is atomic and may
 * turn up only after `Open` has returned. After a loss, `ReconnectIfLost` opens them again.
 */
#include "engine/audio/mixer.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <future>
#include <mutex>
#include <thread>

#include "engine/base/log.h"
#include "engine/core/world.h"

namespace engine {
namespace {

std::mutex& Lock() {
    static auto* mutex = new std::mutex;
    return *mutex;
}
std::vector<std::shared_ptr<Voice>>& Voices() {
    static auto* voices = new std::vector<std::shared_ptr<Voice>>;
    return *voices;
}

std::atomic<SDL_AudioDeviceID> device = 0;
std::atomic<int> awaited = 0;
bool wasLost = false, isSilent = false;
double lastLook = 0;
std::atomic<bool> hasTaken = false;  // the device has taken sound since the last step

// Without a device, or while it takes no sound, each step mixes the sound for the time that has passed. Otherwise, all that
// was said meanwhile would come at once.
void PullSound() {
    constexpr double kStalls = 1;  // seconds
    static double owed = 0, waited = 0;
    waited = hasTaken.exchange(false) ? 0 : waited + double(Time::RealDelta());
    if (device && waited < kStalls) return;
    owed += double(Time::RealDelta()) * kMixRate;
    std::array<float, 2048> part;
    // Mixes whole frames and leaves the fraction for the next step: 0.05 seconds owe 2400 frames,
    // mixed as 1024, 1024 and 352.
    for (int frames; (frames = std::min(int(owed), 1024)) > 0; owed -= frames) {
        if (!Mixer::VoiceCount() && !Speakers::recorder) {
            owed = 0;
            return;
        }
        Mixer::Mix(part.data(), frames);
        if (Speakers::recorder) Speakers::recorder(part.data(), frames);
    }
}
StepHook pull(Phase::Animate, &PullSound, 100);

}  // namespace

void Mixer::Add(std::shared_ptr<Voice> voice) {
    std::lock_guard lock(Lock());
    Voices().push_back(std::move(voice));
}

size_t Mixer::VoiceCount() {
    std::lock_guard lock(Lock());
    return Voices().size();
}

void Mixer::Mix(float* stereo, int frames) {
    std::fill_n(stereo, frames * 2, 0.f);
    std::lock_guard lock(Lock());
    // The lock is held while the voices play, and a thread can't take it twice, so an `AddTo` must
    // not call `Add` or `VoiceCount`.
    std::erase_if(Voices(), [&](auto& voice) { return !voice->AddTo(stereo, frames); });
    for (int i = 0; i < frames * 2; ++i) stereo[i] = std::clamp(stereo[i], -1.f, 1.f);
}

ClipVoice::ClipVoice(std::shared_ptr<const SoundData> s, double seconds) : sound(std::move(s)), position(seconds * sound->rate) {}

bool ClipVoice::AddTo(float* out, int frames) {
    if (double seconds = jumpTo.exchange(-1); seconds >= 0) position = seconds * sound->rate;
    float target = stopped ? 0 : volume.load();
    // The volume glides over the buffer, as a sudden change would click. The first buffer has
    // nothing to glide from and starts at the target; a stopped voice glides to 0 and then goes.
    float from = heardVolume < 0 ? target : heardVolume;
    heardVolume = target;
    double step = pitch * sound->rate / double(kMixRate);
    if (step <= 0) return !stopped;

    int channels = sound->channels, right = channels > 1 ? 1 : 0;
    // The frames that this buffer needs, and one more to interpolate towards.
    size_t first = size_t(position), needed = size_t(position - double(first) + step * frames) + 2;
    if (Speakers::recorder) sound->WaitUntilReady();  // films are recorded faster than sounds are decoded
    // Until then the voice adds nothing and keeps its position, so it comes later but skips
    // nothing. The wait is only for frames that the sound has, or its last buffer would never be
    // ready.
    if (std::min(first + needed, sound->frames) > sound->Ready()) return !stopped;  // decoding will catch up
    thread_local std::vector<float> samples;
    samples.resize(needed * size_t(channels));
    sound->Read(first, samples);
    if (loop && first + needed > sound->frames) {
        // With 100 frames left of 942 needed, the other 842 come from the beginning, so the seam
        // is interpolated like the rest.
        size_t before = sound->frames - std::min(first, sound->frames);
        sound->Read(0, std::span(samples).subspan(before * size_t(channels)));
    }
    double at = position - double(first);
    for (int i = 0; i < frames; ++i, at += step) {
        const float* a = &samples[size_t(at) * size_t(channels)];
        const float* b = a + channels;
        float part = float(at - std::floor(at)), gain = from + (target - from) * float(i) / float(frames);
        out[i * 2] += gain * (a[0] + (b[0] - a[0]) * part);
        out[i * 2 + 1] += gain * (a[right] + (b[right] - a[right]) * part);
    }
    position += step * frames;
    if (loop) position = std::fmod(position, double(sound->frames));
    return !stopped && position < double(sound->frames);
}

static void OpenSpeakers() {
    SDL_AudioSpec want{}, have{};
    want.freq = kMixRate;
    want.format = AUDIO_F32SYS;
    want.channels = 2;
    want.samples = 1024;
    want.callback = [](void*, Uint8* out, int bytes) {
        hasTaken = true;
        Mixer::Mix(reinterpret_cast<float*>(out), bytes / int(2 * sizeof(float)));
    };
    if (!SDL_InitSubSystem(SDL_INIT_AUDIO)) device = SDL_OpenAudioDevice(nullptr, 0, &want, &have, 0);
    if (device) SDL_PauseAudioDevice(device, 0);
    else Log("no sound device: " + std::string(SDL_GetError()));
}

void Speakers::Open() {
    if (!device) SoundDevices::Await(&OpenSpeakers);
}

bool Speakers::AreOpen() { return device; }

void Speakers::SetSilent(bool silent) {
    if (device && std::exchange(isSilent, silent) != silent) SDL_PauseAudioDevice(device, silent);
}

void Speakers::Lose(uint32_t lost) {
    if (lost != device) return;
    SDL_CloseAudioDevice(device.exchange(0));
    wasLost = true;
}

void Speakers::ReconnectIfLost() {
    constexpr double kSecondsBetween = 3;
    if (device || !wasLost || awaited || Time::SinceStart() < lastLook + kSecondsBetween) return;
    lastLook = Time::SinceStart();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);  // its connection to the sound server is dead, too
    Open();
}

void SoundDevices::Await(std::function<void()> work) {
    // Shared, because the thread may outlast the wait. For the same reason, `work` must own what
    // it uses.
    auto answer = std::make_shared<std::promise<void>>();
    ++awaited;
    std::thread([work = std::move(work), answer] {
        work();
        // Counts down before it answers, so a caller who got the answer no longer finds this work
        // among the awaited.
        --awaited;
        answer->set_value();
    }).detach();
    answer->get_future().wait_for(std::chrono::seconds(2));
}
bool SoundDevices::AreAwaited() { return awaited; }

}  // namespace engine
