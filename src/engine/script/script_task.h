#pragma once
#include "engine/script/lua_bridge.h"

namespace engine {

// A function of a module that runs on its own stack, so that it can wait.
class ScriptThread {
public:
    explicit ScriptThread(lua_State* L);  // takes the function and its arguments off the stack

    // Runs it to its end or first wait. The rest is returned as a `PendingTask`, which the caller runs.
    static Value Begin(std::shared_ptr<ScriptThread> thread);
    static Task<> Run(std::shared_ptr<ScriptThread> thread);

private:
    void Resume(bool succeeded, const Value& answer);
    static Task<> Continue(std::shared_ptr<ScriptThread> thread);

    LuaReference reference;
    lua_State* state;
    int waitingArguments;
    bool isDone = false;
    Value outcome;  // its result, or what it waits for
};

// A module's function that the program holds.
class ScriptFunction : public WaitingCallable {
public:
    ScriptFunction(lua_State* L, int index) : function(L, index) {}

    Value Call(Arguments arguments) override;
    Task<> Run() override;
    const LuaReference& Function() const { return function; }

    Ref<Object> owner;  // if set, the function does nothing once the owner is gone
    bool hasOwner = false;

private:
    bool IsSilent() const {
        return !function.Domain() || function.Domain()->IsGivenUp() || (hasOwner && !owner);
    }
    LuaReference function;
};

// An object of a module class other than a component, held by the program.
class ScriptObject : public Object {
public:
    ScriptObject(lua_State* L, int index) : table(L, index) {}

    bool CallByName(std::string_view method, Arguments arguments, Value* result = nullptr) override;
    const LuaReference& Table() const { return table; }

private:
    LuaReference table;
};

}  // namespace engine
