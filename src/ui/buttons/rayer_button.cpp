/*
 * Checks the pointer in every frame for two kinds of buttons. RayerButton asks which object is
 * under the pointer and then waits for `delay_Invoke`; SpriteEventListener compares the pointer
 * with a stored rectangle, which must be reset when the object moves.
 */
#include "ui/buttons/rayer_button.h"

#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/input/input.h"
#include "ui/tools/touch_util.h"

void RayerButton::OnStart() {
    if (!obj) obj = object;
    obj->SetLayer(obj_layer);
}

void RayerButton::OnFrame() {
    bool isPressed = Interactable && !touch_delay && obj && Input::PointerWentDown();
    if (isPressed && TouchUtil::ObjectUnderPointer(RayCastCheckLayer) == obj) {
        time = 0;
        touch_delay = true;
        Event();
    }
    // Presses are tested before the wait is updated. With a delay of 0.05 and frames of 0.02
    // seconds, the fourth frame ends the wait and the fifth can react; a delay of 0 ends in the
    // same frame.
    if (!touch_delay) return;
    if (time < delay_Invoke) time += Time::Delta();
    else touch_delay = false;
}

Rect SpriteEventListener::GetRect() const {
    auto* picture = object->Get<SpriteView>();
    return picture ? picture->WorldBounds() : Rect();
}

void SpriteEventListener::OnFrame() {
    Vec2 p = TouchUtil::GetCurrentPlatformClickPosition(Camera::Main()), middle = m_rect.Center();
    // The left and bottom edges count as inside, the right and top ones don't, so an empty
    // rectangle contains nothing.
    m_IsContainsRect = p.x >= m_rect.x && p.x < m_rect.Right() && p.y >= m_rect.y && p.y < m_rect.Top();
    m_RightOrLeft = m_UpOrDown = TouchPointType::None;
    if (!m_IsContainsRect) return;
    m_RightOrLeft = p.x >= middle.x ? TouchPointType::Right : TouchPointType::Left;
    m_UpOrDown = p.y >= middle.y ? TouchPointType::Up : TouchPointType::Down;
    if (ButtonClickEnabled && Input::PointerWentDown() && !TouchUtil::IsCovered(*object)) onClick(object);
}

SC_CLASS(RayerButton, Component, obj, Interactable, Event, obj_layer, RayCastCheckLayer, delay_Invoke,
         addOnClickEventListener, ChangeDelayTime, SetSceneObjectActiveTrue, SetSceneObjectActiveFalse)
SC_ALIAS("ButtonCore", RayerButton)
SC_ALIAS("RayerCastButton.RayerButton", RayerButton)
SC_CLASS(SpriteEventListener, Component, ButtonClickEnabled, onClick, ResetRect, GetRect, IsContainsRect, RightOrLeft,
         UpOrDown)
