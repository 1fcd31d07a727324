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
// In the order of a life: OnWake inside the call that creates it, when all objects and fields of the batch exist, or at
// the first activation of its object; OnEnable and OnDisable whenever "object active and component enabled" changes;
// OnStart once, in the first frame in which it is on, before OnFrame; OnDestroy at the end of the frame that destroys
// it, if it has woken.
class Component : public Object {
public:
    SceneObject* object = nullptr;  // the one it sits on, for all its life; set by the engine
    SceneObject* GetObject() const { return object; }

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return on; }

    virtual void OnWake() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnTick() {}  // 60 times a second of game time, with contacts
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

    // After a copy of it was made by cloning: `original`'s described fields are already taken over.
    virtual void OnCloned(const Component& /*original*/) {}

    // Widgets and canvases lie on a rectangle: adding one makes its object such.
    virtual bool NeedsRect() const { return false; }

    // Hooks that this component listens to; a script's depend on its text.
    virtual uint32_t Hooks() const { return Type().hooks; }

    TaskHandle Start(Task<> task) { return StartTask(*this, std::move(task)); }
    void StopAllTasks() { TaskRunner::StopAllOf(*this); }

    // Delayed calls, in game time. They end with the component, not when it is disabled.
    TaskHandle After(double seconds, std::function<void()> action);
    TaskHandle Every(double seconds, std::function<void()> action);  // the first time at once
    TaskHandle CallAfter(std::string method, double seconds);

    // A callback for whoever may outlive this component: once it is gone, nothing happens.
    //   host->ShowMsg("…", WhileHere([this] { Leave(); }));
    template <class F> auto WhileHere(F action) const;

    // Tasks of most components run on while they are disabled or hidden; those of this one end.
    bool endTasksOnDisable = false;

    // First of that class on the same object.
    template <class T> T* Get() const;
    template <class T> T* Need() const;  // throws where there is none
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

    void Refresh();  // brings wake, enable and disable in line with the state of its object
    void Bury();

    bool enabled = true;
    bool woken = false, on = false, started = false, queuedForStart = false;
    int place = 0;              // among all components of the scene, as of the last frame
    Shared<Object> lastOwner;  // after its burial: keeps `object` for tasks that still run on this component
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
