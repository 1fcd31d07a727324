#pragma once
#include <unordered_map>

#include "account/main_dal.h"
#include "base/app_const.h"
#include "content/list_service.h"

// The levels of the literacy map, as the server lists them: five levels that teach a character each, then a test of these.
class LevelListInfoService : public ListService<LevelListInfo>, public Service<LevelListInfoService> {
public:
    static constexpr int kLevels = 1439, kLevelsOfBlock = 6, kLevelsOfPage = 120;
    static constexpr bool IsExam(int levelId) { return levelId % kLevelsOfBlock == 0; }

    LevelListInfoService() : ListService(AppType::Chinese, "NewLevelList") {}
    std::vector<Item> GetListInfo(int categoryId);
    int GetLevelCount() const { return kLevels; }

    // Changes whenever the list does.
    uint64_t ListVersion() {
        GetList();  // reads the stored list first
        return Version();
    }

    // Which level teaches which character; 0 when the list doesn't say.
    int LevelOfWord(int wordId);
    int WordOfLevel(int levelId);

private:
    struct Index {
        uint64_t version = 0;  // of the list from which it was made
        std::unordered_map<int, int> levelOfWord, wordOfLevel;
    };
    const Index& GetIndex();
    Index index;
};

// The pages of the map.
class SceneCategorytService : public ListService<SceneCategoryInfo>, public Service<SceneCategorytService> {
public:
    SceneCategorytService() : ListService(AppType::Chinese, AppConst::SceneCategoryModuleName) {}
    std::string GetThumbPath() const { return PathHelper::GetSaveDirectory(CourseOf(AppType::Chinese)) + "SceneCategoryThumb/"; }
    std::string GetFileName(const std::string& url) const;
    std::string GetThumbFilePath(const std::string& url) const { return GetThumbPath() + GetFileName(url); }
};
