#pragma once
#include "content/step_queue.h"

// Everything that happens around a login is a step. It ends well, or with what to tell people; an empty text tells nothing.
class ILoginStep : public QueueStep {
public:
    using Work = std::function<Task<Result<>>()>;
    explicit ILoginStep(Work work, bool canSkinException = false)
        : QueueStep(QueueItemType::Login, canSkinException), work(std::move(work)) {}

    Task<Result<>> Run() override { return work(); }

private:
    Work work;
};

// Runs steps one after another, until one fails that may not be skipped: `co_await RunSteps({step, step})`. They end with
// the task that waits for them.
Task<Result<>> RunSteps(std::vector<Shared<ILoginStep>> steps);

// Runs a part of a step beside the others, as long as the host is there. What it throws is a failure.
Async<Result<>> RunBeside(Task<Result<>> part);

// For what nobody waits for: it goes on when the screen changes, and when the hub makes a host of its own.
void RunInBackground(Task<> task);
template <class T> Task<> Ignore(Task<T> task) { (void)co_await task; }
