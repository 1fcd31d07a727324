/*
 * Gives the snapping base two ways to choose a page after a drag. One takes the nearest stop, but
 * goes no farther than a neighbour of the current page; the other looks at the direction and
 * length of the drag. Both count the content's children to place their stops, so the pages have to
 * exist by then.
 */
#include "ui/pages/page_view.h"

#include "ui/tools/music_manager.h"

namespace VomCommom {

void PageView::BindingData() {
    auto* content = Content();
    if (!content) return;
    float width = object->Size().x;
    // Three pages of 100 in a content of 300 leave 200 hidden, so the stops are 0, 0.5 and 1.
    posList = PageStops(content->ChildCount(), width, content->Size().x - width);
}

int PageView::PageAfterDrag(float, float end) const {
    int page = std::clamp(Nearest(end), currentPageIndex - 1, currentPageIndex + 1);
    // Needed when pages have gone: with page 4 current and two pages left, the line above gives 3,
    // and this one 1.
    return std::clamp(page, 0, int(posList.size()) - 1);
}

}  // namespace VomCommom

// ---------- The hubs' strip

void MainPageScrollView::Init() {
    if (!Content()) return LogError(object->Path() + " has no scroll view");
    int count = Content()->ChildCount();
    if (count == 1) LogError("只有一页 不用滚动");
    isVertical = scroltype == ScrolType::VerticalType;
    smooting = movetime;
    // Measured in pages instead of pixels: three pages give 0, 1/2 and 2/2, whatever their size.
    posList = PageStops(count, 1, float(count - 1));
    if (isVertical)
        for (float& stop : posList) stop = 1 - stop;  // the first page is on top
}

void MainPageScrollView::scrollToPage(int page) {
    if (page < 0 || page >= int(posList.size())) return;
    // Set directly, so `OnPageChanged` isn't called.
    currentPageIndex = page;
    MoveTo(page);
}

void MainPageScrollView::SetCurrentPage(int pageIndex) { pageTo(pageIndex); }

int MainPageScrollView::PageAfterDrag(float start, float end) const {
    // Vertical positions fall as the page number rises; swapping the two makes forward positive in
    // both directions.
    float dragged = isVertical ? start - end : end - start;
    if (IsTurn(dragged))
        return std::clamp(currentPageIndex + (dragged > 0 ? 1 : -1), 0, int(posList.size()) - 1);
    return currentPageIndex;  // a slip of the finger, perhaps while the strip still moves there
}

void MainPageScrollView::TurnTo(int page, float dragged) {
    // Has to be worked out before the current page is overwritten. A long drag beyond the last
    // page leaves the page as it was, so it brings neither sound nor call.
    bool isTurned = page != currentPageIndex && IsTurn(dragged);
    currentPageIndex = page;
    if (!isTurned) return;
    auto* speaker = Find("AudioDub");
    MusicManager::Play("Audios/English/Main/drag", speaker ? speaker->Get<AudioSource>() : nullptr);
    if (action) action(page);
}

SC_CLASS(VomCommom::PageView, PageSnap, BindingData, SwitchPageTo)
SC_ALIAS("VomCommom.PageViewSpell", VomCommom::PageView)
SC_CLASS(MainPageScrollView, PageSnap, scroltype, movetime, offset, action, Init, scrollToPage, SetCurrentPage,
         SetPagechangeListener)
