#pragma once
#include "courses/films/video_list_player.h"
#include "courses/math/videos/math_know_lists.h"

// Plays the films of a category, listed beside the window. In full screen, the bar can be locked, so that
// small hands don't stop the film.
class KnowPlayerVideoCtl : public VideoListPlayer {
public:
    Ref<Text> videoTitle, categorTitle;
    Ref<SceneObject> side;    // the list of films, hidden in full screen
    Ref<SceneObject> imgLock; // only shown in full screen
    Shared<Sprite> spLockOff, spLockOn;
    bool isLock = true, isShowScreen = false;

    void SetVideoData(const std::vector<MathKnowVideoListInfo>& list, const std::string& categoryTitle, int index);
    void ShowScreen();
    void ReturnScreen();
    void SetControlLock();
    void StopVideo();

private:
    SC_PRIVATE;
    void Chosen() override;
    void ShowControls(bool shown) override;
    Task<> ScrollToPositon();
};
