#include "courses/english/songs/song_list_ui.h"

#include "account/login_step.h"
#include "base/json_data_converter.h"
#include "content/module_catalogues.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"

SC_RECORD(SongInfo, ItemId, SongName, Thumb, VideoUrl)
SC_CLASS(SongListUI, CardList, scrollContent, pageView, pageControl)

void SongInfo::JsonMap(const Json& reply) {
    auto text = [&](const char* key) { return JsonDataConverter::GetString(reply, key); };
    *this = {JsonDataConverter::GetInt(reply, "song_id", 0), text("name"), text("image"), text("video")};
}

namespace {

constexpr int kPageSize = 6, kColumns = 3;
constexpr Vec2 kPage{970, 565}, kCard{282, 218};
constexpr float kPageTop = 40, kColumnLeft[] = {31, 344, 657}, kRowTop[] = {40, 298};

SongResService& Packs() { return SongResService::getInstance(); }

std::string VideoOf(int songId) { return Packs().GetItemPath(songId) + "song.mp4"; }

Result<PackNeeds> NeedsOf(int songId) {
    auto pack = Packs().GetPack(songId);
    if (!pack) return Failure{"未获取到资源信息"};
    return PackNeeds{{pack}, {{pack, VideoOf(songId), "视频文件，点击后重新下载"}}};
}

const CardListRow kSongs{{NeedsOf, [] {}, [](int change) { return Packs().SetDownloadCount(change); }},
                         "EnglishPrefabs/SongList/SongListItem", "UserDefaultKey_FirstSongList", "Song/ListTip", EnglishStatsService::ModuleType::Song,
                         [] { RunInBackground(Ignore(Packs().RequestResList(true))); }};

}  // namespace

SongListUI::SongListUI() : CardList(kSongs) {}

Task<> SongListUI::Show() {
    auto& songs = SongListService::getInstance();
    pageView->OnPageChanged = [this](int page) { pageControl->pageChanged(page); };
    bool hasSongs = co_await Fetch("正在获取儿歌信息", "获取儿歌信息失败", songs.Refresh(Stamp::SongList, "v1/children-song/list"),
                                   [&] { return !songs.GetList().empty(); });
    bool hasPacks = hasSongs && co_await Fetch("正在获取儿歌资源信息", "获取儿歌资源信息失败", Packs().RequestResList(),
                                               [] { return !Packs().GetList().empty(); });
    if (hasPacks) BindingList();
}

void SongListUI::BindingList() {
    auto& songs = SongListService::getInstance().GetList();
    int pages = (int(songs.size()) - 1) / kPageSize + 1;
    scrollContent->SetSizeOffset({kPage.x * float(pages), kPage.y});
    SceneObject* page = nullptr;
    for (int i = 0; i < int(songs.size()); ++i) {
        int place = i % kPageSize;
        if (place == 0) {
            page = Spawn("EnglishPrefabs/SongList/SongListPage", scrollContent);
            page->name = "page" + std::to_string(i / kPageSize);
            page->SetInset(Edge::Left, kPage.x * float(i / kPageSize), kPage.x);
            page->SetInset(Edge::Top, kPageTop, kPage.y);
        }
        auto* card = AddCard(page, songs[i]->ItemId, songs[i]->SongName, songs[i]->Thumb, Packs().GetResInfo(songs[i]->ItemId).get());
        card->object->SetInset(Edge::Left, kColumnLeft[place % kColumns], kCard.x);
        card->object->SetInset(Edge::Top, kRowTop[place / kColumns], kCard.y);
    }
    pageView->BindingData();
    pageControl->BindingPage(pages);
    Greet();
}

void SongListUI::Open(int itemId) {
    SongSceneHelper::SongId = itemId;
    SongSceneHelper::VideoPath = VideoOf(itemId);
    LoadScene("SongScene");
}
