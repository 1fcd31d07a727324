#include "courses/english/songs/song_list_ui.h"

#include "base/json_data_converter.h"
#include "content/module_catalogues.h"
#include "progress/stats/stats_service.h"
#include "shell/open_scene.h"

SC_RECORD(SongInfo, ItemId, SongName, Thumb, VideoUrl)
SC_CLASS(SongListUI, CardList)

void SongInfo::JsonMap(const Json& reply) {
    auto text = [&](const char* key) { return JsonDataConverter::GetString(reply, key); };
    *this = {JsonDataConverter::GetInt(reply, "song_id", 0), text("name"), text("image"), text("video")};
}

namespace {

SongResService& Packs() { return SongResService::getInstance(); }

std::string VideoOf(int songId) { return Packs().GetItemPath(songId) + "song.mp4"; }

Result<PackNeeds> NeedsOf(int songId) {
    auto pack = Packs().GetPack(songId);
    if (!pack) return Failure{"未获取到资源信息"};
    return PackNeeds{{pack}, {{pack, VideoOf(songId), "视频文件"}}};
}

const CardListRow kSongs{{NeedsOf, [] {}, [](int change) { return Packs().SetDownloadCount(change); }, false},
                         PacksOf<SongResService>("正在获取儿歌资源信息", "获取儿歌资源信息失败"),
                         "EnglishPrefabs/SongList/SongListItem", "EnglishPrefabs/SongList/SongListPage",
                         [](int song) { EnglishStatsService::GetInstance().ModuleClick(EnglishStatsService::ModuleType::Song, song); },
                         "UserDefaultKey_FirstSongList", "Song/ListTip"};

}  // namespace

SongListUI::SongListUI() : CardList(kSongs) {}

Task<> SongListUI::Show() {
    auto& songs = SongListService::getInstance();
    bool hasSongs = co_await FetchList("正在获取儿歌信息", "获取儿歌信息失败", songs.Refresh(Stamp::SongList, "v1/children-song/list"),
                                       [&] { return !songs.GetList().empty(); });
    if (!hasSongs || !co_await FetchPacks()) co_return;
    for (auto& song : songs.GetList()) AddCard(song->ItemId, song->SongName, song->Thumb);
    CardsAreThere();
}

void SongListUI::Open(int itemId) {
    SongSceneHelper::SongId = itemId;
    SongSceneHelper::VideoPath = VideoOf(itemId);
    OpenScene("SongScene");
}
