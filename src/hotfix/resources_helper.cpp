#include "hotfix/resources_helper.h"

#include "hotfix/app_domain_bll.h"
#include "hotfix/bundle_cache.h"
#include "shell/services.h"

namespace {

void RemoveLevel() {
    AppDomainBll::DestoryInstance();
    AssetBundleManager::getInstance().Remove();
    SceneBundleManager::getInstance().Remove();
}
void RemoveSpellLevel() {
    AppDomainBll::DestoryInstance();
    AssetBundleManagerSpell::getInstance().Remove();
    SceneBundleManagerSpell::getInstance().Remove();
}

StepHook forget(Phase::Shutdown, &RemoveSpellLevel, -1);  // before the caches themselves are destroyed

const bool offered = [] {
    LevelResources::removeAll = &RemoveLevel;
    LevelResources::removeSpell = &ResourcesHelper::RemoveResources;
    return true;
}();

}  // namespace

Task<> ResourcesHelper::RemoveResources() {
    LevelResources::ClearFigures("ResourcesUtil_RemoveResources_RunAsync异常");
    co_await NextFrame();
    Guarded("ResourcesUtil_RemoveResources_QueueOnMainThread异常", &RemoveSpellLevel);
}

std::string ResourcesHelper::GetResName(LevelResTypeSpell kind) {
    LocalLevelResInfo pack;
    pack.ResType = kind;
    return pack.GetItemName();
}
