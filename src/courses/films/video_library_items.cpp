/*
 * Draws the tabs and videos of the library and passes taps on. `Show` gives an item its place and
 * looks, and a tap hands that place to whoever set `ActionChoose`.
 */
#include "courses/films/video_library_items.h"

#include "content/async_image.h"

SC_CLASS(VideoLibraryItem, Component, icon, bg, title, ButtonClick)
SC_CLASS(TopVItem, VideoLibraryItem)
SC_CLASS(RightVitem, VideoLibraryItem, playImg)

namespace {

constexpr float kChosenSize = 28, kUsualSize = 26;
constexpr Vec2 kRoomForIcon{20, 0};

}  // namespace

void VideoLibraryItem::Show(int place, const std::string& name, const std::string& picture) {
    index = place;
    title->text = name;
    AsyncImageBehaviour::Instance()->SetImage(picture, icon);
}

void VideoLibraryItem::ButtonClick() {
    // Without a listener, a tap does nothing.
    if (ActionChoose) ActionChoose(index);
}

void TopVItem::OnWake() { orVect = title->object->AnchoredPosition(); }

void TopVItem::ChangeIsSelect(bool isSel) {
    bg->SetActive(isSel);
    icon->object->SetActive(isSel);
    title->object->SetAnchoredPosition(isSel ? orVect + kRoomForIcon : orVect);
    title->fontSize = isSel ? kChosenSize : kUsualSize;
    // This changes the order of the siblings, so a tab's place must come from `index`.
    if (isSel) object->SetAsLastSibling();
}

void RightVitem::ChangeIsSelect(bool isSel) {
    bg->SetActive(isSel);
    playImg->SetActive(isSel);
}
