/*
 * Holds a press until taps are allowed or the finger lifts, then finds the object under the
 * pointer and gives it to the first caller that asks in that frame.
 */
#include "courses/english/tests/world_taps.h"

#include "engine/input/input.h"
#include "ui/tools/touch_util.h"

SC_CLASS(WorldTaps, Component, isWorking)

void WorldTaps::OnFrame() {
    isTouchedPower = Input::PointerWentDown() || (isTouchedPower && Input::PointerIsHeld());
    // `isWorking` is tested first, so a press isn't used up while taps are off.
    touched = isWorking && std::exchange(isTouchedPower, false) ? TouchUtil::ObjectUnderPointer() : nullptr;
}

SceneObject* WorldTaps::Touched() { return std::exchange(touched, nullptr).Get(); }

Task<SceneObject*> WorldTaps::Tapped() {
    for (;; co_await NextFrame())
        if (auto* tapped = Touched()) co_return tapped;
}
