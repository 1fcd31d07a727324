#include "benchmarked_app.h"
#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/english_test_controller.h"
#include "shell/game_manager.h"

// How long a child waits for the lists of tests with all their cards, and for an English test whose pack is on the device.

namespace {

// The time from the request until this object shows.
double MillisecondsUntil(const char* scene, const char* object) {
    auto start = Clock::now();
    LoadScene(scene);
    do ShowStep();
    while (!Find(object));
    ShowStep();
    return Milliseconds(start);
}

void Enter(AppType course) {
    currentAppType = course;
    GameManager::DestoryInstance();
    GameManager::Instance();
}

void Measure(const char* what, const char* scene, const char* object) {
    for (auto* when : {"", ", again"}) {
        MillisecondsToOpen("ComingSoonScene");
        std::printf("%-42s %6.0f ms\n", (std::string(what) + when).c_str(), MillisecondsUntil(scene, object));
    }
}

}  // namespace

int main() {
    BenchmarkedApp app("/tmp/test_benchmark");
    MillisecondsToOpen("ComingSoonScene");
    Enter(AppType::English);
    Measure("English tests, their list", "EnglishAssessmentListScene", "Item19");
    Measure("Report to parents", "StudyProgressScene", "Canvas");

    NewObject("Way")->Add<EnglishTestController>()->EnterLevel(20);
    while (AssessmentSceneHelper::LevelId != 20) ShowStep();
    double longest = 0;  // the longest frame, since the loading screen moves meanwhile
    while (ActiveSceneName() != "EnglishAssessmentScene") {
        auto frame = Clock::now();
        ShowStep();
        longest = std::max(longest, Milliseconds(frame));
    }
    std::printf("%-42s %6.0f ms\n", "English test, longest frame while it loads", longest);
    Measure("English test with the most to say", "EnglishAssessmentScene", "bj1");

    Enter(AppType::Math);
    Measure("Maths tests, their list", "MathExamListScene", "Item9");
}
