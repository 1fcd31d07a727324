#pragma once
#include <sys/types.h>

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/result.h"

// Files, for any thread. Paths may also be written as "file://…" addresses. What fails tells why; nothing throws.
namespace engine {

// True for the name of one file in a folder, false for all that leads elsewhere ("", "..", "a/b"). Texts of servers and
// packs that become a part of a path pass this door first.
bool IsPlainFileName(std::string_view name);

// The path behind a "file://…" address; every other text stays as it is.
std::string PathOfAddress(std::string_view addressOrPath);

bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);
Result<int64_t> FileSize(const std::string& path);

Result<std::string> ReadFile(const std::string& path);
// Writes beside the file, flushes, renames: after a crash the old or the new file is there, whole. A folder that stands
// where a file belongs goes aside (".broken"), here and below.
Result<> WriteFile(const std::string& path, std::string_view bytes, mode_t mode = 0644);

// Names in natural order. The pattern knows "*" and "?".
std::vector<std::string> ListFiles(const std::string& folder, const std::string& pattern = "*");
std::vector<std::string> ListFolders(const std::string& folder);

Result<> MakeFolders(const std::string& path);
Result<> CopyTree(const std::string& from, const std::string& to);  // a file or a folder with all below it; replaces
Result<> MoveFile(const std::string& from, const std::string& to);  // replaces
Result<> FlushTree(const std::string& path);                        // onto the disk, with all below it
Result<> DeleteTree(const std::string& path);                       // what isn't there counts as deleted
// What programs that were killed have left half written below that folder.
void DeleteUnfinished(const std::string& folder);

// The reason of the last failed system call. A full disk is known by its details or by what people are told.
Failure FileFailure(const std::string& path);
bool IsDiskFull(const Failure& failure);

// A file that grows at its end, such as a download that may be interrupted.
class AppendedFile {
public:
    static Result<AppendedFile> Open(const std::string& path);  // makes it when missing
    AppendedFile(AppendedFile&& other) noexcept;
    AppendedFile& operator=(AppendedFile&& other) noexcept;
    ~AppendedFile();

    int64_t Length() const { return length; }
    Result<> Write(std::string_view bytes);  // all or nothing of them
    Result<> CutTo(int64_t newLength);
    Result<> Close();  // closing twice is fine

private:
    AppendedFile(std::string path, int file, int64_t length);

    std::string path;
    int file = -1;
    int64_t length = 0;
};

}  // namespace engine
