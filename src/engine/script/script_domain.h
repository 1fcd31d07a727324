#pragma once
#include <functional>
#include <mutex>
#include <set>

#include "engine/base/result.h"
#include "engine/core/task.h"
#include "engine/script/script_limits.h"

struct lua_State;
struct lua_Debug;

namespace engine {

struct ScriptType;

// An error in a module, with its place in the text and a traceback.
struct ScriptError : std::runtime_error {
    using runtime_error::runtime_error;
};

// A separate environment for the code modules of a level: Lua texts that declare classes.
//
//   local Star = class("Lesson.Star", Component)    -- <Lesson.Star speed="3"/> in a scene file
//   Star.speed = 2                                  -- a field, with its type and first value
//   function Star:OnPointerClick(event) self.object:GetComponent(Text).text = "hi" end
//
// Its component classes can be named in scene files and added to objects like the program's own, as long as it is the
// current domain.
//
// It lives as long as it is current or one of its components lives; closures that the program still holds after that do
// nothing. Whatever a module does (endless loops, too much memory, errors), the call into it ends with a `ScriptError`
// and the program goes on. Modules can use only the program's described classes.
//
// A module that reaches such a limit in a handler or task is given up: it is never called again. The same happens to
// one that keeps the program waiting again and again, or that fails in everything it does.
class ScriptDomain : public Object {
public:
    ScriptDomain();
    ~ScriptDomain() override;

    // `fileName` is for messages. Classes declared before an error stay.
    Result<> Load(std::string_view text, const std::string& fileName);

    const TypeInfo* FindClass(std::string_view fullName);

    bool IsGivenUp() const { return isGivenUp; }
    std::function<void()> onGivenUp;  // called inside the call that led to it

    // The domain whose classes are found by name; null at first.
    static ScriptDomain* Current();
    static void SetCurrent(Shared<ScriptDomain> domain);

    // ---------- For the files of this folder

    // Calls `work(lua_State*)`. Errors of Lua and exceptions of the program are thrown as `ScriptError`.
    template <class F> void Run(F&& work) {
        RunProtected([](lua_State* L, void* f) { (*static_cast<std::remove_reference_t<F>*>(f))(L); }, &work);
    }
    // True when an error occurs for the first time: a broken handler fails in every frame.
    bool ShouldReport(const ScriptError&);
    // Counts as 300 Lua instructions, since a call into the program may take much longer than one.
    void CountProgramCall() { limits.Count(300); }
    ScriptType& AddClass(std::string name);
    ScriptType* FindOwnClass(std::string_view name) const;
    bool HasClassesIn(std::string_view nameSpace) const;

    // What all references to Lua values share. They may be released on any thread, even after the domain has ended.
    struct Home {
        ScriptDomain* domain;  // null once it is closed
        std::mutex mutex;
        std::vector<int> released;
    };
    const std::shared_ptr<Home>& GetHome() const { return home; }
    std::map<int, std::weak_ptr<Callable>> functions;  // those that the program holds, by the ids of their references

private:
    using Work = void (*)(lua_State*, void* context);
    void RunProtected(Work work, void* context);
    int Execute(Work work, void* context, std::string& message);
    void GiveUp(const char* reason, bool isTold);
    void ForgetReleased();

    static void* Allocate(void* domain, void* block, size_t oldSize, size_t newSize);
    static void CountInstructions(lua_State*, lua_Debug*);

    lua_State* state = nullptr;
    std::shared_ptr<Home> home;
    ScriptLimits limits;
    int depth = 0;           // of calls that lead through the program back into the module
    bool isLoading = false;  // errors then go to the loader, which decides
    bool isGivenUp = false;
    std::set<std::string> toldErrors;
    std::vector<std::unique_ptr<ScriptType>> types;
    std::map<std::string, ScriptType*, std::less<>> byName;
};

class LuaReference {
public:
    LuaReference() = default;
    LuaReference(lua_State*, int index);
    LuaReference(LuaReference&& other) noexcept : home(std::move(other.home)), id(other.id) {}
    LuaReference& operator=(LuaReference other) noexcept {
        std::swap(home, other.home);
        std::swap(id, other.id);
        return *this;
    }
    ~LuaReference();

    explicit operator bool() const { return home != nullptr; }
    void Push(lua_State*) const;
    int Id() const { return id; }
    ScriptDomain* Domain() const { return home ? home->domain : nullptr; }

private:
    std::shared_ptr<ScriptDomain::Home> home;
    int id = 0;
};

}  // namespace engine
