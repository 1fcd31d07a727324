/*
 * Describes C++ classes at run time, so that fields and methods can be reached by name, with
 * arguments and results held in a `Value`. The SC_ macros create static `Registrar` objects that
 * link themselves into a list before main; the entry of a class carries a `Fill` function that
 * hands its members to a `TypeBuilder`, which fills a `TypeInfo`. `Conversion<T>` holds the rules
 * for one C++ type, and `TypeRow<T>` turns them into a plain `ValueType` table for code that isn't
 * a template. A call goes from a `Method` through its `Signature` to a `Thunk`, which restores the
 * function pointer, converts the arguments, calls, and converts the result back.
 */
#pragma once
#include <array>
#include <bit>
#include <cstring>
#include <functional>
#include <map>
#include <optional>

#include "engine/core/value.h"

// One line in a .cpp file, at global scope, describes a class for scene files, bindings, messages by name, JSON and
// scripts alike:
//
//   SC_CLASS(MessageBox, Component, title, ok, Show, Close, (Progress, float), (Progress, const std::string&))
//   SC_RECORD(Choice, label, points)            a plain struct
//   SC_STATIC(LevelSceneHelper, LoadLevel, Gold) a class of static members only
//   SC_DEFAULTS(MessageBox, Show, true, 0.5f)   defaults for the last arguments
//   SC_ALIAS("Old.Name", MessageBox)            a second name for the same class
//   SC_ORDER(MessageBox, -10)                   OnStart and the frame hooks run in this order; 0 by default
//   SC_ENUM(Align, Left, Center, Right)         in the header, after the enum
//
// Fields, methods and static members are told apart by their types; only overloads need brackets. `SC_PRIVATE;` inside
// the class opens its private members. Names are full names with "." between namespaces; `engine` is left out.

namespace engine {

enum class Kind : uint8_t {
    None, Bool, Int, Float, Text, Vec2, Vec3, Color, Rect, Enum, Ref, Shared, List, Map, Record, Function, Event, Any
};

// `name` is a view; SC_ENUM fills it from string literals, which live as long as the program.
struct EnumItem {
    std::string_view name;
    int64_t value;
};

// How a list or map is changed in place. Keys of a list are its positions, from 0.
struct ContainerOps {
    // The first argument is the container itself, a `std::vector` or `std::map`. Test a pointer
    // for null before the call: lists leave the four map functions null, and maps leave `at`,
    // `insert` and `erase` null.
    size_t (*size)(const void*);
    void (*clear)(void*);
    // Lists
    void* (*at)(void*, size_t);
    // A position past the end appends.
    void (*insert)(void*, size_t, const Value&);
    // A position past the end does nothing, whereas `at` throws `std::out_of_range` for it.
    void (*erase)(void*, size_t);
    // Maps
    void* (*find)(void*, const Value& key);
    // Replaces the element if the key exists.
    void (*put)(void*, const Value& key, const Value&);
    // A missing key is no error.
    void (*remove)(void*, const Value& key);
    // Appends to the list without clearing it, in the order of the map.
    void (*keys)(const void*, ValueList&);
};

// One for each C++ type that is used in a field or signature, shared by all classes.
struct ValueType {
    Kind kind;
    void (*load)(void* target, const Value&);  // throws BadValue
    void (*save)(const void* source, Value&);
    const std::type_info* cpp;                 // for Ref and Shared: the class that they point at
    const ValueType* element = nullptr;        // of lists and maps
    // Empty for types that aren't enums and for enums without SC_ENUM.
    std::span<const EnumItem> enums = {};
    // Null if the type can't be changed in place, which includes `std::vector<bool>`.
    const ContainerOps* container = nullptr;
};

struct BadValue : std::runtime_error {
    using runtime_error::runtime_error;
};

struct Method;
// Shared by all methods with the same C++ signature; what differs from method to method is kept in
// `Method`.
struct Signature {
    const ValueType* result;
    // `count` pointers to rows. The array behind it has one spare null entry, so that it exists
    // even for a method without arguments.
    const ValueType* const* arguments;
    int count;
    // Reads `count` arguments by index without looking at the size, so defaults must be filled in
    // before. A method that returns void leaves `result` as it was.
    void (*invoke)(const Method&, Object*, Arguments, Value& result);
};
struct Method {
    std::string_view name;
    const Signature* signature;
    // The raw bytes of a function pointer or of a pointer to member function. The latter takes two
    // machine words on common ABIs (address and adjustment of `this`), hence the array. The thunk
    // copies the bytes back into the exact type that they came from.
    void* function[2];
    bool isStatic;
    ValueList defaults = {};  // of the last arguments
};

// A field, or a property: methods `GetGold` and `SetGold` are the property "Gold" (and "gold"); `Text` (or `IsText`)
// and `SetText` are the property "text". A property hides the field of the same name, so that a write from outside goes
// through the setter.
struct Field {
    std::string_view name;
    const ValueType* type;
    // For classes derived from `Object` it counts from the `Object` part, for others from the
    // start of the class itself.
    std::ptrdiff_t offset;  // for a static field: its address
    bool isStatic;
    // Not owned: the `Method` must stay at its address while this field is in use, so a vector
    // that holds it must not grow.
    const Method* getter = nullptr;
    const Method* setter = nullptr;
    // The address of a static field carries no `const`, and `type` is the row of the type without
    // `const`. This flag is therefore what tells a writer to keep off.
    bool isConstant = false;

    bool IsProperty() const { return getter || setter; }
    // The address of a plain field. `owner` is an `Object` or a record.
    void* In(void* owner) const { return isStatic ? reinterpret_cast<void*>(offset) : static_cast<char*>(owner) + offset; }
    void Write(Object* object, const Value& value) const;
    void Read(Object* object, Value& value) const;
};

struct TypeInfo {
    std::string name;
    const std::type_info* cpp = nullptr;
    // Known as soon as the class describes itself, whereas `base` needs the description of the
    // other class to exist.
    const std::type_info* baseCpp = nullptr;
    const TypeInfo* base = nullptr;
    // Null for abstract classes, for those without a default constructor and for those outside the
    // `Object` tree, so test it before use. The function that DescribeClass sets returns a plain
    // `new` object.
    Object* (*create)(const TypeInfo&) = nullptr;
    uint32_t hooks = 0;  // which life-cycle methods a component class overrides
    int order = 0;
    std::vector<Field> fields;  // own ones, in declaration order
    std::vector<Method> methods;
    std::vector<Field> properties;
    std::vector<std::string> propertyNames;

    const Field* FindField(std::string_view name) const;  // property or field, also inherited
    std::vector<const Field*> AllFields() const;          // no properties; those of the base first
    // The overload that fits these arguments best, or null. Missing arguments are filled in with defaults.
    const Method* FindMethod(std::string_view name, Arguments arguments) const;
    bool HasMethod(std::string_view name) const;
    bool Is(const std::type_info& type) const;
    bool Is(const TypeInfo& type) const;

    // False if there is no method of this name; throws BadValue if there is one, but not for these arguments.
    bool Call(Object* object, std::string_view name, Arguments arguments, Value* result = nullptr) const;
};
void Invoke(const Method& method, Object* object, Arguments arguments, Value& result);

std::string ReadableName(const std::type_info& type);  // as the C++ source writes it
std::string PublicName(std::string_view readableName);   // as scene files and scripts write it
const TypeInfo* FindType(std::string_view name);
const TypeInfo* FindType(const std::type_info& type);
// The lookup runs once for each T and its result is kept, also when it is null. The first call
// must therefore come when the class can already be found, that is after BuildTypes.
template <class T> const TypeInfo& TypeOf() {
    static const TypeInfo* type = FindType(typeid(T));
    if (!type) throw std::logic_error(std::string("class not described: ") + typeid(T).name());
    return *type;
}
std::vector<const TypeInfo*> AllTypes();
// Sets the lookup for classes that come and go (those of scripts). It is asked for names that C++ code doesn't define.
void SetTypeFinder(const TypeInfo* (*find)(std::string_view name));
const TypeInfo& SetType(Object& object, const TypeInfo& type);

// Called once, at the start of main. Throws on unknown bases and duplicate names.
void BuildTypes();

// ---------- Conversions between C++ types and `Value`

[[noreturn]] void ThrowBadValue(const char* wanted, const Value& value);
bool ToBool(const Value&);
int64_t ToInt(const Value&);
double ToDouble(const Value&);
const std::string& ToText(const Value&);
Vec3 ToVec3(const Value&);
Object* ToObject(const Value&, const std::type_info& type);  // null is allowed, another class is not
int64_t ToEnum(const Value&, std::span<const EnumItem>);
void LoadRecord(void* record, const Value&, const std::type_info&);
void SaveRecord(const void* record, Value&, const std::type_info&);
// Returns null past the last element, which is how the loop in the list conversion knows where to
// stop.
const Value* Element(const Value& listOrMap, size_t index);
int MatchQuality(const ValueType&, const Value&);  // 0 no, 1 converts, 2 exact

template <class T> const ValueType& ValueTypeOf();
// Has no general definition: a type that fits none of the specialisations below fails to compile
// when it is used in a described member.
template <class T> struct Conversion;  // kind, Get(Value) -> T, Put(T) -> Value
// The fallback for enums without SC_ENUM. The specialisation must be visible before the first use
// for that enum, which is why SC_ENUM belongs right after the enum in the header.
template <class E> inline constexpr std::array<EnumItem, 0> kEnumItems{};

template <> struct Conversion<bool> {
    static constexpr Kind kind = Kind::Bool;
    static bool Get(const Value& v) { return ToBool(v); }
    static Value Put(bool b) { return b; }
};
template <class T> requires std::is_integral_v<T> struct Conversion<T> {
    static constexpr Kind kind = Kind::Int;
    static T Get(const Value& v) {
        int64_t number = ToInt(v);
        // Converts there and back to detect loss. For `uint8_t`, 300 becomes 44 and -1 becomes
        // 255; neither equals the original, so both throw. A 64-bit unsigned type passes for any
        // number, so its values above the signed range, which `Put` stores as negative ones, come
        // back unchanged.
        if (int64_t(T(number)) != number) ThrowBadValue("smaller integer", v);
        return T(number);
    }
    static Value Put(T i) { return int64_t(i); }
};
template <class T> requires std::is_floating_point_v<T> struct Conversion<T> {
    static constexpr Kind kind = Kind::Float;
    static T Get(const Value& v) { return T(ToDouble(v)); }
    static Value Put(T f) { return double(f); }
};
template <class T> requires std::is_enum_v<T> struct Conversion<T> {
    static constexpr Kind kind = Kind::Enum;
    static T Get(const Value& v) { return T(ToEnum(v, kEnumItems<T>)); }
    // Stored as a number; the names stay in the `enums` of the row.
    static Value Put(T e) { return int64_t(e); }
};
template <> struct Conversion<std::string> {
    static constexpr Kind kind = Kind::Text;
    // A reference, not a copy: it refers to the string that ToText returns and is good only as
    // long as that string is. The same holds for the two conversions below, which suit arguments
    // used during a call.
    static const std::string& Get(const Value& v) { return ToText(v); }
    static Value Put(const std::string& s) { return s; }
};
template <> struct Conversion<std::string_view> {
    static constexpr Kind kind = Kind::Text;
    static std::string_view Get(const Value& v) { return ToText(v); }
    static Value Put(std::string_view s) { return s; }
};
template <> struct Conversion<const char*> {
    static constexpr Kind kind = Kind::Text;
    static const char* Get(const Value& v) { return ToText(v).c_str(); }
    static Value Put(const char* s) { return s; }
};
template <> struct Conversion<Vec2> {
    static constexpr Kind kind = Kind::Vec2;
    // Goes through ToVec3, so it accepts the same values as a Vec3.
    static Vec2 Get(const Value& v) { return ToVec3(v); }
    static Value Put(Vec2 p) { return p; }
};
template <> struct Conversion<Vec3> {
    static constexpr Kind kind = Kind::Vec3;
    static Vec3 Get(const Value& v) { return ToVec3(v); }
    static Value Put(Vec3 p) { return p; }
};
template <> struct Conversion<Color> {
    static constexpr Kind kind = Kind::Color;
    static Color Get(const Value& v) {
        if (auto* c = v.As<Color>()) return *c;
        ThrowBadValue("colour", v);
    }
    static Value Put(Color c) { return c; }
};
template <> struct Conversion<Rect> {
    static constexpr Kind kind = Kind::Rect;
    static Rect Get(const Value& v) {
        if (auto* r = v.As<Rect>()) return *r;
        ThrowBadValue("rectangle", v);
    }
    static Value Put(Rect r) { return r; }
};
template <> struct Conversion<Value> {
    static constexpr Kind kind = Kind::Any;
    static const Value& Get(const Value& v) { return v; }
    static Value Put(const Value& v) { return v; }
};
// A class, by its name.
template <> struct Conversion<TypeInfo> {
    static constexpr Kind kind = Kind::Text;
    // Lets a method take `const TypeInfo&` while the caller passes the name of the class.
    static const TypeInfo& Get(const Value& v) {
        if (auto* type = FindType(ToText(v))) return *type;
        throw BadValue("no such class: " + ToText(v));
    }
    static Value Put(const TypeInfo& type) { return type.name; }
};
template <class T> struct Conversion<Ref<T>> {
    static constexpr Kind kind = Kind::Ref;
    // Keeps the handle of the object, not its address. A null object gives an empty `Ref`.
    static Ref<T> Get(const Value& v) {
        Object* o = ToObject(v, typeid(T));
        return o ? Ref<T>(o->GetHandle()) : Ref<T>();
    }
    static Value Put(Ref<T> r) { return static_cast<Object*>(r.Get()); }
};
template <class T> struct Conversion<Shared<T>> {
    static constexpr Kind kind = Kind::Shared;
    static Shared<T> Get(const Value& v) { return static_cast<T*>(ToObject(v, typeid(T))); }
    static Value Put(const Shared<T>& r) { return static_cast<Object*>(r.Get()); }
};
template <class T> requires std::is_base_of_v<Object, T> struct Conversion<T*> {
    static constexpr Kind kind = Kind::Ref;
    static T* Get(const Value& v) { return static_cast<T*>(ToObject(v, typeid(T))); }
    // A `Value` holds plain `Object*`, so `const` has to be cast away here; it is not restored on
    // the other side.
    static Value Put(const T* o) { return const_cast<Object*>(static_cast<const Object*>(o)); }
};
// Described objects as C++ references: a call with null fails.
template <class T> requires std::is_base_of_v<Object, T> struct Conversion<T> {
    static constexpr Kind kind = Kind::Ref;
    // Thunks look up conversions by the decayed type, so a parameter `T&` ends up here, while `T*`
    // uses the specialisation above and lets null through.
    static T& Get(const Value& v) {
        if (Object* o = ToObject(v, typeid(T))) return *static_cast<T*>(o);
        ThrowBadValue("object", v);
    }
    static Value Put(const T& o) { return const_cast<Object*>(static_cast<const Object*>(&o)); }
};

template <class E> struct Conversion<std::vector<E>> {
    static constexpr Kind kind = Kind::List;
    using Element = E;
    using List = std::vector<E>;
    static List Get(const Value& v) {
        // A `Live` refers to a container inside an object. It can be copied directly if it has
        // exactly this C++ type, which is tested by the address of the row since there is one row
        // for each type. Otherwise the elements are converted one by one, as from
        // `std::vector<int>` to `std::vector<float>`.
        if (auto* live = v.As<Live>(); live && live->type == &ValueTypeOf<List>()) return *static_cast<List*>(live->data);
        if (v.IsEmpty()) return {};
        List result;
        for (size_t i = 0; auto* e = engine::Element(v, i); ++i) result.push_back(Conversion<E>::Get(*e));
        return result;
    }
    // Makes a separate copy: later changes to the result don't reach the C++ list. Changes in
    // place go through `Live` and `Ops`.
    static Value Put(const List& list) {
        auto result = std::make_shared<ValueList>();
        for (const auto& e : list) result->push_back(Conversion<E>::Put(e));
        return result;
    }
    // `std::vector<bool>` packs its elements into bits, so `at` could not return the address of
    // one.
    static constexpr bool kInPlace = !std::is_same_v<E, bool>;
    static const ContainerOps* Ops() {
        if constexpr (kInPlace) {
            static constexpr ContainerOps ops{
                [](const void* l) { return static_cast<const List*>(l)->size(); },
                [](void* l) { static_cast<List*>(l)->clear(); },
                [](void* l, size_t i) -> void* { return &static_cast<List*>(l)->at(i); },
                [](void* l, size_t i, const Value& v) {
                    auto& list = *static_cast<List*>(l);
                    // Clamps the position: 10 in a list of 3 becomes 3, which appends. Without
                    // this the iterator would lie outside the list.
                    list.insert(list.begin() + std::min(i, list.size()), Conversion<E>::Get(v));
                },
                [](void* l, size_t i) {
                    auto& list = *static_cast<List*>(l);
                    if (i < list.size()) list.erase(list.begin() + i);
                },
                nullptr, nullptr, nullptr, nullptr};
            return &ops;
        }
        return nullptr;
    }
};
template <class K, class E> struct Conversion<std::map<K, E>> {
    static constexpr Kind kind = Kind::Map;
    using Element = E;
    using Map = std::map<K, E>;
    // Keys in a `ValueMap` are text, so number keys are parsed. Text that doesn't begin with a
    // number makes `stoll` throw its own standard exception, not BadValue.
    static K Key(const std::string& text) {
        if constexpr (std::is_same_v<K, std::string>) return text;
        else return K(std::stoll(text));
    }
    static std::string KeyText(const K& key) {
        if constexpr (std::is_same_v<K, std::string>) return key;
        else return std::to_string(int64_t(key));
    }
    static Map Get(const Value& v) {
        if (auto* live = v.As<Live>(); live && live->type == &ValueTypeOf<Map>()) return *static_cast<Map*>(live->data);
        if (v.IsEmpty()) return {};
        auto* m = v.As<std::shared_ptr<ValueMap>>();
        if (!m) ThrowBadValue("map", v);
        Map result;
        // A `ValueMap` is a sequence of pairs and may repeat a key. The later one wins; with
        // integer keys, "1" and "01" are both key 1.
        for (const auto& [k, e] : **m) result.insert_or_assign(Key(k), Conversion<E>::Get(e));
        return result;
    }
    static Value Put(const Map& map) {
        auto result = std::make_shared<ValueMap>();
        for (const auto& [k, e] : map) result->emplace_back(KeyText(k), Conversion<E>::Put(e));
        return result;
    }
    static const ContainerOps* Ops() {
        static constexpr ContainerOps ops{
            [](const void* m) { return static_cast<const Map*>(m)->size(); },
            [](void* m) { static_cast<Map*>(m)->clear(); },
            nullptr, nullptr, nullptr,
            [](void* m, const Value& k) -> void* {
                auto& map = *static_cast<Map*>(m);
                auto i = map.find(Conversion<K>::Get(k));
                // The address stays valid until this entry is erased, even if others are added, as
                // `std::map` doesn't move its nodes.
                return i == map.end() ? nullptr : &i->second;
            },
            [](void* m, const Value& k, const Value& v) {
                static_cast<Map*>(m)->insert_or_assign(Conversion<K>::Get(k), Conversion<E>::Get(v));
            },
            [](void* m, const Value& k) { static_cast<Map*>(m)->erase(Conversion<K>::Get(k)); },
            [](const void* m, ValueList& keys) {
                // Uses the conversion of K, not KeyText: integer keys arrive as numbers here, but
                // as text in the result of `Put`.
                for (const auto& [k, e] : *static_cast<const Map*>(m)) keys.push_back(Conversion<K>::Put(k));
            }};
        return &ops;
    }
};
template <class R, class... A> struct Conversion<std::function<R(A...)>> {
    static constexpr Kind kind = Kind::Function;
    // Makes a C++ function callable with `Value` arguments.
    struct Wrapped : Callable {
        std::function<R(A...)> f;
        template <size_t... I> Value Go(Arguments a, std::index_sequence<I...>) {
            // Must come before the arguments are read by index. Surplus arguments are ignored.
            if (a.size() < sizeof...(A)) throw BadValue("too few arguments");
            if constexpr (std::is_void_v<R>) {
                f(Conversion<std::decay_t<A>>::Get(a[I])...);
                return {};
            } else {
                return Conversion<R>::Put(f(Conversion<std::decay_t<A>>::Get(a[I])...));
            }
        }
        Value Call(Arguments a) override { return Go(a, std::index_sequence_for<A...>()); }
    };
    static std::function<R(A...)> Get(const Value& v) {
        if (v.IsEmpty()) return {};
        auto* c = v.As<std::shared_ptr<Callable>>();
        if (!c) ThrowBadValue("function", v);
        // The lambda holds a shared pointer, so the callable lives as long as any copy of the
        // function.
        return [f = *c](A... a) -> R {
            // One spare element, because an array of size 0 is not allowed when there are no
            // arguments. The call below passes the real count.
            Value arguments[sizeof...(A) + 1] = {Conversion<std::decay_t<A>>::Put(a)...};
            Value result = f->Call({arguments, sizeof...(A)});
            if constexpr (!std::is_void_v<R>) return Conversion<R>::Get(result);
        };
    }
    static Value Put(const std::function<R(A...)>& f) {
        // An empty function becomes an empty value, and `Get` turns that back into an empty
        // function.
        if (!f) return {};
        auto wrapped = std::make_shared<Wrapped>();
        wrapped->f = f;
        return std::shared_ptr<Callable>(wrapped);
    }
};
// Accepts any copyable class with a default constructor that has no conversion of its own. Whether
// it has been described is not known at compile time: LoadRecord and SaveRecord receive its typeid
// for that. Classes derived from `Object` are excluded because they are passed by reference.
template <class T> requires(std::is_class_v<T> && std::is_default_constructible_v<T> && std::is_copy_assignable_v<T> &&
                            !std::is_base_of_v<Object, T>)
struct Conversion<T> {  // a described record
    static constexpr Kind kind = Kind::Record;
    static T Get(const Value& v) {
        // Starts from the defaults of the C++ struct, so a field that LoadRecord doesn't set keeps
        // its default.
        T record{};
        LoadRecord(&record, v, typeid(T));
        return record;
    }
    static Value Put(const T& record) {
        Value v;
        SaveRecord(&record, v, typeid(T));
        return v;
    }
};

// The general case yields T itself, so `cpp` of a record or number is its own type, and that of
// `Ref<T>`, `Shared<T>` or `T*` is T.
template <class T> struct PointsAt { using Type = T; };
template <class T> struct PointsAt<Ref<T>> { using Type = T; };
template <class T> struct PointsAt<Shared<T>> { using Type = T; };
template <class T> struct PointsAt<T*> { using Type = T; };

template <class T> constexpr const ValueType* ElementTypeOf() {
    // A conversion counts as a container if it has a nested type `Element`. Only the address of
    // the other row is taken, so it doesn't matter which row is initialised first.
    if constexpr (requires { typename Conversion<T>::Element; }) return &ValueTypeOf<typename Conversion<T>::Element>();
    else return nullptr;
}
template <class T> const ContainerOps* ContainerOpsOf() {
    if constexpr (requires { Conversion<T>::Ops(); }) return Conversion<T>::Ops();
    else return nullptr;
}
template <class T> constexpr std::span<const EnumItem> EnumItemsOf() {
    if constexpr (std::is_enum_v<T>) return kEnumItems<T>;
    else return {};
}
template <class T> struct TypeRow {
    // Prefers a `Load` of the conversion that fills the target in place, then a copy of what `Get`
    // returns. A type that can do neither throws at run time rather than failing to compile, so a
    // class may still describe such a field.
    static void Load(void* target, const Value& v) {
        if constexpr (requires(T t) { Conversion<T>::Load(t, v); }) Conversion<T>::Load(*static_cast<T*>(target), v);
        else if constexpr (std::is_copy_assignable_v<T>) *static_cast<T*>(target) = Conversion<T>::Get(v);
        else ThrowBadValue("something that can be copied", v);
    }
    static void Save(const void* source, Value& v) {
        // A type without `Put` is saved as an empty value.
        if constexpr (requires(const T& t) { Conversion<T>::Put(t); }) v = Conversion<T>::Put(*static_cast<const T*>(source));
        else v = {};
    }
    // The address of the row identifies the type, so compare rows by pointer.
    static const ValueType row;
};
template <class T>
const ValueType TypeRow<T>::row{Conversion<T>::kind, &Load, &Save, &typeid(typename PointsAt<T>::Type),
                                ElementTypeOf<T>(), EnumItemsOf<T>(), ContainerOpsOf<T>()};
// There is no `Conversion<void>`, yet a signature needs a row for its result even if the method
// returns nothing.
template <> struct TypeRow<void> {
    static const ValueType row;
};
template <class T> const ValueType& ValueTypeOf() { return TypeRow<T>::row; }

// ---------- Calls: one thunk for each signature, not for each method (the pointer is cast to the root class)

template <class F, class R, class... A> struct Thunk {
    // `decay_t` removes references and const, so `std::string` and `const std::string&` share a
    // row. The extra entry keeps the array from having size 0.
    static constexpr const ValueType* kArguments[sizeof...(A) + 1] = {&TypeRow<std::decay_t<A>>::row...};

    template <size_t... I>
    static void Go(const Method& m, Object* o, Arguments a, Value& result, std::index_sequence<I...>) {
        F f;
        // Copies as many bytes as F has: one word for a static function, usually two for a member
        // function. F must be the type with which the method was added.
        std::memcpy(&f, m.function, sizeof f);
        auto call = [&]() -> R {
            // `o` must point to an object of the class that the method belongs to; the adjustment
            // from `Object` to that class is part of the pointer `f`.
            if constexpr (std::is_member_function_pointer_v<F>) return (o->*f)(Conversion<std::decay_t<A>>::Get(a[I])...);
            else return f(Conversion<std::decay_t<A>>::Get(a[I])...);
        };
        if constexpr (std::is_void_v<R>) {
            call();
        } else if constexpr (std::is_lvalue_reference_v<R> && !std::is_const_v<std::remove_reference_t<R>> &&
                             requires { typename Conversion<std::decay_t<R>>::Element; }) {
            // A method that returns a container by non-const reference gives access to the
            // container itself: `std::vector<int>& Items()` yields a `Live`, and changes reach the
            // object. With `const std::vector<int>&` or a return by value, the branch below makes
            // a copy.
            result = Live{o, &call(), &ValueTypeOf<std::decay_t<R>>()};
        } else {
            result = Conversion<std::decay_t<R>>::Put(call());
        }
    }
    static void Invoke(const Method& m, Object* o, Arguments a, Value& result) {
        Go(m, o, a, result, std::index_sequence_for<A...>());
    }
    static constexpr Signature signature{&TypeRow<std::decay_t<R>>::row, kArguments, sizeof...(A), &Invoke};
};

// The usual types and signatures are compiled once, in registry.cpp.
#define SC_COMMON_ROWS(X)                                                                                        \
    X TypeRow<bool>; X TypeRow<int>; X TypeRow<float>; X TypeRow<double>; X TypeRow<std::string>; X TypeRow<Vec2>; \
    X TypeRow<Vec3>; X TypeRow<Color>; X TypeRow<std::vector<int>>; X TypeRow<std::vector<float>>;                \
    X TypeRow<std::vector<std::string>>; X TypeRow<std::vector<Vec3>>; X TypeRow<std::function<void()>>;          \
    SC_SIGNATURE(X, void) SC_SIGNATURE(X, void, bool) SC_SIGNATURE(X, void, int) SC_SIGNATURE(X, void, float)     \
    SC_SIGNATURE(X, void, std::string) SC_SIGNATURE(X, void, const std::string&) SC_SIGNATURE(X, int)             \
    SC_SIGNATURE(X, bool) SC_SIGNATURE(X, void, int, int) X Thunk<void (*)(), void>;
// `__VA_OPT__` drops the comma if there are no arguments. The rows cover non-const methods; a
// const method has another pointer type and gets its own thunk.
#define SC_SIGNATURE(X, R, ...) X Thunk<R (Object::*)(__VA_ARGS__), R __VA_OPT__(, ) __VA_ARGS__>;
// Stops every including file from instantiating these templates itself. One .cpp file must expand
// the same list with `template struct`, or linking fails.
SC_COMMON_ROWS(extern template struct)

// Picks one overload by its argument types.
template <class... A> struct Overload {
    template <class C, class R> constexpr auto operator()(R (C::*f)(A...)) const { return f; }
    template <class C, class R> constexpr auto operator()(R (C::*f)(A...) const) const { return f; }
    template <class R> constexpr auto operator()(R (*f)(A...)) const { return f; }
};

// Fills one `TypeInfo`. Not a template itself: hundreds of classes share its code.
struct TypeBuilder {
    TypeInfo& type;

    void AddField(const char* name, const ValueType&, std::ptrdiff_t offset, bool isStatic, bool isConstant = false);
    void AddMethod(const char* name, const Signature&, const void* function, size_t size, bool isStatic);
    void SetDefaults(const char* method, ValueList defaults);

    // S: the described class. C may be any of its bases, also one outside the `Object` tree.
    template <class S, class C, class F> void Add(const char* name, F C::*member) requires(!std::is_function_v<F>) {
        // First turns a member of a base into a member of S, which adds the offset of that base.
        F S::*own = member;
        // `Field::In` adds the offset to an `Object*`, so it must count from the `Object` part. If
        // `Object` lies 16 bytes into S and the field 40 bytes into S, the cast gives 24, and 16 +
        // 24 is 40 again. The bit_cast relies on a data member pointer being a plain offset of the
        // size of `ptrdiff_t`.
        if constexpr (std::is_base_of_v<Object, S>)
            AddField(name, ValueTypeOf<F>(), std::bit_cast<std::ptrdiff_t>(static_cast<F Object::*>(own)), false);
        else AddField(name, ValueTypeOf<F>(), std::bit_cast<std::ptrdiff_t>(own), false);
    }
    template <class S, class C, class R, class... A> void Add(const char* name, R (C::*member)(A...)) {
        using F = R (Object::*)(A...);
        R (S::*own)(A...) = member;
        // Casting to the root class lets methods of unrelated classes share one thunk. The call is
        // valid as long as the object really is an S.
        F f = static_cast<F>(own);
        AddMethod(name, Thunk<F, R, A...>::signature, &f, sizeof f, false);
    }
    template <class S, class C, class R, class... A> void Add(const char* name, R (C::*member)(A...) const) {
        using F = R (Object::*)(A...) const;
        R (S::*own)(A...) const = member;
        F f = static_cast<F>(own);
        AddMethod(name, Thunk<F, R, A...>::signature, &f, sizeof f, false);
    }
    template <class S, class R, class... A> void Add(const char* name, R (*function)(A...)) {
        // Passes the address of the local pointer, since AddMethod takes the bytes of the pointer
        // and their size.
        AddMethod(name, Thunk<R (*)(A...), R, A...>::signature, &function, sizeof function, true);
    }
    template <class S, class F> void Add(const char* name, F* variable) requires(!std::is_function_v<F>) {
        // Stores the address in place of an offset. `const` is removed from the type, so that the
        // row is shared, and recorded in the last argument.
        AddField(name, ValueTypeOf<std::remove_const_t<F>>(), reinterpret_cast<std::ptrdiff_t>(variable), true, std::is_const_v<F>);
    }
};

// Runs before main: only links itself into a list.
struct Registrar {
    enum class Use : uint8_t { Class, Alias, Order, Defaults };
    Use use;
    const char* name;
    // Null for Alias and Order, which carry what they need in `name` and `number`.
    void (*fill)(TypeBuilder&);
    const std::type_info* type;
    int number;
    Registrar* next;

    Registrar(Use use, const char* name, void (*fill)(TypeBuilder&), const std::type_info* type, int number = 0);
    // `constinit` guarantees that the head of the list is set before any constructor runs.
    // Registrars in different .cpp files are constructed in no fixed order, and a later
    // initialisation would drop those already linked.
    static constinit Registrar* first;
};

// Specialised by SC_CLASS. It is a class template rather than a function so that SC_PRIVATE can
// make all its specialisations friends in one declaration.
template <class T> struct Describe;
// B is void for records and classes of static members. The base is noted just by its type_info, as
// its own description may not be built yet.
template <class T, class B> void DescribeClass(TypeInfo& type) {
    type.cpp = &typeid(T);
    if constexpr (!std::is_void_v<B>) {
        static_assert(std::is_base_of_v<B, T>, "the second name must be the base class");
        type.baseCpp = &typeid(B);
    }
    // Classes that offer no `HooksOf` keep 0.
    if constexpr (requires { T::template HooksOf<T>(); }) type.hooks = T::template HooksOf<T>();
    if constexpr (std::is_base_of_v<Object, T> && !std::is_abstract_v<T> && std::is_default_constructible_v<T>)
        type.create = [](const TypeInfo&) -> Object* { return new T; };
}

}  // namespace engine

#define SC_PARENS ()
// Makes the preprocessor scan its argument again and again. Four levels of four give 4 x 4 x 4 x 4
// = 256 innermost scans, and a scan unrolls one more item of SC_EACH, so lists of up to 256
// members fit.
#define SC_X1(...) SC_X2(SC_X2(SC_X2(SC_X2(__VA_ARGS__))))
#define SC_X2(...) SC_X3(SC_X3(SC_X3(SC_X3(__VA_ARGS__))))
#define SC_X3(...) SC_X4(SC_X4(SC_X4(SC_X4(__VA_ARGS__))))
#define SC_X4(...) SC_X5(SC_X5(SC_X5(SC_X5(__VA_ARGS__))))
#define SC_X5(...) __VA_ARGS__
#define SC_EACH(m, ...) __VA_OPT__(SC_X1(SC_EACH1(m, __VA_ARGS__)))
// A macro can't expand inside itself. SC_EACH2 is therefore kept apart from its brackets by
// SC_PARENS, and becomes a call of SC_EACH1 only in the next scan.
#define SC_EACH1(m, x, ...) m(x) __VA_OPT__(SC_EACH2 SC_PARENS(m, __VA_ARGS__))
#define SC_EACH2() SC_EACH1
// The extra step expands the arguments before `##` joins them; otherwise the name would contain
// the word `__COUNTER__` itself.
#define SC_CAT(a, b) SC_CAT_(a, b)
#define SC_CAT_(a, b) a##b
#define SC_SECOND(a, b, ...) b
// For `(Progress, float)` SC_PROBE is called and leaves `~, 1, 0, 0`, whose second item is 1. For
// `title` it isn't called, which leaves `SC_PROBE title, 0, 0` and so 0.
#define SC_IS_BRACKETED(x) SC_SECOND_(SC_PROBE x, 0, 0)
#define SC_SECOND_(...) SC_SECOND(__VA_ARGS__)
#define SC_PROBE(...) ~, 1
#define SC_MEMBER(x) SC_CAT(SC_MEMBER_, SC_IS_BRACKETED(x))(x)
#define SC_MEMBER_0(x) b.Add<Self>(#x, &Self::x);
// `x` brings its own brackets, which become those of the call: `SC_OVERLOAD (Progress, float)`.
#define SC_MEMBER_1(x) SC_OVERLOAD x
#define SC_OVERLOAD(n, ...) b.Add<Self>(#n, ::engine::Overload<__VA_ARGS__>{}(&Self::n));
// The counter makes the name unique within a .cpp file; `static` keeps equal names in other files
// apart.
#define SC_REGISTRAR SC_CAT(scRegistrar, __COUNTER__)

// Must stand at global scope, since it specialises a template of `engine`. The members are not
// touched before main: the registrar just stores the address of `Fill`. `Self` and `b` are the
// names that the SC_MEMBER macros rely on.
#define SC_CLASS(T, B, ...)                                                                        \
    template <> struct engine::Describe<T> {                                                       \
        using Self = T;                                                                            \
        static void Fill(::engine::TypeBuilder& b) {                                               \
            ::engine::DescribeClass<T, B>(b.type);                                                 \
            SC_EACH(SC_MEMBER, __VA_ARGS__)                                                        \
        }                                                                                          \
    };                                                                                             \
    static ::engine::Registrar SC_REGISTRAR{::engine::Registrar::Use::Class, #T, &::engine::Describe<T>::Fill, &typeid(T)};
#define SC_RECORD(T, ...) SC_CLASS(T, void, __VA_ARGS__)
#define SC_STATIC(T, ...) SC_CLASS(T, void, __VA_ARGS__)
#define SC_ALIAS(name, T) \
    static ::engine::Registrar SC_REGISTRAR{::engine::Registrar::Use::Alias, name, nullptr, &typeid(T)};
#define SC_ORDER(T, number) \
    static ::engine::Registrar SC_REGISTRAR{::engine::Registrar::Use::Order, #T, nullptr, &typeid(T), number};
// The lambda captures nothing, so it converts to the function pointer `fill`, and the default
// values are evaluated when it is called, not before main.
#define SC_DEFAULTS(T, method, ...)                                                                \
    static ::engine::Registrar SC_REGISTRAR{                                                       \
        ::engine::Registrar::Use::Defaults, #T,                                                    \
        [](::engine::TypeBuilder& b) { b.SetDefaults(#method, ::engine::ValuesOf(__VA_ARGS__)); }, &typeid(T)};
#define SC_ENUM_ITEM(x) {#x, int64_t(E::x)},
// The lambda is called on the spot at compile time, and `to_array` counts the items, so at least
// one is needed. `E` gives SC_ENUM_ITEM a fixed name for the enum.
#define SC_ENUM(T, ...)                                                                            \
    template <> inline constexpr auto engine::kEnumItems<T> = [] {                                 \
        using E = T;                                                                               \
        return std::to_array<::engine::EnumItem>({SC_EACH(SC_ENUM_ITEM, __VA_ARGS__)});            \
    }();
#define SC_PRIVATE template <class> friend struct ::engine::Describe

namespace engine {
// The `const` inside `decay_t` matters for string literals: for "abc" A is `char[4]`, which would
// decay to `char*`, a type without a conversion, while `const char[4]` decays to `const char*`.
template <class... A> ValueList ValuesOf(const A&... values) { return {Conversion<std::decay_t<const A>>::Put(values)...}; }
}  // namespace engine
