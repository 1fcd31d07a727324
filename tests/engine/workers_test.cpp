#include <gtest/gtest.h>

#include "engine/core/workers.h"

namespace {

// A film that was about to open, say: it still reports when it is let go.
TEST(Workers, LetGoOfWhatNeverBegan) {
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

}  // namespace
