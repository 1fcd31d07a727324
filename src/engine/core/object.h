#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <span>
#include <stdexcept>
#include <string_view>
#include <typeinfo>

namespace engine {

struct TypeInfo;
struct Value;
template <class T> class Ref;
template <class T> class Shared;

// Identifies an object for as long as the program runs; no two objects ever have the same one.
struct Handle {
    uint32_t index = 0, generation = 0;
    bool operator==(const Handle&) const = default;
    auto operator<=>(const Handle&) const = default;
};

// The base of everything that the registry, references and scripts can point at. There are two kinds of lifetime: scene
// objects and components belong to the scene and end when they are destroyed, even if something still points at them;
// everything else (assets, services, queues, clients) lives as long as a `Shared` holds it.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    const TypeInfo& Type() const;
    bool Is(const std::type_info& type) const;

    // Destroyed or unloaded: every reference to it reads as null. Running code may still use a destroyed object until
    // the end of the frame; from then on it is removed, even if a task keeps its memory.
    bool IsGone() const { return life >= Life::Gone; }
    bool IsRemoved() const { return life == Life::Removed; }
    // Destroyed; also true while contact-exit hooks see it as alive once more.
    bool IsLeaving() const { return life != Life::Alive; }

    // Calls a C++ or script method by name. False when there is no such method.
    virtual bool CallByName(std::string_view method, std::span<const Value> arguments, Value* result = nullptr);

    // Main thread only.
    Handle GetHandle() const;

    // True for scene objects and components, which a reference must not keep alive.
    virtual bool BelongsToScene() const { return false; }

    enum class Life : uint8_t { Alive, Leaving, Gone, Removed };

protected:
    Life life = Life::Alive;

private:
    template <class> friend class Shared;
    friend class World;
    friend struct WorldState;
    friend void Destroy(Object*);
    friend const TypeInfo& SetType(Object&, const TypeInfo&);
    void Release() const {
        if (owners.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }

    mutable const TypeInfo* type = nullptr;
    mutable Handle handle;
    mutable std::atomic<int> owners{0};
};

// The object behind a handle, even a destroyed one, until its memory is freed; null after that.
Object* FromHandle(Handle handle);

struct EmptyReference : std::runtime_error {
    using runtime_error::runtime_error;
};
[[noreturn]] void ThrowEmptyReference(const std::type_info& wanted);

// A weak reference, which reads as null once its object is gone. Two references are equal if they name the same object,
// gone or not. T may be incomplete, except to dereference or to construct from a pointer.
template <class T> class Ref {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(const T* object) : handle(object ? object->GetHandle() : Handle()) {}
    template <class U> requires std::is_base_of_v<T, U> Ref(const Ref<U>& other) : handle(other.GetHandle()) {}
    explicit Ref(Handle handle) : handle(handle) {}

    T* Get() const {
        T* object = Peek();
        return object && !object->IsGone() ? object : nullptr;
    }
    // Also finds an object that was destroyed in this frame.
    T* Peek() const { return static_cast<T*>(FromHandle(handle)); }
    T* operator->() const {
        T* object = Peek();
        if (!object || object->IsRemoved()) ThrowEmptyReference(typeid(T));
        return object;
    }
    T& operator*() const { return *operator->(); }
    operator T*() const { return Get(); }
    bool operator==(const Ref& other) const { return handle == other.handle; }
    template <class U> requires std::is_convertible_v<U*, const T*> bool operator==(U* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !Get(); }
    Handle GetHandle() const { return handle; }

private:
    Handle handle;
};

// Keeps its object's memory, but reads as null once the object is gone (an unloaded picture, say). T may be incomplete,
// except to dereference or to construct from a pointer.
template <class T> class Shared {
public:
    using Target = T;

    Shared() = default;
    Shared(std::nullptr_t) {}
    Shared(T* object) : object(const_cast<std::remove_const_t<T>*>(object)) { Hold(); }
    Shared(const Shared& other) : object(other.object) { Hold(); }
    Shared(Shared&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
    template <class U> requires(std::is_base_of_v<T, U> && !std::is_same_v<T, U>)
    Shared(const Shared<U>& other) : object(other.Peek()) { Hold(); }
    ~Shared() {
        if (object) object->Release();
    }
    Shared& operator=(Shared other) noexcept {
        std::swap(object, other.object);
        return *this;
    }

    T* Get() const { return object && !object->IsGone() ? Peek() : nullptr; }
    T* Peek() const { return static_cast<T*>(object); }
    T* operator->() const {
        if (T* alive = Get()) return alive;
        ThrowEmptyReference(typeid(T));
    }
    T& operator*() const { return *operator->(); }
    operator T*() const { return Get(); }
    bool operator==(const Shared& other) const { return object == other.object; }
    template <class U> requires std::is_convertible_v<U*, const T*> bool operator==(U* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !Get(); }

private:
    void Hold() const {
        if (object) object->owners.fetch_add(1, std::memory_order_relaxed);
    }
    Object* object = nullptr;
};

template <class T, class... A> Shared<T> Make(A&&... arguments) { return new T(std::forward<A>(arguments)...); }

}  // namespace engine

template <> struct std::hash<engine::Handle> {
    size_t operator()(engine::Handle h) const { return std::hash<uint64_t>()(uint64_t(h.generation) << 32 | h.index); }
};
template <class T> struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& r) const { return std::hash<engine::Handle>()(r.GetHandle()); }
};
