#include <chrono>
#include <cstdio>

#include "account/accounts.h"
#include "account/login_supplies.h"
#include "base/app_const.h"
#include "content/level_catalogues.h"
#include "engine/gfx/painter.h"
#include "engine/gfx/screen.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "engine/ui/scroll_view.h"
#include "host/desktop_host.h"
#include "standin/standin.h"

// How long a child waits for the literacy map, and what a frame costs while the whole road flies past.

namespace {

using Clock = std::chrono::steady_clock;
double Milliseconds(Clock::time_point from) { return std::chrono::duration<double, std::milli>(Clock::now() - from).count(); }

// As people see it: nothing waits for servers.
void ShowStep() {
    World::StepBeforeDrawing(kStepSeconds);
    Window::Draw();
    Screen::Capture({0, 0, 1, 1});
    World::StepAfterDrawing();
}
double Open(const char* scene) {
    auto start = Clock::now();
    LoadScene(scene);
    ShowStep();  // the scene changes at the end of this one,
    ShowStep();  // and shows in this one
    return Milliseconds(start);
}

// Without what the graphics card does.
double Frame() {
    auto start = Clock::now();
    World::StepBeforeDrawing(kStepSeconds);
    double step = Milliseconds(start);
    DrawScene();
    Screen::Capture({0, 0, 1, 1});
    auto again = Clock::now();
    DrawScene();
    double collecting = Milliseconds(again);
    auto end = Clock::now();
    World::StepAfterDrawing();
    return step + collecting + Milliseconds(end);
}

void FlyPast() {
    constexpr int kFrames = 600;
    Ref<ScrollView> road = Find("Scroll View")->Get<ScrollView>();
    double all = 0, slowest = 0;
    for (int i = 0; i < kFrames; ++i) {
        road->SetHorizontalPosition(float(i) / kFrames);
        double frame = Frame();
        all += frame;
        slowest = std::max(slowest, frame);
    }
    std::printf("frame while it flies past      %6.2f ms, %.1f at worst\n", all / kFrames, slowest);
}

Task<> FetchLists() {
    (void)co_await CacheTimeService::Of(AppType::Chinese).RequestCacheTime();
    (void)co_await LevelResService::getInstance().RequestResList();
    (void)co_await HubLists::levels.refresh(true);
    (void)co_await CharacterKnowledge::updateCharacters();
}

}  // namespace

int main() {
    BuildTypes();
    Folders::SetPersistent("/tmp/map_benchmark");
    DesktopHost host;
    LoadAppConstants();
    OpenAccounts();
    Standin::Start();
    Window::Open({.visible = false});
    Open("ComingSoonScene");
    NewObject("Lists")->Add(*FindType("ComponentShake"))->Start(FetchLists());
    for (int i = 0; i < 60; ++i) PlayStep(kStepSeconds);
    std::printf("map, from request to picture   %6.0f ms\n", Open("MainScene"));
    Open("ComingSoonScene");
    std::printf("map again                      %6.0f ms\n", Open("MainScene"));
    for (int i = 0; i < 60; ++i) PlayStep(kStepSeconds);
    FlyPast();
    World::Shutdown();
    StopWorkers();
    Standin::Stop();
}
