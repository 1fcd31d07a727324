/*
 * Turns a class table of a Lua module into a type that the engine can use like its own, and
 * connects components to their module part. Complete reads the table once and fills in fields,
 * methods, handlers and the maker of objects. Each component then gets a Lua instance from
 * MakeInstance, on which Tell, CallMethod, ReadField and WriteField work. Methods and fields reach
 * it through shared signatures that find the host of the object and pass on the member's name.
 */
#include "engine/script/script_type.h"

#include "engine/script/lua_bridge.h"
#include "engine/script/script_task.h"

SC_SCRIPTABLE(engine::Component)

namespace engine {
namespace {

struct HookRow {
    const char* name;
    uint32_t flag;  // 0: the hook is always called
};
// In the order of ScriptHook, since both index `handlers`: row 3 is OnFrame, as ScriptHook::Frame
// is 3. The assertion below compares only the counts, so a swapped pair would go unnoticed. A flag
// is added to the type's hooks when the class has that handler.
constexpr HookRow kHooks[] = {
    {"OnWake", 0}, {"OnEnable", 0}, {"OnStart", 0}, {"OnFrame", kFrameHook}, {"OnLateFrame", kLateFrameHook}, {"OnTick", kTickHook},
    {"OnDisable", 0}, {"OnDestroy", 0}, {"OnAppFocus", 0}, {"OnAppPause", 0}, {"OnAppQuit", 0},
    {"OnContactEnter", kContactHook}, {"OnContactStay", kContactHook}, {"OnContactExit", kContactHook},
    {"OnPointerEnter", kPointerEnterHook}, {"OnPointerExit", kPointerExitHook}, {"OnPointerDown", kPointerDownHook},
    {"OnPointerUp", kPointerUpHook}, {"OnPointerClick", kPointerClickHook}, {"OnBeginDrag", kBeginDragHook}, {"OnDrag", kDragHook},
    {"OnEndDrag", kEndDragHook}};
static_assert(std::size(kHooks) == size_t(ScriptHook::Count));

struct BaseRow {
    const std::type_info *base, *scripted;
    ScriptableBase::Maker make;
};
// Filled by static objects of several source files, whose order of construction isn't fixed, so
// the list is created at its first use. It is not deleted, so it stays valid during exit.
std::vector<BaseRow>& Bases() {
    static auto* bases = new std::vector<BaseRow>;
    return *bases;
}

// The host is a second base beside the component, hence the dynamic_cast across; it also gives
// null for a null object, which then throws too.
ScriptHost& HostOf(Object* object) {
    auto* host = dynamic_cast<ScriptHost*>(object);
    if (!host) throw BadValue("not a component of a code module");
    return *host;
}

// One signature for each number of parameters serves all methods of modules.
constexpr int kMaxParameters = 8;
// Takes 0 to 8 parameters. The signatures differ only in their count and share one static array of
// argument types; the method to call comes from `m.name`.
const Signature& MethodSignature(int parameters) {
    static const auto signatures = [] {
        static const ValueType* arguments[kMaxParameters];
        std::fill_n(arguments, kMaxParameters, &ValueTypeOf<Value>());
        std::array<Signature, kMaxParameters + 1> all;
        for (int i = 0; i <= kMaxParameters; ++i)
            all[size_t(i)] = {&ValueTypeOf<Value>(), arguments, i, [](const Method& m, Object* o, Arguments a, Value& result) {
                                  result = HostOf(o).CallMethod(m.name, a);
                              }};
        return all;
    }();
    return signatures[size_t(parameters)];
}
const Signature kGetter{&ValueTypeOf<Value>(), nullptr, 0,
                        [](const Method& m, Object* o, Arguments, Value& result) { result = HostOf(o).ReadField(m.name); }};
const ValueType* const kAnyArgument[] = {&ValueTypeOf<Value>()};
const Signature kSetter{&TypeRow<void>::row, kAnyArgument, 1,
                        [](const Method& m, Object* o, Arguments a, Value&) { HostOf(o).WriteField(m.name, a[0]); }};

}  // namespace

ScriptableBase::ScriptableBase(const std::type_info& base, const std::type_info& scripted, Maker make) {
    Bases().push_back({&base, &scripted, make});
}

// Needs the exact registered class; one derived from it doesn't count.
bool IsScriptable(const TypeInfo& base) {
    return std::ranges::any_of(Bases(), [&](auto& row) { return base.cpp && *row.base == *base.cpp; });
}

// ---------- Classes

void ScriptType::Complete() {
    // Marked before the work, because fields can lead back here: with Node.next = Node,
    // ValueTypeAt completes Node again while it is being read. By then `cpp` is already set, which
    // is what the field needs.
    if (std::exchange(isComplete, true)) return;
    if (moduleBase) moduleBase->Complete();
    base = moduleBase ? moduleBase : programBase;
    if (moduleBase) {
        ownTables = moduleBase->ownTables;
        references = moduleBase->references;
    }
    for (auto& row : Bases())
        if (programBase && *programBase->cpp == *row.base) {
            cpp = row.scripted;
            create = row.make;
        }
    // Starts with the hooks of the program's class, so that its own handlers keep running when the
    // module has none.
    if (programBase) hooks = programBase->hooks;

    domain->Run([&](lua_State* L) {
        // Names are collected first because TakeMember may change the table, which would disturb
        // lua_next. Only string keys are read, as lua_tostring would convert a number key in place
        // and confuse the walk. Sorting makes the order of members independent of Lua's hashing.
        std::vector<std::string> names;
        table.Push(L);
        for (lua_pushnil(L); lua_next(L, 1); lua_pop(L, 1))
            if (lua_type(L, -2) == LUA_TSTRING) names.push_back(lua_tostring(L, -2));
        std::sort(names.begin(), names.end());
        for (auto& name : names) TakeMember(L, name);
        for (size_t i = 0; i < handlers.size() && programBase; ++i) {
            // Unlike the walk above, this lookup follows metatables, so an inherited handler is
            // found as well.
            if (lua_getfield(L, 1, kHooks[i].name) == LUA_TFUNCTION) {
                handlers[i] = LuaReference(L, -1);
                hooks |= kHooks[i].flag;
            }
            lua_pop(L, 1);
        }
    });
}

void ScriptType::TakeMember(lua_State* L, const std::string& name) {
    lua_getfield(L, 1, name.c_str());
    if (!lua_isfunction(L, -1)) {
        AddField(L, name);
    } else {
        lua_Debug info;
        lua_pushvalue(L, -1);
        lua_getinfo(L, ">u", &info);
        // `function Door:Open(speed, sound)` has 3 parameters in Lua and gives 2. One declared
        // without self or parameters would give -1 and is raised to 0; a variadic one gets the
        // maximum of 8.
        int parameters = info.isvararg ? kMaxParameters : std::clamp(info.nparams - 1, 0, kMaxParameters);  // without self
        methods.push_back({texts.emplace_back(name), &MethodSignature(parameters), {}, false, ValueList(size_t(parameters))});
    }
    lua_settop(L, 1);
}

// The field's value is on top of the stack.
void ScriptType::AddField(lua_State* L, const std::string& name) {
    auto& valueType = ValueTypeAt(L, name);
    // The fields and methods keep views and pointers into `texts` and `accessors`. These are
    // deques because adding to the end doesn't move their elements, as it could in a vector.
    std::string_view text = texts.emplace_back(name);
    auto& getter = accessors.emplace_back(Method{text, &kGetter, {}, false});
    auto& setter = accessors.emplace_back(Method{text, &kSetter, {}, false});
    fields.push_back({text, &valueType, 0, false, &getter, &setter});
}

// A field whose value is a class refers to an object of that class, and is empty at first.
const ValueType& ScriptType::ValueTypeAt(lua_State* L, const std::string& name) {
    const TypeInfo* wanted = lua::ToModuleClass(L, -1);
    if (auto* box = lua::ToBox<lua::ClassBox>(L, -1, lua::BoxKind::Class)) wanted = box->type;
    if (auto* moduleClass = lua::ToModuleClass(L, -1)) moduleClass->Complete();
    if (wanted && wanted->cpp) {
        // WriteField looks the class up here. The class's own entry is cleared, or an object whose
        // field isn't set yet would read the class itself as its value.
        references[name] = wanted;
        lua_pushnil(L);
        lua_setfield(L, 1, name.c_str());
        return valueTypes.emplace_back(ValueType{Kind::Ref, nullptr, nullptr, wanted->cpp});
    }
    switch (lua_type(L, -1)) {
        case LUA_TBOOLEAN: return ValueTypeOf<bool>();
        case LUA_TSTRING: return ValueTypeOf<std::string>();
        case LUA_TTABLE: break;
        default: return ValueTypeOf<Value>();
    }
    switch (lua::ShapeOf(L, -1)) {
        case lua::Shape::Vec2: return ValueTypeOf<Vec2>();
        case lua::Shape::Vec3: return ValueTypeOf<Vec3>();
        case lua::Shape::Color: return ValueTypeOf<Color>();
        case lua::Shape::Rect: return ValueTypeOf<Rect>();
        case lua::Shape::Plain: break;
        default: return ValueTypeOf<Value>();
    }
    // A plain table counts as a list, and its first item decides the type of the elements: {"a",
    // "b"} is a list of strings, while an empty list or one of plain tables holds any value.
    ownTables.push_back(name);
    const ValueType* element = &ValueTypeOf<Value>();
    lua_rawgeti(L, -1, 1);
    if (!lua_isnil(L, -1) && (!lua_istable(L, -1) || lua::ShapeOf(L, -1) != lua::Shape::Plain)) element = &ValueTypeAt(L, name);
    lua_pop(L, 1);
    if (element->kind == Kind::Ref) {  // a list of references; ValueTypeAt has emptied the field
        lua_newtable(L);
        lua_setfield(L, 1, name.c_str());
    }
    return valueTypes.emplace_back(ValueType{Kind::List, nullptr, nullptr, &typeid(ValueList), element});
}

// ---------- Components

void ScriptHost::MakeInstance(Component& component) {
    // Builds the instance at index 1, with the box of the component in slot 0. The metatable is
    // set last, so the fields before it are written without its handlers.
    domain->Run([&](lua_State* L) {
        lua_newtable(L);
        lua::PushObjectBox(L, component, *type.programBase);
        lua_rawseti(L, 1, 0);
        for (auto& name : type.ownTables) {
            lua_newtable(L);
            type.table.Push(L);
            lua_getfield(L, -1, name.c_str());
            // Here 2 is the copy, 3 the class table and 4 its field. The key is doubled because
            // lua_rawset takes one and lua_next needs the other. The copy is shallow: tables
            // inside the list stay shared. If the field no longer holds a table, the copy stays
            // empty.
            for (lua_pushnil(L); lua_istable(L, 4) && lua_next(L, 4);) {
                lua_pushvalue(L, -2);
                lua_insert(L, -2);
                lua_rawset(L, 2);
            }
            lua_settop(L, 2);
            lua_setfield(L, 1, name.c_str());
        }
        type.instanceMetatable.Push(L);
        lua_setmetatable(L, 1);
        instance = LuaReference(L, 1);
    });
}

void ScriptHost::Tell(ScriptHook hook, const Value& argument) {
    auto& handler = type.handlers[size_t(hook)];
    if (!handler || domain->IsGivenUp()) return;
    try {
        domain->Run([&](lua_State* L) {
            handler.Push(L);
            instance.Push(L);
            if (!argument.IsEmpty()) lua::Push(L, argument);
            // The count leaves out the handler itself: 1 for self alone, 2 with an argument.
            // Called directly and not on a ScriptThread, so a handler can't wait.
            lua_call(L, lua_gettop(L) - 1, 0);
        });
    } catch (const ScriptError& e) {
        // The domain decides whether the error goes on to the caller; otherwise it ends here.
        if (domain->ShouldReport(e)) throw;
    }
}

Value ScriptHost::CallMethod(std::string_view name, Arguments arguments) {
    if (domain->IsGivenUp()) return {};
    std::shared_ptr<ScriptThread> thread;
    domain->Run([&](lua_State* L) {
        instance.Push(L);
        lua_pushlstring(L, name.data(), name.size());
        lua_gettable(L, 1);
        lua_insert(L, 1);
        for (auto& argument : arguments) lua::Push(L, argument);
        thread = std::make_shared<ScriptThread>(L);
    });
    // Begin runs outside the domain's Run above, and enters it again itself.
    return ScriptThread::Begin(thread);
}

Value ScriptHost::ReadField(std::string_view name) {
    Value value;
    domain->Run([&](lua_State* L) {
        instance.Push(L);
        lua_pushlstring(L, name.data(), name.size());
        // Follows the metatable, so a field that the object hasn't set can still come from its
        // class.
        lua_gettable(L, 1);
        value = lua::Pull(L, -1);
    });
    return value;
}

void ScriptHost::WriteField(std::string_view name, const Value& value) {
    Value taken = value;
    if (auto wanted = type.references.find(name); wanted != type.references.end() && value.As<Handle>()) {
        // Scene files name the object, which may have several components of modules: takes the one of the wanted class.
        auto* component = dynamic_cast<Component*>(FromHandle(*value.As<Handle>()));
        if (component && !component->Type().Is(*wanted->second)) taken = component->GetComponent(*wanted->second);
    }
    domain->Run([&](lua_State* L) {
        instance.Push(L);
        lua_pushlstring(L, name.data(), name.size());
        lua::Push(L, taken);
        // A raw write stores the value in this object alone and bypasses the metatable.
        lua_rawset(L, 1);
    });
}

}  // namespace engine
