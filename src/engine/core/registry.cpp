/*
 * Builds and serves the tables that describe C++ classes, and converts between Value and C++ data.
 * Registrars link themselves into a list as they are constructed; BuildTypes walks it, makes a
 * TypeInfo for each class, links the bases and derives properties from the names of getters and
 * setters. Until it has run, lookups find no described class. A call by name then goes through
 * FindMethod, which scores the overloads against the given values, and Invoke, which fills in
 * defaults and calls the method.
 */
#include "engine/core/registry.h"

#include <typeindex>
#include <unordered_map>

#include "engine/base/text.h"

namespace engine {

Value::Value() noexcept = default;
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value& Value::operator=(const Value&) = default;
Value& Value::operator=(Value&&) noexcept = default;
Value::~Value() = default;
Value::Value(Object* object) {
    if (!object) return;
    // An object of the scene is stored as a handle, so that a value can't keep it alive; anything
    // else is held by a Shared.
    if (object->BelongsToScene()) *this = object->GetHandle();
    else *this = Shared<Object>(object);
}

const char* NameOfKind(const Value& v) {
    // The words must stand in the order of Value's alternatives, because index() picks one by
    // position; a new alternative needs its word at the same place.
    static constexpr const char* kNames[] = {"nothing", "bool",   "integer", "number",   "text",   "vector", "vector", "colour",
                                             "rectangle", "object", "object",  "list", "map", "function", "container"};
    return kNames[v.index()];
}

const ValueType TypeRow<void>::row{Kind::None, nullptr, nullptr, &typeid(void)};
SC_COMMON_ROWS(template struct)

// ---------- The tables

namespace {

std::unordered_map<std::string, TypeInfo*>& ByName() {
    // Made at first use, so that it exists whenever it is asked for, and not freed, so that it can
    // still be read while statics are destroyed at exit.
    static auto* map = new std::unordered_map<std::string, TypeInfo*>;
    return *map;
}
std::unordered_map<std::type_index, TypeInfo*>& ByCpp() {
    static auto* map = new std::unordered_map<std::type_index, TypeInfo*>;
    return *map;
}

// The method of a class or its bases that reads or writes a property.
const Method* Accessor(const TypeInfo* type, std::string_view name, int arguments) {
    // Goes from the class up to its bases, so the accessor nearest to the class wins. A method
    // without arguments must return something to count as a getter.
    for (; type; type = type->base)
        for (auto& m : type->methods)
            if (m.name == name && m.signature->count == arguments && (arguments || m.signature->result->kind != Kind::None)) return &m;
    return nullptr;
}

const Field* PlainField(const TypeInfo* type, std::string_view name) {
    for (; type; type = type->base)
        for (auto& f : type->fields)
            if (f.name == name) return &f;
    return nullptr;
}

// GetSpeed, with or without SetSpeed, gives the properties Speed and speed. SetSpeed without
// GetSpeed gives just speed, which is read through Speed() or IsSpeed() if there is one.
void FindProperties(TypeInfo& type) {
    auto add = [&](std::string name, const Method* getter, const Method* setter) {
        // A getter and its setter both lead here with the same name; the first entry already holds
        // both, so the second is dropped.
        for (auto& known : type.propertyNames)
            if (known == name) return;
        auto* valueType = getter ? getter->signature->result : setter->signature->arguments[0];
        // A property with only a setter is read from the field of the same name.
        auto* field = getter ? nullptr : PlainField(&type, name);
        // Place 0 tells Field::Read that there is no field to read. The types must be the same
        // row, because the field's memory is read with the property's type.
        auto place = field && field->type == valueType ? field->offset : 0;
        type.propertyNames.push_back(std::move(name));
        type.properties.push_back({{}, valueType, place, getter ? getter->isStatic : setter->isStatic, getter, setter});
    };
    for (auto& method : type.methods) {
        bool tells = method.name.starts_with("Is") && method.name.size() > 2 && method.signature->count == 0 && method.signature->result->kind == Kind::Bool;
        if (tells) {  // IsOpen and SetOpen: isOpen
            std::string what(method.name.substr(2));
            auto* setter = Accessor(&type, "Set" + what, 1);
            // A plain field isOpen takes precedence, and then no property is made. The setter may
            // be called SetOpen or, failing that, SetIsOpen.
            if (!PlainField(&type, "is" + what)) add("is" + what, &method, setter ? setter : Accessor(&type, "SetIs" + what, 1));
        }
        bool reads = method.name.starts_with("Get") && method.signature->count == 0 && method.signature->result->kind != Kind::None;
        bool writes = method.name.starts_with("Set") && method.signature->count == 1;
        // A bare "Get" or "Set" has three letters and leaves no name for a property.
        if (method.name.size() < 4 || (!reads && !writes)) continue;
        std::string name(method.name.substr(3)), lower = name;
        lower[0] = char(std::tolower(lower[0]));
        auto* getter = Accessor(&type, "Get" + name, 0);
        auto* setter = Accessor(&type, "Set" + name, 1);
        if (getter) add(name, getter, setter);
        if (!getter) getter = Accessor(&type, name, 0);
        if (!getter) getter = Accessor(&type, "Is" + name, 0);
        add(lower, getter, setter);
    }
    // Done when propertyNames has stopped growing: growth moves the strings, and a view of one
    // taken earlier would dangle.
    for (size_t i = 0; i < type.properties.size(); ++i) type.properties[i].name = type.propertyNames[i];
}

}  // namespace

// "engine::ui::Button" first becomes "engine.ui.Button" and then, without the seven characters of
// "engine.", "ui.Button".
std::string PublicName(std::string_view readableName) {
    auto name = Replace(std::string(readableName), "::", ".");
    return name.starts_with("engine.") ? name.substr(7) : name;
}

// Must be set before any constructor runs, because registrars in other .cpp files may link
// themselves in earlier than this file's statics are initialised; constinit guarantees that.
constinit Registrar* Registrar::first = nullptr;
Registrar::Registrar(Use use, const char* name, void (*fill)(TypeBuilder&), const std::type_info* type, int number)
    : use(use), name(name), fill(fill), type(type), number(number), next(first) {
    first = this;
}

// Works in passes, because registrars come in no dependable order: first the classes, then their
// bases, then what refers to a finished class (order, alias, defaults), and last the properties. A
// mistake in the descriptions throws std::logic_error.
void BuildTypes() {
    for (auto* r = Registrar::first; r; r = r->next) {
        if (r->use != Registrar::Use::Class) continue;
        auto name = PublicName(r->name);
        auto* type = new TypeInfo;
        if (!ByName().emplace(name, type).second) throw std::logic_error("class described twice: " + name);
        type->name = name;
        TypeBuilder builder{*type};
        r->fill(builder);
        // The fill function must have set cpp by now; the later passes find the class by it.
        ByCpp()[*type->cpp] = type;
    }
    for (auto& [name, type] : ByName()) {
        if (!type->baseCpp || type->base) continue;
        auto base = ByCpp().find(*type->baseCpp);
        if (base != ByCpp().end()) type->base = base->second;
        else if (*type->baseCpp != typeid(Object))
            throw std::logic_error(name + ": base class not described: " + ReadableName(*type->baseCpp));
    }
    for (auto* r = Registrar::first; r; r = r->next) {
        if (r->use == Registrar::Use::Class) continue;
        auto found = ByCpp().find(*r->type);
        if (found == ByCpp().end()) throw std::logic_error(std::string("class not described: ") + r->name);
        if (r->use == Registrar::Use::Order) found->second->order = r->number;
        if (r->use == Registrar::Use::Alias) {
            auto*& named = ByName()[r->name];
            // An alias may take over the name of a class that has a base but can't be created.
            // That class is still found by its C++ type.
            bool isAbstract = named && named->baseCpp && !named->create;  // never created by name
            if (named && !isAbstract) throw std::logic_error(std::string("class described twice: ") + r->name);
            named = found->second;
        }
        if (r->use == Registrar::Use::Defaults) {
            TypeBuilder builder{*found->second};
            r->fill(builder);
        }
    }
    // Needs the base links, because a getter may be in a base class and its setter in the derived
    // one.
    for (auto& [cpp, type] : ByCpp()) FindProperties(*type);
    // Another call would take in only the registrars constructed since.
    Registrar::first = nullptr;
}

static const TypeInfo* (*findElsewhere)(std::string_view) = nullptr;
void SetTypeFinder(const TypeInfo* (*find)(std::string_view)) { findElsewhere = find; }

const TypeInfo* FindType(std::string_view name) {
    auto i = ByName().find(std::string(name));
    if (i != ByName().end()) return i->second;
    // The finder is asked only for names that the table lacks, so it can't replace a class
    // described in C++.
    return findElsewhere ? findElsewhere(name) : nullptr;
}
const TypeInfo* FindType(const std::type_info& type) {
    auto i = ByCpp().find(type);
    return i == ByCpp().end() ? nullptr : i->second;
}
std::vector<const TypeInfo*> AllTypes() {
    std::vector<const TypeInfo*> all;
    for (auto& [name, type] : ByName())
        if (type->name == name) all.push_back(type);
    std::sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->name < b->name; });
    return all;
}

void TypeBuilder::AddField(const char* name, const ValueType& valueType, std::ptrdiff_t offset, bool isStatic, bool isConstant) {
    type.fields.push_back({name, &valueType, offset, isStatic, nullptr, nullptr, isConstant});
}
void TypeBuilder::AddMethod(const char* name, const Signature& signature, const void* function, size_t size, bool isStatic) {
    Method method{name, &signature, {}, isStatic};
    // A method pointer is kept as plain bytes, and the signature's invoke has to know its real
    // type. The size must not exceed the room in Method::function.
    std::memcpy(method.function, function, size);
    type.methods.push_back(std::move(method));
}
// Sets the defaults of every overload that has at least that many parameters. They belong to the
// last ones: for (a, b, c), the defaults {5, 6} mean b = 5 and c = 6.
void TypeBuilder::SetDefaults(const char* name, ValueList defaults) {
    bool found = false;
    for (auto& method : type.methods) {
        if (method.name != name || method.signature->count < int(defaults.size())) continue;
        method.defaults = defaults;
        found = true;
    }
    if (!found) throw std::logic_error("no such method: " + type.name + "." + name);
}

void Field::Write(Object* object, const Value& value) const {
    // A constant field falls through to the setter check; as AddField gives it no setter, writing
    // it throws.
    if (!IsProperty() && !isConstant) return type->load(In(static_cast<void*>(object)), value);
    if (!setter) throw BadValue(std::string(name) + " can only be read");
    Value ignored;
    Invoke(*setter, object, {&value, 1}, ignored);
}
void Field::Read(Object* object, Value& value) const {
    // A property that has only a setter is read straight from the field that FindProperties found
    // for it; offset 0 means that there was none.
    if (!IsProperty() || (!getter && offset)) return type->save(In(static_cast<void*>(object)), value);
    if (!getter) throw BadValue(std::string(name) + " can only be written");
    Invoke(*getter, object, {}, value);
}

const Field* TypeInfo::FindField(std::string_view wanted) const {
    for (auto* t = this; t; t = t->base) {
        // Properties come before fields, so where both have the same name, access goes through the
        // getter and setter. A derived class is searched completely before its base.
        for (auto* list : {&t->properties, &t->fields})
            for (auto& f : *list)
                if (f.name == wanted) return &f;
    }
    return nullptr;
}
// Fields of the base come first, then the class's own in the order of their description.
// Properties are left out, so SaveRecord doesn't store the same data under several names.
std::vector<const Field*> TypeInfo::AllFields() const {
    auto all = base ? base->AllFields() : std::vector<const Field*>();
    for (auto& f : fields) all.push_back(&f);
    return all;
}
bool TypeInfo::HasMethod(std::string_view wanted) const {
    for (auto* t = this; t; t = t->base)
        for (auto& m : t->methods)
            if (m.name == wanted) return true;
    return false;
}
bool TypeInfo::Is(const std::type_info& wanted) const {
    for (auto* t = this; t; t = t->base)
        if (t->cpp && *t->cpp == wanted) return true;
    // The chain may end without a row for Object, yet every type counts as one.
    return wanted == typeid(Object);
}
bool TypeInfo::Is(const TypeInfo& wanted) const {
    for (auto* t = this; t; t = t->base)
        if (t == &wanted) return true;
    return false;
}

// Picks the overload with the highest score: 2 or 4 for each argument, by its match quality, and 1
// more if no default is needed. For the integer 3, F(float) gets 1 + 2 = 3 and F(int) gets 1 + 4 =
// 5, so F(int) wins; F(int, int = 0) gets 4. An argument that doesn't fit rules the overload out.
// On a tie, the first one found stays, which favours the derived class.
const Method* TypeInfo::FindMethod(std::string_view wanted, Arguments arguments) const {
    const Method* best = nullptr;
    int bestScore = -1;
    for (auto* t = this; t; t = t->base) {
        auto* own = best;  // from a derived class: hides methods with as many arguments
        for (auto& m : t->methods) {
            int given = int(arguments.size()), missing = m.signature->count - given;
            if (m.name != wanted || missing < 0 || missing > int(m.defaults.size())) continue;
            // Only the best match so far hides anything: if the derived overload doesn't accept
            // the arguments, one with the same count in the base still can.
            if (own && own->signature->count == m.signature->count) continue;
            int score = missing ? 0 : 1;
            for (int i = 0; i < given && score >= 0; ++i) {
                int quality = MatchQuality(*m.signature->arguments[i], arguments[i]);
                score = quality ? score + 2 * quality : -1;
            }
            if (score > bestScore) {
                bestScore = score;
                best = &m;
            }
        }
    }
    return best;
}

// There must be no more arguments than parameters, and the defaults must cover the missing ones;
// FindMethod returns only methods for which that holds.
void Invoke(const Method& method, Object* object, Arguments arguments, Value& result) {
    if (!object && !method.isStatic) throw EmptyReference(std::string(method.name) + " needs an object");
    size_t count = size_t(method.signature->count);
    if (arguments.size() == count) return method.signature->invoke(method, object, arguments, result);
    ValueList all(arguments.begin(), arguments.end());
    // Takes as many values as are missing from the end of the defaults: with three parameters, one
    // argument and the defaults {5, 6, 7}, it adds 6 and 7.
    all.insert(all.end(), method.defaults.end() - std::ptrdiff_t(count - arguments.size()), method.defaults.end());
    method.signature->invoke(method, object, all, result);
}

bool TypeInfo::Call(Object* object, std::string_view wanted, Arguments arguments, Value* result) const {
    const Method* method = FindMethod(wanted, arguments);
    if (!method) {
        // False is kept for a name that doesn't exist at all, so that callers can tell it from
        // wrong arguments, which throw.
        if (!HasMethod(wanted)) return false;
        throw BadValue(name + "." + std::string(wanted) + " doesn't take these arguments");
    }
    Value ignored;
    Invoke(*method, object, arguments, result ? *result : ignored);
    return true;
}

// ---------- Conversions

void ThrowBadValue(const char* wanted, const Value& value) {
    throw BadValue(std::string("expected ") + wanted + ", got " + NameOfKind(value));
}
bool ToBool(const Value& v) {
    if (auto* b = v.As<bool>()) return *b;
    ThrowBadValue("bool", v);
}
int64_t ToInt(const Value& v) {
    if (auto* i = v.As<int64_t>()) return *i;
    // Takes whole numbers only: 3.0 gives 3, while 3.5 and NaN throw. The limit keeps the cast
    // within int64_t, which ends near 9.22e18; beyond that the result would be undefined.
    if (auto* d = v.As<double>(); d && *d == std::floor(*d) && std::abs(*d) < 9e18) return int64_t(*d);
    ThrowBadValue("integer", v);
}
double ToDouble(const Value& v) {
    if (auto* d = v.As<double>()) return *d;
    if (auto* i = v.As<int64_t>()) return double(*i);
    ThrowBadValue("number", v);
}
// Nothing reads as empty text. The result otherwise refers to the string inside the value, so it
// must not outlive that value.
const std::string& ToText(const Value& v) {
    static const std::string kEmpty;
    if (auto* s = v.As<std::string>()) return *s;
    if (v.IsEmpty()) return kEmpty;
    ThrowBadValue("text", v);
}
Vec3 ToVec3(const Value& v) {
    if (auto* p = v.As<Vec3>()) return *p;
    if (auto* p = v.As<Vec2>()) return *p;
    ThrowBadValue("vector", v);
}
Object* ToObject(const Value& v, const std::type_info& type) {
    Object* object = nullptr;
    if (auto* h = v.As<Handle>()) object = FromHandle(*h);
    else if (auto* s = v.As<Shared<Object>>()) object = s->Get();
    else if (!v.IsEmpty()) ThrowBadValue("object", v);
    // FromHandle also finds an object that is already destroyed but still in memory; here it
    // becomes null, like an empty value. Only a living object of the wrong class throws.
    if (!object || object->IsGone()) return nullptr;
    if (!object->Is(type)) throw BadValue("expected " + ReadableName(type) + ", got " + object->Type().name);
    return object;
}
int64_t ToEnum(const Value& v, std::span<const EnumItem> items) {
    auto* text = v.As<std::string>();
    // A number is taken as it is, without a look at the items; only a text has to be one of their
    // names.
    if (!text) return ToInt(v);
    std::string all;
    for (auto& item : items) {
        if (item.name == *text) return item.value;
        all.append(" ").append(item.name);
    }
    throw BadValue("'" + *text + "' is none of" + all);
}

// Returns null past the end, which is how loops such as the one in ToBindings stop.
const Value* Element(const Value& v, size_t index) {
    if (auto* live = v.As<Live>(); live && live->type->kind == Kind::List && live->type->container) {
        // An element of a live container has to be converted first and is kept here, so the next
        // such call on this thread overwrites it. Use the result before asking for another
        // element.
        thread_local Value element;
        if (index >= live->type->container->size(live->data)) return nullptr;
        live->type->element->save(live->type->container->at(live->data, index), element);
        return &element;
    }
    if (auto* map = v.As<std::shared_ptr<ValueMap>>(); map && (*map)->empty()) return nullptr;  // a script's empty table
    auto* list = v.As<std::shared_ptr<ValueList>>();
    if (!list) ThrowBadValue("list", v);
    return index < (*list)->size() ? &(**list)[index] : nullptr;
}

// Changes just the fields that the map names: unknown keys, static fields and empty values are
// passed over, and an empty source leaves the record as it is.
void LoadRecord(void* record, const Value& v, const std::type_info& cpp) {
    auto* type = FindType(cpp);
    if (!type) throw std::logic_error("record not described: " + ReadableName(cpp));
    Value copy;
    const Value* source = &v;
    if (auto* live = v.As<Live>()) {
        // Live data is C++ memory and has no keys to go through; saving it first gives the map
        // that the loop below reads.
        live->type->save(live->data, copy);
        source = &copy;
    }
    if (source->IsEmpty()) return;
    auto* map = source->As<std::shared_ptr<ValueMap>>();
    if (!map) ThrowBadValue("record", v);
    for (auto& [key, value] : **map)
        if (auto* field = type->FindField(key); field && !field->isStatic && !value.IsEmpty()) field->type->load(field->In(record), value);
}
void SaveRecord(const void* record, Value& v, const std::type_info& cpp) {
    auto* type = FindType(cpp);
    if (!type) throw std::logic_error("record not described: " + ReadableName(cpp));
    auto map = std::make_shared<ValueMap>();
    for (auto* field : type->AllFields()) {
        if (field->isStatic) continue;
        Value value;
        // The cast is there because In takes a pointer that isn't const; save is used here to read
        // the field into the value.
        field->type->save(field->In(const_cast<void*>(record)), value);
        map->emplace_back(field->name, std::move(value));
    }
    v = map;
}

// Gives 2 for an exact fit, 1 for one that needs a conversion, and 0 for none. It has to agree
// with the conversions: if it accepted more than they do, FindMethod could choose an overload
// whose conversion then throws.
int MatchQuality(const ValueType& type, const Value& v) {
    if (auto* live = v.As<Live>()) {
        // Live data of exactly this type is the best fit; if only the kind is the same, as with
        // two lists of different elements, it counts as a conversion.
        if (live->type == &type) return 2;
        return type.kind == live->type->kind || type.kind == Kind::Any ? 1 : 0;
    }
    switch (type.kind) {
        case Kind::Any: return 1;
        case Kind::Bool: return v.As<bool>() ? 2 : 0;
        case Kind::Int: {
            if (v.As<int64_t>()) return 2;
            auto* d = v.As<double>();
            return d && *d == std::floor(*d) ? 1 : 0;
        }
        case Kind::Float: return v.As<double>() ? 2 : v.As<int64_t>() ? 1 : 0;
        case Kind::Text: return v.As<std::string>() ? 2 : v.IsEmpty() ? 1 : 0;
        case Kind::Vec2: return v.As<Vec2>() ? 2 : v.As<Vec3>() ? 1 : 0;
        case Kind::Vec3: return v.As<Vec3>() ? 2 : v.As<Vec2>() ? 1 : 0;
        case Kind::Color: return v.As<Color>() ? 2 : 0;
        case Kind::Rect: return v.As<Rect>() ? 2 : 0;
        case Kind::Enum: {
            auto* name = v.As<std::string>();
            // An enum gets 1 at best, so an overload that takes the integer or the text itself,
            // with 2, is preferred.
            return v.As<int64_t>() || (name && std::ranges::find(type.enums, *name, &EnumItem::name) != type.enums.end()) ? 1 : 0;
        }
        case Kind::Ref:
        case Kind::Shared: {
            if (v.IsEmpty()) return 1;
            Object* object = v.As<Handle>() ? FromHandle(*v.As<Handle>()) : nullptr;
            if (auto* s = v.As<Shared<Object>>()) object = s->Get();
            else if (!v.As<Handle>()) return 0;
            // A null or destroyed object fits any reference as 1, because its class can't be
            // asked; a living one must be of the wanted class.
            return !object ? 1 : object->Is(*type.cpp) ? 2 : 0;
        }
        case Kind::List: {
            if (v.As<std::shared_ptr<ValueList>>()) return 2;
            auto* map = v.As<std::shared_ptr<ValueMap>>();
            // An empty map counts as an empty list, as it does in Element.
            return v.IsEmpty() || (map && (*map)->empty()) ? 1 : 0;
        }
        case Kind::Map:
        case Kind::Record: return v.As<std::shared_ptr<ValueMap>>() ? 2 : v.IsEmpty() ? 1 : 0;
        case Kind::Function: return v.As<std::shared_ptr<Callable>>() ? 2 : v.IsEmpty() ? 1 : 0;
        default: return 0;
    }
}

}  // namespace engine
