#pragma once
#include "courses/films/video_library_items.h"
#include "engine/ui/range.h"
#include "engine/video/video_player.h"

// A film that can be chosen from a list.
struct ListedVideo {
    std::string name, image, address;
};

// Plays a list of films one after another, again and again, in a frame with a bar that hides when nobody touches it. A film
// that can't be played leads to the next one. Screens with such a player are made from it.
class VideoListPlayer : public Component {
public:
    Ref<MediaPlayer> videoPlayer;
    Ref<SceneObject> frame;            // the video with all that lies on it
    Ref<SceneObject> RscrollContent;   // of the list
    Ref<SceneObject> videoControlImg;  // the bar
    Ref<SceneObject> PlayBtn;          // shown with a shade while it pauses
    Ref<Image> PlaypauseBtn;
    Shared<Sprite> playSprite, pauseSprite;
    Ref<Slider> _videoSeekSlider;
    Ref<Text> time;

    // ---------- Controls
    void ShowVideoControl();  // a tap on the video
    void PlayPauseVideo();
    void PauseVideo();
    void ResetVideo();  // goes on
    void OnVideoSeekSlider(float value);
    void OnVideoSliderBegin();
    void OnVideoSliderEnd();
    void RActionChoose(int index);  // a video; what is past the list is ignored

    static std::string TimeText(float milliseconds);

    void OnStart() override;
    void OnFrame() override;

protected:
    SC_PRIVATE;
    // Where the items of the list stand: from the upper left corner of its content, which is as long as they are.
    struct ListLayout {
        const char* item;  // template
        Vec2 anchor, first, step;
        Vec2 contentSize;  // besides the steps
    };
    void SetVideos(std::vector<ListedVideo> list, const ListLayout& layout);
    virtual void Chosen() {}  // another film begins
    virtual void ShowControls(bool shown);
    void PlaceFrame(Vec2 place, Vec2 size);

    std::vector<ListedVideo> videos;
    std::vector<Ref<VideoLibraryItem>> LItemList;
    int playIndex = -1;
    float controltime = 0;  // seconds since the last touch of a control
    bool isScreen = false, isShowControl = true;

private:
    void Hear(MediaPlayer*, MediaEvent, int error);
    void PlayNext();
    void ShowPlaying(bool);

    int failures = 0;  // videos in a row that couldn't be played
    bool _wasPlayingOnScrub = false, isScrubbing = false;
};

// Makes an item for each of `count` things below `content`, in place of what was there.
std::vector<Ref<VideoLibraryItem>> FillVideoItems(SceneObject& content, const std::string& original, int count,
                                                  const std::function<void(VideoLibraryItem& item, int index)>& show);
void SelectVideoItem(const std::vector<Ref<VideoLibraryItem>>& items, int chosen);
