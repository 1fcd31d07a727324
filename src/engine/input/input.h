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

// An event from the window, a story or a test. Positions are pixels from the lower left.
struct InputEvent {
    enum class What { PointerDown, PointerMove, PointerUp, KeyDown, KeyUp, Text, Composing, Wheel } what;
    Vec2 position;      // of the pointer; for `Wheel`, how far it was turned
    Key key = Key::Space;
    std::string text;   // typed; with `Composing`, what an input method shows until it is final
};

// The pointer (mouse or first finger) and the few keys, as of this step, whatever lies under the pointer. A press and its
// release may fall into the same step; exactly one OnTick sees each of them.
struct Input {
    static bool PointerWentDown();
    static bool PointerIsHeld();
    static bool PointerWentUp();
    static Vec2 PointerPosition();
    static bool KeyWentDown(Key);
    static bool KeyIsHeld(Key);

    // Takes effect in the next step, or one later if it would hide an earlier press or release.
    static void Feed(InputEvent);
    // The events of this step, in order.
    static const std::vector<InputEvent>& Events();
};

}  // namespace engine
