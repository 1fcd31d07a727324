#pragma once
#include "engine/ui/button.h"
#include "engine/video/video_player.h"

// Small screens that show one video and then close. They also close when the video can't be played, so that nobody is
// left with a black screen.

// The host's panel that asks people to wait. The shell sets both functions.
struct VideoLoading {
    static inline std::function<void(const std::string& text)> show;
    static inline Action hide;
};

// The opening video: the one that the server named, or the one that came with the program.
//
//   Spawn("Prefabs/Login/OpenVideo", canvas)->Need<OpenVideoBehaviour>()->videoCloseAction = [=] { … };
class OpenVideoBehaviour : public Component {
public:
    Ref<VideoPlayer> videoPlayer;
    Action videoCloseAction;  // runs before the screen closes

    void ClickCloseVideo();
    void OnStart() override;
    void OnDestroy() override { HideLoading(); }

private:
    void HideLoading();
    bool isLoading = false;
};

// Plays one of the videos that came with the program.
class SingleVideoBehaviour : public Component {
public:
    Ref<MediaPlayer> videoPlayer;
    std::string videoPath;
    Action videoCloseAction;

    void PlayVideo();
    void FinishPlay() { CloseVideo(); }
    void ClickClose() { CloseVideo(); }
    void CloseVideo();
    void OnStart() override;

private:
    void Hear(MediaPlayer*, MediaEvent, int error);
};

// Shows the first picture of its video and waits for a tap. The player sits on its second child, the button on its third.
class VideoControl : public Component {
public:
    Ref<MediaPlayer> mediaPlayer;
    Ref<Button> button;
    bool IsFinish = false;
    bool first = true;  // it has yet to stop at the first picture

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void Hear(MediaPlayer*, MediaEvent, int error);
    void ClickButton();
};

// Makes its rectangle 16:9, as wide as the screen allows.
class VideoCanvasFixed : public Component {
public:
    void FixedCanvas();
    void OnStart() override { FixedCanvas(); }
};
