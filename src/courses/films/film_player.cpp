/*
 * Runs the bar of a film and the change between window and full screen. OnFrame copies the
 * player's time to the text and the slider and lets `controltime` grow; once it passes
 * kControlSeconds the bar hides, and using a control sets it back to 0. Media events come in
 * through HearMedia, which logs them and hands them on to Hear for derived screens. The play
 * button and the broadcasts share PauseVideo and ResetVideo, which change the player and the
 * buttons together.
 */
#include "courses/films/film_player.h"

#include <fmt/format.h>

#include "base/message_keys.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "ui/messenger.h"

SC_CLASS(FilmPlayer, Component, videoPlayer, frame, backObj, ScreenBtn, videoControlImg, PlayBtn, PlaypauseBtn, playSprite, pauseSprite,
         _videoSeekSlider, time, showsHours, SettingScreen, ShowVideoControl, PlayPauseVideo, PauseVideo, ResetVideo, OnVideoSeekSlider,
         OnVideoSliderBegin, OnVideoSliderEnd)

constexpr float kControlSeconds = 6;

void FilmPlayer::OnStart() {
    Messenger::AddListener(MsgConst::PauseVideo, this, &FilmPlayer::PauseVideo);
    Messenger::AddListener(MsgConst::ResetVideo, this, &FilmPlayer::ResetVideo);
    videoPlayer->events.Add(this, &FilmPlayer::HearMedia);
    PlayBtn->SetActive(false);
}

void FilmPlayer::HearMedia(MediaPlayer*, MediaEvent event, int) {
    static constexpr std::pair<MediaEvent, const char*> kLines[] = {
        {MediaEvent::MetaDataReady, "媒体数据准备准备中触发"}, {MediaEvent::ReadyToPlay, "准备去播放触发"},
        {MediaEvent::Started, "开始播放触发"},                 {MediaEvent::FirstFrameReady, "准备完触发"},
        {MediaEvent::FinishedPlaying, "播放完成触发"},         {MediaEvent::Closing, "关闭播放器触发"},
        {MediaEvent::Error, "报错误时触发"}};
    for (auto& [kind, line] : kLines)
        if (kind == event) Log(line);
    // Outside full screen the bar covers the narrator of the film, so it hides soon after the start, until a tap brings it back.
    if (event == MediaEvent::Started && !isScreen) controltime = std::max(controltime, kControlSeconds - 1);
    Hear(event);
}

void FilmPlayer::ShowPlaying(bool playing) {
    PlaypauseBtn->sprite = playing ? pauseSprite : playSprite;
    PlayBtn->SetActive(!playing);
}
// Broadcasts also reach films that aren't shown.
void FilmPlayer::PauseVideo() {
    if (!IsActiveAndEnabled()) return;
    controltime = 0;
    videoPlayer->Pause();
    ShowPlaying(false);
}
void FilmPlayer::ResetVideo() {
    if (!IsActiveAndEnabled()) return;
    controltime = 0;
    videoPlayer->Play();
    ShowPlaying(true);
}
void FilmPlayer::PlayPauseVideo() {
    if (videoPlayer->IsPlaying()) PauseVideo();
    else ResetVideo();
}

void FilmPlayer::OnVideoSeekSlider(float value) {
    controltime = 0;
    // The slider's value is a share of the film: 0.25 of 80000 milliseconds seeks to 20000.
    videoPlayer->Seek(value * videoPlayer->Duration());
}
void FilmPlayer::OnVideoSliderBegin() {
    isScrubbing = true;
    // Has to be read before the pause below, or a film that was playing would stay paused after
    // the slider is let go.
    _wasPlayingOnScrub = videoPlayer->IsPlaying();
    videoPlayer->Pause();
}
void FilmPlayer::OnVideoSliderEnd() {
    isScrubbing = false;
    if (std::exchange(_wasPlayingOnScrub, false)) videoPlayer->Play();
}

// ---------- Controls

std::string FilmPlayer::TimeText(float milliseconds, bool withHours) {
    // Rounds to tenths of a second and then cuts: 59960 milliseconds make 60 seconds, but 59940
    // make 59.9 and so 59.
    int seconds = int(std::round(milliseconds / 100) / 10);
    if (withHours) return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
    // Without hours the minutes run on past 59: 3700 seconds give 61:40.
    return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

void FilmPlayer::OnFrame() {
    time->text = TimeText(videoPlayer->CurrentTime(), showsHours) + "/" + TimeText(videoPlayer->Duration(), showsHours);
    // Without a length there is no share to show, and the division below would be by 0.
    if (videoPlayer->HasMedia() && videoPlayer->Duration() > 0)
        _videoSeekSlider->SetValueQuietly(videoPlayer->CurrentTime() / videoPlayer->Duration());
    if (controltime > kControlSeconds && isShowControl) ShowControls(false);
    if (isScreen && !isShowControl && Input::KeyWentDown(Key::Back)) ShowControls(true);  // and with them the way out
    controltime = isScrubbing ? 0 : controltime + Time::Delta();  // the bar stays while a finger holds it
}

void FilmPlayer::ShowControls(bool shown) {
    isShowControl = shown;
    controltime = 0;
    videoControlImg->SetActive(shown);
    // In the window the way back stays when the bar hides. In full screen it comes and goes with
    // the bar.
    if (backObj) backObj->SetActive(shown || !isScreen);
}
void FilmPlayer::ShowVideoControl() { ShowControls(!isShowControl); }

// ---------- Window and full screen

void FilmPlayer::PlaceFrame(Vec2 place, Vec2 size) {
    frame->SetAnchoredPosition(place);
    frame->SetSizeOffset(size);
}

void FilmPlayer::SettingScreen() {
    // A second call would store the full-screen frame as the window's place and size, and
    // LeaveFullScreen could no longer bring the window back.
    if (std::exchange(isScreen, true)) return;
    windowPlace = frame->AnchoredPosition();
    windowSize = frame->SizeOffset();
    PlaceFrame({}, Ref(Canvas::Of(*object))->object->Size());
    ScreenBtn->SetActive(false);
    controltime = 0;
}

bool FilmPlayer::LeaveFullScreen() {
    // The result tells the caller whether there was a full screen to leave, so that a way back
    // such as PlayerVideoCtl::Back can leave the scene only from the window.
    if (!std::exchange(isScreen, false)) return false;
    PlaceFrame(windowPlace, windowSize);
    ScreenBtn->SetActive(true);
    controltime = 0;
    return true;
}
