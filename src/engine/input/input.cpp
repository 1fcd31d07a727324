#include "engine/input/input.h"

#include <set>
#include <vector>

#include "engine/core/world.h"

namespace engine {
namespace {

std::vector<InputEvent> fed;
bool wentDown = false, held = false, wentUp = false;
Vec2 position;
std::set<Key> keysDown, keysHeld;

void Take(const InputEvent& event) {
    using What = InputEvent::What;
    switch (event.what) {
        case What::PointerDown: wentDown = held = true, position = event.position; break;
        case What::PointerMove: position = event.position; break;
        case What::PointerUp: wentUp = true, held = false, position = event.position; break;
        case What::KeyDown: keysDown.insert(event.key), keysHeld.insert(event.key); break;
        case What::KeyUp: keysHeld.erase(event.key); break;
        default: break;
    }
}

StepHook takeEvents(Phase::Input, [] {
    wentDown = wentUp = false;
    keysDown.clear();
    for (auto& event : std::exchange(fed, {})) Take(event);
});

}  // namespace

bool Input::PointerWentDown() { return wentDown; }
bool Input::PointerIsHeld() { return held; }
bool Input::PointerWentUp() { return wentUp; }
Vec2 Input::PointerPosition() { return position; }
bool Input::KeyWentDown(Key key) { return keysDown.contains(key); }
bool Input::KeyIsHeld(Key key) { return keysHeld.contains(key); }
void Input::Feed(InputEvent event) { fed.push_back(std::move(event)); }

}  // namespace engine
