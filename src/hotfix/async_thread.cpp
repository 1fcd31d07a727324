/*
 * Offers three ways to run an action after a delay, which differ in what owns the waiting call.
 * `AsyncEvent` keeps its calls on the main camera, `ActionEvent` gives each call an object below a
 * common root, and `RoutineEvent` files them by key. The factories look up their camera or root
 * again on each use, since these can vanish between two calls.
 */
#include "hotfix/async_thread.h"

#include "engine/gfx/camera.h"
#include "engine/scene/resources.h"

namespace AsyncThread {

// ---------- AsyncEvent

namespace {
constexpr float kIdleTime = 20;
}

Ref<AsyncEvent> AsyncEvent::reference() {
    auto* camera = Camera::Main();
    return camera ? camera->object->GetOrAdd<AsyncEvent>() : nullptr;
}

TaskHandle AsyncEvent::Create(Action customer, float delay, bool auto_dispose) {
    auto call = After(delay, std::move(customer));
    // Drops finished calls, so that the list doesn't grow with each use.
    std::erase_if(calls, [](auto& c) { return !c.IsRunning(); });
    calls.push_back(call);
    if (auto_dispose) {
        // Each such call restarts the wait for removal. A delay of 5 gives 20 seconds, a delay of
        // 30 gives 50.
        current.Stop();
        current = Start(Leave(delay > kIdleTime ? delay + kIdleTime : kIdleTime));
    }
    return call;
}

void AsyncEvent::Creates(Action customer, float delay, bool auto_dispose) {
    Log("Create AsyncEvent after " + NumberText(delay) + " second to Invoke customer method");
    Create(std::move(customer), delay, auto_dispose);
}

void AsyncEvent::Create(Action customer, float delay, std::function<void(bool)> result, bool auto_dispose) {
    // `result` runs only after `customer` has returned, and gets true.
    Creates([customer = std::move(customer), result = std::move(result)] {
        customer();
        Log("Invoke customer method over thank you to use");
        result(true);
    }, delay, auto_dispose);
}

void AsyncEvent::Dispose() {
    current.Stop();
    current = Start(Leave(0));
}

Task<> AsyncEvent::Leave(float time) {
    if (time > 0) co_await Seconds(time);
    while (std::ranges::any_of(calls, &TaskHandle::IsRunning)) co_await NextFrame();
    Destroy(this);
}

void AsyncEvent::OnDisable() {
    // The list is emptied before the calls are stopped, so nothing that happens meanwhile can
    // change the list being walked.
    for (auto& call : std::exchange(calls, {})) call.Stop();
}
void AsyncEvent::OnDestroy() { ReleaseUnused(); }

// ---------- ActionEvent

ActionEvent& ActionEvent::Factory() {
    static ActionEvent factory;
    factory.root = Find(RootObjctName);
    if (!factory.root) factory.root = NewObject(RootObjctName);
    return factory;
}

// Children task1 and task2, in this order, give task3. Numbers are used again: if only task2 is
// left, the result is task1.
std::string ActionEvent::GetName() const {
    int number = 1;
    for (auto* child : root->Children())
        if (child->name == "task" + std::to_string(number)) ++number;
    return "task" + std::to_string(number);
}

Action ActionEvent::Run(Action action, float delay) {
    auto* task = NewObject(GetName(), root)->Add<_ActionEventAdaptor>();
    task->callback = std::move(action);
    task->time = delay;
    task->RunIt();
    return task->cancel();
}

void ActionEvent::_ActionEventAdaptor::RunIt() {
    running = After(time, [this] { Call(); });
}
void ActionEvent::_ActionEventAdaptor::Call() {
    Guarded(object->Path(), [&] {
        if (callback) callback();
    });
    // The callback may have destroyed this object itself, for instance by changing the scene.
    if (!IsGone()) Leave();
}
Action ActionEvent::_ActionEventAdaptor::cancel() {
    return WhileHere([this] { Cancel(); });
}
void ActionEvent::_ActionEventAdaptor::Cancel() {
    running.Stop();
    Leave();
}
void ActionEvent::_ActionEventAdaptor::Leave() {
    // The last call takes the root with it, so no empty object stays behind; `Factory` creates a
    // new one when needed.
    auto* root = object->Parent();
    Destroy(root && root->ChildCount() == 1 ? root : object);
}

// ---------- RoutineEvent

RoutineEvent& RoutineEvent::Factory() {
    static RoutineEvent factory;
    auto* camera = Camera::Main();
    factory.adaptor = camera ? camera->object->GetOrAdd<Adaptor::RoutineEventAdaptor>() : nullptr;
    return factory;
}

void RoutineEvent::Run(const std::string& key, Action action, float delay) {
    // Creates an empty handle for a new key, which isn't running and so lets the call through.
    auto& task = tasks[key];
    if (task.IsRunning()) return Log("a task named " + key + " exists already");
    task = adaptor->After(delay, [this, key, action = std::move(action)] {
        // Erased before the action runs, so that the action can schedule a call under the same
        // key.
        tasks.erase(key);
        action();
    });
}
void RoutineEvent::StopByKey(const std::string& key) {
    auto found = tasks.find(key);
    if (found == tasks.end()) return;
    found->second.Stop();
    tasks.erase(found);
}
void RoutineEvent::StopAll() {
    for (auto& [key, task] : tasks) task.Stop();
    tasks.clear();
}

}  // namespace AsyncThread

// `Create` is listed with its parameter types because it has two overloads.
SC_CLASS(AsyncThread::AsyncEvent, Component, GetReference, Get_instance, (Create, Action, float, bool), Creates, _Stop, Dispose)
SC_CLASS(AsyncThread::ActionEvent::_ActionEventAdaptor, Component, callback, time, RunIt, cancel)
SC_CLASS(AsyncThread::Adaptor::RoutineEventAdaptor, Component)
SC_STATIC(InvokeExtension::InvokePlugin, InvokeDelay, RoutineDelay)
