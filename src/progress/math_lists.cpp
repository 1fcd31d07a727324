/*
 * Fills maths levels and their themes from JSON and picks the levels of one theme. Both kinds of
 * row carry a categoryId, which links a level to its theme.
 */
#include "progress/math_lists.h"

#include "base/json_data_converter.h"

SC_CLASS(MathLevelListInfo, ListItemInfo, categoryId, name, image, scene_status)
SC_CLASS(LevelCategoryInfo, ListItemInfo, categoryId, name, audio)

void MathLevelListInfo::JsonMap(const Json& reply) {
    LevelId = JsonDataConverter::GetInt(reply, "scene_id");
    categoryId = JsonDataConverter::GetInt(reply, "category_id");
    name = JsonDataConverter::GetString(reply, "name");
    image = JsonDataConverter::GetString(reply, "image");
    scene_status = JsonDataConverter::GetString(reply, "scene_status");
}
// LevelId isn't set here, so themes can only be told apart by categoryId.
void LevelCategoryInfo::JsonMap(const Json& reply) {
    categoryId = JsonDataConverter::GetInt(reply, "category_id");
    name = JsonDataConverter::GetString(reply, "name");
    audio = JsonDataConverter::GetString(reply, "audio");
}

// Keeps the list's order; a category without levels gives an empty vector.
std::vector<MathLevelListInfoService::Item> MathLevelListInfoService::GetListInfo(int categoryId) {
    std::vector<Item> found;
    std::ranges::copy_if(GetList(), std::back_inserter(found), [&](auto& level) { return level->categoryId == categoryId; });
    return found;
}
