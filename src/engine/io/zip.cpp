/*
 * Packs files into a zip archive in memory and unpacks archives from disk or memory, using libzip.
 * Both ways of opening end in `Begin`, which checks the number of entries before the constructor
 * lists them. `Stream` then delivers an entry in chunks to a sink, and `Read` and `UnpackTo`
 * differ in what their sinks do with them. Limits are checked against the bytes that really
 * arrive, since the sizes in the archive are only claims.
 */
#include "engine/io/zip.h"

#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>

#include "engine/base/text.h"
#include "engine/io/file_fence.h"
#include "engine/io/files.h"
#include "engine/io/outside_limits.h"

namespace engine {
namespace {

constexpr size_t kChunk = 64 << 10;

// Fetches the raw bytes, so that `Decode` and not libzip interprets them. Backslashes are replaced
// after decoding, because in encodings such as GBK that byte can be the second half of a
// character. `StaysInside` relies on "/" being the only separator.
std::string EntryName(zip_t* archive, size_t index) {
    const char* raw = zip_get_name(archive, index, ZIP_FL_ENC_RAW);
    return Replace(Encode(Decode(raw ? raw : "")), "\\", "/");
}

// Checks the name part by part: "a/b/" splits into "a", "b" and an empty end, which is dropped.
// The others must be "." or plain file names, and a name without parts is refused.
bool StaysInside(const std::string& name) {
    auto parts = Split(name, "/");
    if (parts.back().empty()) parts.pop_back();  // a folder
    return !parts.empty() &&
           std::all_of(parts.begin(), parts.end(), [](auto& part) { return part == "." || IsPlainFileName(part); });
}

// Archives made on Unix keep the file mode in the upper 16 bits of the external attributes; for
// other systems these bits mean nothing here.
bool IsLink(zip_t* archive, size_t index) {
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
    return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

// The date of all files, in every time zone: 1 January 2000, 8 o'clock.
constexpr zip_uint16_t kDay = (2000 - 1980) << 9 | 1 << 5 | 1, kTime = 8 << 11;

// The source only borrows the content, which libzip reads when the archive is closed, so `file`
// must live until then. A name that is in the archive already makes adding fail.
bool AddTo(zip_t* archive, const ZippedFile& file, const std::string& password) {
    auto* source = zip_source_buffer(archive, file.content.data(), file.content.size(), 0);
    auto index = zip_file_add(archive, file.name.c_str(), source, ZIP_FL_ENC_UTF_8);
    if (index < 0) {
        // The archive takes over the source only when adding succeeds.
        zip_source_free(source);
        return false;
    }
    // Otherwise libzip would store the time of packing, and the bytes would differ from run to
    // run. The day packs the years since 1980, the month and the day: 20 << 9 | 1 << 5 | 1 =
    // 10273.
    zip_file_set_dostime(archive, zip_uint64_t(index), kTime, kDay, 0);
    return password.empty() || zip_file_set_encryption(archive, zip_uint64_t(index), ZIP_EM_AES_256, password.c_str()) == 0;
}

}  // namespace

Result<std::string> MakeZip(const std::vector<ZippedFile>& files, const std::string& password) {
    std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> buffer(zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
    auto* archive = buffer ? zip_open_from_source(buffer.get(), ZIP_CREATE, nullptr) : nullptr;
    if (!archive) return Failure{"压缩失败。", "no memory for an archive"};
    zip_source_keep(buffer.get());  // closing the archive releases the buffer, which is still needed
    bool isWhole = std::all_of(files.begin(), files.end(), [&](auto& file) { return AddTo(archive, file, password); });
    // Closing does the actual packing. If it fails, the archive stays open and must be discarded.
    if (!isWhole || zip_close(archive) != 0) {
        // The error text belongs to the archive, so it is taken before the discard.
        Failure failure{"压缩失败。", zip_strerror(archive)};
        zip_discard(archive);
        return failure;
    }
    // The buffer now holds the finished archive, and its size sets the length of the result.
    zip_stat_t info;
    zip_source_open(buffer.get());
    zip_source_stat(buffer.get(), &info);
    std::string bytes(info.size, 0);
    zip_source_read(buffer.get(), bytes.data(), bytes.size());
    zip_source_close(buffer.get());
    return bytes;
}

// The position in `entries` is also the index in the archive; `Stream` and `UnpackTo` depend on
// that.
ZipReader::ZipReader(std::shared_ptr<std::string> bytes, Archive opened, std::string name)
    : bytes(std::move(bytes)), archive(std::move(opened)), name(std::move(name)) {
    auto count = size_t(zip_get_num_entries(archive.get(), 0));
    for (size_t i = 0; i < count; ++i) {
        zip_stat_t info;
        zip_stat_init(&info);
        zip_stat_index(archive.get(), i, 0, &info);
        // An unknown size counts as 0, and so does one that turns negative as a signed number.
        auto size = info.valid & ZIP_STAT_SIZE ? int64_t(info.size) : 0;
        entries.push_back({EntryName(archive.get(), i), std::max(size, int64_t(0))});
    }
}

Result<ZipReader> ZipReader::Begin(std::shared_ptr<std::string> bytes, Archive opened, const std::string& name) {
    auto count = zip_get_num_entries(opened.get(), 0);
    if (count > zip_int64_t(OutsideLimits::kZipEntries)) return Failure{"压缩包已损坏。", name + ": too many files"};
    return ZipReader(std::move(bytes), std::move(opened), name);
}

Result<ZipReader> ZipReader::Open(const std::string& path, const std::string& password) {
    int error = 0;
    Archive archive(zip_open(PathOfAddress(path).c_str(), ZIP_RDONLY, &error), zip_discard);
    if (!archive) {
        zip_error_t reason;
        zip_error_init_with_code(&reason, error);
        Failure failure{"压缩包打不开。", path + ": " + zip_error_strerror(&reason)};
        zip_error_fini(&reason);
        return failure;
    }
    // Only stored here; a wrong password shows when an entry is opened or read.
    if (!password.empty()) zip_set_default_password(archive.get(), password.c_str());
    return Begin(nullptr, std::move(archive), path);
}

Result<ZipReader> ZipReader::FromBytes(std::string content, const std::string& password) {
    // libzip keeps a pointer to these bytes. Behind the shared pointer they stay in place when the
    // reader is moved, and as a member declared before `archive` they outlive it.
    auto bytes = std::make_shared<std::string>(std::move(content));
    zip_error_t reason;
    zip_error_init(&reason);
    auto* source = zip_source_buffer_create(bytes->data(), bytes->size(), 0, &reason);
    Archive archive(source ? zip_open_from_source(source, ZIP_RDONLY, &reason) : nullptr, zip_discard);
    // Built even on success, because the text must be copied before `reason` is released.
    Failure failure{"压缩包打不开。", std::string("archive in memory: ") + zip_error_strerror(&reason)};
    zip_error_fini(&reason);
    if (!archive) {
        // A failed opening leaves the source to the caller; a successful one hands it to the
        // archive.
        if (source) zip_source_free(source);
        return failure;
    }
    if (!password.empty()) zip_set_default_password(archive.get(), password.c_str());
    return Begin(std::move(bytes), std::move(archive), "archive in memory");
}

Failure ZipReader::Broken(const std::string& reason) const { return {"压缩包已损坏。", name + ": " + reason}; }

// Doesn't check the index, so callers must. An empty entry never reaches the sink, and a failure
// from the sink ends the reading and is passed on.
Result<> ZipReader::Stream(size_t entry, const Sink& sink) const {
    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(archive.get(), entry, 0), zip_fclose);
    if (!file) return Broken(entries[entry].name + ": " + zip_strerror(archive.get()));
    std::string chunk(kChunk, 0);
    for (;;) {
        auto count = zip_fread(file.get(), chunk.data(), chunk.size());
        if (count < 0) return Broken(entries[entry].name + ": " + zip_file_strerror(file.get()));
        if (count == 0) return {};
        if (auto taken = sink({chunk.data(), size_t(count)}); !taken) return taken;
    }
}

Result<std::string> ZipReader::Read(size_t entry, int64_t mostBytes) const {
    if (entry >= entries.size()) return Broken("no such entry");
    std::string content;
    auto read = Stream(entry, [&](std::string_view chunk) -> Result<> {
        // Checked before appending, so the content never exceeds the limit. With 100000 allowed, a
        // second full chunk would make 131072 and is refused while 65536 are held.
        if (int64_t(content.size() + chunk.size()) > mostBytes)
            return Broken(entries[entry].name + " is larger than allowed");
        content += chunk;
        return {};
    });
    if (!read) return read.Error();
    return content;
}

Result<> ZipReader::UnpackTo(const std::string& folder, const UnzipOptions& options) const {
    int64_t done = 0, all = 0;
    std::string madeFolder;
    for (auto& entry : entries) all += std::min(entry.size, options.mostBytes);  // false sizes can't make it overflow
    for (size_t i = 0; i < entries.size(); ++i) {
        auto& entry = entries[i];
        if (!StaysInside(entry.name) || IsLink(archive.get(), i)) return Broken("refused entry '" + entry.name + "'");
        std::string path = folder + "/" + entry.name;
        auto parent = path.substr(0, path.rfind('/'));
        // Files of one folder usually follow each other, so folders are made only when the parent
        // changes. For an entry "a/b/" the parent is "a/b" itself, which creates the folder before
        // the loop moves on.
        if (std::exchange(madeFolder, parent) != parent)
            if (auto made = MakeFolders(parent); !made) return made;
        if (entry.IsFolder() || (!options.replaces && FileExists(path))) continue;

        // Asked before the old file is removed, so a refusal leaves it in place.
        if (auto allowed = FileFence::MayWrite(path); !allowed) return allowed;
        unlink(path.c_str());  // others may still read the old file
        auto file = AppendedFile::Open(path);
        if (!file) return file.Error();
        auto written = Stream(i, [&](std::string_view chunk) -> Result<> {
            // Counts across all entries, and the chunk that passes the limit isn't written.
            done += int64_t(chunk.size());
            if (done > options.mostBytes) return Broken("more data than allowed");
            // Claimed sizes may be too small; the total is raised so that progress never exceeds
            // it.
            if (options.progress) options.progress(done, std::max(all, done));
            return file->Write(chunk);
        });
        if (written) written = file->Close();
        if (!written) return written;
    }
    return {};
}

}  // namespace engine
