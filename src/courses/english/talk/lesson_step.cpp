/*
 * Settles which lesson a step plays, supplies the program's own texts and leaves the step through
 * a task that waits for running scene loads.
 */
#include "courses/english/talk/lesson_step.h"

#include "shell/loading_ctrl.h"
#include "shell/services.h"

SC_CLASS(LessonStep, Component, id, path, GameSetToScene)

void LessonStep::TakeLesson() {
    // Zero means that no lesson is open; the id set in the scene stays then.
    if (LevelSession::LevelId != 0) id = LevelSession::LevelId;
}

std::string LessonStep::BuiltInText() const {
    auto text = Load<TextAsset>(path);
    return text ? text->text : "";
}

void LessonStep::GameSetToScene(Action method) {
    // Further calls are dropped, so the next scene isn't loaded twice.
    if (std::exchange(hasEnded, true)) return;
    Log("game set");
    Start(Leave(std::move(method)));
}
Task<> LessonStep::Leave(Action method) {
    while (LoadingCtrl::getInstance().IsLoading) co_await NextFrame();
    if (method) method();
}
