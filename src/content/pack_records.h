#pragma once
#include "base/course.h"
#include "engine/io/json.h"

enum class DownloadStatus { WaitDownload, Downloading, WaitVerify, DownloadComplete };
SC_ENUM(DownloadStatus, WaitDownload, Downloading, WaitVerify, DownloadComplete)
using DownloadStatusSpell = DownloadStatus;  // whose catalogue stores "complete" as 2

enum class LevelResType { None = -1, Game, Video, Write, Practise, Common, Recognize, Study };
SC_ENUM(LevelResType, None, Game, Video, Write, Practise, Common, Recognize, Study)
enum class EnglishLevelResType { None = -1, Game, Video, Card, Read };
SC_ENUM(EnglishLevelResType, None, Game, Video, Card, Read)
enum class LevelResTypeSpell { None = -1, Game, Spell, Write, Read, Video, Exam };
SC_ENUM(LevelResTypeSpell, None, Game, Spell, Write, Read, Video, Exam)

// One downloadable zip of lessons: what the server says about it, and what this device has of it. The catalogue shares
// the record with the steps that fetch and unpack it; save the catalogue after a change.
//
// Catalogue files have the fields as `pack_records.cpp` lists them.
struct ResInfo {
    int PackageId = 0;
    std::string ResId;       // within the catalogue
    int LevelId = 0;         // the level or item that it belongs to
    std::string ModuleName;  // folder of the catalogue
    std::string Version;     // a decimal number
    std::string LevelFile;   // address of the zip, whose name is the hash of its content
    int SizeByte = 0;

    std::string LocalVersion;  // the version that is unpacked here
    int DownloadErrNum = 0;    // failed checks in a row
    std::string SavePath;      // of the zip
    ::DownloadStatus DownloadStatus = ::DownloadStatus::WaitDownload;
    bool IsUnZiped = false;
    bool UpdateLevel = false;     // unpacked, but to be replaced by a newer version
    bool IsNoBgDownload = false;  // fetched only when somebody wants to open it
    std::string PreLevelFile;     // address of an older version that was never unpacked

    virtual ~ResInfo() = default;
    virtual void JsonMap(const Json& reply);
    virtual std::string GetItemName() const { return "资源"; }
    virtual std::string GetItemUnin() const { return "关"; }
    virtual AppType CourseType() const { return AppType::Chinese; }

    bool IsDownloaded() const { return DownloadStatus == ::DownloadStatus::DownloadComplete; }
    bool IsReady() const { return IsDownloaded() && IsUnZiped; }
    void SetBuiltIn();
    void Reset();  // nothing of it is here any more; it is fetched again only when somebody opens it
};
using PackRecord = std::shared_ptr<ResInfo>;

struct EnglishResInfo : ResInfo {
    AppType CourseType() const override { return AppType::English; }
};
struct MathResInfo : ResInfo {
    AppType CourseType() const override { return AppType::Math; }
};

// ---------- Packs of levels: one for each kind

// "Study": the kind's name as a folder and a tag.
template <class Kind> std::string KindName(Kind kind) {
    for (auto& item : kEnumItems<Kind>)
        if (item.value == int64_t(kind)) return std::string(item.name);
    return {};
}

struct LevelResInfo : ResInfo {
    LevelResType ResType = LevelResType::Game;
    int GenericId = 0;  // library pack that the level needs; below 1: none
    void JsonMap(const Json& reply) override;
    std::string GetItemName() const override;
};
struct EnglishLevelResInfo : EnglishResInfo {
    EnglishLevelResType ResType = EnglishLevelResType::Game;
    void JsonMap(const Json& reply) override;
    std::string GetItemName() const override;
};
struct MathLevelResInfo : MathResInfo {
    LevelResType ResType = LevelResType::Game;
    void JsonMap(const Json& reply) override;
    std::string GetItemName() const override;
};
struct LocalLevelResInfo : ResInfo {
    LevelResTypeSpell ResType = LevelResTypeSpell::Game;
    void JsonMap(const Json& reply) override;
    std::string GetItemName() const override;
    AppType CourseType() const override { return AppType::Spell; }
    std::string LevelIdentify() const { return "Level" + std::to_string(LevelId); }
};
using LevelResInfoSpell = LocalLevelResInfo;

// ---------- Packs of single modules

struct GenericResInfo : ResInfo {  // a library that several levels share
    int GenericId = 0;
    void JsonMap(const Json& reply) override;
    std::string GetItemName() const override { return "通用资源"; }
};
struct SideResInfo : ResInfo {
    int GenericId = 0;
    void JsonMap(const Json& reply) override;
};
struct ExamplePackageinfo : ResInfo {
    void JsonMap(const Json& reply) override;
};
struct BookResInfo : ResInfo {
    int GenericId = 0;  // always 0: books contain all they need
    int huiben_id = 0;
    void JsonMap(const Json& reply) override;
};
struct ModuleResInfo : ResInfo {
    void JsonMap(const Json& reply) override;
};
struct ExamResInfo : ModuleResInfo {
    LevelResType ResType = LevelResType::Game;
};
struct EnglishModuleResInfo : EnglishResInfo {
    void JsonMap(const Json& reply) override;
};
struct MathModuleResInfo : MathResInfo {
    void JsonMap(const Json& reply) override;
};
struct ThemeResInfo : ResInfo {
    int CategoryId = 0;
    std::string BundleVersion;  // lowest version of the program that has this theme built in
    bool InBundle = false;
    void JsonMap(const Json& reply) override;
};

// ---------- Items of cached lists

struct ListItemInfo {
    int LevelId = 0;
    virtual ~ListItemInfo() = default;
    virtual void JsonMap(const Json&) {}
    int Key() const { return LevelId; }
};
struct EnglishListItemInfo {
    int ItemId = 0;
    virtual ~EnglishListItemInfo() = default;
    virtual void JsonMap(const Json&) {}
    int Key() const { return ItemId; }
};
