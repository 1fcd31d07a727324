#pragma once
#include "ui/pages/page_snap.h"

namespace VomCommom {

// Pages that lie side by side, each as wide as the view. A drag turns one page at most, however long it is. The screen
// makes the pages, calls `BindingData`, and lets `OnPageChanged` move the dots.
class PageView : public PageSnap {
public:
    void BindingData();  // call it again after pages came or went, or the view's size changed
    void SwitchPageTo(bool isLeft) { pageTo(currentPageIndex + (isLeft ? -1 : 1)); }

protected:
    int PageAfterDrag(float start, float end) const override;
};
using PageViewSpell = PageView;

}  // namespace VomCommom

// The strip of the hubs: pages at even distances, turned by any drag that is more than a twitch.
class MainPageScrollView : public PageSnap {
public:
    enum class ScrolType { HorizontalType, VerticalType };

    MainPageScrollView() : PageSnap(false, Motion::Even) {}

    void Init();  // called by the owner, when the pages are there
    void scrollToPage(int page);
    void SetCurrentPage(int pageIndex);  // at once
    // Called for pages that a drag has turned to, not for those that the program chose.
    void SetPagechangeListener(std::function<void(int)> listener) { action = std::move(listener); }

    ScrolType scroltype = ScrolType::HorizontalType;
    float movetime = 0.3f;  // 1 / seconds that a move takes
    float offset = 0.03f;   // the least that a drag has to move the strip to turn a page
    std::function<void(int)> action;

protected:
    int PageAfterDrag(float start, float end) const override;
    void TurnTo(int page, float dragged) override;

private:
    bool IsTurn(float dragged) const { return std::abs(dragged) > (rect && rect->IsWheeled() ? kStill : offset); }  // a wheel doesn't slip
};
SC_ENUM(MainPageScrollView::ScrolType, HorizontalType, VerticalType)
