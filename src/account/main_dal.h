#pragma once
#include "content/pack_records.h"
#include "net/api.h"

// ---------- Records of the literacy map

enum class LevelType { Study, Exam };
SC_ENUM(LevelType, Study, Exam)

struct LevelListInfo : ListItemInfo {
    int categoryId = 0;
    std::string name;
    std::string image;         // address
    std::string scene_status;  // "test": still being made
    std::string wordId;        // of the character that it teaches
    ::LevelType LevelType = ::LevelType::Study;
    void JsonMap(const Json& reply) override;
};
struct SceneCategoryInfo : ListItemInfo {
    std::string categoryId, name, image, audio;
    void JsonMap(const Json& reply) override;
};

// ---------- Calls

struct Announcement {
    std::string content;
    int count = 0;  // how often this account has read it
};

// Requests from the home course's main screens to the literacy servers: `auto levels = co_await MainDal::GetLevelList();`
struct MainDal {
    static Task<ApiModelListInfo<LevelListInfo>> GetLevelList();
    static Task<ApiModelListInfo<SceneCategoryInfo>> GetSceneCategory();
    static Task<ApiModelListInfo<ThemeResInfo>> GetCategoryPackage();
    static Task<ApiModelInfo<Announcement>> GetAnnouncement();
    static Task<ApiResultInfo> SaveAnnouncementCount(int read_count);
};

// Whether this account has been shown around the hub, on any device. `Data` is 0 as long as it hasn't.
struct MainBootstrapDal {
    static Task<ApiIntValueInfo> CheckBootstrap();
    static Task<ApiIntValueInfo> AddBootstrap();
};

struct CommonAssistDal {
    // The address at which a shop shows this app, opened at the place `code`; also stored in the preferences for
    // screens that lead there. None when the app centre has no such address.
    static Task<std::optional<std::string>> TamselGetDp(std::string code);
};
