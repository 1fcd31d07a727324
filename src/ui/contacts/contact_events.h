#pragma once
#include "engine/physics/collider.h"
#include "engine/prelude.h"

// The other object of a contact, and where it was at that moment.
struct UniversalEventArgs {
    Ref<SceneObject> target;
    Vec3 position;

    UniversalEventArgs() = default;
    explicit UniversalEventArgs(SceneObject* target) : target(target), position(target ? target->Position() : Vec3()) {}
    template <class T> T* GetComponent() const { return target ? target->Get<T>() : nullptr; }
    template <class T> void Destory() const {
        if (T* component = GetComponent<T>()) Destroy(component);
    }
};

// Contacts of all objects that carry a `UniversalTriggerListener`, for games that watch many of them. Subscribers get
// every contact, with the listener's object as sender, and pick theirs. When any of the listeners is destroyed, all
// subscribers are dropped, and have to subscribe again.
class TriggerEventSystem {
public:
    using ReciverEvent = Event<SceneObject*, const UniversalEventArgs&>;
    static inline ReciverEvent OnTriggerEnter2D, OnTriggerExit2D, OnTriggerStay2D, OnTriggerEnter, OnTriggerExit,
        OnTriggerStay;
    static void Dispose();
};

// The same for solid objects that touch, by `UniversalCollisionListener`.
class CollisionEventSystem {
public:
    using ReciverEvent = TriggerEventSystem::ReciverEvent;
    static inline ReciverEvent OnCollisionEnter2D, OnCollisionExit2D, OnCollisionStay2D, OnCollisionEnter,
        OnCollisionExit, OnCollisionStay;
    static void Dispose();
};

class UniversalTriggerListener : public Component {
public:
    void OnContactEnter(const Contact&) override;
    void OnContactStay(const Contact&) override;
    void OnContactExit(const Contact&) override;
    void OnDestroy() override { TriggerEventSystem::Dispose(); }
};
class UniversalCollisionListener : public Component {
public:
    void OnContactEnter(const Contact&) override;
    void OnContactStay(const Contact&) override;
    void OnContactExit(const Contact&) override;
    void OnDestroy() override { CollisionEventSystem::Dispose(); }
};
