#include "engine/script/script_domain.h"

#include <fcntl.h>
#include <unistd.h>

#include <chrono>

#include "engine/io/file_fence.h"
#include "engine/script/lua_bridge.h"
#include "engine/script/script_type.h"

namespace engine {
namespace {

constexpr size_t kMemoryLimit = 64 << 20;
constexpr int64_t kInstructionLimit = 30'000'000;
constexpr int kInstructionStride = 250;
constexpr double kTimeLimit = 5;          // real seconds, for instructions that are slow by themselves
constexpr size_t kLargeBlock = 1 << 16;
constexpr size_t kTurnoverLimit = 2ull << 30;  // of large blocks in one call: a few instructions could copy for minutes
constexpr int64_t kProcessLimit = 3ll << 29;  // of the whole program, which the module may have filled with its objects
constexpr double kMemoryPause = 0.01;     // seconds between two looks at that
constexpr int kDepthLimit = 30;
constexpr size_t kLongestMessage = 8000;

// When a module is given up
constexpr int kMostFailuresInRow = 200;  // a few seconds of frames in which nothing works
constexpr double kMostDelay = 5;         // seconds, of which half the time that goes by is forgiven
constexpr size_t kMostToldErrors = 50;

Shared<ScriptDomain>& CurrentDomain() {
    static auto* current = new Shared<ScriptDomain>;
    return *current;
}
ScriptDomain* running = nullptr;  // a module sees the classes of its own domain

const TypeInfo* FindModuleClass(std::string_view name) {
    auto* domain = running ? running : ScriptDomain::Current();
    return domain ? domain->FindClass(name) : nullptr;
}

double RealTime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

int64_t ProcessMemory() {
    static const int file = open("/proc/self/statm", O_RDONLY | O_CLOEXEC);
    char text[64] = {};
    long long all = 0, resident = 0;
    if (pread(file, text, sizeof text - 1, 0) > 0) std::sscanf(text, "%lld %lld", &all, &resident);
    return resident * sysconf(_SC_PAGESIZE);
}

int AddTraceback(lua_State* L) {
    const char* message = luaL_tolstring(L, 1, nullptr);
    if (!std::strstr(message, "stack traceback:")) luaL_traceback(L, L, message, 1);
    return 1;
}

}  // namespace

ScriptDomain* ScriptDomain::Current() { return CurrentDomain(); }
void ScriptDomain::SetCurrent(Shared<ScriptDomain> domain) {
    SetTypeFinder(&FindModuleClass);
    std::swap(CurrentDomain(), domain);
}

ScriptDomain::ScriptDomain() : home(std::make_shared<Home>()) {
    state = lua_newstate(&Allocate, this);
    if (!state) throw std::bad_alloc();
    *static_cast<ScriptDomain**>(lua_getextraspace(state)) = this;
    Run([](lua_State* L) { lua::OpenLibrary(L); });
    home->domain = this;
}

ScriptDomain::~ScriptDomain() {
    home->domain = nullptr;  // what ends with the state may let go of functions in it
    lua_close(state);
}

// ---------- Limits

void* ScriptDomain::Allocate(void* domain, void* block, size_t oldSize, size_t newSize) {
    auto& [used, turnover] = static_cast<ScriptDomain*>(domain)->memory;
    if (!block) oldSize = 0;  // then it tells the kind of what is made
    if (newSize > oldSize && used + newSize - oldSize > kMemoryLimit) return nullptr;
    if (newSize > kLargeBlock && (turnover += newSize) > kTurnoverLimit) return nullptr;
    if (newSize == 0) {
        std::free(block);
        used -= oldSize;
        return nullptr;
    }
    void* moved = std::realloc(block, newSize);
    if (moved) used += newSize - oldSize;
    return moved;
}

void ScriptDomain::CountInstructions(lua_State* L, lua_Debug*) {
    auto& domain = lua::DomainOf(L);
    domain.instructions += kInstructionStride;
    double now = RealTime();
    if (now > domain.nextLook) {
        domain.nextLook = now + kMemoryPause;
        domain.isAtLimit |= ProcessMemory() > kProcessLimit;
    }
    if (!domain.isAtLimit && domain.instructions < kInstructionLimit && now < domain.latest) return;
    domain.isAtLimit = true;
    lua_sethook(L, &CountInstructions, LUA_MASKCOUNT, 1);  // a module that catches the error gets it again at once
    luaL_error(L, "the module takes too much time or memory");
}

// ---------- Calls into modules

void ScriptDomain::RunProtected(Work work, void* context) {
    Shared<ScriptDomain> keep = home->domain;  // the call may let go of the last component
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
    bool isOutermost = depth == 1;
    double began = isOutermost ? RealTime() : 0;
    if (isOutermost) {
        instructions = 0;
        memory.turnover = 0;
        isAtLimit = false;
        latest = began + kTimeLimit;
        nextLook = began + kMemoryPause;
        lua_sethook(state, &CountInstructions, LUA_MASKCOUNT, kInstructionStride);
    }
    if (!lua_checkstack(state, 20)) throw ScriptError("not enough memory");

    struct Job {
        Work work;
        void* context;
    } job{work, context};
    constexpr auto run = [](lua_State* L) {
        auto* job = static_cast<Job*>(lua_touserdata(L, 1));
        lua_settop(L, 0);
        lua::DomainOf(L).ForgetReleased();
        job->work(L, job->context);
        return 0;
    };
    int top = lua_gettop(state);
    lua_pushcfunction(state, &AddTraceback);
    lua_pushcfunction(state, &lua::Safe<run>);
    lua_pushlightuserdata(state, &job);
    int outcome = lua_pcall(state, 1, 0, top + 1);
    std::string message;
    if (outcome != LUA_OK) {
        message = lua_type(state, -1) == LUA_TSTRING ? lua_tostring(state, -1) : "an error without text";
        message.resize(std::min(message.size(), kLongestMessage));
    }
    lua_settop(state, top);
    if (isOutermost && RealTime() > nextLook) isAtLimit |= ProcessMemory() > kProcessLimit;
    isAtLimit |= outcome == LUA_ERRMEM || message.find("stack overflow") != message.npos;
    if (isOutermost && !isLoading) Judge(outcome != LUA_OK, RealTime() - began);
    if (outcome != LUA_OK) throw ScriptError(message);
}

void ScriptDomain::Judge(bool hasFailed, double seconds) {
    failuresInRow = hasFailed ? failuresInRow + 1 : 0;
    double now = Time::SinceStart();
    delay = std::max(0.0, delay - (now - std::exchange(lastCall, now)) / 2) + seconds;
    if (isAtLimit) return GiveUp();  // the error itself tells
    if (failuresInRow < kMostFailuresInRow && delay < kMostDelay) return;
    LogError(delay < kMostDelay ? "nothing of the code module works any more" : "the code module keeps the program waiting");
    GiveUp();
}

void ScriptDomain::GiveUp() {
    if (std::exchange(isGivenUp, true)) return;
    if (onGivenUp) onGivenUp();
}

bool ScriptDomain::IsNews(const ScriptError& error) {
    return toldErrors.size() < kMostToldErrors && toldErrors.insert(error.what()).second;
}

Result<> ScriptDomain::Load(std::string_view text, const std::string& fileName) {
    isLoading = true;
    try {
        Run([&](lua_State* L) {
            if (luaL_loadbufferx(L, text.data(), text.size(), ("=" + fileName).c_str(), "t") != LUA_OK) lua_error(L);
            lua_call(L, 0, 0);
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
        functions.erase(id);
    }
}

}  // namespace engine
