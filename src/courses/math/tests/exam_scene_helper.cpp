/*
 * Hands the bundle files of a test to the loading controller and leads back to the list of tests.
 * ItemId must be set before LoadScene, since both file paths are built from it during that call.
 */
#include "courses/math/tests/exam_scene_helper.h"

#include "content/module_catalogues.h"
#include "hotfix/hot_patch_ctrl.h"

SC_STATIC(ExamSceneHelper, ItemId, LevelId, LoadScene, GoLoading, ActionBack, Complete)

namespace {

std::string BundleFile(const std::string& name) { return ExamListResService::getInstance().GetAssetBundleFilePath(ExamSceneHelper::ItemId, name); }

}  // namespace

void ExamSceneHelper::LoadScene(const std::string& sceneName, bool immediately) {
    auto way = Make<LoadHotPatchCtrl>();
    way->ModuleName = ExamListResService::getInstance().ModuleName();
    way->LevelId = ItemId;
    way->AssetPath = BundleFile("levelresources");
    way->ScenePath = BundleFile(sceneName);
    way->SceneName = sceneName;
    way->ActionBack = &ActionBack;
    way->LoadSceneType = LoadingType::TransitionMath;
    LoadingCtrl::getInstance().AddScene(way);
    // Otherwise the scene is only added to the controller, and loading waits for a separate call
    // of GoLoading.
    if (immediately) GoLoading();
}
void ExamSceneHelper::GoLoading() { LoadingCtrl::getInstance().GoLoading(); }

void ExamSceneHelper::ActionBack() { LoadBackSceneCtrl::Return("MathExamListScene"); }
