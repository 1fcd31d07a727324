/*
 * Runs jobs in the order they were added, on one scene object that GetProxy makes when there is
 * none.
 */
#include "content/queue_thread.h"

SC_CLASS(QueueThread, Component, GetProxy, AddQueue, QueueStart, Stop, isCompleted, isAllCompleted, IsCompleted)

QueueThread* QueueThread::GetProxy() {
    if (!instance) NewObject("_QueueThreadProxy")->Add<QueueThread>();
    return instance;
}

void QueueThread::AddQueue(const std::string& mask, Action async_method, Action sync_method) {
    jobs.push_back({mask, std::move(async_method), std::move(sync_method)});
}

void QueueThread::QueueStart() {
    // isRun is set last, so a call with an empty list doesn't block a later one.
    if (!instance || instance->jobs.empty() || std::exchange(instance->isRun, true)) return;
    instance->running = instance->Start(instance->Run());
}

void QueueThread::Stop() {
    if (instance && !instance->jobs.empty()) instance->running.Stop();
}

Task<> QueueThread::Run() {
    while (!jobs.empty()) {
        auto job = std::move(jobs.front());
        // The job leaves the list before the first wait, since AddQueue may grow the vector
        // meanwhile. This loop also runs jobs added by then.
        jobs.erase(jobs.begin());
        for (auto& half : {job.async, job.sync}) {
            co_await NextFrame();
            if (half) Guarded("job " + job.mask, half);
        }
    }
    isRun = false;
}
