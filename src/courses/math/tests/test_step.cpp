#include "courses/math/tests/math_game_manager.h"
#include "courses/math/tests/question_layout.h"
#include "courses/solve_step.h"
#include "engine/run/story_step.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"

// Answers the current question and submits.
static Solver maths([](bool rightly) {
    auto* test = FindComponent<MathGameManager>();
    if (!test || !test->IsAsking() || !FindComponent<MathTest::QuestionLayout>()) return false;
    FindComponent<MathTest::QuestionLayout>()->Play(rightly);
    StoryStep::Pass(0.5);
    PlayStoryStep("tap btnSubmit");
    return true;
});

//   tests 7          opens the list of maths tests for a child that has played the first seven levels
static StoryStep tests("tests", [](std::string_view played) {
    int64_t levels = 0;
    if (!ParseNumber(played, levels)) throw StoryFailure("'tests' needs a number of levels");
    currentAppType = AppType::Math;
    GameManager::DestoryInstance();
    GameManager::Instance()->Init();
    for (int level = 1; level <= levels; ++level) MathStudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1);
    OpenScene("MathExamListScene");
});
