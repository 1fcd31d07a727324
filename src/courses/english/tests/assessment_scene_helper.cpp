#include "courses/english/tests/assessment_scene_helper.h"

#include "content/module_catalogues.h"
#include "hotfix/hot_patch_ctrl.h"
#include "shell/game_manager.h"

SC_STATIC(AssessmentSceneHelper, LevelId, IsStudy, IsStudyForList, IsNewMainScene, LoadScene, GoLoading, ActionBack, ActionReset, Complete)

void AssessmentSceneHelper::LoadScene(const std::string& sceneName, bool immediately) {
    auto& packs = EnglishAssessmentResService::getInstance();
    auto way = Make<LoadHotPatchCtrl>();
    way->ModuleName = packs.ModuleName();
    way->LevelId = LevelId;
    way->AssetPath = packs.GetAssetBundleFilePath(LevelId, "levelresources");
    way->SceneName = sceneName;
    way->ActionBack = &ActionBack;
    way->ActionReset = &ActionReset;
    LoadingCtrl::getInstance().AddScene(way);
    if (immediately) GoLoading();
}
void AssessmentSceneHelper::GoLoading() { LoadingCtrl::getInstance().GoLoading(); }
void AssessmentSceneHelper::ActionReset() { LoadScene("EnglishAssessmentScene", true); }

void AssessmentSceneHelper::ActionBack() {
    GameManager::Instance()->HideBtnBack();
    auto way = Make<LoadBackSceneCtrl>();
    way->ClearResources = true;
    way->BackSceneName = std::exchange(IsNewMainScene, false) ? "EnglishMainSceneNew" : IsStudy ? "StudyProgressScene" : "EnglishAssessmentListScene";
    LoadingCtrl::getInstance().RemoveScene();
    LoadingCtrl::getInstance().AddScene(way);
    GoLoading();
}
