#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

class EnglishPageView;

// Plays what a child has read aloud, over the pages of the book. Pages turn automatically until the child turns one.
// After the last page comes the panel to share the reading.
class MyWord : public Component {
public:
    void nextBtnClick() { Turn(1); }
    void preBtnClick() { Turn(-1); }
    void playBtnClick();
    void pauseBtnClick();  // also ends automatic turning
    void autoClipClick() { SetAutoClip(false); }
    void chooseClipClick() { SetAutoClip(true); }

    void OnStart() override;

private:
    SC_PRIVATE;
    void Turn(int pages);
    void TakePage(const std::string& page);
    void SetAutoClip(bool isOn);
    void ShowButtons();
    Task<> Play(float pause);
    void ShowPlaying(bool isOn);

    Ref<EnglishPageView> scrollView;
    Ref<SceneObject> nextBtn, preBtn, playBtn, pauseBtn;
    Ref<SceneObject> autoClip, chooseClip;  // shown while pages turn automatically, and while they don't
    Ref<AudioSource> yinpinPlayer;
    int currentIndex = 0, totalPage = 0;
    bool isAutoClip = true;
    TaskHandle playing;
};
