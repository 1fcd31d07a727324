#include "hotfix/bundle_cache.h"

#include "base/message_keys.h"
#include "content/level_catalogues.h"
#include "ui/messenger.h"

SC_CLASS(BundleCache, Object, dicFileName, (Remove), (Remove, const std::string&))
SC_CLASS(AssetBundleManager, BundleCache, getInstance, DestoryInstance, assetBundle, loadResourcesBundle, CheckComplete,
         CheckResourcesBundleLoaded, GetAssetBundle, ResourceBoundleList)
SC_CLASS(AssetBundleManagerSpell, AssetBundleManager, getInstance, DestoryInstance)
SC_CLASS(SceneBundleManager, BundleCache, getInstance, DestoryInstance, (LoadSceneBundle, std::string),
         (LoadSceneBundle, std::vector<std::string>), CheckComplete, CheckCompleteList, SceneBoundleList)
SC_CLASS(SceneBundleManagerSpell, SceneBundleManager, getInstance, DestoryInstance)

// The class that scripts know as `ResourcesUtil`.
struct ModuleResources {
    static Shared<Asset> Load(const std::string& path, const TypeInfo& kind) { return ResourcesUtil::Load(path, kind); }
};
SC_STATIC(ModuleResources, Load)
SC_ALIAS("ResourcesUtil", ModuleResources)

// ---------- Shared by all caches

Bundle* BundleCache::Find(const std::string& path) const {
    auto found = bundles.find(path);
    return found == bundles.end() ? nullptr : found->second.Get();
}

Waiting BundleCache::Load(const std::string& path) {
    return Finished(Find(path) ? TaskHandle() : StartTask(*this, Fetch(path)));
}

Task<> BundleCache::Fetch(std::string path) {
    size_t slash = path.rfind('/');
    std::string fileName = slash == path.npos || slash == 0 ? "" : path.substr(slash + 1);
    Remove(fileName);
    auto bundle = co_await Bundle::LoadAsync(path);
    if (!bundle) co_return AppCrashCache::CheckFile(path);
    Remove(fileName);  // another load may have finished first
    bundles[path] = bundle;
    dicFileName.emplace(fileName, path);
}

void BundleCache::Remove(const std::string& fileName) {
    auto known = dicFileName.find(fileName);
    if (fileName.empty() || known == dicFileName.end()) return;
    if (auto* bundle = Find(known->second)) bundle->Unload();
    bundles.erase(known->second);
    dicFileName.erase(known);
}

void BundleCache::Remove() {
    for (auto& [path, bundle] : std::exchange(bundles, {}))
        if (bundle) bundle->Unload();
    dicFileName.clear();
}

// ---------- Resources

Task<> AssetBundleManager::loadResourcesBundle(std::string path) {
    bool wasThere = Find(path);
    if (!wasThere) {
        co_await Load(path);
        Use(Find(path));
    }
    Messenger::Broadcast(Find(path) ? MsgConst::LoadAssetBundleComplete : MsgConst::LoadAssetBundleFail, path);
}

bool AssetBundleManager::CheckComplete(const std::string& path) {
    auto* bundle = Find(path);
    if (bundle) assetBundle = bundle;
    return bundle;
}

void AssetBundleManagerSpell::Use(const Shared<Bundle>& bundle) {
    assetBundle = AssetBundleManager::getInstance().assetBundle = bundle;
}

void AssetBundleManagerSpell::Remove() {
    BundleCache::Remove();
    if (assetBundle) assetBundle->Unload();  // may have been set from outside
    AssetBundleManager::getInstance().Remove();
}

Shared<Asset> ResourcesUtil::Load(const std::string& path, const TypeInfo& kind) {
    auto& bundle = AssetBundleManager::getInstance().assetBundle;
    return bundle ? bundle->Get("Assets/Resources/" + path, kind) : nullptr;
}

// ---------- Scenes

Task<> SceneBundleManager::LoadSceneBundle(std::vector<std::string> paths) {
    std::string last;
    std::optional<std::string> failed;
    for (auto& path : paths) {
        co_await Load(path);
        if (Find(path)) last = path;
        else if (!failed) failed = path;
    }
    if (failed) Messenger::Broadcast(MsgConst::LoadSceneBundleFail, *failed);
    else Messenger::Broadcast(MsgConst::LoadSceneBundleComplete, last);
}

bool SceneBundleManager::CheckCompleteList(const std::vector<std::string>& paths) const {
    return std::all_of(paths.begin(), paths.end(), [this](auto& path) { return CheckComplete(path); });
}

void SceneBundleManagerSpell::Remove() {
    BundleCache::Remove();
    SceneBundleManager::getInstance().Remove();
}
