/*
 * Carries the program from one scene to another behind a covering screen. GoLoading takes the next
 * controller from the queue, makes it current and shows its screen; once covered, LoadScene begins
 * that controller. The video controller opens its scene directly, while the others run a task that
 * can free resources, opens the scene in the background and then ends the loading through Arrived.
 * Both a new request and the back button cancel the current controller first, so an abandoned task
 * can't open its scene later.
 */
#include "shell/loading_ctrl.h"

#include "base/message_keys.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"
#include "shell/scene_pause.h"
#include "ui/messenger.h"

SC_CLASS(BaseLoadCtrl, Object, LoadSceneType, AutoTranstion, ActionBack, ActionReset, NoAlertMsg, ActionBackCustom,
         Begin, Cancel)
SC_CLASS(LoadPackageSceneCtrl, BaseLoadCtrl, clearResources, sceneName, NoAddBackButton)
SC_CLASS(LoadMainSceneCtrl, BaseLoadCtrl, clearResources, sceneName)
SC_CLASS(LoadBackSceneCtrl, BaseLoadCtrl, ClearResources, BackSceneName)
SC_CLASS(LoadVideoSceneCtrl, BaseLoadCtrl, VideoList, VideoNameList, LevelId, inBundle, VideoSceneName, NoAddBackButton)
SC_CLASS(LoadingCtrl, Object, getInstance, AddScene, RemoveScene, HaveScene, GoLoading, LoadScene, GoBack, GetCurrent,
         IsLoading, IsLeaving)

namespace {

void RemoveLevelResources() {
    if (LevelResources::removeAll) LevelResources::removeAll();
}

}  // namespace

// ---------- Controllers

void BaseLoadCtrl::Run(Task<> way) { running = StartTask(LoadingCtrl::getInstance(), std::move(way)); }

void BaseLoadCtrl::Cancel() {
    // The waiting task is stopped before the load, so nothing after its co_await runs any more.
    // The load is null until Open has requested it, for example while resources are still being
    // freed.
    running.Stop();
    if (load) load->Cancel();
}

Task<> BaseLoadCtrl::Open(std::string sceneName, ScenesOf first) {
    load = OpenSceneInBackground(sceneName, first);
    while (!load->IsDone()) co_await NextFrame();
}

void BaseLoadCtrl::ShowBtnBack() const {
    GameManager::Instance()->ShowBtnBack(ActionBack, ActionReset, NoAlertMsg, ActionBackCustom);
}
void BaseLoadCtrl::Arrived() { LoadingCtrl::getInstance().IsLoading = false; }

Task<> LoadPackageSceneCtrl::Reach() {
    LevelSession::ForbidPauseScene = false;
    if (clearResources)
        co_await LevelResources::ClearFiguresInBackground("LoadPackageSceneCtrl_ClearMainResources_RunAsync异常");
    co_await Open(sceneName);
    // Set again because the waits above let other code run for many frames, and that code may have
    // changed it.
    LevelSession::ForbidPauseScene = false;
    if (!NoAddBackButton) ShowBtnBack();
    Arrived();
}

Task<> LoadMainSceneCtrl::Reach() {
    LevelSession::ForbidPauseScene = false;
    if (clearResources) {
        co_await LevelResources::ClearFiguresInBackground("LoadMainSceneCtrl_ClearMainResources_RunAsync异常");
        // Runs only once the figures have been cleared in the background, and before the next
        // scene is requested.
        RemoveLevelResources();
    }
    co_await Open(sceneName);
    GameManager::Instance()->HideBtnBack();
    Arrived();
}

void LoadBackSceneCtrl::Return(const std::string& sceneName, LoadingType type) {
    GameManager::Instance()->HideBtnBack();
    auto way = Make<LoadBackSceneCtrl>();
    way->ClearResources = true;
    way->BackSceneName = sceneName;
    way->LoadSceneType = type;
    auto& loading = LoadingCtrl::getInstance();
    // Drops whatever was queued, so that GoLoading takes this way and not an older one. The
    // current controller isn't in the queue; GoLoading cancels it.
    loading.RemoveScene();
    loading.AddScene(way);
    loading.GoLoading();
}

Task<> LoadBackSceneCtrl::Reach() {
    if (ClearResources) {
        co_await LevelResources::ClearFiguresInBackground("MainLoadingSceneBehaviour_RemoveResources_RunAsync异常");
        try {
            RemoveLevelResources();
        } catch (...) {  // the screen stays, with its back button
            LogException("MainLoadingSceneBehaviour_RemoveResources_QueueOnMainThread异常", std::current_exception());
            // Leaves before Arrived, so IsLoading stays true until the back button or another
            // loading ends it.
            co_return;
        }
    }
    // Must come before the scene opens, or it would also remove the listeners that the new scene
    // registers.
    Messenger::RemoveAllListener();
    co_await Open(BackSceneName);
    GameManager::Instance()->SetBtnBackCustom(ActionBackCustom);
    Messenger::Broadcast(MsgConst::LoadSceneComplete);
    Arrived();
}

void LoadVideoSceneCtrl::Begin() {
    LevelSession::ForbidPauseScene = false;
    OpenScene(VideoSceneName.empty() ? CurrentScreens().videoScene : VideoSceneName);
    if (!NoAddBackButton) ShowBtnBack();
    Arrived();
}

// ---------- Queue

static StepHook forget(Phase::Shutdown, [] {
    LoadingCtrl::getInstance().RemoveScene();
    LoadingCtrl::getInstance().IsLoading = false;
});

LoadingCtrl& LoadingCtrl::getInstance() {
    static Shared<LoadingCtrl> instance = Make<LoadingCtrl>();
    return *instance;
}

void LoadingCtrl::GoLoading() {
    if (!currentItem && !HaveScene()) return;
    ScenePause::GoOn();
    if (currentItem) currentItem->Cancel();  // the latest request wins
    RememberScene();
    IsLoading = true;
    // IsLeaving compares this number with the open scene's: it is true while the old scene is
    // still there, and false as soon as another has taken its place, even though IsLoading may
    // still be true.
    leftScene = World::SceneNumber();
    hasLeft = false;
    if (HaveScene()) {
        currentItem = sceneQueue.front();
        sceneQueue.erase(sceneQueue.begin());
    }
    if (IsTransition(currentItem->LoadSceneType))
        GameManager::Instance()->ShowTransition(currentItem->AutoTranstion, currentItem->LoadSceneType);
    else
        engine::LoadScene("LoadingScene");
}

void LoadingCtrl::LoadScene() {
    // The screen's timer can still fire after the back button was pressed; hasLeft keeps it from
    // beginning a controller that was given up.
    if (currentItem && !hasLeft) currentItem->Begin();
}

void LoadingCtrl::GoBack() {
    if (currentItem) currentItem->Cancel();
    hasLeft = true;
    // Without an action of its own the way back leads to the literacy map, and a Chinese level's
    // toolbar is closed first.
    bool leadsSomewhere = currentItem && currentItem->ActionBack;
    if (!leadsSomewhere && currentAppType == AppType::Chinese && LevelSession::closeToolbar)
        LevelSession::closeToolbar();
    RemoveScene();
    GameManager::Instance()->HideTransition();
    // LoadMainScene goes through GoLoading, which resets hasLeft and sets IsLoading, so neither is
    // touched here.
    if (!leadsSomewhere) return PackageSceneHelper::LoadMainScene();
    IsLoading = false;
    // Copied because the action may start another loading. That replaces currentItem, and could
    // free the controller together with the action while it runs.
    auto leave = currentItem->ActionBack;
    leave();
}
