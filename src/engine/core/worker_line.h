#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <mutex>

#include "engine/core/workers.h"

namespace engine {

// Runs jobs that must not overlap, such as everything done to one file: on workers, one after another, in the order of
// the calls. Queued jobs still run after the line itself is destroyed.
class WorkerLine {
public:
    void Run(std::function<void()> job) {
        std::lock_guard lock(state->mutex);
        state->jobs.push_back(std::move(job));
        if (!std::exchange(state->isRunning, true)) OnWorker([s = state] { Work(*s); });
    }

private:
    struct State {
        std::mutex mutex;
        std::deque<std::function<void()>> jobs;
        bool isRunning = false;
    };
    static void Work(State& line) {
        std::unique_lock lock(line.mutex);
        while (!line.jobs.empty()) {
            auto job = std::move(line.jobs.front());
            line.jobs.pop_front();
            lock.unlock();
            Guarded("worker", job);
            job = nullptr;
            lock.lock();
        }
        line.isRunning = false;
    }
    std::shared_ptr<State> state = std::make_shared<State>();
};

}  // namespace engine
