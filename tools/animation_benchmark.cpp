// What animated figures, a guide's light and videos cost. The video plays in real time at 60 steps a second, as people see
// it, so its results are worse on a busy machine.
#include <chrono>
#include <cstdio>
#include <thread>

#include "anim/animator_lite.h"
#include "anim/animator_mini.h"
#include "anim/spotlight_guide.h"
#include "engine/gfx/screen.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/canvas.h"
#include "engine/video/video_player.h"
#include "engine/video/video_view.h"

namespace {

using Clock = std::chrono::steady_clock;
double Milliseconds(Clock::time_point from) {
    return std::chrono::duration<double, std::milli>(Clock::now() - from).count();
}

// The time of one call, from the best of several runs: other programs disturb the rest.
template <class F> double Best(F action) {
    // Each run averages 30 calls, and the lowest of the 10 averages wins. The action therefore
    // runs 300 times and must bear repeating, since whatever it changes carries over to the next
    // call.
    constexpr int kRuns = 10, kCalls = 30;
    double best = 1e9;
    for (int run = 0; run < kRuns; ++run) {
        auto start = Clock::now();
        for (int i = 0; i < kCalls; ++i) action();
        best = std::min(best, Milliseconds(start) / kCalls);
    }
    return best;
}

// A whole frame, drawing included. The capture belongs to the measurement: without it the clock
// could stop while the graphics card is still busy.
void Step() {
    World::StepBeforeDrawing(kStepSeconds);
    DrawScene();
    Screen::Capture({0, 0, 1, 1});  // waits for the graphics card
    World::StepAfterDrawing();
}

// Lets 60 frames pass after loading, so that the work of starting a scene stays out of the
// results.
void Open(const char* scene) {
    LoadScene(scene);
    for (int i = 0; i < 60; ++i) {
        Settle();
        Step();
    }
}

void MeasureSpotlight() {
    Open("samples/Guide");
    double dark = Best(Step);
    // The order matters: the first figure needs the guide's light, the second is taken after the
    // new bake. With 5 ms before and 3 ms after, the line shows 2.00 for the light and 3.00
    // without it.
    ShadowBake::_instance->ReBake();
    double bright = Best(Step);
    std::printf("light of a guide               %6.2f ms a frame, %.2f without it\n", dark - bright, bright);
}

void AddLiteAnimator() {
    auto* figure = NewObject("Lite");
    figure->Add<ArmatureView>()->Build(Load<SkeletonData>("figures/vom"));
    auto* animator = figure->Add<AnimatorLite>();
    // The two states name each other as the next one, so neither is a dead end.
    animator->animatorLiteStates = {{"idle", "idle", true, {{"greet", {}, {}}}}, {"greet", "greet", true, {{"idle", {}, {}}}}};
    animator->defaultState = "idle";
}

void AddMiniAnimator() {
    auto* prop = NewObject("Mini");
    auto* armature = prop->Add<ArmatureView>();
    prop->Add<AnimatorMini>();
    for (int motion : {1, 2}) {
        auto* state = prop->NewChild(std::to_string(motion))->Add<StateLabel>();
        state->motion = motion;
        state->loop = true;
        // 3 - motion turns 1 into 2 and 2 into 1. The tags match the names of the children, so the
        // two states lead to each other.
        state->object->Add<ConditionLabel>()->next_tag = std::to_string(3 - motion);
    }
    armature->Build(Load<SkeletonData>("props/island"));
}

void MeasureAnimators() {
    Open("ComingSoonScene");
    // Set before the animators exist, so that writing the log isn't measured. The level stays in
    // force for MeasureVideo, too.
    SetLogLevel(LogKind::Warning);  // mini animators log every state
    for (int i = 0; i < 25; ++i) {
        AddLiteAnimator();
        AddMiniAnimator();
    }
    // The result is for all 50 figures together, not for one.
    double step = Best([] { PlayStep(kStepSeconds, false); });
    std::printf("50 animators and their figures %6.3f ms a frame\n", step);
}

void MeasureVideo() {
    Open("ComingSoonScene");
    auto* screen = NewObject("Film");
    screen->Add<Canvas>();
    auto* picture = screen->NewChild("Picture");
    auto* player = picture->Add<VideoPlayer>();
    picture->Add<VideoView>();
    picture->SetSize({1280, 720});
    player->url = "video/opening.mp4";
    player->Play();
    while (!player->IsPrepared()) Step();

    constexpr int kSteps = 300;
    int late = 0, frames = 0;
    int64_t shown = player->GetFrame(), first = shown;
    double longest = 0;
    auto next = Clock::now();
    for (int i = 0; i < kSteps; ++i) {
        auto start = Clock::now();
        Step();
        double took = Milliseconds(start);
        longest = std::max(longest, took);
        late += took > 1000 * kStepSeconds;
        // Counts the steps that bring a new frame, however many frames were skipped on the way. If
        // the steps show 10, 11, 11 and 13, this counts 2, while the film has advanced by 3,
        // printed as "2 of 3".
        frames += std::exchange(shown, player->GetFrame()) != player->GetFrame();
        // The deadline moves on from the previous deadline, not from the present. After a late
        // step the next ones wait less or not at all, and the loop keeps to real time.
        next += std::chrono::microseconds(int(1e6 * kStepSeconds));
        std::this_thread::sleep_until(next);
    }
    std::printf("720p video                     %d of %d frames in 5 s; %d of %d steps late, %.1f ms at worst\n", frames,
                int(shown - first), late, kSteps, longest);

    // While the film is paused, a new picture can be put down to the seek and not to playback.
    player->Pause();
    double slowest = 0;
    for (double to : {5.0, 0.5, 3.2, 6.4, 1.9}) {
        // The address of the pixels tells one picture from the next, not their content. The wait
        // below relies on a new picture having a different buffer.
        auto* before = player->Picture()->Pixels().data();
        auto start = Clock::now();
        player->SetTime(to);
        while (player->Picture()->Pixels().data() == before) {
            World::StepBeforeDrawing(kStepSeconds);
            World::StepAfterDrawing();
            // The pause leaves the processor to other threads and limits the precision of the
            // result to about a millisecond. Nothing is drawn in this loop, so the time is that of
            // the seek alone.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        slowest = std::max(slowest, Milliseconds(start));
    }
    std::printf("seeking in it                  %6.1f ms at worst, until the picture is there\n", slowest);
}

}  // namespace

// The types and the window come first, because the measurements load scenes and draw them. The
// world is shut down before the workers stop.
int main() {
    BuildTypes();
    Window::Open({.visible = false});
    MeasureSpotlight();
    MeasureAnimators();
    MeasureVideo();
    World::Shutdown();
    StopWorkers();
}
