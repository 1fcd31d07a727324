/*
 * Turns scene objects into buttons from code. Create puts the button on the main camera and
 * subscribes its Update to the RoutineAdaptor there; LinkToSceneObject then gives it a target,
 * without which Update does nothing. Presses and releases meet in `buttonInfo`, where `canTouch`
 * locks the button from a press until the release or the end of the wrong-answer animation.
 * NSButtonManager keeps such buttons under string keys.
 */
#include "ui/buttons/ns_button.h"

#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/physics/collider.h"
#include "ui/tools/touch_util.h"

namespace {
constexpr float kShrink = 0.05f, kShake = 0.1f;
}

NSButton* NSButton::Create(const std::string& name, Status status) {
    auto* camera = Ref(Camera::Main())->object;
    auto* button = camera->Add<NSButton>();
    camera->GetOrAdd<RoutineAdaptor>()->listener.Add(button, &NSButton::Update);
    button->buttonName = name;
    button->status = status;
    return button;
}

void NSButton::LinkToSceneObject(SceneObject* object, Collider2DType type) {
    if (!object) return;
    // Position and scale are remembered at this moment, and the animations start from them. After
    // moving or resizing the object for good, link it again.
    buttonInfo = {object, object->Position(), object->LocalScale(), true, false};
    // A collider that is already there is kept, whatever its type.
    if (!object->Get<Collider>()) SelectColliderType(*object, type);
}

// As large as the picture on the object, if there is one.
void NSButton::SelectColliderType(SceneObject& object, Collider2DType type) {
    auto* picture = object.Get<SpriteView>();
    // Without a picture, the area is a unit square around the object's origin.
    Rect area = picture ? picture->LocalBounds() : Rect::Around({}, {1, 1});
    if (type == Collider2DType::box && !object.Get<BoxCollider>()) {
        auto* box = object.Add<BoxCollider>();
        box->offset = area.Center();
        box->size = area.Size();
    }
    if (type == Collider2DType::circle && !object.Get<CircleCollider>()) {
        auto* circle = object.Add<CircleCollider>();
        circle->offset = area.Center();
        // Half of the longer side, so the circle reaches the ends of the picture: one of 4 by 2
        // gets a radius of 2.
        circle->radius = std::max(area.width, area.height) / 2;
    }
    if (type == Collider2DType::polygon && !object.Get<PolygonCollider>()) {
        auto corners = Corners(area);
        object.Add<PolygonCollider>()->points = {corners.begin(), corners.end()};
    }
}

void NSButton::Dispose() { Destroy(this); }

void NSButton::Remove(std::vector<Action>& listeners, int index) {
    // An index out of range is ignored. Removing one moves the later listeners down a place, so
    // their indices change.
    if (index >= 0 && index < int(listeners.size())) listeners.erase(listeners.begin() + index);
}

void NSButton::CreateAnimation(Animation animation, Status forStatus) {
    if (forStatus == Status::False) IE = std::move(animation);
    if (forStatus == Status::True) IE2 = std::move(animation);
}

void NSButton::Update() {
    if (!IsActiveAndEnabled() || !Interactable || !buttonInfo.target) return;
    if (Input::PointerWentDown() && buttonInfo.canTouch) Press();
    // A listener called by Press may have disposed of this button, hence the check.
    if (Input::PointerWentUp() && !IsGone()) Release();
}

void NSButton::Press() {
    auto* touched = TouchUtil::ObjectUnderPointer();
    if (!touched || touched->name != buttonInfo.target->name) return;
    buttonInfo.isTouched = true;
    // Release unlocks the button again, except with Status::False, where WrongAnimation does so at
    // its end.
    buttonInfo.canTouch = false;
    if (status == Status::False) Start(IE ? IE() : WrongAnimation());
    if (status == Status::True && IE2) Start(IE2());
    if (status == Status::True && !IE2) Shrink(kShrink);
    auto listeners = status == Status::False ? error_listener : clickDown_listener;  // a copy, since listeners may change the list
    for (auto& listener : listeners)
        if (listener) listener();
}

// Called when the pointer lifts, wherever it was pressed.
void NSButton::Release() {
    buttonInfo.isTouched = false;
    // A wrong answer stays locked while it shakes, even if the pointer lifts earlier.
    if (status == Status::False || !buttonInfo.target) return;
    if (!IE2) Shrink(0);
    buttonInfo.canTouch = true;
}

// Counts from the remembered scale, so repeated presses don't add up: 1 becomes 0.95 with kShrink,
// and 0 brings back 1. The depth keeps its current value.
void NSButton::Shrink(float by) {
    Vec3 scale = buttonInfo.origin_scale;
    buttonInfo.target->SetLocalScale({scale.x - by, scale.y - by, buttonInfo.target->LocalScale().z});
}

// Moves to 0.1 left of the remembered x, 0.1 right of it, and back. Each pause outlasts its tween
// of 0.1 seconds, so the moves don't overlap; the whole takes about 0.43 seconds. The target is
// checked before each move, since it may vanish during a pause.
Task<> NSButton::WrongAnimation() {
    buttonInfo.canTouch = false;
    struct {
        float offset, pause;
    } constexpr kMoves[] = {{-kShake, 0.11f}, {kShake, 0.11f}, {0, 0.21f}};
    for (auto& move : kMoves) {
        if (!buttonInfo.target) co_return;
        Vec3 place = buttonInfo.target->Position();
        Tween::MoveTo(buttonInfo.target, {buttonInfo.origin_pos.x + move.offset, place.y, place.z}, 0.1f);
        co_await Seconds(move.pause);
    }
    buttonInfo.canTouch = true;
}

// ---------- By name

void NSButtonManager::LinkToSceneObject(const std::string& key, SceneObject* object, Collider2DType type) {
    // The first link of a key wins; remove the key before linking it to another object.
    if (buttons.contains(key)) return;
    auto* button = NSButton::Create(key, NSButton::Status::None);
    buttons[key] = button;
    button->LinkToSceneObject(object, type);
}

void NSButtonManager::RemoveNSButton(const std::string& key) {
    auto found = buttons.find(key);
    if (found == buttons.end()) return;
    // The button may have ended with its scene while its key stayed in the map.
    if (found->second) found->second->Dispose();
    buttons.erase(found);
}

void NSButtonManager::RemoveAllNSButton() {
    while (!buttons.empty()) RemoveNSButton(std::string(buttons.begin()->first));
}

SC_CLASS(RoutineAdaptor, Component, listener, SendUpdate)
SC_CLASS(NSButton, Component, Interactable, buttonName, Create, LinkToSceneObject, SelectColliderType, Dispose,
         AddClickDownEvent, AddErrorEvent, RemoveClickDownEvent, RemoveErrorEvent, ChangeStatus, GetStatus)
