/*
 * Carries values between the Lua stack and the engine's `Value`. Pulling walks a Lua value
 * recursively, by its Lua type and then, for tables, by the shape number in the metatable; pushing
 * visits the variant and leaves one new value on top of the stack. Plain tables are copied in both
 * directions, while functions keep their identity through a weak registry table and the domain's
 * `functions` map. OpenValues has to run before a function crosses, because it creates that table
 * and the metatable of the function boxes.
 */
#include "engine/script/lua_bridge.h"
#include "engine/script/script_task.h"
#include "engine/script/script_type.h"

SC_CLASS(engine::ScriptObject, engine::Object)

namespace engine::lua {
namespace {

// Only the addresses matter: as light userdata keys they can't equal a string or number key.
const char kShapeKey = 0, kFunctionsKey = 0;

// Pushes a small value as a table with the metatable of its shape.
void PushFields(lua_State* L, Shape shape, std::initializer_list<std::pair<const char*, float>> fields) {
    lua_createtable(L, 0, int(fields.size()));
    for (auto& [name, number] : fields) {
        lua_pushnumber(L, number);
        lua_setfield(L, -2, name);
    }
    lua_rawgeti(L, LUA_REGISTRYINDEX, SmallValueKey(shape));
    lua_setmetatable(L, -2);
}
// A field that gives nil or no number reads as 0, so a Vec2 table with x = 1.5 and no y becomes
// (1.5, 0).
float FieldAt(lua_State* L, int table, const char* name) {
    lua_getfield(L, table, name);
    float number = float(lua_tonumber(L, -1));
    lua_pop(L, 1);
    return number;
}

void PushFunction(lua_State* L, const std::shared_ptr<Callable>& callable) {
    auto* own = dynamic_cast<ScriptFunction*>(callable.get());
    // A function that comes home is pushed as the original Lua function. Its reference id has a
    // meaning only in its own domain's registry, so functions of other domains and of the program
    // are boxed.
    if (own && own->Function().Domain() == &DomainOf(L)) return own->Function().Push(L);
    new (lua_newuserdatauv(L, sizeof(FunctionBox), 0)) FunctionBox{{BoxKind::Function}, callable};
    luaL_setmetatable(L, "function");
}

// The same Lua function always gives the same callable, so that events can find it again.
Value PullFunction(lua_State* L, int index) {
    auto& functions = DomainOf(L).functions;
    lua_rawgetp(L, LUA_REGISTRYINDEX, &kFunctionsKey);
    lua_pushvalue(L, index);
    if (lua_rawget(L, -2) == LUA_TNUMBER) {
        int id = int(lua_tointeger(L, -1));
        auto known = functions.find(id);
        auto callable = known == functions.end() ? nullptr : known->second.lock();
        // Ids are used again after a release, so the id alone proves nothing. If f had 7, was
        // released, and g then got 7, the weak table may still say 7 for f, but slot 7 holds g and
        // f gets a new callable.
        lua_rawgeti(L, LUA_REGISTRYINDEX, id);
        bool isSame = callable && lua_rawequal(L, -1, index);
        lua_pop(L, 1);
        if (isSame) {
            lua_pop(L, 2);
            return callable;
        }
    }
    lua_pop(L, 1);
    auto callable = std::make_shared<ScriptFunction>(L, index);
    functions[callable->Function().Id()] = callable;
    lua_pushvalue(L, index);
    lua_pushinteger(L, callable->Function().Id());
    lua_rawset(L, -3);
    lua_pop(L, 1);
    return std::shared_ptr<Callable>(std::move(callable));
}

// Limits depth and size: a table may contain itself, or the same large one many times.
struct Puller {
    lua_State* L;
    // When set, functions become empty values and instances of module classes are copied like
    // plain tables.
    bool asData;
    int depth = 0;
    int left = 1'000'000;

    Value Pull(int index) {
        // Both limits span the whole recursion. The content of the outermost table has depth 1, so
        // items of the 41st nested table are refused; a table that is met twice counts twice.
        if (--left < 0 || depth > 40) throw BadValue("a table that is too large or contains itself");
        // The steps below push onto the stack, which would shift a relative index such as -1.
        index = lua_absindex(L, index);
        switch (lua_type(L, index)) {
            case LUA_TBOOLEAN: return bool(lua_toboolean(L, index));
            case LUA_TNUMBER: return lua_isinteger(L, index) ? Value(int64_t(lua_tointeger(L, index))) : Value(double(lua_tonumber(L, index)));
            case LUA_TSTRING: {
                size_t size = 0;
                const char* text = lua_tolstring(L, index, &size);
                return std::string(text, size);
            }
            case LUA_TFUNCTION: return asData ? Value() : PullFunction(L, index);
            case LUA_TUSERDATA: return PullBox(index);
            case LUA_TTABLE: return PullTable(index);
            default: return {};
        }
    }

    Value PullBox(int index) {
        // A box without a held reference gives its handle, which Push resolves again with
        // FromHandle.
        if (auto* box = ToBox<ObjectBox>(L, index, BoxKind::Object)) return box->held.Peek() ? Value(box->held) : Value(box->handle);
        if (auto* box = ToBox<ClassBox>(L, index, BoxKind::Class)) return box->type->name;
        if (auto* box = ToBox<FunctionBox>(L, index, BoxKind::Function)) return box->callable;
        return PullLive(L, index);
    }

    Value PullTable(int index) {
        auto field = [&](const char* name) { return FieldAt(L, index, name); };
        switch (ShapeOf(L, index)) {
            case Shape::Vec2: return Vec2(field("x"), field("y"));
            case Shape::Vec3: return Vec3(field("x"), field("y"), field("z"));
            case Shape::Color: return Color{field("r"), field("g"), field("b"), field("a")};
            case Shape::Rect: return Rect{field("x"), field("y"), field("width"), field("height")};
            case Shape::Class: return ToModuleClass(L, index)->name;
            case Shape::Component: {
                auto* box = ToObjectBox(L, index);
                return box ? Value(box->handle) : Value();
            }
            case Shape::Instance:
                if (!asData) return static_cast<Object*>(new ScriptObject(L, index));
                break;
            case Shape::Plain: break;
        }
        ++depth;
        // Each open level keeps slots in use while its content is pulled, so deep nesting outgrows
        // the 20 that Lua guarantees to a C function.
        luaL_checkstack(L, 8, nullptr);
        // A raw length above 0 makes it a list and drops the other keys: {10, 20, name = "a"}
        // gives 10 and 20. An empty table becomes an empty map.
        Value content = lua_rawlen(L, index) ? PullList(index) : PullMap(index);
        --depth;
        return content;
    }
    Value PullList(int index) {
        auto list = std::make_shared<ValueList>();
        for (lua_Unsigned i = 1, count = lua_rawlen(L, index); i <= count; ++i) {
            lua_rawgeti(L, index, lua_Integer(i));
            list->push_back(Pull(-1));
            lua_pop(L, 1);
        }
        return list;
    }
    Value PullMap(int index) {
        auto map = std::make_shared<ValueMap>();
        // lua_next needs the unchanged key, so only the value is popped after each step. Integer
        // keys are read with lua_tointeger, since lua_tostring would turn them into strings in
        // place.
        for (lua_pushnil(L); lua_next(L, index); lua_pop(L, 1)) {
            if (lua_type(L, -2) == LUA_TSTRING) map->emplace_back(lua_tostring(L, -2), Pull(-1));
            else if (lua_isinteger(L, -2)) map->emplace_back(std::to_string(lua_tointeger(L, -2)), Pull(-1));
        }
        std::sort(map->begin(), map->end(), [](auto& a, auto& b) { return a.first < b.first; });  // Lua tables have no order
        return map;
    }
};

}  // namespace

// Lua copies this area from the main thread into each new coroutine, so they all lead to the same
// domain.
ScriptDomain& DomainOf(lua_State* L) { return **static_cast<ScriptDomain**>(lua_getextraspace(L)); }

// Expects the metatable on top of the stack and leaves it there. A `__metatable` of false makes
// Lua's own getmetatable return false and setmetatable raise an error.
void MarkMetatable(lua_State* L, Shape shape) {
    lua_pushinteger(L, int(shape));
    lua_rawsetp(L, -2, &kShapeKey);
    lua_pushboolean(L, false);
    lua_setfield(L, -2, "__metatable");
}
// The mark is read raw, without metamethods. A metatable that has none gives nil, which ends up as
// Shape(0).
Shape ShapeOf(lua_State* L, int index) {
    if (!lua_getmetatable(L, index)) return Shape::Plain;
    lua_rawgetp(L, -1, &kShapeKey);
    auto shape = Shape(lua_tointeger(L, -1));
    lua_pop(L, 2);
    return shape;
}

ObjectBox* ToObjectBox(lua_State* L, int index) {
    // A component is a table with its box in slot 0; other values are tried as a box directly.
    if (!lua_istable(L, index) || ShapeOf(L, index) != Shape::Component) return ToBox<ObjectBox>(L, index, BoxKind::Object);
    lua_rawgeti(L, index, 0);
    auto* box = ToBox<ObjectBox>(L, -1, BoxKind::Object);  // the table keeps it alive
    lua_pop(L, 1);
    return box;
}

void AddWeakTable(lua_State* L, const void* registryKey, const char* mode) {
    lua_newtable(L);
    lua_newtable(L);
    lua_pushstring(L, mode);
    lua_setfield(L, -2, "__mode");
    lua_setmetatable(L, -2);
    lua_rawsetp(L, LUA_REGISTRYINDEX, registryKey);
}

Value Pull(lua_State* L, int index) { return Puller{L, false}.Pull(index); }
Value PullData(lua_State* L, int index) { return Puller{L, true}.Pull(index); }
ValueList PullArguments(lua_State* L) {
    ValueList arguments;
    // Slot 1 holds the called value itself, so f(5, "a") gives two arguments, from slots 2 and 3.
    for (int i = 2; i <= lua_gettop(L); ++i) arguments.push_back(Pull(L, i));
    return arguments;
}

void Push(lua_State* L, const Value& value) {
    luaL_checkstack(L, 8, nullptr);
    struct Visitor {
        lua_State* L;
        void operator()(std::monostate) { lua_pushnil(L); }
        void operator()(bool b) { lua_pushboolean(L, b); }
        void operator()(int64_t i) { lua_pushinteger(L, i); }
        void operator()(double d) { lua_pushnumber(L, d); }
        void operator()(const std::string& s) { lua_pushlstring(L, s.data(), s.size()); }
        void operator()(Vec2 v) { PushFields(L, Shape::Vec2, {{"x", v.x}, {"y", v.y}}); }
        void operator()(Vec3 v) { PushFields(L, Shape::Vec3, {{"x", v.x}, {"y", v.y}, {"z", v.z}}); }
        void operator()(Color c) { PushFields(L, Shape::Color, {{"r", c.r}, {"g", c.g}, {"b", c.b}, {"a", c.a}}); }
        void operator()(Rect r) { PushFields(L, Shape::Rect, {{"x", r.x}, {"y", r.y}, {"width", r.width}, {"height", r.height}}); }
        void operator()(Handle h) { PushObject(L, FromHandle(h)); }
        void operator()(const Shared<Object>& o) { PushObject(L, o.Get()); }
        void operator()(const std::shared_ptr<Callable>& f) { PushFunction(L, f); }
        void operator()(const Live& live) { PushLive(L, live.owner.Peek(), live.data, *live.type); }
        void operator()(const std::shared_ptr<ValueList>& list) {
            lua_createtable(L, int(list->size()), 0);
            for (size_t i = 0; i < list->size(); ++i) {
                Push(L, (*list)[i]);
                // Lua lists start at 1, so item 0 goes to slot 1.
                lua_rawseti(L, -2, lua_Integer(i + 1));
            }
        }
        void operator()(const std::shared_ptr<ValueMap>& map) {
            lua_createtable(L, 0, int(map->size()));
            for (auto& [key, item] : *map) {
                lua_pushlstring(L, key.data(), key.size());
                Push(L, item);
                lua_rawset(L, -3);
            }
        }
    };
    std::visit(Visitor{L}, static_cast<const Value::variant&>(value));
}

void OpenValues(lua_State* L) {
    AddWeakTable(L, &kFunctionsKey, "k");

    luaL_newmetatable(L, "function");
    lua_pushcfunction(L, Safe<[](lua_State* L) {
        auto* box = ToBox<FunctionBox>(L, 1, BoxKind::Function);
        Push(L, box->callable->Call(PullArguments(L)));
        return 1;
    }>);
    lua_setfield(L, -2, "__call");
    CloseBoxMetatable<FunctionBox>(L);
}

}  // namespace engine::lua
