#include <ctime>
#include <thread>

#include "benchmarked_app.h"
#include "courses/knowledge/pages/main_process.h"
#include "shell/game_manager.h"

// How long the pages of the knowledge course take until all of their pictures are there, and what a frame costs while albums
// turn past.

namespace {

double Since(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

void PlayFrame() {
    auto start = Clock::now();
    PlayStep(kStepSeconds);
    std::this_thread::sleep_for(std::chrono::duration<double>(kStepSeconds - Since(start)));
}

// Counts from the request for the page, without the page's own pauses.
double UntilWhole(const char* row) {
    auto start = Clock::now();
    auto* page = Find(row, true)->Need<CoverRow>();
    while (!page->object->IsActiveInTree() || !page->IsWhole()) PlayFrame();
    return Since(start);
}

double MainThreadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

}  // namespace

int main() {
    BenchmarkedApp app("/tmp/knowledge_benchmark");
    currentAppType = AppType::Knowledge;
    for (auto* visit : {"first", "second"}) {  // voices are spoken once
        LoadScene("BookList-ver2");
        PlayStep(kStepSeconds);
        PlayStep(kStepSeconds);
        std::printf("albums, %-6s visit   %5.2f s\n", visit, UntilWhole("level1"));
        auto* course = FindComponent<MainProcess>();
        course->EndingLevel1(Find("level1/Row/Content")->Child(0));
        while (course->CurrentLevel() != MainProcess::Level::Level_2) PlayFrame();
        std::printf("items, %-6s visit    %5.2f s\n", visit, UntilWhole("level2"));
    }
    FindComponent<MainProcess>()->BackClick();
    UntilWhole("level1");
    auto* albums = Find("level1/Row")->Need<Layout::AutoCenterLayout>();
    constexpr int kFrames = 600;
    for (bool isDrawn : {false, true}) {
        double own = 0;
        for (int frame = 0; frame < kFrames; ++frame) {
            if (frame % 30 == 0) albums->SetIndexLerp(frame / 30 % 2 ? 0 : 4);
            double start = MainThreadSeconds();
            PlayStep(kStepSeconds, isDrawn);
            own += MainThreadSeconds() - start;
        }
        std::printf("albums turn past       %5.2f ms a frame, %s\n", own / kFrames * 1000, isDrawn ? "with drawing" : "without");
    }
}
