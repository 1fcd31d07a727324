#pragma once
#include "engine/core/scene_object.h"

namespace engine {

enum class Key;

// Lets keys press a button whenever a finger could: Back (Escape on keyboards) one that closes a panel, Enter the main
// one of a form. While somebody types in a field, it gets both keys, until the last field is filled in.
class PressedByKey : public Component {
public:
    bool back = false, enter = false;

    static void Press(Key);
};

}  // namespace engine
