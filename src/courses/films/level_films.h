#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/video/video_player.h"

// Plays the films that were queued for a level, one after another, and then opens the next queued scene. Derived classes
// hold what differs between courses. A film that is missing or can't be played counts as seen.
class LevelFilms : public Component {
public:
    Ref<MediaPlayer> videoPlayer;
    Ref<SceneObject> controls;  // for films that have some
    Ref<Image> btnPlay;         // its picture says what a tap does
    Shared<Sprite> spritePlay, spritePause;

    void ClickPlay();
    void ClickSkin();  // skips to the next film
    void PauseVideo();
    void ResetVideo();  // plays on

    void OnStart() override;
    void OnFrame() override;

protected:
    SC_PRIVATE;
    virtual void BeginFilm() {}     // `film` is about to be opened
    virtual bool HasControls() const { return !IsLesson(); }  // lessons have a tool bar instead
    virtual void FirstPicture() {}  // the film's first picture is on the screen
    virtual bool IsHeld() const { return false; }  // paused by something other than the child
    virtual void BringControls() {}  // shows hidden controls, and with them the way out
    virtual void AllSeen() = 0;     // the last film has ended

    std::string film;             // the name of the latest film
    bool haveVideoFile = false;   // at least one film could be opened
    bool IsLesson() const { return film.starts_with("lesson"); }

private:
    void Hear(MediaPlayer*, MediaEvent, int error);
    void PlayNextVideo();

    std::vector<std::string> videoList, videoNameList;
    size_t videoIndex = 0;  // of the next film
    bool hasEnded = false;
};
