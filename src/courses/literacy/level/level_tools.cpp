/*
 * Manages the toolbar of a literacy level and moves between its modules. There is at most one bar,
 * held in toolbarScript, while isShowingToolbar records separately whether it is meant to be seen.
 * The bar's buttons call ActionPre and ActionNext, which silence the scene, tell the current
 * module from the name of the active scene and load its neighbour. At startup the toolbar
 * functions are also registered in LevelSession, so that callers there can reach them through
 * pointers.
 */
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/message_keys.h"
#include "courses/literacy/level/level_scene_helper.h"
#include "courses/literacy/level/toolbar.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "ui/messenger.h"

// ---------- The literacy bar

void LevelSceneHelper::AddToolbar() {
    isShowingToolbar = true;
    // An existing bar is kept as it is: it isn't made visible here, and its play type and actions
    // don't change.
    if (toolbarScript) return;
    auto* bar = Spawn(ApplicationUtil::IsDeviceForPad() ? "Prefabs/Level/ToolbarPad" : "Prefabs/Level/Toolbar");
    bar->name = "Toolbar";
    toolbarScript = bar->Need<Toolbar>();
    toolbarScript->playType = playType;
    toolbarScript->ActionBack = &ActionBack;
    // A bar for the dictionary leaves here with the back action alone; reset, previous and next
    // are not assigned.
    if (playType == LevelPlayType::Dictionary) return toolbarScript->SetStatus(ToolbarStatus::Recognize);
    toolbarScript->ActionReset = &ActionReset;
    toolbarScript->ActionPre = &ActionPre;
    toolbarScript->ActionNext = &ActionNext;
    toolbarScript->SetStatus(ToolbarStatus::Recognize);
}
void LevelSceneHelper::SetToolbarStatus(ToolbarStatus status) {
    AddToolbar();
    // Needed because AddToolbar leaves a bar that was hidden earlier inactive.
    toolbarScript->object->SetActive(true);
    toolbarScript->SetStatus(status);
}
void LevelSceneHelper::ShowToolbar() {
    isShowingToolbar = true;
    if (toolbarScript) toolbarScript->object->SetActive(true);
}
void LevelSceneHelper::HideToolbar() {
    isShowingToolbar = false;
    HideToolbarNoStatus();
}
// Leaves isShowingToolbar alone, so the wish to show the bar survives a temporary hiding.
void LevelSceneHelper::HideToolbarNoStatus() {
    if (toolbarScript) toolbarScript->object->SetActive(false);
}
void LevelSceneHelper::CloseToolbar() {
    isShowingToolbar = false;
    if (toolbarScript) Destroy(toolbarScript->object);
}

// ---------- The maths tool

void LevelSceneHelper::CloseLevelTool() {
    isShowingLevelTool = false;
    if (levelToolScriptMath) Destroy(levelToolScriptMath->object);
}

// ---------- One module back or forth

namespace {

// In the same order as the names in OpenLesson, which uses one index for both.
constexpr LessonType kLessons[] = {LessonType::Recognize, LessonType::Study, LessonType::Practise, LessonType::Write};

// Which module the scene that is open belongs to.
LessonType OpenLesson() {
    const std::string* names[] = {&AppConst::RecognizeSceneName, &AppConst::StudySceneName, &AppConst::PractiseSceneName, &AppConst::WriteSceneName};
    for (size_t i = 0; i < std::size(names); ++i)
        if (ActiveSceneName().starts_with(*names[i])) return kLessons[i];
    return LessonType::None;
}

}  // namespace

void LevelSceneHelper::ActionPre() {
    // A second press while a scene is loading is dropped, before audio or queue are touched.
    if (LoadingCtrl::getInstance().IsLoading) return;
    StopAudio();
    LoadingCtrl::getInstance().RemoveScene();
    if (ActiveSceneName() == "VideoScene") return LoadStudyScene();  // the film is a part of it
    switch (OpenLesson()) {
        case LessonType::Recognize: return LoadFirstScene();
        case LessonType::Study: return LoadRecognizeScene();
        case LessonType::Practise: return LoadStudyScene();
        case LessonType::Write: return LoadPractiseScene();
        default: return;
    }
}

void LevelSceneHelper::ActionNext() {
    if (LoadingCtrl::getInstance().IsLoading) return;
    StopAudio();
    // Read before anything loads, since it depends on the active scene. A lesson left this way is
    // reported to the statistics; Write is reported too, but has no next module to load.
    auto lesson = OpenLesson();
    if (lesson != LessonType::None) StatsService::Instance().ModuleSkin(LevelId, lesson);
    switch (lesson) {
        case LessonType::Recognize: return LoadStudyScene();
        case LessonType::Study: return LoadPractiseScene();
        case LessonType::Practise: return LoadWriteScene();
        default: return;
    }
}

void LevelSceneHelper::StopAudio() {
    // A film is paused through the message that LevelFilms listens to. The mode allows for a
    // moment when nobody is listening.
    if (ActiveSceneName() == "VideoScene") return Messenger::Broadcast(MsgConst::PauseVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    if (currentAppType == AppType::Spell || currentAppType == AppType::English) return;
    // The sources are disabled, not just stopped. Those of the GameManager and the toolbar's voice
    // are spared and can go on speaking.
    for (auto* source : FindAll<AudioSource>(true))
        if (source->object->tag != "GameManager" && source->object->name != "ToolbarAudioDub") source->SetEnabled(false);
}

// ---------- What lower rooms ask

namespace {

struct Installation {
    // Runs during static initialisation. The status arrives as a plain int and is cast unchecked,
    // so callers must pass a value of ToolbarStatus.
    Installation() {
        LevelSession::closeToolbar = &LevelSceneHelper::CloseToolbar;
        LevelSession::SetToolbarStatus = [](int status) { LevelSceneHelper::SetToolbarStatus(ToolbarStatus(status)); };
    }
} installation;

}  // namespace
