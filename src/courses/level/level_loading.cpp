/*
 * Opens the scenes of the course being played and takes the child back out of them. A literacy
 * module goes through LoadModule, which finds its row in kModules, settles which folder the pack
 * lies in and hands scene, assets and code to OpenPackScene. Tests take a similar path in
 * LoadExamScene, while films and other scenes ask the open course's Way what to do. All of this
 * reads the static fields of LevelSceneHelper: LevelId must be set before a scene is opened, and
 * playType decides whether a missing module leads to the next one or to a message.
 */
#include "base/app_const.h"
#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "courses/level/level_way.h"
#include "courses/level/practise_service.h"
#include "courses/level/written_level.h"
#include "engine/run/folders.h"
#include "engine/scene/scenes.h"
#include "hotfix/app_domain_bll.h"
#include "hotfix/hot_patch_ctrl.h"
#include "progress/exam_lists.h"
#include "progress/stores/study_progress_service.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"

namespace {

using Helper = LevelSceneHelper;

bool IsLoading() { return LoadingCtrl::getInstance().IsLoading; }
bool IsBuiltIn(int levelId) { return levelId <= AppConst::InBundleLevel; }
std::string Number(int number) { return std::to_string(number); }

// ---------- The four modules of a literacy level

// The first levels share no packs and have scenes with names of their own.
std::string RecognizeScene(int level, int /*library*/) {
    // Of the built-in levels 2 to 11 all but level 5 get "_1": level 4 gives the name with "_1",
    // levels 5 and 12 the bare name.
    bool isNumbered = level >= 2 && IsBuiltIn(level) && level != 5;
    return isNumbered && level <= 11 ? AppConst::RecognizeSceneName + "_1" : AppConst::RecognizeSceneName;
}
// Levels 2 to 11 use their own number, so level 7 gives "_7", while levels 1 and 12 both give
// "_1".
std::string StudyScene(int level, int /*library*/) { return AppConst::StudySceneName + "_" + Number(level >= 2 && level <= 11 ? level : 1); }
// The only one of the four that looks at the library, whose scene name then wins over the level's
// number.
std::string PractiseScene(int level, int library) {
    if (library > 0) return PractiseService::getInstance().GetSceneName(library);
    return AppConst::PractiseSceneName + "_" + Number(IsBuiltIn(level) ? std::max(level, 1) : 1);
}
std::string WriteScene(int level, int /*library*/) {
    if (level >= 2 && IsBuiltIn(level)) return AppConst::WriteSceneName + "_" + Number(level);
    // Level 1 also comes here, as do levels that aren't built in: the pack's config.txt names the
    // scene, and without a word in it "_1" is used.
    auto own = ReadSceneWord(LevelResService::getInstance().GetAssetBundlePath(level, LevelResType::Write) + "config.txt");
    return own.empty() ? AppConst::WriteSceneName + "_1" : own;
}

struct Module {
    LessonType lesson;
    LevelResType pack;
    std::string (*scene)(int level, int library);
    const char* assets;
    bool hasCode;          // and may come from a library pack
    void (*otherwise)();   // what to open when the module is missing
    const char* missing;   // message when only this module was wanted
};
// LoadModule finds a row by the value of LessonType minus one, so the rows must keep that enum's
// order. Following `otherwise` from Recognize gives Practise, Write and then ActionBack, so Study
// is passed over when Recognize is missing. No row points back to an earlier one, which keeps
// LoadModule from going round in circles.
constexpr Module kModules[] = {
    {LessonType::Recognize, LevelResType::Recognize, RecognizeScene, "recognizeresources", true, &Helper::LoadPractiseScene, "未找到认一认资源"},
    {LessonType::Study, LevelResType::Study, StudyScene, "studyresources", true, &Helper::LoadPractiseScene, "未找到学一学资源"},
    {LessonType::Practise, LevelResType::Practise, PractiseScene, "practiseresources", true, &Helper::LoadWriteScene, "未找到练一练资源"},
    {LessonType::Write, LevelResType::Write, WriteScene, "writeresources", false, &Helper::ActionBack, "未找到写一写资源"},
};

void LoadModule(LessonType lesson) {
    if (IsLoading()) return;
    auto& module = kModules[int(lesson) - 1];
    int level = Helper::LevelId;
    if (module.hasCode) AppDomainBll::getInstance().IsReady = false;
    else AppCrashCache::moudle = AppCrashCache::Moudle::Write;

    auto& levels = LevelResService::getInstance();
    auto pack = levels.GetResInfo(level, module.pack);
    // 0 stands for the level's own pack. A GenericId of 7 on a level that isn't built in gives
    // library 7, and scene, folder and code all follow it; a GenericId of -1, no pack, a built-in
    // level or the Write module gives 0.
    int library = module.hasCode && pack && !IsBuiltIn(level) ? std::max(pack->GenericId, 0) : 0;
    auto& shared = GenericResService::getInstance();
    auto scene = module.scene(level, library);
    auto folder = library ? shared.GetAssetBundlePath(library) : levels.GetAssetBundlePath(level, module.pack);
    std::string code = library ? shared.GetDllFilePath(library) : levels.GetDllFilePath(level, module.pack);

    // Checked before lessonType is set, so that field keeps naming the module opened last. In
    // normal play the next module is tried at once; in the other play types the child stays and
    // sees a message.
    if (scene.empty() || !FileExists(folder + scene)) {
        if (Helper::playType == LevelPlayType::Normal) module.otherwise();
        else GameManager::Instance()->ShowMsg(module.missing);
        return;
    }
    Helper::lessonType = lesson;
    // Write passes an empty code path, although one was worked out above.
    OpenPackScene<LevelHotPatchCtrl>(scene, {folder + scene, folder + module.assets, module.hasCode ? code : ""}, AppConst::LevelModuleName,
                                     LoadingType::TransitionLevel, true);
}

// ---------- Tests

constexpr int kBuiltInTests[] = {6, 12, 18};  // their packs came with the program, as Item1 to Item3

// An empty result means that the level is no built-in test, and callers rely on that. Level 12
// stands at index 1 and so gives Item2.
std::string BuiltInTest(int level) {
    auto* found = std::find(std::begin(kBuiltInTests), std::end(kBuiltInTests), level);
    return found == std::end(kBuiltInTests) ? "" : Folders::Packaged() + "/Res/Game/Item" + Number(int(found - kBuiltInTests) + 1) + "/Game/";
}

void TellNoTest() {
    GameManager::Instance()->ShowMsg("未获取到测试列表信息，点击后重试", &Helper::ActionBack);
}

// Downloads the next level while the child plays.
void FetchNextLevel() { LevelBGDownload::getInstance().AddItem(StudyProgressService::getInstance().StudyingLevel(Helper::LevelId)); }

}  // namespace

// Steps added here share the same back and reset actions, so leaving or restarting from them goes
// through the open course's Way.
void AddToWay(Shared<BaseLoadCtrl> way, LoadingType type) {
    way->LoadSceneType = type;
    way->ActionBack = &Helper::ActionBack;
    way->ActionReset = &Helper::ActionReset;
    LoadingCtrl::getInstance().AddScene(std::move(way));
}

// ---------- Starting a level

void LevelSceneHelper::ResetValue() {
    // LevelId and ExamId aren't touched, so a level chosen beforehand survives the reset. playType
    // falls back to Normal, so another play type has to be set afterwards.
    playType = LevelPlayType::Normal;
    lessonType = LessonType::None;
    isShowingToolbar = ReturnFromStroke = haveSkin = isComplete = ForbidPauseScene = false;
    Gold = KpCount = 0;
    ChineseIndex = 1;
    dicWrong.clear();
    dicWrongSecond.clear();
    dicGold.clear();
    LevelPlay::Begin();
}

// Only the title opens here; the modules begin when LoadFirstScene is called, as LevelTitle does
// at its end.
void LevelSceneHelper::LoadLevel() {
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Game);
    OpenScene("LevelTitleScene");
    FetchNextLevel();
}

void LevelSceneHelper::LoadFirstScene(const std::string& name) {
    auto& way = Way::Current();
    // A course without `begin` ignores the call; an empty name leaves levelName as it was.
    if (!way.begin) return;
    if (!name.empty()) levelName = name;
    way.begin();
}

void LevelSceneHelper::LoadRecognizeScene() { LoadModule(LessonType::Recognize); }
void LevelSceneHelper::LoadStudyScene() { LoadModule(LessonType::Study); }
void LevelSceneHelper::LoadPractiseScene() { LoadModule(LessonType::Practise); }
void LevelSceneHelper::LoadWriteScene() { LoadModule(LessonType::Write); }

namespace {

// ResetValue is private, so the member functions hand it in as a pointer; this free function
// couldn't name it.
void LoadForDictionary(int levelId, void (*reset)(), LessonType lesson) {
    // LoadModule checks this too, but too late: by then a tap during loading would have wiped the
    // score and changed LevelId.
    if (IsLoading()) return;
    reset();
    Helper::playType = LevelPlayType::Dictionary;
    Helper::LevelId = levelId;
    LoadModule(lesson);
}

}  // namespace

void LevelSceneHelper::LoadRecognizeForDictionary(int levelId) { LoadForDictionary(levelId, &ResetValue, LessonType::Recognize); }
void LevelSceneHelper::LoadStudyForDictionary(int levelId) { LoadForDictionary(levelId, &ResetValue, LessonType::Study); }
void LevelSceneHelper::LoadPractiseForDictionary(int levelId) { LoadForDictionary(levelId, &ResetValue, LessonType::Practise); }
void LevelSceneHelper::LoadWriteForDictionary(int levelId) { LoadForDictionary(levelId, &ResetValue, LessonType::Write); }

// The leading :: is needed, since the bare name would mean this method and call itself without
// end.
bool LevelSceneHelper::IsBuiltIn(int levelId) { return ::IsBuiltIn(levelId) || !BuiltInTest(levelId).empty(); }

// The first example of a radical has a scene of its own; the pack names those of the others.
void LevelSceneHelper::LoadWriteForStroke(int index) {
    if (IsLoading()) return;
    // Indexes from 4 on start again at example 0, so 1 and 5 both mean example 1.
    int example = index < 4 ? index : index - 4;
    auto folder = PathHelper::GetSaveDirectory(CourseOf(AppType::Chinese)) + AppConst::ChineseExamplePackageName + "/Item" + Number(LevelId) +
                  "/resource_android/";
    auto names = ReadSceneWords(folder + "config.txt");
    std::string scene = "writescene0_" + Number(LevelId);
    // Example n takes word n - 1 of config.txt: index 6 is example 2 and reads names[1]. A number
    // past the end of the list gives an empty name and ends in the message below.
    if (example > 0) scene = example <= int(names.size()) ? AppConst::WriteSceneName + "_" + names[example - 1] : "";
    if (scene.empty() || !FileExists(folder + scene)) return GameManager::Instance()->ShowMsg("未找到写一写资源");
    // Set only after the scene was found, so a failed try leaves the play type alone.
    playType = LevelPlayType::Stroke;
    OpenPackScene<LevelHotPatchCtrl>(scene, {folder + scene, folder + "writeresources", ""}, AppConst::ChineseExamplePackageName,
                                     LoadingType::TransitionWrite, true);
    AddToolbar();
}

void LevelSceneHelper::LoadExam() {
    if (IsLoading()) return;
    ResetValue();
    // The field hides the enum of the same name inside the class, hence the ::.
    LevelType = ::LevelType::Exam;
    // Forgets the previous test. LoadExamScene fills the id in from the list, and
    // GetGameCommonPath looks it up if it is still 0.
    ExamId = 0;
    LoadExamScene("scene_1");
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Game);
    FetchNextLevel();
}

void LevelSceneHelper::LoadExamScene(const std::string& sceneName) {
    if (IsLoading()) return;
    auto test = ExamListService::getInstance().GetInfoBySceneId(LevelId);
    auto builtIn = BuiltInTest(LevelId);
    // A built-in test opens even if the list doesn't know it. After this line `test` is set
    // wherever `builtIn` is empty, which the branches below depend on.
    if (!test && builtIn.empty()) return TellNoTest();
    if (test) ExamId = test->LevelId;

    SceneFiles files;
    auto take = [&](const std::string& bundles, const std::string& code) { files = {bundles + sceneName, bundles + "levelresources", code}; };
    auto& tests = ExamResService::getInstance();
    auto& shared = GenericResService::getInstance();
    // The program's own folder comes first, even if the list has an entry too; then the test's own
    // pack if GenericId is below 1, else the shared pack.
    if (!builtIn.empty()) take(builtIn + "resource_android/", builtIn + "dll/VomProject.dll");
    else if (test->GenericId < 1) take(tests.GetAssetBundlePath(ExamId), tests.GetDllFilePath(ExamId));
    else take(shared.GetAssetBundlePath(test->GenericId), shared.GetDllFilePath(test->GenericId));
    OpenPackScene<LevelHotPatchCtrl>(sceneName, files, AppConst::LevelModuleName, LoadingType::TransitionLevel, false);
}

void LevelSceneHelper::LoadScene(const std::string& sceneName, bool) {
    // The second parameter is ignored. In a course that names tests, the scene is looked up in the
    // pack of the test that belongs to LevelId.
    if (Way::Current().namesTests) LoadExamScene(sceneName);
    else LoadScene(sceneName, LoadingType::TransitionLevel);
}
void LevelSceneHelper::LoadScene(const std::string& sceneName, LoadingType loadingType, bool) {
    auto& way = Way::Current();
    if (way.open && !way.IsHeld()) way.open(sceneName, loadingType);
}

// ---------- Videos

void LevelSceneHelper::LoadVideo(const std::string& videoName, bool immediately) { EnterVideo({videoName}, immediately); }
void LevelSceneHelper::LoadVideo(const std::vector<std::string>& videoNameList, bool immediately) { EnterVideo(videoNameList, immediately); }

void LevelSceneHelper::EnterVideo(const std::vector<std::string>& videoNameList, bool immediately) {
    auto& course = Way::Current();
    if (course.IsHeld()) return;
    auto folder = course.films();
    auto way = Make<LoadVideoSceneCtrl>();
    for (auto& name : videoNameList) {
        // Both lists grow together, so the same index means the same film in each. A film that
        // isn't there is dropped only if the course says so.
        if (!IsPlainFileName(name) || (course.skipsMissingFilms && !FileExists(folder + name))) continue;
        way->VideoNameList.push_back(name);
        way->VideoList.push_back(folder + name);
    }
    // With `immediately` the step is added even when no film is left, and loading still starts.
    if (course.skipsMissingFilms && way->VideoList.empty() && !immediately) return;  // the scene behind them opens at once
    way->LevelId = LevelId;
    way->inBundle = folder.starts_with(Folders::Packaged());
    way->NoAddBackButton = !course.hasBackButton;
    AddToWay(way, course.transition);
    if (immediately) GoLoading();
}

void LevelSceneHelper::LoadVideoAndScene(const std::string& videoName, const std::string& sceneName) {
    // The film is added without starting it, and has to come before the scene it introduces.
    LoadVideo(videoName, false);
    LoadScene(sceneName, false);
}

// ---------- The steps of an English lesson: a film before each

namespace {

// The scene is the program's own; a lesson's pack may add assets.
void OpenLessonStep(const std::string& sceneName, const std::string& assets, LoadingType type) {
    OpenPackScene<LoadHotPatchCtrl>(sceneName, {"", FileExists(assets) ? assets : "", ""}, EnglishAppConst::LevelModuleName, type, true, true);
}

}  // namespace

void LevelSceneHelper::LoadCardScene() {
    Gold = 0;
    // The vector is spelled out because two bare literals in braces could also be taken for one
    // std::string built from a pair of pointers.
    LoadVideo(std::vector<std::string>{"scene_1.mp4", "lesson.mp4"}, false);
    EnglishLevelBGDownload::getInstance().AddItem(LevelId + 1);
    // Without this scene the films added above stay, and the next step adds its own. If FollowTalk
    // is absent too, scene_2.mp4 and scene_3.mp4 follow before scene_1.
    if (!SceneExists("ClickCard")) return LoadReadScene();
    auto& levels = EnglishLevelResService::getInstance();
    OpenLessonStep("ClickCard", levels.GetAssetBundlePath(LevelId, EnglishLevelResType::Card) + "levelresources", LoadingType::TransitionCard);
}
void LevelSceneHelper::LoadReadScene() {
    LoadVideo("scene_2.mp4", false);
    if (!SceneExists("FollowTalk")) return LoadGameScene();
    OpenLessonStep("FollowTalk", EnglishLevelResService::getInstance().GetAssetBundleFilePath(LevelId, "levelresources"), LoadingType::TransitionEnglish);
}
void LevelSceneHelper::LoadGameScene() {
    LevelPlay::Begin();
    LoadVideoAndScene("scene_3.mp4", "scene_1");
}

// ---------- Leaving

void LevelSceneHelper::ActionBack() {
    auto& way = Way::Current();
    if (!way.cameFrom || way.IsHeld()) return;
    CloseToolbar();
    CloseLevelTool();
    GameManager::Instance()->HideBtnBack();
    auto scene = way.cameFrom();
    // An empty name means that there is no scene to return to.
    if (scene.empty()) PackageSceneHelper::LoadMainScene();
    else LoadBackSceneCtrl::Return(scene, way.transition);
}

void LevelSceneHelper::ActionReset() {
    auto& way = Way::Current();
    if (!way.again || way.IsHeld()) return;
    LoadingCtrl::getInstance().RemoveScene();
    way.again();
}

// ---------- Folders that code modules ask for

std::string LevelSceneHelper::GetStudyPath() { return LevelResService::getInstance().GetStudyPath(LevelId); }
std::string LevelSceneHelper::GetRecognizePath() { return LevelResService::getInstance().GetRecognizePath(LevelId); }
std::string LevelSceneHelper::GetPractisePath() { return LevelResService::getInstance().GetPractisePath(LevelId); }
std::string LevelSceneHelper::GetGameCommonPath() {
    if (auto builtIn = BuiltInTest(LevelId); !builtIn.empty()) return builtIn + "Common/";
    // Looked up once and then kept in ExamId; a level that the list doesn't know leaves it at 0.
    if (ExamId == 0)
        if (auto test = ExamListService::getInstance().GetInfoBySceneId(LevelId)) ExamId = test->LevelId;
    return ExamResService::getInstance().GetItemPath(ExamId) + "Common/";
}
