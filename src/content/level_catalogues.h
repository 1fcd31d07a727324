#pragma once
#include "base/app_const.h"
#include "base/native_host.h"
#include "content/pack_catalogue.h"
#include "engine/run/folders.h"

// The packs of a course's levels: one for each kind, each in its own folder inside the level's. The first levels come
// with the program and are complete without a record.
template <class T> class LevelCatalogue : public ResService<T> {
public:
    using Kind = decltype(T::ResType);
    using Record = std::shared_ptr<T>;
    LevelCatalogue(const CatalogueRow& row, const int& builtInLevels)
        : ResService<T>(row), builtInLevels(builtInLevels) {}

    Record GetResInfo(int levelId, Kind kind) {
        auto found = this->Find([&](const T& pack) { return pack.LevelId == levelId && pack.ResType == kind; });
        if (found || !IsBuiltIn(levelId)) return found;
        auto builtIn = std::make_shared<T>();
        builtIn->ResId = "0";
        builtIn->Version = "1.0";
        builtIn->ResType = kind;
        builtIn->SetBuiltIn();
        return builtIn;
    }
    Pack GetPack(int levelId, Kind kind) { return ResService<T>::GetPack(GetResInfo(levelId, kind)); }

    // Built-in levels ignore what the server has: nothing can be fetched into the program's own folder.
    void CheckVersion() override {
        for (auto& pack : this->GetList()) {
            if (IsBuiltIn(pack->LevelId)) pack->SetBuiltIn();
            else PackFolders::CheckVersion(*pack);
        }
    }
    bool IsBuiltIn(int levelId) const override { return levelId <= builtInLevels; }
    // Whether its files are assumed to be there.
    bool NoCheckFileExist(int levelId) const { return levelId == 1 && IsBuiltIn(1); }

    std::string GetItemPath(int levelId) const override {
        if (!IsBuiltIn(levelId)) return ResService<T>::GetItemPath(levelId);
        return Folders::Packaged() + "/Res/" + this->ModuleName() + "/Item" + std::to_string(levelId) + "/";
    }
    // "…/Item7/Study/" and the files in it.
    std::string GetKindPath(int levelId, Kind kind) const { return GetItemPath(levelId) + KindName(kind) + "/"; }
    std::string GetDllFilePath(int levelId, Kind kind) const {
        return GetKindPath(levelId, kind) + "dll/VomProject.dll";
    }
    std::string GetAssetBundlePath(int levelId, Kind kind) const {
        return GetKindPath(levelId, kind) + "resource_android/";
    }
    std::string GetDllFilePath(int levelId) const override { return GetDllFilePath(levelId, Kind::Game); }
    std::string GetAssetBundlePath(int levelId) const override { return GetAssetBundlePath(levelId, Kind::Game); }
    std::string GetGamePath(int levelId) const { return GetKindPath(levelId, Kind::Game); }
    std::string GetVideoPath(int levelId) const { return GetKindPath(levelId, Kind::Video); }
    std::string GetVideoFilePath(int levelId, const std::string& videoName) const {
        return GetVideoPath(levelId) + videoName;
    }

protected:
    std::string FolderOf(const T& pack) const override { return GetKindPath(pack.LevelId, pack.ResType); }
    std::string Identify(const T& pack) const override { return KindName(pack.ResType); }
    void TakeNew(T& pack) override {
        pack.LocalVersion = "0";
        if (IsBuiltIn(pack.LevelId)) pack.SetBuiltIn();
    }
    // One phone maker's tablets get a list of their own.
    bool MustAsk() const override {
        return this->row.course != AppType::Chinese && ToText(CallHost("GetUmConfigTag")) == "Corvent";
    }

private:
    const int& builtInLevels;
};

class LevelResService : public LevelCatalogue<LevelResInfo>, public Service<LevelResService> {
public:
    LevelResService();
    std::string GetCommonPath(int id) const { return GetKindPath(id, LevelResType::Common); }
    std::string GetRecognizePath(int id) const { return GetKindPath(id, LevelResType::Recognize); }
    std::string GetStudyPath(int id) const { return GetKindPath(id, LevelResType::Study); }
    std::string GetPractisePath(int id) const { return GetKindPath(id, LevelResType::Practise); }
    std::string GetWritePath(int id) const { return GetKindPath(id, LevelResType::Write); }

protected:
    void TakeNew(LevelResInfo& pack) override;
    void TakeKnown(LevelResInfo& own, const LevelResInfo& server) override;
};

class EnglishLevelResService : public LevelCatalogue<EnglishLevelResInfo>, public Service<EnglishLevelResService> {
public:
    EnglishLevelResService();
    std::string GetCardPath(int id) const { return GetKindPath(id, EnglishLevelResType::Card); }
    std::string GetReadPath(int id) const { return GetKindPath(id, EnglishLevelResType::Read); }
};

class MathLevelResService : public LevelCatalogue<MathLevelResInfo>, public Service<MathLevelResService> {
public:
    MathLevelResService();
};

// For files of a pack that couldn't be loaded: they are assumed to be damaged.
class AppCrashCache {
public:
    // Marks the pack that the file belongs to, so that it is fetched again the next time it is opened.
    static void CheckFile(const std::string& failedPath);

    enum class Moudle { None, Recognize, Study, Practise, Write };
    static inline Moudle moudle = Moudle::None;  // the literacy module that was entered last
};
