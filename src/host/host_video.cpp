/*
 * Plays one film in a host window and tells the caller how it ended. `Show` stores the caller's
 * `tell`; the end of the film, an error, skipping and going back then lead to `End`, which takes
 * `tell` away. An empty `tell` marks the film as over: events and frames are ignored from then on,
 * and the controls stay hidden. The window that is showing and the permission to skip are shared
 * by all instances.
 */
#include "host/host_video.h"

#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "host/host_window.h"

SC_CLASS(HostVideo, Component, player, cover, controls, bar, btnPrevious, btnSkip, pauseIcon, playIcon, chapters,
         progress, time, ClickPlay, ClickSkip, ClickBack, ClickPrevious, ClickVideo)

namespace {

constexpr double kControlsStay = 3;   // seconds after the last touch
constexpr double kLastPicture = 0.5;  // seconds

Ref<HostVideo> shown;
bool canSkip = true;

std::string ClockText(float milliseconds) {
    // 65400 milliseconds are 65 whole seconds and show as "1:05".
    int seconds = int(milliseconds / 1000);
    return std::to_string(seconds / 60) + ":" + (seconds % 60 < 10 ? "0" : "") + std::to_string(seconds % 60);
}

}  // namespace

HostVideo* HostVideo::Shown() { return shown; }
void HostVideo::SetCanSkip(bool can) { canSkip = can; }

HostVideo* HostVideo::Show(const HostFilm& film, Tell tell) {
    // The old window is closed directly and not through `End`, which would send the old film's
    // callback.
    if (shown) CloseHostWindow(shown->object);
    shown = OpenHostWindow("native/Video")->Get<HostVideo>();
    shown->film = film;
    // This has to come before `ShowControls`, which keeps the controls hidden while `tell` is
    // empty.
    shown->tell = std::move(tell);
    shown->bar->SetActive(film.hasProgress);
    shown->cover->SetActive(film.hasCover);
    shown->btnPrevious->SetActive(!film.previous.empty());
    shown->ShowControls(true);
    // If opening fails, the callback runs before `Show` returns. Should an error event have ended
    // the film already, this second `End` does nothing.
    if (!shown->player->Open(film.address)) shown->End("FinishPlayCallback");
    return shown;
}

void HostVideo::OnWake() {
    player->events.Add(this, &HostVideo::Hear);
    progress->onChange.Add(this, [this](float part) { GoTo(part); });
}

void HostVideo::Hear(MediaPlayer*, MediaEvent event, int) {
    if (!tell) return;
    if (event == MediaEvent::FirstFrameReady) {
        cover->SetActive(false);
        // Only the first picture in this window is reported, although the previous film and the
        // return from it bring further first frames.
        if (!std::exchange(toldFirstFrame, true)) tell("PlayFirstFrameCallback");
    }
    if (event == MediaEvent::Error) LogWarning("the video can't be played: " + player->path);
    if (event != MediaEvent::FinishedPlaying && event != MediaEvent::Error) return;
    // When the previous film ends or fails, this one starts over, and the caller hears nothing of
    // it.
    if (std::exchange(showsPrevious, false)) player->Open(film.address);
    else End("FinishPlayCallback");
}

void HostVideo::End(const std::string& callback) {
    // `tell` is emptied before anything else, so a second `End` returns at once and the caller
    // gets one final callback. That callback runs last, when this player is already paused and its
    // window is closing.
    auto last = std::exchange(tell, {});
    if (!last) return;
    player->Pause();
    controls->SetActive(false);
    CloseHostWindow(object, kLastPicture);
    last(callback);
}

void HostVideo::ClickPlay() {
    player->IsPlaying() ? player->Pause() : player->Play();
    ShowControls(true);
}
void HostVideo::ClickSkip() {
    // During the previous film, skipping only leads back to this one.
    if (std::exchange(showsPrevious, false)) player->Open(film.address);
    else End("SkinCallback");
}
void HostVideo::ClickPrevious() {
    showsPrevious = true;
    player->Open(film.previous);
    ShowControls(true);
}
void HostVideo::ClickVideo() { ShowControls(!controls->IsActive()); }

void HostVideo::GoTo(double part) {
    // A part of 0.25 in a film of 120000 milliseconds seeks to 30000.
    player->Seek(float(part) * player->Duration());
    ShowControls(true);
}

void HostVideo::ShowControls(bool visible) {
    controls->SetActive(visible && tell);
    hideAt = Time::SinceStart() + kControlsStay;
}

void HostVideo::OnFrame() {
    if (!tell) return;
    if (Input::KeyWentDown(Key::Back)) return ClickBack();
    // The button stays during the previous film even if skipping is forbidden, since there it
    // doesn't end anything.
    btnSkip->SetActive(canSkip || showsPrevious);
    pauseIcon->SetActive(player->IsPlaying());
    playIcon->SetActive(!player->IsPlaying());
    // The value is set quietly because `onChange` leads to `GoTo`: otherwise each frame would seek
    // and keep the controls visible. Until the duration is known, there is nothing to divide by.
    if (player->Duration() > 0) progress->SetValueQuietly(player->CurrentTime() / player->Duration());
    time->text = ClockText(player->CurrentTime());
    // While the film is paused, the controls stay however long ago the last touch was.
    if (player->IsPlaying() && controls->IsActive() && Time::SinceStart() > hideAt) ShowControls(false);
}

void HostVideo::SetChapters(const std::vector<FilmChapter>& marks) {
    for (auto* old : chapters->Children()) Destroy(old);
    for (auto& mark : marks) {
        auto picture = Texture::Decode(ReadFile(mark.picture).ValueOr(""));
        // A file that can't be read arrives here as empty data. A mark whose picture can't be
        // decoded gets no button.
        if (!picture) continue;
        auto* button = Spawn("native/VideoChapter", chapters);
        // Both anchors are the same point, a fraction of the parent's width, so a part of 0.25
        // stays a quarter along at any size.
        button->SetAnchors({float(mark.part), 0.5f}, {float(mark.part), 0.5f});
        button->SetAnchoredPosition({});
        button->GetBelow<RawImage>()->texture = *picture;
        // The part is copied, because the marks belong to the caller and may be gone at the click.
        button->Need<Button>()->onClick.Add(this, [this, part = mark.part] { GoTo(part); });
    }
}
