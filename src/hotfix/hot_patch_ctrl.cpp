#include "hotfix/hot_patch_ctrl.h"

#include "base/app_const.h"
#include "shell/game_manager.h"
#include "ui/messenger.h"

SC_CLASS(LoadHotPatchCtrl, BaseLoadCtrl, clearMainResources, ModuleName, LevelId, AssemblyPath, AssetPath, ScenePath,
         ScenePathList, SceneName, SkeletonCacheFilePath, NoAddBackButton)
SC_CLASS(LevelHotPatchCtrl, LoadHotPatchCtrl)

Task<> LoadHotPatchCtrl::Reach() {
    if (clearMainResources)
        co_await LevelResources::ClearFiguresInBackground("LoadHotPatchCtrl_ClearMainResources_RunAsync异常");
    queue = NewQueue();
    queue->Start();
    auto loaded = co_await queue->Finished();
    if (!loaded) co_return TellFailure(loaded.Error().message);
    co_await Open(SceneName, ScenesOf::Bundles);
    LoadSceneComplete();
}

void LoadHotPatchCtrl::Cancel() {
    BaseLoadCtrl::Cancel();
    if (queue) queue->Stop();
}

Shared<LoadQueue> LoadHotPatchCtrl::NewQueue() const {
    auto steps = Make<LoadQueue>();
    if (!AssemblyPath.empty()) steps->AddItem(Make<LoadAssemblyItem>(false, AssemblyPath));
    if (!AssetPath.empty()) steps->AddItem(Make<LoadAssetBundleItem>(false, AssetPath));
    if (!ScenePath.empty()) steps->AddItem(Make<LoadSceneBundleItem>(false, ScenePath));
    for (auto& path : ScenePathList) steps->AddItem(Make<LoadSceneBundleItem>(false, path));
    steps->AddItem(Make<LoadSkeletonCacheItem>(ModuleName, LevelId, true, SkeletonCacheFilePath));
    return steps;
}

void LoadHotPatchCtrl::TellFailure(const std::string& message) {
    if (message.empty()) return;  // the load was cancelled
    auto leave = [] { LoadingCtrl::getInstance().GoBack(); };
    if (message == AppConst::NoNetworkAlertMsg) GameManager::Instance()->ShowNetworkAlert(message, {}, leave);
    else GameManager::Instance()->ShowMsg(message, leave);
}

void LoadHotPatchCtrl::LoadSceneComplete() {
    LevelSession::ForbidPauseScene = false;
    if (!NoAddBackButton) ShowBtnBack();
    Messenger::Broadcast(MsgConst::LoadSceneComplete);
    Arrived();
}

// ---------- Levels

namespace {

// Returns the module of a literacy level to which a scene belongs.
int ToolbarStatus(const std::string& sceneName) {
    const std::string* modules[] = {&AppConst::RecognizeSceneName, &AppConst::StudySceneName,
                                    &AppConst::PractiseSceneName, &AppConst::WriteSceneName};
    auto found = std::find_if(std::begin(modules), std::end(modules),
                              [&](auto* module) { return sceneName.find(*module) != sceneName.npos; });
    return int(found - std::begin(modules));
}

}  // namespace

void LevelHotPatchCtrl::LoadSceneComplete() {
    LevelSession::ForbidPauseScene = false;
    switch (currentAppType) {
        case AppType::Spell:
        case AppType::English: return;
        case AppType::Math:  // this load ends only with the way back
            if (LevelSession::showMathTool) LevelSession::showMathTool(SceneName);
            return Messenger::Broadcast(MsgConst::LoadSceneComplete);
        default: break;
    }
    if (ModuleName == AppConst::LevelModuleName && LevelSession::SetToolbarStatus)
        LevelSession::SetToolbarStatus(ToolbarStatus(SceneName));
    Messenger::Broadcast(MsgConst::LoadSceneComplete);
    Arrived();
}
