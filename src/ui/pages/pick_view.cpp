/*
 * Highlights the label that the wheel shows and plays its recording. Pages count from the bottom
 * and labels from the top, so each is 9 minus the other. Start, drag and landing all go through
 * `ChangeColor`, which also keeps the age text up to date.
 */
#include "ui/pages/pick_view.h"

#include "ui/tools/music_manager.h"

namespace {

constexpr float kLabelHeight = 30, kViewHeight = 90;
constexpr Color kChosen = kBlack, kOther{0.5f, 0.5f, 0.5f, 1};

}  // namespace

void pickView::OnWake() {
    // Finds the scroll view; before that there is no content to take stops from.
    PageSnap::OnWake();
    if (auto* content = Content())
        posList = PageStops(content->ChildCount(), kLabelHeight, content->Size().y - kViewHeight);
}

void pickView::OnStart() {
    // Until now the index means a label: 4, for age 5, leads to page 5.
    int label = currentPageIndex;
    ChangeColor(label);
    pageTo(9 - label);
}

// The position runs from age 10 at the bottom to age 1 on top.
void pickView::OnDrag(const PointerEvent&) {
    float position = Position();
    if (position < 0 || position >= 0.99f) return;
    int label = 9 - int(position * 10);
    // Without this check the voice would start again with each drag event.
    if (label != highlighted) ChangeColor(label);
}

void pickView::TurnTo(int page, float) {
    SetPageIndex(page);
    ChangeColor(9 - page);
}

void pickView::ChangeColor(int tag) {
    for (size_t i = 0; i < textList.size(); ++i)
        if (textList[i]) textList[i]->color = int(i) == tag ? kChosen : kOther;
    if (tag < 0 || tag >= int(textList.size())) return;
    highlighted = tag;
    ageIndex = std::to_string(tag + 1);
    MusicManager::Play("Audios/Main/age/age" + ageIndex, audioPlayer);
}

SC_CLASS(pickView, PageSnap, audioPlayer, textList, ageIndex, AgeIndex, ChangeColor)
