#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/video/video_player.h"

// The films that were queued for a level, one after another; then the next queued scene. What differs from course to course
// stands in the classes below. A film that is missing or can't be played counts as seen.
class LevelFilms : public Component {
public:
    Ref<MediaPlayer> videoPlayer;
    Ref<SceneObject> controls;  // for films that have some
    Ref<Image> btnPlay;         // its picture says what a tap does
    Shared<Sprite> spritePlay, spritePause;

    void ClickPlay();
    void ClickSkin();  // on to the next one
    void PauseVideo();
    void ResetVideo();  // goes on

    void OnStart() override;
    void OnFrame() override;

protected:
    SC_PRIVATE;
    virtual void BeginFilm() {}     // `film` is about to be opened
    virtual bool HasControls() const { return !IsLesson(); }  // over lessons stands a tool bar
    virtual void FirstPicture() {}  // it is seen
    virtual bool IsHeld() const { return false; }  // it waits for something else than the child
    virtual void BringControls() {}  // that have gone, and with them the way out
    virtual void AllSeen() = 0;     // the last one has ended

    std::string film;             // the name of the latest
    bool haveVideoFile = false;   // one could be opened
    bool IsLesson() const { return film.starts_with("lesson"); }

private:
    void Hear(MediaPlayer*, MediaEvent, int error);
    void PlayNextVideo();

    std::vector<std::string> videoList, videoNameList;
    size_t videoIndex = 0;  // of the next one
    bool hasEnded = false;
};
