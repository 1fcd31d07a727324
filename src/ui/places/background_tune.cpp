/*
 * Fades music by a level that climbs while the tune may be heard and sinks otherwise. The tunes
 * share a list, whose last entry has the say, and a note of the clip and time last played, from
 * which `Begin` continues the same clip. At level 0 the source stops and waits for its next turn.
 */
#include "ui/places/background_tune.h"

#include "base/application_util.h"
#include "engine/audio/microphone.h"
#include "engine/input/input.h"

SC_CLASS(BackgroundTune, Component)

namespace {

constexpr float kFadeSeconds = 0.5f;
constexpr double kSecondsWithoutTouch = 120;

std::vector<Ref<BackgroundTune>> tunes;  // of the open screens, the latest last

struct {
    Shared<AudioClip> clip;
    float time = 0;
} heardLast;

}  // namespace

void BackgroundTune::OnWake() {
    source = Need<AudioSource>();
    source->loop = true;
    fullVolume = source->volume;
}

void BackgroundTune::OnEnable() {
    waits = true;
    level = 0;
    lastTouch = Time::SinceStart();
    tunes.push_back(this);
}

void BackgroundTune::OnDisable() {
    std::erase_if(tunes, [this](auto& tune) { return !tune || tune.Get() == this; });
}

bool BackgroundTune::MayBeHeard() const {
    return tunes.back().Get() == this && Time::SinceStart() - lastTouch < kSecondsWithoutTouch && !Microphone::IsRecording() &&
           ApplicationUtil::EnablePlayBgAudio();
}

void BackgroundTune::OnFrame() {
    if (Input::PointerIsHeld() || Input::PointerWentDown()) lastTouch = Time::SinceStart();
    bool isHeard = MayBeHeard();
    if (isHeard && waits) Begin();
    if (source->IsPlaying()) heardLast = {source->clip, source->GetTime()};
    // A frame of 0.05 seconds changes the level by 0.1. A fade that is reversed halfway goes on
    // from the level it has reached.
    level = Clamp01(level + (isHeard ? 1 : -1) * Time::RealDelta() / kFadeSeconds);
    source->volume = fullVolume * level;
    // If other code has stopped the source, `waits` stays false, and so `Begin` isn't called
    // again.
    if (level > 0 || !source->IsPlaying()) return;
    source->Stop();
    waits = true;
}

void BackgroundTune::Begin() {
    waits = false;
    source->Play();
    if (source->clip == heardLast.clip) source->SetTime(heardLast.time);
}
