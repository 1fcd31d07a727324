#pragma once
#include "content/download_handler.h"
#include "content/pack_catalogue.h"
#include "content/step_queue.h"

// The steps that a queue runs for a pack, in front of a waiting child or in the background. `pack_steps.cpp` has two
// rows of rules for each course: maps are more patient than other screens.
//
// If a step may be skipped (`canSkin`), its queue goes on after a failure, unless the disk is full.

// Downloads the zip and checks that it is complete: its name is the hash of its content. Continues where an earlier
// attempt ended, and restarts transfers that have stalled.
class DownloadStep : public QueueStep {
public:
    struct Rules;
    DownloadStep(Pack pack, bool canSkin, bool atMap);

    bool IsBackground = false;  // shows nothing and asks nobody
    bool showsPanel;            // the panel of the course's host; by default only where there is no map
    std::string Msg;            // replaces the level's number in the panel's text
    using Progress = std::function<void(const std::string& moduleName, int itemId, const std::string& identify,
                                        float part, int64_t done, int64_t all)>;
    Progress ActionProgress;

    Task<Result<>> Run() override;
    void Stop() override;

private:
    Task<Result<>> Fetch();
    Task<Result<>> AskPermission() const;
    Task<bool> IsWhole();
    Result<Shared<DownloadHandler>> StartTransfer();
    void ShowPanel(const std::string& doing, bool isBusy) const;
    void TellProgress(const DownloadHandler& from);
    Result<> Fail(const std::string& message, const std::string& details = {});
    bool IsWatched() const { return !IsBackground && asker.IsHere(); }

    Pack pack;
    const Rules& rules;
    Shared<DownloadHandler> transfer;
};
struct DownloadQueueItem : DownloadStep {
    DownloadQueueItem(Pack pack, bool canSkin) : DownloadStep(std::move(pack), canSkin, false) {}
};
struct BatchDownloadItem : DownloadStep {
    BatchDownloadItem(Pack pack, bool canSkin) : DownloadStep(std::move(pack), canSkin, true) {}
};

// Unpacks the zip in the background and deletes it. An older version stays in use until the new one is complete.
class UnzipStep : public QueueStep {
public:
    UnzipStep(Pack pack, bool canSkin, bool atMap, std::string progressTitle = {}, std::string progressMsg = {});
    bool IsBackground = false;

    Task<Result<>> Run() override;

private:
    Task<bool> HasWork() const;
    void ShowPanel() const;

    Pack pack;
    bool showsPanel;
    std::string progressTitle, progressMsg;
};
struct UnZipResQueueItem : UnzipStep {
    UnZipResQueueItem(Pack pack, bool canSkin, std::string title = {}, std::string msg = {})
        : UnzipStep(std::move(pack), canSkin, false, std::move(title), std::move(msg)) {}
};
struct BatchUnZipItem : UnzipStep {
    BatchUnZipItem(Pack pack, bool canSkin) : UnzipStep(std::move(pack), canSkin, true) {}
};

// Makes sure that a file which the level can't do without exists. If it doesn't, the pack is fetched again the next
// time. Files that came with the program always count as there.
class FileExistStep : public QueueStep {
public:
    struct File {
        std::string path, missing;  // `missing` is the text for people
    };
    FileExistStep(Pack pack, bool canSkin, std::vector<File> files);
    Task<Result<>> Run() override;

protected:
    Pack pack;
    std::vector<File> files;
};
struct FileExistQueueItem : FileExistStep {
    FileExistQueueItem(Pack pack, bool canSkin, const std::string& checkFile, const std::string& itemName)
        : FileExistStep(std::move(pack), canSkin, {{checkFile, "未找到" + itemName + "，点击后重新下载"}}) {}
};
struct BatchFileExistItem : FileExistStep {
    BatchFileExistItem(Pack pack, bool canSkin, const std::string& checkFile, const std::string& itemName)
        : FileExistStep(std::move(pack), canSkin, {{checkFile, "未找到" + itemName}}) {}
};

// Adds the steps that bring packs onto the device: first all downloads, then the unpacking. Packs that are here already
// need none. If only a newer version is missing, a lost network doesn't keep the old one from opening.
struct AddPacksOptions {
    DownloadStep::Progress progress = {};
    bool isBackground = false;
    bool unpacks = true;
    bool canSkip = false;  // the queue goes on if they can't be had
    bool atMap = true;
};
void AddPacks(StepQueue& queue, const std::vector<Pack>& packs, const AddPacksOptions& options = {});

// The courses' own names for them.
using EnglishDownloadQueueItem = DownloadQueueItem;
using MathDownloadQueueItem = DownloadQueueItem;
using DownloadQueueItemSpell = DownloadQueueItem;
using EnglishBatchDownloadItem = BatchDownloadItem;
using MathBatchDownloadItem = BatchDownloadItem;
using EnglishUnZipResQueueItem = UnZipResQueueItem;
using MathUnZipResQueueItem = UnZipResQueueItem;
using UnZipResQueueItemPinYin = UnZipResQueueItem;
using EnglishBatchUnZipItem = BatchUnZipItem;
using MathBatchUnZipItem = BatchUnZipItem;
using EnglishFileExistQueueItem = FileExistQueueItem;
using MathFileExistQueueItem = FileExistQueueItem;
using EnglishBatchFileExistItem = BatchFileExistItem;
using MathBatchFileExistItem = BatchFileExistItem;

// Does nothing.
struct LoadResQueueItem : QueueStep {
    LoadResQueueItem(Pack, bool canSkin) : QueueStep(QueueItemType::LoadRes, canSkin) {}
    Task<Result<>> Run() override { co_return Result<>(); }
};

// The name of a Pinyin level, for the panel. The Pinyin course sets this.
inline std::function<std::string(int levelId)> spellLevelName;
