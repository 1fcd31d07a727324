#pragma once
#include <atomic>
#include <functional>

#include "engine/core/task.h"

namespace engine {

// Runs `action` on the main thread, in the order of the calls, in the next step. Any thread.
void OnMainThread(std::function<void()> action);

// Runs `action` on one of eight worker threads. Further jobs are queued; the caller never waits.
void OnWorker(std::function<void()> action);

// Runs `work` on a worker and brings its result back: `auto picture = co_await InBackground([=] { return Decode(bytes); });`
// An exception in `work` is rethrown by `co_await`.
template <class F, class R = std::invoke_result_t<F>> Async<R> InBackground(F work) {
    Async<R> result;
    OnWorker([work = std::move(work), result]() mutable {
        try {
            if constexpr (std::is_void_v<R>) {
                work();
                OnMainThread([result] { result.Resolve(); });
            } else {
                auto value = std::make_shared<R>(work());
                OnMainThread([result, value] { result.Resolve(std::move(*value)); });
            }
        } catch (...) {
            OnMainThread([result, error = std::current_exception()] { result.Fail(error); });
        }
    });
    return result;
}

// While one exists, a result is on its way from another thread, and a story must wait for it. Worker jobs count
// automatically; requests and decoders hold one until they have posted their result.
class Busy {
public:
    Busy();
    Busy(const Busy&) : Busy() {}
    Busy& operator=(const Busy&) = default;
    ~Busy();
};

// Simulates a delay on another thread: sleeps by the program's clock, not in real time, and doesn't count as busy
// meanwhile. Wakes early when `stop` becomes true.
void SleepOnGivenClock(double seconds, const std::atomic<bool>* stop = nullptr);

// Called by the loop. `Settle` runs the queue until no result is on its way any more, or logs an error after 30 real seconds.
void RunMainQueue();
void Settle();
void StopWorkers();

}  // namespace engine
