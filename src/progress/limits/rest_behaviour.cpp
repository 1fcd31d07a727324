/*
 * Plays a spoken tip one second after the rest screen starts, and lets a parent end the rest
 * through the gate of the current course's host.
 */
#include "progress/limits/rest_behaviour.h"

#include "progress/limits/study_limiter.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"

SC_CLASS(RestBehaviour, Component, OnClickCancel, audioDub)
SC_ALIAS("RestPinYinBehaviour", RestBehaviour)

namespace {

CourseHost* Host() {
    if (currentAppType == AppType::Spell) return GameManagerSpell::Instance();
    return GameManager::Instance();
}

}  // namespace

void RestBehaviour::OnStart() {
    After(1, [this] { AudioHelper::PlayAudio(audioDub, "Rest/rest_tips"); });
}

void RestBehaviour::OnClickCancel() {
    audioDub->Stop();
    // The course is captured at the click, so the gate's callback resets that course's limiter
    // even if currentAppType changes meanwhile. Without a host only the voice stops.
    if (auto* host = Host()) host->ShowParentalgate([type = currentAppType] { StudyLimiter::Of(type).ResetPlayTime(); });
}

// Closes the gate if the rest ends by itself while a parent is still there.
void RestBehaviour::OnDestroy() {
    auto* panel = Find("ParentalgateUI");
    auto* gate = panel ? panel->Get<ParentalGate>() : nullptr;
    if (gate && gate->IsShowParentalgate()) gate->OnBtnClose();
}
