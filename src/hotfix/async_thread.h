#pragma once
#include "engine/prelude.h"

// Delayed calls, in game time, for code that has no component of its own to wait on. Components should
// use `After`, which ends with them.
namespace AsyncThread {

// Sits on the main camera while calls are pending, and for some time afterwards. Pending calls end with the scene.
//
//   AsyncThread::AsyncEvent::reference()->Create([] { … }, 2.5f, true);
class AsyncEvent : public Component {
public:
    // Created on first use. Without a main camera the reference is empty, and using it throws.
    static Ref<AsyncEvent> reference();
    static Ref<AsyncEvent> GetReference() { return reference(); }  // as code modules call it, without brackets
    static Ref<AsyncEvent> Get_instance() { return reference(); }

    // With `auto_dispose`, the component removes itself, no earlier than 20 seconds after the latest `Create`.
    TaskHandle Create(Action customer, float delay, bool auto_dispose);
    void Creates(Action customer, float delay, bool auto_dispose);
    void Create(Action customer, float delay, std::function<void(bool)> result, bool auto_dispose);
    static void _Stop(TaskHandle task) { task.Stop(); }
    void Dispose();  // removes the component once no calls are pending

    void OnDisable() override;  // cancels the pending calls
    void OnDestroy() override;

private:
    SC_PRIVATE;
    Task<> Leave(float time);

    TaskHandle current;  // removes the component later
    std::vector<TaskHandle> calls;
};

// Delayed calls that can be cancelled, each with an object of its own.
class ActionEvent {
public:
    static constexpr const char* RootObjctName = "ActionEvent";

    static ActionEvent& Factory();
    // Returns an action that cancels the call. It does nothing once the call has been made.
    Action Run(Action action, float delay);
    std::string GetName() const;  // the name of the next call's object

    class _ActionEventAdaptor : public Component {
    public:
        Action callback;
        float time = 0;

        void RunIt();
        Action cancel();
        void Cancel();

    private:
        void Call();
        void Leave();
        TaskHandle running;
    };

private:
    Ref<SceneObject> root;
};

namespace Adaptor {
class RoutineEventAdaptor : public Component {};
}  // namespace Adaptor

// Delayed calls with names. While a call is pending, further calls with its name are ignored.
class RoutineEvent {
public:
    static RoutineEvent& Factory();

    void Run(const std::string& key, Action action, float delay);
    void StopByKey(const std::string& key);
    void StopAll();

private:
    Ref<Adaptor::RoutineEventAdaptor> adaptor;
    std::map<std::string, TaskHandle> tasks;
};

}  // namespace AsyncThread

namespace InvokeExtension {
struct InvokePlugin {
    static Action InvokeDelay(const Component*, Action action, float delay) {
        return AsyncThread::ActionEvent::Factory().Run(std::move(action), delay);
    }
    static TaskHandle RoutineDelay(const Component*, Action action, float delay) {
        return AsyncThread::AsyncEvent::reference()->Create(std::move(action), delay, true);
    }
};
}  // namespace InvokeExtension
