#include <malloc.h>

#include <ctime>
#include <fstream>

#include "benchmarked_app.h"

// How long a child waits for the hub, the first time and on coming back, and how much memory that takes.

namespace {

long Megabytes() {
    malloc_trim(0);
    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * 4096 >> 20;
}

// The processor time of all threads for each second that the hub is idle, with as many pictures as people see.
double IdleLoad() {
    constexpr int kSeconds = 12;
    auto start = std::clock();
    for (int step = 0; step < kSeconds * 60; ++step) {
        bool isDrawn = step % PaceNow().stepsPerPicture == 0;
        PlayStep(kStepSeconds, isDrawn);
        if (isDrawn) Screen::Capture({0, 0, 1, 1});  // waits for the graphics card, which otherwise skips pictures
    }
    return double(std::clock() - start) / CLOCKS_PER_SEC / kSeconds;
}

}  // namespace

int main() {
    BenchmarkedApp app("/tmp/hub_benchmark");
    MillisecondsToOpen("ComingSoonScene");
    std::printf("hub, from request to picture   %6.0f ms\n", MillisecondsToOpen("MainNewScene"));
    long early = 0;
    double slowest = 0;
    for (int i = 1; i <= 20; ++i) {
        for (int frame = 0; frame < 60; ++frame) PlayStep(kStepSeconds);
        MillisecondsToOpen("ComingSoonScene");
        slowest = std::max(slowest, MillisecondsToOpen("MainNewScene"));
        if (i == 5) early = Megabytes();
    }
    std::printf("hub again                      %6.0f ms at worst; %ld MB after 5 visits, %ld after 20\n", slowest, early, Megabytes());
    for (int step = 0; step < 5 * 60; ++step) PlayStep(kStepSeconds, false);
    std::printf("untouched for 5 s              %6.2f of a core\n", IdleLoad());
    for (int step = 0; step < 10 * 60; ++step) PlayStep(kStepSeconds, false);
    std::printf("untouched for 20 s             %6.2f of a core\n", IdleLoad());
}
