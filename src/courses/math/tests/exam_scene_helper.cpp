#include "courses/math/tests/exam_scene_helper.h"

#include "content/level_preparation.h"
#include "content/module_catalogues.h"
#include "hotfix/hot_patch_ctrl.h"
#include "shell/game_manager.h"

SC_STATIC(ExamSceneHelper, ItemId, LevelId, LoadScene, GoLoading, ActionBack, Complete)

namespace {

constexpr char kScene[] = "scene_1", kResources[] = "levelresources";

std::string BundleFile(const std::string& name) { return ExamListResService::getInstance().GetAssetBundlePath(ExamSceneHelper::ItemId) + name; }

}  // namespace

void ExamSceneHelper::LoadScene(const std::string& sceneName, bool immediately) {
    auto way = Make<LoadHotPatchCtrl>();
    way->ModuleName = ExamListResService::getInstance().ModuleName();
    way->LevelId = ItemId;
    way->AssetPath = BundleFile(kResources);
    way->ScenePath = BundleFile(sceneName);
    way->SceneName = sceneName;
    way->ActionBack = &ActionBack;
    way->LoadSceneType = LoadingType::TransitionMath;
    LoadingCtrl::getInstance().AddScene(way);
    if (immediately) GoLoading();
}
void ExamSceneHelper::GoLoading() { LoadingCtrl::getInstance().GoLoading(); }

void ExamSceneHelper::ActionBack() {
    GameManager::Instance()->HideBtnBack();
    auto way = Make<LoadBackSceneCtrl>();
    way->ClearResources = true;
    way->BackSceneName = backScene;
    auto& loading = LoadingCtrl::getInstance();
    loading.RemoveScene();
    loading.AddScene(way);
    loading.GoLoading();
}

// ---------- Until the course has a list of its tests, a sample fetches and plays them.

namespace {

Result<PackNeeds> NeedsOf(int test) {
    auto& tests = ExamListResService::getInstance();
    auto pack = tests.GetPack(test);
    if (!pack) return Failure{"未获取到场景资源信息"};
    auto scene = tests.GetAssetBundlePath(test) + kScene;
    return PackNeeds{{pack}, {{pack, scene, "测试"}}};
}
const PreparationRow kTests{NeedsOf, [] {}, [](int) { return 0; }};

}  // namespace

class MathTestSample : public Component {
public:
    void Play(int test) {
        constexpr int kLevels[] = {5, 7, 14};
        currentAppType = AppType::Math;
        ExamSceneHelper::ItemId = test, ExamSceneHelper::LevelId = kLevels[test - 1], ExamSceneHelper::backScene = ActiveSceneName();
        Start(Fetch());
    }

private:
    Task<> Fetch() {
        (void)co_await ExamListResService::getInstance().RequestResList();
        preparation = Make<LevelPreparation>(kTests);
        preparation->Begin(ExamSceneHelper::ItemId, [] { ExamSceneHelper::LoadScene(kScene, true); }, [] {});
    }
    Shared<LevelPreparation> preparation;
};
SC_CLASS(MathTestSample, Component, Play)
