#include <chrono>
#include <thread>

#include "engine/audio/mixer.h"
#include "engine/audio/speech.h"
#include "engine/core/workers.h"
#include "engine/core/world.h"
#include "engine/run/calm_screen.h"
#include "engine/run/window.h"
#include "engine/run/window_events.h"

namespace engine {
namespace {

constexpr int kMostStepsPerPicture = 10;

void Step(double seconds, bool draw) {
    World::StepBeforeDrawing(seconds);
    if (draw && Window::IsOpen()) Window::Draw();
    World::StepAfterDrawing();
}

}  // namespace

void PlayStep(double seconds, bool draw) {
    Settle();
    Step(seconds, draw);
}

int StepsPerPicture() {
    constexpr double kCalm = 4, kResting = 20;  // seconds without a touch
    static const bool drawsInSoftware = Window::DrawsInSoftware();
    double untouched = CalmScreen::SecondsUntouched();
    if (untouched > kResting) return 6;
    if (!drawsInSoftware) return 1;
    return untouched > kCalm ? 4 : 2;  // without a graphics card every picture keeps several cores busy: half as many still move smoothly
}

void RunLoop() {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    double due = 0;
    int undrawn = 0;
    Speakers::Open();
    PrepareSpeech();
    while (!Window::WantsToClose()) {
        TakeWindowEvents();
        auto now = Clock::now();
        due = std::min(due + std::chrono::duration<double>(now - last).count(), kMostStepsPerPicture * kStepSeconds);
        last = now;
        if (due < kStepSeconds) {
            std::this_thread::sleep_for(std::chrono::duration<double>(kStepSeconds - due));
            continue;
        }
        while (due >= kStepSeconds) {
            int scene = World::SceneNumber();
            due -= kStepSeconds;
            bool draw = ++undrawn >= StepsPerPicture() && due < kStepSeconds;
            if (draw) undrawn = 0;
            Step(kStepSeconds, draw);
            if (World::SceneNumber() != scene) due = 0, last = Clock::now();  // loading took time that isn't made up
        }
    }
}

}  // namespace engine
