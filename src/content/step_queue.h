#pragma once
#include "base/message_keys.h"
#include "content/asking_screen.h"
#include "engine/prelude.h"

enum class QueueItemType { Download, UnZip, LoadRes, FileExist, Login };
SC_ENUM(QueueItemType, Download, UnZip, LoadRes, FileExist, Login)
enum class BatchItemStatus { Begin, InProgress, Complete };
SC_ENUM(BatchItemStatus, Begin, InProgress, Complete)

// One thing that has to happen before something can be opened: a pack fetched, a zip unpacked, a bundle loaded. A queue
// runs it.
class QueueStep : public Object {
public:
    explicit QueueStep(QueueItemType type, bool canSkinException = false)
        : CanSkinException(canSkinException), ItemType(type) {}

    // Ends when the work is done, or with what to tell people when it failed. It always ends. Whoever stops the queue
    // ends this task at its next wait; `Stop` is for what the task has set going elsewhere.
    virtual Task<Result<>> Run() = 0;
    virtual void Stop() {}

    bool CanSkinException;  // the queue goes on when it failed
    const QueueItemType ItemType;
    Event<> OnInProgress;  // its real work has begun: it wasn't done already

protected:
    const AskingScreen asker;
};

enum class QueueEnd { Complete, Quit, Stopped };

// Runs steps one after another, until one fails that may not be skipped. What a stopped run still finishes counts for
// nothing. A queue that runs keeps itself alive; after its end it is empty, and may be filled and started again.
//
// Who only wants to know the end waits for it: `Result<> end = co_await queue->Finished();`. The named queues tell it
// by their events.
class StepQueue : public Object {
public:
    int LevelId = 0;  // what it is for; the queue itself doesn't care
    bool IsRuning = false;

    void AddItem(Shared<QueueStep> step) { steps.push_back(std::move(step)); }
    void Start();  // without steps, or while it runs, this does nothing
    void Stop();
    // How the latest run ended. One that was stopped has failed without a word.
    const Async<Result<>>& Finished() const { return finished; }
    QueueStep* GetCurQueueItem() const { return runIndex < steps.size() ? steps[runIndex].Get() : nullptr; }
    bool IsEmpty() const { return steps.empty(); }
    static std::vector<Shared<StepQueue>> Running();

protected:
    // They may stop, refill and start the queue.
    virtual void OnStep(QueueStep&, BatchItemStatus) {}
    virtual void OnEnd(QueueEnd, const std::string& /*message*/) {}

private:
    Task<> Run(int ownRun);
    void End(QueueEnd, const std::string& message);

    std::vector<Shared<QueueStep>> steps;
    size_t runIndex = 0;
    int run = 0;  // counts the starts and ends: tells a run whether it still counts
    TaskHandle running;
    Async<Result<>> finished;
};
