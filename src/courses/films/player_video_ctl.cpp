#include "courses/films/player_video_ctl.h"

#include <fmt/format.h>

#include "base/application_util.h"
#include "base/message_keys.h"
#include "base/path_helper.h"
#include "content/cache_times.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "net/api.h"
#include "shell/package_scene_helper.h"
#include "shell/services.h"
#include "ui/messenger.h"

SC_CLASS(PlayerVideoCtl, Component, videoPlayer, frame, scrollContent, list, RscrollContent, EmptyText, backObj, ScreenBtn, videoControlImg,
         PlayBtn, PlaypauseBtn, playSprite, pauseSprite, _videoSeekSlider, time, Back, SettingScreen, ShowVideoControl, PlayPauseVideo,
         PauseVideo, ResetVideo, OnVideoSeekSlider, OnVideoSliderBegin, OnVideoSliderEnd, ActionChoose, RActionChoose)

namespace {

constexpr VideoLibraryLayout kPhone{{-125, -58}, {942, 530}, {0.5f, 0.5f}, {510, -58}, {212, 530}, false, {0, 1}, {}, {0, -121}, {205, 20}};
constexpr VideoLibraryLayout kTablet{{0, 12}, {754, 424}, {0.5f, 0}, {0, 84}, {896, 130}, true, {}, {0, 15}, {210, 0}, {0, 111}};
constexpr Vec2 kTabSize{217, 74};
constexpr float kTabStep = 172;
constexpr float kControlSeconds = 6;

template <class Model>
std::vector<Ref<VideoLibraryItem>> Fill(SceneObject& content, const char* name, const std::vector<Model>& models,
                                        const std::function<void(VideoLibraryItem&, const Model&, int)>& place) {
    for (auto* old : content.Children()) Destroy(old);
    std::vector<Ref<VideoLibraryItem>> items;
    for (int i = 0; i < int(models.size()); ++i) {
        auto* object = Spawn(std::string("Prefabs/Video/") + name, &content);
        object->name = name + std::to_string(i);
        auto* item = object->Need<VideoLibraryItem>();
        place(*item, models[i], i);
        items.push_back(item);
    }
    return items;
}

void Select(const std::vector<Ref<VideoLibraryItem>>& items, int chosen) {
    for (int i = 0; i < int(items.size()); ++i) items[i]->ChangeIsSelect(i == chosen);
}

}  // namespace

void PlayerVideoCtl::OnStart() {
    Messenger::AddListener(MsgConst::PauseVideo, this, &PlayerVideoCtl::PauseVideo);
    Messenger::AddListener(MsgConst::ResetVideo, this, &PlayerVideoCtl::ResetVideo);
    videoPlayer->events.Add(this, &PlayerVideoCtl::Hear);
    layout = ApplicationUtil::IsDeviceForPad() ? &kTablet : &kPhone;
    PlaceFrame(layout->framePlace, layout->frameSize);
    list->SetAnchors(layout->listAnchor, layout->listAnchor);
    list->SetAnchoredPosition(layout->listPlace);
    list->SetSizeOffset(layout->listSize);
    auto* scroll = list->Need<ScrollView>();
    scroll->horizontal = layout->inRow;
    scroll->vertical = !layout->inRow;
    PlayBtn->SetActive(false);
    EmptyText->SetActive(false);
    Start(ShowLibrary());
    if (UsageStatistics::moduleOpened) UsageStatistics::moduleOpened("poem");
}

// ---------- Tabs and lists

Task<> PlayerVideoCtl::ShowLibrary() {
    auto& course = CourseOf(AppType::Chinese);
    categories = std::make_unique<RecordFile<VideoClassModel>>(PathHelper::GetConfigPath(course) + "VideoClassList.txt");
    auto store = [this](const std::vector<VideoClassModel>& fetched) {
        categories->Set(fetched);
        return bool(categories->Save());
    };
    auto& times = CacheTimeService::Of(course.type);
    auto fetched = co_await times.Refresh<VideoClassModel>(Stamp::VideoCategory, "v1/video/category", !categories->Get().empty(), store);
    if (!fetched) LogWarning("the video library: " + fetched.Error().message + " " + fetched.Error().details);
    if (categories->Get().empty()) EmptyText->SetActive(true);  // an old list is better than none
    else BuildTabs();
}

void PlayerVideoCtl::BuildTabs() {
    auto& tabs = categories->Get();
    scrollContent->SetSizeOffset({kTabSize.x * float(tabs.size()), kTabSize.y});
    CItemList = Fill<std::shared_ptr<VideoClassModel>>(*scrollContent, "topItem", tabs, [this](auto& item, auto& tab, int i) {
        item.object->SetAnchoredPosition({kTabStep * float(i), kTabSize.y});
        item.Show(i, tab->videoname, tab->normal_image);
        item.ActionChoose = [this](int index) { ActionChoose(index); };
    });
    ActionChoose(0);
}

void PlayerVideoCtl::ActionChoose(int index) {
    if (index < 0 || index >= int(CItemList.size())) return;
    for (auto& item : std::exchange(LItemList, {}))
        if (item) Destroy(item->object);
    Select(CItemList, index);
    Start(ShowVideos(categories->Get()[index]->category_id));
}

Task<> PlayerVideoCtl::ShowVideos(std::string category) {
    int question = ++asked;
    auto reply = (co_await Api(CourseOf(AppType::Chinese)).Get("v1/video/list", {{"category_id", category}})).List<VideoListModel>();
    if (question != asked) co_return;
    bool hasVideos = reply.Code == 0 && !reply.Data.empty();
    EmptyText->SetActive(!hasVideos);
    if (!hasVideos) co_return;
    LmodelList = std::move(reply.Data);
    BuildList();
    if (playIndex < 0) RActionChoose(0);
}

void PlayerVideoCtl::BuildList() {
    float count = float(LmodelList.size());
    Vec2 step = layout->itemStep;
    RscrollContent->SetAnchors(layout->itemAnchor, layout->itemAnchor);
    RscrollContent->SetPivot(layout->itemAnchor);
    RscrollContent->SetAnchoredPosition({});
    RscrollContent->SetSizeOffset(layout->contentSize + Vec2(step.x, -step.y) * count);
    LItemList = Fill<VideoListModel>(*RscrollContent, "rightItem", LmodelList, [&](auto& item, auto& video, int i) {
        item.object->SetAnchors(layout->itemAnchor, layout->itemAnchor);
        item.object->SetPivot(layout->itemAnchor);
        item.object->SetAnchoredPosition(layout->firstItem + step * float(i));
        item.Show(i, video.videoname, video.image);
        item.ActionChoose = [this](int index) { RActionChoose(index); };
    });
    Select(LItemList, -1);
}

// ---------- Playing

void PlayerVideoCtl::RActionChoose(int index) {
    if (index < 0 || index >= int(LmodelList.size())) return;
    playIndex = index;
    Select(LItemList, index);
    videoPlayer->Open(LmodelList[index].video);
    ShowPlaying(true);
}

void PlayerVideoCtl::PlayNext() {
    int next = playIndex + 1;
    RActionChoose(next < int(LmodelList.size()) ? next : 0);
}

void PlayerVideoCtl::Hear(MediaPlayer*, MediaEvent event, int) {
    static constexpr std::pair<MediaEvent, const char*> kLines[] = {
        {MediaEvent::MetaDataReady, "媒体数据准备准备中触发"}, {MediaEvent::ReadyToPlay, "准备去播放触发"},
        {MediaEvent::Started, "开始播放触发"},                 {MediaEvent::FirstFrameReady, "准备完触发"},
        {MediaEvent::FinishedPlaying, "播放完成触发"},         {MediaEvent::Closing, "关闭播放器触发"},
        {MediaEvent::Error, "报错误时触发"}};
    for (auto& [kind, line] : kLines)
        if (kind == event) Log(line);
    if (event == MediaEvent::FirstFrameReady) failures = 0;
    if (event == MediaEvent::FinishedPlaying) PlayNext();
    if (event != MediaEvent::Error) return;
    if (++failures < int(LmodelList.size())) PlayNext();
    else PauseVideo();  // none of them can be played
}

void PlayerVideoCtl::ShowPlaying(bool playing) {
    PlaypauseBtn->sprite = playing ? pauseSprite : playSprite;
    PlayBtn->SetActive(!playing);
}
void PlayerVideoCtl::PauseVideo() {
    controltime = 0;
    videoPlayer->Pause();
    ShowPlaying(false);
}
void PlayerVideoCtl::ResetVideo() {
    controltime = 0;
    videoPlayer->Play();
    ShowPlaying(true);
}
void PlayerVideoCtl::PlayPauseVideo() { videoPlayer->IsPlaying() ? PauseVideo() : ResetVideo(); }

void PlayerVideoCtl::OnVideoSeekSlider(float value) {
    controltime = 0;
    videoPlayer->Seek(value * videoPlayer->Duration());
}
void PlayerVideoCtl::OnVideoSliderBegin() {
    isScrubbing = true;
    _wasPlayingOnScrub = videoPlayer->IsPlaying();
    videoPlayer->Pause();
}
void PlayerVideoCtl::OnVideoSliderEnd() {
    isScrubbing = false;
    if (std::exchange(_wasPlayingOnScrub, false)) videoPlayer->Play();
}

// ---------- Controls

std::string PlayerVideoCtl::TimeText(float milliseconds) {
    int seconds = int(std::round(milliseconds / 100) / 10);
    return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

void PlayerVideoCtl::OnFrame() {
    time->text = TimeText(videoPlayer->CurrentTime()) + "/" + TimeText(videoPlayer->Duration());
    if (videoPlayer->HasMedia() && videoPlayer->Duration() > 0)
        _videoSeekSlider->SetValueQuietly(videoPlayer->CurrentTime() / videoPlayer->Duration());
    if (controltime > kControlSeconds && isShowControl) ShowControls(false);
    controltime = isScrubbing ? 0 : controltime + Time::Delta();  // the bar stays while a finger holds it
}

void PlayerVideoCtl::ShowControls(bool shown) {
    isShowControl = shown;
    controltime = 0;
    videoControlImg->SetActive(shown);
    backObj->SetActive(shown || !isScreen);
}
void PlayerVideoCtl::ShowVideoControl() { ShowControls(!isShowControl); }

void PlayerVideoCtl::PlaceFrame(Vec2 place, Vec2 size) {
    frame->SetAnchoredPosition(place);
    frame->SetSizeOffset(size);
}

void PlayerVideoCtl::SettingScreen() {
    isScreen = true;
    PlaceFrame({}, Ref(Canvas::Of(*object))->object->Size());
    ScreenBtn->SetActive(false);
    controltime = 0;
}

void PlayerVideoCtl::Back() {
    if (!isScreen) return PackageSceneHelper::LoadMainScene();
    isScreen = false;
    PlaceFrame(layout->framePlace, layout->frameSize);
    ScreenBtn->SetActive(true);
    controltime = 0;
}
