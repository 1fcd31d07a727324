#pragma once
#include "engine/core/registry.h"

namespace engine {

// A listener from a scene file: a method of an object, called with no argument, a constant, or the event's own (`live`).
struct Binding {
    Ref<Object> target;
    std::string method;
    Value argument;
    bool live = false;

    void Call(Arguments eventArguments) const;
};
// As a list of lists {target, method, argument, live}.
std::vector<Binding> ToBindings(const Value&);
Value FromBindings(const std::vector<Binding>&);

// The bytes of a method pointer, by which its listener is found again when it is removed.
using MethodName = std::array<char, 16>;
template <class M> MethodName MethodNameOf(M method) {
    MethodName name{};
    static_assert(sizeof method <= sizeof name);
    std::memcpy(name.data(), &method, sizeof method);
    return name;
}

// The common part of all events, through which scene files and scripts use them.
class EventBase {
public:
    using Token = uint64_t;

    // Listeners from scene files and templates; `RemoveAll` keeps them.
    std::vector<Binding> bindings;

    EventBase() : listeners(std::make_shared<List>()) {}
    EventBase(const EventBase&);
    EventBase& operator=(const EventBase&);
    virtual ~EventBase() = default;

    virtual void AddCallable(std::shared_ptr<Callable>) = 0;
    virtual void RaiseWith(Arguments) = 0;

    void Remove(Token);
    void RemoveCallable(const std::shared_ptr<Callable>&);
    void RemoveAllOf(const Object* owner);
    void RemoveAll();
    bool IsEmpty() const { return !Count(); }
    size_t Count() const { return listeners->size() + bindings.size(); }

protected:
    struct Listener {
        Ref<const Object> owner;
        bool owned;
        MethodName method;
        std::shared_ptr<const void> function;  // a `Function` of the event's own signature
        std::shared_ptr<Callable> callable;
        Token token = 0;

        bool IsOver() const { return owned && !owner; }
    };
    using List = std::vector<Listener>;

    Token Insert(Listener);
    void RemoveMethod(const Object* target, const MethodName&);
    void CallBindings(Arguments) const;

    std::shared_ptr<List> listeners;

private:
    template <class F> void Edit(F change);
    template <class F> void RemoveLast(F matches);

    Token lastToken = 0;
};

// Calls its listeners at once, in the order in which they were added. It calls a snapshot: a listener may add or remove
// listeners, raise the event again, or destroy the event's owner. Listeners whose owner is gone are skipped and
// dropped. If one throws, that is logged, and the others are still called. The same listener may be added twice;
// removing it takes out the last one.
template <class... A> class Event : public EventBase {
public:
    using Function = std::function<void(A...)>;
    using EventBase::Remove;

    // To remove the listener, call `Remove` with the same target and method.
    template <class T, class C> void Add(T* target, void (C::*method)(A...)) {
        Insert({target, true, MethodNameOf(method), Keep([target, method](A... a) { (target->*method)(a...); }), {}});
    }
    // The listener ends with its owner.
    Token Add(const Object* owner, Function listener) { return Insert({owner, true, {}, Keep(std::move(listener)), {}}); }
    Token Add(Function listener) { return Insert({{}, false, {}, Keep(std::move(listener)), {}}); }

    template <class T, class C> void Remove(T* target, void (C::*method)(A...)) { RemoveMethod(target, MethodNameOf(method)); }

    void operator()(A... arguments) {
        auto snapshot = listeners;
        if (!bindings.empty()) {
            Value values[sizeof...(A) + 1] = {Conversion<std::decay_t<A>>::Put(arguments)...};
            CallBindings({values, sizeof...(A)});
        }
        for (auto& l : *snapshot)
            if (!l.IsOver()) Guarded("event listener", [&] { (*static_cast<const Function*>(l.function.get()))(arguments...); });
    }

    void AddCallable(std::shared_ptr<Callable> callable) override {
        auto function = Conversion<Function>::Get(Value(callable));
        Insert({{}, false, {}, Keep(std::move(function)), std::move(callable)});
    }
    void RaiseWith(Arguments arguments) override { RaiseWith(arguments, std::index_sequence_for<A...>()); }

private:
    static std::shared_ptr<const void> Keep(Function function) { return std::make_shared<Function>(std::move(function)); }
    template <size_t... I> void RaiseWith(Arguments a, std::index_sequence<I...>) {
        if (a.size() < sizeof...(A)) throw BadValue("too few arguments for this event");
        (*this)(Conversion<std::decay_t<A>>::Get(a[I])...);
    }
};

template <class... A> struct Conversion<Event<A...>> {
    static constexpr Kind kind = Kind::Event;
    static Event<A...> Get(const Value& v) {
        Event<A...> event;
        Load(event, v);
        return event;
    }
    static void Load(Event<A...>& event, const Value& v) { event.bindings = ToBindings(v); }
    static Value Put(const Event<A...>& event) { return FromBindings(event.bindings); }
};

}  // namespace engine
