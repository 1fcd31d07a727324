/*
 * Loads a scene from a lesson's pack and chooses the scene to return to. LoadScene hands
 * LoadingCtrl the path of the pack and the callbacks for going back and starting again. Unless it
 * is told to load immediately, GoLoading has to follow.
 */
#include "courses/english/tests/assessment_scene_helper.h"

#include "content/module_catalogues.h"
#include "hotfix/hot_patch_ctrl.h"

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
    // Reading the flag also clears it, so the main screen comes before IsStudy, but just once.
    bool fromLesson = std::exchange(IsNewMainScene, false);
    LoadBackSceneCtrl::Return(fromLesson ? "EnglishMainSceneNew" : IsStudy ? "StudyProgressScene" : "EnglishAssessmentListScene");
}
