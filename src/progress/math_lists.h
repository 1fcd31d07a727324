#pragma once
#include "content/list_service.h"

// A level of the maths course as the server lists it.
struct MathLevelListInfo : ListItemInfo {
    int categoryId = 0;
    std::string name;
    std::string image;         // address; the first thirty have a picture of their own in the program
    std::string scene_status;  // "prod"; "test": still being made
    void JsonMap(const Json& reply) override;
};
class MathLevelListInfoService : public ListService<MathLevelListInfo>, public Service<MathLevelListInfoService> {
public:
    MathLevelListInfoService() : ListService(AppType::Math, "MainLevels") {}
    std::vector<Item> GetListInfo(int categoryId);
};

// A theme by which levels can be chosen too.
struct LevelCategoryInfo : ListItemInfo {  // LevelId stays 0
    int categoryId = 0;
    std::string name, audio;
    void JsonMap(const Json& reply) override;
};
class LevelCategoryService : public ListService<LevelCategoryInfo>, public Service<LevelCategoryService> {
public:
    LevelCategoryService() : ListService(AppType::Math, "MainLevelCategory") {}
};
