// What the Pinyin course's paper tests cost: opening their list, a paper and its result, and each frame in which a card is dragged.
#include "base/course.h"
#include "benchmarked_app.h"
#include "courses/pinyin/tests/question_controller.h"
#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/run/story_step.h"

using namespace PaperTest;

namespace {

// Counts from one: the step "paper 14" takes it as it is, while LoadTestInformation gets 13.
constexpr int kTest = 14;  // the first test of the whole course

void MeasureOpening(const char* what, const char* scene) {
    std::printf("%-34s%6.0f ms\n", what, MillisecondsToOpen(scene));
}

// Drags all cards of all pages to and fro.
void MeasureDragging() {
    using What = InputEvent::What;
    // Holds the frames of all cards on all pages together, so a slow card shows in the last
    // figures but can't be told apart.
    std::vector<double> frames;
    auto* paper = FindComponent<QuestionController>();
    while (true) {
        for (auto& card : paper->CurrentQuestion()->Words()) {
            // Input is fed in pixels, but cards stand in world units.
            auto pixel = [](Vec2 world) { return Camera::Main()->WorldToScreen(world); };
            Vec2 home = card->object->Position();
            Input::Feed({What::PointerDown, pixel(home)});
            for (int i = 0; i < 20; ++i) {
                // i % 10 runs from 0 to 9, so the card goes nine tenths of the way to the middle,
                // jumps home at i = 10 and goes out once more.
                Input::Feed({What::PointerMove, pixel(Lerp(home, Vec2(0, 0), float(i % 10) / 10))});
                frames.push_back(MillisecondsOfFrame());
            }
            Input::Feed({What::PointerMove, pixel({0, 3.4f})});
            Input::Feed({What::PointerUp, pixel({0, 3.4f})});
            // Lets time pass after the drop, before the next card's place is read.
            StoryStep::Pass(1);
        }
        // Asked only after the cards are dragged, so the last page is measured too and never
        // turned.
        if (paper->IsLastQuestion()) break;
        paper->TurnNextQuestion(false);
        StoryStep::Pass(1);
    }
    // Sorted, so that places in the list are ranks: of 200 frames, number 100 is the median and
    // number 190 has 95 percent before it.
    std::ranges::sort(frames);
    std::printf("a frame while a card is dragged   %6.2f ms, the slowest of 20 %.2f\n", frames[frames.size() / 2], frames[frames.size() * 19 / 20]);
}

}  // namespace

int main() {
    SetLogLevel(LogKind::Warning);
    BenchmarkedApp app("/tmp/paper_benchmark");
    currentAppType = AppType::Spell;
    LoadScene("SpellMainScene");
    StoryStep::Pass(1);
    MeasureOpening("list of paper tests", "SpellExamListScene");
    ReadTestInformation::getInstance().LoadTestInformation(kTest - 1);
    MeasureOpening("paper test", "SpellExamScene");
    MeasureDragging();
    PlayStoryStep("paper " + std::to_string(kTest));
    for (int page = 0; page < 7; ++page) {
        PlayStoryStep("solve right");
        StoryStep::Pass(1);
    }
    PlayStoryStep("tap btnConfirm");
    PlayStoryStep("wait scene GradeScene");
    // The steps before have already led here once; loading the scene again times the opening
    // alone, without the solving and the tap.
    MeasureOpening("result of a paper test", "GradeScene");
}
