#pragma once
#include "engine/prelude.h"

enum class MessengerMode { DONT_REQUIRE_LISTENER, REQUIRE_LISTENER };

// The table behind `Messenger`, for all argument types alike, and what code modules use.
class MessengerInternal {
public:
    static constexpr MessengerMode DEFAULT_MODE = MessengerMode::REQUIRE_LISTENER;

    struct ListenerException : std::runtime_error {
        using runtime_error::runtime_error;
    };
    struct BroadcastException : std::runtime_error {
        using runtime_error::runtime_error;
    };

    // The types that a listener takes and returns. They are the same for all listeners of a key, except those of modules,
    // which have no types and take anything.
    struct Signature {
        const ValueType* result;
        std::vector<const ValueType*> arguments;

        bool operator==(const Signature&) const;
        std::string Name() const;  // "(text, int)"
    };
    template <class R, class... A> static const Signature& SignatureOf() {
        static const Signature signature{&ValueTypeOf<R>(), {&ValueTypeOf<std::decay_t<A>>()...}};
        return signature;
    }

    using Token = uint64_t;
    struct Listener {
        Ref<const Object> owner;
        bool owned = false;
        MethodName method{};
        const Signature* signature = nullptr;
        std::shared_ptr<Callable> callable;
        Token token = 0;

        bool IsGone() const { return owned && !owner; }
        bool IsOfModule() const { return !signature; }
    };
    // A broadcast, collected argument by argument.
    struct Message {
        MessengerMode mode = DEFAULT_MODE;
        std::function<void(const Value&)> result;
        const ValueType* resultType = &ValueTypeOf<void>();
        std::array<const ValueType*, 3> types;
        std::array<Value, 3> values;
        size_t count = 0;

        void Take(MessengerMode m) { mode = m; }
        template <class R> void Take(const std::function<void(R)>& f) {
            resultType = &ValueTypeOf<std::decay_t<R>>();
            result = [f](const Value& value) { f(Conversion<std::decay_t<R>>::Get(value)); };
        }
        template <class T> void Take(const T& value) {
            types.at(count) = &ValueTypeOf<std::decay_t<const T>>();
            values[count++] = Conversion<std::decay_t<const T>>::Put(value);
        }
        bool Fits(const Signature&) const;
    };

    static Token AddListener(std::string_view key, Listener listener);
    static void RemoveListener(std::string_view key, const Signature* signature,
                               const std::function<bool(const Listener&)>& isMeant);
    static void RemoveAllListener();
    static void Broadcast(std::string_view key, const Message&);
    static void Forget() { eventTable.clear(); }

private:
    using List = std::vector<Listener>;
    // Lists are replaced rather than changed, since a broadcast may be reading them.
    static std::map<std::string, std::shared_ptr<List>, std::less<>> eventTable;

    static void Put(std::string_view key, std::shared_ptr<List>);
    static std::shared_ptr<const List> GetInvocationList(std::string_view key);
    static void OnListenerAdding(std::string_view key, const List& current, const Listener& added);
    static bool OnBroadcasting(std::string_view key, MessengerMode);
    static void CheckSignatures(std::string_view key, const List&, const Message&);
};

// Calls everybody who listens for a key, at once and in the order in which they registered; neither side needs a
// reference to the other. Keys that several classes use are in `base/message_keys.h`.
//
//   Messenger::AddListener(MsgConst::UpdateGold, this, &MainView::ShowGold);
//   Messenger::AddListener(MsgConst::ReloadDownload, this, [this](const std::string& url, int id) { … });
//   Messenger::Broadcast(MsgConst::ReloadDownload, url, 12);
//
// A listener takes up to three arguments, of the same types as in the broadcast: bool, whole number, decimal, text, scene
// object, map of text to text … All listeners of a key take the same types; anything else throws. A listener is removed
// with its owner. An exception in a listener ends the broadcast and reaches the broadcaster; in a module's listener it is
// only logged, and the others are still called.
// A broadcast may end with a `MessengerMode`, and with a `std::function<void(R)>` that takes each listener's answer.
class Messenger {
public:
    using Token = MessengerInternal::Token;

    template <class T, class C, class R, class... A>
    static void AddListener(std::string_view key, T* owner, R (C::*method)(A...)) {
        Add(key, owner, std::function<R(A...)>([owner, method](A... a) { return (owner->*method)(a...); }),
            MethodNameOf(method));
    }
    // `A` is only needed if the handler doesn't state its types: AddListener<int>(key, this, [](auto number) { … }). The
    // token is for `RemoveListener`.
    template <class... A, class F> static Token AddListener(std::string_view key, const Object* owner, F handler) {
        if constexpr (sizeof...(A) > 0) return Add(key, owner, std::function<void(A...)>(std::move(handler)));
        else return Add(key, owner, std::function(std::move(handler)));
    }
    // A listener without an owner, which is never removed by itself.
    template <class... A, class F> static Token AddListener(std::string_view key, F handler) {
        return AddListener<A...>(key, static_cast<const Object*>(nullptr), std::move(handler));
    }

    // Removes the latest listener that is equal, if there is one.
    template <class T, class C, class R, class... A>
    static void RemoveListener(std::string_view key, T* owner, R (C::*method)(A...)) {
        MessengerInternal::RemoveListener(key, &MessengerInternal::SignatureOf<R, A...>(), [&](auto& listener) {
            return listener.owner == Ref<const Object>(owner) && listener.method == MethodNameOf(method);
        });
    }
    static void RemoveListener(std::string_view key, Token token) {
        MessengerInternal::RemoveListener(key, nullptr, [&](auto& listener) { return listener.token == token; });
    }
    // For all keys except those that begin with "Main_".
    static void RemoveAllListener() { MessengerInternal::RemoveAllListener(); }

    template <class... A> static void Broadcast(std::string_view key, const A&... arguments) {
        MessengerInternal::Message message;
        (message.Take(arguments), ...);
        MessengerInternal::Broadcast(key, message);
    }

private:
    template <class R, class... A>
    static Token Add(std::string_view key, const Object* owner, std::function<R(A...)> f,
                     MethodName method = {}) {
        static_assert(sizeof...(A) <= 3, "a message has three arguments at most");
        Value callable = Conversion<std::function<R(A...)>>::Put(f);
        auto* held = callable.As<std::shared_ptr<Callable>>();
        return MessengerInternal::AddListener(
            key, {owner, owner != nullptr, method, &MessengerInternal::SignatureOf<R, A...>(), held ? *held : nullptr});
    }
};
