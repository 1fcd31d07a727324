#pragma once
#include "engine/io/file_fence.h"
#include "engine/prelude.h"

// Small text files (catalogues, lists, progress), zips of packs, and what both need. Any thread.
class FileUtil {
public:
    // ---------- Text files
    // Empty when there is no such file. What a crash left beside it (".temp") stands in for it.
    static std::string LoadFile(const std::string& filePath);
    // Hands the text to `read`, which tells whether it makes sense. A text that doesn't is set aside (".broken"), and
    // the one beside it gets its chance. False when nothing could be read.
    static bool LoadWith(const std::string& filePath, const std::function<bool(const std::string& text)>& read);
    // With a line feed at the end. The old or the new text is there, whole, whatever happens. Failures are logged too.
    static Result<> WriteToFile(std::string content, const std::string& savePath, bool isSafe = true);

    // ---------- Zips
    // Into a folder that exists; `overWrite` false keeps files that are there already.
    static Result<> Upzip(const std::string& zipPath, const std::string& folder, const std::string& password = {},
                          bool overWrite = true);
    // Makes the folder first. Without one, it lies beside the zip and has its name.
    static Result<> UnpackFiles(const std::string& zipPath, const std::string& folder);
    static Result<> UnZip2(const std::string& zipPath, const std::string& folder = {});
    static bool SaveZip(const std::string& zipPath, const std::string& folder);

    // True when the file's name, without extension, is the name that the object store gives to its content.
    static bool CheckZipMd5(const std::string& filePath);

    // ---------- Others
    static std::string GetMD5Hash(const std::string& fileName);  // empty when it can't be read
    static bool IsDirectory(const std::string& path) { return path.ends_with('/'); }
    // What to tell people when an error's message says that the disk is full; else empty.
    static std::string CheckDiskFullException(const std::string& message);
};
using FileUtilSpell = FileUtil;

// The object store's name for the content of a file.
class QETag {
public:
    static constexpr int BLOCK_SIZE = 4 << 20, BLOCK_SHA1_SIZE = 20;
    static std::string CalcHash(const std::string& filePath);  // empty when it can't be read
    static std::string CalcSHA1(const std::string& data);
    static std::string UrlSafeBase64Encode(const std::string& data);
};
