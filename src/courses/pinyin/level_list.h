#pragma once
#include "content/list_service.h"

// What the screen of a level shows.
struct LevelInfoPinYin {
    int LevelId = 0;
    std::string LevelName;
    std::string PreviewImage1, PreviewTitle1, PreviewImage2, PreviewTitle2, PreviewImage3, PreviewTitle3;  // of its three games
    std::string PinyinImage;  // what the child learns
    void JsonMap(const Json& reply);
    int Key() const { return LevelId; }
};

// The levels of the Pinyin course, as listed by the servers. The first level is built in.
class LevelListService : public ListService<LevelInfoPinYin>, public Service<LevelListService> {
public:
    LevelListService() : ListService(AppType::Spell, "Level") {}
    Item GetInfo(int levelId);  // null for unknown levels
    Task<Result<>> Request(bool always);  // an empty list from the server changes nothing
};
