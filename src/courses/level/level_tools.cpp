/*
 * Spawns, shows and hides the tools around a level and passes their buttons on to the course being
 * played. The literacy bar and the maths tool are made on first request and then reused, each with
 * a flag for whether it is wanted. The NoStatus methods hide a tool but leave its flag, which lets
 * showTools bring back just what was wanted. The arrows go through Way::Current(), so the course
 * decides what they do. The static object at the end hands these functions to LevelSession as
 * callbacks.
 */
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/message_keys.h"
#include "courses/level/level_tool.h"
#include "courses/level/level_way.h"
#include "courses/level/toolbar.h"
#include "engine/gfx/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "ui/messenger.h"

// ---------- The literacy bar

void LevelSceneHelper::AddToolbar() {
    // Set before the early return, so a bar that already exists counts as wanted again. It isn't
    // made visible here.
    isShowingToolbar = true;
    if (toolbarScript) return;
    auto* bar = Spawn(ApplicationUtil::IsDeviceForPad() ? "Prefabs/Level/ToolbarPad" : "Prefabs/Level/Toolbar");
    bar->name = "Toolbar";
    KeepAcrossScenes(bar);
    toolbarScript = bar->Need<Toolbar>();
    toolbarScript->playType = playType;
    toolbarScript->ActionBack = &ActionBack;
    // A level opened from the dictionary gets just the way back; reset and the arrows stay
    // unconnected.
    if (playType == LevelPlayType::Dictionary) return toolbarScript->SetStatus(ToolbarStatus::Recognize);
    toolbarScript->ActionReset = &ActionReset;
    toolbarScript->ActionPre = &ActionPre;
    toolbarScript->ActionNext = &ActionNext;
    toolbarScript->SetStatus(ToolbarStatus::Recognize);
}
void LevelSceneHelper::SetToolbarStatus(ToolbarStatus status) {
    // Makes the bar if there is none, so the pointer can be used below. An existing bar may be
    // hidden, and AddToolbar doesn't activate it.
    AddToolbar();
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
// Leaves isShowingToolbar alone: after showTools(false) it still tells showTools(true) whether to
// bring the bar back.
void LevelSceneHelper::HideToolbarNoStatus() {
    if (toolbarScript) toolbarScript->object->SetActive(false);
}
void LevelSceneHelper::CloseToolbar() {
    isShowingToolbar = false;
    if (toolbarScript) Destroy(toolbarScript->object);
}

bool LevelSceneHelper::EnablePlayBgAudio() { return ApplicationUtil::EnablePlayBgAudio(); }

// ---------- The word that is asked for

void LevelSceneHelper::ShowSpeaker(int wordIndex, bool showWord) {
    if (toolbarScript) toolbarScript->ShowSpeaker(wordIndex, showWord);
}
void LevelSceneHelper::StopSpeaker() {
    if (toolbarScript) toolbarScript->StopSpell();
}
void LevelSceneHelper::HideSpeaker() {
    if (toolbarScript) toolbarScript->HideSpell();
}
void LevelSceneHelper::PlaySpeakerPath(AudioSource* audioSource, const std::string& audioPath, Action actionPlayEnd) {
    if (toolbarScript) toolbarScript->PlayAudioPath(audioSource, audioPath, std::move(actionPlayEnd));
}
void LevelSceneHelper::PlaySpeakerClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd) {
    if (toolbarScript) toolbarScript->PlayAudioClip(audioSource, std::move(audioClip), std::move(actionPlayEnd));
}
void LevelSceneHelper::PlayClip(AudioSource*, Shared<AudioClip>, Action actionPlayEnd) {
    if (actionPlayEnd) actionPlayEnd();
}

// ---------- The maths tool and its tips

namespace {

// Spawns the figure for one edge: "Left" gives "MathPrefabs/Level/MathLevelLeftTips". The main
// camera, if there is one, becomes its parent and the camera of its canvas.
LevelTips* NewTips(const char* edge) {
    auto* camera = Camera::Main();
    auto* tips = Spawn("MathPrefabs/Level/MathLevel" + std::string(edge) + "Tips", camera ? camera->object : nullptr);
    tips->name = "LevelTips";
    if (auto* canvas = tips->Get<Canvas>()) canvas->camera = camera;
    return tips->Need<LevelTips>();
}

}  // namespace

// Levels 2 and 4 have five scenes, the others four. The tool gets this number as TotalScene.
int LevelSceneHelper::GetTotalScene() { return LevelId == 2 || LevelId == 4 ? 5 : 4; }

void LevelSceneHelper::AddLevelTool() {
    isShowingLevelTool = true;
    // Title and buttons are set only when the tool is made, so a later change of levelName doesn't
    // reach an existing tool through this call.
    if (levelToolScriptMath) return;
    auto* made = Spawn("MathPrefabs/Level/MathLevelTool");
    made->name = "LevelTool";
    auto* tool = made->Need<LevelTool>();
    tool->Show(levelName);
    tool->ActionBack = &ActionBack;
    tool->ActionReset = &ActionReset;
    tool->ActionPre = &ActionPre;
    tool->ActionNext = &ActionNext;
    tool->TotalScene = GetTotalScene();
    levelToolScriptMath = tool;
}
// The film and the scene after it share a number: "MathVideoScene" gives Lesson 2, "scene_2" gives
// Game 2, and "scene_3" gives Game 3. Without a tool the call does nothing.
void LevelSceneHelper::SetLevelToolStatus(const std::string& sceneName) {
    using enum LevelTool::LevelToolStatus;
    if (!levelToolScriptMath) return;
    if (sceneName == "scene_1") levelToolScriptMath->SetStatus(Know, 1);
    else if (sceneName == "VideoScene" || sceneName == "MathVideoScene") levelToolScriptMath->SetStatus(Lesson, 2);
    else levelToolScriptMath->SetStatus(Game, SceneNumber(sceneName));
}
void LevelSceneHelper::ShowLevelTool() {
    isShowingLevelTool = true;
    if (levelToolScriptMath) levelToolScriptMath->object->SetActive(true);
}
void LevelSceneHelper::HideLevelTool() {
    isShowingLevelTool = false;
    HideLevelToolNoStatus();
}
void LevelSceneHelper::HideLevelToolNoStatus() {
    if (levelToolScriptMath) levelToolScriptMath->object->SetActive(false);
}
void LevelSceneHelper::CloseLevelTool() {
    isShowingLevelTool = false;
    if (levelToolScriptMath) Destroy(levelToolScriptMath->object);
}
bool LevelSceneHelper::IsShowToolPanel() { return levelToolScriptMath && levelToolScriptMath->IsShowToolPanel(); }

// Spawns a new figure on each call, and later tip sounds go to the one made last.
void LevelSceneHelper::ShowBottomTips(float x) {
    levelTips = NewTips("Bottom");
    levelTips->Show(x, 0);
}
void LevelSceneHelper::ShowLeftTips(float y) {
    levelTips = NewTips("Left");
    levelTips->Show(0, y);
}
void LevelSceneHelper::ShowRightTips(float y) {
    levelTips = NewTips("Right");
    levelTips->Show(0, y);
}
void LevelSceneHelper::PlayTipsAudio(AudioSource* audioSource, const std::string& audioPath, Action actionPlayEnd) {
    if (levelTips) levelTips->PlayAudioPath(audioSource, audioPath, std::move(actionPlayEnd));
}
void LevelSceneHelper::PlayTipsAudioClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd) {
    if (levelTips) levelTips->PlayAudioClip(audioSource, std::move(audioClip), std::move(actionPlayEnd));
}

// ---------- One module or scene back or forth

void LevelSceneHelper::ActionPre() {
    auto& way = Way::Current();
    // A course without this step, such as English, has null here, and the tap is ignored. IsHeld
    // also drops taps while a literacy scene is loading, so a second quick tap doesn't start
    // another load.
    if (way.before && !way.IsHeld()) way.before();
}
void LevelSceneHelper::ActionNext() {
    auto& way = Way::Current();
    if (way.next && !way.IsHeld()) way.next();
}

void LevelSceneHelper::StopAudio() {
    // The film is paused by a message, and its sources stay enabled. The test is for "VideoScene"
    // alone, so the maths film goes on to the loop below.
    if (ActiveSceneName() == "VideoScene") return Messenger::Broadcast(MsgConst::PauseVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    // Sources under a root tagged GameManager, and the one named ToolbarAudioDub, stay on.
    // Renaming that object would silence it here.
    for (auto* source : FindAll<AudioSource>(true))
        if (source->object->Root()->tag != "GameManager" && source->object->name != "ToolbarAudioDub") source->SetEnabled(false);
}

// ---------- What lower rooms ask

namespace {

struct Installation {
    Installation() {
        LevelSession::closeToolbar = &LevelSceneHelper::CloseToolbar;
        LevelSession::SetToolbarStatus = [](int status) { LevelSceneHelper::SetToolbarStatus(ToolbarStatus(status)); };
        LevelSession::showMathTool = [](const std::string& sceneName) {
            // Has to come first, because SetLevelToolStatus ignores a missing tool. ShowLevelTool
            // then brings back one that was hidden.
            LevelSceneHelper::AddLevelTool();
            LevelSceneHelper::SetLevelToolStatus(sceneName);
            LevelSceneHelper::ShowLevelTool();
        };
        LevelSession::showTools = [](bool shown) {
            if (!shown) {
                LevelSceneHelper::HideToolbarNoStatus();
                LevelSceneHelper::HideLevelToolNoStatus();
                return;
            }
            // A bar put away with HideToolbar has its flag cleared and stays hidden, while one
            // hidden by the branch above comes back.
            if (LevelSceneHelper::isShowingToolbar) LevelSceneHelper::ShowToolbar();
            if (LevelSceneHelper::isShowingLevelTool) LevelSceneHelper::ShowLevelTool();
        };
    }
} installation;

}  // namespace
