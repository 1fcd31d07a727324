#include "content/level_preparation.h"

#include "base/app_const.h"
#include "content/progress_ui.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"

SC_CLASS(LevelPreparation, Object)

void LevelPreparation::Begin(int id, Action whenReady, Action whenGivenUp) {
    Stop();
    auto needs = row.needsOf(id);
    if (!needs) {
        GameManager::Instance()->ShowMsg(needs.Error().message);
        return whenGivenUp();
    }
    if (needs->packs.empty() && needs->files.empty()) return whenReady();
    row.stopBackground();
    ready = std::move(whenReady), givenUp = std::move(whenGivenUp);
    scene = World::SceneNumber();
    queue = Make<BatchDownloadQueue>();
    queue->LevelId = id;
    auto show = [self = Ref(this)](const std::string& module, int, const std::string& pack, float part, int64_t done, int64_t all) {
        bool isShared = module == AppConst::GenericModuleName;  // the bar tells of what was tapped
        if (self && self->onDownload) return self->onDownload(pack, part, done, all);
        if (self && self->panel && !isShared) self->panel->SetProgress(part);
    };
    AddPacks(*queue, needs->extras, {.progress = show, .canSkip = true});
    AddPacks(*queue, needs->packs, {.progress = show});
    for (auto& file : needs->files) queue->AddItem(Make<BatchFileExistItem>(file.pack, false, file.path, file.name));
    row.count(1);
    if (queue->IsEmpty()) return End({}, true);

    Shared self = this;  // until the queue has ended
    queue->OnUpdateStatus.Add([self](int, QueueItemType step, BatchItemStatus status) {
        if (status != BatchItemStatus::InProgress) return;
        if (step == QueueItemType::Download && !self->onDownload) self->ShowPanel();
        if (step == QueueItemType::UnZip && self->onUnpack) self->onUnpack();
    });
    queue->OnQueueComplete.Add([self](int) { self->End({}, true); });
    queue->OnQueueQuit.Add([self](int, const std::string& error) { self->End(error, false); });
    queue->Start();
}

void LevelPreparation::Stop() {
    if (!queue) return;
    queue->Stop();
    End({}, false);
}

void LevelPreparation::ShowPanel() {
    if (panel || scene != World::SceneNumber()) return;
    panel = Spawn("Prefabs/Download/CanvasDownload")->Need<DownloadPanel>();
    panel->actionClose = [self = Shared(this)] { self->Stop(); };
}

void LevelPreparation::End(const std::string& error, bool isReady) {
    auto ended = std::exchange(queue, nullptr);
    if (!ended) return;
    if (panel) Destroy(panel->object);
    bool isLast = row.count(-1) < 1;
    if (!error.empty() && scene == World::SceneNumber()) {
        auto* host = GameManager::Instance();
        if (error == AppConst::NoNetworkAlertMsg) host->ShowNetworkAlert(error);
        else host->ShowMsg(error);
    }
    auto next = isReady && isLast ? ready : givenUp;
    ready = givenUp = {};
    next();
}
