/*
 * Hands a Back or Enter key as a click to the first enabled component found that takes this key
 * and has a spot to tap, then stops looking, so one key press clicks at most one object.
 */
#include "engine/ui/pressed_by_key.h"

#include "engine/core/messages.h"
#include "engine/core/world.h"
#include "engine/input/event_system.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/ui/button.h"

SC_CLASS(engine::PressedByKey, engine::Component, back, enter)

namespace engine {

void PressedByKey::Press(Key key) {
    for (auto* one : FindAll<PressedByKey>()) {
        bool isMeant = (key == Key::Back && one->back) || (key == Key::Enter && one->enter);
        if (!isMeant || !one->IsEnabled() || !WhereToTap(*one->object)) continue;
        if (key == Key::Back && EventSystem::Current()) EventSystem::Current()->Select(one->object);  // handlers ask what was pressed
        return GuardHook(*one, "Press", [one] { one->Need<Pressable>()->OnPointerClick({}); });
    }
}

}  // namespace engine
