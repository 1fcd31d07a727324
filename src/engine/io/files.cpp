/*
 * Reads, writes, lists, moves and deletes files through POSIX calls and std::filesystem. Most
 * operations first ask `FileFence`, then make the system call and turn its error code into a
 * `Failure`. Operations on whole trees ask for every entry they walk through, by way of
 * `MayWriteTree`. `WriteFile` works on a temporary neighbour of the target, whose name
 * `DeleteUnfinished` must be able to recognise, while `AppendedFile` holds one descriptor open and
 * remembers the length up to which its content is complete.
 */
#include "engine/io/files.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/io/file_fence.h"
#include "engine/io/files_read.h"
#include "engine/net/address.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kFileScheme = "file://";
// `IsDiskFull` searches failures for these two texts, so `FailureOf` has to put them in unchanged.
constexpr std::string_view kDiskFull = "Disk full", kDiskFullForPeople = "存储空间不足，请先释放存储空间！";

Failure FailureOf(int error, const std::string& path) {
    bool full = error == ENOSPC || error == EDQUOT;
    std::string reason = full ? std::string(kDiskFull) : std::strerror(error);
    return {full ? std::string(kDiskFullForPeople) : "文件读写失败。", reason + ": " + path};
}

// `write` may take only a part of the bytes, so the rest is offered again until nothing is left.
// After a failure some bytes may already be in the file, and the callers have to clean up:
// `WriteFile` deletes its temporary file, `AppendedFile::Write` cuts the file back.
Result<> WriteAll(int file, std::string_view bytes, const std::string& path) {
    while (!bytes.empty()) {
        auto written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return FileFailure(path);
        bytes.remove_prefix(size_t(written));
    }
    return {};
}

Result<> WriteNewFile(const std::string& path, std::string_view bytes, mode_t mode) {
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
    if (file < 0) return FileFailure(path);
    auto written = WriteAll(file, bytes, path);
    // A failed write skips the flush but not the close, and the first failure is the one that is
    // returned. The flush has to come before the caller's rename, or a crash could leave the new
    // name with incomplete content.
    if (written && fdatasync(file) != 0) written = FileFailure(path);
    if (close(file) != 0 && written) written = FileFailure(path);
    return written;
}

// Whether the file or folder `from`, with everything in it, may be written at `to`. Behind the fence, a folder can't be
// moved, replaced or deleted if one of the program's own files is in it.
Result<> MayWriteTree(const std::string& from, const std::string& to) {
    // Each entry is checked at the place it would have under `to`: with `from` "a" and `to` "b",
    // "a/c/d" is checked as "b/c/d". If `from` is a single file or is missing, the iterator starts
    // with an error and only `to` itself counts. Without a fence, the walk is spared.
    auto allowed = FileFence::MayWrite(to);
    if (!FileFence::IsUp()) return allowed;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(from, error), end; allowed && !error && entry != end; entry.increment(error))
        allowed = FileFence::MayWrite((fs::path(to) / entry->path().lexically_relative(from)).string());
    return allowed;
}

// Moves a folder out of the way of a file. True if there was one and it is gone.
bool MakeWay(const std::string& path) {
    std::error_code error;
    if (!fs::is_directory(path, error) || !MayWriteTree(path, path)) return false;
    LogError("a folder is in the place of a file and gets renamed: " + path);
    // A rename can't replace a folder that has something in it, so the ".broken" one of an earlier
    // time goes first.
    fs::remove_all(path + ".broken", error);
    fs::rename(path, path + ".broken", error);
    return !error;
}

// A folder that may not or can't be read gives an empty list. Links count as what they point to,
// and everything that isn't a folder counts as a file. Without flags, `fnmatch` lets "*" match
// names that begin with a dot, too.
std::vector<std::string> List(const std::string& folder, const std::string& pattern, bool folders) {
    std::vector<std::string> names;
    auto path = PathOfAddress(folder);
    if (!FileFence::MayRead(path)) return names;
    std::error_code error;
    for (fs::directory_iterator entry(path, error), end; !error && entry != end;
         entry.increment(error)) {
        std::error_code ignored;
        auto name = entry->path().filename().string();
        if (entry->is_directory(ignored) == folders && fnmatch(pattern.c_str(), name.c_str(), 0) == 0)
            names.push_back(name);
    }
    std::sort(names.begin(), names.end(), NaturalLess);
    return names;
}

Result<struct stat> Look(const std::string& address) {
    auto path = PathOfAddress(address);
    if (auto allowed = FileFence::MayRead(path); !allowed) return allowed.Error();
    struct stat info;
    if (stat(path.c_str(), &info) != 0) return FileFailure(path);
    return info;
}

Result<> OutcomeOf(const std::error_code& error, const std::string& path) {
    if (error) return FailureOf(error.value(), path);
    return {};
}

}  // namespace

Failure FileFailure(const std::string& path) { return FailureOf(errno, path); }
bool IsDiskFull(const Failure& failure) {
    return failure.details.find(kDiskFull) != failure.details.npos || failure.message.find(kDiskFullForPeople) != failure.message.npos;
}

bool IsPlainFileName(std::string_view name) {
    if (name.empty() || name == "." || name == ".." || name.size() > 255) return false;
    // Without the cast, the bytes of non-ASCII characters would be negative where `char` is
    // signed, and would be refused as control characters.
    return std::none_of(name.begin(), name.end(), [](char c) { return c == '/' || c == '\\' || uint8_t(c) < 32; });
}

std::string PathOfAddress(std::string_view address) {
    if (!address.starts_with(kFileScheme)) return std::string(address);
    // Most of the program puts the scheme before an unencoded path, so a "%" in it is first taken literally.
    std::string plain(address.substr(kFileScheme.size()));
    struct stat info;
    return stat(plain.c_str(), &info) == 0 ? plain : PercentDecode(plain);
}

bool FileExists(const std::string& path) {
    auto found = Look(path);
    return found && !S_ISDIR(found->st_mode);
}
bool FolderExists(const std::string& path) {
    auto found = Look(path);
    return found && S_ISDIR(found->st_mode);
}
Result<int64_t> FileSize(const std::string& path) {
    auto found = Look(path);
    if (!found) return found.Error();
    return int64_t(found->st_size);
}

Result<std::string> ReadFile(const std::string& address) {
    std::string path = PathOfAddress(address);
    if (auto allowed = FileFence::MayRead(path); !allowed) return allowed.Error();
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return FileFailure(path);
    struct stat info;
    // For a file of 10 bytes the buffer has 11: the first read fills 10, and the second finds the
    // end with the one byte left, without a resize. If `fstat` fails, the buffer starts empty and
    // grows in the loop.
    std::string bytes(fstat(file, &info) == 0 ? size_t(info.st_size) + 1 : 0, 0);  // the spare byte saves growing it at the end
    size_t length = 0;
    for (;;) {
        if (length == bytes.size()) bytes.resize(length + 4096);  // the file has grown, or reports no length
        auto count = read(file, bytes.data() + length, bytes.size() - length);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) {
            // The failure is made before the close, which could change `errno`.
            auto failure = FileFailure(path);
            close(file);
            return failure;
        }
        if (count == 0) break;
        length += size_t(count);
    }
    close(file);
    FilesRead::Add(path);  // listed folders aren't added: the build would run again for every new file in them
    bytes.resize(length);
    return bytes;
}

Result<> WriteFile(const std::string& address, std::string_view bytes, mode_t mode) {
    static std::atomic<int> number{0};  // two threads may write the same file
    std::string path = PathOfAddress(address);
    if (auto allowed = FileFence::MayWrite(path); !allowed) return allowed;
    // In the same folder, and therefore on the same file system, so that the rename replaces the
    // target in one step. The process and the counter keep simultaneous writers apart, as in
    // "list.json.812-3.new".
    std::string beside = path + "." + std::to_string(getpid()) + "-" + std::to_string(++number) + ".new";
    auto written = WriteNewFile(beside, bytes, mode);
    auto take = [&] { return rename(beside.c_str(), path.c_str()) == 0; };
    // The rename fails if a folder is in the way. Only after `MakeWay` has moved one is there a
    // second try.
    if (written && !take() && !(MakeWay(path) && take())) written = FileFailure(path);
    if (!written) unlink(beside.c_str());
    return written;
}

std::vector<std::string> ListFiles(const std::string& folder, const std::string& pattern) {
    return List(folder, pattern, false);
}
std::vector<std::string> ListFolders(const std::string& folder) { return List(folder, "*", true); }

Result<> MakeFolders(const std::string& path) {
    if (auto allowed = FileFence::MayWrite(path); !allowed) return allowed;
    std::error_code error;
    fs::create_directories(path, error);
    return OutcomeOf(error, path);
}

Result<> CopyTree(const std::string& from, const std::string& to) {
    std::error_code error;
    auto source = PathOfAddress(from);
    auto allowed = FileFence::MayRead(source);
    if (allowed) allowed = MayWriteTree(source, to);
    if (!allowed) return allowed;
    // `fs::copy` doesn't create the folders above a single file.
    if (!fs::is_directory(source)) fs::create_directories(fs::path(to).parent_path(), error);
    // Folders are merged: files in the target that the source doesn't have stay there.
    fs::copy(source, to, fs::copy_options::recursive | fs::copy_options::overwrite_existing, error);
    return OutcomeOf(error, from + " → " + to);
}

Result<> MoveFile(const std::string& from, const std::string& to) {
    // A move also takes the files away from their old place, so both places have to be allowed.
    auto allowed = MayWriteTree(from, from);
    if (allowed) allowed = MayWriteTree(from, to);
    if (!allowed) return allowed;
    std::error_code error;
    if (!fs::is_directory(from, error)) MakeWay(to);
    fs::rename(from, to, error);
    // A rename can't cross file systems. Then the tree is copied, and the source is deleted only
    // after the whole copy has succeeded; if copying fails, the source is still complete, but
    // parts of the copy may remain.
    if (error != std::errc::cross_device_link) return OutcomeOf(error, from + " → " + to);
    auto copied = CopyTree(from, to);
    return copied ? DeleteTree(from) : copied;
}

Result<> FlushTree(const std::string& path) {
    if (auto allowed = FileFence::MayWrite(path); !allowed) return allowed;
    auto flush = [](const std::string& one) -> Result<> {
        int file = open(one.c_str(), O_RDONLY | O_CLOEXEC);
        if (file < 0) return FileFailure(one);
        Result<> done = fsync(file) == 0 ? Result<>() : FileFailure(one);
        close(file);
        return done;
    };
    std::error_code error;
    // The folders are flushed as well as the files, because the names of new files are stored in
    // them. Links are skipped, since opening one would flush its target, which may be somewhere
    // else.
    Result<> done = flush(path);
    for (fs::recursive_directory_iterator entry(path, error), end; done && !error && entry != end; entry.increment(error))
        if (!entry->is_symlink()) done = flush(entry->path().string());
    return done ? OutcomeOf(error, path) : done;
}

Result<> DeleteTree(const std::string& path) {
    if (auto allowed = MayWriteTree(path, path); !allowed) return allowed;
    std::error_code error;
    fs::remove_all(path, error);
    return OutcomeOf(error, path);
}

void DeleteUnfinished(const std::string& folder) {
    auto own = "." + std::to_string(getpid()) + "-";  // files that this process is writing
    std::error_code error;
    fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error);
    for (fs::recursive_directory_iterator end; !error && entry != end; entry.increment(error)) {
        auto name = entry->path().filename().string();
        std::error_code ignored;
        // The pattern follows the names that `WriteFile` makes. In process 812,
        // "list.json.812-3.new" stays because it contains ".812-", while "list.json.700-3.new" is
        // deleted. A file that can't be removed doesn't stop the walk.
        if (fnmatch("*.[0-9]*-[0-9]*.new", name.c_str(), 0) == 0 && name.find(own) == name.npos) fs::remove(entry->path(), ignored);
    }
}

// ---------- A file that grows

AppendedFile::AppendedFile(std::string path, int file, int64_t length)
    : path(std::move(path)), file(file), length(length) {}
// The -1 keeps the destructor of `other` from closing the descriptor that has moved here.
AppendedFile::AppendedFile(AppendedFile&& other) noexcept
    : path(std::move(other.path)), file(std::exchange(other.file, -1)), length(other.length) {}
// The file that was open here goes to `other` and is closed when that is destroyed.
AppendedFile& AppendedFile::operator=(AppendedFile&& other) noexcept {
    std::swap(path, other.path);
    std::swap(file, other.file);
    std::swap(length, other.length);
    return *this;
}
AppendedFile::~AppendedFile() {
    if (file >= 0) close(file);
}

Result<AppendedFile> AppendedFile::Open(const std::string& path) {
    if (auto allowed = FileFence::MayWrite(path); !allowed) return allowed.Error();
    MakeWay(path);
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0644);
    if (file < 0) return FileFailure(path);
    // With O_APPEND the writes go to the end wherever the position is, so the seek only finds out
    // the length.
    return AppendedFile(path, file, lseek(file, 0, SEEK_END));
}

Result<> AppendedFile::Write(std::string_view bytes) {
    // If the length is 100 and the disk is full after 30 of 50 bytes, the file is cut back to 100,
    // so that a later attempt continues after complete content. The caller gets the failure of the
    // write, even if cutting fails, which is only logged.
    auto written = WriteAll(file, bytes, path);
    if (written) length += int64_t(bytes.size());
    else if (ftruncate(file, length) != 0) LogError(FileFailure(path).details);
    return written;
}

Result<> AppendedFile::CutTo(int64_t newLength) {
    // The next write continues at the new end because of O_APPEND. A length beyond the present end
    // would fill the gap with zero bytes.
    if (ftruncate(file, newLength) != 0) return FileFailure(path);
    length = newLength;
    return {};
}

Result<> AppendedFile::Close() {
    if (file < 0) return {};
    // The descriptor is forgotten before the result is known. Its number may soon belong to
    // another file, which a second close would hit.
    if (close(std::exchange(file, -1)) != 0) return FileFailure(path);
    return {};
}

}  // namespace engine
