/*
 * Gets the pack of the fish tank onto the device, opens its scene and leads back to the main
 * scene. `EnterLevel` looks the pack up in the catalogue, fetching the catalogue again if the pack
 * is missing, and runs a queue that downloads, unzips and checks files. The end of the queue calls
 * `ActionPlay`, from which the caller starts `Play`; that hands the file paths to the loader
 * through `FishSceneHelper`. A panel closed on the way sets `isGivenUp`, which silences both
 * outcomes of the queue.
 */
#include "courses/fish/fish_module.h"

#include "base/app_const.h"
#include "base/message_keys.h"
#include "content/module_catalogues.h"
#include "content/pack_steps.h"
#include "engine/core/calm.h"
#include "engine/input/input.h"
#include "engine/io/preferences.h"
#include "hotfix/hot_patch_ctrl.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"
#include "shell/services.h"
#include "ui/messenger.h"

// Children only watch here: the screen stays lively for a minute after their last touch, and goes calm then.
class WatchedTank : public Component {
public:
    void OnFrame() override {
        if (Input::PointerIsHeld()) touched = Time::SinceStart();
        if (Time::SinceStart() < touched + kLivelySeconds) Calm::End();
    }

private:
    static constexpr double kLivelySeconds = 60;
    // Creation counts as a touch, so the first minute is lively even if nobody touches the screen.
    double touched = Time::SinceStart();
};
SC_CLASS(WatchedTank, Component)

SC_CLASS(FishModule, Object, FishModuleId, ActionPlay, EnterLevel, Play, ReRequestResInfo, SaveConfig)
SC_STATIC(FishSceneHelper, LoadScene, GoLoading, ActionBack, GoBack)

namespace {

constexpr char kScene[] = "FishBowlScene", kResources[] = "levelresources";
constexpr char kSaidGoodBye[] = "FishBack_Guide";

SingleResService& Catalogue() { return SingleResService::getInstance(); }
std::string BundleFile(const std::string& name) {
    return Catalogue().GetAssetBundleFilePath(FishModule::FishModuleId, name);
}
std::string CodeFile() { return Catalogue().GetDllFilePath(FishModule::FishModuleId); }

}  // namespace

bool FishModule::SaveConfig() { return Catalogue().SaveConfig(); }

// ---------- Getting the pack

void FishModule::EnterLevel() {
    // Without a pack, the catalogue is fetched once and `FetchCatalogue` comes back here. If the
    // pack is still missing then, the message stays and nothing more is asked.
    auto pack = Catalogue().GetPack(FishModuleId);
    if (!pack) {
        GameManager::Instance()->ShowMsg("未获取到模块资源信息");
        if (!isRequestResInfo) ReRequestResInfo();
        return;
    }
    if (isRequestResInfo) GameManager::Instance()->HideMsg();  // there is a pack after all
    auto levelQueue = Make<LevelQueue>();
    levelQueue->LevelId = FishModuleId;
    Shared<FishModule> self = this;  // nobody else holds it while the queue runs
    levelQueue->OnQueueComplete.Add([self](LevelQueue& queue) { self->OnQueueComplete(queue); });
    levelQueue->OnQueueQuit.Add([self](LevelQueue& queue, MsgEventArgs why) { self->OnQueueQuit(queue, why); });

    // Made even if the pack is already there, because the listener below needs it; it joins the
    // queue just when there is something to download.
    auto download = Make<DownloadQueueItem>(pack, false);
    if (!pack->IsDownloaded()) {
        pack->SavePath = pack.zip;
        download->Msg = "鱼缸";
        levelQueue->AddItem(download);
    }
    auto unzip = Make<UnZipResQueueItem>(pack, false, "提示");
    levelQueue->AddItem(unzip);
    // Scene and code are looked for one by one after unzipping, as the game needs both files to
    // open the tank.
    levelQueue->AddItem(Make<FileExistQueueItem>(pack, false, BundleFile(kScene), "鱼缸资源"));
    levelQueue->AddItem(Make<FileExistQueueItem>(pack, false, CodeFile(), "程序集"));
    // Closing the panel doesn't stop the queue: its items go on in the background, and `isGivenUp`
    // keeps the end of it from opening the tank.
    Messenger::AddListener(MsgConst::StopLevelQueue, levelQueue.Get(), [this, download, unzip] {
        isGivenUp = download->IsBackground = unzip->IsBackground = true;
    });
    levelQueue->Start();
}

void FishModule::ReRequestResInfo() {
    // Set before the task starts, so that the `EnterLevel` at its end can't ask a second time.
    isRequestResInfo = true;
    GameManager::Instance()->Start(FetchCatalogue());
}

Task<> FishModule::FetchCatalogue() {
    AskingScreen asker;
    auto store = [](const std::vector<ModuleResInfo>& list) { return Catalogue().UpdateList(list); };
    auto& times = CacheTimeService::Of(kSinglePacks.course);
    (void)co_await times.Refresh<ModuleResInfo>(kSinglePacks.stamp, kSinglePacks.path, false, store);
    if (asker.IsHere()) EnterLevel();
}

void FishModule::OnQueueComplete(LevelQueue&) {
    if (ActionPlay && !isGivenUp) ActionPlay();
}

void FishModule::OnQueueQuit(LevelQueue&, MsgEventArgs why) {
    // The child has moved on, so a failure in the background shows no message.
    if (isGivenUp) return;
    if (why.Msg == AppConst::NoNetworkAlertMsg)
        GameManager::Instance()->ShowNetworkAlert(why.Msg);
    else
        GameManager::Instance()->ShowMsg(why.Msg, {}, TextAlign::MiddleLeft);
}

void FishModule::Play() {
    if (UsageStatistics::moduleOpened) UsageStatistics::moduleOpened("fish");
    FishSceneHelper::LoadScene(kScene, true);
}

// ---------- In and out

void FishSceneHelper::LoadScene(const std::string& sceneName, bool immediately) {
    auto way = Make<LoadHotPatchCtrl>();
    way->ModuleName = Catalogue().ModuleName();
    way->AssetPath = BundleFile(kResources);
    way->ScenePath = BundleFile(sceneName);
    way->AssemblyPath = CodeFile();
    way->SceneName = sceneName;
    way->ActionBack = &ActionBack;
    LoadingCtrl::getInstance().AddScene(way);
    // Otherwise the scene is just registered, and waits for a call of `GoLoading`.
    if (immediately) GoLoading();
}
void FishSceneHelper::GoLoading() { LoadingCtrl::getInstance().GoLoading(); }

void FishSceneHelper::ActionBack() {
    if (Preferences::GetInt(kSaidGoodBye) != 0) return GoBack();
    // Noted before the voice starts, so another tap on the way back while it speaks leaves at
    // once. `GoBack` is handed to the player as what follows the voice.
    Preferences::SetInt(kSaidGoodBye, 1);
    auto* speaker = Find("audioDub");
    AudioHelper::PlayAudio(speaker ? speaker->Get<AudioSource>() : nullptr, "Fish/fish_back", Action(&GoBack));
}

void FishSceneHelper::GoBack() {
    GameManager::Instance()->HideBtnBack();
    StudyTime::Of(currentAppType).PausePlay();  // adds up the time so far, since the hub starts a new count
    PackageSceneHelper::LoadMainScene();
}
