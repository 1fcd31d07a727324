#include "content/unpacking.h"

#include <fcntl.h>
#include <chrono>
#include <cstdio>

#include "base/file_util.h"
#include "base/pack_inventory.h"
#include "engine/run/folders.h"

namespace {

std::map<std::string, Async<Result<>>> underWay;  // by folder
std::string run;                                  // begins the names of this run's folders; those of earlier runs are deleted
int places = 0;
StepHook forget(Phase::Shutdown, [] {
    underWay.clear();
    run.clear();
});

std::string TemporaryFolder() { return Folders::Persistent() + "/unpacking/"; }

// If the program is killed at any moment, either the old or the new folder is in place.
Result<> Replace(const std::string& folder, const std::string& by) {
    if (!FolderExists(folder)) return MoveFile(by, folder);
    if (renameat2(AT_FDCWD, by.c_str(), AT_FDCWD, folder.c_str(), RENAME_EXCHANGE) != 0) {  // not every file system can swap
        if (auto deleted = DeleteTree(folder); !deleted) return deleted;
        return MoveFile(by, folder);
    }
    return DeleteTree(by);
}

// Packs bring code that will run: a zip is only unpacked if its content is what the server has announced.
Result<> CheckZip(const std::string& zip) {
    if (FileUtil::CheckZipMd5(zip)) return {};
    (void)DeleteTree(zip);
    return Failure{"文件完整性校验失败", zip};
}

Result<> UnpackZip(const std::string& zip, const std::string& folder, const std::string& beside) {
    auto done = CheckZip(zip);
    if (done) done = FileUtil::UnpackFiles(zip, beside);
    if (done) done = PackInventory::Write(zip, beside);
    if (done) done = FlushTree(beside);  // before the catalogue calls it ready
    if (done) done = MakeFolders(folder.substr(0, folder.rfind('/', folder.size() - 2)));
    if (done) done = Replace(folder.substr(0, folder.size() - 1), beside);
    if (!done) (void)DeleteTree(beside);
    return done;
}

void Finish(const Pack& pack, const Result<>& done) {
    if (!done) {
        pack->DownloadStatus = DownloadStatus::WaitDownload;
        pack.save();
        return;
    }
    pack->IsUnZiped = true;
    pack->LocalVersion = pack.version;
    pack->UpdateLevel = !pack->IsDownloaded();  // a newer one has appeared meanwhile
    if (!pack.save()) return;                   // the next start unpacks it again
    pack.dropZip();
}

}  // namespace

void DeleteTemporaryLeftovers() {
    if (!run.empty()) return;
    run = std::to_string(std::chrono::system_clock::now().time_since_epoch().count()) + "-";
    for (auto& left : ListFolders(TemporaryFolder())) OnWorker([path = TemporaryFolder() + left] { (void)DeleteTree(path); });
}
std::string NewTemporaryPath() {
    DeleteTemporaryLeftovers();
    return TemporaryFolder() + run + std::to_string(++places);
}

Task<> WaitForUnpacking() {
    while (!underWay.empty()) (void)co_await Async<Result<>>(underWay.begin()->second);
}

Async<Result<>> Unpack(const Pack& pack) {
    auto [job, isNew] = underWay.try_emplace(pack.folder);
    Async<Result<>> result = job->second;
    if (!isNew) return result;
    OnWorker([pack, result, beside = NewTemporaryPath()] {
        auto done = UnpackZip(pack.zip, pack.folder, beside);
        OnMainThread([pack, result, done] {
            underWay.erase(pack.folder);
            Finish(pack, done);
            result.Resolve(done);
        });
    });
    return result;
}
