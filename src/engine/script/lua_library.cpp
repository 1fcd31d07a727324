/*
 * Fills a Lua state with what modules can use. OpenLibrary loads Lua's libraries, removes or wraps
 * some of their functions, opens the other parts of the bridge and registers the program's
 * functions. The wrappers hold Lua's original as an upvalue and check the arguments before they
 * call it. base.lua runs last, since it is given the Globals class and the metatables of small
 * values to complete.
 */
#include "engine/io/json.h"
#include "engine/scene/resources.h"
#include "engine/script/lua_bridge.h"
#include "engine/script/script_globals.h"
#include "engine/system/random.h"

// What every module has: Lua's own harmless libraries, the program's everyday functions, and assets/scripts/base.lua.

namespace engine::lua {
namespace {

// Lua's own table functions run through a table without counting instructions, so its length must be real and limited.
constexpr lua_Integer kLongestTable = 4'000'000;
int CallWithTable(lua_State* L) {
    if (lua_istable(L, 1)) {
        // With __len a table could report another length than lua_rawlen sees below. If the field
        // is missing nothing is pushed, so the arguments stay as they were.
        if (luaL_getmetafield(L, 1, "__len") != LUA_TNIL) return luaL_error(L, "a table with the metamethod __len isn't accepted here");
        if (lua_rawlen(L, 1) > lua_Unsigned(kLongestTable)) return luaL_error(L, "the table is too long");
    }
    // A direct call in the same frame: the original finds the arguments in place, and its number
    // of results is passed on.
    return lua_tocfunction(L, lua_upvalueindex(1))(L);
}
int MoveItems(lua_State* L) {
    lua_Integer from = luaL_checkinteger(L, 2), to = luaL_checkinteger(L, 3);
    // Subtracted as unsigned, because the distance between a very low and a very high index
    // overflows a signed integer. From 1 to 4000001 the difference is 4000000 and just allowed; an
    // end before the start moves nothing and passes.
    if (to >= from && lua_Unsigned(to) - lua_Unsigned(from) > lua_Unsigned(kLongestTable)) return luaL_error(L, "too many items");
    return lua_tocfunction(L, lua_upvalueindex(1))(L);
}
int RepeatText(lua_State* L) {
    size_t size = 0, separator = 0;
    luaL_checklstring(L, 1, &size);
    luaL_optlstring(L, 3, "", &separator);
    // Nothing repeated is nothing, whatever the count, so a huge count isn't run through.
    if (size + separator == 0) {
        lua_pushliteral(L, "");
        return 1;
    }
    return lua_tocfunction(L, lua_upvalueindex(1))(L);
}
int SetMetatable(lua_State* L) {
    if (lua_istable(L, 2)) {  // no limit applies to finalizers
        lua_pushliteral(L, "__gc");
        // Checking here is enough: Lua marks an object for finalization only if __gc is present
        // when the metatable is set. The raw read keeps a metamethod from hiding the field.
        if (lua_rawget(L, 2) != LUA_TNIL) return luaL_error(L, "__gc isn't allowed");
        lua_pop(L, 1);
    }
    return lua_tocfunction(L, lua_upvalueindex(1))(L);
}

struct Guard {
    const char *library, *name;
    lua_CFunction function;
};
constexpr Guard kGuards[] = {{"table", "insert", CallWithTable}, {"table", "remove", CallWithTable}, {"table", "sort", CallWithTable},
                             {"table", "concat", CallWithTable}, {"table", "unpack", CallWithTable}, {"table", "move", MoveItems},
                             {"string", "rep", RepeatText},      {"_G", "setmetatable", SetMetatable}};
// Functions that load code or files, or interfere with the domain.
constexpr const char* kClosed[] = {"load", "loadfile", "dofile", "collectgarbage", "warn"};

int Print(lua_State* L) {
    std::string line;
    for (int i = 1, count = lua_gettop(L); i <= count; ++i) {
        // Honours __tostring and pushes the text, which the next line removes so that the stack
        // doesn't grow with each argument.
        line += (i > 1 ? "\t" : "") + std::string(luaL_tolstring(L, i, nullptr));
        lua_pop(L, 1);
    }
    // Cuts long lines to 8000 bytes; the minimum keeps shorter ones from being filled up with
    // zeros.
    line.resize(std::min<size_t>(line.size(), 8000));
    DomainOf(L).CountProgramCall();
    Log(line);
    return 0;
}

int MakeVec2(lua_State* L) {
    Push(L, Vec2(float(luaL_optnumber(L, 1, 0)), float(luaL_optnumber(L, 2, 0))));
    return 1;
}
int MakeVec3(lua_State* L) {
    Push(L, Vec3(float(luaL_optnumber(L, 1, 0)), float(luaL_optnumber(L, 2, 0)), float(luaL_optnumber(L, 3, 0))));
    return 1;
}
int MakeColor(lua_State* L) {  // Color(1, 0.5, 0) or Color("#FF8000")
    // Text that isn't a colour falls through to the numbers, where luaL_optnumber raises an error
    // unless it reads as a number. Missing parts are 1, so Color() is opaque white.
    if (Color color; lua_type(L, 1) == LUA_TSTRING && ParseColor(lua_tostring(L, 1), color)) {
        Push(L, color);
        return 1;
    }
    Push(L, Color{float(luaL_optnumber(L, 1, 1)), float(luaL_optnumber(L, 2, 1)), float(luaL_optnumber(L, 3, 1)), float(luaL_optnumber(L, 4, 1))});
    return 1;
}
int MakeRect(lua_State* L) {
    Push(L, Rect{float(luaL_optnumber(L, 1, 0)), float(luaL_optnumber(L, 2, 0)), float(luaL_optnumber(L, 3, 0)), float(luaL_optnumber(L, 4, 0))});
    return 1;
}

int ReadJson(lua_State* L) {
    auto tree = Json::Parse(luaL_checkstring(L, 1));
    if (!tree) throw BadValue(tree.Error().details);
    Push(L, tree->Get());
    return 1;
}
int WriteJson(lua_State* L) {
    // Needs the name space, since the bare name means this function.
    lua_pushstring(L, engine::WriteJson(PullData(L, 1)).c_str());
    return 1;
}

// Pushes a script from assets/scripts/ as a function.
void PushScript(lua_State* L, const std::string& name) {
    auto script = Load<TextAsset>("scripts/" + name);
    if (!script) throw BadValue("there is no assets/scripts/" + name + ".lua");
    // "=" makes Lua show the name unchanged in messages, and "t" refuses precompiled chunks. On
    // failure the message is on top of the stack, where lua_error takes it.
    if (luaL_loadbufferx(L, script->text.data(), script->text.size(), ("=" + name + ".lua").c_str(), "t") != LUA_OK) lua_error(L);
}
// use "story": runs that script once; what it declares stays available.
int UseScript(lua_State* L) {
    std::string name = luaL_checkstring(L, 1);
    // Without slashes and dots a name can't lead out of the scripts folder. The parameter is
    // unsigned because isalnum is undefined for negative characters.
    if (!std::all_of(name.begin(), name.end(), [](unsigned char c) { return std::isalnum(c) || c == '_'; })) throw BadValue("not the name of a script: " + name);
    if (!luaL_getsubtable(L, LUA_REGISTRYINDEX, "used scripts") || lua_getfield(L, -1, name.c_str()) == LUA_TNIL) {
        // A newly made table is on top already, while an existing one has the nil above it. With
        // the name as the single argument, both cases now have the table at index 2.
        lua_settop(L, 2);
        lua_pushboolean(L, true);
        // Marked before it runs, so two scripts that use each other don't start one another
        // forever. One that fails stays marked as well.
        lua_setfield(L, 2, name.c_str());
        PushScript(L, name);
        lua_call(L, 0, 0);
    }
    return 0;
}

void OpenLuaLibraries(lua_State* L) {
    const luaL_Reg libraries[] = {{"_G", luaopen_base},      {"string", luaopen_string}, {"table", luaopen_table},
                                  {"math", luaopen_math},    {"utf8", luaopen_utf8},     {"coroutine", luaopen_coroutine}};
    for (auto& library : libraries) {
        luaL_requiref(L, library.name, library.func, 1);
        lua_pop(L, 1);
    }
    lua_getglobal(L, "math");
    lua_getfield(L, -1, "randomseed");
    lua_pushinteger(L, Random::Int(0, INT_MAX));  // so that a story gets the same random numbers each time
    lua_call(L, 1, 0);
    lua_pop(L, 1);
    // Must follow the loop above, in which luaopen_base sets these globals.
    for (auto* name : kClosed) {
        lua_pushnil(L);
        lua_setglobal(L, name);
    }
    for (auto& guard : kGuards) {
        // "_G" is a global that holds the table of globals, so setmetatable is replaced the same
        // way as the library functions.
        lua_getglobal(L, guard.library);
        lua_getfield(L, -1, guard.name);
        lua_pushcclosure(L, guard.function, 1);
        lua_setfield(L, -2, guard.name);
        lua_pop(L, 1);
    }
    lua_getglobal(L, "string");
    lua_pushnil(L);
    lua_setfield(L, -2, "dump");
    lua_pop(L, 1);
    OpenPatterns(L);
}

// The metatables of small values are kept in the registry; base.lua fills in their operators.
void OpenSmallValues(lua_State* L) {
    // Stays on the stack after the return: it is the second argument for base.lua.
    lua_newtable(L);
    for (auto [name, shape] : {std::pair{"Vec2", Shape::Vec2}, {"Vec3", Shape::Vec3}, {"Color", Shape::Color}, {"Rect", Shape::Rect}}) {
        lua_newtable(L);
        MarkMetatable(L, shape);
        // The copy goes to the registry and the original into the outer table, so operators added
        // by base.lua also apply to values the program pushes. The keys are negative, -1 for Vec2,
        // and so don't meet the positive ones of luaL_ref.
        lua_pushvalue(L, -1);
        lua_rawseti(L, LUA_REGISTRYINDEX, SmallValueKey(shape));
        lua_setfield(L, -2, name);
    }
}

}  // namespace

void OpenLibrary(lua_State* L) {
    OpenLuaLibraries(L);
    OpenValues(L);
    OpenObjects(L);
    OpenLiveValues(L);
    OpenClasses(L);
    const luaL_Reg functions[] = {{"print", Safe<Print>},       {"Vec2", MakeVec2},           {"Vec3", MakeVec3},
                                  {"Color", MakeColor},   {"Rect", MakeRect},           {"ReadJson", Safe<ReadJson>},
                                  {"WriteJson", Safe<WriteJson>}, {"use", Safe<UseScript>},       {nullptr, nullptr}};
    lua_pushglobaltable(L);
    luaL_setfuncs(L, functions, 0);
    lua_pop(L, 1);

    // The function must be pushed before its two arguments, the Globals class and the table of
    // metatables, which the call below takes together.
    PushScript(L, "base");
    PushClass(L, TypeOf<Globals>());
    OpenSmallValues(L);
    lua_call(L, 2, 0);
}

}  // namespace engine::lua
