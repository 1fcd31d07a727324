/*
 * Points an animated finger at the counter of today's characters, plays a spoken hint and destroys
 * itself when the hint is over. The preference is written at the start, so it is set even if the
 * scene closes early.
 */
#include "courses/literacy/characters/main_first_word_over.h"

#include "base/device_rules.h"
#include "base/preference_keys.h"
#include "engine/gfx/camera.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "shell/audio_helper.h"

SC_CLASS(MainFirstWordOver, Component, GuideFinger)

void MainFirstWordOver::OnStart() {
    Preferences::SetInt(UserDefaultKey::OneLevelOver, 1);
    double aspect = CutAspect(Ref(Camera::Main())->Aspect());
    // The middle size needs exactly 1.77 from CutAspect; an uncut 16:9, about 1.778, would get
    // 0.9.
    object->SetLocalScale(aspect > 1.77 ? 0.9f : aspect == 1.77 ? 0.85f : 0.75f);
    if (auto* counter = Find("CanvasPublic/btn_top/User/btnToday")) object->SetPosition(counter->Position());
    Start(PlayFingerAnimator());
}

Task<> MainFirstWordOver::PlayFingerAnimator() {
    constexpr const char* kHint = "Main/new/firstword_hint1";
    GuideFinger->Play("1", 1);
    co_await Seconds(GuideFinger->Duration("1"));
    auto* speaker = Find("Audio Source");
    AudioHelper::PlayAudio(speaker ? speaker->Get<AudioSource>() : nullptr, kHint);
    GuideFinger->Play("2", 0);
    // Loaded only to measure it: a hint of 3 seconds keeps the finger for 3.8.
    auto voice = Load<AudioClip>("Audios/" + std::string(kHint));
    co_await Seconds((LengthOf(voice.Get())) + 0.8);
    Destroy(object);
}
