#pragma once
#include "engine/base/result.h"
#include "engine/core/registry.h"

namespace engine {

// A JSON text as a tree. Objects keep the order of their members. Looking up a missing member gives a missing `Json`,
// at any depth: `reply["data"]["list"][0]["id"]`.
class Json {
public:
    enum class Kind { Missing, Null, Bool, Int, Int64, Real, Text, List, Object };  // Int: fits 32 bits

    Json() = default;
    explicit Json(Value value) : value(std::move(value)), missing(false) {}
    static Result<Json> Parse(std::string_view text);

    Kind GetKind() const;
    bool IsMissing() const { return missing; }
    bool IsObject() const { return GetKind() == Kind::Object; }
    bool IsList() const { return GetKind() == Kind::List; }

    size_t Count() const;  // of items or members
    Json operator[](size_t index) const;
    Json operator[](std::string_view member) const;
    const std::string& MemberName(size_t index) const;  // of an object

    // A number, text, list or described record; throws BadValue when it is something else.
    template <class T> T To() const { return Conversion<T>::Get(value); }
    // The same tree as scripts see it.
    const Value& Get() const { return value; }

private:
    Value value;
    bool missing = true;
};

template <> struct Conversion<Json> {
    static constexpr Kind kind = Kind::Any;
    static Json Get(const Value& v) { return v.IsEmpty() ? Json() : Json(v); }
    static Value Put(const Json& json) { return json.Get(); }
};

// Passes on the objects in a long list one by one, so that the list is never in memory as a whole tree.
Result<> ReadJsonItems(std::string_view text, const std::function<void(const Value&)>& take);

// Without blanks. Records are written with all their described fields, private ones too, in the order of the description;
// enums as numbers.
std::string WriteJson(const Value& value);
std::string WriteJson(const void* data, const ValueType& type);
template <class T> std::string ToJson(const T& data) { return WriteJson(&data, ValueTypeOf<T>()); }

// A described record, or a list or map of them. Members that are missing or null leave the field's default.
Result<> ReadJson(std::string_view text, void* data, const ValueType& type);
template <class T> Result<T> FromJson(std::string_view text) {
    T data{};
    if (auto read = ReadJson(text, &data, ValueTypeOf<T>()); !read) return read.Error();
    return data;
}

}  // namespace engine
