#pragma once
#include "base/app_const.h"
#include "content/background_download.h"
#include "content/pack_catalogue.h"

// The packs of the Pinyin course: a folder for each kind, and in it one for each level: "PinYin/LevelGame/Level3/".
class LevelResListServiceSpell : public ResService<LocalLevelResInfo>, public Service<LevelResListServiceSpell> {
public:
    using Kind = LevelResTypeSpell;
    LevelResListServiceSpell();
    void InitResPath() const;  // makes the folders of the kinds

    std::shared_ptr<LocalLevelResInfo> GetResInfo(int levelId, Kind kind);
    Pack GetPack(int levelId, Kind kind) { return ResService::GetPack(GetResInfo(levelId, kind)); }

    static std::string GetLevelResDirectory(Kind kind);  // "LevelGame"
    std::string GetLevelResPath(Kind kind) const;
    std::string GetResourcePath(int levelId, Kind kind, const std::string& fileName);
    std::string GetResourceDir(int levelId, Kind kind) { return GetResourcePath(levelId, kind, ""); }
    std::string GetLevelResourcePath(int levelId, const std::string& fileName) {
        return GetResourcePath(levelId, Kind::Game, fileName);
    }
    std::string GetVideoPath(int levelId, const std::string& videoName);
    std::string GetLevelDllPath(int levelId);
    bool CheckVideoInBundle(int levelId, const std::string& videoName);
    bool IsBuiltIn(int levelId) const override { return levelId == 1 && AppConstSpell::Is_LoadRes_Local_Level1; }
    bool NoCheckFileExist(int levelId) const { return IsBuiltIn(levelId); }

    // A newer version is looked for only when a level is wanted: all others keep the old one.
    void CheckVersion() override {}
    bool CheckVersionOf(LocalLevelResInfo& pack) { return PackFolders::CheckVersion(pack); }

    std::string GetModulePath() const override;
    std::string GetConfigPath() const override;

protected:
    std::string FolderOf(const LocalLevelResInfo& pack) const override;
    std::string ZipPath(const LocalLevelResInfo& pack) const override;
    std::string Identify(const LocalLevelResInfo& pack) const override { return KindName(pack.ResType); }
    std::vector<std::string> ZipFolders() const override;
    std::string ListPath() const override;
    void TakeNew(LocalLevelResInfo& pack) override;

private:
    std::string Locate(int levelId, Kind kind, const std::string& inLevelFolder);
};

// What a game needs before it opens: its first scene bundle, and the code of a story.
struct FileExistQueueItemPinYin : FileExistStep {
    FileExistQueueItemPinYin(Pack pack, bool canSkin, const std::string& fileName);
};

// Fetches the packs of the levels near the child's, one at a time. They are unpacked when the child opens them.
class DownloadLevelServiceSpell : public BackgroundDownload, public Service<DownloadLevelServiceSpell> {
public:
    DownloadLevelServiceSpell();
    using Record = std::shared_ptr<LocalLevelResInfo>;
    void AddItem(const Record& pack) { Add(IdOf(*pack), PacksOf(pack)); }
    void InsertItem(const Record& pack) { AddFirst(IdOf(*pack), PacksOf(pack)); }
    Record GetCurDownloadItem() const { return std::static_pointer_cast<LocalLevelResInfo>(First().record); }
    std::vector<Pack> PacksOf(int) override { return {}; }  // packs are added one by one

protected:
    bool IsAllowed(bool silently) const override;

private:
    static int IdOf(const LocalLevelResInfo& pack) { return pack.LevelId * 10 + int(pack.ResType); }
    static std::vector<Pack> PacksOf(const Record& pack);
};

// A component of the course's host: updates its lists when the course opens, and fetches the next levels.
class DownloadLevelBehaviour : public Component {
public:
    // The main scene calls this once per host, other screens whenever a level has ended.
    void BackgroundDownloadRes(bool mainScenLoad);
    void StopBgDownload() { DownloadLevelServiceSpell::getInstance().StopDownload(); }
    void CheckVersion(int curStudyLevel);
    void OnStart() override { Start(RequestCacheTime()); }

    // Set by the course: the level that the child is at, and the refresh of its level list.
    static inline std::function<int()> studyingLevel;
    static inline std::function<Task<>()> requestLevelList;

private:
    SC_PRIVATE;
    Task<> RequestCacheTime();
    bool isLoadedForMainScene = false;
};
