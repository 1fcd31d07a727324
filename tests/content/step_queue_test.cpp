/*
 * Checks the order in which a StepQueue runs its steps and how it ends. Each Step writes its
 * letter to the queue's log when it has run and a dash when it is stopped, and OnEnd adds the way
 * the queue ended. The whole course can so be compared as one string.
 */
#include "content/step_queue.h"

#include <gtest/gtest.h>

#include "../engine/play.h"

namespace {

struct Step : QueueStep {
    Step(std::string& log, char name, double seconds = 0, const char* error = "", bool canSkip = false)
        : QueueStep(QueueItemType::Download, canSkip), log(log), name(name), seconds(seconds), error(error) {}
    Task<Result<>> Run() override {
        if (seconds > 0) co_await Seconds(seconds);
        // Written after the wait and before any failure, so a letter means that the step got past
        // its wait, not that it succeeded.
        log += name;
        if (error == "throws") throw std::runtime_error("oh");
        if (!error.empty()) co_return Failure{error, ""};
        co_return Result<>();
    }
    void Stop() override { log += '-'; }

    std::string& log;
    char name;
    double seconds;
    std::string error;
};

struct Queue : StepQueue {
    std::string log;
    std::function<void()> whenEnded;

    void Add(char name, double seconds = 0, const char* error = "", bool canSkip = false) {
        AddItem(Make<Step>(log, name, seconds, error, canSkip));
    }
    void OnEnd(QueueEnd end, const std::string& message) override {
        // The words are picked by the value of QueueEnd, so their order must follow that of the
        // enum.
        log += std::array{" complete", " quit:", " stopped"}[int(end)] + message;
        // Emptied before the call, because the action may start the queue again and bring about
        // another end.
        if (auto action = std::exchange(whenEnded, {})) action();
    }
};

TEST(StepQueue, RunsStepsInOrderUntilOneFailsThatMayNotBeSkipped) {
    struct Case {
        std::function<void(Queue&)> fill;
        std::string atOnce, later;
    };
    // Steps without a wait run inside Start. In the second case b waits 1 second, so only a is
    // there at once. A failure that may be skipped ends as complete, an exception gives a general
    // message, and an empty queue reports no end at all.
    for (auto& [fill, atOnce, later] : std::initializer_list<Case>{
             {[](Queue& q) { q.Add('a'); q.Add('b'); }, "ab complete", "ab complete"},
             {[](Queue& q) { q.Add('a'); q.Add('b', 1); q.Add('c'); }, "a", "abc complete"},
             {[](Queue& q) { q.Add('a', 0, "full", true); }, "a complete", "a complete"},
             {[](Queue& q) { q.Add('a', 0, "full"); q.Add('b'); }, "a quit:full", "a quit:full"},
             {[](Queue& q) { q.Add('a', 0, "throws"); }, "a quit:出错了，请再试一次。", "a quit:出错了，请再试一次。"},
             {[](Queue&) {}, "", ""}}) {
        auto queue = Make<Queue>();
        fill(*queue);
        queue->Start();
        EXPECT_EQ(queue->log, atOnce);
        PlayFor(1.1);
        EXPECT_EQ(queue->log, later);
        EXPECT_FALSE(queue->IsRuning);
        // Also holds after a failure: the steps that didn't run, such as b in the fourth case, are
        // dropped.
        EXPECT_TRUE(queue->IsEmpty());
    }
}

TEST(StepQueue, StepsThatFinishAfterAStopDontCount) {
    auto queue = Make<Queue>();
    queue->Add('a', 1);
    queue->Add('b');
    queue->Start();
    queue->whenEnded = [&] {  // the listener refills the queue and starts it again
        queue->Add('c', 2);
        queue->Start();
    };
    PlayFor(0.5);
    queue->Stop();
    PlayFor(2.1);
    // The stop at 0.5 seconds gives a dash each to a, which is running, and b, which still waits.
    // The letter a never appears, although its wait would have ended at 1 second. The listener's c
    // follows at 2.5, within the 2.6 seconds played.
    EXPECT_EQ(queue->log, "-- stoppedc complete");
}

}  // namespace
