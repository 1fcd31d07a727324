#include "base/app_const.h"
#include "base/application_util.h"
#include "base/message_keys.h"
#include "courses/level/level_scene_helper.h"
#include "courses/level/level_tool.h"
#include "courses/level/toolbar.h"
#include "courses/level/video_behaviour.h"
#include "engine/gfx/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "ui/messenger.h"

// ---------- The literacy bar

void LevelSceneHelper::AddToolbar() {
    isShowingToolbar = true;
    if (toolbarScript) return;
    auto* bar = Spawn(ApplicationUtil::IsDeviceForPad() ? "Prefabs/Level/ToolbarPad" : "Prefabs/Level/Toolbar");
    bar->name = "Toolbar";
    KeepAcrossScenes(bar);
    toolbarScript = bar->Need<Toolbar>();
    toolbarScript->playType = playType;
    toolbarScript->ActionBack = &ActionBack;
    if (playType == LevelPlayType::Dictionary) return toolbarScript->SetStatus(ToolbarStatus::Recognize);
    toolbarScript->ActionReset = &ActionReset;
    toolbarScript->ActionPre = &ActionPre;
    toolbarScript->ActionNext = &ActionNext;
    toolbarScript->SetStatus(ToolbarStatus::Recognize);
}
void LevelSceneHelper::SetToolbarStatus(ToolbarStatus status) {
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

// "scene_3" is 3; others are 0.
int NumberOf(const std::string& sceneName) {
    constexpr std::string_view kPrefix = "scene_";
    std::string name = ToLower(sceneName);
    int64_t number = 0;
    return name.starts_with(kPrefix) && ParseNumber(std::string_view(name).substr(kPrefix.size()), number) ? int(number) : 0;
}

LevelTips* NewTips(const char* edge) {
    auto* camera = Camera::Main();
    auto* tips = Spawn("MathPrefabs/Level/MathLevel" + std::string(edge) + "Tips", camera ? camera->object : nullptr);
    tips->name = "LevelTips";
    if (auto* canvas = tips->Get<Canvas>()) canvas->camera = camera;
    return tips->Need<LevelTips>();
}

}  // namespace

int LevelSceneHelper::GetTotalScene() { return LevelId == 2 || LevelId == 4 ? 5 : 4; }

void LevelSceneHelper::AddLevelTool() {
    isShowingLevelTool = true;
    if (levelToolScriptMath) return;
    auto* made = Spawn("MathPrefabs/Level/MathLevelTool");
    made->name = "LevelTool";
    auto* tool = made->Need<LevelTool>();
    tool->Show(levelName);
    tool->ActionBack = &ActionBack, tool->ActionReset = &ActionReset;
    tool->ActionPre = &ActionPre, tool->ActionNext = &ActionNext;
    tool->TotalScene = GetTotalScene();
    levelToolScriptMath = tool;
}
void LevelSceneHelper::SetLevelToolStatus(const std::string& sceneName) {
    using enum LevelTool::LevelToolStatus;
    if (!levelToolScriptMath) return;
    if (sceneName == "scene_1") levelToolScriptMath->SetStatus(Know, 1);
    else if (sceneName == "VideoScene" || sceneName == "MathVideoScene") levelToolScriptMath->SetStatus(Lesson, 2);
    else levelToolScriptMath->SetStatus(Game, NumberOf(sceneName));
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

void LevelSceneHelper::ShowBottomTips(float x) { (levelTips = NewTips("Bottom"))->Show(x, 0); }
void LevelSceneHelper::ShowLeftTips(float y) { (levelTips = NewTips("Left"))->Show(0, y); }
void LevelSceneHelper::ShowRightTips(float y) { (levelTips = NewTips("Right"))->Show(0, y); }
void LevelSceneHelper::PlayTipsAudio(AudioSource* audioSource, const std::string& audioPath, Action actionPlayEnd) {
    if (levelTips) levelTips->PlayAudioPath(audioSource, audioPath, std::move(actionPlayEnd));
}
void LevelSceneHelper::PlayTipsAudioClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd) {
    if (levelTips) levelTips->PlayAudioClip(audioSource, std::move(audioClip), std::move(actionPlayEnd));
}

// ---------- One module or scene back or forth

namespace {

constexpr char kMathFilm[] = "MathVideoScene";

struct Lesson {
    const std::string& scene;  // what the names of its scenes begin with
    LessonType type;
    void (*before)();
    void (*after)();
};
using Helper = LevelSceneHelper;
const Lesson kLessons[] = {
    {AppConst::RecognizeSceneName, LessonType::Recognize, [] { Helper::LoadFirstScene(); }, &Helper::LoadStudyScene},
    {AppConst::StudySceneName, LessonType::Study, &Helper::LoadRecognizeScene, &Helper::LoadPractiseScene},
    {AppConst::PractiseSceneName, LessonType::Practise, &Helper::LoadStudyScene, &Helper::LoadWriteScene},
    {AppConst::WriteSceneName, LessonType::Write, &Helper::LoadPractiseScene, &Helper::CompleteLevel},
};
const Lesson* OpenLesson() {
    auto* found = std::find_if(std::begin(kLessons), std::end(kLessons), [](auto& lesson) { return ActiveSceneName().starts_with(lesson.scene); });
    return found == std::end(kLessons) ? nullptr : found;
}

void LoadMathScene(int number) { Helper::LoadScene("scene_" + std::to_string(number)); }
void LoadMathSceneWithFilm() { Helper::LoadVideoAndScene("lesson.mp4", "scene_2"); }

}  // namespace

void LevelSceneHelper::ActionPre() {
    if (currentAppType == AppType::Spell || currentAppType == AppType::English) return;
    if (currentAppType == AppType::Math) {
        StopAudio();
        LoadingCtrl::getInstance().RemoveScene();
        int number = NumberOf(ActiveSceneName());
        if (ActiveSceneName() == kMathFilm) return LoadMathScene(1);
        if (number == 2) return LoadMathSceneWithFilm();
        return number > 1 ? LoadMathScene(number - 1) : void();
    }
    if (LoadingCtrl::getInstance().IsLoading) return;
    auto* lesson = OpenLesson();
    StopAudio();
    LoadingCtrl::getInstance().RemoveScene();
    if (ActiveSceneName() == "VideoScene") LoadStudyScene();  // the film is a part of it
    else if (lesson) lesson->before();
}

void LevelSceneHelper::ActionNext() {
    if (currentAppType == AppType::Spell || currentAppType == AppType::English) return;
    if (currentAppType == AppType::Math) {
        StopAudio();
        haveSkin = true;
        LoadingCtrl::getInstance().RemoveScene();
        int number = NumberOf(ActiveSceneName());
        if (number == 1) return LoadMathSceneWithFilm();
        return LoadMathScene(ActiveSceneName() == kMathFilm ? 2 : number + 1);
    }
    if (LoadingCtrl::getInstance().IsLoading) return;
    auto* lesson = OpenLesson();
    StopAudio();
    if (auto* film = FindComponent<VideoBehaviour>()) return film->ClickSkin();
    if (!lesson) return;
    StatsService::Instance().ModuleSkin(LevelId, lesson->type);
    lesson->after();
}

void LevelSceneHelper::StopAudio() {
    if (ActiveSceneName() == "VideoScene") return Messenger::Broadcast(MsgConst::PauseVideo, MessengerMode::DONT_REQUIRE_LISTENER);
    if (currentAppType == AppType::Spell || currentAppType == AppType::English) return;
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
            LevelSceneHelper::AddLevelTool();
            LevelSceneHelper::SetLevelToolStatus(sceneName);
            LevelSceneHelper::ShowLevelTool();
        };
        LevelSession::showTools = [](bool shown) {
            if (!shown) return LevelSceneHelper::HideToolbarNoStatus(), LevelSceneHelper::HideLevelToolNoStatus();
            if (LevelSceneHelper::isShowingToolbar) LevelSceneHelper::ShowToolbar();
            if (LevelSceneHelper::isShowingLevelTool) LevelSceneHelper::ShowLevelTool();
        };
    }
} installation;

}  // namespace
