/*
 * Passes messages from broadcasters to the listeners of a key, both for typed code and for code
 * modules. The table holds a shared list for each key. Adding or removing a listener builds a new
 * list and puts it in place of the old one, so a running broadcast goes on with the list it began
 * with. A broadcast first drops listeners whose owner is gone, then checks the message against the
 * signatures, and only then calls the listeners in turn.
 */
#include "ui/messenger.h"

namespace {

using Internal = MessengerInternal;

bool IsSame(const ValueType& a, const ValueType& b) {
    if (&a == &b) return true;
    if (a.kind != b.kind) return false;
    switch (a.kind) {
        // For these four the kind is enough, whatever C++ type is behind it. Other kinds, such as
        // objects, must have the same C++ type too.
        case Kind::Bool:
        case Kind::Int:
        case Kind::Float:
        case Kind::Text: return true;
        default: return *a.cpp == *b.cpp;
    }
}

std::string NameOf(const ValueType& type) {
    switch (type.kind) {
        case Kind::None: return "nothing";
        case Kind::Bool: return "bool";
        case Kind::Int: return "int";
        case Kind::Float: return "float";
        case Kind::Text: return "text";
        default: return ReadableName(*type.cpp);
    }
}

}  // namespace

decltype(Internal::eventTable) Internal::eventTable;
static StepHook forget(Phase::Shutdown, &Internal::Forget);

bool Internal::Signature::operator==(const Signature& other) const {
    return this == &other ||
           (IsSame(*result, *other.result) &&
            std::ranges::equal(arguments, other.arguments, [](auto* a, auto* b) { return IsSame(*a, *b); }));
}

std::string Internal::Signature::Name() const {
    std::string name;
    for (auto* type : arguments) name += (name.empty() ? "" : ", ") + NameOf(*type);
    // Gives texts such as "(int, text) -> bool"; without a result the arrow is left out.
    return "(" + name + ")" + (result->kind == Kind::None ? "" : " -> " + NameOf(*result));
}

bool Internal::Message::Fits(const Signature& signature) const {
    // The count is compared first, so that the loop below stays within the signature's arguments.
    if (count != signature.arguments.size() || !IsSame(*resultType, *signature.result)) return false;
    for (size_t i = 0; i < count; ++i) {
        auto& wanted = *signature.arguments[i];
        bool isUntyped = types[i]->kind == Kind::Any;
        // A value without a declared type is judged by itself, and refused if MatchQuality gives
        // 0. A declared type has to be the very same, so an int doesn't pass where a float is
        // wanted.
        if (isUntyped ? !MatchQuality(wanted, values[i]) : !IsSame(wanted, *types[i])) return false;
    }
    return true;
}

void Internal::Put(std::string_view key, std::shared_ptr<List> list) {
    auto found = eventTable.find(key);
    if (found != eventTable.end()) found->second = std::move(list);
    else eventTable.emplace(key, std::move(list));
}

Internal::Token Internal::AddListener(std::string_view key, Listener listener) {
    auto current = GetInvocationList(key);
    // This may throw, and runs before the new list is built, so a refused listener leaves the
    // others registered as they were.
    if (current) OnListenerAdding(key, *current, listener);
    auto list = current ? std::make_shared<List>(*current) : std::make_shared<List>();
    static Token lastToken = 0;
    listener.token = ++lastToken;
    // A listener without a callable isn't stored, but its key is still put into the table,
    // possibly with an empty list. A broadcast to such a key throws in CheckSignatures.
    if (listener.callable) list->push_back(std::move(listener));
    Put(key, std::move(list));
    return lastToken;
}

// Throws if the signature differs from that of the other listeners.
void Internal::OnListenerAdding(std::string_view key, const List& current, const Listener& added) {
    if (!added.signature) return;
    for (auto& listener : current) {
        // A listener without a signature goes with any other, so only pairs that both have one are
        // compared.
        if (!listener.signature || *listener.signature == *added.signature) continue;
        throw ListenerException("Attempting to add listener with inconsistent signature for event type " +
                                std::string(key) + ". Current listeners have type " + listener.signature->Name() +
                                " and listener being added has type " + added.signature->Name());
    }
}

void Internal::RemoveListener(std::string_view key, const Signature* signature,
                              const std::function<bool(const Listener&)>& isMeant) {
    auto current = GetInvocationList(key);
    if (!current || current->empty()) return;
    auto list = std::make_shared<List>(*current);
    // Searched from the back, so the latest match goes, and only that one. A function that was
    // added twice has to be removed twice.
    auto found = std::find_if(list->rbegin(), list->rend(), [&](auto& listener) {
        return isMeant(listener) && (!signature || !listener.signature || *signature == *listener.signature);
    });
    if (found == list->rend()) return;
    // The base of a reverse iterator points one past its element, hence the step before the
    // conversion.
    list->erase(std::next(found).base());
    // The last listener takes the key along. If an empty list stayed behind, the next broadcast
    // would throw instead of finding nobody.
    if (list->empty()) eventTable.erase(eventTable.find(key));
    else Put(key, std::move(list));
}

void Internal::RemoveAllListener() {
    // Keys that begin with "Main_" outlast this call; their listeners have to be removed one by
    // one or go with their owners.
    std::erase_if(eventTable, [](auto& entry) { return !entry.first.starts_with("Main_"); });
}

// The current listeners, without those whose owner is gone; null if there are none.
std::shared_ptr<const Internal::List> Internal::GetInvocationList(std::string_view key) {
    auto found = eventTable.find(key);
    if (found == eventTable.end()) return nullptr;
    // The usual case, which needs no copy.
    if (std::ranges::none_of(*found->second, &Listener::IsGone)) return found->second;
    // The old list isn't changed in place, because a broadcast further up the call stack may be
    // walking through it.
    auto list = std::make_shared<List>(*found->second);
    std::erase_if(*list, [](auto& listener) { return listener.IsGone(); });
    if (list->empty()) {
        eventTable.erase(found);
        return nullptr;
    }
    found->second = list;
    return list;
}

// Whether anybody is registered.
bool Internal::OnBroadcasting(std::string_view key, MessengerMode mode) {
    if (eventTable.contains(key)) return true;
    if (mode == MessengerMode::REQUIRE_LISTENER)
        Log("Broadcasting message " + std::string(key) + " but no listener found.");
    return false;
}

void Internal::CheckSignatures(std::string_view key, const List& listeners, const Message& message) {
    // Reached when the key is registered but no listener with a callable was ever stored in its
    // list.
    if (listeners.empty())
        throw BroadcastException("Broadcasting message " + std::string(key) +
                                 " but listeners have a different signature than the broadcaster.");
    const Signature* checked = nullptr;
    for (auto& listener : listeners) {
        // Neighbours often share one signature object, and it needs to be checked only once in a
        // row.
        if (!listener.signature || listener.signature == checked) continue;
        checked = listener.signature;
        if (!message.Fits(*checked))
            throw BadValue("Broadcast of " + std::string(key) + " to listeners that take " + checked->Name());
    }
}

void Internal::Broadcast(std::string_view key, const Message& message) {
    // This must come before OnBroadcasting. It erases a key whose listeners are all gone, so that
    // a key which is still in the table means that the list isn't null.
    auto listeners = GetInvocationList(key);
    if (!OnBroadcasting(key, message.mode)) return;
    // The whole list is checked before the first call, so a message that one listener can't take
    // reaches none of them.
    CheckSignatures(key, *listeners, message);
    Arguments arguments(message.values.data(), message.count);
    // A listener that is added during the broadcast isn't in this list and misses the message; one
    // that is removed meanwhile is still in it.
    for (auto& listener : *listeners) {
        if (listener.IsGone()) continue;  // since the broadcast began
        auto tell = [&] {
            Value answer = listener.callable->Call(arguments);
            // Runs once for each listener that answers, in the order in which they were added, so
            // the receiver must cope with several answers or with none.
            if (message.result) message.result(answer);
        };
        if (listener.IsOfModule()) Guarded("listener to " + std::string(key), tell);
        else tell();
    }
}

// ---------- What code modules call: Messenger.Broadcast("Lesson_Done", 3, MessengerMode.DONT_REQUIRE_LISTENER)

namespace {

// The modes are objects, since a number could also be an argument.
struct ModeForModules : Object {
    MessengerMode mode;
    explicit ModeForModules(MessengerMode mode) : mode(mode) {}
};
struct ModesForModules {
    static inline Shared<ModeForModules> DONT_REQUIRE_LISTENER =
        Make<ModeForModules>(MessengerMode::DONT_REQUIRE_LISTENER);
    static inline Shared<ModeForModules> REQUIRE_LISTENER = Make<ModeForModules>(MessengerMode::REQUIRE_LISTENER);
};

struct MessengerForModules {
    using Any = const Value&;
    using Key = const std::string&;

    static std::shared_ptr<Callable> ToFunction(Any value) {
        if (auto* function = value.As<std::shared_ptr<Callable>>()) return *function;
        ThrowBadValue("function", value);
    }
    // The listener is removed with its owner, if it has one.
    static void AddListener(Key key, Any function, Component* owner) {
        Internal::AddListener(key, {.owner = owner, .owned = owner != nullptr, .callable = ToFunction(function)});
    }
    static void RemoveListener(Key key, Any function) {
        // Functions are compared by identity, so the module has to pass the same function object
        // that it added; another one with the same code removes nothing. The null signature leaves
        // signatures out of the search.
        Internal::RemoveListener(key, nullptr,
                                 [f = ToFunction(function)](auto& listener) { return listener.callable == f; });
    }
    static void RemoveAllListener() { Internal::RemoveAllListener(); }

    static void Send(Key key, std::initializer_list<std::reference_wrapper<const Value>> values) {
        Internal::Message message;
        for (const Value& value : values) {
            auto* object = value.As<Shared<Object>>();
            // A mode is recognised by its type and not by its place. Broadcast("Lesson_Done", 3,
            // MessengerMode.DONT_REQUIRE_LISTENER) comes in with two values, of which 3 becomes
            // the only argument and the other sets the mode.
            if (auto* mode = object ? dynamic_cast<ModeForModules*>(object->Get()) : nullptr) message.Take(mode->mode);
            else message.Take(value);
        }
        Internal::Broadcast(key, message);
    }
    static void Broadcast(Key key) { Send(key, {}); }
    static void Broadcast(Key key, Any a) { Send(key, {a}); }
    static void Broadcast(Key key, Any a, Any b) { Send(key, {a, b}); }
    static void Broadcast(Key key, Any a, Any b, Any c) { Send(key, {a, b, c}); }
    // The last value gets no special treatment: if it isn't a mode object, it is sent as a fourth
    // argument.
    static void Broadcast(Key key, Any a, Any b, Any c, Any mode) { Send(key, {a, b, c, mode}); }
};

}  // namespace

SC_RECORD(ModeForModules)
SC_STATIC(ModesForModules, DONT_REQUIRE_LISTENER, REQUIRE_LISTENER)
SC_ALIAS("MessengerMode", ModesForModules)
SC_STATIC(MessengerForModules, AddListener, RemoveListener, RemoveAllListener, (Broadcast, const std::string&),
          (Broadcast, const std::string&, const Value&), (Broadcast, const std::string&, const Value&, const Value&),
          (Broadcast, const std::string&, const Value&, const Value&, const Value&),
          (Broadcast, const std::string&, const Value&, const Value&, const Value&, const Value&))
SC_DEFAULTS(MessengerForModules, AddListener, static_cast<Component*>(nullptr))
SC_ALIAS("Messenger", MessengerForModules)
