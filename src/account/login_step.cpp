/*
 * Offers three ways to run login work: in sequence, at the same time, or detached from the host.
 */
#include "account/login_step.h"

#include "shell/game_manager.h"

SC_CLASS(ILoginStep, QueueStep)

namespace {

// Lives in the frame of `RunSteps`, so stopping the awaiting task destroys it and stops the queue.
struct RunningQueue {
    Shared<StepQueue> queue = Make<StepQueue>();
    ~RunningQueue() { queue->Stop(); }
};

// Resolves `result` after an exception too; otherwise its reader would wait for ever.
Task<> Finish(Task<Result<>> part, Async<Result<>> result) {
    try {
        result.Resolve(co_await part);
    } catch (const std::exception& error) {
        LogException("login step", std::current_exception());
        result.Resolve(Failure{"出错了，请再试一次。", error.what()});
    }
}

}  // namespace

Task<Result<>> RunSteps(std::vector<Shared<ILoginStep>> steps) {
    RunningQueue running;
    for (auto& step : steps) running.queue->AddItem(step);
    running.queue->Start();
    co_return co_await running.queue->Finished();
}

Async<Result<>> RunBeside(Task<Result<>> part) {
    Async<Result<>> result;
    GameManager::Instance()->Start(Finish(std::move(part), result));
    return result;
}

void RunInBackground(Task<> task) {
    // An owner that is never destroyed while hosts come and go.
    static auto program = Make<Object>();
    StartTask(*program, std::move(task));
}
