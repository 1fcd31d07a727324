#pragma once
#include "courses/knowledge/parts/performance.h"
#include "engine/ui/image.h"
#include "engine/ui/range.h"
#include "engine/video/video_player.h"

// The film of an item. A child only watches; a parent unlocks the bar to pause or to look for a place. A film that breaks off
// goes on where it was, and an item without one begins with its questions.
class VideoPerformance : public IPerformance {
public:
    void PlayButtonClick();
    void LockButtonClick();
    void OnVideoSeekSlider(float value);
    void OnVideoSliderBegin();
    void OnVideoSliderEnd();

    static std::string TimeText(float milliseconds);  // "00:01:05"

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
    void Hold();  // while somebody is asked something
    void GoOn();
    void ShowPaused(bool paused);
    void ShowTime();

    Ref<MediaPlayer> mediaPlayer;
    Ref<SceneObject> ProgressCanvas;            // the controls
    Ref<KeyframePlayer> ProgressStatus, lockBtnStatus;  // the bar, and the button that unlocks it
    Ref<Slider> progressBar;
    Ref<Text> progressText;
    Ref<Image> playBtn, lockBtn;
    Shared<Sprite> playBtnIMG, pauseBtnIMG;             // while it plays, while it pauses
    Shared<Sprite> lockImg, unlockImg;

    Async<bool> opened;  // false: it can't be played
    Async<> finished;
    bool m_isPause = false, m_isLock = true, _wasPlayingOnScrub = false;
    bool isError = false;       // it is being opened again
    float m_currentTime = 0;    // milliseconds, where it broke off
    TaskHandle reopening;
};
