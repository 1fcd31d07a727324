#pragma once
#include "content/list_service.h"
#include "courses/cards/card_list.h"

// A children's song. `ItemId` is also the number of its pack.
struct SongInfo {
    int ItemId = 0;
    std::string SongName, Thumb, VideoUrl;
    void JsonMap(const Json&);
    int Key() const { return ItemId; }
};

class SongListService : public ListService<SongInfo>, public Service<SongListService> {
public:
    SongListService() : ListService(AppType::English, "Song") {}
};

// The song that `SongScene` plays.
struct SongSceneHelper {
    static inline int SongId = 0;
    static inline std::string VideoPath;
};

// The songs, six to a page. A tap leads to the rhythm game of `SongController`.
class SongListUI : public CardList {
public:
    SongListUI();

protected:
    SC_PRIVATE;
    Task<> Show() override;
    void Open(int itemId) override;
};
