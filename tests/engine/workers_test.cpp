#include <gtest/gtest.h>

#include <thread>

#include "engine/core/workers.h"

namespace {

// For example a film that was about to open: it still reports to the main thread when it is released.
TEST(Workers, ReleaseTasksThatNeverBegan) {
    using namespace engine;
    constexpr int kMoreThanThereAre = 40;
    bool isGone = false;
    for (int i = 0; i < kMoreThanThereAre; ++i) OnWorker([] { SleepOnGivenClock(1e6); });
    OnWorker([held = std::shared_ptr<void>(nullptr, [&](void*) {
                  OnMainThread([] {});
                  isGone = true;
              })] {});
    StopWorkers();
    EXPECT_TRUE(isGone);
}

TEST(Workers, StillSaveAPaintingWhenTheProgramEnds) {
    using namespace engine;
    std::atomic<bool> isKept = false;
    for (int i = 0; i < 8; ++i) OnWorker([] { std::this_thread::sleep_for(std::chrono::milliseconds(50)); });
    OnWorker([&] { isKept = true; });
    StopWorkers();
    EXPECT_TRUE(isKept);
}

}  // namespace
