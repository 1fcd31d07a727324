#include "engine/core/workers.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <set>
#include <thread>

#include "engine/base/log.h"
#include "engine/core/time.h"
#include "engine/io/file_fence.h"

namespace engine {
namespace {

constexpr int kWorkers = 8;
constexpr auto kPatienceAtEnd = std::chrono::seconds(1);

struct State {
    std::mutex mutex;
    std::condition_variable changed;      // for the main thread: work has ended
    std::condition_variable workWaiting;  // for workers
    std::condition_variable clockMoves;   // for threads that sleep by the program's clock
    std::deque<std::function<void()>> main, work;
    std::vector<std::thread> threads;
    int idle = 0;
    int working = 0;  // jobs that are queued or run
    int busy = 0;     // number of `Busy` objects
    std::multiset<double> sleepers;  // when they wake, by the program's clock
    bool stopping = false;
};
State& Queue() {
    static auto* state = new State;
    return *state;
}

void WorkerLoop() {
    auto& q = Queue();
    std::unique_lock lock(q.mutex);
    for (;;) {
        ++q.idle;
        q.workWaiting.wait(lock, [&] { return q.stopping || !q.work.empty(); });
        --q.idle;
        if (q.work.empty()) return;
        auto action = std::move(q.work.front());
        q.work.pop_front();
        lock.unlock();
        Guarded("worker", action);
        action = nullptr;
        lock.lock();
        --q.working;
        q.changed.notify_all();
    }
}

}  // namespace

void OnMainThread(std::function<void()> action) {
    action = FileFence::Carry(std::move(action));
    std::lock_guard lock(Queue().mutex);
    Queue().main.push_back(std::move(action));
    Queue().changed.notify_all();
}

void OnWorker(std::function<void()> action) {
    action = FileFence::Carry(std::move(action));
    auto& q = Queue();
    std::lock_guard lock(q.mutex);
    q.work.push_back(std::move(action));
    ++q.working;
    if (q.idle < int(q.work.size()) && q.threads.size() < kWorkers) q.threads.emplace_back(WorkerLoop);
    q.workWaiting.notify_one();
}

Busy::Busy() {
    std::lock_guard lock(Queue().mutex);
    ++Queue().busy;
}
Busy::~Busy() {
    std::lock_guard lock(Queue().mutex);
    --Queue().busy;
    Queue().changed.notify_all();
}

void SleepOnGivenClock(double seconds, const std::atomic<bool>* stop) {
    auto& q = Queue();
    double end = Time::SinceStart() + seconds;
    std::unique_lock lock(q.mutex);
    auto self = q.sleepers.insert(end);
    q.changed.notify_all();
    while (!q.stopping && !(stop && *stop) && Time::SinceStart() < end) q.clockMoves.wait_for(lock, std::chrono::milliseconds(1));
    q.sleepers.erase(self);
}

void RunMainQueue() {
    std::deque<std::function<void()>> actions;
    {
        std::lock_guard lock(Queue().mutex);
        actions.swap(Queue().main);
    }
    for (auto& action : actions) Guarded("main queue", action);
}

void Settle() {
    auto& q = Queue();
    auto giveUp = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    for (;;) {
        RunMainQueue();
        std::unique_lock lock(q.mutex);
        if (!q.main.empty()) continue;
        // Each sleeper holds up something that has a `Busy`, such as a request, never a worker job. One whose time has
        // come counts as awake, even if its thread hasn't noticed yet.
        auto asleep = std::distance(q.sleepers.upper_bound(Time::SinceStart()), q.sleepers.end());
        if (q.working == 0 && q.busy <= asleep) return;
        if (q.changed.wait_until(lock, giveUp) == std::cv_status::timeout) {
            lock.unlock();
            return LogError("work in the background has not ended within 30 seconds");
        }
    }
}

void StopWorkers() {
    auto& q = Queue();
    std::deque<std::function<void()>> dropped;  // destroyed outside the lock, since their destructors may use the queue
    {
        std::unique_lock lock(q.mutex);
        q.changed.wait_for(lock, kPatienceAtEnd, [&] { return q.work.empty(); });  // a job may be saving a child's painting
        q.stopping = true;
        q.working -= int(q.work.size());
        dropped.swap(q.work);
    }
    dropped.clear();
    q.workWaiting.notify_all();
    for (auto& thread : q.threads) thread.join();
    q.threads.clear();
    q.stopping = false;
}

}  // namespace engine
