#pragma once
#include <lua.h>  // not lua.hpp: on some systems this library has the names of C, on others those of C++
#include <lauxlib.h>
#include <lualib.h>

#include "engine/script/script_domain.h"

// How values pass between Lua and the program. Only for the files of this folder.
//
// Lua is built as C++, so its errors are exceptions that run destructors. `catch (...)` must not swallow them.
namespace engine::lua {

// Turns an exception of the program into a Lua error at the place of the call.
template <int (*F)(lua_State*)> int Safe(lua_State* L) {
    try {
        return F(L);
    } catch (const std::exception& e) {
        luaL_where(L, 1);
        lua_pushstring(L, e.what());
        lua_concat(L, 2);
    }
    return lua_error(L);
}

ScriptDomain& DomainOf(lua_State*);

// ---------- Values

void Push(lua_State*, const Value&);
void PushObject(lua_State*, Object*);
Value Pull(lua_State*, int index);
ValueList PullArguments(lua_State*);  // of a call by ":", so from index 2 on
// Objects of module classes become the plain data in them, for JSON.
Value PullData(lua_State*, int index);
Value PullLive(lua_State*, int index);

// ---------- The program's things as a module sees them: userdata that begin with their kind

enum class BoxKind { Object, Class, Live, Function };
struct Box {
    BoxKind kind;
};
struct ObjectBox : Box {
    Handle handle;
    Shared<Object> held;  // set unless the object belongs to the scene
};
struct ClassBox : Box {
    const TypeInfo* type;
};
// A list, map, record or event inside an object. Nested ones are looked up again at each use, since lists move their items.
struct LiveBox : Box {
    Value owner;  // empty: a static
    void* root;
    const ValueType* type;
    ValueList path;
};
struct FunctionBox : Box {
    std::shared_ptr<Callable> callable;
};

template <class T> T* ToBox(lua_State* L, int index, BoxKind kind) {
    auto* box = lua_type(L, index) == LUA_TUSERDATA ? static_cast<Box*>(lua_touserdata(L, index)) : nullptr;
    return box && box->kind == kind ? static_cast<T*>(box) : nullptr;
}

// Adds a table to the registry that doesn't keep its keys ("k") or values ("v") alive.
void AddWeakTable(lua_State*, const void* registryKey, const char* mode);

// Completes the metatable on top of the stack with what all boxes of this kind need, and pops it.
template <class T> void CloseBoxMetatable(lua_State* L) {
    lua_pushcfunction(L, [](lua_State* L) {
        static_cast<T*>(lua_touserdata(L, 1))->~T();
        return 0;
    });
    lua_setfield(L, -2, "__gc");
    lua_pushboolean(L, false);
    lua_setfield(L, -2, "__metatable");
    lua_pop(L, 1);
}

// Tables of special meaning carry one of these in their metatable, which modules can't reach.
enum class Shape { Plain, Vec2, Vec3, Color, Rect, Component, Instance, Class };
Shape ShapeOf(lua_State*, int index);
inline lua_Integer SmallValueKey(Shape shape) { return -lua_Integer(shape); }  // of their metatables in the registry
void MarkMetatable(lua_State*, Shape);  // the table on top becomes a closed metatable
ScriptType* ToModuleClass(lua_State*, int index);
// The class that a function has as an upvalue.
inline const TypeInfo& TypeAt(lua_State* L, int index) { return *static_cast<const TypeInfo*>(lua_touserdata(L, index)); }
ObjectBox* ToObjectBox(lua_State*, int index);  // also that of a module's component; null for everything else

// The object behind a userdata or a module component. Throws if there is none, it is removed, or it isn't a `type`.
Object& ToLivingObject(lua_State*, int index);
Object& ToLivingObject(lua_State*, int index, const TypeInfo& type);
void PushObjectBox(lua_State*, Object&, const TypeInfo&);
void PushLive(lua_State*, Value owner, void* root, const ValueType&, ValueList path = {});
void PushClass(lua_State*, const TypeInfo&);
// The class, enum or name space of this full name; false (and nothing pushed) when there is none.
bool PushNamed(lua_State*, const std::string& name);

// Pushes the program's member of this name (a field as light userdata, a method as a function, false for none) and
// remembers it in the table at `cache`.
void PushMember(lua_State*, const TypeInfo&, int key, int cache);
int ReadMember(lua_State*, const Field&, Object*);   // pushes the value
void WriteMember(lua_State*, const Field&, Object*, int value);

// ---------- Parts of the library that every module has

void OpenLibrary(lua_State*);
void OpenPatterns(lua_State*);
void OpenValues(lua_State*);
void OpenObjects(lua_State*);
void OpenLiveValues(lua_State*);
void OpenClasses(lua_State*);

}  // namespace engine::lua
