#pragma once
#include "courses/math/videos/know_player_video_ctl.h"

// The films about maths: categories at the side, the films of the chosen one in a grid. A tap on one opens the player.
class MathKnowledgeBehaviour : public Component {
public:
    Ref<SceneObject> CanvasList, CanvasViedo;  // one of them shows
    Ref<SceneObject> categoryContent, VideoContent;
    Ref<KnowPlayerVideoCtl> player;

    void ClickClose();  // a step back: full screen, player, list, map

    void OnWake() override;

private:
    SC_PRIVATE;
    Task<> FetchLists();
    void ShowCategories();
    void Choose(int index);
    void Play(int index);

    std::vector<Ref<VideoLibraryItem>> categories;
    std::vector<MathKnowVideoListInfo> videos;
    std::string categoryTitle;
};
