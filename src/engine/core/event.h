#pragma once
#include "engine/core/registry.h"

namespace engine {

// A handler that a scene file names: a method of an object there, with no argument, one constant, or what the event
// itself carries.
struct Binding {
    Ref<Object> target;
    std::string method;
    Value argument;
    bool live = false;

    void Call(Arguments eventArguments) const;
};
Binding ToBinding(const Value&);  // from {target, method, argument, live} as a list
Value FromBinding(const Binding&);

// What events of all signatures share, for scene files and scripts.
class EventBase {
public:
    // From scene files and templates: they stay when code removes all listeners.
    std::vector<Binding> bindings;

    virtual ~EventBase() = default;
    virtual void AddCallable(std::shared_ptr<Callable>) = 0;
    virtual void RemoveCallable(const std::shared_ptr<Callable>&) = 0;
    virtual void RaiseWith(Arguments) = 0;
    virtual void RemoveAll() = 0;
};

// By which a method that listens is found again when it is to be removed.
using MethodName = std::array<char, 16>;
template <class M> MethodName MethodNameOf(M method) {
    MethodName name{};
    static_assert(sizeof method <= sizeof name);
    std::memcpy(name.data(), &method, sizeof method);
    return name;
}

// Listeners in the order in which they came. They are called at once, from a snapshot: a listener may add, remove,
// raise again, or end the owner of the event. Those whose owner is gone are skipped and dropped. One that throws is
// logged, and the others still hear. The same listener may be added twice; removing takes the last equal one.
template <class... A> class Event : public EventBase {
public:
    using Function = std::function<void(A...)>;
    using Token = uint64_t;

    Event() = default;
    Event(const Event& other) : EventBase(other), listeners(std::make_shared<List>(*other.listeners)) {}
    Event& operator=(const Event& other) {
        bindings = other.bindings;
        listeners = std::make_shared<List>(*other.listeners);
        return *this;
    }

    // Equal to a later `Remove` of the same target and method.
    template <class T, class C> void Add(T* target, void (C::*method)(A...)) {
        Insert({target, true, MethodNameOf(method), ++lastToken, [target, method](A... a) { (target->*method)(a...); }, {}});
    }
    // Ends with its owner.
    Token Add(const Object* owner, Function listener) { return Insert({owner, true, {}, ++lastToken, std::move(listener), {}}); }
    Token Add(Function listener) { return Insert({{}, false, {}, ++lastToken, std::move(listener), {}}); }

    template <class T, class C> void Remove(T* target, void (C::*method)(A...)) {
        auto name = MethodNameOf(method);
        RemoveLast([&](const Listener& l) { return l.owner == Ref<const Object>(target) && l.method == name; });
    }
    void Remove(Token token) {
        RemoveLast([&](const Listener& l) { return l.token == token; });
    }
    void RemoveAllOf(const Object* owner) {
        Edit([&](List& list) { std::erase_if(list, [&](auto& l) { return l.owner == Ref<const Object>(owner); }); });
    }
    void RemoveAll() override { listeners = std::make_shared<List>(); }
    bool IsEmpty() const { return listeners->empty() && bindings.empty(); }
    size_t Count() const { return listeners->size() + bindings.size(); }

    void operator()(A... arguments) {
        auto snapshot = listeners;
        if (!bindings.empty()) {
            auto bound = bindings;
            Value values[sizeof...(A) + 1] = {Conversion<std::decay_t<A>>::Put(arguments)...};
            for (auto& binding : bound) binding.Call({values, sizeof...(A)});
        }
        for (auto& l : *snapshot) {
            if (l.owned && !l.owner) continue;
            Guarded("event listener", [&] { l.function(arguments...); });
        }
    }

    void AddCallable(std::shared_ptr<Callable> callable) override {
        auto function = Conversion<Function>::Get(Value(callable));
        Insert({{}, false, {}, ++lastToken, std::move(function), std::move(callable)});
    }
    void RemoveCallable(const std::shared_ptr<Callable>& callable) override {
        RemoveLast([&](const Listener& l) { return l.callable == callable; });
    }
    void RaiseWith(Arguments arguments) override { RaiseWith(arguments, std::index_sequence_for<A...>()); }

private:
    struct Listener {
        Ref<const Object> owner;
        bool owned;
        MethodName method;
        Token token;
        Function function;
        std::shared_ptr<Callable> callable;
    };
    using List = std::vector<Listener>;

    template <class F> void Edit(F change) {
        auto copy = std::make_shared<List>(*listeners);  // a snapshot that is being raised stays as it is
        std::erase_if(*copy, [](auto& l) { return l.owned && !l.owner; });
        change(*copy);
        listeners = std::move(copy);
    }
    Token Insert(Listener listener) {
        Token token = listener.token;
        bool isFull = listeners->size() == listeners->capacity();  // time to drop those whose owner is gone
        if (listeners.use_count() == 1 && !isFull) listeners->push_back(std::move(listener));
        else Edit([&](List& list) { list.push_back(std::move(listener)); });
        return token;
    }
    template <class F> void RemoveLast(F matches) {
        Edit([&](List& list) {
            auto found = std::find_if(list.rbegin(), list.rend(), matches);
            if (found != list.rend()) list.erase(std::next(found).base());
        });
    }
    template <size_t... I> void RaiseWith(Arguments a, std::index_sequence<I...>) {
        if (a.size() < sizeof...(A)) throw BadValue("too few arguments for this event");
        (*this)(Conversion<std::decay_t<A>>::Get(a[I])...);
    }

    std::shared_ptr<List> listeners = std::make_shared<List>();
    Token lastToken = 0;
};

template <class... A> struct Conversion<Event<A...>> {
    static constexpr Kind kind = Kind::Event;
    static Event<A...> Get(const Value& v) {
        Event<A...> event;
        Load(event, v);
        return event;
    }
    // A list of bindings, each as `FromBinding` gives it.
    static void Load(Event<A...>& event, const Value& v) {
        event.bindings.clear();
        for (size_t i = 0; auto* e = Element(v, i); ++i) event.bindings.push_back(ToBinding(*e));
    }
    static Value Put(const Event<A...>& event) {
        auto list = std::make_shared<ValueList>();
        for (auto& binding : event.bindings) list->push_back(FromBinding(binding));
        return list;
    }
};

}  // namespace engine
