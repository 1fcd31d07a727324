#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"

// The videos of a Pinyin level, one after another, while the level loads behind them; then its next scene. Two screens do
// this: one shows them itself, the other leaves that to the host application.
class SpellLessonVideos : public Component {
public:
    static constexpr char VIDEO_CONFIG_NAME[] = "video.txt";  // chapters of the lesson

    void OnStart() override;

protected:
    SC_PRIVATE;
    virtual void ShowVideo() = 0;  // `videoName` from the start
    virtual void ChangeScene();    // all have been shown
    virtual void LoadResourceComplete() = 0;
    void PlayNextVideo();
    std::string VideoPath(const std::string& fileName) const;

    std::vector<std::string> videoList;
    int videoIndex = 0;  // of the next one
    std::string videoName;
    bool isPlaying = false;
};

// The chapters of a lesson video, as its pack tells them.
struct VideoSliceInfo {
    uint32_t frame = 0;
    std::string image;  // a file in the folder "slice"
};
struct VideoConfigInfo {
    uint32_t lessonframeCount = 0;
    std::vector<VideoSliceInfo> lessonslice;
};

// Shows them itself. The first lesson has a bar with its chapters; the others can only be stopped and skipped.
class VideoPlayBehaviour : public SpellLessonVideos {
public:
    Ref<VideoPlayer> videoPlayer;
    Ref<SceneObject> goTool, goTool2;  // the bars: with chapters, and without
    Ref<SceneObject> goProgressBg;     // the chapters lie on it
    Ref<Image> imgProgress;
    Ref<Text> textTime;
    Ref<Image> imgBtnPlay, imgBtnPlay2;
    Shared<Sprite> spritePlay, spritePause;
    Ref<SceneObject> btnSkin, btnSkin2;  // skip; there once the level has loaded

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
    void ShowScreen();  // a film begins, or can't
    void WaitForAnswer();
    const Ref<SceneObject>& Bar() const { return isLessonVideo ? goTool : goTool2; }
    void ShowChapters();
    Task<> ShowThumbnail(Ref<Image> image, std::string path);

    bool isLessonVideo = false;
    bool isCovered = true;  // perhaps by the host application's clouds
    bool waitsForAnswer = false;
    std::vector<Ref<SceneObject>> arrSlice;
    int autoHideUITime = -1;  // frames until the bar goes; -1: it has gone
};

// Leaves it to the host application, which sends the callbacks.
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

// One of the course's own videos, shown by the host application: the opening, and the guides of some screens, which name
// theirs in `ApplicationUtilSpell::singleVideoType`. Each leads back to its screen.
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
