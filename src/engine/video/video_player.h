#pragma once
#include "engine/core/component.h"
#include "engine/video/film.h"

namespace engine {

// A component that plays a film. A `VideoView` in the interface, a `VideoBackdrop` on the camera, or any `RawImage`
// with its texture can show the picture.
class FilmComponent : public Component {
public:
    FilmComponent();

    // Called for each film that can't be played to its end, so that its file can be fetched again.
    static inline std::function<void(const std::string& address)> damaged;

    virtual void Play();
    void Pause() { film.Pause(); }
    bool IsPlaying() const { return film.IsPlaying(); }  // until it is paused, stopped or has ended
    float GetVolume() const { return film.volume; }
    void SetVolume(float volume) { film.volume = volume; }
    bool GetLoop() const { return film.loop; }
    void SetLoop(bool loop) { film.loop = loop; }
    Shared<Texture> Picture() const { return film.Picture(); }
    const std::string& Error() const { return film.Error(); }

    void OnFrame() override;
    void OnDisable() override { film.Silence(); }
    void OnDestroy() override { film.Close(); }
    void OnCloned(const Component& original) override;

protected:
    virtual void OpenForPlaying() = 0;  // `Play` was called and nothing is open
    virtual void Hear(FilmEvent) = 0;
    Film film;
};

// Plays a film by its address and counts frames.
class VideoPlayer : public FilmComponent {
public:
    std::string url;  // a file, a path within the packaged data, or an http(s) address; taken up by the next `Play`
    bool playOnWake = false;

    Event<VideoPlayer*> prepared;    // opened, before the first frame
    Event<VideoPlayer*> reachedEnd;  // also after each round of a loop
    Event<VideoPlayer*> failed;      // it can't be played; `Error` says why

    void Prepare();  // opens without playing
    void Play() override;
    void Stop();  // and goes back to the start
    bool IsPrepared() const { return film.IsReady(); }

    double GetTime() const { return film.Time(); }  // seconds
    void SetTime(double seconds) { film.Seek(seconds); }
    int64_t GetFrame() const;
    void SetFrame(int64_t frame);
    int64_t FrameCount() const;

    void OnStart() override;

private:
    SC_PRIVATE;
    void OpenForPlaying() override { Prepare(); }
    void Hear(FilmEvent) override;
    std::string opened;
};

enum class MediaEvent {
    MetaDataReady, ReadyToPlay, Started, FirstFrameReady, FinishedPlaying, Closing, Error, Stalled, Unstalled, LoopEnd
};

// Opens, plays and closes files, counts in milliseconds, and reports what happens.
class MediaPlayer : public FilmComponent {
public:
    std::string path;  // opened by itself at the start, if there is one
    bool playsWhenOpened = true;

    // With the kind of event and an error number, 0 for none.
    Event<MediaPlayer*, MediaEvent, int> events;

    bool Open(const std::string& path, bool play = true);
    void Close();
    void Stop() { film.Pause(); }  // stays where it is
    void Rewind();                 // to the start, playing or not
    void Seek(float milliseconds) { film.Seek(milliseconds / 1000); }
    float CurrentTime() const { return float(film.Time() * 1000); }  // milliseconds
    float Duration() const { return float(film.Duration() * 1000); }
    bool HasMedia() const { return film.IsReady(); }
    bool IsBuffering() const { return film.IsOpen() && (!film.IsReady() || film.IsStalled()); }

    void OnStart() override;
    void OnDestroy() override { Close(); }

private:
    SC_PRIVATE;
    void OpenForPlaying() override;
    void Hear(FilmEvent) override;
};

}  // namespace engine
SC_ENUM(engine::MediaEvent, MetaDataReady, ReadyToPlay, Started, FirstFrameReady, FinishedPlaying, Closing, Error, Stalled, Unstalled, LoopEnd)
