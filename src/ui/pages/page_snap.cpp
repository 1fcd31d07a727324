/*
 * Brings a scroll view to rest at one of the stops in `posList`. A drag notes where it began; its
 * end picks a page, announces it through `TurnTo` and starts a move, which `OnFrame` then carries
 * out bit by bit. `pageTo` jumps without such a move. The stops have to be filled in first:
 * without them a drag ends with no move.
 */
#include "ui/pages/page_snap.h"

std::vector<float> PageStops(int pages, float step, float hidden) {
    std::vector<float> stops{0};
    // Four pages with a step of 100 and 300 hidden stop at 0, 1/3, 2/3 and 1. If nothing is
    // hidden, the inner stops are 0, which avoids a division by zero.
    for (int i = 1; i < pages - 1; ++i) stops.push_back(hidden > 0 ? step * float(i) / hidden : 0);
    if (pages > 1) stops.push_back(1);
    return stops;
}

float PageSnap::Position() const {
    return !rect ? 0 : isVertical ? rect->VerticalPosition() : rect->HorizontalPosition();
}

void PageSnap::SetPosition(float position) {
    if (!rect) return;
    if (isVertical) rect->SetVerticalPosition(position);
    else rect->SetHorizontalPosition(position);
}

int PageSnap::Nearest(float position) const {
    auto nearest = std::ranges::min_element(posList, {}, [=](float stop) { return std::abs(stop - position); });
    return int(nearest - posList.begin());
}

void PageSnap::pageTo(int index) {
    if (index < 0 || index >= int(posList.size())) return LogWarning("页码不存在");
    // Ends a move that is under way, or the next frame would pull the view away again.
    stopMove = true;
    SetPosition(posList[size_t(index)]);
    SetPageIndex(index);
}

void PageSnap::SetPageIndex(int index) {
    if (index == currentPageIndex) return;
    // Set before the call, so that a listener who asks for the current page gets the new one.
    currentPageIndex = index;
    if (OnPageChanged) OnPageChanged(index);
}

void PageSnap::MoveTo(int page) {
    startMovePosition = Position();
    targethorizontal = posList[size_t(page)];
    startTime = 0;
    stopMove = false;
}

void PageSnap::OnBeginDrag(const PointerEvent&) {
    if (rect && !(isVertical ? rect->vertical : rect->horizontal)) return;  // it is held in place
    isDrag = true;
    startDragHorizontal = Clamp01(Position());  // it may still spring back from an end
}

void PageSnap::OnEndDrag(const PointerEvent&) {
    // A drag that `OnBeginDrag` refused also ends here, and must not turn a page.
    if (!std::exchange(isDrag, false) || posList.empty()) return;
    float position = Position();
    // From 0.2 to 0.3 with a sensitivity of 1 counts as 0.4; with 0 it stays 0.3.
    float reached = Clamp01(position + (position - startDragHorizontal) * sensitivity);
    int page = PageAfterDrag(startDragHorizontal, reached);
    TurnTo(page, position - startDragHorizontal);
    MoveTo(page);
}

void PageSnap::OnFrame() {
    if (isDrag || stopMove) return;
    startTime += Time::Delta();
    float part = Clamp01(startTime * smooting);
    // Even motion measures from the fixed start. The other kind starts from where the view is now,
    // so it covers most of the way early. Both land exactly on the target when `part` reaches 1,
    // after 0.25 seconds if `smooting` is 4.
    SetPosition(Lerp(motion == Motion::Even ? startMovePosition : Position(), targethorizontal, part));
    stopMove = part >= 1;
}

SC_CLASS(PageSnap, Component, OnPageChanged, GetCurrentPageIndex, IsMoving, pageTo, SetPageIndex, smooting, sensitivity,
         posList)
