/*
 * Runs module functions as Lua coroutines and ties their yields to the engine's tasks. A
 * ScriptThread takes a function and its arguments onto a stack of its own; Resume runs it to the
 * next yield or its end, and Continue awaits what was yielded and resumes it with the answer.
 * ScriptFunction::Run and ScriptObject::CallByName go this way, while ScriptFunction::Call runs
 * directly and can't wait.
 */
#include "engine/script/script_task.h"

namespace engine {
namespace {

Task<> DoNothing() { co_return; }

}  // namespace

// Expects the function at the bottom of the stack with its arguments above. The count is read
// before lua_newthread pushes onto the same stack: with two arguments the top is 3, so 2 are
// waiting and 3 values move.
ScriptThread::ScriptThread(lua_State* L) : waitingArguments(lua_gettop(L) - 1) {
    state = lua_newthread(L);
    // The reference keeps the coroutine from being collected once the pop takes it off the stack.
    reference = LuaReference(L, -1);
    lua_pop(L, 1);
    luaL_checkstack(state, waitingArguments + 10, nullptr);
    lua_xmove(L, state, waitingArguments + 1);
}

void ScriptThread::Resume(bool succeeded, const Value& answer) {
    reference.Domain()->Run([&](lua_State* L) {
        // The arguments count for the first resume only; later ones hand over two values, success
        // and answer, as the results of the yield.
        int given = std::exchange(waitingArguments, 0);
        if (lua_status(state) == LUA_YIELD) {
            lua_pushboolean(L, succeeded);
            lua::Push(L, answer);
            lua_xmove(L, state, 2);
            given = 2;
        }
        int results = 0;
        int status = lua_resume(state, L, given, &results);
        if (status != LUA_OK && status != LUA_YIELD) {
            // Set first, because lua_error doesn't return. The error is raised again on L with the
            // coroutine's traceback, so that it leaves through the domain's Run.
            isDone = true;
            luaL_traceback(L, state, luaL_tolstring(state, -1, nullptr), 0);
            lua_error(L);
        }
        isDone = status == LUA_OK;
        lua_settop(L, 0);
        luaL_checkstack(L, results, nullptr);
        lua_xmove(state, L, results);
        // Only the first result counts. A yield without values leaves this empty, which Continue
        // takes as waiting for the next frame.
        outcome = results ? lua::Pull(L, 1) : Value();
    });
}

Value ScriptThread::Begin(std::shared_ptr<ScriptThread> thread) {
    thread->Resume(true, {});
    if (thread->isDone) return thread->outcome;
    return static_cast<Object*>(new PendingTask(Continue(thread)));
}

Task<> ScriptThread::Run(std::shared_ptr<ScriptThread> thread) {
    thread->Resume(true, {});
    co_await Continue(thread);
}

// Waits for what the function has asked for, resumes it with the answer, and so on to its end.
Task<> ScriptThread::Continue(std::shared_ptr<ScriptThread> thread) {
    while (!thread->isDone) {
        Value wanted = std::move(thread->outcome), answer;
        bool succeeded = true;
        auto* object = wanted.As<Shared<Object>>() ? wanted.As<Shared<Object>>()->Get() : nullptr;
        auto* pending = dynamic_cast<PendingTask*>(object);
        auto* running = dynamic_cast<RunningTask*>(object);
        try {
            if (pending) {
                co_await pending->Take();
                if (pending->result) answer = *pending->result;
            } else if (running) {
                co_await Finished(running->Get());
            } else if (wanted.IsEmpty()) {
                co_await NextFrame();
            } else {
                co_await Seconds(ToDouble(wanted));
            }
        } catch (const std::exception& e) {
            // A failed wait doesn't end the function: it is resumed with false and the message.
            succeeded = false;
            answer = e.what();
        }
        auto* domain = thread->reference.Domain();
        // The module may have been given up during the wait.
        if (!domain || domain->IsGivenUp()) co_return;
        thread->Resume(succeeded, answer);
    }
}

Value ScriptFunction::Call(Arguments arguments) {
    Value result;
    if (IsSilent()) return result;
    function.Domain()->Run([&](lua_State* L) {
        function.Push(L);
        luaL_checkstack(L, int(arguments.size()), nullptr);
        for (auto& argument : arguments) lua::Push(L, argument);
        lua_call(L, int(arguments.size()), 1);
        result = lua::Pull(L, -1);
    });
    return result;
}

Task<> ScriptFunction::Run() {
    if (IsSilent()) return DoNothing();
    std::shared_ptr<ScriptThread> thread;
    function.Domain()->Run([&](lua_State* L) {
        function.Push(L);
        thread = std::make_shared<ScriptThread>(L);
    });
    return ScriptThread::Run(thread);
}

bool ScriptObject::CallByName(std::string_view method, Arguments arguments, Value* result) {
    if (!table.Domain() || table.Domain()->IsGivenUp()) return false;
    std::shared_ptr<ScriptThread> thread;
    table.Domain()->Run([&](lua_State* L) {
        table.Push(L);
        lua_pushlstring(L, method.data(), method.size());
        // The lookup leaves the function above the table; the insert puts it below, so that the
        // table becomes the first argument, self.
        if (lua_gettable(L, 1) != LUA_TFUNCTION) return;
        lua_insert(L, 1);
        for (auto& argument : arguments) lua::Push(L, argument);
        thread = std::make_shared<ScriptThread>(L);
    });
    if (!thread) return false;
    Value answer = ScriptThread::Begin(thread);
    if (result) *result = answer;
    return true;
}

}  // namespace engine
