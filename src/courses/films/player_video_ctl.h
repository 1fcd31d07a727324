#pragma once
#include "content/record_file.h"
#include "courses/films/video_library.h"
#include "courses/films/video_list_player.h"

// Where things lie on phones and on tablets, in UI units. Tablets have the list below the video, phones beside it.
struct VideoLibraryLayout {
    Vec2 framePlace, frameSize;                    // from the middle of the screen
    Vec2 listAnchor, listPlace, listSize;
    bool inRow;
    Vec2 itemAnchor, firstItem, itemStep;
    Vec2 contentSize;                              // without the steps between items
};

// The video library: tabs, the videos of the chosen tab, and a player that plays them over and over. Choosing another tab
// doesn't interrupt the current video; the next one then comes from the new list.
class PlayerVideoCtl : public VideoListPlayer {
public:
    Ref<SceneObject> scrollContent;  // of the tabs
    Ref<SceneObject> list;
    Ref<SceneObject> EmptyText;

    void Back();                   // leaves full screen, or returns to the map
    void ActionChoose(int index);  // a tab

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ShowLibrary();
    Task<> ShowVideos(std::string category);
    void BuildTabs();

    const VideoLibraryLayout* layout = nullptr;
    std::unique_ptr<RecordFile<VideoClassModel>> categories;
    std::vector<Ref<VideoLibraryItem>> CItemList;
    int asked = 0;  // number of lists requested; only the latest reply counts
};
