#pragma once
#include "courses/math/videos/know_player_video_ctl.h"

// The films about maths: categories at the side, and the films of the chosen one in a grid. A tap on a film opens the player.
class MathKnowledgeBehaviour : public Component {
public:
    Ref<SceneObject> CanvasList, CanvasViedo;  // only one of them is shown
    Ref<SceneObject> categoryContent, VideoContent;
    Ref<KnowPlayerVideoCtl> player;

    void ClickClose();  // goes back one step: full screen, player, list, map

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
