/*
 * Makes world objects with colliders clickable and shows their state by colour or size. The
 * pointer handlers react while the button is interactable and OnStart has found a fitting
 * collider. OnFrame ends the wait after a click and compares the public switches with the values
 * in effect, so code can simply set the fields. TriggerButton is a handle that finds or adds the
 * component and passes calls on to it.
 */
#include "ui/buttons/trigger_button.h"

#include "engine/gfx/drawable.h"
#include "engine/physics/collider.h"
#include "engine/ui/canvas.h"

namespace {
constexpr float kShrink = 0.02f;
}

void TriggerButtonComponent::OnStart() {
    auto wanted = RayCasterType == ColliderType::_Collider ? Dimension::Solid : Dimension::Flat;
    hasCollider = std::ranges::any_of(object->GetAll<Collider>(), [=](auto* c) { return c->dimension == wanted; });
    if (!hasCollider)
        Log(object->Path() + " has no " + (wanted == Dimension::Solid ? "3D" : "2D") + " collider: nobody can tap it");
    origin_scale = object->LocalScale();
    // `isChange` starts as false, so OnFrame sees no change for a button that starts switched off,
    // and its colour must be set here.
    if (!Interactable) Show(disableColor);
    if (IgnoreUI) SetCollidersFirst(true);
    isChangeIgnoreUI = IgnoreUI;
}

void TriggerButtonComponent::OnFrame() {
    if (isDelay) {
        if (current_time < touch_interal) {
            current_time += Time::Delta();
        } else {
            current_time = 0;
            isDelay = false;
        }
    }
    // A button that is switched off also stops holding back the canvases, provided IgnoreUI is
    // set.
    if (Interactable != isChange) {
        Show(Interactable ? normalColor : disableColor);
        isChange = Interactable;
        FixGraphic(Interactable);
    }
    if (IgnoreUI != isChangeIgnoreUI) {
        FixGraphic(IgnoreUI);
        isChangeIgnoreUI = IgnoreUI;
    }
}

void TriggerButtonComponent::Show(Color color) {
    for (auto* drawn : object->GetAllBelow<Drawable>()) drawn->SetMaterialColor(color);
}

void TriggerButtonComponent::FixGraphic(bool value) {
    if (IgnoreUI) SetCollidersFirst(value);
}
void TriggerButtonComponent::SetCollidersFirst(bool value) {
    for (auto& canvas : blockGraphic)
        if (canvas) canvas->collidersFirst = value;
}

void TriggerButtonComponent::OnPointerEnter(const PointerEvent&) {
    if (Reacts()) Show(enterColor);
}
void TriggerButtonComponent::OnPointerExit(const PointerEvent&) {
    if (Reacts()) Show(normalColor);
}
void TriggerButtonComponent::OnPointerDown(const PointerEvent&) {
    if (!Reacts()) return;
    // Shrinks from the scale found at the start, for example from 1 to 0.98. `scaleAnim` takes
    // precedence over `feedback`.
    if (scaleAnim) object->SetLocalScale(origin_scale - Vec3(kShrink, kShrink));
    else if (feedback) Show(pressdownColor);
}
void TriggerButtonComponent::OnPointerUp(const PointerEvent&) {
    if (scaleAnim && hasCollider) object->SetLocalScale(origin_scale);  // even if it was switched off meanwhile
    else if (Reacts() && feedback) Show(enterColor);
}
void TriggerButtonComponent::OnPointerClick(const PointerEvent&) {
    if (!Reacts() || isDelay) return;
    // Starts the wait before the listeners run; OnFrame ends it once `touch_interal` has passed.
    isDelay = true;
    ClickEvent();
}

// ---------- For code

TriggerButton::TriggerButton(const std::string& name, ColliderType type) : TriggerButton(Find(name), type) {}

TriggerButton::TriggerButton(SceneObject* object, ColliderType type) {
    if (!object) {
        Log("TriggerButton: the object does not exist");
        return;
    }
    name = object->name;
    component = object->Get<TriggerButtonComponent>();
    // A component that is already there keeps its own RayCasterType, and `type` is ignored.
    if (component) return;
    component = object->Add<TriggerButtonComponent>();
    component->RayCasterType = type;
}

void TriggerButton::AddClickListener(Action action) {
    if (component) component->ClickEvent.Add(std::move(action));
}
void TriggerButton::AddStaticClickListener(Action action) {
    // Must come first, or the new listener would be removed as well.
    RemoveAllClickListener();
    AddClickListener(std::move(action));
}
void TriggerButton::RemoveAllClickListener() {
    if (component) component->ClickEvent.RemoveAll();
}
void TriggerButton::SetIgnoreUI(bool value) {
    if (!component) return;
    component->IgnoreUI = value;
    FixGraphic(value);
}
// Goes past the component's own FixGraphic, which does nothing while IgnoreUI is false, so that
// SetIgnoreUI(false) still reaches the canvases.
void TriggerButton::FixGraphic(bool value) {
    if (component) component->SetCollidersFirst(value);
}

SC_CLASS(TriggerButtonComponent, Component, ClickEvent, normalColor, enterColor, pressdownColor, disableColor,
         RayCasterType, scaleAnim, feedback, Interactable, IgnoreUI, touch_interal, blockGraphic, FixGraphic)
