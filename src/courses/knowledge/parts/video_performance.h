#pragma once
#include "courses/films/film_player.h"
#include "courses/knowledge/parts/performance.h"

// The film of an item. A child only watches; a parent can unlock the bar to pause or seek. A film that breaks off
// continues where it stopped, and an item without a film starts with its questions.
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
    Ref<SceneObject> progressBar;       // shown while unlocked
    Ref<KeyframePlayer> lockBtnStatus;  // the lock button, which shows for a while after each touch
    Ref<Image> lockBtn;
    Shared<Sprite> lockImg, unlockImg;

    Async<bool> opened;  // false: the item has no film
    Async<> finished;
    bool m_isLock = true;
    bool isError = false;     // the film broke off and is being opened again
    float m_currentTime = 0;  // milliseconds, where it broke off
    TaskHandle reopening;
};
