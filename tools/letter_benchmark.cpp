// What a frame costs while a letter is written, and for how long saving a child's recording of 15 seconds holds up the program.
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "courses/letters/game_controller.h"
#include "courses/letters/samples/letter_sample.h"
#include "courses/literacy/writing/tracing.h"
#include "courses/pinyin/level_manager.h"
#include "host/voice_recorder.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/run/folders.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"

namespace {

using Clock = std::chrono::steady_clock;
double Milliseconds(Clock::time_point from) { return std::chrono::duration<double, std::milli>(Clock::now() - from).count(); }

// Sorts its own copy, which must not be empty. Of 200 times it prints the 101st and the 191st
// smallest, so that a few outliers don't decide the second number.
void Print(const char* what, std::vector<double> times) {
    std::sort(times.begin(), times.end());
    std::printf("%-34s%6.2f ms, the slowest of 20 %.2f\n", what, times[times.size() / 2], times[times.size() * 19 / 20]);
}

// Plays all frames of a final with six strokes, from the first dot to the fireworks.
void MeasureWriting() {
    LevelManager::getInstance().LevelId = 1;
    auto bundle = LetterBundle("ang", LetterCourse::Pinyin);
    LoadScene("writescene_1");
    StoryStep::Pass(0.1);
    std::vector<double> steps, pictures;
    // Runs the parts of a frame one by one to time update and drawing apart. Nothing here waits
    // for the graphics card, so the second time is only what the program itself spends on drawing.
    auto frame = [&] {
        auto start = Clock::now();
        World::StepBeforeDrawing(kStepSeconds);
        steps.push_back(Milliseconds(start));
        start = Clock::now();
        DrawScene();
        pictures.push_back(Milliseconds(start));
        World::StepAfterDrawing();
    };
    // Goes through a copy of the list, since the frames played inside the loop run the game, which
    // may change its own.
    for (auto& path : std::vector(GameController::_instance->m_Paths)) {
        while (!FindComponent<PlayerController>()->Waits()) frame();
        auto nodes = path->nodes;
        // Each event gets a frame of its own, so moves don't pile up in one step.
        auto point = [&](InputEvent::What what, Vec2 place) {
            Input::Feed({.what = what, .position = CCWrite::OnScreen(place)});
            frame();
        };
        point(InputEvent::What::PointerDown, nodes[0]);
        // Five moves lead from each node to the next, at 0.2, 0.4 and so on up to 1, so the
        // pointer touches every node exactly. A path of 4 nodes takes 15 moves.
        for (size_t i = 1; i < nodes.size(); ++i)
            for (int k = 1; k <= 5; ++k) point(InputEvent::What::PointerMove, Lerp(nodes[i - 1], nodes[i], float(k) / 5));
        // The finger rests on the last node for three frames before it lifts.
        for (int i = 0; i < 3; ++i) frame();
        point(InputEvent::What::PointerUp, nodes.back());
        frame();
    }
    Print("a step while a letter is written", steps);
    Print("telling the graphics card", pictures);
    World::UnloadScene();
}

void MeasureSaving() {
    std::vector<float> speech(15 * RecordMicSpell::samplingRate);
    // A steady tone at half of full loudness stands in for speech, so no microphone is needed.
    for (size_t i = 0; i < speech.size(); ++i) speech[i] = 0.5f * std::sin(float(i) / 40);
    auto clip = Make<AudioClip>(speech, 1, RecordMicSpell::samplingRate);
    auto start = Clock::now();
    auto saved = RecordMicSpell::SaveRecord(clip, "a", "/tmp/letter_benchmark/");
    // The call itself holds up the program too, so its time counts as the first frame. It also
    // means that there is a longest one even if saving is done at once.
    std::vector<double> steps{Milliseconds(start)};
    while (!saved.IsDone()) {
        auto frame = Clock::now();
        World::StepBeforeDrawing(kStepSeconds);
        World::StepAfterDrawing();
        steps.push_back(Milliseconds(frame));
        // The pause between frames isn't part of any frame's time, but it does count in the total
        // printed below.
        usleep(1000);
    }
    std::printf("15 s of speech are saved in %.0f ms; the longest frame meanwhile took %.2f ms\n", Milliseconds(start), *std::ranges::max_element(steps));
}

}  // namespace

int main() {
    SetLogLevel(LogKind::Warning);
    BuildTypes();
    Window::Open({.visible = false});
    // Keeps the saved files in a folder of the benchmark's own, which also takes the recording and
    // is deleted at the end.
    Folders::SetPersistent("/tmp/letter_benchmark");
    MeasureWriting();
    MeasureSaving();
    std::filesystem::remove_all("/tmp/letter_benchmark");
}
