/*
 * Writes the same poster twice and prints for each how long the file took and how long the slowest
 * step was. The writing runs as a task of the GameManager, while WriteOne keeps showing steps at
 * the usual pace and watches a flag that the task sets. That flag is the only link between the
 * two.
 */
#include <thread>

#include "benchmarked_app.h"
#include "engine/run/folders.h"
#include "share/poster.h"
#include "shell/game_manager.h"

// How long a parent waits for a poster, and the longest frame meanwhile. The screen around it goes on as always, 60 steps a second.

namespace {

struct Measure {
    double written = 0, longestFrame = 0;
};

// A poster that comes back empty leaves the flag false, so WriteOne then waits out its 5 seconds
// and reports about 5000 ms.
Task<> Write(PosterOrder order, bool& isWritten) {
    auto poster = co_await WritePoster(order);
    isWritten = bool(poster);
}

Measure WriteOne(const PosterOrder& order) {
    bool isWritten = false;
    Measure measure;
    auto asked = Clock::now();
    GameManager::Instance()->Start(Write(order, isWritten));
    while (!isWritten && Milliseconds(asked) < 5000) {
        auto frame = Clock::now();
        ShowStep();
        measure.longestFrame = std::max(measure.longestFrame, Milliseconds(frame));
        // The sleep comes after the frame is measured, so it adds to the time until the file but
        // not to the longest frame. A frame that overran its step isn't followed by a sleep.
        std::this_thread::sleep_until(frame + std::chrono::duration<double>(kStepSeconds));
    }
    measure.written = Milliseconds(asked);
    return measure;
}

}  // namespace

int main() {
    BenchmarkedApp app("/tmp/poster_benchmark");
    MillisecondsToOpen("EnglishLevelOverScene");
    for (int i = 0; i < 30; ++i) ShowStep();
    PosterOrder order{PosterKind::MathLevel, 1, Folders::Packaged() + "/Res/Game/MathShare/share.png"};
    for (auto* which : {"first poster", "next poster "}) {
        auto measure = WriteOne(order);
        std::printf("%s, from request to file          %6.0f ms, longest frame %.0f ms\n", which, measure.written, measure.longestFrame);
    }
}
