#pragma once
#include "engine/prelude.h"

// Calls that come later, in game time, for those who have no component of their own to wait on. Whoever has one uses
// `After`, which ends with it.
namespace AsyncThread {

// Sits on the main camera while it has something to do, and some time longer. Calls end with the scene.
//
//   AsyncThread::AsyncEvent::reference()->Create([] { … }, 2.5f, true);
class AsyncEvent : public Component {
public:
    // Made on first use; none (which throws when it is used) without a main camera.
    static Ref<AsyncEvent> reference();
    static Ref<AsyncEvent> GetReference() { return reference(); }  // as code modules write it, without brackets
    static Ref<AsyncEvent> Get_instance() { return reference(); }

    // With `auto_dispose` the component goes 20 seconds after the last call, at the earliest.
    TaskHandle Create(Action customer, float delay, bool auto_dispose);
    void Creates(Action customer, float delay, bool auto_dispose);
    void Create(Action customer, float delay, std::function<void(bool)> result, bool auto_dispose);
    static void _Stop(TaskHandle task) { task.Stop(); }
    void Dispose();  // once nothing is left to be called

    void OnDisable() override;  // nothing that waits is called any more
    void OnDestroy() override;

private:
    SC_PRIVATE;
    Task<> Leave(float time);

    TaskHandle current;  // until it leaves
    std::vector<TaskHandle> calls;
};

// Each call is an object of its own, which can be called off.
class ActionEvent {
public:
    static constexpr const char* RootObjctName = "ActionEvent";

    static ActionEvent& Factory();
    // Gives what calls it off; after the call that does nothing.
    Action Run(Action action, float delay);
    std::string GetName() const;  // of the next one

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

// Calls by name: while one is to come, another of its name is refused.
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
