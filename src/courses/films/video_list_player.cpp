#include "courses/films/video_list_player.h"

#include <fmt/format.h>

#include "base/message_keys.h"
#include "engine/scene/template.h"
#include "ui/messenger.h"

SC_CLASS(VideoListPlayer, Component, videoPlayer, frame, RscrollContent, videoControlImg, PlayBtn, PlaypauseBtn, playSprite, pauseSprite,
         _videoSeekSlider, time, ShowVideoControl, PlayPauseVideo, PauseVideo, ResetVideo, OnVideoSeekSlider, OnVideoSliderBegin, OnVideoSliderEnd,
         RActionChoose)

namespace {

constexpr float kControlSeconds = 6;

}  // namespace

std::vector<Ref<VideoLibraryItem>> FillVideoItems(SceneObject& content, const std::string& original, int count,
                                                  const std::function<void(VideoLibraryItem&, int)>& show) {
    for (auto* old : content.Children()) Destroy(old);
    std::vector<Ref<VideoLibraryItem>> items;
    for (int i = 0; i < count; ++i) {
        auto* object = Spawn(original, &content);
        object->name = original.substr(original.rfind('/') + 1) + std::to_string(i);
        auto* item = object->Need<VideoLibraryItem>();
        show(*item, i);
        items.push_back(item);
    }
    return items;
}

void SelectVideoItem(const std::vector<Ref<VideoLibraryItem>>& items, int chosen) {
    for (int i = 0; i < int(items.size()); ++i) items[size_t(i)]->ChangeIsSelect(i == chosen);
}

void VideoListPlayer::OnStart() {
    Messenger::AddListener(MsgConst::PauseVideo, this, &VideoListPlayer::PauseVideo);
    Messenger::AddListener(MsgConst::ResetVideo, this, &VideoListPlayer::ResetVideo);
    videoPlayer->events.Add(this, &VideoListPlayer::Hear);
    PlayBtn->SetActive(false);
}

void VideoListPlayer::SetVideos(std::vector<ListedVideo> list, const ListLayout& layout) {
    videos = std::move(list);
    float count = float(videos.size());
    RscrollContent->SetAnchors(layout.anchor, layout.anchor);
    RscrollContent->SetPivot(layout.anchor);
    RscrollContent->SetAnchoredPosition({});
    RscrollContent->SetSizeOffset(layout.contentSize + Vec2(layout.step.x, -layout.step.y) * count);
    LItemList = FillVideoItems(*RscrollContent, layout.item, int(videos.size()), [&](auto& item, int i) {
        item.object->SetAnchors(layout.anchor, layout.anchor);
        item.object->SetPivot(layout.anchor);
        item.object->SetAnchoredPosition(layout.first + layout.step * float(i));
        item.Show(i, videos[size_t(i)].name, videos[size_t(i)].image);
        item.ActionChoose = [this](int index) { RActionChoose(index); };
    });
    SelectVideoItem(LItemList, -1);
}

// ---------- Playing

void VideoListPlayer::RActionChoose(int index) {
    if (index < 0 || index >= int(videos.size())) return;
    playIndex = index;
    SelectVideoItem(LItemList, index);
    videoPlayer->Open(videos[size_t(index)].address);
    ShowPlaying(true);
    Chosen();
}

void VideoListPlayer::PlayNext() {
    int next = playIndex + 1;
    RActionChoose(next < int(videos.size()) ? next : 0);
}

void VideoListPlayer::Hear(MediaPlayer*, MediaEvent event, int) {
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
    if (++failures < int(videos.size())) PlayNext();
    else PauseVideo();  // none of them can be played
}

void VideoListPlayer::ShowPlaying(bool playing) {
    PlaypauseBtn->sprite = playing ? pauseSprite : playSprite;
    PlayBtn->SetActive(!playing);
}
void VideoListPlayer::PauseVideo() {
    controltime = 0;
    videoPlayer->Pause();
    ShowPlaying(false);
}
void VideoListPlayer::ResetVideo() {
    controltime = 0;
    videoPlayer->Play();
    ShowPlaying(true);
}
void VideoListPlayer::PlayPauseVideo() { videoPlayer->IsPlaying() ? PauseVideo() : ResetVideo(); }

void VideoListPlayer::OnVideoSeekSlider(float value) {
    controltime = 0;
    videoPlayer->Seek(value * videoPlayer->Duration());
}
void VideoListPlayer::OnVideoSliderBegin() {
    isScrubbing = true;
    _wasPlayingOnScrub = videoPlayer->IsPlaying();
    videoPlayer->Pause();
}
void VideoListPlayer::OnVideoSliderEnd() {
    isScrubbing = false;
    if (std::exchange(_wasPlayingOnScrub, false)) videoPlayer->Play();
}

// ---------- Controls

std::string VideoListPlayer::TimeText(float milliseconds) {
    int seconds = int(std::round(milliseconds / 100) / 10);
    return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

void VideoListPlayer::OnFrame() {
    time->text = TimeText(videoPlayer->CurrentTime()) + "/" + TimeText(videoPlayer->Duration());
    if (videoPlayer->HasMedia() && videoPlayer->Duration() > 0)
        _videoSeekSlider->SetValueQuietly(videoPlayer->CurrentTime() / videoPlayer->Duration());
    if (controltime > kControlSeconds && isShowControl) ShowControls(false);
    controltime = isScrubbing ? 0 : controltime + Time::Delta();  // the bar stays while a finger holds it
}

void VideoListPlayer::ShowControls(bool shown) {
    isShowControl = shown;
    controltime = 0;
    videoControlImg->SetActive(shown);
}
void VideoListPlayer::ShowVideoControl() { ShowControls(!isShowControl); }

void VideoListPlayer::PlaceFrame(Vec2 place, Vec2 size) {
    frame->SetAnchoredPosition(place);
    frame->SetSizeOffset(size);
}
