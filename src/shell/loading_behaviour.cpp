/*
 * Shows a waiting panel with a title, turns its wheel each frame, and keeps one callback that runs
 * only if the user stops waiting.
 */
#include "shell/loading_behaviour.h"

#include "ui/fitting/canvas_fixed.h"

SC_CLASS(LoadingBehaviour, Component, textTitle, goLoading, fitsTablets, isShowLoading, ShowLoading, HideLoading,
         OnClickCancel, IsShowLoading)
SC_DEFAULTS(LoadingBehaviour, ShowLoading, Action())
SC_ALIAS("LoadingBehaviourSpell", LoadingBehaviour)

constexpr float kDegreesPerSecond = -200;

void LoadingBehaviour::OnWake() {
    if (fitsTablets) ShrinkOnTablet(object, 0.68f);
}

void LoadingBehaviour::OnFrame() {
    // Scaled by the frame time, so a frame of 0.02 seconds turns the wheel by -4 degrees.
    if (goLoading) goLoading->SetLocalAngles(goLoading->LocalAngles() + Vec3{0, 0, kDegreesPerSecond * Time::Delta()});
}

void LoadingBehaviour::ShowLoading(const std::string& title, Action whenGivenUp) {
    if (!isShowLoading || whenGivenUp) givenUp = std::move(whenGivenUp);  // otherwise only the title changes
    if (textTitle) textTitle->text = title;
    object->SetActive(true);
    isShowLoading = true;
}

void LoadingBehaviour::OnClickCancel() {
    // Taken out first, since HideLoading clears givenUp. It runs last, so the action may show the
    // panel again.
    Action action = std::exchange(givenUp, {});
    HideLoading();
    if (action) action();
}

void LoadingBehaviour::HideLoading() {
    givenUp = {};
    object->SetActive(false);
    isShowLoading = false;
}
