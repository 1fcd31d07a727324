/*
 * Fetches what a level or list entry needs and then runs one of two callbacks. Begin asks the row
 * for the needs, fills one queue with extras, packs and files, and starts it. The queue's three
 * end events all lead to End, which releases the queue, removes the panel and chooses the
 * callback. `asker` remembers the asking screen, so late results neither show errors nor open
 * anything elsewhere.
 */
#include "content/level_preparation.h"

#include "base/app_const.h"
#include "content/progress_ui.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"
#include "shell/loading_ctrl.h"

SC_CLASS(LevelPreparation, Object)

static Task<> Finish(Task<Result<>> request) { (void)co_await request; }
// Starts the request in the background, where Finish drops its result, and returns the failure at
// once without waiting.
Failure FailAndAskAgain(Task<Result<>> request, const char* message) {
    GameManager::Instance()->Start(Finish(std::move(request)));
    return Failure{message};
}
void OfferToAskAgain(const std::string& message, Action ask) {
    GameManager::Instance()->ShowConfirmBox(message, std::move(ask), {}, TextAlign::MiddleCenter, "重新获取", "取消");
}

void LevelPreparation::Begin(int id, Action whenReady, Action otherwise) {
    Stop();
    isReady = false;
    auto needs = row.needsOf(id);
    if (!needs) {
        GameManager::Instance()->ShowMsg(needs.Error().message);
        if (otherwise) otherwise();
        return;
    }
    open = std::move(whenReady);
    staysClosed = std::move(otherwise);
    asker = {};
    // Extras aren't looked at here: fetching only those neither stops background work nor raises
    // the count.
    isCounted = std::ranges::any_of(needs->packs, [](auto& pack) { return pack && !pack->IsDownloaded(); });
    if (isCounted) {
        row.stopBackground();
        row.count(1);
    }
    queue = Make<BatchDownloadQueue>();
    queue->LevelId = id;
    auto show = [self = Ref(this)](const std::string& module, int, const std::string& pack, float part, int64_t done, int64_t all) {
        if (!self) return;
        if (self->onDownload) return self->onDownload(pack, part, done, all);
        self->ShowPanel();
        bool isShared = module == AppConst::GenericModuleName;  // the bar shows only what was tapped
        if (self->panel && !isShared) self->panel->SetProgress(part);
    };
    AddPacks(*queue, needs->extras, {.progress = show, .canSkip = true, .atMap = row.atMap});
    AddPacks(*queue, needs->packs, {.progress = show, .atMap = row.atMap});
    for (auto& [pack, path, name] : needs->files) {
        if (row.atMap) queue->AddItem(Make<BatchFileExistItem>(pack, false, path, name));
        else queue->AddItem(Make<FileExistQueueItem>(pack, false, path, name));
    }
    // `queue` must be set already, because End does nothing without one.
    if (queue->IsEmpty()) return End({}, true);

    // The queue's callbacks own this object and it owns the queue. End breaks that cycle by
    // letting go of `queue`.
    Shared self = this;  // until the queue has ended
    queue->OnUpdateStatus.Add([self](int, QueueItemType step, BatchItemStatus status) {
        if (step == QueueItemType::UnZip && status == BatchItemStatus::InProgress && self->onUnpack) self->onUnpack();
    });
    queue->OnQueueComplete.Add([self](int) { self->End({}, true); });
    queue->OnQueueQuit.Add([self](int, const std::string& error) { self->End(error, false); });
    queue->OnQueueStop.Add([self](int, const std::string&) { self->End({}, false); });
    queue->Start();
}

void LevelPreparation::Stop() {
    // The copy keeps the queue alive while it stops, since End may clear `queue` in the meantime.
    if (auto running = queue) running->Stop();
}

void LevelPreparation::Detach() {
    if (std::exchange(isCounted, false) && asker.IsHere()) row.count(-1);
    open = staysClosed = {};
}

void LevelPreparation::ShowPanel() {
    if (panel || !asker.IsHere()) return;
    panel = Spawn("Prefabs/Download/CanvasDownload")->Need<DownloadPanel>();
    panel->actionClose = [self = Shared(this)] { self->Stop(); };
    panel->object->SetAsFirstSibling();  // the back key cancels it before it leaves the map
}

void LevelPreparation::Tell(const std::string& error) const {
    auto* host = GameManager::Instance();
    if (error == AppConst::NoNetworkAlertMsg) host->ShowNetworkAlert(error);
    else host->ShowMsg(error, {}, row.atMap ? TextAlign::MiddleCenter : TextAlign::MiddleLeft);
}

void LevelPreparation::End(const std::string& error, bool hasAll) {
    // Taking the queue first makes a second end event return below, so the callback runs once and
    // the count drops once.
    auto ended = std::exchange(queue, nullptr);
    if (!ended) return;
    isReady = hasAll;
    if (panel) Destroy(panel->object);
    // With two counted preparations, the first to end gets 1 and stays closed; the second gets 0
    // and may open.
    bool othersCome = std::exchange(isCounted, false) && asker.IsHere() && row.count(-1) > 0;
    bool isHere = asker.IsHere() && !LoadingCtrl::getInstance().IsLeaving();
    if (isHere && !error.empty()) Tell(error);
    auto next = isReady && isHere && !othersCome ? open : staysClosed;
    // Cleared before the call, because `next` may call Begin, which sets both again.
    open = staysClosed = {};
    if (next) next();
}
