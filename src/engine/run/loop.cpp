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

double lastDrawn = 0, lastQuick = -1;  // when something last moved quickly

// How many pixels something may have moved and still stay where it was drawn.
float Tolerance() { return Calm::forPeople > Calm::kResting ? 1 : Calm::forPeople > Calm::kBegun ? 0.5f : 0; }

void DrawAndWatch() {
    constexpr double kQuick = 90, kJump = 3000;  // pixels a second
    Screen::Picture().stillParts.tolerance = Tolerance();
    Window::Draw();
    double now = Time::SinceStart(), seconds = now - lastDrawn;
    lastDrawn = now;
    int shift = Screen::Picture().LastShift();
    if (shift > kQuick * seconds + 1 && shift < kJump * seconds) lastQuick = now;
}

void Step(double seconds, bool draw) {
    World::StepBeforeDrawing(seconds);
    if (draw && Window::IsOpen()) DrawAndWatch();
    World::StepAfterDrawing();
}

}  // namespace

LoopPace PaceNow() {
    static const bool drawsInSoftware = Window::DrawsInSoftware();
    bool isQuick = Time::SinceStart() - lastQuick < 0.5;
    double calm = Calm::Seconds();
    if (Calm::IsAsleep()) return isQuick ? LoopPace{kStepSeconds, 8} : LoopPace{8 * kStepSeconds};
    if (calm > Calm::kResting && !isQuick) return {2 * kStepSeconds, drawsInSoftware ? 4 : 3};
    if (!drawsInSoftware) return {};
    bool isLively = calm < Calm::kBegun || (isQuick && calm < Calm::kResting);
    return {kStepSeconds, isLively ? 2 : 4};  // half as many pictures still look smooth
}

static double SystemClock() { return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count(); }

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

void RunLoop() {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    double due = 0;
    int undrawn = 0;
    bool isShown = false;
    Speakers::Open();
    while (!Window::WantsToClose()) {
        FollowClock(SystemClock());  // first, so that a window that was minimised goes on from the present
        TakeWindowEvents();
        Speakers::ReconnectIfLost();
        Speakers::SetSilent(Window::IsMinimised());
        if (Window::IsMinimised() && !Window::IsClosed()) {  // a closed one goes on while somebody's work is being saved
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            last = Clock::now();
            continue;
        }
        Calm::forPeople = Calm::Seconds();
        auto pace = PaceNow();
        auto now = Clock::now();
        due = std::min(due + std::chrono::duration<double>(now - last).count(), kMostStepsPerPicture * kStepSeconds);
        last = now;
        if (due < pace.step) {
            double seconds = pace.step - due;
            if (pace.step > kStepSeconds) WaitForWindowEvents(seconds);  // a touch is answered at once
            else std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
            continue;
        }
        while (due >= pace.step) {
            int scene = World::SceneNumber();
            due -= pace.step;
            bool draw = ++undrawn >= pace.stepsPerPicture && due < pace.step;
            if (draw) undrawn = 0;
            Step(pace.step, draw);
            if (draw && !std::exchange(isShown, true)) PrepareSpeech();  // takes a while, so only once there is something to see
            if (World::SceneNumber() != scene) {  // loading time isn't made up for
                due = 0;
                last = Clock::now();
                Calm::End();
            }
        }
    }
}

}  // namespace engine
