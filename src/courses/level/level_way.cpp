/*
 * Gives each course a row of functions and flags, through which a level is begun, stepped through
 * and completed. Way::Current() picks the row by currentAppType, and its functions work on shared
 * state of the helper, such as LevelId, isComplete and the active scene's name. Literacy steps
 * through a table of modules, maths counts scene numbers with a film between the first two, and
 * English just adds a film and an end scene on completion. Scenes are opened by OpenPackScene with
 * the paths that FilesOf collects.
 */
#include "courses/level/level_way.h"

#include "base/application_util.h"
#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "courses/english/main/english_level_over_behaviour.h"
#include "courses/level/level_over_behaviour.h"
#include "courses/level/level_tool.h"
#include "courses/level/video_behaviour.h"
#include "courses/level/written_level.h"
#include "courses/math/level/math_level_over_behaviour.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "hotfix/hot_patch_ctrl.h"
#include "shell/game_manager.h"

namespace {

using Helper = LevelSceneHelper;

// Works for each catalogue with these method names, with no common base needed. The order is that
// of SceneFiles: scene, assets, code.
template <class Levels> SceneFiles FilesOf(const Levels& levels, const std::string& scene) {
    int level = Helper::LevelId;
    return {levels.GetAssetBundleFilePath(level, scene), levels.GetAssetBundleFilePath(level, "levelresources"), levels.GetDllFilePath(level)};
}
template <class Levels> std::string FilmsOf() { return Levels::getInstance().GetVideoPath(Helper::LevelId); }

// ---------- Literacy: four modules, each with scenes of its own, and tests

struct Lesson {
    const std::string& scene;  // what the names of its scenes begin with
    LessonType type;
    void (*before)();
    void (*next)();
};
// In the order of play, with steps that lead to the neighbours: from Study, before goes to
// Recognize and next to Practise. At the ends, Recognize goes back to the first scene, and Write
// completes the level.
const Lesson kLessons[] = {
    {AppConst::RecognizeSceneName, LessonType::Recognize, [] { Helper::LoadFirstScene(); }, &Helper::LoadStudyScene},
    {AppConst::StudySceneName, LessonType::Study, &Helper::LoadRecognizeScene, &Helper::LoadPractiseScene},
    {AppConst::PractiseSceneName, LessonType::Practise, &Helper::LoadStudyScene, &Helper::LoadWriteScene},
    {AppConst::WriteSceneName, LessonType::Write, &Helper::LoadPractiseScene, &Helper::CompleteLevel},
};
// Matches by prefix, since a scene's name may go on with a number, as in "practisescene_3". The
// first match wins, so no name in the table may begin with an earlier one. Other scenes, such as a
// film, give nullptr.
const Lesson* OpenLesson() {
    auto* found = std::find_if(std::begin(kLessons), std::end(kLessons), [](auto& lesson) { return ActiveSceneName().starts_with(lesson.scene); });
    return found == std::end(kLessons) ? nullptr : found;
}

// More than a lookup: for Stroke it also sets ReturnFromStroke, so call it only when the level is
// really being left.
std::string LiteracyCameFrom() {
    switch (Helper::playType) {
        case LevelPlayType::Stroke: Helper::ReturnFromStroke = true; return "ChineseRadical";
        case LevelPlayType::ChosseScene: return "LevelBeginScene";
        case LevelPlayType::Dictionary: return ApplicationUtil::IsDeviceForPad() ? "ChineseDictionaryScenePad" : "ChineseDictionaryScene";
        default: return {};
    }
}

// Calls the panel by name, since its class belongs to the tests.
void ShowTestResult() {
    auto* panel = Spawn("Prefabs/Exam/ExamResult");
    // SetResult is found by name at run time, so the compiler won't notice if its name, or the
    // type or order of its two maps, changes on one side only.
    Value wrong[] = {Conversion<std::map<int, int>>::Put(Helper::dicWrong), Conversion<std::map<int, int>>::Put(Helper::dicWrongSecond)};
    for (auto* part : panel->Components()) part->Type().Call(part, "SetResult", wrong);
}

void CompleteTest() {
    // Lets only the first call through until isComplete is cleared, so a second one neither spawns
    // another panel nor reports the exam again.
    if (std::exchange(Helper::isComplete, true)) return;
    Helper::ForbidPauseScene = true;
    if (Helper::playType != LevelPlayType::Normal) return Helper::ActionBack();
    ShowTestResult();
    StatsService::Instance().ModuleProgress(Helper::LevelId, LessonType::Exam);
}

void ShowLiteracyOver() {
    LevelOverBehaviour::Record();  // there was no last stroke if the child skipped the writing
    StatsService::Instance().LevelProgress(Helper::LevelId);
    ApplicationUtil::numCueTone = Helper::LevelId + 1;
    GameManager::Instance()->WaitAction(0.5f, [] { Spawn("Prefabs/Level/LevelOver")->name = "LevelOver"; });
}

// ---------- Maths: a scene, a film, and more scenes

constexpr char kMathFilm[] = "MathVideoScene";

void LoadMathScene(int number) { Helper::LoadScene("scene_" + std::to_string(number)); }
void LoadMathSceneWithFilm() { Helper::LoadVideoAndScene("lesson.mp4", "scene_2"); }

// What an earlier run left behind has to go before scene_1 is loaded. If isComplete stayed true,
// complete would return at once at the end of this run.
void BeginMath() {
    Helper::Gold = 0;
    Helper::haveSkin = Helper::isComplete = false;
    Helper::dicGold.clear();
    Helper::dicWrong.clear();
    Helper::dicWrongSecond.clear();
    LevelPlay::Begin();
    LoadMathScene(1);
    MathLevelBGDownload::getInstance().AddItem(Helper::LevelId + 1);
}

// Goes from scene_3 to scene_2, then to the film, then to scene_1. From scene_1, or from another
// name without a number, nothing is loaded.
void MathBefore() {
    LoadingCtrl::getInstance().RemoveScene();
    int number = SceneNumber(ActiveSceneName());
    if (ActiveSceneName() == kMathFilm) LoadMathScene(1);
    else if (number == 2) LoadMathSceneWithFilm();
    else if (number > 1) LoadMathScene(number - 1);
}
// The same path forwards: scene_1 leads to the film with scene_2 after it, a film that is open
// leads to scene_2, and scene_2 to 2 + 1, scene_3.
void MathNext() {
    Helper::haveSkin = true;
    LoadingCtrl::getInstance().RemoveScene();
    int number = SceneNumber(ActiveSceneName());
    if (number == 1) LoadMathSceneWithFilm();
    else LoadMathScene(ActiveSceneName() == kMathFilm ? 2 : number + 1);
}

// ---------- English: steps with a film before each

void ShowEnglishEnd() {
    // Comes before the check, so the level is recorded even if the child has already left.
    EnglishLevelOverBehaviour::Record();
    if (LoadingCtrl::getInstance().IsLeaving()) return;  // the child has gone home meanwhile
    Helper::LoadVideo("scene_4.mp4", false);
    auto way = Make<LoadPackageSceneCtrl>();
    way->sceneName = "EnglishLevelOverScene";
    way->ActionBack = &Helper::ActionBack;
    way->ActionReset = &Helper::ActionReset;
    way->NoAddBackButton = false;
    way->NoAlertMsg = true;
    LoadingCtrl::getInstance().AddScene(way);
    Helper::GoLoading();
}

}  // namespace

int SceneNumber(const std::string& sceneName) {
    constexpr std::string_view kPrefix = "scene_";
    // In lower case, "Scene_3" is 3 as well. "MathVideoScene" lacks the prefix and gives 0.
    std::string name = ToLower(sceneName);
    int64_t number = 0;
    return name.starts_with(kPrefix) && ParseNumber(std::string_view(name).substr(kPrefix.size()), number) ? int(number) : 0;
}

// Designated initialisers have to follow the order of the fields in Way. A function that is left
// out stays null.
const LevelSceneHelper::Way LevelSceneHelper::Way::kLiteracy{
    .transition = LoadingType::TransitionLevel,
    .oneAtATime = true,
    .namesTests = true,
    .films = &FilmsOf<LevelResService>,
    .open = [](auto& scene, LoadingType type) {
        OpenPackScene<LevelHotPatchCtrl>(scene, FilesOf(LevelResService::getInstance(), scene), AppConst::LevelModuleName, type, false);
    },
    .begin = [] {
        ResetValue();
        LoadRecognizeScene();
    },
    .again = [] { LoadFirstScene(); },
    .before = [] {
        auto* lesson = OpenLesson();
        StopAudio();
        LoadingCtrl::getInstance().RemoveScene();
        if (ActiveSceneName() == "VideoScene") LoadStudyScene();  // the film belongs to the study module
        else if (lesson) lesson->before();
    },
    .next = [] {
        auto* lesson = OpenLesson();
        StopAudio();
        // An open film takes the tap itself, and no module is reported or changed here.
        if (auto* film = FindComponent<VideoBehaviour>()) return film->ClickSkin();
        if (!lesson) return;
        StatsService::Instance().ModuleSkin(LevelId, lesson->type);
        lesson->next();
    },
    .cameFrom = &LiteracyCameFrom,
    .complete = &CompleteTest,
    .showOver = &ShowLiteracyOver,
};

const LevelSceneHelper::Way LevelSceneHelper::Way::kMath{
    .transition = LoadingType::TransitionMath,
    .countsScenes = true,
    .films = &FilmsOf<MathLevelResService>,
    .open = [](auto& scene, LoadingType) {
        auto& levels = MathLevelResService::getInstance();
        OpenPackScene<LevelHotPatchCtrl>(scene, FilesOf(levels, scene), levels.ModuleName(), LoadingType::TransitionMath, false);
    },
    .begin = &BeginMath,
    .again = [] { LoadFirstScene(); },
    .before = [] {
        StopAudio();
        MathBefore();
    },
    .next = [] {
        StopAudio();
        MathNext();
    },
    .cameFrom = [] { return std::string("MathMainScene"); },
    .complete = [] {
        auto& loading = LoadingCtrl::getInstance();
        // The child may have started the level again meanwhile, or gone back a scene.
        bool playsOn = loading.IsLeaving() && !loading.GetCurrent()->Type().Is(TypeOf<LoadBackSceneCtrl>());
        // The order matters: when the child plays on, the exchange isn't reached, so isComplete
        // stays as it was and the new run can still complete. A child on the way back has the
        // result recorded, but showOver then returns at its own IsLeaving check.
        if (playsOn || std::exchange(isComplete, true)) return;
        MathLevelOverBehaviour::Record();
        CloseLevelTool();
        Current().showOver();
    },
    .showOver = [] {
        StopAudio();
        if (LoadingCtrl::getInstance().IsLeaving()) return;  // the stage would cover the map
        GameManager::Instance()->WaitAction(1, [] { Spawn("MathPrefabs/Level/MathLevelOver"); });
    },
};

// The arrows have no functions here, so ActionPre and ActionNext do nothing in English.
const LevelSceneHelper::Way LevelSceneHelper::Way::kEnglish{
    .transition = LoadingType::TransitionEnglish,
    .hasBackButton = true,
    .skipsMissingFilms = true,
    .films = &FilmsOf<EnglishLevelResService>,
    .open = [](auto& scene, LoadingType) {
        auto& levels = EnglishLevelResService::getInstance();
        OpenPackScene<LoadHotPatchCtrl>(scene, FilesOf(levels, scene), levels.ModuleName(), LoadingType::TransitionEnglish, false, true);
    },
    .again = &LoadCardScene,
    .cameFrom = [] { return std::string("EnglishMainSceneNew"); },
    .complete = &ShowEnglishEnd,
};

// Pinyin has a flow of its own, and only its films come this way.
const LevelSceneHelper::Way LevelSceneHelper::Way::kPinyin{.transition = LoadingType::TransitionSpell, .films = &FilmsOf<LevelResService>};

// An app type without a row of its own is treated as literacy. The type is read on each call, so a
// change takes effect with the next one.
const LevelSceneHelper::Way& LevelSceneHelper::Way::Current() {
    switch (currentAppType) {
        case AppType::Math: return kMath;
        case AppType::English: return kEnglish;
        case AppType::Spell: return kPinyin;
        default: return kLiteracy;
    }
}
