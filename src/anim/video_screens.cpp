/*
 * Runs the screens for videos and sizes their frame. The opening video and the single video start
 * by themselves, listen to their player, and end in one helper that calls back and destroys the
 * screen, whether the video finished, failed or was closed by hand. VideoControl stays open
 * instead: it pauses at the first picture, and taps then play or pause it. The functions of the
 * loading panel may be unset, so they are tested before use.
 */
#include "anim/video_screens.h"

#include "base/deployment.h"
#include "base/device_rules.h"
#include "base/preference_keys.h"
#include "engine/gfx/camera.h"
#include "engine/io/preferences.h"

SC_CLASS(OpenVideoBehaviour, Component, videoPlayer, videoCloseAction, ClickCloseVideo)
SC_CLASS(SingleVideoBehaviour, Component, videoPlayer, videoPath, videoCloseAction, PlayVideo, FinishPlay, ClickClose, CloseVideo)
SC_ALIAS("MainGuideVideo", SingleVideoBehaviour)
SC_CLASS(VideoControl, Component, mediaPlayer, button, IsFinish)
SC_CLASS(VideoCanvasFixed, Component, FixedCanvas)

namespace {

constexpr Vec2 kWideFrame{1366, 768};
constexpr float kWide = 1.77f;
constexpr double kPatience = 15;  // seconds until the opening video must have begun

// Calls the screen's last callback, once, and destroys the screen.
void Close(SceneObject* screen, Action& closed) {
    // The callback is emptied before it runs, so if it closes the screen again, or a late event
    // does, it isn't called twice.
    if (Action last = std::exchange(closed, {})) last();
    Destroy(screen);
}

}  // namespace

// ---------- The opening video

void OpenVideoBehaviour::OnStart() {
    std::string address = Preferences::GetText(UserDefaultKey::OpenVideo);
    // A stored address goes before the deployed one. If both are empty, the screen closes below,
    // before the panel is shown or the timer starts.
    videoPlayer->url = address.empty() ? Deployment("video.opening") : address;
    videoPlayer->reachedEnd.Add(this, [this](VideoPlayer*) { ClickCloseVideo(); });
    videoPlayer->failed.Add(this, [this](VideoPlayer*) { ClickCloseVideo(); });
    videoPlayer->prepared.Add(this, [this](VideoPlayer*) { HideLoading(); });
    if (videoPlayer->url.empty()) return ClickCloseVideo();
    // Set before playing starts, so that the `prepared` event finds something to clear. A video
    // that is ready after 3 s clears it, and the timer then does nothing at 15 s.
    isLoading = true;
    After(kPatience, [this] {
        if (isLoading) ClickCloseVideo();  // the server never answers
    });
    if (VideoLoading::show) VideoLoading::show("视频加载中");
    videoPlayer->Play();
}

void OpenVideoBehaviour::HideLoading() {
    // Both `prepared` and the destruction of the screen lead here; the exchange lets only the
    // first of them hide the panel.
    if (std::exchange(isLoading, false) && VideoLoading::hide) VideoLoading::hide();
}

void OpenVideoBehaviour::ClickCloseVideo() { Close(object, videoCloseAction); }

// ---------- A single video

void SingleVideoBehaviour::OnStart() {
    // Listens before opening, so that events sent while the video opens aren't missed.
    videoPlayer->events.Add(this, &SingleVideoBehaviour::Hear);
    PlayVideo();
}

void SingleVideoBehaviour::PlayVideo() {
    if (videoPlayer->Open(videoPath, videoPlayer->playsWhenOpened)) videoPlayer->Play();
    else CloseVideo();
}

void SingleVideoBehaviour::Hear(MediaPlayer*, MediaEvent event, int) {
    bool failed = event == MediaEvent::Error;
    // After an error no first frame will take the panel away, so the error has to do it.
    if ((event == MediaEvent::FirstFrameReady || failed) && VideoLoading::hide) VideoLoading::hide();
    if (event == MediaEvent::FinishedPlaying) Log("播放完成");
    if (event == MediaEvent::FinishedPlaying || failed) CloseVideo();
}

void SingleVideoBehaviour::CloseVideo() { Close(object, videoCloseAction); }

// ---------- Tap to play

void VideoControl::OnWake() {
    mediaPlayer = Ref(object->Child(1))->Need<MediaPlayer>();
    button = Ref(object->Child(2))->Need<Button>();
}

void VideoControl::OnStart() {
    mediaPlayer->events.Add(this, &VideoControl::Hear);
    button->onClick.Add(this, &VideoControl::ClickButton);
}

void VideoControl::OnFrame() {
    // Pauses only once the time has moved past 0, when playback has really begun. `first` keeps
    // later playing from being paused here.
    if (!first || mediaPlayer->CurrentTime() <= 0) return;
    mediaPlayer->Pause();
    first = false;
}

void VideoControl::Hear(MediaPlayer*, MediaEvent event, int) {
    if (event == MediaEvent::FirstFrameReady) Log("第一帧开始");
    if (event != MediaEvent::FinishedPlaying) return;
    Log("播放完成");
    IsFinish = true;
}

void VideoControl::ClickButton() {
    // The exchange comes first, so each tap clears the flag. After the end a tap always plays,
    // whatever the player says about its state.
    if (std::exchange(IsFinish, false) || !mediaPlayer->IsPlaying()) mediaPlayer->Play();
    else mediaPlayer->Pause();
}

// ---------- A frame for videos

void VideoCanvasFixed::FixedCanvas() {
    auto* camera = Camera::Main();
    float aspect = camera ? camera->Aspect() : kWide;
    // An aspect of 4:3 gives a width of 1024 and, divided by 1.77, a height of about 579. Wide
    // screens get the fixed frame instead.
    float width = aspect * kWideFrame.y;
    object->SetSize(CutAspect(aspect) >= 1.77 ? kWideFrame : Vec2(width, width / kWide));
}
