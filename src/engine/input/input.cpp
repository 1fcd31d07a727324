/*
 * Turns a queue of raw events into state that stays the same for a whole step. Feed puts events at
 * the back of `waiting`; in the input phase a hook clears the marks of the last step, then applies
 * events from the front until one would hide an earlier change. The applied ones stay in `events`,
 * in order, until the next step, so the queries and the event list tell the same story.
 */
#include "engine/input/input.h"

#include <array>
#include <deque>

#include "engine/core/calm.h"
#include "engine/core/registry.h"
#include "engine/core/world.h"

SC_STATIC(engine::Input, PointerWentDown, PointerIsHeld, PointerWentUp, PointerPosition, KeyWentDown, KeyIsHeld)

namespace engine {
namespace {

struct Switch {
    bool wentDown = false, held = false, wentUp = false;

    void Press() {
        wentDown = !held;  // a key that is held repeats itself
        held = true;
    }
    void Release() {
        // A release with no press before it leaves no mark.
        wentUp = held;
        held = false;
    }
    void NextStep() { wentDown = wentUp = false; }
    // A second press in the same step would hide the press or release before it.
    bool CanPress() const { return !wentDown && !wentUp; }
};

std::deque<InputEvent> waiting;
std::vector<InputEvent> events;
Switch pointer;
Vec2 position;
std::array<Switch, kEnumItems<Key>.size()> keys;

Switch& Of(Key key) { return keys.at(size_t(key)); }

// If down, up and down of one key are waiting, this step takes the first two and the second down
// stays. Whatever is queued behind it stays too, even for other keys, so the order is kept.
bool FitsThisStep(const InputEvent& event) {
    if (event.what == InputEvent::What::PointerDown) return pointer.CanPress();
    if (event.what == InputEvent::What::KeyDown) return Of(event.key).CanPress();
    return true;
}

void Apply(const InputEvent& event) {
    using What = InputEvent::What;
    bool isPointer = event.what == What::PointerDown || event.what == What::PointerMove || event.what == What::PointerUp;
    // A `Wheel` event uses `position` for how far it was turned, so it mustn't move the pointer.
    if (isPointer) position = event.position;
    if (event.what == What::PointerDown) pointer.Press();
    if (event.what == What::PointerUp) pointer.Release();
    if (event.what == What::KeyDown) Of(event.key).Press();
    if (event.what == What::KeyUp) Of(event.key).Release();
}

StepHook takeEvents(Phase::Input, [] {
    events.clear();
    pointer.NextStep();
    for (auto& key : keys) key.NextStep();
    while (!waiting.empty() && FitsThisStep(waiting.front())) {
        Apply(waiting.front());
        events.push_back(std::move(waiting.front()));
        waiting.pop_front();
    }
});

// Forgets all fingers and keys that are held down.
StepHook letGo(Phase::Shutdown, [] {
    waiting.clear();
    events.clear();
    pointer = {};
    keys.fill({});
});

}  // namespace

bool Input::PointerWentDown() { return pointer.wentDown; }
bool Input::PointerIsHeld() { return pointer.held; }
bool Input::PointerWentUp() { return pointer.wentUp; }
Vec2 Input::PointerPosition() { return position; }
bool Input::KeyWentDown(Key key) { return Of(key).wentDown; }
bool Input::KeyIsHeld(Key key) { return Of(key).held; }
void Input::Feed(InputEvent event) {
    waiting.push_back(std::move(event));
    Calm::End();
}
const std::vector<InputEvent>& Input::Events() { return events; }

}  // namespace engine
