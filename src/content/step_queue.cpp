/*
 * Runs the queued steps one by one in a coroutine and uses a run number to tell the current run
 * from one that has ended. Start takes a new number, and Stop and End move it on, so the coroutine
 * compares its own number after its waits and listener calls and leaves quietly if they differ. A
 * list of started queues, pruned of ended ones, answers Running.
 */
#include "content/step_queue.h"

SC_CLASS(QueueStep, Object, CanSkinException)
SC_CLASS(StepQueue, Object, LevelId, IsRuning, Start, Stop, GetCurQueueItem)

static std::vector<Ref<StepQueue>> started;
static StepHook forget(Phase::Shutdown, [] { started.clear(); });
static bool HasEnded(const Ref<StepQueue>& queue) { return !queue || !queue->IsRuning; }

std::vector<Shared<StepQueue>> StepQueue::Running() {
    std::erase_if(started, HasEnded);
    return {started.begin(), started.end()};
}

void StepQueue::Start() {
    if (IsRuning || steps.empty()) return;
    std::erase_if(started, HasEnded);
    started.push_back(this);
    IsRuning = true;
    // A fresh result for this run, so that the outcome of an earlier one isn't taken for it.
    finished = {};
    runIndex = 0;
    running = StartTask(*this, Run(++run));
}

Task<> StepQueue::Run(int ownRun) {
    while (auto step = Shared<QueueStep>(GetCurQueueItem())) {
        auto inProgress =
            step->OnInProgress.Add(this, [this, s = step.Get()] { OnStep(*s, BatchItemStatus::InProgress); });
        OnStep(*step, BatchItemStatus::Begin);
        if (ownRun != run) co_return;  // a listener has stopped the queue
        Result<> result;
        try {
            result = co_await step->Run();
        } catch (const std::exception& error) {
            LogException("queue step", std::current_exception());
            result = Failure{"出错了，请再试一次。", error.what()};
        }
        if (ownRun != run) co_return;
        step->OnInProgress.Remove(inProgress);
        if (result) OnStep(*step, BatchItemStatus::Complete);
        else if (!step->CanSkinException) co_return End(QueueEnd::Quit, result.Error().message);
        if (ownRun != run) co_return;
        ++runIndex;
    }
    End(QueueEnd::Complete, {});
}

void StepQueue::Stop() {
    ++run;
    running.Stop();
    // Goes over a copy, so a change to `steps` during these calls can't upset the loop.
    for (auto& step : std::vector(steps)) step->Stop();
    End(QueueEnd::Stopped, {});
}

void StepQueue::End(QueueEnd end, const std::string& message) {
    ++run;
    IsRuning = false;
    // Emptied before the end is announced, so that OnEnd can refill and start the queue.
    steps.clear();
    runIndex = 0;
    finished.Resolve(end == QueueEnd::Complete ? Result<>() : Failure{message});
    OnEnd(end, message);
}
