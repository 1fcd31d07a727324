/*
 * Both players drive a Film and turn its events into their own callbacks. The shared base steps
 * the film in OnFrame, reports failures and then passes each event to Hear, where the players
 * differ. Play opens the film through OpenForPlaying if none is open yet. Callbacks run inside the
 * film's `tell`, so they may call back into the player.
 */
#include "engine/video/video_player.h"

#include <cmath>

#include "engine/base/log.h"
#include "engine/core/registry.h"
#include "engine/core/time.h"

SC_CLASS(engine::FilmComponent, engine::Component, Play, Pause, IsPlaying, GetVolume, SetVolume, GetLoop, SetLoop, Picture)
SC_CLASS(engine::VideoPlayer, engine::FilmComponent, url, playOnWake, prepared, reachedEnd, failed, Prepare, Play, Stop, IsPrepared, GetTime,
         SetTime, GetFrame, SetFrame, FrameCount)
SC_CLASS(engine::MediaPlayer, engine::FilmComponent, path, playsWhenOpened, events, Open, Close, Stop, Rewind, Seek, CurrentTime, Duration,
         HasMedia, IsBuffering)
SC_DEFAULTS(engine::MediaPlayer, Open, true)

namespace engine {

FilmComponent::FilmComponent() {
    film.tell = [this](FilmEvent event) {
        if (event == FilmEvent::Failed) LogError(object->Path() + ": the video can't be played: " + film.Error());
        if (event == FilmEvent::Failed && damaged) damaged(film.Address());
        Hear(event);
    };
}

void FilmComponent::Play() {
    if (!film.IsOpen()) OpenForPlaying();
    film.Play();
}
void FilmComponent::OnFrame() { film.Step(Time::RealDelta()); }
// Only the settings are copied. The copy's `tell` stays bound to the copy by its own constructor,
// and its film isn't opened here.
void FilmComponent::OnCloned(const Component& original) {
    auto& other = static_cast<const FilmComponent&>(original).film;
    film.volume = other.volume;
    film.loop = other.loop;
}

// ---------- VideoPlayer

void VideoPlayer::OnStart() {
    if (playOnWake) Play();
}
void VideoPlayer::Prepare() {
    if (url.empty()) return;
    film.Open(url);
    // Lets Play notice that `url` has changed since.
    opened = url;
}
void VideoPlayer::Play() {
    // With the old film closed, the base finds none open and opens the new one; with the same url
    // it just plays on.
    if (url != opened) film.Close();
    FilmComponent::Play();
}
void VideoPlayer::Stop() {
    film.Pause();
    film.Seek(0);
}

// The 0.01 absorbs rounding: frame 29 at 30 a second may come back as 28.9999, which would
// otherwise give 28.
int64_t VideoPlayer::GetFrame() const { return int64_t(std::floor(film.Time() * film.FrameRate() + 0.01)); }
void VideoPlayer::SetFrame(int64_t frame) {
    if (film.IsReady()) film.Seek(double(frame) / film.FrameRate());
}
int64_t VideoPlayer::FrameCount() const { return std::lround(film.Duration() * film.FrameRate()); }

void VideoPlayer::Hear(FilmEvent event) {
    if (event == FilmEvent::Opened) prepared(this);
    // A loop counts as reaching the end too.
    if (event == FilmEvent::Ended || event == FilmEvent::Looped) reachedEnd(this);
    if (event == FilmEvent::Failed) failed(this);
}

// ---------- MediaPlayer

void MediaPlayer::OnStart() {
    if (!path.empty() && !film.IsOpen()) Open(path, playsWhenOpened);
}
void MediaPlayer::OpenForPlaying() {
    // False because FilmComponent::Play starts the film itself right afterwards.
    if (!path.empty()) Open(path, false);
}

// An empty path still closes the current film. True means only that opening was requested; a
// failure is raised as MediaEvent::Error.
bool MediaPlayer::Open(const std::string& newPath, bool play) {
    Close();
    path = newPath;
    if (path.empty()) return false;
    film.Open(path);
    if (play) film.Play();
    return true;
}

void MediaPlayer::Close() {
    if (!film.IsOpen()) return;
    // Raised before closing, so that handlers can still query the film.
    events(this, MediaEvent::Closing, 0);
    film.Close();
}

void MediaPlayer::Rewind() { film.Seek(0); }

void MediaPlayer::Hear(FilmEvent event) {
    auto raise = [this](MediaEvent kind, int error = 0) { events(this, kind, error); };
    switch (event) {
        case FilmEvent::Opened:
            raise(MediaEvent::MetaDataReady);
            return raise(MediaEvent::ReadyToPlay);
        case FilmEvent::Started: return raise(MediaEvent::Started);
        case FilmEvent::FirstFrame: return raise(MediaEvent::FirstFrameReady);
        case FilmEvent::Stalled: return raise(MediaEvent::Stalled);
        case FilmEvent::GoesOn: return raise(MediaEvent::Unstalled);
        case FilmEvent::Looped: return raise(MediaEvent::LoopEnd);
        case FilmEvent::Ended: return raise(MediaEvent::FinishedPlaying);
        case FilmEvent::Failed: return raise(MediaEvent::Error, 1);
    }
}

}  // namespace engine
