#include "account/screens/sliding_dialog.h"

#include "engine/motion/tween.h"

SC_CLASS(SlidingDialog, Component, actionConfirm, actionCancel, protocol1, panelMask, Show)

namespace {

constexpr float kPause = 0.1f, kSlide = 0.3f, kFade = 0.2f;  // seconds
constexpr float kAbove = 720, kHome = 20, kDimmed = 0.5f;

}  // namespace

void SlidingDialog::OnWake() {
    panelMask = object->Need("PanelMask");
    protocol1 = object->Need("Protocol1");
    protocol1->SetLocalPosition({0, kAbove, 0});
    panelMask->SetActive(false);  // taps reach the screen until the dialog is shown
}

void SlidingDialog::Show() {
    if (!coming.IsRunning() && !leaving.IsRunning()) coming = Start(ComeIn());
}

void SlidingDialog::Leave(Action then) {
    if (leaving.IsRunning()) return;
    coming.Stop();
    leaving = Start(GoOut(std::move(then)));
}

Task<> SlidingDialog::ComeIn() {
    co_await Seconds(kPause);
    panelMask->SetActive(true);
    Tween::FadeTo(panelMask, 0, 0);
    Tween::MoveLocalTo(protocol1, {0, kHome, 0}, kSlide).Ease(Ease::Linear);
    co_await Seconds(kPause);
    Tween::FadeTo(panelMask, kDimmed, kFade).Ease(Ease::Linear);
}

Task<> SlidingDialog::GoOut(Action then) {
    co_await Seconds(kPause);
    Tween::FadeTo(panelMask, 0, kFade).Ease(Ease::Linear);
    co_await Seconds(kPause);
    Tween::MoveLocalTo(protocol1, {0, -object->Size().y, 0}, kSlide).Ease(Ease::Linear);
    co_await Seconds(kSlide);
    if (then) then();
    Destroy(object);
}
