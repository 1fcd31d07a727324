#pragma once
#include "engine/core/event.h"
#include "engine/core/task.h"

namespace engine {

class SceneObject;
struct Contact;
struct PointerEvent;

// Which hooks a class overrides, so that the others cost nothing.
enum Hook : uint32_t {
    kFrameHook = 1, kLateFrameHook = 2, kTickHook = 4, kContactHook = 8,
    kPointerEnterHook = 16, kPointerExitHook = 32, kPointerDownHook = 64, kPointerUpHook = 128, kPointerClickHook = 256,
    kBeginDragHook = 512, kDragHook = 1024, kEndDragHook = 2048,
};

// Behaviour of a scene object. A class overrides the hooks that it needs (publicly) and is described by one `SC_CLASS`
// line in its .cpp.
//
// Hooks in the order of a component's life: OnWake inside the call that creates it, once all objects and fields of the
// batch exist, or when its object is first activated; OnEnable and OnDisable whenever "object active and component
// enabled" changes; OnStart once, in the first frame in which it is on, before OnFrame; OnDestroy at the end of the
// frame that destroys it, if it has woken.
class Component : public Object {
public:
    SceneObject* object = nullptr;  // the object that it sits on all its life; set by the engine
    SceneObject* GetObject() const { return object; }

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return on; }

    virtual void OnWake() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnTick() {}  // 60 times a second of game time, after the contact hooks
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    virtual void OnAppFocus(bool /*hasFocus*/) {}
    virtual void OnAppPause(bool /*isPaused*/) {}
    virtual void OnAppQuit() {}

    virtual void OnContactEnter(const Contact&) {}
    virtual void OnContactStay(const Contact&) {}
    virtual void OnContactExit(const Contact&) {}

    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}
    virtual void OnPointerDown(const PointerEvent&) {}
    virtual void OnPointerUp(const PointerEvent&) {}
    virtual void OnPointerClick(const PointerEvent&) {}
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}

    // Called on a copy made by cloning, when the described fields of `original` are already copied.
    virtual void OnCloned(const Component& /*original*/) {}

    // True for widgets and canvases: adding one gives its object a rectangle.
    virtual bool NeedsRect() const { return false; }

    // The hooks that this component overrides; for a script, those that its text defines.
    virtual uint32_t Hooks() const { return Type().hooks; }

    TaskHandle Start(Task<> task) { return StartTask(*this, std::move(task)); }
    void StopAllTasks() { TaskRunner::StopAllOf(*this); }

    // Delayed calls, in game time. They end with the component, not when it is disabled.
    TaskHandle After(double seconds, std::function<void()> action);
    TaskHandle Every(double seconds, std::function<void()> action);  // the first call comes at once
    TaskHandle CallAfter(std::string method, double seconds);

    // Wraps a callback that may outlive this component: once the component is gone, it does nothing.
    //   host->ShowMsg("…", WhileHere([this] { Leave(); }));
    template <class F> auto WhileHere(F action) const;

    // A component's tasks normally run on while it is disabled or hidden; true ends them.
    bool endTasksOnDisable = false;

    // The first component of that class on the same object.
    template <class T> T* Get() const;
    template <class T> T* Need() const;  // throws if there is none
    template <class T> T* GetOrAdd() const;
    Component* GetComponent(const TypeInfo&) const;

    bool BelongsToScene() const override { return true; }

    template <class T> static constexpr uint32_t HooksOf();

private:
    SC_PRIVATE;
    friend class SceneObject;
    friend class World;
    friend struct WorldState;
    friend void Destroy(Object*);
    friend void DestroyNow(Object*);

    void Refresh();  // calls OnWake, OnEnable or OnDisable as the state of its object demands
    void RunLastHooks();

    bool enabled = true;
    bool woken = false, on = false, started = false, queuedForStart = false;
    int place = 0;              // among the components of its object
    Shared<Object> lastOwner;  // after its removal: keeps `object` for tasks that still run on this component
};

template <class F> auto Component::WhileHere(F action) const {
    return [self = Ref(this), action = std::move(action)]<class... A>(A&&... a) -> std::invoke_result_t<const F&, A...> {
        if (!self) return std::invoke_result_t<const F&, A...>();
        return action(std::forward<A>(a)...);
    };
}

template <class T> constexpr uint32_t Component::HooksOf() {
    auto overrides = [](auto own, auto base) { return !std::is_same_v<decltype(own), decltype(base)>; };
    uint32_t hooks = 0;
    auto add = [&](bool has, Hook hook) { hooks |= has ? uint32_t(hook) : 0u; };
    add(overrides(&T::OnFrame, &Component::OnFrame), kFrameHook);
    add(overrides(&T::OnLateFrame, &Component::OnLateFrame), kLateFrameHook);
    add(overrides(&T::OnTick, &Component::OnTick), kTickHook);
    add(overrides(&T::OnContactEnter, &Component::OnContactEnter) || overrides(&T::OnContactStay, &Component::OnContactStay) ||
            overrides(&T::OnContactExit, &Component::OnContactExit), kContactHook);
    add(overrides(&T::OnPointerEnter, &Component::OnPointerEnter), kPointerEnterHook);
    add(overrides(&T::OnPointerExit, &Component::OnPointerExit), kPointerExitHook);
    add(overrides(&T::OnPointerDown, &Component::OnPointerDown), kPointerDownHook);
    add(overrides(&T::OnPointerUp, &Component::OnPointerUp), kPointerUpHook);
    add(overrides(&T::OnPointerClick, &Component::OnPointerClick), kPointerClickHook);
    add(overrides(&T::OnBeginDrag, &Component::OnBeginDrag), kBeginDragHook);
    add(overrides(&T::OnDrag, &Component::OnDrag), kDragHook);
    add(overrides(&T::OnEndDrag, &Component::OnEndDrag), kEndDragHook);
    return hooks;
}

}  // namespace engine
