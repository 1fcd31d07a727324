#pragma once
#include "engine/ui/image.h"
#include "engine/ui/range.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"

// A film in a frame that can fill the screen, with a bar: play and pause, a slider, the time. The bar hides after some
// seconds, and comes back with a tap on the film. Screens with films derive from it.
class FilmPlayer : public Component {
public:
    Ref<MediaPlayer> videoPlayer;
    Ref<SceneObject> frame;            // the film and everything on top of it
    Ref<SceneObject> backObj, ScreenBtn;  // may be none
    Ref<SceneObject> videoControlImg;  // the bar
    Ref<SceneObject> PlayBtn;          // shown with a shade while the film is paused
    Ref<Image> PlaypauseBtn;
    Shared<Sprite> playSprite, pauseSprite;
    Ref<Slider> _videoSeekSlider;
    Ref<Text> time;
    bool showsHours = false;

    void SettingScreen();      // fills the screen
    void ShowVideoControl();   // a tap on the film
    virtual void ShowControls(bool shown);
    void PlayPauseVideo();
    void PauseVideo();
    void ResetVideo();         // plays on
    void OnVideoSeekSlider(float value);
    void OnVideoSliderBegin();
    void OnVideoSliderEnd();

    static std::string TimeText(float milliseconds, bool withHours = false);

    void OnStart() override;
    void OnFrame() override;

protected:
    SC_PRIVATE;
    virtual void Hear(MediaEvent) {}
    void ShowPlaying(bool);
    void PlaceFrame(Vec2 place, Vec2 size);
    bool LeaveFullScreen();  // false if it wasn't full screen

    float controltime = 0;  // seconds since the last touch of a control
    bool isScreen = false, isShowControl = true;

private:
    void HearMedia(MediaPlayer*, MediaEvent, int error);

    Vec2 windowPlace, windowSize;  // of the frame before it filled the screen
    bool _wasPlayingOnScrub = false, isScrubbing = false;
};
