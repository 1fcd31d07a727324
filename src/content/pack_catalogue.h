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
    const std::string* module;  // its folder
    Stamp stamp;
    const char* path;                 // where the course's server has the list
    const char* file = "Res.txt";     // in the catalogue's config folder
    double leastVersion = 0.1;        // what lies below, or is no number, counts as this
};

// One pack with all that fetching and unpacking it needs. Catalogues hand it out; steps and downloaders take it.
struct Pack {
    PackRecord record;
    std::string zip;     // where it lies while it is needed
    std::string folder;  // into which it unpacks; ends in "/"
    std::function<bool()> save;  // the catalogue, after the record has changed
    std::function<void()> dropZip;  // once it is unpacked, unless another pack waits for the same one
    std::string identify;        // tells the packs of one level apart
    std::string url, version;    // of the zip; the record may tell of a newer one while this one is fetched

    explicit operator bool() const { return record != nullptr; }
    ResInfo* operator->() const {
        if (!record) ThrowEmptyReference(typeid(ResInfo));
        return record.get();
    }
};

// Where the packs of a module lie. `Item<id>/` is the folder into which a pack unpacks.
class PackFolders {
public:
    explicit PackFolders(const CatalogueRow& row);
    virtual ~PackFolders();
    PackFolders(const PackFolders&) = delete;

    // A file of a pack can't be read: whoever has that pack fetches it anew the next time. What came with the program
    // stays as it is.
    static void FetchAnew(const std::string& damagedFile);

    const Course& GetCourse() const { return CourseOf(row.course); }
    const std::string& ModuleName() const { return *row.module; }
    virtual std::string GetModulePath() const;
    virtual std::string GetConfigPath() const { return GetModulePath() + "Config/"; }
    virtual std::string GetItemPath(int itemId) const;  // of 0: the module's own
    virtual std::string GetDllFilePath(int itemId) const { return GetItemPath(itemId) + "dll/VomProject.dll"; }
    virtual std::string GetAssetBundlePath(int itemId) const { return GetItemPath(itemId) + "resource_android/"; }
    std::string GetAssetBundleFilePath(int itemId, const std::string& fileName) const {
        return GetAssetBundlePath(itemId) + fileName;
    }
    std::string GetAssetBundleThumbnailFilePath(int itemId, const std::string& fileName) const;
    // Of the zip while it is needed. Empty for an address that names no file.
    std::string GetDownloadSavePath(const std::string& fileUrl) const;
    bool CreateResPath(int itemId) const { return bool(MakeFolders(GetItemPath(itemId))); }

    // ---------- Room for others
    std::set<int> ItemsHere();  // of which something can be deleted
    // All that this device has of an item, or of every one: what is opened next comes down again. Fetching stops, in all
    // courses. A failure tells people that something is still there; that stays whole.
    static constexpr int kEveryItem = 0;
    Task<Result<>> Delete(int itemId);
    virtual bool IsBuiltIn(int /*itemId*/) const { return false; }  // it came with the program, and is no concern of these

protected:
    void TakeServerFile(ResInfo& own, const ResInfo& server) const;
    bool CheckVersion(ResInfo& pack) const;  // true when the server has a newer one
    // A zip that was fetched ahead counts only while it is there: the server may have renamed it since.
    // So does a folder, while nothing in it is lost or cut short.
    void CheckFiles(ResInfo& pack, const std::string& zip, const std::string& folder) const;
    std::vector<std::string> FoldersOf(int itemId) const;
    std::vector<std::string> AllFiles() const;
    virtual std::vector<PackRecord> Records() = 0;
    virtual Pack PackOf(const PackRecord& record) = 0;
    virtual Async<Result<>> SaveInBackground() = 0;
    virtual bool MarkDamaged(const std::string& file) = 0;  // false when no pack of this catalogue has it
    void DeleteZip(const std::string& name) const;
    // What a run of the program left behind when it was killed: zips, whole or not, and half-written lists.
    void DeleteLeftovers(const std::function<bool(const std::string& name)>& isNeeded) const;
    virtual std::vector<std::string> ZipFolders() const { return {GetModulePath()}; }  // those of the items lie there too
    virtual std::string ListPath() const { return row.path; }
    virtual bool MustAsk() const { return false; }  // for the list, whatever the stamps say

    const CatalogueRow& row;
};

// The last part of an address, if it can be the name of a file; else empty.
std::string FileNameOf(const std::string& url);

// The packs of one module, as the server lists them and as this device has them. The records are shared with whoever
// fetches and unpacks packs; who changes one calls `SaveConfig`.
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
        auto folder = record->LevelId > 0 ? FolderOf(*record) : "";  // what belongs to no item has no place
        CheckFiles(*record, zip, folder);
        return {record, zip, folder, [this] { return SaveConfig(); }, [this, zip] { DropZip(zip); }, Identify(*record),
                record->LevelFile, record->Version};
    }
    Pack GetPack(int levelId) { return GetPack(GetResInfo(levelId)); }

    // Takes over what the server says, and notes which packs have a newer version. Packs that the server doesn't name
    // any more stay. False when the list couldn't be saved.
    bool UpdateList(const std::vector<T>& apiList) {
        Merge(apiList);
        CheckVersion();
        return SaveConfig();
    }
    virtual void CheckVersion() {
        for (auto& pack : GetList()) PackFolders::CheckVersion(*pack);
    }
    bool SaveConfig() {
        if (GetList().empty() && !FolderExists(GetConfigPath())) return true;  // was never filled
        FileFence::Own own;
        return MakeFolders(GetConfigPath()) && File().Save();
    }
    // Asks the server, if it has a newer list than this device, or always. A failure has its text for people.
    Task<Result<>> RequestResList(bool always = false) {
        return CacheTimeService::Of(row.course)
            .template Refresh<T>(row.stamp, ListPath(), !GetList().empty() && !always && !MustAsk(),
                                 [this](auto& list) { return UpdateList(list); });
    }

    // How many packs come down for the open map or list. The next screen counts anew: what still comes for this one opens
    // nothing there.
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

    // What a pack takes over from the server, beside its file, version and size. A new one has everything already.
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
