/*
 * Lets modules declare classes and gives unknown globals a meaning. DeclareClass builds a class
 * table with two metatables: the class's own makes it callable and leads to its module base, the
 * other serves its objects. Objects with a program base reach fields and methods of the program
 * through IndexComponent and WriteComponent; others look straight into the class table. PushNamed
 * resolves full names, and name spaces are tables whose finder calls it again with a longer
 * prefix.
 */
#include <unordered_map>

#include "engine/script/lua_bridge.h"
#include "engine/script/script_type.h"

// Classes that modules declare, and how any class, enum or name space is found by its name.

namespace engine::lua {
namespace {

// Its address is the key, not its value, so it can't collide with a name that a module writes.
const char kTypeKey = 0;

// Upvalues of the next two: the class's table, its program class, and the table that remembers that class's members.
int IndexComponent(lua_State* L) {
    lua_pushvalue(L, 2);
    // The class table comes first, so a module's method hides a program member of the same name.
    // The lookup isn't raw, because it must go on to the module base through __index.
    if (lua_gettable(L, lua_upvalueindex(1)) != LUA_TNIL) return 1;
    auto& type = TypeAt(L, lua_upvalueindex(2));
    PushMember(L, type, 2, lua_upvalueindex(3));
    if (lua_isfunction(L, -1)) return 1;
    auto* field = static_cast<const Field*>(lua_touserdata(L, -1));
    // For an unknown name PushMember leaves false, whose userdata is null; returning no result
    // makes it nil in Lua.
    return field ? ReadMember(L, *field, &ToLivingObject(L, 1, type)) : 0;
}
int WriteComponent(lua_State* L) {
    auto& type = TypeAt(L, lua_upvalueindex(2));
    // Lua calls this only for keys that the object's table lacks. Program fields are not stored
    // there, so each write to one arrives here again.
    PushMember(L, type, 2, lua_upvalueindex(3));
    if (lua_islightuserdata(L, -1)) {
        WriteMember(L, *static_cast<const Field*>(lua_touserdata(L, -1)), &ToLivingObject(L, 1, type), 3);
    } else {
        // Drops what PushMember left, so that key and value are on top. The raw write is needed: a
        // normal one would call this function again.
        lua_settop(L, 3);
        lua_rawset(L, 1);
    }
    return 0;
}

int Describe(lua_State* L) {
    lua_getfield(L, 1, "ToString");
    if (lua_isfunction(L, -1)) {
        lua_pushvalue(L, 1);
        lua_call(L, 1, 1);
    } else {
        lua_pushvalue(L, lua_upvalueindex(1));
    }
    return 1;
}

// The metatable of the objects of a class, whose table is at index 1.
void PushInstanceMetatable(lua_State* L, const ScriptType& type) {
    lua_newtable(L);
    if (type.programBase) {
        for (auto [name, function] : {std::pair{"__index", &Safe<IndexComponent>}, {"__newindex", &Safe<WriteComponent>}}) {
            lua_pushvalue(L, 1);
            lua_pushlightuserdata(L, const_cast<TypeInfo*>(type.programBase));
            // Each of the two functions remembers members in a table of its own.
            lua_newtable(L);
            lua_pushcclosure(L, function, 3);
            lua_setfield(L, -2, name);
        }
    } else {
        lua_pushvalue(L, 1);
        lua_setfield(L, -2, "__index");
    }
    lua_pushstring(L, type.name.c_str());
    lua_pushcclosure(L, Safe<Describe>, 1);
    lua_setfield(L, -2, "__tostring");
    MarkMetatable(L, type.programBase ? Shape::Component : Shape::Instance);
}

// Question("hi"): makes a new object and passes the arguments to its Construct method.
int MakeInstance(lua_State* L) {
    auto& type = *ToModuleClass(L, 1);
    if (type.programBase) throw BadValue("components are made by object:AddComponent(" + type.name + ")");
    lua_newtable(L);
    type.instanceMetatable.Push(L);
    lua_setmetatable(L, -2);
    // The new object takes the place of the class, and the arguments stay from index 2 on.
    lua_replace(L, 1);
    lua_getfield(L, 1, "Construct");
    if (lua_isfunction(L, -1)) {
        lua_insert(L, 1);
        // With one argument the stack becomes object, Construct, object, "hi". The call takes the
        // upper three, so 4 - 2 = 2 arguments, and the object at index 1 remains as the result.
        lua_pushvalue(L, 2);
        lua_insert(L, 1);
        lua_call(L, lua_gettop(L) - 2, 0);
    }
    lua_settop(L, 1);
    return 1;
}

// class("Lesson.Star", Component)
int DeclareClass(lua_State* L) {
    std::string name = luaL_checkstring(L, 1);
    // A module may use the name of a class of its own domain again, but not one of the program.
    if (FindType(name) && !DomainOf(L).FindOwnClass(name)) throw BadValue(name + " is a class of the program");
    auto* moduleBase = ToModuleClass(L, 2);
    auto* programBase = ToBox<ClassBox>(L, 2, BoxKind::Class);
    if (!lua_isnoneornil(L, 2) && !moduleBase && !programBase) throw BadValue(name + ": its base isn't a class");
    if (programBase && !IsScriptable(*programBase->type)) throw BadValue(name + ": modules can't derive from " + programBase->type->name);

    // Added only after all checks above, so a refused declaration leaves no class behind.
    auto& type = DomainOf(L).AddClass(name);
    type.moduleBase = moduleBase;
    // Passed down through module classes: if B derives from A and A from Component, B has
    // Component here too.
    type.programBase = moduleBase ? moduleBase->programBase : programBase ? programBase->type : nullptr;

    lua_settop(L, 2);
    lua_newtable(L);  // the class
    // The class table must be at index 1, where PushInstanceMetatable expects it.
    lua_insert(L, 1);
    type.table = LuaReference(L, 1);
    PushInstanceMetatable(L, type);
    type.instanceMetatable = LuaReference(L, -1);

    lua_newtable(L);  // the metatable of the class
    if (moduleBase) {
        moduleBase->table.Push(L);
        lua_setfield(L, -2, "__index");
    }
    lua_pushcfunction(L, Safe<MakeInstance>);
    lua_setfield(L, -2, "__call");
    // ToModuleClass reads this plain pointer, so the ScriptType must stay at its address as long
    // as the table is in use.
    lua_pushlightuserdata(L, &type);
    lua_rawsetp(L, -2, &kTypeKey);
    MarkMetatable(L, Shape::Class);
    lua_setmetatable(L, 1);
    lua_settop(L, 1);
    return 1;
}

// ---------- Names

// All enums that fields and methods of described classes use.
const std::map<std::string, std::span<const EnumItem>, std::less<>>& Enums() {
    static const auto all = [] {
        std::map<std::string, std::span<const EnumItem>, std::less<>> found;
        auto add = [&](const ValueType* type) {
            // Follows element types too, so an enum that occurs only inside a list is found.
            for (; type; type = type->element)
                if (type->kind == Kind::Enum) found[PublicName(ReadableName(*type->cpp))] = type->enums;
        };
        for (auto* type : AllTypes()) {
            for (auto& field : type->fields) add(field.type);
            for (auto& method : type->methods) {
                add(method.signature->result);
                for (int i = 0; i < method.signature->count; ++i) add(method.signature->arguments[i]);
            }
        }
        return found;
    }();
    return all;
}

bool IsNameSpace(lua_State* L, const std::string& prefix) {
    static const auto names = [] {
        std::vector<std::string> all;
        for (auto* type : AllTypes()) all.push_back(type->name);
        std::sort(all.begin(), all.end());
        return all;
    }();
    // In sorted order, names with this prefix stand together from the first one not less than it.
    // For "Lesson." that could be "Lesson.Star"; if this one doesn't match, none does. The dot in
    // the prefix keeps "Les" from matching.
    auto first = std::lower_bound(names.begin(), names.end(), prefix);
    return (first != names.end() && first->starts_with(prefix)) || DomainOf(L).HasClassesIn(prefix);
}

// Finds what an unknown global means, or a member of a name space (the upvalue is then "Lesson.").
int FindName(lua_State* L) {
    if (lua_type(L, 2) != LUA_TSTRING) return 0;
    return PushNamed(L, std::string(lua_tostring(L, lua_upvalueindex(1))) + lua_tostring(L, 2));
}
void PushNameFinder(lua_State* L, const std::string& prefix) {  // a metatable
    lua_newtable(L);
    lua_pushstring(L, prefix.c_str());
    lua_pushcclosure(L, Safe<FindName>, 1);
    lua_setfield(L, -2, "__index");
    MarkMetatable(L, Shape::Plain);
}

}  // namespace

// The first match wins: the domain's own classes, then program classes, enums and name spaces. An
// enum gives a new table at each call.
bool PushNamed(lua_State* L, const std::string& name) {
    if (auto* own = DomainOf(L).FindOwnClass(name)) {
        own->table.Push(L);
    } else if (auto* type = FindType(name)) {
        PushClass(L, *type);
    } else if (auto found = Enums().find(name); found != Enums().end()) {
        lua_newtable(L);
        for (auto& item : found->second) {
            lua_pushinteger(L, item.value);
            lua_setfield(L, -2, std::string(item.name).c_str());
        }
    } else if (IsNameSpace(L, name + ".")) {
        lua_newtable(L);
        PushNameFinder(L, name + ".");
        lua_setmetatable(L, -2);
    } else {
        return false;
    }
    return true;
}

ScriptType* ToModuleClass(lua_State* L, int index) {
    if (!lua_istable(L, index) || !lua_getmetatable(L, index)) return nullptr;
    lua_rawgetp(L, -1, &kTypeKey);
    auto* type = static_cast<ScriptType*>(lua_touserdata(L, -1));
    // Removes both the pointer and the metatable. A metatable without the key gives null.
    lua_pop(L, 2);
    return type;
}

void OpenClasses(lua_State* L) {
    lua_register(L, "class", Safe<DeclareClass>);
    lua_pushglobaltable(L);
    PushNameFinder(L, "");
    lua_setmetatable(L, -2);
    lua_pop(L, 1);
}

}  // namespace engine::lua
