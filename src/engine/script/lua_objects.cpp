/*
 * Gives modules userdata for objects and classes of the program and turns reads, writes and calls
 * on them into reflection calls. A name goes through PushMember, which finds a field or makes a
 * closure around CallMethod and remembers it in a table for each class and operator. Objects of
 * the scene are held by handle and looked up again at each use, so they can vanish while a module
 * still has the box. OpenObjects must make the registry tables before anything is pushed.
 */
#include "engine/core/messages.h"
#include "engine/script/lua_bridge.h"
#include "engine/script/script_task.h"
#include "engine/script/script_type.h"

// Objects and classes of the program, as modules see them.

namespace engine::lua {
namespace {

const char kObjectsKey = 0, kMetatablesKey = 0, kClassesKey = 0;

Object* SelfOf(lua_State* L, int index) {
    auto* box = ToObjectBox(L, index);
    if (!box) throw BadValue("expected an object; methods are called with ':'");
    // An object outside the scene is held by the box itself; for the others the handle decides,
    // and the result is null once the object is gone. Callers have to deal with that null.
    return box->held.Peek() ? box->held.Peek() : FromHandle(box->handle);
}

bool IsObjectOf(lua_State* L, int index, const TypeInfo& type) {
    // SelfOf throws for anything that isn't an object box, so the kind is tested first and such
    // values just give false.
    auto* object = ToObjectBox(L, index) ? SelfOf(L, index) : nullptr;
    return object && object->Type().Is(type);
}

// A number that isn't in the enum could lead past the end of a table.
void CheckEnum(const ValueType& type, const Value& value) {
    auto* number = value.As<int64_t>();
    // Values that aren't integers pass here, as do enums without listed items; only a known list
    // can refuse a number.
    if (type.kind != Kind::Enum || type.enums.empty() || !number) return;
    if (std::ranges::find(type.enums, *number, &EnumItem::value) == type.enums.end())
        throw BadValue(std::to_string(*number) + " isn't a value of " + ReadableName(*type.cpp));
}

// Upvalues: the class; its only method of this name, if there is one; the name; whether it is static.
int CallMethod(lua_State* L) {
    auto& type = TypeAt(L, lua_upvalueindex(1));
    auto* method = static_cast<const Method*>(lua_touserdata(L, lua_upvalueindex(2)));
    const char* name = lua_tostring(L, lua_upvalueindex(3));
    bool isStatic = lua_toboolean(L, lua_upvalueindex(4));
    auto* calledOn = ToBox<ClassBox>(L, 1, BoxKind::Class);
    // Skips what stands before the ':'. For a static method, Type.F(5) has its argument at 1, but
    // Type:F(5) has the class at 1 and the argument at 2. Another class at 1 counts as an
    // argument.
    int first = !isStatic || (calledOn && calledOn->type == &type) ? 2 : 1;

    Object* self = isStatic ? nullptr : &ToLivingObject(L, 1, type);
    DomainOf(L).CountProgramCall();
    constexpr int kMost = 12;
    std::array<Value, kMost> arguments;
    int count = std::max(0, lua_gettop(L) - first + 1);
    // Has to come before the loop, which writes into an array of fixed size.
    if (count > kMost) throw BadValue("too many arguments");
    for (int i = 0; i < count; ++i) arguments[size_t(i)] = Pull(L, first + i);
    Arguments given(arguments.data(), size_t(count));

    // The method bound in PushMethod is taken without a search when the number of arguments fits;
    // otherwise the overload is chosen by the values given.
    if (!method || method->signature->count != count) method = type.FindMethod(name, given);
    // For object:F(3) on a static method the arguments are first tried as {object, 3}, so that a
    // method which takes the object gets it. Only when none fits is the object dropped and {3}
    // tried.
    if (!method && isStatic && count > 0 && IsObjectOf(L, first, type)) {  // called with ':', like the object's other methods
        given = given.subspan(1);
        method = type.FindMethod(name, given);
    }
    if (!method) throw BadValue(type.name + "." + name + " doesn't take these arguments");
    for (size_t i = 0; i < given.size(); ++i) CheckEnum(*method->signature->arguments[i], given[i]);
    Value result;
    Invoke(*method, self, given, result);
    if (method->signature->result->kind == Kind::None) return 0;
    Push(L, result);
    return 1;
}

// Counts the methods of this name in the class and its bases. A single one is bound to the
// closure; with more, null is bound and CallMethod chooses at each call. The name must exist, as
// PushMember makes sure, because the last method found is read for isStatic. That one flag stands
// for the whole name, so overloads must agree on it.
void PushMethod(lua_State* L, const TypeInfo& type, const char* name) {
    const Method* method = nullptr;
    int count = 0;
    for (auto* t = &type; t; t = t->base)
        for (auto& m : t->methods)
            if (m.name == name) {
                method = &m;
                ++count;
            }
    lua_pushlightuserdata(L, const_cast<TypeInfo*>(&type));
    lua_pushlightuserdata(L, count == 1 ? const_cast<Method*>(method) : nullptr);
    lua_pushstring(L, name);
    lua_pushboolean(L, method->isStatic);
    lua_pushcclosure(L, Safe<CallMethod>, 4);
}

// A component from another domain's module has more members than its program class.
int CallForeignMethod(lua_State* L) {
    auto& self = ToLivingObject(L, 1);
    Value result;
    self.CallByName(lua_tostring(L, lua_upvalueindex(1)), PullArguments(L), &result);
    Push(L, result);
    return 1;
}
// Searches the real type of the object, not the class of its metatable. The result isn't
// remembered, because objects of different script types can share the metatable of one program
// class.
int IndexForeign(lua_State* L, Object& object, const char* name) {
    Value value;
    if (auto* field = object.Type().FindField(name)) {
        field->Read(&object, value);
        Push(L, value);
    } else if (object.Type().HasMethod(name)) {
        lua_pushvalue(L, 2);
        lua_pushcclosure(L, Safe<CallForeignMethod>, 1);
    } else {
        throw BadValue(object.Type().name + " has no member " + name);
    }
    return 1;
}

// Upvalues of the next four: the class, and the table that remembers its members.
int IndexObject(lua_State* L) {
    auto& type = TypeAt(L, lua_upvalueindex(1));
    PushMember(L, type, 2, lua_upvalueindex(2));
    // Methods are returned without a look at the object, so one that is destroyed raises its error
    // at the call.
    if (lua_isfunction(L, -1)) return 1;
    auto& object = ToLivingObject(L, 1);
    // PushMember leaves false for an unknown name, which lua_touserdata turns into null.
    auto* field = static_cast<const Field*>(lua_touserdata(L, -1));
    return field ? ReadMember(L, *field, &object) : IndexForeign(L, object, luaL_checkstring(L, 2));
}
int WriteObject(lua_State* L) {
    auto& type = TypeAt(L, lua_upvalueindex(1));
    PushMember(L, type, 2, lua_upvalueindex(2));
    auto* field = static_cast<const Field*>(lua_touserdata(L, -1));
    auto& object = ToLivingObject(L, 1);
    // The name is unknown to the program class or belongs to a method there, so the object's own
    // type gets the last word.
    if (!lua_islightuserdata(L, -1)) field = object.Type().FindField(luaL_checkstring(L, 2));
    if (!field) throw BadValue(object.Type().name + " has no field " + lua_tostring(L, 2));
    WriteMember(L, *field, &object, 3);
    return 0;
}
int IndexClass(lua_State* L) {
    auto& type = TypeAt(L, lua_upvalueindex(1));
    PushMember(L, type, 2, lua_upvalueindex(2));
    // Instance methods are returned as well, so Class.Method(object) works like object:Method().
    if (lua_isfunction(L, -1)) return 1;
    auto* field = static_cast<const Field*>(lua_touserdata(L, -1));
    if (field && field->isStatic) return ReadMember(L, *field, nullptr);
    if (PushNamed(L, type.name + "." + luaL_checkstring(L, 2))) return 1;  // a class or enum declared inside it
    throw BadValue(type.name + " has no static member " + lua_tostring(L, 2));
}
int WriteClass(lua_State* L) {
    auto& type = TypeAt(L, lua_upvalueindex(1));
    PushMember(L, type, 2, lua_upvalueindex(2));
    auto* field = lua_islightuserdata(L, -1) ? static_cast<const Field*>(lua_touserdata(L, -1)) : nullptr;
    if (!field || !field->isStatic) throw BadValue(type.name + " has no static field " + luaL_checkstring(L, 2));
    WriteMember(L, *field, nullptr, 3);
    return 0;
}
int MakeObject(lua_State* L) {
    auto& type = *ToBox<ClassBox>(L, 1, BoxKind::Class)->type;
    if (type.Is(typeid(Component))) throw BadValue("components are made by object:AddComponent(" + type.name + ")");
    if (!type.create || type.Is(typeid(SceneObject))) throw BadValue(type.name + " can't be made by modules");
    // Holds the object while Construct runs, until PushObject has made something that refers to
    // it.
    Shared<Object> object = type.create(type);
    if (type.HasMethod("Construct")) type.Call(object, "Construct", PullArguments(L));
    PushObject(L, object);
    return 1;
}

int Describe(lua_State* L) {
    // Uses SelfOf and not ToLivingObject, so that printing a destroyed object gives a text and no
    // error.
    auto* object = SelfOf(L, 1);
    lua_pushstring(L, object ? NameForLog(*object).c_str() : "something destroyed");
    return 1;
}

// Expects the metatable on top of the stack. Each operator gets a member table of its own, so
// reads and writes remember names separately.
void SetOperator(lua_State* L, const char* name, const TypeInfo& type, lua_CFunction function) {
    lua_pushlightuserdata(L, const_cast<TypeInfo*>(&type));
    lua_newtable(L);
    lua_pushcclosure(L, function, 2);
    lua_setfield(L, -2, name);
}

void PushObjectMetatable(lua_State* L, const TypeInfo& type) {
    lua_rawgetp(L, LUA_REGISTRYINDEX, &kMetatablesKey);
    if (lua_rawgetp(L, -1, &type) == LUA_TNIL) {
        lua_pop(L, 1);
        lua_newtable(L);
        SetOperator(L, "__index", type, Safe<IndexObject>);
        SetOperator(L, "__newindex", type, Safe<WriteObject>);
        lua_pushcfunction(L, Safe<Describe>);
        lua_setfield(L, -2, "__tostring");
        lua_pushvalue(L, -1);
        lua_rawsetp(L, -3, &type);
        lua_pushvalue(L, -1);
        CloseBoxMetatable<ObjectBox>(L);
    }
    lua_remove(L, -2);
}

}  // namespace

Object& ToLivingObject(lua_State* L, int index) {
    auto* object = SelfOf(L, index);
    if (!object || object->IsRemoved()) throw EmptyReference("the object is destroyed");
    return *object;
}

Object& ToLivingObject(lua_State* L, int index, const TypeInfo& type) {
    auto& object = ToLivingObject(L, index);
    if (!object.Type().Is(type)) throw BadValue("expected a " + type.name + ", got a " + object.Type().name);
    return object;
}

// Leaves exactly one value on the stack: a light userdata with the field, a function for a method,
// or false. A field wins over a method of the same name. The cache must be given as an upvalue
// index or an absolute one, since the stack grows before it is used.
void PushMember(lua_State* L, const TypeInfo& type, int key, int cache) {
    lua_pushvalue(L, key);
    if (lua_rawget(L, cache) != LUA_TNIL) return;
    lua_pop(L, 1);
    const char* name = lua_type(L, key) == LUA_TSTRING ? lua_tostring(L, key) : "";
    if (auto* field = type.FindField(name)) lua_pushlightuserdata(L, const_cast<Field*>(field));
    else if (type.HasMethod(name)) PushMethod(L, type, name);
    else return lua_pushboolean(L, false);  // not remembered: a module could ask for any number of names
    lua_pushvalue(L, key);
    lua_pushvalue(L, -2);
    lua_rawset(L, cache);
}

int ReadMember(lua_State* L, const Field& field, Object* object) {
    auto kind = field.type->kind;
    // Data with an address in the object is pushed live, so changes by the module reach the
    // program. A property has no such address, so its value is read and pushed like a plain one.
    if (!field.IsProperty() && (field.type->container || kind == Kind::Record || kind == Kind::Event)) {
        PushLive(L, field.isStatic ? Value() : Value(object), field.In(static_cast<void*>(object)), *field.type);
    } else {
        Value value;
        field.Read(object, value);
        Push(L, value);
    }
    return 1;
}
void WriteMember(lua_State* L, const Field& field, Object* object, int value) {
    Value given = Pull(L, value);
    // Checked before the write, so a refused number leaves the field as it was.
    CheckEnum(*field.type, given);
    field.Write(object, given);
}

void PushObjectBox(lua_State* L, Object& object, const TypeInfo& type) {
    auto* box = new (lua_newuserdatauv(L, sizeof(ObjectBox), 0)) ObjectBox{{BoxKind::Object}, object.GetHandle(), {}};
    // Objects outside the scene are kept alive by their box. Those in the scene aren't, so a
    // module can't prolong their life.
    if (!object.BelongsToScene()) box->held = &object;
    PushObjectMetatable(L, type);
    lua_setmetatable(L, -2);
}

void PushObject(lua_State* L, Object* object) {
    if (!object || object->IsGone()) return lua_pushnil(L);
    Shared<Object> keep = object->BelongsToScene() ? nullptr : object;
    // A module gets its own objects back as its own tables; only other domains see them as boxes.
    if (auto* own = dynamic_cast<ScriptObject*>(object); own && own->Table().Domain() == &DomainOf(L)) return own->Table().Push(L);
    auto* host = dynamic_cast<ScriptHost*>(object);
    if (host && host->GetScriptType().domain == &DomainOf(L)) return host->Instance().Push(L);

    // One box for each object, so that boxes can be compared and used as table keys.
    lua_rawgetp(L, LUA_REGISTRYINDEX, &kObjectsKey);
    auto handle = object->GetHandle();
    // Generation 2 and index 5 give 2 * 4294967296 + 5 = 8589934597. An index used again with a
    // new generation has another key, so the box of the earlier object isn't found for it.
    auto key = lua_Integer(uint64_t(handle.generation) << 32 | handle.index);
    if (lua_rawgeti(L, -1, key) == LUA_TNIL) {
        lua_pop(L, 1);
        // A script component of another domain gets the metatable of its program class;
        // IndexForeign finds the members beyond that.
        PushObjectBox(L, *object, host ? *host->GetScriptType().programBase : object->Type());
        lua_pushvalue(L, -1);
        lua_rawseti(L, -3, key);
    }
    lua_remove(L, -2);
}

void PushClass(lua_State* L, const TypeInfo& type) {
    lua_rawgetp(L, LUA_REGISTRYINDEX, &kClassesKey);
    // The box of a class is made once and kept, so the same class compares equal wherever a module
    // gets it.
    if (lua_rawgetp(L, -1, &type) == LUA_TNIL) {
        lua_pop(L, 1);
        new (lua_newuserdatauv(L, sizeof(ClassBox), 0)) ClassBox{{BoxKind::Class}, &type};
        lua_newtable(L);
        SetOperator(L, "__index", type, Safe<IndexClass>);
        SetOperator(L, "__newindex", type, Safe<WriteClass>);
        lua_pushcfunction(L, Safe<MakeObject>);
        lua_setfield(L, -2, "__call");
        lua_pushvalue(L, -1);
        lua_setmetatable(L, -3);
        CloseBoxMetatable<ClassBox>(L);
        lua_pushvalue(L, -1);
        lua_rawsetp(L, -3, &type);
    }
    lua_remove(L, -2);
}

void OpenObjects(lua_State* L) {
    // Weak values let a box be collected once no module uses it; the next PushObject makes a new
    // one. The two tables below hold their entries for good.
    AddWeakTable(L, &kObjectsKey, "v");
    for (auto* key : {&kMetatablesKey, &kClassesKey}) {
        lua_newtable(L);
        lua_rawsetp(L, LUA_REGISTRYINDEX, key);
    }
}

}  // namespace engine::lua
