/*
 * Turns the end of a queue into its owner's events, with separate ones for completion and for
 * quitting.
 */
#include "content/pack_queues.h"

#include "content/host_screen.h"

SC_CLASS(LevelQueue, StepQueue)
SC_CLASS(BatchDownloadQueue, StepQueue)

void LevelQueue::OnEnd(QueueEnd end, const std::string& message) {
    if (!asker.IsHere()) return;
    // Closed before the events run, so a panel that a handler opens stays open.
    HostScreen::Of(course).CloseProgress();
    if (end == QueueEnd::Complete) OnQueueComplete(*this);
    else OnQueueQuit(*this, {message});
}

void BatchDownloadQueue::OnEnd(QueueEnd end, const std::string& message) {
    if (end == QueueEnd::Complete) OnQueueComplete(LevelId);
    else if (end == QueueEnd::Quit) OnQueueQuit(LevelId, message);
    else OnQueueStop(LevelId, message);
}
