#include "courses/knowledge/parts/video_performance.h"

#include <fmt/format.h>

#include "base/message_keys.h"
#include "courses/knowledge/pages/pauses.h"
#include "engine/input/input.h"
#include "engine/system/device.h"
#include "ui/messenger.h"

SC_CLASS(VideoPerformance, IPerformance, mediaPlayer, ProgressCanvas, ProgressStatus, lockBtnStatus, progressBar, progressText, playBtn, lockBtn,
         playBtnIMG, pauseBtnIMG, lockImg, unlockImg, PlayButtonClick, LockButtonClick, OnVideoSeekSlider, OnVideoSliderBegin, OnVideoSliderEnd)

namespace {

constexpr int kAttempts = 4;  // before a film that never began is given up

}  // namespace

void VideoPerformance::OnStart() {
    IPerformance::OnStart();
    mediaPlayer->events.Add(this, &VideoPerformance::Hear);
    Messenger::AddListener(MsgConst::PauseVideo, this, &VideoPerformance::Hold);
    Messenger::AddListener(MsgConst::ResetVideo, this, &VideoPerformance::GoOn);
}
void VideoPerformance::Hold() { mediaPlayer->Pause(); }
void VideoPerformance::GoOn() {
    if (!m_isPause && ProgressCanvas->IsActiveInTree()) mediaPlayer->Play();
}

Task<bool> VideoPerformance::Load() {
    m_isLock = true;
    lockBtn->sprite = lockImg;
    ShowPaused(false);
    isError = false;
    m_currentTime = 0;
    opened = {};
    mediaPlayer->SetVolume(0.7f);
    auto film = GetItem().video;
    auto whenOpened = opened;
    if (!film.empty()) mediaPlayer->Open(film);
    if (!film.empty() && co_await whenOpened) co_return true;
    Post(Name());  // or the questions would stay closed
    ToNext();
    co_return false;
}

Task<> VideoPerformance::Perform(bool) {
    finished = {};
    auto end = finished;
    ProgressCanvas->SetActive(true);
    ProgressStatus->Play("progressBar_idle");
    HideBackButton("back_button_hide");
    Device::KeepAwake(true);
    mediaPlayer->Rewind();
    mediaPlayer->Play();
    co_await end;
    ProgressCanvas->SetActive(false);
    HideBackButton("back_button");
    Device::KeepAwake(false);
}

void VideoPerformance::OnDisable() {
    IPerformance::OnDisable();
    if (mediaPlayer) mediaPlayer->Close();
    Device::KeepAwake(false);
    if (HideBackButton) HideBackButton("back_button");
}

// ---------- The stream

void VideoPerformance::Hear(MediaPlayer*, MediaEvent event, int) {
    if (event == MediaEvent::FirstFrameReady) {
        if (std::exchange(isError, false)) mediaPlayer->Seek(m_currentTime);
        if (opened.IsDone()) return;
        mediaPlayer->Stop();  // until the curtain is open
        opened.Resolve(true);
    } else if (event == MediaEvent::FinishedPlaying) {
        finished.Resolve();
    } else if (event == MediaEvent::Error && !reopening.IsRunning()) {
        if (!isError) m_currentTime = mediaPlayer->CurrentTime();
        isError = true;
        reopening = Start(Reopen());
    }
}

Task<> VideoPerformance::Reopen() {
    Pauses pauses;
    for (int attempt = 1; isError; ++attempt) {
        if (attempt == kAttempts && !opened.IsDone()) co_return opened.Resolve(false);
        co_await pauses.Next();
        mediaPlayer->Open(GetItem().video);
        while (isError && mediaPlayer->Error().empty()) co_await NextFrame();
    }
}

// ---------- Controls

std::string VideoPerformance::TimeText(float milliseconds) {
    int seconds = int(std::round(milliseconds / 100) / 10);
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void VideoPerformance::ShowTime() {
    progressText->text = TimeText(mediaPlayer->CurrentTime()) + "/" + TimeText(mediaPlayer->Duration());
    if (mediaPlayer->HasMedia() && mediaPlayer->Duration() > 0)
        progressBar->SetValueQuietly(mediaPlayer->CurrentTime() / mediaPlayer->Duration());
}

void VideoPerformance::OnFrame() {
    if (!ProgressCanvas->IsActiveInTree()) return;
    ShowTime();
    if (!Input::PointerIsHeld()) return;
    if (!m_isLock) ProgressStatus->Play("progressBar_appear");
    lockBtnStatus->Play(m_isLock ? "lock_appear" : "lock_idle");
    HideBackButton("back_button_hide");
}

void VideoPerformance::ShowPaused(bool paused) {
    m_isPause = paused;
    playBtn->sprite = paused ? pauseBtnIMG : playBtnIMG;
}
void VideoPerformance::PlayButtonClick() {
    ShowPaused(!m_isPause);
    m_isPause ? mediaPlayer->Pause() : mediaPlayer->Play();
}

void VideoPerformance::LockButtonClick() {
    m_isLock = !m_isLock;
    lockBtn->sprite = m_isLock ? lockImg : unlockImg;
    ProgressStatus->Play(m_isLock ? "progressBar_fade_out" : "progressBar_appear");
}

void VideoPerformance::OnVideoSeekSlider(float value) { mediaPlayer->Seek(value * mediaPlayer->Duration()); }
void VideoPerformance::OnVideoSliderBegin() {
    _wasPlayingOnScrub = mediaPlayer->IsPlaying();
    mediaPlayer->Pause();
}
void VideoPerformance::OnVideoSliderEnd() {
    if (std::exchange(_wasPlayingOnScrub, false)) mediaPlayer->Play();
}
