#pragma once
#include "base/course.h"
#include "content/step_queue.h"

// Prepares what the child has just tapped, while the host's panel shows the progress (the course's `PackStep`s open the
// panel, the end of the queue closes it):
//
//   auto queue = Make<LevelQueue>();
//   queue->AddItem(Make<DownloadQueueItem>(pack, false));
//   queue->AddItem(Make<UnZipResQueueItem>(pack, false, zip, folder));
//   queue->OnQueueComplete.Add(this, [this](LevelQueue&) { OpenLevel(); });
//   queue->Start();
//
// If the child leaves the screen meanwhile, the work goes on, but nothing is shown or reported any more.
class LevelQueue : public StepQueue {
public:
    explicit LevelQueue(AppType course = AppType::Chinese) : course(course) {}

    Event<LevelQueue&> OnQueueComplete;
    Event<LevelQueue&, MsgEventArgs> OnQueueQuit;  // the text is empty when it was stopped

protected:
    void OnEnd(QueueEnd, const std::string& message) override;

private:
    AppType course;
    AskingScreen asker;
};
using EnglishLevelQueue = LevelQueue;
using MathLevelQueue = LevelQueue;
struct LevelQueuePinYin : LevelQueue {
    LevelQueuePinYin() : LevelQueue(AppType::Spell) {}
};

// Prepares a level on a course's map, or in the background. It shows nothing itself, but reports each step to its
// owner; all reports carry the level's id.
class BatchDownloadQueue : public StepQueue {
public:
    Event<int> OnQueueComplete;
    Event<int, std::string> OnQueueQuit, OnQueueStop;
    Event<int, QueueItemType, BatchItemStatus> OnUpdateStatus;

protected:
    void OnStep(QueueStep& step, BatchItemStatus status) override { OnUpdateStatus(LevelId, step.ItemType, status); }
    void OnEnd(QueueEnd, const std::string& message) override;
};
using EnglishBatchDownloadQueue = BatchDownloadQueue;
using MathBatchDownloadQueue = BatchDownloadQueue;

using BatchItemType = QueueItemType;
using EnglishQueueItemType = QueueItemType;
using MathQueueItemType = QueueItemType;
using QueueItemTypePinYin = QueueItemType;
using EnglishBatchItemType = QueueItemType;
using MathBatchItemType = QueueItemType;
using EnglishBatchItemStatus = BatchItemStatus;
using MathBatchItemStatus = BatchItemStatus;
