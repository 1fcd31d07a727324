#pragma once
#include "content/list_service.h"

// What a level's screen shows of it.
struct LevelInfoPinYin {
    int LevelId = 0;
    std::string LevelName;
    std::string PreviewImage1, PreviewTitle1, PreviewImage2, PreviewTitle2, PreviewImage3, PreviewTitle3;  // of its three games
    std::string PinyinImage;  // what is learned
    void JsonMap(const Json& reply);
    int Key() const { return LevelId; }
};

// The levels of the Pinyin course, as its servers tell. The first one is known before anybody has asked them.
class LevelListService : public ListService<LevelInfoPinYin>, public Service<LevelListService> {
public:
    LevelListService() : ListService(AppType::Spell, "Level") {}
    Item GetInfo(int levelId);  // none for a level that nobody knows
    Task<Result<>> Request(bool always);  // an empty list from a server changes nothing
};
