#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"

// Plays the videos of a Pinyin level one after another, while the level loads in the background, then opens its next scene.
// There are two versions: one plays them itself, the other leaves that to the host application.
class SpellLessonVideos : public Component {
public:
    static constexpr char VIDEO_CONFIG_NAME[] = "video.txt";  // the chapters of the lesson

    void OnStart() override;

protected:
    SC_PRIVATE;
    virtual void ShowVideo() = 0;  // plays `videoName` from the start
    virtual void ChangeScene();    // called after the last video
    virtual void LoadResourceComplete() = 0;
    void PlayNextVideo();
    std::string VideoPath(const std::string& fileName) const;

    std::vector<std::string> videoList;
    int videoIndex = 0;  // index of the next video
    std::string videoName;
    bool isPlaying = false;
};

// The chapters of a lesson video, as described by its pack.
struct VideoSliceInfo {
    uint32_t frame = 0;
    std::string image;  // a file in the folder "slice"
};
struct VideoConfigInfo {
    uint32_t lessonframeCount = 0;
    std::vector<VideoSliceInfo> lessonslice;
};

// Plays the videos itself. The first lesson has a bar with its chapters; the others can only be paused and skipped.
class VideoPlayBehaviour : public SpellLessonVideos {
public:
    Ref<VideoPlayer> videoPlayer;
    Ref<SceneObject> goTool, goTool2;  // the bars with and without chapters
    Ref<SceneObject> goProgressBg;     // carries the chapters
    Ref<Image> imgProgress;
    Ref<Text> textTime;
    Ref<Image> imgBtnPlay, imgBtnPlay2;
    Shared<Sprite> spritePlay, spritePause;
    Ref<SceneObject> btnSkin, btnSkin2;  // skip buttons, shown once the level has loaded

    void ClickBtnPlay();
    void btnSkinClick();
    void ClickCanvas();  // shows or hides the bar
    void ClickSlice(int frame);
    void showUI();
    void hideUI();
    static std::string getTimeString(int seconds);

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void ShowVideo() override;
    void LoadResourceComplete() override;
    void SetPlaying(bool);
    void ShowScreen();  // called when a film starts or fails
    void WaitForAnswer();
    const Ref<SceneObject>& Bar() const { return isLessonVideo ? goTool : goTool2; }
    void ShowChapters();
    Task<> ShowThumbnail(Ref<Image> image, std::string path);

    bool isLessonVideo = false;
    bool isCovered = true;  // possibly by the host application's clouds
    bool waitsForAnswer = false;
    std::vector<Ref<SceneObject>> arrSlice;
    int autoHideUITime = -1;  // frames until the bar is hidden; -1: it is hidden
};

// Leaves the playing to the host application, which sends the callbacks.
class HevcVideoBehaviour : public SpellLessonVideos {
public:
    void FinishPlayCallback();
    void PlayFirstFrameCallback();
    void SkinCallback() { PlayNextVideo(); }
    void ClickBackCallback();

    void OnStart() override;

private:
    SC_PRIVATE;
    void ShowVideo() override;
    void ChangeScene() override;
    void LoadResourceComplete() override;
    void FinishShowTransition(const std::string& receiver);
};

// Plays one of the course's own videos in the host application: the opening, or the guide of a screen, which is selected by
// `ApplicationUtilSpell::singleVideoType`. Each returns to its screen.
class SingleHevcVideoBehaviour : public Component {
public:
    bool isOpeningVideo = false;

    void FinishPlayCallback() { GoBack(); }
    void SkinCallback() { GoBack(); }
    void ClickBackCallback() { GoBack(); }
    void CloseVideo() {}

    void OnStart() override;

private:
    void GoBack();
};
