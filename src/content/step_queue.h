#pragma once
#include "base/message_keys.h"
#include "content/asking_screen.h"
#include "engine/prelude.h"

enum class QueueItemType { Download, UnZip, LoadRes, FileExist, Login };
SC_ENUM(QueueItemType, Download, UnZip, LoadRes, FileExist, Login)
enum class BatchItemStatus { Begin, InProgress, Complete };
SC_ENUM(BatchItemStatus, Begin, InProgress, Complete)

// One thing that must happen before something can be opened: fetching a pack, unpacking a zip, loading a bundle. A queue runs it.
class QueueStep : public Object {
public:
    explicit QueueStep(QueueItemType type, bool canSkinException = false)
        : CanSkinException(canSkinException), ItemType(type) {}

    // Returns when the work is done or has failed, with a message for people. It must always return. Stopping the queue
    // ends this task at its next wait; `Stop` is for work that the task has started elsewhere.
    virtual Task<Result<>> Run() = 0;
    virtual void Stop() {}

    bool CanSkinException;  // the queue goes on if this step fails
    const QueueItemType ItemType;
    Event<> OnInProgress;  // the step had something to do, and has begun

protected:
    const AskingScreen asker;
};

enum class QueueEnd { Complete, Quit, Stopped };

// Runs steps one after another, until one fails that can't be skipped. Results of a stopped run are ignored. A running
// queue keeps itself alive; after its end it is empty, and can be filled and started again.
//
// To wait for the end: `Result<> end = co_await queue->Finished();`. The named queues report it by their events.
class StepQueue : public Object {
public:
    int LevelId = 0;  // what it is for; not used by the queue itself
    bool IsRuning = false;

    void AddItem(Shared<QueueStep> step) { steps.push_back(std::move(step)); }
    void Start();  // without steps, or while it runs, this does nothing
    void Stop();
    // The result of the latest run. A stopped run has failed without a message.
    const Async<Result<>>& Finished() const { return finished; }
    QueueStep* GetCurQueueItem() const { return runIndex < steps.size() ? steps[runIndex].Get() : nullptr; }
    bool IsEmpty() const { return steps.empty(); }
    static std::vector<Shared<StepQueue>> Running();

protected:
    // Overrides may stop, refill and start the queue.
    virtual void OnStep(QueueStep&, BatchItemStatus) {}
    virtual void OnEnd(QueueEnd, const std::string& /*message*/) {}

private:
    Task<> Run(int ownRun);
    void End(QueueEnd, const std::string& message);

    std::vector<Shared<QueueStep>> steps;
    size_t runIndex = 0;
    int run = 0;  // counts starts and ends, so that a task can tell whether its run is still the current one
    TaskHandle running;
    Async<Result<>> finished;
};
