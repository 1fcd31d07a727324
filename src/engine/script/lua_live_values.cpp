/*
 * Lets modules work on data inside an object of the program without copying it. A box stores an
 * owner, a root address and a path of keys, and operations walk that path afresh through Find, so
 * the address of an item isn't kept between calls. Reads push a plain value or a box with a longer
 * path; writes and the list helpers go through the same walk. OpenLiveValues has to run before
 * PushLive, which needs its metatable.
 */
#include "engine/core/event.h"
#include "engine/script/lua_bridge.h"
#include "engine/script/script_task.h"

// Lists, maps, records and events inside objects of the program: read and changed in place.

namespace engine::lua {
namespace {

const char* const kLive = "live value";
// Only the addresses matter: they are the registry keys of the two helper tables, so these must
// stay separate variables.
const char kListMethodsKey = 0, kEventMethodsKey = 0;

struct Place {
    void* data = nullptr;
    const ValueType* type = nullptr;
};

// The item of a list (keys from 0), of a map, or the field of a record; no data when there is none.
Place Inside(const Place& outer, const Value& key) {
    auto* container = outer.type->container;
    if (outer.type->kind == Kind::List) {
        // A negative key turns into a huge index and fails the size test: list[0] in a module
        // arrives here as -1 and finds no data.
        size_t index = size_t(ToInt(key));
        return {index < container->size(outer.data) ? container->at(outer.data, index) : nullptr, outer.type->element};
    }
    if (outer.type->kind == Kind::Map) return {container->find(outer.data, key), outer.type->element};
    auto* record = FindType(*outer.type->cpp);
    auto* field = record ? record->FindField(ToText(key)) : nullptr;
    // A property is refused like an unknown name, since a place needs an address in memory.
    if (!field || field->IsProperty()) throw BadValue((record ? record->name : "the record") + " has no field " + ToText(key));
    return {field->In(outer.data), field->type};
}

Place Find(const LiveBox& box) {
    // The owner is checked before the root is used, because the root can point into memory that
    // goes away with it. An empty owner, as ReadMember gives for static fields, skips the check.
    if (auto* handle = box.owner.As<Handle>()) {
        auto* owner = FromHandle(*handle);
        if (!owner || owner->IsRemoved()) throw EmptyReference("the object is destroyed");
    }
    Place place{box.root, box.type};
    for (auto& key : box.path) {
        place = Inside(place, key);
        if (!place.data) throw EmptyReference("that item is no longer there");
    }
    return place;
}

LiveBox& SelfOf(lua_State* L) {
    auto* box = ToBox<LiveBox>(L, 1, BoxKind::Live);
    if (!box) throw BadValue("expected a list, map or record of the program");
    return *box;
}
Value KeyAt(lua_State* L, int index, const Place& place) {
    Value key = Pull(L, index);
    // Modules count from 1 and containers from 0, so list[3] becomes key 2.
    if (place.type->kind == Kind::List) return ToInt(key) - 1;
    return key;
}
size_t SizeOf(const Place& place) { return place.type->container ? place.type->container->size(place.data) : 0; }

void PushItem(lua_State* L, const LiveBox& box, const Place& place, const Value& key) {
    Place item = Inside(place, key);
    if (!item.data) return lua_pushnil(L);
    // Nested data gets a box of its own: path {2} with key "name" becomes {2, "name"}, so later
    // writes reach the original. Other values are saved into a copy.
    if (item.type->container || item.type->kind == Kind::Record || item.type->kind == Kind::Event) {
        auto path = box.path;
        path.push_back(key);
        return PushLive(L, box.owner, box.root, *box.type, std::move(path));
    }
    Value value;
    item.type->save(item.data, value);
    Push(L, value);
}

// ---------- What modules can do with them

int Index(lua_State* L) {
    auto& box = SelfOf(L);
    Place place = Find(box);
    bool isName = lua_type(L, 2) == LUA_TSTRING;
    if (isName && place.type->kind != Kind::Record) {  // a key of a map wins over the helper of that name
        if (place.type->kind == Kind::Map) {
            PushItem(L, box, place, Pull(L, 2));
            // The nil can stay on the stack below the helper, as Lua takes only the topmost
            // result.
            if (!lua_isnil(L, -1)) return 1;
        }
        lua_rawgetp(L, LUA_REGISTRYINDEX, place.type->kind == Kind::Event ? &kEventMethodsKey : &kListMethodsKey);
        lua_pushvalue(L, 2);
        lua_rawget(L, -2);
        return 1;
    }
    PushItem(L, box, place, KeyAt(L, 2, place));
    return 1;
}

int Assign(lua_State* L) {
    Place place = Find(SelfOf(L));
    Value key = KeyAt(L, 2, place), value = Pull(L, 3);
    auto* container = place.type->container;
    if (place.type->kind == Kind::Map) {
        if (value.IsEmpty()) container->remove(place.data, key);
        else container->put(place.data, key, value);
        return 0;
    }
    // Writing just behind the last item appends: with 3 items, list[4] gives key 3, which equals
    // the size. list[5] gives key 4 and ends in the error below, which adds 1 again to name the
    // module's position.
    if (place.type->kind == Kind::List && size_t(ToInt(key)) == SizeOf(place)) {
        container->insert(place.data, SizeOf(place), value);
        return 0;
    }
    Place item = Inside(place, key);
    if (!item.data) throw BadValue("there is no item " + std::to_string(ToInt(key) + 1));
    item.type->load(item.data, value);
    return 0;
}

int Length(lua_State* L) {
    lua_pushinteger(L, lua_Integer(SizeOf(Find(SelfOf(L)))));
    return 1;
}

int Next(lua_State* L) {  // upvalues: the keys, and how many were returned
    auto& keys = *ToBox<LiveBox>(L, lua_upvalueindex(1), BoxKind::Live);
    auto index = size_t(lua_tointeger(L, lua_upvalueindex(2)));
    if (index >= keys.path.size()) return 0;
    lua_pushinteger(L, lua_Integer(index + 1));
    lua_replace(L, lua_upvalueindex(2));
    auto& box = SelfOf(L);
    Place place = Find(box);
    auto& key = keys.path[index];
    Push(L, place.type->kind == Kind::List ? Value(ToInt(key) + 1) : key);
    // Items are looked up when their turn comes, so a map entry removed during the loop still
    // yields its key, with nil as its value.
    PushItem(L, box, place, key);
    return 2;
}
int Pairs(lua_State* L) {
    Place place = Find(SelfOf(L));
    ValueList keys;
    if (place.type->kind == Kind::Map) place.type->container->keys(place.data, keys);
    else if (place.type->kind == Kind::List) for (size_t i = 0; i < SizeOf(place); ++i) keys.emplace_back(int64_t(i));
    else if (place.type->kind == Kind::Record)
        for (auto* field : FindType(*place.type->cpp)->AllFields()) keys.emplace_back(field->name);
    // This box only carries the keys in its path; its root is null, so it must not go through
    // Find. Next counts in its second upvalue and ignores the control value of the loop, so two
    // results are enough.
    PushLive(L, {}, nullptr, *place.type, std::move(keys));
    lua_pushinteger(L, 0);
    lua_pushcclosure(L, Safe<Next>, 2);
    lua_pushvalue(L, 1);
    return 2;
}

int Insert(lua_State* L) {  // list, position, item
    Place place = Find(SelfOf(L));
    if (place.type->kind != Kind::List) throw BadValue("only lists have positions");
    // Positions outside the list move to its nearest end: with 3 items, position 10 becomes index
    // 3 and appends, while 0 becomes index 0 and puts the item first.
    place.type->container->insert(place.data, size_t(std::clamp<int64_t>(luaL_checkinteger(L, 2) - 1, 0, int64_t(SizeOf(place)))), Pull(L, 3));
    return 0;
}
int RemoveAt(lua_State* L) {
    Place place = Find(SelfOf(L));
    if (place.type->kind != Kind::List) throw BadValue("only lists have positions");
    int64_t index = luaL_checkinteger(L, 2) - 1;
    if (index >= 0) place.type->container->erase(place.data, size_t(index));
    return 0;
}
int Clear(lua_State* L) {
    Place place = Find(SelfOf(L));
    if (place.type->container) place.type->container->clear(place.data);
    return 0;
}

// ---------- Events

// An `Event` has its `EventBase` at its own address.
EventBase& EventAt(lua_State* L) {
    Place place = Find(SelfOf(L));
    if (place.type->kind != Kind::Event) throw BadValue("expected an event");
    return *static_cast<EventBase*>(place.data);
}
std::shared_ptr<Callable> ListenerAt(lua_State* L, int index) {
    auto value = Pull(L, index);
    auto* callable = value.As<std::shared_ptr<Callable>>();
    if (!callable) ThrowBadValue("function", value);
    return *callable;
}
int AddListener(lua_State* L) {  // event, function, and the object with which it ends
    auto listener = ListenerAt(L, 2);
    // The owner is settled before the listener is added, so a destroyed object throws and adds
    // nothing. Callables that aren't script functions ignore the third argument.
    if (auto* function = dynamic_cast<ScriptFunction*>(listener.get()); function && !lua_isnoneornil(L, 3)) {
        function->owner = &ToLivingObject(L, 3);
        function->hasOwner = true;
    }
    EventAt(L).AddCallable(std::move(listener));
    return 0;
}
int RemoveListener(lua_State* L) {
    EventAt(L).RemoveCallable(ListenerAt(L, 2));
    return 0;
}
int RemoveAllListeners(lua_State* L) {
    EventAt(L).RemoveAll();
    return 0;
}
// Serves both event:Raise(a) and event(a), as Lua passes the event first either way.
int Raise(lua_State* L) {
    EventAt(L).RaiseWith(PullArguments(L));
    return 0;
}

}  // namespace

void PushLive(lua_State* L, Value owner, void* root, const ValueType& type, ValueList path) {
    // The box is constructed before it gets its metatable, so no metamethod can meet raw memory.
    new (lua_newuserdatauv(L, sizeof(LiveBox), 0)) LiveBox{{BoxKind::Live}, std::move(owner), root, &type, std::move(path)};
    luaL_setmetatable(L, kLive);
}

Value PullLive(lua_State* L, int index) {
    auto* box = ToBox<LiveBox>(L, index, BoxKind::Live);
    if (!box) return {};
    Place place = Find(*box);
    Value copy;  // the program may keep it longer than the item lives
    place.type->save(place.data, copy);
    return copy;
}

void OpenLiveValues(lua_State* L) {
    luaL_newmetatable(L, kLive);
    const luaL_Reg operators[] = {{"__index", Safe<Index>}, {"__newindex", Safe<Assign>}, {"__len", Safe<Length>},
                                  {"__pairs", Safe<Pairs>}, {"__call", Safe<Raise>},      {nullptr, nullptr}};
    luaL_setfuncs(L, operators, 0);
    CloseBoxMetatable<LiveBox>(L);

    const luaL_Reg events[] = {{"Add", Safe<AddListener>}, {"Remove", Safe<RemoveListener>}, {"RemoveAll", Safe<RemoveAllListeners>},
                               {"Raise", Safe<Raise>},     {nullptr, nullptr}};
    luaL_newlib(L, events);
    lua_rawsetp(L, LUA_REGISTRYINDEX, &kEventMethodsKey);

    const luaL_Reg lists[] = {{"InsertLive", Safe<Insert>}, {"RemoveLive", Safe<RemoveAt>}, {"ClearLive", Safe<Clear>}, {nullptr, nullptr}};
    luaL_newlib(L, lists);
    // The global List and the helper table are the same table, so a function added to List later
    // can also be called as list:Name().
    lua_pushvalue(L, -1);
    lua_setglobal(L, "List");  // base.lua adds the rest
    lua_rawsetp(L, LUA_REGISTRYINDEX, &kListMethodsKey);
}

}  // namespace engine::lua
