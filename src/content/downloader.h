#pragma once
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "content/service.h"

// Fetches packs that were tapped in a list, several side by side. The list sets the callbacks when it opens and clears
// them when it closes; what is under way goes on. A pack that has arrived is checked already.
class PackDownloader {
public:
    std::function<void(const std::string& moduleName, int itemId, float part, int64_t done, int64_t all)>
        ProgressCallback;
    std::function<void(const std::string& moduleName, int itemId)> CompleteCallback;
    std::function<void(const std::string& moduleName, int itemId, const std::string& error)> ErrorCallback;

    void Add(const Pack& pack);  // once
    void StartDownload();        // of those that wait, in their order
    void Stop(const PackRecord& record);
    void StopAll();              // of everybody, who hears of it as of a lost connection

private:
    struct Entry {
        Pack pack;
        Shared<BatchDownloadQueue> queue;  // none while it waits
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
