/*
 * Starts and stops clips, keeps their playing time and tells the mixer's voices how to sound. Play
 * puts the source on a shared list and gives a new voice to the mixer. In the input phase of the
 * loop, StepAll drops sources that no longer play, adjusts the music volume and steps the others,
 * which pass their settings on to their voices. Stop leaves the list alone; the next step clears
 * it.
 */
#include "engine/audio/audio_source.h"

#include <cmath>

#include "engine/audio/mixer.h"
#include "engine/core/calm.h"
#include "engine/core/registry.h"
#include "engine/core/world.h"

SC_CLASS(engine::AudioSource, engine::Component, clip, volume, pitch, loop, mute, playOnWake, (Play), (Play, engine::Shared<engine::AudioClip>),
         Stop, IsPlaying, GetTime, SetTime)

namespace engine {
namespace {

std::vector<Ref<AudioSource>>& PlayingSources() {
    static auto* sources = new std::vector<Ref<AudioSource>>;
    return *sources;
}

float musicVolume = 1;  // less while somebody speaks

void AdjustMusicVolume(bool isSpoken) {
    constexpr float kUnderVoice = 1 / 3.f, kSeconds = 0.3f;  // how long the change takes
    // The whole way from 1 to 1/3 takes 0.3 seconds, so a frame of 0.03 seconds moves the volume
    // by at most 0.067.
    float most = (1 - kUnderVoice) * Time::RealDelta() / kSeconds;
    musicVolume += std::clamp((isSpoken ? kUnderVoice : 1) - musicVolume, -most, most);
}

}  // namespace

void AudioSource::StepAll() {
    auto& sources = PlayingSources();
    std::erase_if(sources, [](auto& source) { return !source || !source->IsPlaying(); });
    bool isSpoken = std::ranges::any_of(sources, [](auto& source) { return source->Speaks(); });
    // Comes before the sources step, because they read the new music volume when they tell their
    // voices.
    AdjustMusicVolume(isSpoken);
    if (isSpoken) Calm::Listen();
    // Steps through a copy, so that a change to the list meanwhile can't upset the loop.
    for (auto& source : std::vector(sources)) source->Step();
}
static StepHook countTime(Phase::Input, &AudioSource::StepAll);

void AudioSource::OnEnable() {
    if (playOnWake) Play();
}

void AudioSource::Play(Shared<AudioClip> c) {
    clip = std::move(c);
    Play();
}

void AudioSource::Play() {
    // Also silences a source that can't play the new clip. It sets the time to 0, so a SetTime
    // made before Play is lost, and it keeps this source from counting as a speaker in the loop
    // below.
    Stop();
    if (!IsActiveAndEnabled() || LengthOf(clip) <= 0) return;
    if (clip->isSpoken && pitch > 0)  // a clip that starts frozen (in a paused scene) interrupts nobody
        for (auto& other : PlayingSources())
            if (other && other->Speaks()) other->End();
    playing = clip;
    voice = std::make_shared<ClipVoice>(playing->Sound(), time);
    TellVoice();
    Mixer::Add(voice);
    std::erase(PlayingSources(), this);  // it may still be listed: listed twice, its time would run twice as fast
    PlayingSources().push_back(this);
}

void AudioSource::Stop() {
    if (voice) voice->stopped = true;
    voice = nullptr;
    playing = nullptr;
    time = 0;
}

void AudioSource::SetTime(float seconds) {
    time = std::clamp(seconds, 0.f, LengthOf(playing ? playing : clip));
    if (voice) voice->jumpTo = time;
}

bool AudioSource::Speaks() const { return playing && playing->isSpoken && !mute && volume > 0 && pitch > 0; }

void AudioSource::TellVoice() {
    // Only a looping clip that isn't speech gives way to a voice: a volume of 0.6 sinks to 0.2.
    bool isMusic = loop && !playing->isSpoken;
    float own = isMusic ? volume * musicVolume : volume;
    voice->volume = mute ? 0 : own;
    voice->pitch = pitch;
    voice->loop = loop;
}

void AudioSource::Step() {
    double length = LengthOf(playing);
    time += double(Time::RealDelta()) * pitch;
    if (length > 0 && (time < length || loop)) {
        // Wraps a loop: 3.1 seconds into a clip of 3 becomes 0.1. The remainder is kept, so the
        // count doesn't drift from the sound.
        time = std::fmod(time, length);
        TellVoice();
        return;
    }
    // A length of 0 means that the clip was unloaded while playing. Then the voice is kept here,
    // so that End does stop it.
    if (length > 0) voice = nullptr;  // without stopping it: its last milliseconds still play
    End();
}

void AudioSource::End() {
    Stop();
    if (endsWithSound) Destroy(object);
}

SceneObject* PlayOnce(Shared<AudioClip> clip, float volume, std::string name) {
    auto* object = NewObject(std::move(name));
    auto* source = object->Add<AudioSource>();
    source->volume = volume;
    source->endsWithSound = true;
    source->Play(std::move(clip));
    // Play refuses a missing or empty clip. The source would then never reach End, and its object
    // would stay in the scene.
    if (!source->IsPlaying()) Destroy(object);
    return object;
}

}  // namespace engine
