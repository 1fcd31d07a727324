#pragma once
#include "content/step_queue.h"

// One step of a login. It succeeds, or fails with a message for people; an empty message isn't shown.
class ILoginStep : public QueueStep {
public:
    using Work = std::function<Task<Result<>>()>;
    explicit ILoginStep(Work work, bool canSkinException = false)
        : QueueStep(QueueItemType::Login, canSkinException), work(std::move(work)) {}

    Task<Result<>> Run() override { return work(); }

private:
    Work work;
};

// Runs steps one after another, until one fails that can't be skipped: `co_await RunSteps({step, step})`. They stop
// when the awaiting task is stopped.
Task<Result<>> RunSteps(std::vector<Shared<ILoginStep>> steps);

// Runs part of a step at the same time as others, for as long as the host exists. An exception becomes a failure.
Async<Result<>> RunBeside(Task<Result<>> part);

// Runs a task that nobody awaits. It goes on when the screen changes, and when the hub gets a host of its own.
void RunInBackground(Task<> task);
template <class T> Task<> Ignore(Task<T> task) { (void)co_await task; }
