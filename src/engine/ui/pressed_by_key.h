#pragma once
#include "engine/core/scene_object.h"

namespace engine {

enum class Key;

// A button that keys press too, whenever a finger could: Back (on keyboards Escape) what closes a panel, Enter what a form
// is for. Who types in a field keeps both keys until the last one is filled in.
class PressedByKey : public Component {
public:
    bool back = false, enter = false;

    static void Press(Key);
};

}  // namespace engine
