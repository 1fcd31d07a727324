/*
 * Reads categories and films from the servers' JSON, and picks the films of one category out of
 * the downloaded or stored list.
 */
#include "courses/math/videos/math_know_lists.h"

SC_CLASS(MathKnowCategoryInfo, ListItemInfo, CategoryId, Name)
SC_CLASS(MathKnowVideoListInfo, ListItemInfo, CategoryId, Name, Image, Video)

void MathKnowCategoryInfo::JsonMap(const Json& reply) {
    CategoryId = JsonDataConverter::GetInt(reply, "category_id");
    Name = JsonDataConverter::GetString(reply, "name");
}
void MathKnowVideoListInfo::JsonMap(const Json& reply) {
    CategoryId = JsonDataConverter::GetInt(reply, "category_id");
    Name = JsonDataConverter::GetString(reply, "name");
    Image = JsonDataConverter::GetString(reply, "image");
    Video = JsonDataConverter::GetString(reply, "video");
}

// Returns copies in the order of the list, so the caller can keep them when a later Fetch replaces
// it. A category without films gives an empty vector.
std::vector<MathKnowVideoListInfo> MathKnowVideoListService::KnowVideoListForCategory(int categoryId) {
    std::vector<MathKnowVideoListInfo> found;
    for (auto& video : GetList())
        if (video->CategoryId == categoryId) found.push_back(*video);
    return found;
}
