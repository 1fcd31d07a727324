/*
 * Hands a category's films to the list player it is built on and switches that player between a
 * window beside the list and the full screen. SetVideoData fills the list, goes back to the window
 * and then chooses a film; Chosen shows its name and scrolls the list to it. Both screen modes set
 * isScreen before they call ShowControls, which reads it together with isLock.
 */
#include "courses/math/videos/know_player_video_ctl.h"

#include "base/application_util.h"
#include "engine/ui/canvas.h"
#include "ui/views/view_helpers.h"

SC_CLASS(KnowPlayerVideoCtl, VideoListPlayer, videoTitle, categorTitle, side, imgLock, spLockOff, spLockOn, isLock, isShowScreen, ShowScreen, ReturnScreen,
         SetControlLock)

namespace {

// The film's window, relative to the centre of the screen.
struct Window_ {
    Vec2 place, size;
};
constexpr Window_ kPhone{{-138, -48}, {902, 522}}, kTablet{{-126, -40}, {800, 462}};

bool IsAddress(const std::string& text) { return text.starts_with("http://") || text.starts_with("https://"); }

}  // namespace

void KnowPlayerVideoCtl::SetVideoData(const std::vector<MathKnowVideoListInfo>& list, const std::string& categoryTitle, int index) {
    std::vector<ListedVideo> films;
    // A film without a web address stays in the list with an empty one, so that positions still
    // match the caller's `index`.
    for (auto& film : list) films.push_back({film.Name, film.Image, IsAddress(film.Video) ? film.Video : ""});
    SetVideos(std::move(films), {"MathPrefabs/Video/KnowSideItem", {0, 1}, {}, {0, -136}, {220, 8}});
    categorTitle->text = categoryTitle;
    ReturnScreen();
    RActionChoose(index);
}

void KnowPlayerVideoCtl::Chosen() {
    videoTitle->text = videos[size_t(playIndex)].name;
    Start(ScrollToPositon());
}
Task<> KnowPlayerVideoCtl::ScrollToPositon() {
    co_await NextFrame();  // until the list has been laid out
    // StopVideo may have set playIndex to -1 during the frame waited for, hence the check.
    if (playIndex >= 0 && playIndex < int(LItemList.size())) side->Need<ScrollViewNevigation>()->Nevigate(LItemList[size_t(playIndex)]->object, 0.2f);
}

void KnowPlayerVideoCtl::StopVideo() {
    videoPlayer->Close();
    playIndex = -1;
}

// ---------- The full screen

void KnowPlayerVideoCtl::ShowScreen() {
    isShowScreen = isScreen = true;
    side->SetActive(false);
    ScreenBtn->SetActive(false);
    PlaceFrame({}, Ref(Canvas::Of(*object))->object->Size());
    ShowControls(true);
}
void KnowPlayerVideoCtl::ReturnScreen() {
    auto& window = ApplicationUtil::IsDeviceForPad() ? kTablet : kPhone;
    isShowScreen = isScreen = false;
    side->SetActive(true);
    ScreenBtn->SetActive(true);
    PlaceFrame(window.place, window.size);
    ShowControls(true);
}

void KnowPlayerVideoCtl::ShowControls(bool shown) {
    VideoListPlayer::ShowControls(shown);
    imgLock->SetActive(shown && isScreen);
    // In full screen the bar stays hidden while isLock is set, which it is at first; in the window
    // isLock has no effect.
    videoControlImg->SetActive(shown && !(isScreen && isLock));
}
void KnowPlayerVideoCtl::SetControlLock() {
    isLock = !isLock;
    imgLock->Need<Image>("Icon")->sprite = isLock ? spLockOff : spLockOn;
    ShowControls(true);
}
