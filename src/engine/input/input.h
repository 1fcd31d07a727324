#pragma once
#include <string>
#include <vector>

#include "engine/core/registry.h"

namespace engine {

enum class Key {
    Space, Back, Enter, Backspace, Delete, Left, Right, Home, End, Tab,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
};
}  // namespace engine
SC_ENUM(engine::Key, Space, Back, Enter, Backspace, Delete, Left, Right, Home, End, Tab, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9)
namespace engine {

// What the window, a story or a test reports. Positions are pixels from the lower left.
struct InputEvent {
    enum class What { PointerDown, PointerMove, PointerUp, KeyDown, KeyUp, Text, Composing, Wheel } what;
    Vec2 position;      // pointer; of the wheel: how far it was turned
    Key key = Key::Space;
    std::string text;   // typed; with `Composing`, what an input method shows until it is final
};

// The one pointer (mouse or first finger) and the few keys, as of this step. Down and up may fall into one step; on
// fixed ticks each edge is seen by exactly one tick. It doesn't care what lies under the pointer.
struct Input {
    static bool PointerWentDown();
    static bool PointerIsHeld();
    static bool PointerWentUp();
    static Vec2 PointerPosition();
    static bool KeyWentDown(Key);
    static bool KeyIsHeld(Key);

    // Takes effect in the next step. What would hide an earlier press or release from whoever polls waits one more step.
    static void Feed(InputEvent);
    // What this step is made of, in order.
    static const std::vector<InputEvent>& Events();
};

}  // namespace engine
