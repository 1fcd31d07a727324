/*
 * Keeps the Pinyin course's catalogue: where a level's files lie, which record describes a pack,
 * and what is fetched in the background. Lookups of level files end in Locate, which weighs the
 * record's LocalVersion against BuiltInVersion to choose between the packaged copy and a fetched
 * one. For the background, DownloadLevelBehaviour picks records from the list and hands them to
 * DownloadLevelServiceSpell, which turns them into packs and judges by the network whether it may
 * work. The list has to be loaded before that: BackgroundDownloadRes does nothing with an empty
 * one.
 */
#include "content/spell_catalogue.h"

#include "base/path_helper.h"
#include "engine/io/preferences.h"
#include "engine/net/http.h"
#include "engine/run/folders.h"
#include "engine/system/device.h"

SC_CLASS(DownloadLevelBehaviour, Component, BackgroundDownloadRes, StopBgDownload, CheckVersion)

namespace {

const std::string kNoModule;
const CatalogueRow kPinyin{AppType::Spell, &kNoModule, Stamp::Res, "v1/res", "LevelResList.txt", 1};
constexpr BackgroundDownload::Rules kRules{AppType::Spell, false, false, 2};

using Kind = LevelResTypeSpell;
// ZipFolders and InitResPath go by this list. A new kind also needs its case in
// GetLevelResDirectory.
constexpr Kind kKinds[] = {Kind::Game, Kind::Exam, Kind::Read, Kind::Spell, Kind::Video, Kind::Write};

// Locate compares fetched packs with these versions, so they have to match what is packaged under
// PinYin/res.
double BuiltInVersion(Kind kind) {
    if (kind == Kind::Write) return AppConstSpell::BundleRes_Level1_Write_Version_Android;
    return kind == Kind::Video ? AppConstSpell::BundleRes_Level1_Video_Version_Android
                               : AppConstSpell::BundleRes_Level1_Version_Android;
}

}  // namespace

// ---------- Folders

LevelResListServiceSpell::LevelResListServiceSpell() : ResService(kPinyin) { InitResPath(); }

void LevelResListServiceSpell::InitResPath() const {
    for (auto& folder : ZipFolders())
        if (auto made = MakeFolders(folder); !made) LogError(made.Error().details);
}

std::string LevelResListServiceSpell::GetModulePath() const { return PathHelperSpell::GetSaveDirectory(); }
std::string LevelResListServiceSpell::GetConfigPath() const { return PathHelperSpell::GetConfigPath(); }

std::string LevelResListServiceSpell::GetLevelResDirectory(Kind kind) {
    switch (kind) {
        case Kind::Game: return AppConstSpell::LevelGameDirectory;
        case Kind::Spell: return AppConstSpell::LevelSpellDirectory;
        case Kind::Write: return AppConstSpell::LevelWriteDirectory;
        case Kind::Read: return AppConstSpell::LevelReadDirectory;
        case Kind::Video: return AppConstSpell::LevelVideoDirectory;
        case Kind::Exam: return AppConstSpell::LevelExamDirectory;
        default: return {};
    }
}
std::string LevelResListServiceSpell::GetLevelResPath(Kind kind) const {
    return GetModulePath() + GetLevelResDirectory(kind) + "/";
}
std::string LevelResListServiceSpell::FolderOf(const LocalLevelResInfo& pack) const {
    return GetLevelResPath(pack.ResType) + pack.LevelIdentify() + "/";
}
std::string LevelResListServiceSpell::ZipPath(const LocalLevelResInfo& pack) const {
    auto name = FileNameOf(pack.LevelFile);
    // Without a file name the path would be that of the folder itself, so the result is left
    // empty.
    return name.empty() ? "" : GetLevelResPath(pack.ResType) + name;
}
std::vector<std::string> LevelResListServiceSpell::ZipFolders() const {
    std::vector<std::string> folders;
    for (auto kind : kKinds) folders.push_back(GetLevelResPath(kind));
    return folders;
}

std::string LevelResListServiceSpell::GetResourcePath(int levelId, Kind kind, const std::string& fileName) {
    return Locate(levelId, kind, "resource_android/" + fileName);
}
std::string LevelResListServiceSpell::GetVideoPath(int levelId, const std::string& videoName) {
    return Locate(levelId, Kind::Video, videoName);
}
std::string LevelResListServiceSpell::GetLevelDllPath(int levelId) {
    return Locate(levelId, Kind::Game, "dll/VomProject.dll");
}
bool LevelResListServiceSpell::CheckVideoInBundle(int levelId, const std::string& videoName) {
    // Tells which copy Locate chose, not whether the video exists there.
    return GetVideoPath(levelId, videoName).starts_with(Folders::Packaged());
}

// A built-in level is used until a newer version has been fetched.
std::string LevelResListServiceSpell::Locate(int levelId, Kind kind, const std::string& inLevelFolder) {
    auto path = GetLevelResDirectory(kind) + "/Level" + std::to_string(levelId) + "/" + inLevelFolder;
    auto fetched = GetModulePath() + path;
    // Other levels have one possible place, returned even if nothing is there yet. For built-in
    // ones GetResInfo makes a record if need be, so the pointer used below isn't null.
    if (!IsBuiltIn(levelId)) return fetched;
    double version = 0;
    ParseNumber(GetResInfo(levelId, kind)->LocalVersion, version);
    // A fetched copy must be strictly newer and also be there. If the packaged version were 3, a
    // LocalVersion of "4" with the file on the disk would give the fetched path; "3", or "4"
    // without the file, gives the packaged one.
    bool isNewer = version > BuiltInVersion(kind) && (FileExists(fetched) || FolderExists(fetched));
    return isNewer ? fetched : Folders::Packaged() + "/PinYin/res/" + path;
}

// ---------- Records

std::shared_ptr<LocalLevelResInfo> LevelResListServiceSpell::GetResInfo(int levelId, Kind kind) {
    auto found = Find([&](auto& pack) { return pack.LevelId == levelId && pack.ResType == kind; });
    if (found || !IsBuiltIn(levelId)) return found;
    // This record doesn't join the list: the next call makes another, and changes to this one are
    // lost with it.
    auto builtIn = std::make_shared<LocalLevelResInfo>();
    builtIn->LevelId = levelId;
    builtIn->ResId = "0";
    builtIn->Version = "1.0";
    builtIn->ResType = kind;
    builtIn->SetBuiltIn();
    return builtIn;
}

void LevelResListServiceSpell::TakeNew(LocalLevelResInfo& pack) {
    pack.LocalVersion = "0";
    if (IsBuiltIn(pack.LevelId)) pack.SetBuiltIn();
}

// Other editions of the program get the packs for a fixed version.
std::string LevelResListServiceSpell::ListPath() const {
    auto version = HomeCourse().type == AppType::Spell ? Device::Get().appVersion : "6.8";
    return std::string(row.path) + "?platform=android&framework_ver=" + version + "&status=";
}

// The files are added after the base is built, because their paths depend on the record. Locate
// therefore picks the packaged or the fetched copy now, not when the step runs. `pack` is copied
// into the base, not moved, as the body still reads it.
FileExistQueueItemPinYin::FileExistQueueItemPinYin(Pack pack, bool canSkin, const std::string& fileName)
    : FileExistStep(pack, canSkin, {}) {
    auto& levels = LevelResListServiceSpell::getInstance();
    // The cast isn't checked: the pack must come from the Pinyin catalogue.
    auto& level = static_cast<const LocalLevelResInfo&>(*pack.record);
    files.push_back({levels.GetResourcePath(level.LevelId, level.ResType, fileName), "检测关卡资源数据包失败，点击后重新下载"});
    if (level.ResType == LevelResTypeSpell::Game)
        files.push_back({levels.GetLevelDllPath(level.LevelId), "检测关卡资源数据包Dll文件失败，点击后重新下载"});
}

// ---------- In the background

DownloadLevelServiceSpell::DownloadLevelServiceSpell() : BackgroundDownload(kRules) {}

std::vector<Pack> DownloadLevelServiceSpell::PacksOf(const Record& pack) {
    return {LevelResListServiceSpell::getInstance().ResService::GetPack(pack)};
}

bool DownloadLevelServiceSpell::IsAllowed(bool) const {
    auto reach = Network::Reachability();
    bool usesMobileData = Preferences::GetInt(AppConstSpell::UserDefault_Setting4GBgDownload, 0) != 0;
    // Mobile data also needs the setting, which counts as off until it is stored. The argument
    // makes no difference.
    return reach == Reach::Local || (reach == Reach::Mobile && usesMobileData);
}

Task<> DownloadLevelBehaviour::RequestCacheTime() {
    co_await CacheTimeService::Of(AppType::Spell).RequestCacheTime();
    // Started without waiting for its end, so it doesn't delay the request for the catalogue.
    if (requestLevelList) Start(requestLevelList());
    (void)co_await LevelResListServiceSpell::getInstance().RequestResList();  // the old list will do
}

void DownloadLevelBehaviour::BackgroundDownloadRes(bool mainScenLoad) {
    auto& downloads = DownloadLevelServiceSpell::getInstance();
    auto& packs = LevelResListServiceSpell::getInstance().GetList();  // empty at the very first start
    if (Preferences::GetInt(AppConstSpell::UserDefault_Background_Download, 1) == 0 || downloads.IsDownloading || packs.empty()) return;
    // Stands after the tests above, so that a call with an empty list doesn't use up the main
    // scene's single turn.
    if (mainScenLoad && std::exchange(isLoadedForMainScene, true)) return;
    int studying = studyingLevel ? studyingLevel() : 1;
    CheckVersion(studying);
    for (auto& pack : packs) {
        int level = pack->LevelId;
        // Levels 2 to 10 are near for everyone, 11 to 15 from level 6 on, later ones from level 11
        // on. With studying at 6, level 12 passes (6 >= 6) and level 16 doesn't (6 < 11).
        bool isNear = level >= 2 && (level <= 10 || studying >= (level <= 15 ? 6 : 11));
        if (level == 1 && AppConstSpell::Is_LoadRes_Local_Level1) isNear = true;
        if (isNear && !pack->IsDownloaded() && !pack->LevelFile.empty() && !pack->IsNoBgDownload)
            downloads.AddItem(pack);
    }
    downloads.StartDownload();
}

// Puts packs with news into the download service but doesn't start it; BackgroundDownloadRes does
// that afterwards.
void DownloadLevelBehaviour::CheckVersion(int curStudyLevel) {
    auto& levels = LevelResListServiceSpell::getInstance();
    bool hasNews = false;
    for (auto& pack : levels.GetList()) {
        // Far levels are skipped before CheckVersionOf sees them, so they bring no news until
        // level 10 is reached.
        if ((curStudyLevel < 10 && pack->LevelId >= 16) || !levels.CheckVersionOf(*pack)) continue;
        hasNews = true;
        // A pack that is barred from the background still counts as news, so the list is saved for
        // it too.
        if (!pack->IsNoBgDownload) DownloadLevelServiceSpell::getInstance().AddItem(pack);
    }
    if (hasNews) levels.SaveConfig();
}
