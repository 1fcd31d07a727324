#pragma once
#include <sys/types.h>

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/result.h"

// Files, for any thread. Paths may also be "file://…" addresses. Failures are returned with their reason; nothing throws.
namespace engine {

// True for the plain name of a file in a folder, false for anything that leads elsewhere ("", "..", "a/b"). Every text
// from a server or pack must pass this check before it becomes a part of a path.
bool IsPlainFileName(std::string_view name);

// The path behind a "file://…" address; every other text stays as it is.
std::string PathOfAddress(std::string_view addressOrPath);

bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);
Result<int64_t> FileSize(const std::string& path);

Result<std::string> ReadFile(const std::string& path);
// Writes beside the file, flushes, renames: after a crash there is either the old or the new file, complete. A folder
// in the place of a file is moved aside (".broken"), here and below.
Result<> WriteFile(const std::string& path, std::string_view bytes, mode_t mode = 0644);

// Names in natural order. The pattern may contain "*" and "?".
std::vector<std::string> ListFiles(const std::string& folder, const std::string& pattern = "*");
std::vector<std::string> ListFolders(const std::string& folder);

Result<> MakeFolders(const std::string& path);
Result<> CopyTree(const std::string& from, const std::string& to);  // a file, or a folder with everything in it; replaces existing files
Result<> MoveFile(const std::string& from, const std::string& to);  // replaces an existing file
Result<> FlushTree(const std::string& path);                        // to the disk, with everything below it
Result<> DeleteTree(const std::string& path);                       // a missing one counts as deleted
// Deletes the half-written files that killed programs have left below the folder.
void DeleteUnfinished(const std::string& folder);

// The reason of the last failed system call (errno). `IsDiskFull` recognises a full disk by the failure's texts.
Failure FileFailure(const std::string& path);
bool IsDiskFull(const Failure& failure);

// A file that grows at its end, such as a download that may be interrupted.
class AppendedFile {
public:
    static Result<AppendedFile> Open(const std::string& path);  // creates it if it is missing
    AppendedFile(AppendedFile&& other) noexcept;
    AppendedFile& operator=(AppendedFile&& other) noexcept;
    ~AppendedFile();

    int64_t Length() const { return length; }
    Result<> Write(std::string_view bytes);  // all of them or none
    Result<> CutTo(int64_t newLength);
    Result<> Close();  // closing twice is fine

private:
    AppendedFile(std::string path, int file, int64_t length);

    std::string path;
    int file = -1;
    int64_t length = 0;
};

}  // namespace engine
