#include "courses/english/talk/lesson_step.h"

#include "shell/missing_scene.h"
#include "shell/loading_ctrl.h"
#include "shell/services.h"

SC_CLASS(LessonStep, Component, id, path, (GameSetToScene, Action))

void LessonStep::TakeLesson() {
    if (LevelSession::LevelId != 0) id = LevelSession::LevelId;
}

std::string LessonStep::BuiltInText() const {
    auto text = Load<TextAsset>(path);
    return text ? text->text : "";
}

void LessonStep::GameSetToScene(Action method) {
    if (std::exchange(hasEnded, true)) return;
    Log("game set");
    Start(Leave(std::move(method)));
}
Task<> LessonStep::Leave(Action method) {
    while (LoadingCtrl::getInstance().IsLoading) co_await NextFrame();
    if (method) method();
}

void LessonStep::GameSetToScene(const std::string& scene_name, std::function<void(const std::string&)> customer_load_method) {
    GameSetToScene([scene_name, load = std::move(customer_load_method)] {
        if (scene_name.empty()) return;
        if (load) load(scene_name);
        else OpenScene(scene_name);
    });
}
