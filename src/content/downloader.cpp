#include "content/downloader.h"

#include "content/download_agent.h"

static constexpr int queueMaxNum = 5;

void PackDownloader::Add(const Pack& pack) {
    if (std::none_of(downloadList.begin(), downloadList.end(), [&](auto& e) { return e.pack.record == pack.record; }))
        downloadList.push_back({pack, nullptr});
}

void PackDownloader::StartDownload() { StartNext(queueMaxNum); }
void PackDownloader::StartNext(int most) {
    std::vector<PackRecord> waiting;  // a copy: starting one may change the list
    for (auto& entry : downloadList)
        if (!entry.queue && int(waiting.size()) < most) waiting.push_back(entry.pack.record);
    for (auto& record : waiting)
        for (size_t i = 0; i < downloadList.size(); ++i)
            if (downloadList[i].pack.record == record) {
                Start(downloadList[i]);
                break;
            }
}

void PackDownloader::Start(Entry& entry) {
    auto step = Make<BatchDownloadItem>(entry.pack, false);
    step->ActionProgress = [this](auto& module, int item, auto&, float part, int64_t done, int64_t all) {
        if (ProgressCallback) ProgressCallback(module, item, part, done, all);
    };
    auto queue = entry.queue = Make<BatchDownloadQueue>();
    queue->AddItem(step);
    queue->OnQueueComplete.Add([this, record = entry.pack.record](int) { End(record, {}); });
    queue->OnQueueQuit.Add([this, record = entry.pack.record](int, const std::string& error) { End(record, error); });
    queue->Start();
}

void PackDownloader::End(const PackRecord& record, const std::string& error) {
    if (!Remove(record)) return;
    if (error.empty()) {
        if (CompleteCallback) CompleteCallback(record->ModuleName, record->LevelId);
    } else {
        record->DownloadStatus = DownloadStatus::WaitDownload;
        if (ErrorCallback) ErrorCallback(record->ModuleName, record->LevelId, error);
    }
    StartNext(1);
}

Pack PackDownloader::Remove(const PackRecord& record) {
    auto found =
        std::find_if(downloadList.begin(), downloadList.end(), [&](auto& e) { return e.pack.record == record; });
    if (found == downloadList.end()) return {};
    auto entry = std::move(*found);
    downloadList.erase(found);
    if (entry.queue && entry.queue->IsRuning) entry.queue->Stop();
    return entry.pack;
}

void PackDownloader::Stop(const PackRecord& record) {
    if (record->IsDownloaded() || !Remove(record)) return;
    record->DownloadStatus = DownloadStatus::WaitDownload;
    StartNext(1);
}

void PackDownloader::StopAll() {
    while (!downloadList.empty()) {
        auto record = downloadList.front().pack.record;
        Remove(record);
        record->DownloadStatus = DownloadStatus::WaitDownload;
    }
    DownlaodFile::Instance().StopDownload();
}
