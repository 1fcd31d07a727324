/*
 * The static fields carry which book is open and where it was opened from across changes of scene.
 * LoadScene gathers the paths of the book's resources and code for LoadingCtrl, with callbacks for
 * leaving and for trying again. LevelId has to be set before, since the paths are made from it.
 */
#include "courses/books/english/book_scene_helper.h"

#include "content/module_catalogues.h"
#include "hotfix/hot_patch_ctrl.h"
#include "shell/open_scene.h"

SC_STATIC(BookSceneHelper, LevelId, IsNewMainScene, IsStudy, curSceneName, LoadScene, GoLoading, SwitchTo, GoBack, ActionBack, ActionReset, Complete)
SC_DEFAULTS(BookSceneHelper, LoadScene, true)
SC_ALIAS("EnglishBookSceneHelper", BookSceneHelper)
SC_STATIC(BookHelper, BookId)

void BookSceneHelper::LoadScene(const std::string& sceneName, bool immediately) {
    curSceneName = sceneName;
    auto& books = EnglishBookResService::getInstance();
    auto way = Make<LoadHotPatchCtrl>();
    way->ModuleName = books.ModuleName();
    way->LevelId = LevelId;
    way->AssetPath = books.GetAssetBundleFilePath(LevelId, "levelresources");
    way->AssemblyPath = books.GetDllFilePath(LevelId);
    way->SceneName = sceneName;
    way->ActionBack = &ActionBack;
    way->ActionReset = &ActionReset;
    way->LoadSceneType = LoadingType::TransitionEnglish;
    LoadingCtrl::getInstance().AddScene(way);
    if (immediately) GoLoading();
}
void BookSceneHelper::GoLoading() { LoadingCtrl::getInstance().GoLoading(); }

void BookSceneHelper::SwitchTo(const std::string& sceneName) {
    curSceneName = sceneName;
    OpenScene(sceneName);
}

void BookSceneHelper::GoBack() {
    // Coming from the lesson takes precedence over IsStudy, and is forgotten at once, so that it
    // can't misdirect the next way back.
    bool fromLesson = std::exchange(IsNewMainScene, false);
    LoadBackSceneCtrl::Return(fromLesson ? "EnglishMainSceneNew" : IsStudy ? "StudyProgressScene" : "EnglishBookListScene", LoadingType::TransitionEnglish);
}

void BookSceneHelper::ActionReset() {
    // Loads the latest scene again, including one that SwitchTo opened.
    if (curSceneName.empty()) GoBack();
    else LoadScene(curSceneName);
}
