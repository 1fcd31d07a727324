/*
 * Times two kinds of tap control frame by frame. A tap locks an `MButton`, and `OnFrame` adds up
 * the time until `Unlock` opens it again. A tap on a `SwitchButton` changes its state at once,
 * while the knob slides over in `OnFrame` and the label follows when it arrives. `SetIsOn` sets
 * the same state without starting a slide or calling `ValueChange`.
 */
#include "ui/buttons/widgets.h"

#include "ui/boxes/message_box.h"
#include "ui/views/caption.h"

void MButton::OnWake() { onClick.Add(this, &MButton::OnClick); }

void MButton::OnClick() {
    isClick = true;
    interactable = false;
}

void MButton::OnFrame() {
    if (!isClick) return;
    gapTime += Time::Delta();
    if (gapTime > dealTime) Unlock();
}

void MButton::Unlock() {
    // Without a lock from a tap this does nothing, so a button that other code has disabled stays
    // disabled.
    if (!std::exchange(isClick, false)) return;
    gapTime = 0;
    interactable = true;
}

// ---------- SwitchButton

namespace {
constexpr float kKnobWay = 32;  // to each side of the middle; on is left
}

void SwitchButton::OnWake() {
    SetIsOn(isOn);
    // `SetIsOn` returns before the label when the knob is already in place, so the first label
    // needs its own call.
    SetText();
}

float SwitchButton::Goal() const { return isOn ? -kKnobWay : kKnobWay; }

void SwitchButton::OnClickButton() {
    if (isOn || AlertMsg.empty()) return clickButton();
    auto* box = MessageBoxBehaviour::Of(BoxStyle::Spell);
    if (!box) return LogWarning(object->Path() + " stays off: there is no box to ask in");
    box->ShowConfirmBox(AlertMsg, WhileHere([this] { clickButton(); }), {}, TextAlign::MiddleCenter, AlertLeftButtonText, AlertRightButtonText,
                        AlertTitle);
}

void SwitchButton::clickButton() {
    runAnima = true;
    Turn(!isOn);
    if (ValueChange) ValueChange(isOn);
}

void SwitchButton::Turn(bool on) {
    isOn = on;
    if (onMark) onMark->SetActive(on);
}

void SwitchButton::SetIsOn(bool value) {
    Turn(value);
    // A running slide needs no jump: `OnFrame` reads `isOn` in each frame and heads for the new
    // side.
    if (runAnima || !imageSelect) return;
    Vec3 place = imageSelect->LocalPosition();
    if (place.x == Goal()) return;
    imageSelect->SetLocalPosition({Goal(), place.y, place.z});
    SetText();
}

void SwitchButton::OnFrame() {
    if (!runAnima || !imageSelect) return;
    float direction = isOn ? -1 : 1;
    Vec3 place = imageSelect->LocalPosition();
    place.x += direction * speed * Time::Delta();
    // The sign lets one test serve both sides: on the way to on, x = -33 gives 33 >= 32, and the
    // knob is put back to -32.
    bool isThere = place.x * direction >= kKnobWay;
    if (isThere) place.x = Goal();
    imageSelect->SetLocalPosition(place);
    if (!isThere) return;
    runAnima = false;
    SetText();
}

void SwitchButton::SetText() {
    auto* caption = CaptionOf(imageSelect);
    if (!caption) return;
    const std::string& chosen = isOn ? LeftText : RightText;
    caption->text = !chosen.empty() ? chosen : isOn ? "开启" : "关闭";
}

SC_CLASS(MButton, Button, dealTime, OnClick)
SC_CLASS(SwitchButton, Component, imageSelect, onMark, LeftText, RightText, AlertMsg, AlertTitle, AlertLeftButtonText,
         AlertRightButtonText, ValueChange, isOn, speed, IsOn, SetIsOn, OnClickButton, clickButton, SetText)
SC_CLASS(ButtonClickHandler, Component, DidClickEvent)
