/*
 * Passes contacts from listener components on to static events that any code can subscribe to.
 * Each handler hands its contact to `Tell` with the flat and the solid event for that moment, and
 * `Tell` fires at most one of them. The events belong to no object, so subscribers stay until they
 * are removed or a `Dispose` clears the whole group.
 */
#include "ui/contacts/contact_events.h"

namespace {

using Triggers = TriggerEventSystem;
using Collisions = CollisionEventSystem;

void Tell(const Component& listener, const Contact& contact, bool ofTriggers, Triggers::ReciverEvent& flat,
          Triggers::ReciverEvent& solid) {
    // Listeners are handed both kinds of contact. Each one drops the kind it isn't for, so an
    // object that carries both listeners reports a contact once.
    if (contact.isTrigger != ofTriggers || !contact.own) return;
    // The listener's own collider decides between flat and solid, not the other object's.
    auto& event = contact.own->dimension == Dimension::Flat ? flat : solid;
    // The arguments take the other object's position now, so it stays the same for subscribers if
    // that object moves later.
    event(listener.object, UniversalEventArgs(contact.otherObject));
}

}  // namespace

void UniversalTriggerListener::OnContactEnter(const Contact& c) {
    Tell(*this, c, true, Triggers::OnTriggerEnter2D, Triggers::OnTriggerEnter);
}
void UniversalTriggerListener::OnContactStay(const Contact& c) {
    Tell(*this, c, true, Triggers::OnTriggerStay2D, Triggers::OnTriggerStay);
}
void UniversalTriggerListener::OnContactExit(const Contact& c) {
    Tell(*this, c, true, Triggers::OnTriggerExit2D, Triggers::OnTriggerExit);
}

void UniversalCollisionListener::OnContactEnter(const Contact& c) {
    Tell(*this, c, false, Collisions::OnCollisionEnter2D, Collisions::OnCollisionEnter);
}
void UniversalCollisionListener::OnContactStay(const Contact& c) {
    Tell(*this, c, false, Collisions::OnCollisionStay2D, Collisions::OnCollisionStay);
}
void UniversalCollisionListener::OnContactExit(const Contact& c) {
    Tell(*this, c, false, Collisions::OnCollisionExit2D, Collisions::OnCollisionExit);
}

// Clears flat and solid events alike, whichever kind the destroyed listener used.
void TriggerEventSystem::Dispose() {
    for (auto* event :
         {&OnTriggerEnter2D, &OnTriggerExit2D, &OnTriggerStay2D, &OnTriggerEnter, &OnTriggerExit, &OnTriggerStay})
        event->RemoveAll();
}
void CollisionEventSystem::Dispose() {
    for (auto* event : {&OnCollisionEnter2D, &OnCollisionExit2D, &OnCollisionStay2D, &OnCollisionEnter,
                        &OnCollisionExit, &OnCollisionStay})
        event->RemoveAll();
}

SC_RECORD(UniversalEventArgs, target, position)
SC_STATIC(TriggerEventSystem, OnTriggerEnter2D, OnTriggerExit2D, OnTriggerStay2D, OnTriggerEnter, OnTriggerExit,
          OnTriggerStay, Dispose)
SC_STATIC(CollisionEventSystem, OnCollisionEnter2D, OnCollisionExit2D, OnCollisionStay2D, OnCollisionEnter,
          OnCollisionExit, OnCollisionStay, Dispose)
SC_CLASS(UniversalTriggerListener, Component)
SC_CLASS(UniversalCollisionListener, Component)
