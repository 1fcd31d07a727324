/*
 * Lists, sends and replaces the packs, which are zip files at shelf/name/file below one folder.
 * ListPacks turns those places into addresses, and SendPack maps the rest of such an address back
 * to the file. TakePack swaps one zip for an uploaded one. Nothing is cached between calls: each
 * reads the folders anew, so a replaced pack shows up in the next list.
 */
#include "standin/packs.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/io/hashes.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "standin/tables.h"

namespace standin {

std::string PacksFolder() {
    auto named = Deployment("packs");
    if (!named.empty()) return named;
    // If the link can't be read, the path is empty and the result is "packs" in the working
    // directory.
    std::error_code none;
    return std::filesystem::read_symlink("/proc/self/exe", none).parent_path() / "packs";
}

namespace {

constexpr size_t kPiece = 1 << 20;

// Owns the handle and closes it once, so share it by pointer: a copy would close the same handle
// again. The length stays -1 for whatever isn't a readable regular file.
struct OpenFile {
    explicit OpenFile(const std::string& path) : handle(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {
        struct stat info {};
        if (handle >= 0 && fstat(handle, &info) == 0 && S_ISREG(info.st_mode)) length = info.st_size;
    }
    ~OpenFile() {
        if (handle >= 0) close(handle);
    }
    int handle;
    int64_t length = -1;
};

// Only plain names between the slashes, so that the path can't leave the folder.
bool IsInside(const std::string& path) {
    auto parts = Split(path, "/");
    return std::all_of(parts.begin(), parts.end(), [](auto& part) { return IsPlainFileName(part); });
}

constexpr const char *kOnePack = "about.tsv", *kManyPacks = "packs.tsv";

// Returns the catalogue entries of the packs in a folder; `file` is the name of the zip file.
Json PacksIn(const std::string& folder) {
    // A folder with packs.tsv may hold several packs, and the table names their files. Otherwise
    // the folder has one zip described by about.tsv, and without a zip it adds nothing to the
    // list.
    if (FileExists(folder + kManyPacks)) return ReadTableFile(folder + kManyPacks);
    auto files = ListFiles(folder, "*.zip");
    if (files.empty()) return Json::array();
    auto pack = ReadRecordFile(folder + kOnePack);
    pack["file"] = files[0];
    return Json::array({std::move(pack)});
}

double ModifiedAt(const std::string& path) {
    struct stat info {};
    return stat(path.c_str(), &info) == 0 ? double(info.st_mtim.tv_sec) + double(info.st_mtim.tv_nsec) / 1e9 : 0;
}

Json Exchange(const std::string& folder, const std::string& oldFile, const std::string& zip) {
    // The name comes from the contents, so sending the same zip again changes nothing and still
    // succeeds.
    auto file = ObjectStoreHashOf(zip) + ".zip";
    if (file == oldFile) return "success";
    // The order matters: first the new zip, then the table that names it, and the old zip goes
    // last. If a write fails, the old zip is still there.
    bool isSaved = bool(WriteFile(folder + file, zip));
    if (auto table = ReadFile(folder + kManyPacks); isSaved && table) isSaved = bool(WriteFile(folder + kManyPacks, Replace(*table, oldFile, file)));
    if (!isSaved) throw Refusal{"资源包保存失败", 500};
    (void)DeleteTree(folder + oldFile);
    return "success";
}

}  // namespace

Json ListPacks(const std::string& shelf) {
    auto packs = Json::array();
    auto top = PacksFolder() + "/" + shelf + "/";
    for (auto& name : ListFolders(top))
        for (auto& pack : PacksIn(top + name + "/")) {
            // Relative to the shelf, so that it serves for the address as well as for the file on
            // disk.
            auto file = name + "/" + pack["file"].get<std::string>();
            pack["file"] = Deployment("host.packs") + "packs/" + shelf + "/" + file;
            pack["size_byte"] = FileSize(top + file).ValueOr(0);
            pack["ver"] = fmt::format("{:.3f}", ModifiedAt(top + file));  // changes with the file, so that families download it again
            packs.push_back(std::move(pack));
        }
    return packs;
}

// A folder's time changes when an entry is added, removed or renamed in it, as Exchange does, but
// not when a file is rewritten in place. An empty shelf gives 0.
int64_t PacksChangedAt(const std::string& shelf) {
    double newest = 0;
    auto folder = PacksFolder() + "/" + shelf + "/";
    for (auto& name : ListFolders(folder)) newest = std::max(newest, ModifiedAt(folder + name));
    return int64_t(newest);
}

Json TakePack(Call& call) {
    auto sent = call.files.find("data");
    // Zip files with contents begin with "PK"; this keeps other uploads from replacing a pack.
    if (sent == call.files.end() || !sent->second.content.starts_with("PK")) throw Refusal{"没有收到资源包", 400};
    auto shelf = PacksFolder() + (call["type"] == "test" ? "/literacy/tests/" : "/literacy/levels/");
    for (auto& name : ListFolders(shelf))
        for (auto& pack : PacksIn(shelf + name + "/"))
            if (pack["package_id"] == call.Number("package_id")) return Exchange(shelf + name + "/", pack["file"], sent->second.content);
    throw Refusal{"没有这个资源包", 404};
}

void SendPack(Call& call) {
    // A path that would leave the folder becomes an empty one, which can't be opened, so it ends
    // in the same 404 as a missing file.
    auto file = std::make_shared<OpenFile>(IsInside(call.rest) ? PacksFolder() + "/" + call.rest : "");
    if (file->length < 0) {
        call.response.status = 404;
        return;
    }
    auto& ranges = const_cast<httplib::Request&>(call.request).ranges;  // the library has parsed the ranges, and serves them as well
    // A file of 1000 bytes ends at byte 999, so a range from 1000 on gets a 416. The ranges are
    // cleared so that the library doesn't apply them to this answer.
    if (!ranges.empty() && ranges[0].first >= file->length) {
        ranges.clear();
        call.response.set_header("Content-Range", "bytes */" + std::to_string(file->length));
        call.response.status = 416;
        return;
    }
    // The lambda shares ownership of the file, since the library calls it after SendPack has
    // returned.
    call.response.set_content_provider(size_t(file->length), "application/zip", [file](size_t offset, size_t length, httplib::DataSink& sink) {
        thread_local std::vector<char> piece(kPiece);
        // Sends at most 1 MiB for each call, and the library asks again from the next offset. A
        // read error or an early end returns false, which stops the transfer.
        auto count = pread(file->handle, piece.data(), std::min(length, kPiece), off_t(offset));
        return count > 0 && sink.write(piece.data(), size_t(count));
    });
}

// Turns a name such as "eagle" into the address of pictures/eagle.svg. Each row must have text in
// all the given columns.
Json WithPictures(Json rows, std::initializer_list<const char*> columns) {
    for (auto& row : rows)
        for (auto* column : columns) row[column] = Deployment("host.packs") + "pictures/" + row[column].get<std::string>() + ".svg";
    return rows;
}
void SendPicture(Call& call) { call.SendFile(Folders::Assets() + "/pictures", call.rest, "image/svg+xml"); }

}  // namespace standin
