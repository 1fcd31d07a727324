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

// What a module did wrong, with the place in its text and the way there.
struct ScriptError : std::runtime_error {
    using runtime_error::runtime_error;
};

// A world of its own for the code modules of a level: Lua texts that declare classes.
//
//   local Star = class("Lesson.Star", Component)    -- <Lesson.Star speed="3"/> in a scene file
//   Star.speed = 2                                  -- a field, with its type and first value
//   function Star:OnPointerClick(event) self.object:GetComponent(Text).text = "hi" end
//
// Its component classes can be named in scene files and added to objects like the program's own, as long as it is the
// current domain.
//
// It lives while it is current or one of its components lives; closures that the program still holds after that do
// nothing. Whatever a module does (endless loops, too much memory, errors), the call into it ends with a `ScriptError`
// and the program goes on. Modules reach the program's described classes and nothing else.
//
// A module that reaches such a limit in a handler or task is given up: from then on it is silent. So is one that keeps
// the program waiting again and again, or of which nothing works any more.
class ScriptDomain : public Object {
public:
    ScriptDomain();
    ~ScriptDomain() override;

    // `fileName` is for messages. What was declared before an error stays.
    Result<> Load(std::string_view text, const std::string& fileName);

    const TypeInfo* FindClass(std::string_view fullName);

    bool IsGivenUp() const { return isGivenUp; }
    std::function<void()> onGivenUp;  // called inside the call that was one too many

    // The one whose classes are found by name; none at first.
    static ScriptDomain* Current();
    static void SetCurrent(Shared<ScriptDomain> domain);

    // ---------- For the files of this folder

    // Calls `work(lua_State*)` where errors of Lua and of the program are caught, and throws them as `ScriptError`.
    template <class F> void Run(F&& work) {
        RunProtected([](lua_State* L, void* f) { (*static_cast<std::remove_reference_t<F>*>(f))(L); }, &work);
    }
    // Handlers fail in every frame: each error counts as news once.
    bool IsNews(const ScriptError&);
    // It may take much more than an instruction of Lua.
    void CountProgramCall() { limits.Count(300); }
    ScriptType& AddClass(std::string name);
    ScriptType* FindOwnClass(std::string_view name) const;
    bool HasClassesIn(std::string_view nameSpace) const;

    // A Lua value that the program holds. It may be let go on any thread, and after its domain.
    struct Home {
        ScriptDomain* domain;  // null once it is closed
        std::mutex mutex;
        std::vector<int> released;
    };
    const std::shared_ptr<Home>& GetHome() const { return home; }
    std::map<int, std::weak_ptr<Callable>> functions;  // that the program holds, by their reference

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
    bool isLoading = false;  // then the loader hears what is wrong, and decides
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
