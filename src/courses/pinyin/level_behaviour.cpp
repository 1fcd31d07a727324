/*
 * Loads the scene named by LevelManager's NextSceneName and holds it back until a change of scene
 * is asked for. Load starts with the component, fills nextScene or failure and then sets isReady;
 * the two public methods check that flag and lead to ChangeScene, which picks between the loaded
 * scene, the cup, the main screen and an error message. LevelManager's VisitScene is shared state:
 * CompleteScene sends the child home whatever has loaded, and opening a single chosen scene sets
 * it.
 */
#include "courses/pinyin/level_behaviour.h"

#include "base/message_keys.h"
#include "courses/pinyin/level_manager.h"
#include "engine/io/files.h"
#include "hotfix/skeleton_cache.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"
#include "ui/messenger.h"

SC_CLASS(LevelBehaviour, Component, ChangeSceneForLoadingScene, ChangeSceneForVideoScene)
SC_CLASS(LoadingSceneBehaviour, Component)

namespace {

using PackKind = LevelResTypeSpell;
constexpr char kNoWriting[] = "未检测到此关卡的写一写文件夹";

// All writing scenes are loaded together, because a finished letter leads straight to the next.
std::vector<std::string> ScenesToLoad(int levelId, PackKind kind, const std::string& name) {
    // For a game the list holds one path, whether or not the file is there. For writing it holds
    // what the folder contains, so it can be empty, which the caller turns into kNoWriting. Level
    // 1 is searched for "writescene_*", the others for "writescene_*.scene".
    auto& packs = LevelResListServiceSpell::getInstance();
    if (kind != PackKind::Write) return {packs.GetResourcePath(levelId, kind, LevelManager::SceneFile(levelId, name))};
    auto folder = packs.GetResourceDir(levelId, kind);
    auto pattern = LevelManager::SceneFile(levelId, "writescene_*");
    std::vector<std::string> paths;
    for (auto& file : ListFiles(folder, pattern)) paths.push_back(folder + file);
    return paths;
}

Shared<LoadQueue> QueueFor(int levelId, PackKind kind, const std::vector<std::string>& scenes) {
    auto& packs = LevelResListServiceSpell::getInstance();
    auto queue = Make<LoadQueue>();
    bool isWriting = kind == PackKind::Write;
    if (!isWriting) queue->AddItem(Make<LoadAssemblyItem>(false, packs.GetLevelDllPath(levelId)));
    auto resources = packs.GetResourcePath(levelId, kind, isWriting ? "writeresources" : "levelresources");
    if (!isWriting || FileExists(resources)) queue->AddItem(Make<LoadAssetBundleItem>(false, resources));  // most letters have none
    for (auto& path : scenes) queue->AddItem(Make<LoadSceneBundleItem>(false, path));
    return queue;
}

}  // namespace

// ---------- Loading

Task<> LevelBehaviour::Load() {
    auto name = LevelManager::getInstance().NextSceneName;
    if (name.starts_with("scene") || name.starts_with("writescene_")) failure = co_await LoadSceneOfPack(name);
    // Set after a failure too, so that the change of scene can go ahead and show the message.
    isReady = true;
    Messenger::Broadcast(MsgConstSpell::LoadAllResourceComplete);
}

Task<std::string> LevelBehaviour::LoadSceneOfPack(std::string name) {
    auto& level = LevelManager::getInstance();
    auto kind = LevelManager::getInstance().GetScenetype(name);
    auto scenes = ScenesToLoad(level.LevelId, kind, name);
    if (scenes.empty()) co_return kNoWriting;
    auto queue = QueueFor(level.LevelId, kind, scenes);
    queue->Start();
    if (auto loaded = co_await queue->Finished(); !loaded) co_return loaded.Error().message;
    co_await SkeletonCacheSpell::getInstance().LoadData();
    nextScene = LoadSceneAsync(name, ScenesOf::Bundles);
    nextScene->SetActivation(false);
    // While activation is held back, progress of 0.89 already counts as loaded. Activation is
    // switched on in ChangeScene.
    constexpr float kWaiting = 0.89f;
    while (!nextScene->HasFailed() && nextScene->Progress() < kWaiting) co_await NextFrame();
    co_return nextScene->HasFailed() ? "场景加载不成功，请返回重试" : "";
}

void LevelBehaviour::OnDestroy() {
    // Still set if the component goes before the change, as when the loading scene takes over from
    // the films. That scene adds a LevelBehaviour of its own, which loads from the start.
    if (nextScene) nextScene->Cancel();
}

// ---------- Changing the scene

void LevelBehaviour::ChangeSceneForLoadingScene() {
    bool isOver = LevelManager::getInstance().VisitScene == LevelManager::VisitSceneType::CompleteScene;
    // The order of the conditions matters: during loading the first one returns before
    // isChangingScene is set, so a later call can still get through.
    if ((!isReady && !isOver) || std::exchange(isChangingScene, true)) return;
    ChangeScene();
}

void LevelBehaviour::ChangeSceneForVideoScene() {
    bool isOver = LevelManager::getInstance().VisitScene == LevelManager::VisitSceneType::CompleteScene;
    if (std::exchange(isChangingScene, true)) return;
    if (isReady || isOver) ChangeScene();
    else LoadSpellScene("LoadingScene", false);
}

void LevelBehaviour::ChangeScene() {
    auto& level = LevelManager::getInstance();
    auto* host = GameManagerSpell::Instance();
    if (level.VisitScene == LevelManager::VisitSceneType::CompleteScene) return SpellNavigation::GoMainScene(true);
    // Has to come before nextScene is used, since an error in the pack leaves that pointer null.
    if (!failure.empty()) {
        auto leave = [clears = failure != kNoWriting] { SpellNavigation::GoMainScene(clears); };
        return host ? host->ShowMsg(failure, leave, TextAlign::MiddleLeft) : leave();
    }
    // From here on the chosen scene counts as open, so the next LoadNextScene or LoadVideoScene
    // leads home instead of deeper into the level.
    if (level.VisitScene == LevelManager::VisitSceneType::ChoseScene) level.VisitScene = LevelManager::VisitSceneType::CompleteScene;
    if (level.NextSceneName == AppConstSpell::MainScene) return SpellNavigation::GoMainScene(true);
    if (level.NextSceneName == AppConstSpell::CupScene) {
        SpellNavigation::GoCupScene();
        if (host) host->PlayTransitionAnimation("3");
        return;
    }
    // Emptying the member keeps OnDestroy from cancelling the scene that is about to open.
    auto scene = std::exchange(nextScene, nullptr);
    if (host) {
        host->ShowBtnBack();
        scene->onLoaded.Add(host, [host = Ref(host), name = level.NextSceneName] {
            host->ShowButtonBar(name);
            host->PlayTransitionAnimation("3");
        });
    }
    scene->SetActivation(true);
}

void LoadingSceneBehaviour::OnStart() {
    auto* level = Ref(Find("Main Camera"))->Add<LevelBehaviour>();
    // Asks again and again, because a call made before loading has ended does nothing.
    Every(1, [level = Ref(level)] { level->ChangeSceneForLoadingScene(); });
}
