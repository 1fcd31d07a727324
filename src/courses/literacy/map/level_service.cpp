/*
 * Reads and writes the level lists through one RecordFile per category, which FileOf creates when
 * the category is first used.
 */
#include "courses/literacy/map/level_service.h"

#include "base/json_data_converter.h"
#include "base/path_helper.h"

SC_RECORD(LevelInfo, LevelId, CategoryId, LevelName)

void LevelInfo::JsonMap(const Json& reply) {
    // The reply does not fill CategoryId, which keeps its 0.
    LevelId = JsonDataConverter::GetInt(reply, "scene_id");
    LevelName = JsonDataConverter::GetString(reply, "name");
}

std::string LevelService::GetFilePath(int categoryId) const {
    return PathHelper::GetConfigPath(CourseOf(AppType::Chinese)) + "LevelList_" + std::to_string(categoryId) + ".txt";
}
RecordFile<LevelInfo>& LevelService::FileOf(int categoryId) {
    // An existing entry is returned untouched, so a list already held in memory is not replaced by
    // a new one.
    return dicLevels.try_emplace(categoryId, GetFilePath(categoryId)).first->second;
}
void LevelService::SetList(std::vector<LevelInfo> list, int categoryId) {
    FileOf(categoryId).Set(std::move(list));
    SaveConfig(categoryId);
}
void LevelService::SaveConfig(int categoryId) {
    // An empty list is not written, so it does not overwrite an earlier file.
    if (!GetList(categoryId).empty()) (void)FileOf(categoryId).Save();
}
std::shared_ptr<LevelInfo> LevelService::GetInfo(int levelId, int categoryId) {
    for (auto& level : GetList(categoryId))
        if (level->LevelId == levelId) return level;
    return nullptr;
}
