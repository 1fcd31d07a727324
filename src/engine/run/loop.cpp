#include <chrono>
#include <cmath>
#include <thread>

#include "engine/audio/mixer.h"
#include "engine/audio/speech.h"
#include "engine/core/calm.h"
#include "engine/core/workers.h"
#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/run/window.h"
#include "engine/run/window_events.h"

namespace engine {
namespace {

constexpr int kMostStepsPerPicture = 10;

constexpr double kCalm = 4, kResting = 20, kAsleep = 60;  // seconds without a touch

double lastDrawn = 0, lastQuick = -1;  // when something was seen to move quickly

double CalmSeconds() { return Time::SinceStart() - lastQuick < 0.5 ? 0 : Calm::Seconds(); }

void DrawAndWatch() {
    constexpr double kQuick = 90;  // pixels a second
    Screen::Picture().stillParts.holds = CalmSeconds() > kCalm;
    Window::Draw();
    double now = Time::SinceStart();
    if (Screen::Picture().LastShift() > kQuick * (now - std::exchange(lastDrawn, now)) + 1) lastQuick = now;
}

void Step(double seconds, bool draw) {
    World::StepBeforeDrawing(seconds);
    if (!Input::Events().empty()) Calm::End();
    if (draw && Window::IsOpen()) DrawAndWatch();
    World::StepAfterDrawing();
}

double SystemClock() { return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count(); }

}  // namespace

void FollowClock(double wall) {
    constexpr double kAway = 60, kNoticeable = 1;
    double off = std::abs(wall - Time::Wall());
    bool wasAway = off > kAway && World::HasFocus();
    if (wasAway) World::TellFocus(false);
    if (off > kNoticeable) Time::SetWall(wall);
    if (wasAway) World::TellFocus(true);
}

void PlayStep(double seconds, bool draw) {
    Settle();
    Step(seconds, draw);
}

int StepsPerPicture() {
    static const bool drawsInSoftware = Window::DrawsInSoftware();
    double calm = CalmSeconds();
    if (calm > kAsleep) return 10;
    if (calm > kResting) return 6;
    if (!drawsInSoftware) return 1;
    return calm > kCalm ? 4 : 2;  // without a graphics card half as many pictures still move smoothly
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
        Speakers::LookAgain();
        Speakers::SetSilent(Window::IsMinimised());
        if (Window::IsMinimised()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            last = Clock::now();
            continue;
        }
        FollowClock(SystemClock());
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
            if (World::SceneNumber() != scene) due = 0, last = Clock::now(), Calm::End();  // loading took time that isn't made up
        }
    }
}

}  // namespace engine
