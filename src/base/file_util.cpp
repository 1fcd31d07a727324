/*
 * Loads, saves and unpacks files for the program itself, and offers the same calls to code modules
 * through a derived type with rules of its own. A module's text write among the program's kept
 * files is diverted to a side folder, and its reads and hashes prefer the diverted copy. All
 * unpacking ends in one helper; the callers differ in whether the folder must exist already or is
 * made. Failures travel as results that carry a text for people and details for the log, until a
 * wrapper turns them into a bool or an exception.
 */
#include "base/file_util.h"

#include "base/pack_inventory.h"
#include "engine/io/files.h"
#include "engine/io/hashes.h"
#include "engine/io/zip.h"

namespace {

constexpr char kDiskFullMessage[] = "存储空间不足，请先释放存储空间！";

std::string FileStem(const std::string& path) {
    // Without a slash, rfind gives npos, and npos + 1 wraps to 0, so the whole path is the name.
    auto name = path.substr(path.rfind('/') + 1);
    // Only the last extension goes: "a/pack.tar.zip" gives "pack.tar". A name without a dot stays
    // whole.
    return name.substr(0, name.rfind('.'));
}

Result<> Unpack(const std::string& zipPath, const std::string& folder, const std::string& password = {},
                bool replaces = true) {
    auto zip = ZipReader::Open(zipPath, password);
    return zip ? zip->UnpackTo(folder, {.replaces = replaces}) : Result<>(zip.Error());
}

// The same for code modules, which get failures as errors.
struct FileUtilForModules : FileUtil {
    static void Upzip(const std::string& zipPath, const std::string& folder) {
        // The test is case-sensitive and looks at the whole path, so a parent folder with "Write"
        // in its name counts too. For other folders a missing one is an error.
        bool makesFolder = folder.find("Write") != folder.npos;  // the writing module relies on it
        auto done = makesFolder ? UnpackFiles(zipPath, folder) : FileUtil::Upzip(zipPath, folder);
        if (!done) throw std::runtime_error(done.Error().details);
    }
    static bool WriteToFile(const std::string& content, const std::string& savePath, bool) {
        auto path = OwnPlace(savePath);
        // Struck off before the write: the module's text may be shorter than the size on the list,
        // and IsWhole would then take the pack for damaged.
        PackInventory::Strike(path);
        return MakeFolders(path.substr(0, path.rfind('/'))) && WriteFile(path, content + '\n');
    }
    // Nil, not an empty text, unless the disk is full.
    static Value CheckDiskFullException(const std::string& message) {
        auto reason = FileUtil::CheckDiskFullException(message);
        return reason.empty() ? Value() : Value(reason);
    }
    static std::string LoadFile(const std::string& filePath) { return FileUtil::LoadFile(Found(filePath)); }
    static std::string GetMD5Hash(const std::string& fileName) { return FileUtil::GetMD5Hash(Found(fileName)); }

private:
    // What modules would write among the program's own files goes to a folder beside those. Reading looks there first.
    static std::string OwnPlace(const std::string& path) {
        if (!FileFence::IsKept(path)) return path;
        // The side folder lies in the file's own folder, so files of the same name in different
        // folders don't collide.
        auto name = path.rfind('/') + 1;
        return path.substr(0, name) + FileFence::kModulesFolder + "/" + path.substr(name);
    }
    static std::string Found(const std::string& path) {
        // Falls back to the path as given, so a module sees the program's file until it has
        // written its own.
        auto own = OwnPlace(path);
        return FileExists(own) ? own : path;
    }
};

}  // namespace

SC_STATIC(FileUtilForModules, LoadFile, WriteToFile, Upzip, CheckDiskFullException, IsDirectory, GetMD5Hash,
          CheckZipMd5)
SC_ALIAS("FileUtil", FileUtilForModules)
SC_ALIAS("FileUtilSpell", FileUtilForModules)

// ---------- Text files

std::string FileUtil::LoadFile(const std::string& filePath) {
    // A file that exists but is empty is returned as it is; ".temp" is tried only when reading
    // fails.
    auto text = ReadFile(filePath);
    return text ? *text : ReadFile(filePath + ".temp").ValueOr("");
}

bool FileUtil::LoadWith(const std::string& filePath, const std::function<bool(const std::string&)>& read) {
    FileFence::Own own;
    for (auto& path : {filePath, filePath + ".temp"}) {
        auto text = ReadFile(path);
        // An empty file is passed over like a missing one and isn't renamed, as it holds nothing
        // worth setting aside.
        if (!text || text->empty()) continue;
        if (read(*text)) return true;
        LogError("unreadable, set aside: " + path);
        // A failed rename is only logged, and the ".temp" file still gets its turn.
        if (auto moved = MoveFile(path, path + ".broken"); !moved) LogError(moved.Error().details);
    }
    return false;
}

// The text is taken by value, so the line feed doesn't reach the caller's copy. The last parameter
// has no effect.
Result<> FileUtil::WriteToFile(std::string content, const std::string& savePath, bool) {
    FileFence::Own own;
    auto written = WriteFile(savePath, content += '\n');
    if (!written) LogError("WriteToFile Exception ex=" + written.Error().details);
    return written;
}

// ---------- Zips

Result<> FileUtil::Upzip(const std::string& zipPath, const std::string& folder, const std::string& password,
                         bool overWrite) {
    if (!FolderExists(folder)) {
        std::string reason = "指定的目录: " + folder + " 不存在!";
        return Failure{reason, reason};
    }
    return Unpack(zipPath, folder, password, overWrite);
}

Result<> FileUtil::UnpackFiles(const std::string& zipPath, const std::string& folder) {
    // The zip is checked before the folder is made, so that a wrong path leaves no empty folder
    // behind.
    if (zipPath.empty()) return Failure{"压缩文件不能为空！", "no zip named"};
    if (!FileExists(zipPath)) return Failure{"压缩文件不存在！", "no such zip: " + zipPath};
    auto made = MakeFolders(folder);
    return made ? Unpack(zipPath, folder) : made;
}

Result<> FileUtil::UnZip2(const std::string& zipPath, const std::string& folder) {
    // For "packs/a.zip" this is "packs/a". A path without a slash gives just the stem, relative to
    // the working folder.
    auto beside = zipPath.substr(0, zipPath.rfind('/') + 1) + FileStem(zipPath);
    return UnpackFiles(zipPath, folder.empty() ? beside : folder);
}

bool FileUtil::SaveZip(const std::string& zipPath, const std::string& folder) {
    auto done = UnpackFiles(zipPath, folder);
    if (!done) LogError(done.Error().details);
    return bool(done);
}

bool FileUtil::CheckZipMd5(const std::string& filePath) {
    // An unreadable file has no hash and fails the check, and so does an intact one that was
    // renamed.
    auto hash = ObjectStoreHash(filePath);
    return hash && *hash == FileStem(filePath);
}

// ---------- Others

std::string FileUtil::GetMD5Hash(const std::string& fileName) {
    auto bytes = ReadFile(fileName);
    if (bytes) return HexText(Md5(*bytes));
    LogError("GetMD5HashFromFile() fail,error:" + bytes.Error().details);
    return {};
}

std::string FileUtil::CheckDiskFullException(const std::string& message) {
    // Judges by the text alone and doesn't look at the disk.
    return IsDiskFull({.details = message}) ? kDiskFullMessage : "";
}

std::string QETag::CalcHash(const std::string& filePath) { return ObjectStoreHash(filePath).value_or(""); }
std::string QETag::CalcSHA1(const std::string& data) { return Sha1(data); }
std::string QETag::UrlSafeBase64Encode(const std::string& data) { return UrlSafeBase64(data); }
