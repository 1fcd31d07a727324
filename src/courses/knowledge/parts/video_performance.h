#pragma once
#include "courses/films/film_player.h"
#include "courses/knowledge/parts/performance.h"

// The film of an item. A child only watches; a parent unlocks the bar to pause or to look for a place. A film that breaks off
// goes on where it was, and an item without one begins with its questions.
class VideoPerformance : public IPerformance {
public:
    void LockButtonClick();

    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    SC_PRIVATE;
    const char* Name() const override { return "video"; }
    Task<bool> Load() override;
    Task<> Perform(bool again) override;

    void Hear(MediaPlayer*, MediaEvent event, int error);
    Task<> Reopen();
    void SetLocked(bool locked);

    Ref<MediaPlayer> mediaPlayer;
    Ref<FilmPlayer> controls;
    Ref<SceneObject> progressBar;       // there while it is unlocked
    Ref<KeyframePlayer> lockBtnStatus;  // the button for that shows for a while after each touch
    Ref<Image> lockBtn;
    Shared<Sprite> lockImg, unlockImg;

    Async<bool> opened;  // false: there is none
    Async<> finished;
    bool m_isLock = true;
    bool isError = false;     // it is being opened again
    float m_currentTime = 0;  // milliseconds, where it broke off
    TaskHandle reopening;
};
