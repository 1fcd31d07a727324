/*
 * Turns pointer events into taps and keeps toggles of a group exclusive. A press shrinks the
 * object until `Release` restores it, and a click reaches the subclass through `OnTap`. A toggle
 * finds its rivals through `ToggleGroup::Members`, which searches anew on each call, so no list
 * has to be kept up to date.
 */
#include "engine/ui/button.h"

#include "engine/core/world.h"
#include "engine/input/pointer_event.h"

SC_CLASS(engine::Pressable, engine::Widget, pressedScale, isSilent, hearsDoubleTapOnce)
SC_CLASS(engine::Button, engine::Pressable, onClick, Click)
SC_CLASS(engine::Toggle, engine::Pressable, mark, offMark, group, onChange, IsOn, SetOn, SetOnQuietly, isOn)
SC_CLASS(engine::ToggleGroup, engine::Component, allowsNone, Members, Chosen)

namespace engine {

void Pressable::OnPointerDown(const PointerEvent&) {
    // A set `ownScale` means that it is already pressed; a second press would otherwise take the
    // shrunken scale for the real one.
    if (!CanBeUsed() || ownScale || pressedScale == 1) return;
    ownScale = object->LocalScale();
    shrunkScale = Vec3(ownScale->x * pressedScale, ownScale->y * pressedScale, ownScale->z);
    object->SetLocalScale(*shrunkScale);
}

// If something else has scaled it meanwhile, such as a tween, that scale stays.
void Pressable::Release() {
    if (ownScale && object->LocalScale() == *shrunkScale) object->SetLocalScale(*ownScale);
    ownScale.reset();
}

Vec2 Pressable::AsIfReleased(Vec2 world) const {
    if (!ownScale || object->LocalScale() != *shrunkScale) return world;
    // Moves the point towards the object's position by the same ratio. At 0.94 an edge 50 away
    // shrinks to 47, and a point 49 away counts as 46.06, which is still inside.
    return Lerp(Vec2(object->Position()), world, pressedScale);
}

void Pressable::OnPointerClick(const PointerEvent&) {
    if (!CanBeUsed()) return;
    if (playTapSound && !isSilent) playTapSound(*this);
    OnTap();
}

void Toggle::SetOnQuietly(bool on) {
    isOn = on;
    if (!object->IsAwake()) return;
    ShowMark();
    if (!isOn || !group) return;
    for (auto* other : group->Members())
        if (other != this && other->isOn) other->SetOnQuietly(false);
}

void Toggle::SetOn(bool on) {
    if (!object->IsAwake() || on == isOn) return SetOnQuietly(on);
    isOn = on;
    ShowMark();
    if (isOn && group)
        for (auto* other : group->Members())
            if (other != this) other->SetOn(false);
    onChange(isOn);
}

void Toggle::OnTap() {
    bool isLast = isOn && group && !group->allowsNone;
    if (!isLast) SetOn(!isOn);
}

void Toggle::ShowMark() {
    if (mark) mark->SetActive(isOn);
    if (offMark) offMark->SetActive(!isOn);
}

std::vector<Toggle*> ToggleGroup::Members() const {
    auto members = FindAll<Toggle>(true);
    std::erase_if(members, [this](auto* toggle) { return toggle->group != this; });
    return members;
}
Toggle* ToggleGroup::Chosen() const {
    for (auto* toggle : Members())
        if (toggle->IsOn()) return toggle;
    return nullptr;
}

}  // namespace engine
