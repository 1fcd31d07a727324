/*
 * Tries two ways of fetching the same two packs of level 7 and reports the outcome in a message.
 * FillCatalogue runs first and shows the buttons once the list has arrived; OpenFromList and
 * OpenFromMap then each build a queue from Packs and start it. Both finish in End, which takes an
 * empty message for success.
 */
#include "content/background_download.h"
#include "content/level_catalogues.h"
#include "content/progress_ui.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"

// Fetches level 7 as a tap would: behind the host's panel, or over its place on a map.
class DownloadSample : public Component {
public:
    void OnStart() override { Start(FillCatalogue()); }

    void OpenFromList() {
        auto queue = Make<LevelQueue>();
        // Here a pack is unpacked before the next one's download begins, whereas AddPacks in
        // OpenFromMap puts the downloads first.
        for (auto& pack : Packs()) {
            queue->AddItem(Make<DownloadQueueItem>(pack, false));
            queue->AddItem(Make<UnZipResQueueItem>(pack, false));
        }
        queue->OnQueueComplete.Add(this, [this](LevelQueue&) { End({}); });
        queue->OnQueueQuit.Add(this, [this](LevelQueue&, MsgEventArgs e) { End(e.Msg); });
        queue->Start();
    }

    void OpenFromMap() {
        auto queue = Make<BatchDownloadQueue>();
        panel = Spawn("Prefabs/Download/CanvasDownload")->Need<DownloadPanel>();
        // The lambda holds the queue, so the close button can still stop it after this method has
        // returned.
        panel->actionClose = [queue] { queue->Stop(); };
        AddPacks(*queue, Packs(), {.progress = WhileHere([this](auto&&, int, auto&&, float part, auto&&...) {
                     if (panel) panel->SetProgress(part);
                 })});
        queue->OnQueueComplete.Add(this, [this](int) { End({}); });
        queue->OnQueueQuit.Add(this, [this](int, const std::string& message) { End(message); });
        if (queue->IsEmpty()) End({});
        queue->Start();
    }

private:
    SC_PRIVATE;
    // Without a catalogue there is nothing to open: the server is asked again when the alert is closed.
    Task<> FillCatalogue() {
        co_await CacheTimeService::Of(AppType::Chinese).RequestCacheTime();
        auto list = co_await LevelResService::getInstance().RequestResList();
        buttons->SetActive(bool(list));
        if (!list) GameManager::Instance()->ShowMsg(AppConst::NoNetworkAlertMsg, WhileHere([this] { Start(FillCatalogue()); }));
    }
    static std::vector<Pack> Packs() {
        std::vector<Pack> packs;
        for (auto kind : {LevelResType::Recognize, LevelResType::Study})
            packs.push_back(LevelResService::getInstance().GetPack(7, kind));
        return packs;
    }
    void End(const std::string& message) {
        // Only OpenFromMap makes a panel, and its close button may have destroyed it already,
        // hence the test.
        if (panel) Destroy(panel->object);
        auto* host = GameManager::Instance();
        // A lost network gets the host's own alert; another message is shown as it is.
        if (message == AppConst::NoNetworkAlertMsg) host->ShowNetworkAlert(message);
        else host->ShowMsg(message.empty() ? "第7关打开了。" : message);
    }

    Ref<SceneObject> buttons;  // hidden until the catalogue is here
    Ref<DownloadPanel> panel;
};
SC_CLASS(DownloadSample, Component, buttons, OpenFromList, OpenFromMap)
