/*
 * Keeps the records of packs in step with the files on the device and the versions on the server.
 * Catalogues register themselves while they exist, so that a damaged file can be traced to its
 * pack from its path alone. After a list is merged, TakeServerFile has noted the replaced zip, and
 * CheckVersion deletes it and asks for the new one.
 */
#include "content/pack_catalogue.h"

#include "base/pack_inventory.h"
#include "base/path_helper.h"
#include "engine/run/folders.h"
#include "engine/video/video_player.h"

namespace {

std::vector<PackFolders*> catalogues;  // those in use

// Its constructor runs at program start and lets the video player report damaged files without
// knowing the catalogues.
struct Installation {
    Installation() { FilmComponent::damaged = &PackFolders::FetchAgain; }
} installation;

}  // namespace

std::string FileNameOf(const std::string& url) {
    // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole text is taken.
    auto name = url.substr(url.rfind('/') + 1);
    return IsPlainFileName(name) ? name : "";
}

PackFolders::PackFolders(const CatalogueRow& row) : row(row) { catalogues.push_back(this); }
PackFolders::~PackFolders() { std::erase(catalogues, this); }

void PackFolders::FetchAgain(const std::string& damagedFile) {
    auto file = PathOfAddress(damagedFile);
    if (file.starts_with(Folders::Packaged())) return;
    for (auto* catalogue : catalogues)
        if (catalogue->MarkDamaged(file)) return;
}

void PackFolders::CheckFiles(ResInfo& pack, const std::string& zip, const std::string& folder) const {
    // Must come first: a pack that loses its unpacked state here needs its zip again below.
    if (pack.IsUnZiped && !IsBuiltIn(pack.LevelId) && !PackInventory::IsWhole(folder)) pack.IsUnZiped = false;
    // While an update is pending, the folder holds the old version and can't stand in for the new
    // zip.
    bool isUnpacked = pack.IsUnZiped && !pack.UpdateLevel;
    if (pack.IsDownloaded() && !isUnpacked && !FileExists(zip)) pack.DownloadStatus = DownloadStatus::WaitDownload;
}

std::string PackFolders::GetModulePath() const {
    return PathHelper::GetSaveDirectory(GetCourse()) + ModuleName() + "/";
}
std::string PackFolders::GetItemPath(int itemId) const {
    return GetModulePath() + (itemId ? "Item" + std::to_string(itemId) + "/" : "");
}
std::string PackFolders::GetAssetBundleThumbnailFilePath(int itemId, const std::string& fileName) const {
    return GetItemPath(itemId) + "thumbnail_android/" + fileName;
}
std::string PackFolders::GetDownloadSavePath(const std::string& fileUrl) const {
    auto name = FileNameOf(fileUrl);
    return name.empty() ? "" : GetModulePath() + name;
}

void PackFolders::TakeServerFile(ResInfo& own, const ResInfo& server) const {
    // Must come before LevelFile is overwritten, or the old zip's name is lost.
    if (own.LevelFile != server.LevelFile) own.PreLevelFile = own.LevelFile;
    own.LevelFile = server.LevelFile;
    own.Version = server.Version;
    own.SizeByte = server.SizeByte;
}

bool PackFolders::CheckVersion(ResInfo& pack) const {
    auto number = [this](const std::string& version) {
        double value = 0;
        ParseNumber(version, value);
        return std::max(value, row.leastVersion);
    };
    // Versions compare as decimal numbers, so "1.10" equals "1.1" and is lower than "1.9".
    if (number(pack.Version) <= number(pack.LocalVersion)) return false;
    if (pack.IsUnZiped) pack.UpdateLevel = true;
    DeleteZip(FileNameOf(pack.PreLevelFile));
    pack.PreLevelFile.clear();
    pack.DownloadStatus = DownloadStatus::WaitDownload;
    // The other courses use the old version until the new one has arrived.
    if (row.course == AppType::Chinese) pack.IsUnZiped = false;
    return true;
}

void PackFolders::DeleteZip(const std::string& name) const {
    // An empty name would make the path the folder itself, and all of it would be deleted.
    if (name.empty()) return;
    for (auto& folder : ZipFolders())
        for (auto& file : {folder + name, folder + name + ".temp"})
            if (auto deleted = DeleteTree(file); !deleted)
                LogError("Delete " + file + " error:" + deleted.Error().details);
}

void PackFolders::DeleteLeftovers(const std::function<bool(const std::string&)>& isNeeded) const {
    for (auto& folder : ZipFolders())
        for (auto& name : ListFiles(folder, "*.zip*")) {
            // Cuts "7.zip.temp" to "7.zip", so a partial download is judged by the zip it belongs
            // to.
            auto zip = name.substr(0, name.find(".zip") + 4);
            if (!isNeeded(zip)) DeleteZip(zip);
        }
}
