/*
 * Holds a separate list of levels for each category; reading, replacing and saving all reach it
 * through FileOf.
 */
#pragma once
#include "content/record_file.h"
#include "content/service.h"

// The level lists of earlier versions, one file per category.
struct LevelInfo {
    int LevelId = 0, CategoryId = 0;
    std::string LevelName;
    void JsonMap(const Json& reply);
};
class LevelService : public Service<LevelService> {
public:
    using List = std::vector<std::shared_ptr<LevelInfo>>;
    std::string GetFilePath(int categoryId) const;
    const List& GetList(int categoryId) { return FileOf(categoryId).Get(); }
    void SetList(std::vector<LevelInfo> list, int categoryId);
    void SaveConfig(int categoryId);
    std::shared_ptr<LevelInfo> GetInfo(int levelId, int categoryId);

private:
    RecordFile<LevelInfo>& FileOf(int categoryId);
    // A map leaves its values in place when categories are added, so references returned by FileOf
    // stay valid.
    std::map<int, RecordFile<LevelInfo>> dicLevels;
};
