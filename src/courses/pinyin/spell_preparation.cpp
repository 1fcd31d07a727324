/*
 * Turns a list of packs into one queue that first downloads, then unzips, then checks files, and
 * calls back when the whole queue is complete. `running` holds the current queue; completion,
 * quitting and `Stop` all clear it. The host's background downloads are paused only for a queue
 * that downloads something.
 */
#include "courses/pinyin/spell_preparation.h"

#include "shell/game_manager_spell.h"
#include "ui/messenger.h"

namespace {

Shared<LevelQueuePinYin> running;
StepHook forget{Phase::Shutdown, [] { running = nullptr; }};

// Returns the host's background downloads, which pause while a preparation downloads packs.
DownloadLevelBehaviour* Downloader() {
    auto* host = GameManagerSpell::Instance();
    return host ? static_cast<DownloadLevelBehaviour*>(host->GetDownloadLevelBehaviour()) : nullptr;
}

void End(const std::string& error) {
    running = nullptr;
    auto* host = GameManagerSpell::Instance();
    if (host && !error.empty()) host->ShowMsg(error, {}, TextAlign::MiddleLeft);
}

}  // namespace

void SpellPreparation::Begin(const std::vector<Request>& packs, Action ready) {
    // Must come before `running` is replaced, because `Stop` acts on the queue that it holds.
    Stop();
    auto& catalogue = LevelResListServiceSpell::getInstance();
    auto queue = running = Make<LevelQueuePinYin>();
    bool downloads = false;
    for (auto& want : packs) (void)catalogue.ResService::GetPack(want.pack);  // notices missing files, so that they are downloaded again
    // The three loops fix the order across packs: if only the second of two packs is missing, the
    // queue downloads the second, unzips the first, unzips the second, and then checks the files.
    for (auto& [record, canSkip, file] : packs) {
        if (!record || record->IsDownloaded()) continue;
        downloads = true;
        queue->AddItem(Make<DownloadQueueItemSpell>(catalogue.ResService::GetPack(record), canSkip || record->IsUnZiped));  // an old version will do
    }
    for (auto& [record, canSkip, file] : packs)
        if (record) queue->AddItem(Make<UnZipResQueueItemPinYin>(catalogue.ResService::GetPack(record), canSkip));
    for (auto& [record, canSkip, file] : packs)
        if (record && !file.empty()) queue->AddItem(Make<FileExistQueueItemPinYin>(catalogue.ResService::GetPack(record), canSkip, file));

    if (auto* downloader = Downloader(); downloader && downloads) downloader->StopBgDownload();
    queue->OnQueueComplete.Add([ready = std::move(ready), downloads](LevelQueue&) {
        // Cleared before `ready` is called, so that `ready` can begin another preparation without
        // its queue being forgotten here.
        running = nullptr;
        ready();
        if (auto* downloader = Downloader(); downloader && downloads) downloader->BackgroundDownloadRes(false);
    });
    queue->OnQueueQuit.Add([](LevelQueue&, const MsgEventArgs& end) { End(end.Msg); });
    Messenger::AddListener(MsgConstSpell::StopLevelQueue, queue.Get(), [] { SpellPreparation::Stop(); });
    queue->Start();
}

void SpellPreparation::Stop() {
    // `running` is emptied before the queue is stopped, so a nested or repeated call finds nothing
    // to stop, while the local pointer keeps the queue alive during the call.
    if (auto queue = std::exchange(running, nullptr)) queue->Stop();
}
