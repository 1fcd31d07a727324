#pragma once
#include "base/course.h"
#include "content/step_queue.h"

// Prepares what the child has just tapped, while the host's progress panel shows how far it is (`PackStep`s of the same
// course open it, the end closes it):
//
//   auto queue = Make<LevelQueue>();
//   queue->AddItem(Make<DownloadQueueItem>(pack, false));
//   queue->AddItem(Make<UnZipResQueueItem>(pack, false, zip, folder));
//   queue->OnQueueComplete.Add(this, [this](LevelQueue&) { OpenLevel(); });
//   queue->Start();
//
// When the child leaves the screen meanwhile, the work goes on, but nothing is shown or told any more.
class LevelQueue : public StepQueue {
public:
    explicit LevelQueue(AppType course = AppType::Chinese) : course(course) {}

    Event<LevelQueue&> OnQueueComplete;
    Event<LevelQueue&, MsgEventArgs> OnQueueQuit;  // without a text when it was stopped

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

// Prepares a level on a course's map, or in the background. It shows nothing itself, but tells its owner about each
// step; all reports carry the level's id.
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
