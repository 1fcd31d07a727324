#include "content/background_download.h"
#include "content/downloader.h"
#include "content/spell_catalogue.h"
#include "content/unpacking.h"

namespace {

constexpr char kConfig[] = "Config";  // folders of that name keep lists

// Makes sure that nothing writes into folders that are about to be deleted.
Task<> StopFetching() {
    for (BackgroundDownload* ahead : std::initializer_list<BackgroundDownload*>{
             &LevelBGDownload::getInstance(), &EnglishLevelBGDownload::getInstance(), &MathLevelBGDownload::getInstance(),
             &DownloadLevelServiceSpell::getInstance()})
        ahead->StopDownload();
    for (PackDownloader* list : std::initializer_list<PackDownloader*>{&Downloader::getInstance(), &EnglishDownloader::getInstance(),
                                                                       &MathDownloader::getInstance()})
        list->StopAll();
    for (auto& queue : StepQueue::Running())
        if (auto* step = queue->GetCurQueueItem(); step && step->ItemType <= QueueItemType::UnZip) queue->Stop();
    co_await WaitForUnpacking();
}

// A record's state, to restore it if its folder can't be deleted.
struct Before {
    PackRecord pack;
    DownloadStatus status;
    bool isUnZiped, isNoBgDownload;

    explicit Before(const PackRecord& pack)
        : pack(pack), status(pack->DownloadStatus), isUnZiped(pack->IsUnZiped), isNoBgDownload(pack->IsNoBgDownload) {}
    void Restore() const {
        pack->DownloadStatus = status;
        pack->IsUnZiped = isUnZiped;
        pack->IsNoBgDownload = isNoBgDownload;
    }
};

// "Item12", "Level3"
int ItemOfFolder(const std::string& name) {
    int64_t item = 0;
    ParseNumber(name.substr(std::min(name.find_first_of("0123456789"), name.size())), item);
    return int(item);
}

// Deletes each folder whole or not at all. Returns those that are left.
std::vector<std::string> DeleteFolders(const std::vector<std::string>& folders, const std::string& aside) {
    std::vector<std::string> left;
    (void)MakeFolders(aside);
    for (auto& folder : folders)
        if (FolderExists(folder) && !MoveFile(folder, aside + "/" + std::to_string(&folder - folders.data()))) left.push_back(folder + "/");
    (void)DeleteTree(aside);
    return left;
}

}  // namespace

std::vector<std::string> PackFolders::FoldersOf(int itemId) const {
    std::vector<std::string> folders;
    for (auto& place : ZipFolders())
        for (auto& name : ListFolders(place)) {
            int item = ItemOfFolder(name);  // 0 for what the child has made, such as finished paintings: that is kept
            if (item > 0 && (itemId == kEveryItem || item == itemId)) folders.push_back(place + name);
        }
    return folders;
}
std::vector<std::string> PackFolders::AllFiles() const {
    std::vector<std::string> files;
    for (auto& place : ZipFolders())
        for (auto& name : ListFiles(place))
            if (!name.ends_with(kConfig)) files.push_back(place + name);
    return files;
}

std::set<int> PackFolders::ItemsHere() {
    std::set<int> here;
    for (auto& pack : Records())
        if (pack->IsDownloaded()) here.insert(pack->LevelId);
    for (auto& place : ZipFolders())
        for (auto& name : ListFolders(place)) here.insert(ItemOfFolder(name));
    std::erase_if(here, [this](int item) { return item < 1 || IsBuiltIn(item); });
    return here;
}

// The records come first: if the program ends halfway, none of them promises a folder that is gone.
Task<Result<>> PackFolders::Delete(int itemId) {
    co_await StopFetching();
    std::vector<Before> reset;
    for (auto& pack : Records()) {
        if (itemId != kEveryItem && pack->LevelId != itemId) continue;
        reset.emplace_back(pack);
        if (IsBuiltIn(pack->LevelId)) pack->SetBuiltIn();
        else pack->Reset();
    }
    Result<> saved;
    if (!reset.empty()) saved = co_await SaveInBackground();

    auto folders = FoldersOf(itemId), files = itemId == kEveryItem ? AllFiles() : std::vector<std::string>();
    if (itemId != kEveryItem) {
        for (auto& before : reset) {
            auto pack = PackOf(before.pack);
            if (pack.zip.empty()) continue;
            pack.dropZip();
            files.push_back(pack.zip + ".temp");
        }
    }
    auto left = co_await InBackground([folders, files, aside = NewTemporaryPath()] {
        for (auto& file : files) (void)DeleteTree(file);
        return DeleteFolders(folders, aside);
    });
    if (left.empty() && saved) co_return saved;

    for (auto& before : reset) {
        auto isLeft = [folder = PackOf(before.pack).folder](auto& stays) { return folder.starts_with(stays); };
        if (std::ranges::any_of(left, isLeft)) before.Restore();
    }
    saved = co_await SaveInBackground();  // a disk that was full may have room for the list now
    if (left.empty()) co_return saved;
    co_return Failure{"有些课程现在删不掉，请重新打开程序后再试。", Join(left, " ")};
}
