/*
 * Turns changes of a component's state into calls of its hooks. Refresh compares the state it
 * should have with the one last announced, so OnEnable and OnDisable run only on a change. Delayed
 * and repeated calls are tasks started on the component.
 */
#include "engine/core/component.h"

#include "engine/core/messages.h"
#include "engine/core/world.h"

SC_CLASS(engine::Component, engine::Object, enabled, SetEnabled, IsEnabled, IsActiveAndEnabled, GetObject, CallAfter, After, Every,
         Start, StopAllTasks, GetComponent)

namespace engine {

void Component::Refresh() {
    if (IsGone() || !object->awake) return;
    if (object->activeInTree && !woken) {
        // Set before the hook, so that a Refresh from within OnWake doesn't wake it again.
        woken = true;
        GuardHook(*this, "OnWake", [&] { OnWake(); });
        if (IsGone()) return;
    }
    // Worked out after OnWake, which may have changed `enabled`.
    bool shouldBeOn = enabled && woken && object->activeInTree;
    if (shouldBeOn == on) return;
    on = shouldBeOn;
    if (on) {
        GuardHook(*this, "OnEnable", [&] { OnEnable(); });
        if (!started && !queuedForStart) World::QueueStart(*this);
    } else {
        GuardHook(*this, "OnDisable", [&] { OnDisable(); });
        // OnDisable may have switched the component on again; its tasks then go on.
        if (endTasksOnDisable && !on) StopAllTasks();
    }
}

void Component::SetEnabled(bool e) {
    if (enabled == e) return;
    enabled = e;
    // Before waking, the flag is merely stored.
    if (woken) Refresh();
}

Component* Component::GetComponent(const TypeInfo& type) const { return object->Get(type); }

namespace {

// Takes the action by value, since the coroutine must own it while waiting.
Task<> CallLater(double seconds, std::function<void()> action) {
    co_await Seconds(seconds);
    action();
}
Task<> CallRepeatedly(double seconds, std::function<void()> action) {
    for (;;) {
        // The first call comes without delay, and an exception doesn't end the repetition.
        Guarded("repeated call", action);
        co_await Seconds(seconds);
    }
}
Task<> CallMethodLater(Ref<Component> component, std::string method, double seconds) {
    co_await Seconds(seconds);
    CallAndStart(*component, method, {});
}

}  // namespace

TaskHandle Component::After(double seconds, std::function<void()> action) { return Start(CallLater(seconds, std::move(action))); }
TaskHandle Component::Every(double seconds, std::function<void()> action) { return Start(CallRepeatedly(seconds, std::move(action))); }
TaskHandle Component::CallAfter(std::string method, double seconds) {
    return Start(CallMethodLater(this, std::move(method), seconds));
}

}  // namespace engine
