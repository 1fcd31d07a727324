#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/result.h"
#include "engine/io/outside_limits.h"

struct zip;

namespace engine {

struct ZipEntry {
    std::string name;  // UTF-8, with "/" between folders; a folder's name ends with one
    int64_t size = 0;  // as the archive claims

    bool IsFolder() const { return name.ends_with('/'); }
};

struct UnzipOptions {
    int64_t mostBytes = OutsideLimits::kUnzippedBytes;  // of all files together; unpacking fails beyond it
    bool replaces = true;           // false: files that are there already stay as they are
    std::function<void(int64_t done, int64_t all)> progress = {};  // bytes; on the thread that unpacks
};

struct ZippedFile {
    std::string name, content;
};
// Packs these files into an archive. The same files give the same bytes. With a password, they are encrypted.
Result<std::string> MakeZip(const std::vector<ZippedFile>& files, const std::string& password = {});

// Reads a zip archive, on any single thread. The archive needn't be trusted: unpacking fails at an entry that leads out
// of the target folder, a link, or more data than allowed.
class ZipReader {
public:
    static Result<ZipReader> Open(const std::string& path, const std::string& password = {});
    static Result<ZipReader> FromBytes(std::string bytes, const std::string& password = {});

    const std::vector<ZipEntry>& Entries() const { return entries; }  // in stored order
    Result<std::string> Read(size_t entry, int64_t mostBytes = OutsideLimits::kEntryBytes) const;

    // Creates the folders that it needs. Files written before a failure stay.
    Result<> UnpackTo(const std::string& folder, const UnzipOptions& options = {}) const;

private:
    using Archive = std::unique_ptr<zip, void (*)(zip*)>;
    using Sink = std::function<Result<>(std::string_view chunk)>;
    ZipReader(std::shared_ptr<std::string> bytes, Archive archive, std::string name);
    static Result<ZipReader> Begin(std::shared_ptr<std::string> bytes, Archive opened, const std::string& name);
    Result<> Stream(size_t entry, const Sink& sink) const;
    Failure Broken(const std::string& reason) const;

    std::shared_ptr<std::string> bytes;  // holds the data of an archive in memory
    Archive archive;
    std::string name;
    std::vector<ZipEntry> entries;
};

}  // namespace engine
