#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/math.h"
#include "engine/core/object.h"

namespace engine {

struct Value;
struct ValueType;
using ValueList = std::vector<Value>;
using ValueMap = std::vector<std::pair<std::string, Value>>;  // keeps the order of its members
using Arguments = std::span<const Value>;

// A script function, or any other that is known only at run time.
struct Callable {
    virtual ~Callable() = default;
    virtual Value Call(Arguments arguments) = 0;
};

// A list, map or record inside an object (or in a static, without an owner) that is read and changed in place.
struct Live {
    Shared<Object> owner;
    void* data = nullptr;
    const ValueType* type = nullptr;
};

// The common type for everything that is accessed by name: fields, messages, bindings, JSON, scripts. Scene objects and
// components are passed as `Handle`, all other objects as `Shared<Object>`.
struct Value : std::variant<std::monostate, bool, int64_t, double, std::string, Vec2, Vec3, Color, Rect, Handle,
                            Shared<Object>, std::shared_ptr<ValueList>, std::shared_ptr<ValueMap>,
                            std::shared_ptr<Callable>, Live> {
    using variant::variant;
    // Out of line, which saves compile time in every file.
    Value() noexcept;
    Value(const Value&);
    Value(Value&&) noexcept;
    Value(int number) : variant(int64_t(number)) {}
    Value(float number) : variant(double(number)) {}
    Value(const char* text) : variant(std::string(text)) {}
    Value(std::string_view text) : variant(std::string(text)) {}
    Value(Object* object);
    template <class T> requires std::is_base_of_v<Object, T> Value(T* object) : Value(static_cast<Object*>(object)) {}
    Value& operator=(const Value&);
    Value& operator=(Value&&) noexcept;
    ~Value();

    bool IsEmpty() const { return index() == 0; }
    template <class T> const T* As() const { return std::get_if<T>(this); }
};

// What kind of thing a value holds, for messages to people.
const char* NameOfKind(const Value& value);

}  // namespace engine
