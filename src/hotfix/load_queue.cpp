#include "hotfix/load_queue.h"

#include "hotfix/app_domain_bll.h"
#include "hotfix/bundle_cache.h"
#include "hotfix/skeleton_cache.h"
#include "ui/messenger.h"

static constexpr char kDamaged[] = "场景加载不成功，请返回重试";

SC_CLASS(LoadQueue, StepQueue, OnQueueComplete, OnQueueQuit)

void LoadQueue::OnEnd(QueueEnd end, const std::string& message) {
    if (end == QueueEnd::Complete) OnQueueComplete(*this);
    else OnQueueQuit(*this, {message});
}

// ---------- Code

Task<Result<>> LoadAssemblyItem::Run() {
    auto& domain = AppDomainBll::getInstance();
    if (domain.Holds(dllPath)) {
        Log("AppDomainBll.getInstance().IsReady");
        co_return Result<>();
    }
    Result<> result;
    auto listener = Messenger::AddListener(MsgConst::LoadAssemblyFail, this,
                                           [&](const std::string& path, const std::string& error) {
                                               if (path == dllPath) result = Failure{kDamaged, error};
                                           });
    co_await domain.LoadAssembly(dllPath);
    Messenger::RemoveListener(MsgConst::LoadAssemblyFail, listener);
    co_return result;
}

// ---------- Bundles

struct LoadBundleStep::Rules {
    bool holdsScenes;
    const char* failure;
};
namespace {
const LoadBundleStep::Rules kResources{false, "网络加载出现异常，请返回重试"};
const LoadBundleStep::Rules kScenes{true, kDamaged};
const LoadBundleStep::Rules kEnglishResources{false, "资源加载不成功"};
const LoadBundleStep::Rules kEnglishScenes{true, "场景加载不成功"};
}  // namespace

LoadAssetBundleItem::LoadAssetBundleItem(bool canSkin, std::string path)
    : LoadBundleStep(canSkin, std::move(path), kResources) {}
LoadSceneBundleItem::LoadSceneBundleItem(bool canSkin, std::string path)
    : LoadBundleStep(canSkin, std::move(path), kScenes) {}
EnglishLoadAssetBundleItem::EnglishLoadAssetBundleItem(bool canSkin, std::string path)
    : LoadBundleStep(canSkin, std::move(path), kEnglishResources) {}
EnglishLoadSceneBundleItem::EnglishLoadSceneBundleItem(bool canSkin, std::string path)
    : LoadBundleStep(canSkin, std::move(path), kEnglishScenes) {}

Task<Result<>> LoadBundleStep::Run() {
    auto& resources = AssetBundleManager::getInstance();
    auto& scenes = SceneBundleManager::getInstance();
    auto isThere = [&] { return rules.holdsScenes ? scenes.CheckComplete(assetPath) : resources.CheckComplete(assetPath); };
    if (isThere()) co_return Result<>();
    if (rules.holdsScenes) co_await scenes.LoadSceneBundle(assetPath);
    else co_await resources.loadResourcesBundle(assetPath);
    if (isThere()) co_return Result<>();
    co_return Failure{rules.failure, assetPath};
}

// ---------- Figures

Task<Result<>> LoadSkeletonCacheItem::Run() {
    auto& cache = SkeletonCache::getInstance();
    if (!cache.CacheExist(moduleName, levelId)) co_await cache.LoadData(moduleName, levelId, cacheFilePath);
    co_return Result<>();
}
