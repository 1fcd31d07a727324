#pragma once
#include <chrono>
#include <cstdio>

#include "account/accounts.h"
#include "base/app_const.h"
#include "engine/gfx/screen.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "host/desktop_host.h"
#include "standin/standin.h"

// What benchmarks of the app itself have in common.

using Clock = std::chrono::steady_clock;
inline double Milliseconds(Clock::time_point from) { return std::chrono::duration<double, std::milli>(Clock::now() - from).count(); }

// The app as a family starts it, with a folder of its own and nothing on the screen.
class BenchmarkedApp {
public:
    explicit BenchmarkedApp(const std::string& folder) {
        BuildTypes();
        Folders::SetPersistent(folder);
        host.emplace();
        LoadAppConstants();
        OpenAccounts();
        Standin::Start();
        Window::Open({.visible = false});
    }
    ~BenchmarkedApp() {
        World::Shutdown();
        StopWorkers();
        Standin::Stop();
    }

private:
    std::optional<DesktopHost> host;
};

// Plays a step as people see it, without waiting for servers.
inline void ShowStep() {
    World::StepBeforeDrawing(kStepSeconds);
    Window::Draw();
    Screen::Capture({0, 0, 1, 1});
    World::StepAfterDrawing();
}
// How long a scene takes from the request to its picture.
inline double MillisecondsToOpen(const char* scene) {
    auto start = Clock::now();
    LoadScene(scene);
    ShowStep();  // the scene changes at the end of this step,
    ShowStep();  // and shows in this one
    return Milliseconds(start);
}

// The program's own work for a frame, without that of the graphics card. The scene is drawn twice, and only the second time
// counts: since nothing has changed, the program just collects what to draw.
inline double MillisecondsOfFrame() {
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
