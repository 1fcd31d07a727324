#pragma once
#include <cassert>
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <utility>

#include "engine/core/registry.h"
#include "engine/core/time.h"

// A task is a function that takes time: it returns `Task<>` and waits with `co_await`.
//
//   Task<> Door::Open(float pause) {
//       co_await Seconds(pause);
//       bool allowed = co_await AskParent();      // another task, as a part of this one
//       ...
//   }
//   TaskHandle opening = Start(Open(0.5f));       // in a component; StartTask(owner, …) elsewhere
//
// Starting a task runs it at once, up to its first wait. It ends silently when its owner is destroyed, but normally goes
// on while the owner is only disabled or hidden. If it is a member function, it keeps the memory of its object.
// Exceptions are logged.
// Take arguments by value: a reference may dangle after the first wait. A lambda that is a task must capture nothing.
// Other objects may be gone after a wait: hold a `Ref`, not a pointer.

namespace engine {

struct TaskState;

// A result that comes later, on the main thread.
struct Outcome {
    bool done = false;
    std::exception_ptr error;
    virtual ~Outcome() = default;
};

struct Wait {
    enum class For : uint8_t { Nothing, NextFrame, EndOfFrame, GameTime, RealTime, Outcome } what = For::Nothing;
    double until = 0;
    std::shared_ptr<Outcome> outcome;
};

struct PromiseBase {
    TaskState* state = nullptr;
    std::coroutine_handle<> parent;
    std::exception_ptr error;
    Shared<Object> self;  // of a member function: its object

    PromiseBase() = default;
    ~PromiseBase();
    template <class T> explicit PromiseBase(T& first) {
        if constexpr (std::is_base_of_v<Object, std::remove_const_t<T>>)
            self = const_cast<Object*>(static_cast<const Object*>(&first));
    }

    struct Final {
        bool await_ready() noexcept { return false; }
        template <class P> void await_suspend(std::coroutine_handle<P> h) noexcept { h.promise().Finish(); }
        void await_resume() noexcept {}
    };
    std::suspend_always initial_suspend() noexcept { return {}; }
    Final final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
    void Finish() noexcept;
};
template <class T> struct PromiseOf : PromiseBase {
    using PromiseBase::PromiseBase;
    std::optional<T> value;
    void return_value(T v) { value.emplace(std::move(v)); }
    T Take() { return std::move(*value); }
};
template <> struct PromiseOf<void> : PromiseBase {
    using PromiseBase::PromiseBase;
    void return_void() {}
    void Take() {}
};

template <class T = void> class [[nodiscard("start it or co_await it")]] Task {
public:
    struct promise_type : PromiseOf<T> {
        promise_type() = default;
        template <class First, class... Rest> promise_type(First& first, Rest&...) : PromiseOf<T>(first) {}
        Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
    };

    Task(Task&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Task() {
        if (handle) handle.destroy();
    }

    bool await_ready() const noexcept { return false; }
    template <class P> void await_suspend(std::coroutine_handle<P> up) noexcept;
    T await_resume() {
        if (handle.promise().error) std::rethrow_exception(handle.promise().error);
        return handle.promise().Take();
    }

private:
    friend class TaskRunner;
    explicit Task(std::coroutine_handle<promise_type> h) : handle(h) {}
    std::coroutine_handle<promise_type> handle;
};

struct TaskState : Outcome, std::enable_shared_from_this<TaskState> {  // `done` is also set when it is cancelled
    std::optional<Task<>> root;
    std::coroutine_handle<> leaf;
    Ref<Object> owner;
    Wait wait;
    uint64_t step = 0;         // in which it last ran
    bool ranAtEnd = false;     // whether that was at the end of the frame
    bool again = false, running = false, cancelled = false;
    bool isFenced = false;     // started by a code module: runs behind the file fence
};

inline void PromiseBase::Finish() noexcept {
    if (!parent) return;
    state->leaf = parent;
    state->again = true;
}
template <class T> template <class P> void Task<T>::await_suspend(std::coroutine_handle<P> up) noexcept {
    // The run loop resumes the inner task, so that the stack stays flat.
    auto& promise = handle.promise();
    promise.state = up.promise().state;
    promise.parent = up;
    promise.state->leaf = handle;
    promise.state->again = true;
}

// Does not keep the task alive.
class TaskHandle {
public:
    TaskHandle() = default;
    TaskHandle(const std::shared_ptr<TaskState>& state) : state(state) {}
    bool IsRunning() const {
        auto s = state.lock();
        return s && !s->done;
    }
    // A task that stops itself still runs on to its next wait.
    void Stop();
    std::shared_ptr<TaskState> State() const { return state.lock(); }

private:
    std::weak_ptr<TaskState> state;
};

// ---------- Waits

struct Waiting {
    Wait wait;
    bool await_ready() const noexcept {
        return wait.what == Wait::For::Outcome && (!wait.outcome || wait.outcome->done);
    }
    template <class P> void await_suspend(std::coroutine_handle<P> h) const noexcept { h.promise().state->wait = wait; }
    void await_resume() const noexcept {}
};
inline Waiting Seconds(double s) { return {{Wait::For::GameTime, Time::Now() + s, {}}}; }
inline Waiting RealSeconds(double s) { return {{Wait::For::RealTime, Time::SinceStart() + s, {}}}; }
inline Waiting NextFrame() { return {{Wait::For::NextFrame, 0, {}}}; }
inline Waiting EndOfFrame() { return {{Wait::For::EndOfFrame, 0, {}}}; }
inline Waiting Finished(const TaskHandle& task) { return {{Wait::For::Outcome, 0, task.State()}}; }

// The current task, so that others can stop it: TaskHandle me = co_await ThisTask();
struct ThisTask {
    TaskHandle task;
    bool await_ready() const noexcept { return false; }
    template <class P> bool await_suspend(std::coroutine_handle<P> h) {
        task = h.promise().state->shared_from_this();
        return false;  // the task goes on at once
    }
    TaskHandle await_resume() const { return task; }
};

// An answer that comes later. Call `Resolve` or `Fail` on the main thread; only the first call counts.
template <class T = void> class Async {
    using Held = std::conditional_t<std::is_void_v<T>, std::monostate, T>;
    struct State : Outcome {
        std::optional<Held> value;
    };
    std::shared_ptr<State> state = std::make_shared<State>();

public:
    void Resolve(Held value = {}) const {
        if (state->done) return;
        state->value.emplace(std::move(value));
        state->done = true;
    }
    void Fail(std::exception_ptr error) const {
        if (state->done) return;
        state->error = std::move(error);
        state->done = true;
    }
    bool IsDone() const { return state->done; }

    bool await_ready() const noexcept { return state->done; }
    template <class P> void await_suspend(std::coroutine_handle<P> h) const noexcept {
        h.promise().state->wait = {Wait::For::Outcome, 0, state};
    }
    T await_resume() const {
        if (state->error) std::rethrow_exception(state->error);
        if constexpr (!std::is_void_v<T>) return *state->value;
    }
};

// ---------- Running

class TaskRunner {
public:
    static TaskHandle Start(Object& owner, Task<> task);
    static void Stop(const std::shared_ptr<TaskState>&);
    static void StopAllOf(const Object& owner);
    static void StopOrphans();          // those whose owner is gone
    static void Step(bool endOfFrame);  // called by the loop
    static void StopEverything();
    static size_t Count();

private:
    static void Run(std::shared_ptr<TaskState>, bool atEnd = false);
    template <class F> static void StopWhere(F matches);
    static void End(TaskState&);
};
inline TaskHandle StartTask(Object& owner, Task<> task) { return TaskRunner::Start(owner, std::move(task)); }

// A task returned by a call by name; the caller decides which object runs it.
class PendingTask : public Object {
public:
    using Outcome = std::shared_ptr<Value>;
    explicit PendingTask(Task<> task, Outcome result = {}) : result(std::move(result)), task(std::move(task)) {}
    TaskHandle StartOn(Object& owner);
    Task<> Take();  // once

    const Outcome result;  // filled when the task ends; null if it returns nothing

private:
    std::optional<Task<>> task;
};

// A function of a script that may wait.
struct WaitingCallable : Callable {
    virtual Task<> Run() = 0;
};

template <class T> struct Conversion<Task<T>> {
    static constexpr Kind kind = Kind::Any;
    static Task<> Keep(Task<T> task, PendingTask::Outcome result) { *result = Conversion<T>::Put(co_await task); }
    static Value Put(Task<T> task) {
        if constexpr (std::is_void_v<T>) {
            return static_cast<Object*>(new PendingTask(std::move(task)));
        } else {
            auto result = std::make_shared<Value>();
            return static_cast<Object*>(new PendingTask(Keep(std::move(task), result), result));
        }
    }
    static Task<> Get(const Value& v) requires std::is_void_v<T> {
        if (auto* callable = v.As<std::shared_ptr<Callable>>())
            if (auto* waiting = dynamic_cast<WaitingCallable*>(callable->get())) return waiting->Run();
        if (auto* pending = static_cast<PendingTask*>(ToObject(v, typeid(PendingTask)))) return pending->Take();
        ThrowBadValue("task", v);
    }
};

// A started task, for scripts.
class RunningTask : public Object {
public:
    explicit RunningTask(TaskHandle handle) : handle(std::move(handle)) {}
    void Stop() { handle.Stop(); }
    bool IsRunning() const { return handle.IsRunning(); }
    const TaskHandle& Get() const { return handle; }

private:
    TaskHandle handle;
};
template <> struct Conversion<TaskHandle> {
    static constexpr Kind kind = Kind::Any;
    static TaskHandle Get(const Value& v) {
        auto* task = ToObject(v, typeid(RunningTask));
        return task ? static_cast<RunningTask*>(task)->Get() : TaskHandle();
    }
    static Value Put(const TaskHandle& handle) { return static_cast<Object*>(new RunningTask(handle)); }
};

}  // namespace engine
