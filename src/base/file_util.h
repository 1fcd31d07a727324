#pragma once
#include "engine/io/file_fence.h"
#include "engine/prelude.h"

// Small text files (catalogues, lists, progress), zips of packs, and what both need. Any thread.
class FileUtil {
public:
    // ---------- Text files
    // Empty when there is no such file. The ".temp" file that a crash has left beside it is read in its place.
    static std::string LoadFile(const std::string& filePath);
    // Passes the text to `read`, which returns whether it makes sense. A file that doesn't is renamed to ".broken", and
    // its ".temp" file gets its chance. False when nothing could be read.
    static bool LoadWith(const std::string& filePath, const std::function<bool(const std::string& text)>& read);
    // Adds a line feed. Whatever happens, the file holds either the old or the new text, whole. Failures are logged too.
    static Result<> WriteToFile(std::string content, const std::string& savePath, bool isSafe = true);

    // ---------- Zips
    // Unpacks into an existing folder; `overWrite` false keeps files that are already there.
    static Result<> Upzip(const std::string& zipPath, const std::string& folder, const std::string& password = {},
                          bool overWrite = true);
    // These create the folder. By default it is beside the zip and has its name.
    static Result<> UnpackFiles(const std::string& zipPath, const std::string& folder);
    static Result<> UnZip2(const std::string& zipPath, const std::string& folder = {});
    static bool SaveZip(const std::string& zipPath, const std::string& folder);

    // True when the file's name, without extension, is the object store's hash of its content.
    static bool CheckZipMd5(const std::string& filePath);

    // ---------- Others
    static std::string GetMD5Hash(const std::string& fileName);  // empty when it can't be read
    static bool IsDirectory(const std::string& path) { return path.ends_with('/'); }
    // The message for people when an error's text says that the disk is full, else empty.
    static std::string CheckDiskFullException(const std::string& message);
};
using FileUtilSpell = FileUtil;

// The object store's hash of a file's content.
class QETag {
public:
    static constexpr int BLOCK_SIZE = 4 << 20, BLOCK_SHA1_SIZE = 20;
    static std::string CalcHash(const std::string& filePath);  // empty when it can't be read
    static std::string CalcSHA1(const std::string& data);
    static std::string UrlSafeBase64Encode(const std::string& data);
};
