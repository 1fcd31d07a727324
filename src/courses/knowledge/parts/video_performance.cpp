/*
 * Plays an item's film from a stream and recovers when the stream breaks. Load opens the film and
 * waits on opened; Perform rewinds it, shows the controls and waits on finished. Hear receives the
 * player's events and resolves both. After an error it starts Reopen, which keeps opening the film
 * until a first frame clears isError.
 */
#include "courses/knowledge/parts/video_performance.h"

#include "net/pauses.h"
#include "engine/input/input.h"
#include "engine/system/device.h"

SC_CLASS(VideoPerformance, IPerformance, mediaPlayer, controls, progressBar, lockBtnStatus, lockBtn, lockImg, unlockImg, LockButtonClick)

namespace {

constexpr int kSilentAttempts = 3;  // before people are told that a film can't be reached

}  // namespace

void VideoPerformance::OnStart() {
    IPerformance::OnStart();
    mediaPlayer->events.Add(this, &VideoPerformance::Hear);
}

Task<bool> VideoPerformance::Load() {
    SetLocked(true);
    isError = false;
    m_currentTime = 0;
    opened = {};
    mediaPlayer->SetVolume(0.7f);
    auto film = GetItem().video;
    // Copied before the film is opened, so the wait belongs to this attempt whenever the event
    // arrives.
    auto whenOpened = opened;
    if (!film.empty()) mediaPlayer->Open(film);
    if (!film.empty() && co_await whenOpened) co_return true;
    Post(Name());  // or the questions would stay closed
    ToNext();
    co_return false;
}

Task<> VideoPerformance::Perform(bool) {
    // Renewed before the film runs, so that an earlier ending can't finish this showing.
    finished = {};
    auto end = finished;
    controls->object->SetActive(true);
    HideBackButton("back_button_hide");
    Device::KeepAwake(true);
    mediaPlayer->Rewind();
    controls->ResetVideo();
    co_await end;
    Post(Name());
    controls->object->SetActive(false);
    HideBackButton("back_button");
    Device::KeepAwake(false);
}

// Takes back what Perform has switched on, in case the film is left before its end.
void VideoPerformance::OnDisable() {
    IPerformance::OnDisable();
    if (controls) controls->object->SetActive(false);
    if (mediaPlayer) mediaPlayer->Close();
    Device::KeepAwake(false);
    if (HideBackButton) HideBackButton("back_button");
}

// ---------- The stream

void VideoPerformance::Hear(MediaPlayer*, MediaEvent event, int) {
    if (event == MediaEvent::FirstFrameReady) {
        // A first frame after an error means the film is back, so it jumps to where it broke off.
        if (std::exchange(isError, false)) mediaPlayer->Seek(m_currentTime);
        // Already opened once: this was a reopening, and the film simply plays on.
        if (opened.IsDone()) return;
        mediaPlayer->Stop();  // until the curtain is open
        opened.Resolve(true);
    } else if (event == MediaEvent::FinishedPlaying) {
        finished.Resolve();
    } else if (event == MediaEvent::Error && !reopening.IsRunning()) {
        // Only the first error of a break stores the position; later failed attempts must not
        // overwrite it.
        if (!isError) m_currentTime = mediaPlayer->CurrentTime();
        isError = true;
        reopening = Start(Reopen());
    }
}

Task<> VideoPerformance::Reopen() {
    Pauses pauses;
    // Hear ends this loop by clearing isError. Attempts 1 to 3 stay silent; the message comes
    // once, at the start of the fourth.
    for (int attempt = 1; isError; ++attempt) {
        bool isNone = mediaPlayer->Error().find("404") != std::string::npos;  // the servers answer, but have no such film
        // Gives up only if the film has never opened; Load then moves on to the next part. A film
        // that has already played is tried again even after a 404.
        if (isNone && !opened.IsDone()) co_return opened.Resolve(false);
        if (attempt == kSilentAttempts + 1) ShowDisconnected();
        co_await pauses.Next();
        mediaPlayer->Open(GetItem().video);
        while (isError && mediaPlayer->Error().empty()) co_await NextFrame();
    }
}

// ---------- Controls

void VideoPerformance::OnFrame() {
    bool isTouched = Input::PointerIsHeld() || Input::KeyWentDown(Key::Back);
    if (!controls->IsActiveAndEnabled() || !isTouched) return;
    lockBtnStatus->Play("lock_appear");
    HideBackButton("back_button_hide");
}

// The lock picture, the progress bar and the controls change together here, so they can't disagree
// with m_isLock.
void VideoPerformance::SetLocked(bool locked) {
    m_isLock = locked;
    lockBtn->sprite = locked ? lockImg : unlockImg;
    progressBar->SetActive(!locked);
    controls->ShowControls(!locked);
}
void VideoPerformance::LockButtonClick() { SetLocked(!m_isLock); }
