#include <malloc.h>

#include <chrono>
#include <cstdio>
#include <ctime>
#include <fstream>

#include "account/accounts.h"
#include "base/app_const.h"
#include "engine/gfx/screen.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "host/desktop_host.h"
#include "standin/standin.h"

// How long a child waits for the hub, the first time and when it comes back, and what that costs in memory.

namespace {

double Open(const char* scene) {
    auto start = std::chrono::steady_clock::now();
    LoadScene(scene);
    PlayStep(kStepSeconds);  // the scene changes at the end of this one,
    PlayStep(kStepSeconds);  // and shows in this one
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

long Megabytes() {
    malloc_trim(0);
    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * 4096 >> 20;
}

// Processor time of all threads for each second in which the hub just stands there, with as many pictures as people see.
double Standing() {
    constexpr int kSeconds = 12;
    auto start = std::clock();
    for (int step = 0; step < kSeconds * 60; ++step) {
        bool isDrawn = step % StepsPerPicture() == 0;
        PlayStep(kStepSeconds, isDrawn);
        if (isDrawn) Screen::Capture({0, 0, 1, 1});  // waits for the graphics card, which else leaves pictures out
    }
    return double(std::clock() - start) / CLOCKS_PER_SEC / kSeconds;
}

}  // namespace

int main() {
    BuildTypes();
    Folders::SetPersistent("/tmp/hub_benchmark");
    DesktopHost host;
    LoadAppConstants();
    OpenAccounts();
    Standin::Start();
    Window::Open({.visible = false});
    Open("ComingSoonScene");
    std::printf("hub, from request to picture   %6.2f s\n", Open("MainNewScene"));
    long early = 0;
    double slowest = 0;
    for (int i = 1; i <= 20; ++i) {
        for (int frame = 0; frame < 60; ++frame) PlayStep(kStepSeconds);
        Open("ComingSoonScene");
        slowest = std::max(slowest, Open("MainNewScene"));
        if (i == 5) early = Megabytes();
    }
    std::printf("hub again                      %6.2f s at worst; %ld MB after 5 visits, %ld after 20\n", slowest, early, Megabytes());
    for (int step = 0; step < 5 * 60; ++step) PlayStep(kStepSeconds, false);
    std::printf("standing there                 %6.2f of a core\n", Standing());
    for (int step = 0; step < 10 * 60; ++step) PlayStep(kStepSeconds, false);
    std::printf("untouched for 20 s             %6.2f of a core\n", Standing());
    World::Shutdown();
    StopWorkers();
    Standin::Stop();
}
