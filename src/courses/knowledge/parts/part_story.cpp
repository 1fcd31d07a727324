#include "courses/knowledge/parts/question_performance.h"
#include "courses/knowledge/parts/summary_performance.h"
#include "engine/run/story_step.h"

namespace {

constexpr double kPatience = 30;

// Waits until a part of this kind is open and ready for a tap.
template <class Part> Part& Waiting(bool (Part::*waits)() const) {
    for (double waited = 0; waited < kPatience; waited += 0.1) {
        if (auto* part = FindComponent<Part>(); part && (part->*waits)()) return *part;
        StoryStep::Pass(0.1);
    }
    throw StoryFailure("no part of an item is waiting for a tap");
}

//   choose right      answers the next question of the knowledge course
//   choose wrong
StoryStep choose("choose", [](std::string_view which) {
    bool isSecond = (Waiting(&QuestionPerformance::IsAsking).RightChoice() == 1) == (which == "right");
    PlayStoryStep(isSecond ? "tap Border/2/Card" : "tap Border/1/Card");
});

//   launch            launches the next rocket, once it is ready
StoryStep launch("launch", [](std::string_view) {
    Waiting(&SummaryPerformance::IsReady);
    PlayStoryStep("tap summary_launch_button/Button");
});

}  // namespace
