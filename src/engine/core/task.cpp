/*
 * Runs coroutines as tasks, one step at a time. Start resumes a new task at once up to its first
 * wait; Step, called twice in a frame, resumes those whose wait is over and drops the finished
 * ones. The awaiters in the header write what a task waits for into its TaskState, which IsDue
 * reads. End destroys the coroutine frame, and the object that a member task kept in memory goes
 * to `Finishing` for a later release. The lists aren't locked, so calls belong on one thread.
 */
#include "engine/core/task.h"

#include <vector>

#include "engine/core/messages.h"
#include "engine/io/file_fence.h"

SC_CLASS(engine::PendingTask, engine::Object)
SC_CLASS(engine::RunningTask, engine::Object, Stop, IsRunning)

namespace engine {
namespace {

// New tasks go into `fresh` and are moved to `all` by the next Step, so that `all` doesn't grow
// while Step walks it.
std::vector<std::shared_ptr<TaskState>> all, fresh;

// Objects whose member tasks have ended in this frame. A task may end inside the call that starts or stops it, which is
// often a method of the same object: the object must stay in memory until that call returns.
std::vector<Shared<Object>>& Finishing() {
    static auto* objects = new std::vector<Shared<Object>>;
    return *objects;
}
void ReleaseFinished() {
    auto ended = std::exchange(Finishing(), {});  // their destructors may end more tasks
}

bool IsDue(const TaskState& task, bool endOfFrame) {
    if (task.done || task.running) return false;
    // A task that last ran in step 7 is due for its next frame or its time in step 8 at the
    // earliest, even if it waits for 0 seconds.
    bool later = task.step < Time::Step();
    switch (task.wait.what) {
        // A task that ran earlier in this step may go on at its end; one that already ran at the
        // end needs a new step.
        case Wait::For::EndOfFrame: return endOfFrame && (later || !task.ranAtEnd);
        case Wait::For::NextFrame: return !endOfFrame && later;
        // The tolerance absorbs rounding in the summed step lengths, which could otherwise cost a
        // whole extra step.
        case Wait::For::GameTime: return !endOfFrame && later && task.wait.until <= Time::Now() + 1e-9;
        case Wait::For::RealTime: return !endOfFrame && later && task.wait.until <= Time::SinceStart() + 1e-9;
        // Doesn't ask for a later step, so a result can wake its waiter in the step in which it
        // arrives.
        case Wait::For::Outcome: return !endOfFrame && (!task.wait.outcome || task.wait.outcome->done);
        default: return !endOfFrame;
    }
}

std::string NameOfTask(const TaskState& task) {
    auto* owner = task.owner.Peek();
    return owner ? NameForLog(*owner) + ", a task" : "a task";
}

}  // namespace

PromiseBase::~PromiseBase() {
    if (self.Peek()) Finishing().push_back(std::move(self));
}

void TaskHandle::Stop() {
    if (auto s = state.lock()) TaskRunner::Stop(s);
}

TaskHandle TaskRunner::Start(Object& owner, Task<> task) {
    if (owner.IsRemoved() || !task.handle) return {};  // on an object destroyed in this frame, a task still runs up to its first wait
    auto state = std::make_shared<TaskState>();
    state->owner = &owner;
    state->isFenced = FileFence::IsUp();
    state->root.emplace(std::move(task));
    // Must be set before the first resume: awaiters find the state through the promise. The
    // pointer stays valid because the state owns the coroutine.
    state->root->handle.promise().state = state.get();
    state->leaf = state->root->handle;
    // Listed before it runs, so that StopAllOf also finds it during its first stretch.
    fresh.push_back(state);
    Run(state);
    return state;
}

void TaskRunner::Run(std::shared_ptr<TaskState> state, bool atEnd) {
    std::optional<FileFence> fence;
    if (state->isFenced) fence.emplace();
    state->running = true;
    // Cleared before the resume, since the next wait is written while the coroutine suspends.
    state->wait = {};
    state->step = Time::Step();
    state->ranAtEnd = atEnd;
    // When a task awaits another, `leaf` becomes the inner one and `again` is set; when the inner
    // one ends, `leaf` returns to the outer one. An inner task without waits thus takes three
    // rounds: outer, inner, outer. A real wait leaves `again` false.
    do {
        state->again = false;
        state->leaf.resume();
    } while (state->again);
    state->running = false;
    if (state->root->handle.done()) {
        state->error = state->root->handle.promise().error;
        if (state->error) LogException(NameOfTask(*state), state->error);
        End(*state);
    } else if (state->cancelled) {
        End(*state);
    }
}

void TaskRunner::End(TaskState& state) {
    if (state.done) return;
    state.done = true;
    auto root = std::move(state.root);  // destructors of its locals may call this again
    state.root.reset();
}

void TaskRunner::Stop(const std::shared_ptr<TaskState>& state) {
    if (state->done) return;
    state->cancelled = true;
    if (!state->running) End(*state);
}

template <class F> void TaskRunner::StopWhere(F matches) {
    std::vector<std::shared_ptr<TaskState>> found;  // an ending task may start others
    for (auto* list : {&all, &fresh})
        for (auto& state : *list)
            if (!state->done && matches(*state)) found.push_back(state);
    for (auto& state : found) Stop(state);
}
void TaskRunner::StopAllOf(const Object& owner) {
    if (!Count()) return;
    Ref<Object> wanted(owner.GetHandle());
    StopWhere([&](TaskState& state) { return state.owner == wanted; });
}
void TaskRunner::StopOrphans() {
    StopWhere([](TaskState& state) { return !state.owner; });
}

void TaskRunner::Step(bool endOfFrame) {
    all.insert(all.end(), std::make_move_iterator(fresh.begin()), std::make_move_iterator(fresh.end()));
    fresh.clear();
    for (bool again = true; again;) {  // a finished task wakes those that wait for it in the same step
        again = false;
        // If the task at 0 waits for the one at 1, the first pass finishes 1 and the second
        // resumes 0.
        for (size_t i = 0; i < all.size(); ++i) {
            auto state = all[i];
            if (state->done || !IsDue(*state, endOfFrame)) continue;
            if (!state->owner) {
                Stop(state);
                continue;
            }
            Run(state, endOfFrame);
            again |= state->done;
        }
    }
    std::erase_if(all, [](auto& state) { return state->done; });
    if (endOfFrame) ReleaseFinished();
}

void TaskRunner::StopEverything() {
    // Destructors may start new tasks, so this repeats until both lists stay empty.
    do {
        auto tasks = std::move(all);
        all.clear();
        tasks.insert(tasks.end(), fresh.begin(), fresh.end());
        fresh.clear();
        for (auto& state : tasks) Stop(state);
        ReleaseFinished();
    } while (Count());
}

size_t TaskRunner::Count() { return all.size() + fresh.size(); }

Task<> PendingTask::Take() {
    if (!task) throw std::logic_error("a task can only be started once");
    auto taken = std::move(*task);
    // A moved-from optional still counts as filled; the reset is what makes a second call throw.
    task.reset();
    return taken;
}
TaskHandle PendingTask::StartOn(Object& owner) { return StartTask(owner, Take()); }

}  // namespace engine
