/*
 * Takes a part from its opening to its final panel. `Init` connects the panel and starts `Run`,
 * which loads behind the curtain and then hands over to `Play`; that performs the part and calls
 * `Complete`. The navigator's callbacks must be set before `Init`, which calls `SetLevel` itself.
 */
#include "courses/knowledge/parts/performance.h"

#include "courses/knowledge/parts/played.h"
#include "shell/services.h"

SC_CLASS(IPerformance, Component, transition, stage, helper, files, title, next, completePanel, Init, Close)

void IPerformance::Init() {
    completePanel->replayCallback = WhileHere([this] {
        if (StudyTime::Of(currentAppType).IsTimeUp()) return backtoMenu(*this);
        // A replay goes straight to `Play`, without the curtain or another `Load`.
        Start(Play(true));
    });
    completePanel->nextCallback = WhileHere([this] { ToNext(); });
    stage->SetActive(false);
    object->SetActive(true);
    SetLevel(*this);
    Start(Run());
}

void IPerformance::OnStart() {
    if (helper) helper->onComplete.Add(this, [this](auto&) { helper->Play("idle"); });
}
void IPerformance::PlayHelper(const std::string& animation) { helper->Play(animation, 1); }

void IPerformance::Close() { object->SetActive(false); }

void IPerformance::OnDisable() {
    StopAllTasks();
    // If the part is left early, `Run` is stopped before it can hide the curtain itself.
    if (transition) transition->object->SetActive(false);
}

void IPerformance::ToNext() {
    if (!next) return backtoMenu(*this);
    Close();
    next->Init();
}

Task<> IPerformance::Run() {
    transition->object->SetActive(true);
    PlayAudio2("audio_title", title);
    co_await Played(transition, "1");
    co_await Played(transition, "2");
    if (!co_await Load()) co_return;
    co_await Seconds(1);
    // The stage appears before the curtain's last animation, so that it is already there when the
    // curtain opens.
    stage->SetActive(true);
    co_await Played(transition, "3");
    transition->object->SetActive(false);
    co_await Play(false);
}

Task<> IPerformance::Play(bool again) {
    co_await Perform(again);
    co_await Seconds(1);
    Complete();
}

void IPerformance::PlayAudio2(const std::string& name, const Shared<AudioClip>& clip) {
    // A missing clip is skipped. `Silence` searches only below `object`, so it finds a sound only
    // because of this parent.
    if (auto* sound = clip ? PlayOnce(clip, 1, name) : nullptr) sound->SetParent(object);
}
void IPerformance::Silence(const std::string& name) {
    while (auto* sound = object->Find(name)) Destroy(sound);
}
