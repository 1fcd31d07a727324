/*
 * Does the work of events that doesn't depend on their argument types. An event has bindings,
 * which come from scene files and are called by name, and a shared list of listeners. While the
 * event is raised, a snapshot holds the same list, so a change here replaces the list with an
 * edited copy, except that an insertion goes in place if nobody else holds it. Tokens from a
 * rising counter identify listeners for removal.
 */
#include "engine/core/event.h"

#include "engine/core/messages.h"

namespace engine {

void Binding::Call(Arguments eventArguments) const {
    Object* object = target;
    if (!object) return;
    Arguments arguments = live ? eventArguments : argument.IsEmpty() ? Arguments() : Arguments(&argument, 1);
    Guarded(object->Type().name + "." + method, [&] {
        if (!CallAndStart(*object, method, arguments)) LogWarning(object->Type().name + " has no method " + method);
    });
}

std::vector<Binding> ToBindings(const Value& list) {
    std::vector<Binding> bindings;
    for (size_t i = 0; auto* item = Element(list, i); ++i) {
        auto* parts = item->As<std::shared_ptr<ValueList>>();
        if (!parts || (*parts)->size() != 4) ThrowBadValue("binding", *item);
        auto& p = **parts;
        // An empty or destroyed target gives a null reference instead of an error; the binding
        // stays in the list, and its Call does nothing.
        bindings.push_back({Ref<Object>(ToObject(p[0], typeid(Object))), ToText(p[1]), p[2], ToBool(p[3])});
    }
    return bindings;
}

Value FromBindings(const std::vector<Binding>& bindings) {
    auto list = std::make_shared<ValueList>();
    for (auto& b : bindings) list->push_back(std::make_shared<ValueList>(ValueList{b.target.Peek(), b.method, b.argument, b.live}));
    return list;
}

// The copy gets a list of its own; sharing it would make later changes depend on who else holds
// it.
EventBase::EventBase(const EventBase& other)
    : bindings(other.bindings), listeners(std::make_shared<List>(*other.listeners)), lastToken(other.lastToken) {}

EventBase& EventBase::operator=(const EventBase& other) {
    bindings = other.bindings;
    listeners = std::make_shared<List>(*other.listeners);
    // The counter must not fall, or a token handed out earlier could be issued again: with 7 here
    // and 4 in the other, the next is 8.
    lastToken = std::max(lastToken, other.lastToken);
    return *this;
}

template <class F> void EventBase::Edit(F change) {
    auto copy = std::make_shared<List>(*listeners);  // a snapshot that is being called must not change
    std::erase_if(*copy, [](auto& l) { return l.IsOver(); });
    change(*copy);
    listeners = std::move(copy);
}

template <class F> void EventBase::RemoveLast(F matches) {
    Edit([&](List& list) {
        auto found = std::find_if(list.rbegin(), list.rend(), matches);
        // A reverse iterator's base() is one place behind its element, so stepping on once before
        // base() gives the element that was found.
        if (found != list.rend()) list.erase(std::next(found).base());
    });
}

EventBase::Token EventBase::Insert(Listener listener) {
    listener.token = ++lastToken;
    bool isFull = listeners->size() == listeners->capacity();  // time to drop those whose owner is gone
    if (listeners.use_count() == 1 && !isFull) listeners->push_back(std::move(listener));
    else Edit([&](List& list) { list.push_back(std::move(listener)); });
    return lastToken;
}

void EventBase::Remove(Token token) {
    RemoveLast([&](auto& l) { return l.token == token; });
}
void EventBase::RemoveMethod(const Object* target, const MethodName& method) {
    RemoveLast([&](auto& l) { return l.owner == Ref<const Object>(target) && l.method == method; });
}
void EventBase::RemoveCallable(const std::shared_ptr<Callable>& callable) {
    RemoveLast([&](auto& l) { return l.callable == callable; });
}
void EventBase::RemoveAllOf(const Object* owner) {
    // A null owner matches the listeners that were added without one, since both have the zero
    // handle.
    Edit([&](List& list) { std::erase_if(list, [&](auto& l) { return l.owner == Ref<const Object>(owner); }); });
}
void EventBase::RemoveAll() { listeners = std::make_shared<List>(); }

void EventBase::CallBindings(Arguments arguments) const {
    for (auto& binding : std::vector(bindings)) binding.Call(arguments);  // a call may change the list
}

}  // namespace engine
