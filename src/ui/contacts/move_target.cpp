/*
 * Carries out drag and drop between things and places. A `MoveTargetObject` turns trigger contacts
 * into a broadcast, and `MoveTargetTouch` listens and remembers the place its dragged thing is in.
 * `OnFrame` takes the thing through press, follow and release, after which a tween brings it to
 * the place or back home. While that tween runs, `isMoveing` shuts out input and broadcasts, until
 * `TweenOncomplete` clears the state for the next press.
 */
#include "ui/contacts/move_target.h"

#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/physics/collider.h"
#include "ui/messenger.h"
#include "ui/tools/touch_util.h"

namespace {

// Both classes fall back to the same message name, which is how they find each other without any
// setup. The other two tell `TweenOncomplete` which way has ended.
constexpr char kMessage[] = "CollisionTarget", kHome[] = "MoveOrigin", kThere[] = "MoveTarget";

Vec3 Pointer() { return TouchUtil::GetCurrentPlatformClickPosition(Camera::Main()); }

}  // namespace

void MoveTargetObject::OnStart() {
    if (messengerName.empty()) messengerName = kMessage;
}

void MoveTargetObject::Tell(const Contact& contact, bool leave) {
    SceneObject* other = contact.otherObject.Peek();
    // Compares only the beginning of the name, so "Apple" also admits "Apple2". An empty
    // `triggerName` admits every name.
    if (!contact.isTrigger || !other || !other->name.starts_with(triggerName)) return;
    Messenger::Broadcast(messengerName, leave, other, object);
}

void MoveTargetTouch::OnStart() {
    // A duration of 0 counts as not set and becomes half a second.
    for (float* seconds : {&MoveSpeed, &MoveOriginSpeed, &RotateSpeed, &ScaleSpeed})
        if (*seconds == 0) *seconds = 0.5f;
    if (MessengerName.empty()) MessengerName = kMessage;
    Messenger::AddListener(MessengerName, this, &MoveTargetTouch::CollisionTarget);
}

void MoveTargetTouch::ModifyMessengerName(const std::string& name) {
    // Has to come before the name changes, or the listener would stay registered under the old
    // one.
    Messenger::RemoveListener(MessengerName, this, &MoveTargetTouch::CollisionTarget);
    MessengerName = name;
    Messenger::AddListener(MessengerName, this, &MoveTargetTouch::CollisionTarget);
}

void MoveTargetTouch::OnFrame() {
    isMoveing = isMoveing && touchObject;  // a thing that is destroyed on its way never arrives
    if (isMoveing) return;
    if (Input::PointerWentDown()) Press();
    // Runs before the release is handled, so the thing is at the pointer's last place when its way
    // is chosen.
    Follow();
    if (!Input::PointerWentUp()) return;
    // In this mode a right thing has already left on contact, so one that is still held at release
    // goes home.
    if (AutoMoveToTarget) MoveOrigin();
    else CheckInTarget();
    if (touchObject && MouseUpCallback) MouseUpCallback(touchObject);
}

void MoveTargetTouch::Press() {
    auto* pressed = TouchUtil::ObjectUnderPointer();
    if (!pressed || !Condition || !Condition(pressed)) return;
    isTouched = true;
    isInTarget = false;  // whatever became of the thing before
    originPosition = pressed->Position();
    // Keeps the grip where the finger took hold: a thing at x = 5 pressed at 4 has offset 1, and
    // with the pointer at 7 it lies at 8.
    offset = *originPosition - Pointer();
    touchObject = pressed;
    // The original stays where it is. From here on the callbacks, the contacts and the tweens deal
    // with the copy.
    if (IsCopy) {
        touchObject = Clone(pressed, pressed->Parent());
        touchObject->SetAngles({});
        touchObject->SetPosition(*originPosition);
    }
    if (MouseDownCallback) MouseDownCallback(touchObject);
}

void MoveTargetTouch::Follow() {
    if (!isTouched || !touchObject) return;
    Vec3 place = Pointer() + offset;
    place.z = MoveObjectZ;
    touchObject->SetPosition(place);
    if (MoveObjectInject) MoveObjectInject(touchObject, place);
}

void MoveTargetTouch::CollisionTarget(bool leave, SceneObject* touch, SceneObject* target) {
    // Broadcasts reach every listener of that name, so those about other things are dropped.
    if (isMoveing || !touch || touch != touchObject.Get()) return;
    targetObject = target;
    isInTarget = !leave;
    // The verdict falls at once, with the finger still down: a wrong place, or leaving one, sends
    // the thing home.
    if (AutoMoveToTarget) CheckInTarget();
}

void MoveTargetTouch::CheckInTarget() {
    if (isMoveing) return;
    if (!touchObject) isTouched = false;
    else if (isInTarget && CheckCorrect && CheckCorrect(touchObject, targetObject)) MoveToTarget();
    else MoveOrigin();
}

std::function<void()> MoveTargetTouch::Completed(std::string text) {
    return WhileHere([this, text] { TweenOncomplete(text); });
}

void MoveTargetTouch::MoveOrigin() {
    if (isMoveing || !originPosition || !touchObject) return;
    // Only x and y come from the start. The depth stays that of the drag, unless
    // `MoveOriginInject` changes it.
    Vec3 home{originPosition->x, originPosition->y, touchObject->Position().z};
    if (MoveOriginInject) home = MoveOriginInject(touchObject, home);
    isMoveing = true;
    Tween::MoveTo(touchObject, home, MoveOriginSpeed).Ease(Ease::Linear).Then(Completed(kHome));
}

Vec3 MoveTargetTouch::Destination() const {
    // Takes the pointer without `offset`, so the thing's own position moves to the finger, and
    // keeps its depth.
    if (IsMoveToTouchPosition) return {Vec2(Pointer()), touchObject->Position().z};
    if (MoveTargetPosition) return MoveTargetPosition(touchObject, targetObject);
    return targetObject ? targetObject->Position() : Vec3();
}

void MoveTargetTouch::MoveToTarget() {
    if (isMoveing || !touchObject) return;
    isMoveing = true;
    auto changed = [this](const OfTwo<SceneObject*>& choose) {
        return choose ? choose(touchObject, targetObject) : touchObject.Get();
    };
    // This tween alone reports the end. A turn or scaling with a longer time is still running when
    // `MoveTargetCompleteCallback` is called.
    Tween::MoveTo(touchObject, Destination(), MoveSpeed).Ease(Ease::Linear).Then(Completed(kThere));
    if (RotationTargetVector)
        Tween::RotateTo(changed(RotationTargetObject), RotationTargetVector(touchObject, targetObject), RotateSpeed)
            .Ease(Ease::Linear);
    if (ScaleTargetVector)
        Tween::ScaleTo(changed(ScaleTargetObject), ScaleTargetVector(touchObject, targetObject), ScaleSpeed)
            .Ease(Ease::Linear);
    // Called as the way begins, not on arrival.
    if (MoveTargetCallback) MoveTargetCallback(touchObject, targetObject);
}

void MoveTargetTouch::TweenOncomplete(const std::string& text) {
    Ref<SceneObject> moved = touchObject;
    if (text == kHome) {
        if (MoveOriginCompleteCallback) MoveOriginCompleteCallback(moved);
        // After the callback, which can still use the copy. A copy that reached its target isn't
        // destroyed here.
        if (IsCopy && moved) Destroy(moved);
        originPosition.reset();
    } else if (text == kThere) {
        if (MoveTargetCompleteCallback) MoveTargetCompleteCallback(moved, targetObject);
    }
    // Cleared last, so `isMoveing` still holds off new contacts during the callbacks. Without a
    // `touchObject` nothing follows the pointer until the next press.
    touchObject = nullptr;
    isTouched = isMoveing = false;
}

SC_CLASS(MoveTargetObject, Component, messengerName, triggerName)
SC_CLASS(MoveTargetTouch, Component, IsCopy, AutoMoveToTarget, IsMoveToTouchPosition, MessengerName, MoveObjectZ,
         MoveSpeed, MoveOriginSpeed, RotateSpeed, ScaleSpeed, Condition, CheckCorrect, MouseDownCallback,
         MouseUpCallback, MoveOriginCompleteCallback, MoveObjectInject, MoveOriginInject, MoveTargetPosition,
         RotationTargetVector, ScaleTargetVector, RotationTargetObject, ScaleTargetObject, MoveTargetCallback,
         MoveTargetCompleteCallback, ModifyMessengerName, CollisionTarget, TweenOncomplete)
