/*
 * Runs Lua modules inside a domain with limits on time, memory and nesting. Calls into Lua go
 * through RunProtected, which does the accounting, and Execute, which makes the protected call and
 * brings back the error as text; only then is it thrown as a ScriptError. References to Lua values
 * share the `Home` of their domain: they queue their ids there when they die, and the next call
 * into Lua or change of the current domain frees them.
 */
#include "engine/script/script_domain.h"

#include "engine/io/file_fence.h"
#include "engine/scene/bundle.h"
#include "engine/script/lua_bridge.h"
#include "engine/script/script_type.h"

namespace engine {
namespace {

// The hook runs once per this many Lua instructions, so a loop of 1000 is checked 4 times.
constexpr int kInstructionStride = 250;
constexpr int kDepthLimit = 30;
constexpr size_t kLongestMessage = 8000;
constexpr size_t kMostToldErrors = 50;

Shared<ScriptDomain>& CurrentDomain() {
    // Never deleted, so no destructor closes a domain while the program's other statics are being
    // torn down.
    static auto* current = new Shared<ScriptDomain>;
    return *current;
}
ScriptDomain* running = nullptr;  // a module sees the classes of its own domain

const TypeInfo* FindModuleClass(std::string_view name) {
    // The running domain goes first, so a module that is no longer current still finds its own
    // classes.
    auto* domain = running ? running : ScriptDomain::Current();
    return domain ? domain->FindClass(name) : nullptr;
}

// Runs as the message handler, before the stack unwinds, so the traceback still shows the failing
// calls. An error that passes through nested calls keeps its first traceback.
int AddTraceback(lua_State* L) {
    const char* message = luaL_tolstring(L, 1, nullptr);
    if (!std::strstr(message, "stack traceback:")) luaL_traceback(L, L, message, 1);
    return 1;
}

}  // namespace

ScriptDomain* ScriptDomain::Current() { return CurrentDomain(); }
void ScriptDomain::SetCurrent(Shared<ScriptDomain> domain) {
    SetTypeFinder(&FindModuleClass);
    // From here on `domain` is the old one, and it is released when the function returns.
    std::swap(CurrentDomain(), domain);
    Bundle::ForgetTemplates();
    if (!domain) return;
    // The old domain hardly runs any more, so it wouldn't free unused values. A template among them would keep it alive.
    domain->ForgetReleased();
    // Comes after ForgetReleased, because the registry would otherwise still hold the released
    // values and the collection couldn't free them.
    lua_gc(domain->state, LUA_GCCOLLECT);
}

ScriptDomain::ScriptDomain() : home(std::make_shared<Home>()) {
    state = lua_newstate(&Allocate, this);
    if (!state) throw std::bad_alloc();
    *static_cast<ScriptDomain**>(lua_getextraspace(state)) = this;
    Run([](lua_State* L) { lua::OpenLibrary(L); });
    // Set last: while it is null, `keep` in RunProtected stays empty, so the run above takes no
    // reference to a domain that is still being built.
    home->domain = this;
}

ScriptDomain::~ScriptDomain() {
    home->domain = nullptr;  // closing the state may release references to it
    // Lua frees its blocks through Allocate here, which needs `limits`; members are destroyed only
    // after this body.
    lua_close(state);
}

// ---------- Limits

void* ScriptDomain::Allocate(void* domain, void* block, size_t oldSize, size_t newSize) {
    return static_cast<ScriptDomain*>(domain)->limits.Allocate(block, oldSize, newSize);
}

void ScriptDomain::CountInstructions(lua_State* L, lua_Debug*) {
    if (lua::DomainOf(L).limits.Allow(kInstructionStride)) return;
    lua_sethook(L, &CountInstructions, LUA_MASKCOUNT, 1);  // a module that catches the error gets it again at once
    luaL_error(L, "the module takes too much time or memory");
}

void ScriptDomain::GiveUp(const char* reason, bool isTold) {
    // The exchange lets the message and the callback happen once, however often a limit is hit.
    if (std::exchange(isGivenUp, true)) return;
    if (!isTold) LogError(std::string("the code module ") + reason);
    if (onGivenUp) onGivenUp();
}

bool ScriptDomain::ShouldReport(const ScriptError& error) {
    // The size is tested first, so the set stops growing at 50 texts; after that even new errors
    // go unreported.
    return toldErrors.size() < kMostToldErrors && toldErrors.insert(error.what()).second;
}

// ---------- Calls into modules

void ScriptDomain::RunProtected(Work work, void* context) {
    Shared<ScriptDomain> keep = home->domain;  // the call may destroy its last component
    // Thrown before Scope counts the call: 30 nested calls run, the 31st fails.
    if (depth >= kDepthLimit) throw ScriptError("calls between module and program are nested too deeply");
    struct Scope {
        ScriptDomain& domain;
        ScriptDomain* before = std::exchange(running, &domain);
        FileFence fence;
        explicit Scope(ScriptDomain& d) : domain(d) { ++d.depth; }
        ~Scope() {
            --domain.depth;
            running = before;
        }
    } scope(*this);
    // Scope has counted this call already. Nested calls share the budget of the outermost one;
    // otherwise a module could renew it by going through the program.
    bool isOutermost = depth == 1;
    if (isOutermost) {
        limits.BeginCall();
        lua_sethook(state, &CountInstructions, LUA_MASKCOUNT, kInstructionStride);
    }
    std::string message;
    int outcome = Execute(work, context, message);
    bool hasFailed = outcome != LUA_OK;
    if (isOutermost && !isLoading) {
        // Lua reports a stack overflow as an ordinary runtime error, so only its text tells it
        // apart.
        bool isFull = outcome == LUA_ERRMEM || message.find("stack overflow") != message.npos;
        auto* reason = limits.EndCall(hasFailed, isFull);
        if (reason) GiveUp(reason, hasFailed && limits.IsBroken());
    }
    if (hasFailed) throw ScriptError(message);
}

// Runs `work` in a protected call. Returns Lua's status, and the error in `message`.
int ScriptDomain::Execute(Work work, void* context, std::string& message) {
    // No protected call surrounds this yet, so it needs the check that returns false instead of
    // raising an error.
    if (!lua_checkstack(state, 20)) {
        message = "not enough memory";
        return LUA_ERRMEM;
    }
    struct Job {
        Work work;
        void* context;
    } job{work, context};
    constexpr auto run = [](lua_State* L) {
        auto* job = static_cast<Job*>(lua_touserdata(L, 1));
        lua_settop(L, 0);
        // Ids may be queued on any thread, but the registry is changed here, inside the call.
        lua::DomainOf(L).ForgetReleased();
        job->work(L, job->context);
        return 0;
    };
    int top = lua_gettop(state);
    lua_pushcfunction(state, &AddTraceback);
    lua_pushcfunction(state, &lua::Safe<run>);
    lua_pushlightuserdata(state, &job);
    // The handler lies at top + 1, below the function and its argument; with a top of 0 that is
    // slot 1.
    int outcome = lua_pcall(state, 1, 0, top + 1);
    if (outcome != LUA_OK) {
        message = lua_type(state, -1) == LUA_TSTRING ? lua_tostring(state, -1) : "an error without text";
        message.resize(std::min(message.size(), kLongestMessage));
    }
    // Removes the handler and any error, so an outer call finds its stack as it left it.
    lua_settop(state, top);
    return outcome;
}

// A module may consist of several files, each between "do -- NAME.lua" and "end". They are run one by one, so that
// errors name the lines of their own file.
static std::vector<std::pair<std::string, std::string_view>> FilesOf(std::string_view text, const std::string& moduleName) {
    constexpr std::string_view kBegin = "do -- ", kEnd = "\nend\n";
    auto begins = [&](size_t place) {
        auto line = text.substr(place, text.find('\n', place) - place);
        return line.starts_with(kBegin) && line.ends_with(".lua");
    };
    if (!begins(0) || !text.ends_with(kEnd)) return {{moduleName, text}};
    std::vector<std::pair<std::string, std::string_view>> files;
    for (size_t begin = 0, next; begin < text.size(); begin = next) {
        auto name = begin + kBegin.size(), head = text.find('\n', begin);
        next = head + 1;
        // An "end" line closes a file only if a new header or the end of the text follows; others
        // belong to the code. Starting at next - 1 includes the newline before, so an empty file
        // is found too: in "do -- a.lua\nend\n" the match begins at 11 and the part has length 0.
        do next = text.find(kEnd, next - 1) + kEnd.size();
        while (next < text.size() && !begins(next));
        files.emplace_back(text.substr(name, head - name), text.substr(head + 1, next - kEnd.size() - head));
    }
    return files;
}

Result<> ScriptDomain::Load(std::string_view text, const std::string& fileName) {
    isLoading = true;
    try {
        Run([&](lua_State* L) {
            for (auto& [name, part] : FilesOf(text, fileName)) {
                // The "t" accepts only source text, no precompiled chunks, and "=" makes messages
                // show the name as it is. On failure the message is on top of the stack, where
                // lua_error takes it.
                if (luaL_loadbufferx(L, part.data(), part.size(), ("=" + name).c_str(), "t") != LUA_OK) lua_error(L);
                lua_call(L, 0, 0);
            }
        });
    } catch (const ScriptError& e) {
        isLoading = false;
        return Failure{"The module " + fileName + " can't be loaded.", e.what()};
    }
    isLoading = false;
    return {};
}

// ---------- Classes

ScriptType& ScriptDomain::AddClass(std::string name) {
    // Held by pointer, so a type keeps its address when the vector grows. A repeated name leads to
    // the new type, while the old one stays alive.
    auto& type = *types.emplace_back(std::make_unique<ScriptType>());
    type.name = name;
    type.domain = this;
    byName[std::move(name)] = &type;
    return type;
}
ScriptType* ScriptDomain::FindOwnClass(std::string_view name) const {
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}
bool ScriptDomain::HasClassesIn(std::string_view nameSpace) const {
    // Names with the same prefix are neighbours in the sorted map, so the first one not below it
    // decides: "Lesson." finds "Lesson.Star".
    auto first = byName.lower_bound(nameSpace);
    return first != byName.end() && first->first.starts_with(nameSpace);
}
const TypeInfo* ScriptDomain::FindClass(std::string_view name) {
    auto* type = FindOwnClass(name);
    if (type) type->Complete();
    return type;
}

// ---------- References

LuaReference::LuaReference(lua_State* L, int index) : home(lua::DomainOf(L).GetHome()) {
    lua_pushvalue(L, index);
    id = luaL_ref(L, LUA_REGISTRYINDEX);
}
LuaReference::~LuaReference() {
    if (!home) return;
    // Only queues the id, because this may run on a thread that must not touch the Lua state.
    std::lock_guard lock(home->mutex);
    home->released.push_back(id);
}
void LuaReference::Push(lua_State* L) const { lua_rawgeti(L, LUA_REGISTRYINDEX, id); }

void ScriptDomain::ForgetReleased() {
    std::vector<int> released;
    {
        std::lock_guard lock(home->mutex);
        released.swap(home->released);
    }
    for (int id : released) {
        luaL_unref(state, LUA_REGISTRYINDEX, id);
        // Goes together with the id, since luaL_ref may give the same number to the next value.
        functions.erase(id);
    }
}

}  // namespace engine
