#pragma once
#include "courses/films/video_library.h"
#include "courses/films/video_library_items.h"
#include "content/record_file.h"
#include "engine/ui/range.h"
#include "engine/video/video_player.h"

// Where things lie on phones and on tablets, in UI units. Tablets have the list below the video, phones beside it.
struct VideoLibraryLayout {
    Vec2 framePlace, frameSize;                    // from the middle of the screen
    Vec2 listAnchor, listPlace, listSize;
    bool inRow;
    Vec2 itemAnchor, firstItem, itemStep;
    Vec2 contentSize;                              // besides the steps
};

// The video library: tabs, the videos of the chosen one, and a player that goes through them again and again. Another tab
// leaves the video on; the next one then comes from the new list.
class PlayerVideoCtl : public Component {
public:
    Ref<MediaPlayer> videoPlayer;
    Ref<SceneObject> frame;          // the video with all that lies on it
    Ref<SceneObject> scrollContent;  // of the tabs
    Ref<SceneObject> list, RscrollContent;
    Ref<SceneObject> EmptyText;
    Ref<SceneObject> backObj, ScreenBtn;
    Ref<SceneObject> videoControlImg;  // the bar
    Ref<SceneObject> PlayBtn;          // shown with a shade while it pauses
    Ref<Image> PlaypauseBtn;
    Shared<Sprite> playSprite, pauseSprite;
    Ref<Slider> _videoSeekSlider;
    Ref<Text> time;

    // ---------- Controls
    void Back();               // out of the full screen, or to the map
    void SettingScreen();      // the full screen
    void ShowVideoControl();   // a tap on the video
    void PlayPauseVideo();
    void PauseVideo();
    void ResetVideo();         // goes on
    void OnVideoSeekSlider(float value);
    void OnVideoSliderBegin();
    void OnVideoSliderEnd();
    void ActionChoose(int index);   // a tab
    void RActionChoose(int index);  // a video; what is past the list is ignored

    static std::string TimeText(float milliseconds);

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Task<> ShowLibrary();
    Task<> ShowVideos(std::string category);
    void BuildTabs();
    void BuildList();
    void Hear(MediaPlayer*, MediaEvent, int error);
    void PlayNext();
    void ShowPlaying(bool);
    void PlaceFrame(Vec2 place, Vec2 size);
    void ShowControls(bool);

    const VideoLibraryLayout* layout = nullptr;
    std::unique_ptr<RecordFile<VideoClassModel>> categories;
    std::vector<VideoListModel> LmodelList;
    std::vector<Ref<VideoLibraryItem>> CItemList, LItemList;
    int playIndex = -1;
    int failures = 0;     // videos in a row that couldn't be played
    int asked = 0;        // lists; only the answer for the last one counts
    float controltime = 0;  // seconds since the last touch of a control
    bool isScreen = false, isShowControl = true, _wasPlayingOnScrub = false, isScrubbing = false;
};
