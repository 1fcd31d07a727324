/*
 * Turns pointer, wheel and key events into calls on the components of scene objects. Once per
 * step, each event goes to `Hear`: pointer events first update what lies under the pointer and
 * then press, move or release, while keys go to the selected widget, the marked button and the
 * shortcuts, in this order. `press` holds who gets the release, the click and the drag of the
 * current touch; `lastTap` outlives it, to recognise double taps. Receivers are kept as `Ref` and
 * checked before use, because hooks can remove objects.
 */
#include "engine/input/event_system.h"

#include "engine/core/messages.h"
#include "engine/core/world.h"
#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/pressed_by_key.h"
#include "engine/ui/range.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widget.h"

SC_RECORD(engine::PointerEvent, position, movement, pressPosition, target, pressed, camera)
SC_CLASS(engine::EventSystem, engine::Component, dragThreshold, tapThreshold, Current, Selected, Select, ClearSelection, IsPointerOverUi, Pressed,
         IsSecondTap)
SC_CLASS(engine::PointerEvents, engine::Component, onEnter, onExit, onDown, onUp, onClick, onBeginDrag, onDrag, onEndDrag, RemoveAll)

namespace engine {
namespace {

using PointerHook = void (Component::*)(const PointerEvent&);

// `hooks` may combine several bits; one match is enough.
bool Hears(const SceneObject& object, uint32_t hooks) {
    for (auto* component : object.Components())
        if (component->IsActiveAndEnabled() && (component->Hooks() & hooks)) return true;
    return false;
}

// The object itself or the nearest one above it with one of these hooks.
SceneObject* Receiver(SceneObject* object, uint32_t hooks) {
    while (object && !Hears(*object, hooks)) object = object->Parent();
    return object;
}

// A hook may remove or disable other components, so each is checked right before its own call. An
// empty receiver is ignored.
void Tell(const Ref<SceneObject>& receiver, Hook hook, PointerHook method, const PointerEvent& event) {
    if (!receiver) return;
    for (auto* component : receiver->Components()) {
        if (component->IsGone() || !component->IsActiveAndEnabled() || !(component->Hooks() & hook)) continue;
        GuardHook(*component, "pointer event", [&] { (component->*method)(event); });
    }
}

constexpr uint32_t kAnyDrag = kBeginDragHook | kDragHook | kEndDragHook;

// A scroll view or slider that doesn't move along this direction leaves the drag to a scroll view around it that does.
SceneObject* DragReceiver(SceneObject* target, Vec2 direction) {
    // For a sideways drag in a vertical list inside a horizontal view, the list is passed over and
    // the outer view gets it. If no view fits, the nearest receiver takes the drag after all.
    auto* nearest = Receiver(target, kAnyDrag);
    for (auto* o = nearest; o; o = Receiver(o->Parent(), kAnyDrag)) {
        auto* view = o->Get<ScrollView>();
        auto* slider = o->Get<Slider>();
        if (view && view->MovesAlong(direction)) return o;
        // Anything else that hears drags, or a slider that moves this way, ends the search.
        if (!view && (!slider || slider->MovesAlong(direction))) break;
    }
    return nearest;
}

bool HearsDoubleTapOnce(const SceneObject& thing) {
    auto* pressable = thing.Get<Pressable>();
    return pressable && pressable->hearsDoubleTapOnce;
}

// From the end of the first tap to the beginning of the second: small children are slow.
constexpr double kDoubleTapSeconds = 0.5;

Ref<EventSystem> current;

// A button that the Tab key has reached. It stands out, and Enter or the space bar presses it.
class KeyedButton {
public:
    // Expects that the button marked before has been left, or its own scale would be lost.
    // `Select` takes care of that.
    void Take(Pressable& button) {
        marked = &button;
        ownScale = button.object->LocalScale();
        button.object->SetLocalScale(ownScale * kLarger);
    }
    void Leave() {
        // Gives the old scale back only if the button still has the enlarged one; a scale that was
        // set in the meantime stays.
        if (marked && marked->object->LocalScale() == ownScale * kLarger) marked->object->SetLocalScale(ownScale);
        marked = nullptr;
    }
    // Calls the click directly, without a press and release before it. Returning true keeps the
    // key from shortcuts.
    bool Hear(const InputEvent& input) {
        bool presses = marked && input.what == InputEvent::What::KeyDown && (input.key == Key::Enter || input.key == Key::Space);
        if (presses) GuardHook(*marked, "Press", [this] { marked->OnPointerClick({}); });
        return presses;
    }

private:
    static constexpr float kLarger = 1.1f;
    Ref<Pressable> marked;
    Vec3 ownScale;
} keyedButton;

// Selects the next field of a form, or the next button without a key of its own, in the order of the scene.
void FocusNext(EventSystem& system) {
    auto widgets = FindAll<Widget>();
    std::erase_if(widgets, [](Widget* widget) {
        bool isKeyed = widget->Is(typeid(InputField)) || (widget->Is(typeid(Button)) && !widget->Get<PressedByKey>());
        return !isKeyed || !widget->CanBeUsed() || !WhereToTap(*widget->object);
    });
    bool isForm = std::ranges::any_of(widgets, [](Widget* widget) { return widget->Is(typeid(InputField)); });
    // Without an input field, Tab does nothing. This also makes sure that the list isn't empty
    // below.
    if (!isForm) return;
    auto next = std::ranges::find(widgets, system.Selected(), [](Widget* widget) { return widget->object; });
    // After the last one, or if nothing in the list is selected, it starts again with the first.
    next = next == widgets.end() || next + 1 == widgets.end() ? widgets.begin() : next + 1;
    if (auto* field = (*next)->Get<InputField>()) return field->Focus();
    // Must come before `Take`, because `Select` leaves the marked button.
    system.Select((*next)->object);
    keyedButton.Take(*(*next)->Get<Button>());
}

// Goes through a copy of the events, so that the list may change while they are handled. `Current`
// is asked for each one, as a hook may have disabled the system.
StepHook hearPointer(Phase::Pointer, [] {
    if (!current) current = FindComponent<EventSystem>(true);
    if (!current) current = NewObject("EventSystem")->Add<EventSystem>();
    for (auto& event : std::vector(Input::Events()))
        if (auto* system = EventSystem::Current()) system->Hear(event);
});

}  // namespace

EventSystem* EventSystem::Current() { return current && current->IsActiveAndEnabled() ? current.Get() : nullptr; }

// The first system to wake stays; any further one is destroyed together with its object.
void EventSystem::OnWake() {
    if (!current) current = this;
    else if (current != this) Destroy(object);
}

// Forgets the press and the hovered object without telling them, so no release, click or exit
// follows.
void EventSystem::OnDisable() {
    press = {};
    hovered = nullptr;
}

// `selected` changes before the widgets are told, so they already see the new state. `OnDeselect`
// may select something else, so `selected` is read again after it.
void EventSystem::Select(SceneObject* object) {
    if (selected == object) return;
    keyedButton.Leave();
    Ref<SceneObject> before = selected;
    selected = object;
    if (before)
        if (auto* widget = before->Get<Widget>()) widget->OnDeselect();
    if (selected)
        if (auto* widget = selected->Get<Widget>()) widget->OnSelect();
}

bool EventSystem::IsPointerOverUi() const {
    auto hit = HitAt(Input::PointerPosition());
    return hit && hit.canvas;
}

void EventSystem::Hear(const InputEvent& input) {
    using What = InputEvent::What;
    if (input.what == What::Wheel) {
        // For the wheel, `input.position` is the amount of scrolling, so the place comes from the
        // last pointer event.
        auto hit = HitAt(event.position);
        if (auto* view = hit ? hit.object->GetInParents<ScrollView>() : nullptr) view->Wheel(input.position);
        return;
    }
    if (input.what != What::PointerDown && input.what != What::PointerMove && input.what != What::PointerUp) return HearKeyboard(input);
    // A finger can land anywhere, so the way from its last place to the new one isn't a movement.
    event.movement = input.what == What::PointerDown ? Vec2() : input.position - event.position;
    event.position = input.position;
    // Comes first because `Down` and `Up` rely on the target found here.
    Hover(input.position);
    if (input.what == What::PointerDown) Down();
    if (input.what == What::PointerMove) Move();
    if (input.what == What::PointerUp) Up();
}

void EventSystem::HearKeyboard(const InputEvent& input) {
    if (selected && !WhereToTap(*selected)) ClearSelection();  // a box has come up in front of it
    bool isHeard = false;
    if (auto* widget = selected ? selected->Get<Widget>() : nullptr) GuardHook(*widget, "Hear", [&] { isHeard = widget->Hear(input); });
    if (isHeard || keyedButton.Hear(input) || input.what != InputEvent::What::KeyDown) return;
    if (input.key == Key::Tab) FocusNext(*this);
    else PressedByKey::Press(input.key);
}

void EventSystem::Hover(Vec2 pixel) {
    auto hit = HitAt(pixel);
    event.target = hit.object;
    // During a press the camera stays the one it began with, even when the pointer moves over
    // something else.
    if (!press.isHeld) event.camera = hit.camera;
    Ref<SceneObject> now = Receiver(hit.object, kPointerEnterHook | kPointerExitHook);
    if (now == hovered) return;
    // `hovered` is already the new object when the hooks run, and the exit is told before the
    // entry.
    Ref<SceneObject> before = std::exchange(hovered, now);
    Tell(before, kPointerExitHook, &Component::OnPointerExit, event);
    Tell(now, kPointerEnterHook, &Component::OnPointerEnter, event);
}

bool EventSystem::IsDouble(Vec2 pixel) const {
    return Time::SinceStart() < lastTap.until && Distance(pixel, lastTap.place) <= tapThreshold;
}

// Tells whether a press is only the second half of a double tap whose first half has done its
// work. If the first tap removed a button, a second one at the same place shouldn't click what lay
// behind it. The same goes for things that take a double tap as one, and for things that something
// else now covers.
bool EventSystem::IsEcho(Vec2 pixel) const {
    if (!IsDouble(pixel)) return false;
    if (!lastTap.thing) return true;
    if (HearsDoubleTapOnce(*lastTap.thing)) return true;
    auto hit = HitAt(pixel);
    return (!hit || !hit.object->IsBelow(*lastTap.thing)) && !WhereToTap(*lastTap.thing);
}

void EventSystem::Down() {
    SceneObject* target = event.target;
    event.pressed = target;
    event.pressPosition = event.position;
    press = {.isHeld = true, .target = target};
    press.upReceiver = Receiver(target, kPointerUpHook);
    event.isEcho = IsEcho(event.position);
    // An echo gets no click receiver, but its press and release are still told.
    if (!event.isEcho) press.clickReceiver = Receiver(target, kPointerClickHook);
    event.isSecond = press.clickReceiver && press.clickReceiver == lastTap.thing && IsDouble(event.position);
    if (auto* view = target ? target->GetInParents<ScrollView>() : nullptr) view->StopMovement();
    auto* widget = target ? target->GetInParents<Widget>() : nullptr;
    // Pressing anything but a usable widget clears the selection.
    Select(widget && widget->CanBeUsed() ? widget->object : nullptr);
    Tell(Receiver(target, kPointerDownHook), kPointerDownHook, &Component::OnPointerDown, event);
}

void EventSystem::Move() {
    if (!press.isHeld) return;
    if (!press.isDrag && Distance(event.position, event.pressPosition) > Threshold()) BeginDrag();
    if (press.isDrag) Tell(press.dragReceiver, kDragHook, &Component::OnDrag, event);
}

// Decides once per press who gets the drag. When a view takes over a drag that began on a button,
// the button hears its release now and gets no click later. An object that hears both keeps its
// click, and if nobody hears the drag, the click stays possible.
void EventSystem::BeginDrag() {
    press.isDrag = true;
    press.dragReceiver = DragReceiver(press.target, event.position - event.pressPosition);
    if (!press.dragReceiver) return;
    if (press.dragReceiver != press.clickReceiver) press.clickReceiver = nullptr;
    if (press.dragReceiver != press.upReceiver) {
        // Emptied before the call, so that `Up` doesn't tell the release a second time.
        Ref<SceneObject> released = std::exchange(press.upReceiver, nullptr);
        Tell(released, kPointerUpHook, &Component::OnPointerUp, event);
    }
    Tell(press.dragReceiver, kBeginDragHook, &Component::OnBeginDrag, event);
}

bool EventSystem::IsClick(const Press& ended) const {
    if (!ended.clickReceiver) return false;
    // Ending on the same receiver counts however far the pointer went in between.
    if (ended.clickReceiver == Receiver(event.target, kPointerClickHook)) return true;
    // The finger slipped off its edge, or the thing moved away under the finger: both still count.
    bool isTap = !ended.isDrag && event.position.x >= 0 && Distance(event.position, event.pressPosition) <= tapThreshold;
    return isTap && WhereToTap(*ended.clickReceiver);
}

// The order is release, click, end of the drag. The press is cleared first, so hooks already find
// the pointer released.
void EventSystem::Up() {
    if (!press.isHeld) return;
    Press ended = std::exchange(press, {});
    Tell(ended.upReceiver, kPointerUpHook, &Component::OnPointerUp, event);
    if (IsClick(ended)) {
        // Time counts from the release: after a tap ending at 10.0 seconds, a press at 10.4 is
        // still a second one.
        lastTap = {ended.clickReceiver, event.position, Time::SinceStart() + kDoubleTapSeconds};
        Tell(ended.clickReceiver, kPointerClickHook, &Component::OnPointerClick, event);
    }
    if (ended.isDrag) Tell(ended.dragReceiver, kEndDragHook, &Component::OnEndDrag, event);
    event.pressed = nullptr;
}

void PointerEvents::RemoveAll() {
    for (auto* e : {&onEnter, &onExit, &onDown, &onUp, &onClick, &onBeginDrag, &onDrag, &onEndDrag}) {
        e->bindings.clear();
        e->RemoveAll();
    }
}

// Reports only events that somebody listens to, so others pass on to objects above. With `onClick`
// alone, a drag that begins here can still move the scroll view around it.
uint32_t PointerEvents::Hooks() const {
    uint32_t hooks = 0;
    auto add = [&](auto& e, Hook hook) { hooks |= e.IsEmpty() ? 0u : uint32_t(hook); };
    add(onEnter, kPointerEnterHook);
    add(onExit, kPointerExitHook);
    add(onDown, kPointerDownHook);
    add(onUp, kPointerUpHook);
    add(onClick, kPointerClickHook);
    add(onBeginDrag, kBeginDragHook);
    add(onDrag, kDragHook);
    add(onEndDrag, kEndDragHook);
    return hooks;
}

}  // namespace engine
