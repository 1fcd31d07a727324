#pragma once
#include <set>

#include "content/asking_screen.h"
#include "content/cache_times.h"
#include "content/pack_records.h"
#include "content/service.h"
#include "engine/io/files.h"

// What makes one catalogue differ from the others.
struct CatalogueRow {
    AppType course;
    const std::string* module;  // name of its folder
    Stamp stamp;
    const char* path;                 // of the list on the course's server
    const char* file = "Res.txt";     // in the catalogue's config folder
    double leastVersion = 0.1;        // lower versions, and those that aren't numbers, count as this
};

// One pack, with everything needed to fetch and unpack it. Catalogues create it; steps and downloaders use it.
struct Pack {
    PackRecord record;
    std::string zip;     // where the zip is kept while it is needed
    std::string folder;  // to unpack into; ends in "/"
    std::function<bool()> save;  // saves the catalogue after a change to the record
    std::function<void()> dropZip;  // after unpacking; keeps the zip if another pack needs it
    std::string identify;        // tells the packs of one level apart
    std::string url, version;    // of the zip; the record may name a newer one by the time this one has arrived

    explicit operator bool() const { return record != nullptr; }
    ResInfo* operator->() const {
        if (!record) ThrowEmptyReference(typeid(ResInfo));
        return record.get();
    }
};

// Where the packs of a module are kept. A pack unpacks into its `Item<id>/`.
class PackFolders {
public:
    explicit PackFolders(const CatalogueRow& row);
    virtual ~PackFolders();
    PackFolders(const PackFolders&) = delete;

    // Call it when a file of a pack can't be read: the pack is fetched again the next time. Files that came with the
    // program are left alone.
    static void FetchAgain(const std::string& damagedFile);

    const Course& GetCourse() const { return CourseOf(row.course); }
    const std::string& ModuleName() const { return *row.module; }
    virtual std::string GetModulePath() const;
    virtual std::string GetConfigPath() const { return GetModulePath() + "Config/"; }
    virtual std::string GetItemPath(int itemId) const;  // 0: the module's own folder
    virtual std::string GetDllFilePath(int itemId) const { return GetItemPath(itemId) + "dll/VomProject.dll"; }
    virtual std::string GetAssetBundlePath(int itemId) const { return GetItemPath(itemId) + "resource_android/"; }
    std::string GetAssetBundleFilePath(int itemId, const std::string& fileName) const {
        return GetAssetBundlePath(itemId) + fileName;
    }
    std::string GetAssetBundleThumbnailFilePath(int itemId, const std::string& fileName) const;
    // Where the zip is kept while it is needed. Empty when the address names no file.
    std::string GetDownloadSavePath(const std::string& fileUrl) const;
    bool CreateResPath(int itemId) const { return bool(MakeFolders(GetItemPath(itemId))); }

    // ---------- Freeing disk space
    std::set<int> ItemsHere();  // items that have something to delete
    // Deletes all that this device has of an item, or of every item; it is fetched again when it is opened. This stops
    // all downloads, in all courses. A failure tells people that something couldn't be deleted; that part stays whole.
    static constexpr int kEveryItem = 0;
    Task<Result<>> Delete(int itemId);
    virtual bool IsBuiltIn(int /*itemId*/) const { return false; }  // came with the program, so nothing of it is fetched or deleted

protected:
    void TakeServerFile(ResInfo& own, const ResInfo& server) const;
    bool CheckVersion(ResInfo& pack) const;  // true when the server has a newer one
    // Corrects a record whose files are gone. A zip that was fetched ahead counts only while it exists: the server may
    // have renamed it since. An unpacked folder counts only while nothing in it is missing or cut short.
    void CheckFiles(ResInfo& pack, const std::string& zip, const std::string& folder) const;
    std::vector<std::string> FoldersOf(int itemId) const;
    std::vector<std::string> AllFiles() const;
    virtual std::vector<PackRecord> Records() = 0;
    virtual Pack PackOf(const PackRecord& record) = 0;
    virtual Async<Result<>> SaveInBackground() = 0;
    virtual bool MarkDamaged(const std::string& file) = 0;  // false when no pack of this catalogue has it
    void DeleteZip(const std::string& name) const;
    // Deletes what an earlier run left behind when it was killed: zips, whole or partial, and half-written lists.
    void DeleteLeftovers(const std::function<bool(const std::string& name)>& isNeeded) const;
    virtual std::vector<std::string> ZipFolders() const { return {GetModulePath()}; }  // the items' folders are there too
    virtual std::string ListPath() const { return row.path; }
    virtual bool MustAsk() const { return false; }  // ask for the list, whatever the stamps say

    const CatalogueRow& row;
};

// The last part of an address, if it can be the name of a file; else empty.
std::string FileNameOf(const std::string& url);

// The packs of one module, as the server lists them and as this device has them. Records are shared with the code that
// fetches and unpacks packs; call `SaveConfig` after changing one.
template <class T> class ResService : public PackFolders {
public:
    using Record = std::shared_ptr<T>;
    explicit ResService(const CatalogueRow& row) : PackFolders(row) {}

    const std::vector<Record>& GetList() { return File().Get(); }
    Record GetResInfo(int levelId) {
        return Find([&](const T& pack) { return pack.LevelId == levelId; });
    }
    Pack GetPack(const Record& record) {
        if (!record) return {};
        auto zip = ZipPath(*record);
        auto folder = record->LevelId > 0 ? FolderOf(*record) : "";  // a pack without an item has no folder
        CheckFiles(*record, zip, folder);
        return {record, zip, folder, [this] { return SaveConfig(); }, [this, zip] { DropZip(zip); }, Identify(*record),
                record->LevelFile, record->Version};
    }
    Pack GetPack(int levelId) { return GetPack(GetResInfo(levelId)); }

    // Merges the server's list and notes which packs have a newer version. Packs that the server no longer lists stay.
    // False when the list couldn't be saved.
    bool UpdateList(const std::vector<T>& apiList) {
        Merge(apiList);
        CheckVersion();
        return SaveConfig();
    }
    virtual void CheckVersion() {
        for (auto& pack : GetList()) PackFolders::CheckVersion(*pack);
    }
    bool SaveConfig() {
        if (GetList().empty() && !FolderExists(GetConfigPath())) return true;  // never filled, so there is nothing to save
        FileFence::Own own;
        return MakeFolders(GetConfigPath()) && File().Save();
    }
    // Fetches the list if the server has a newer one than this device, or `always`. A failure has a text for people.
    Task<Result<>> RequestResList(bool always = false) {
        return CacheTimeService::Of(row.course)
            .template Refresh<T>(row.stamp, ListPath(), !GetList().empty() && !always && !MustAsk(),
                                 [this](auto& list) { return UpdateList(list); });
    }

    // The number of lessons on the open map or list for which packs are being fetched. The next screen counts from 0:
    // packs that arrive late for this one open nothing there.
    int SetDownloadCount(int change) {
        if (!std::exchange(counter, AskingScreen()).IsHere()) ResetDownloadCount();
        return downloadCount += change;
    }
    void ResetDownloadCount() { downloadCount = 0; }

protected:
    bool MarkDamaged(const std::string& file) override {
        auto pack = Find([&](const T& one) { return one.LevelId > 0 && file.starts_with(FolderOf(one)); });
        if (!pack) return false;
        pack->Reset();
        SaveConfig();
        return true;
    }
    std::vector<PackRecord> Records() override { return {GetList().begin(), GetList().end()}; }
    Pack PackOf(const PackRecord& record) override { return GetPack(std::static_pointer_cast<T>(record)); }
    Async<Result<>> SaveInBackground() override { return File().SaveInBackground(); }
    template <class F> Record Find(F matches) {
        for (auto& pack : GetList())
            if (matches(*pack)) return pack;
        return nullptr;
    }
    virtual std::string FolderOf(const T& pack) const { return GetItemPath(pack.LevelId); }
    virtual std::string ZipPath(const T& pack) const { return GetDownloadSavePath(pack.LevelFile); }
    virtual std::string Identify(const T&) const { return ModuleName(); }

    // What a record takes over from the server's, besides file, version and size. A new record is a copy, so it has
    // everything already.
    virtual void TakeNew(T& /*own*/) {}
    virtual void TakeKnown(T& own, const T& server) {
        if constexpr (requires { own.GenericId; }) own.GenericId = server.GenericId;
    }

private:
    void DropZip(const std::string& zip) {
        auto waits = [&](const T& one) {
            return one.IsDownloaded() && (!one.IsUnZiped || one.UpdateLevel) && ZipPath(one) == zip;
        };
        if (Find(waits)) return;
        if (auto deleted = DeleteTree(zip); !deleted) LogError("删除压缩文件失败，错误：" + deleted.Error().details);
    }
    RecordFile<T>& File() {
        if (file) return *file;
        file.emplace(GetConfigPath() + row.file);
        DeleteLeftovers([this](const std::string& name) {
            auto& packs = file->Get();
            return packs.empty() || std::any_of(packs.begin(), packs.end(), [&](auto& pack) {
                return (!pack->IsReady() || pack->UpdateLevel) && FileNameOf(pack->LevelFile) == name;
            });
        });
        return *file;
    }
    void Merge(const std::vector<T>& apiList);

    std::optional<RecordFile<T>> file;
    int downloadCount = 0;
    AskingScreen counter;
};

template <class T> void ResService<T>::Merge(const std::vector<T>& apiList) {
    std::map<std::string, Record> known;
    for (auto& pack : GetList()) known.try_emplace(pack->ResId, pack);
    bool isFirst = known.empty();
    for (auto& server : apiList) {
        if (auto own = known.find(server.ResId); own != known.end() && !isFirst) {
            TakeServerFile(*own->second, server);
            TakeKnown(*own->second, server);
            continue;
        }
        auto added = std::make_shared<T>(server);
        added->ModuleName = ModuleName();
        TakeNew(*added);
        File().Add(added);
        known.try_emplace(server.ResId, added);
    }
}
