#pragma once
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "content/service.h"

// Fetches packs that were tapped in a list, several at a time. The list sets the callbacks when it opens and clears
// them when it closes; downloads go on. Packs are checked before they are reported complete.
class PackDownloader {
public:
    std::function<void(const std::string& moduleName, int itemId, float part, int64_t done, int64_t all)>
        ProgressCallback;
    std::function<void(const std::string& moduleName, int itemId)> CompleteCallback;
    std::function<void(const std::string& moduleName, int itemId, const std::string& error)> ErrorCallback;

    void Add(const Pack& pack);  // only once each
    void StartDownload();        // fetches the waiting ones, in order
    void Stop(const PackRecord& record);
    void StopAll();              // also transfers of others, who are told that the connection was lost

private:
    struct Entry {
        Pack pack;
        Shared<BatchDownloadQueue> queue;  // null while it waits
    };
    void StartNext(int most);
    void Start(Entry& entry);
    Pack Remove(const PackRecord& record);
    void End(const PackRecord& record, const std::string& error);

    std::vector<Entry> downloadList;
};
struct Downloader : PackDownloader, Service<Downloader> {};
struct EnglishDownloader : PackDownloader, Service<EnglishDownloader> {};
struct MathDownloader : PackDownloader, Service<MathDownloader> {};
