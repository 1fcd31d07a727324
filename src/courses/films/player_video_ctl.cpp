/*
 * Shows the Chinese video library: tabs for the categories, the videos of the chosen one, and the
 * film in its frame. OnStart places the parts for a phone or a tablet; ShowLibrary then refreshes
 * the stored categories, and BuildTabs makes the tabs and opens the first. Choosing a tab clears
 * the old videos and starts ShowVideos, which fills the list from the reply. Requests can overlap,
 * so `asked` numbers them and only the latest may touch the list.
 */
#include "courses/films/player_video_ctl.h"

#include "base/application_util.h"
#include "base/path_helper.h"
#include "content/cache_times.h"
#include "engine/ui/scroll_view.h"
#include "net/api.h"
#include "shell/package_scene_helper.h"
#include "shell/services.h"

SC_CLASS(PlayerVideoCtl, VideoListPlayer, scrollContent, list, EmptyText, Back, ActionChoose)

namespace {

constexpr VideoLibraryLayout kPhone{{-125, -58}, {942, 530}, {0.5f, 0.5f}, {510, -58}, {212, 530}, false, {0, 1}, {}, {0, -121}, {205, 20}};
constexpr VideoLibraryLayout kTablet{{0, 12}, {754, 424}, {0.5f, 0}, {0, 84}, {896, 130}, true, {}, {0, 15}, {210, 0}, {0, 111}};
constexpr Vec2 kTabSize{217, 74};
constexpr float kTabStep = 172;

}  // namespace

void PlayerVideoCtl::OnStart() {
    VideoListPlayer::OnStart();
    layout = ApplicationUtil::IsDeviceForPad() ? &kTablet : &kPhone;
    PlaceFrame(layout->framePlace, layout->frameSize);
    list->SetAnchors(layout->listAnchor, layout->listAnchor);
    list->SetAnchoredPosition(layout->listPlace);
    list->SetSizeOffset(layout->listSize);
    auto* scroll = list->Need<ScrollView>();
    // The phone has its videos in a column and the tablet in a row, so the list scrolls in just
    // one direction.
    scroll->horizontal = layout->inRow;
    scroll->vertical = !layout->inRow;
    EmptyText->SetActive(false);
    Start(ShowLibrary());
    if (UsageStatistics::moduleOpened) UsageStatistics::moduleOpened("poem");
}

// ---------- Tabs and lists

Task<> PlayerVideoCtl::ShowLibrary() {
    auto& course = CourseOf(AppType::Chinese);
    categories = std::make_unique<RecordFile<VideoClassModel>>(PathHelper::GetConfigPath(course) + "VideoClassList.txt");
    // Returns whether the new categories were written to the file, so that Refresh can tell a
    // failed save from a good one.
    auto store = [this](const std::vector<VideoClassModel>& fetched) {
        categories->Set(fetched);
        return bool(categories->Save());
    };
    auto& times = CacheTimeService::Of(course.type);
    auto fetched = co_await times.Refresh<VideoClassModel>(Stamp::VideoCategory, "v1/video/category", !categories->Get().empty(), store);
    if (!fetched) LogWarning("can't refresh the video library: " + fetched.Error().message + " " + fetched.Error().details);
    if (categories->Get().empty()) EmptyText->SetActive(true);  // an old list is better than none
    else BuildTabs();
}

void PlayerVideoCtl::BuildTabs() {
    auto& tabs = categories->Get();
    // Three tabs make the content 651 wide, while the tabs themselves start at 0, 172 and 344.
    scrollContent->SetSizeOffset({kTabSize.x * float(tabs.size()), kTabSize.y});
    CItemList = FillVideoItems(*scrollContent, "Prefabs/Video/topItem", int(tabs.size()), [&](auto& item, int i) {
        item.object->SetAnchoredPosition({kTabStep * float(i), kTabSize.y});
        item.Show(i, tabs[size_t(i)]->videoname, tabs[size_t(i)]->normal_image);
        item.ActionChoose = [this](int index) { ActionChoose(index); };
    });
    // Has to follow the filling of CItemList, because ActionChoose ignores an index outside that
    // list.
    ActionChoose(0);
}

void PlayerVideoCtl::ActionChoose(int index) {
    if (index < 0 || index >= int(CItemList.size())) return;
    // Cleared before the request is sent: the reply can be slow, fail or be empty, and the videos
    // of the previous category mustn't stay under the new tab. The exchange also leaves no
    // destroyed items behind in the list.
    for (auto& item : std::exchange(LItemList, {}))
        if (item) Destroy(item->object);
    SelectVideoItem(CItemList, index);
    Start(ShowVideos(categories->Get()[size_t(index)]->category_id));
}

Task<> PlayerVideoCtl::ShowVideos(std::string category) {
    // If another tab is tapped during the wait, this call still holds 1 while `asked` is 2, and it
    // drops its reply. Otherwise a slow reply could put its videos under the wrong tab.
    int question = ++asked;
    auto reply = (co_await Api(CourseOf(AppType::Chinese)).Get("v1/video/list", {{"category_id", category}})).List<VideoListModel>();
    if (question != asked) co_return;
    // A failed request and an empty category look the same to the child: both show the empty text.
    bool hasVideos = reply.Code == 0 && !reply.Data.empty();
    EmptyText->SetActive(!hasVideos);
    if (!hasVideos) co_return;
    std::vector<ListedVideo> found;
    for (auto& video : reply.Data) found.push_back({video.videoname, video.image, video.video});
    SetVideos(std::move(found), {"Prefabs/Video/rightItem", layout->itemAnchor, layout->firstItem, layout->itemStep, layout->contentSize});
    // The first video opens by itself only while `playIndex` is negative; otherwise a change of
    // tab just fills the list.
    if (playIndex < 0) RActionChoose(0);
}

void PlayerVideoCtl::Back() {
    // In full screen, going back only restores the window. It takes a second time to get to the
    // main screen.
    if (!LeaveFullScreen()) PackageSceneHelper::LoadMainScene();
}
