/*
 * Centers the nearest cell of a scroll view once a drag ends. `OnWake` works out one content
 * position per cell, and the drag handlers compare the content's place with that list, which is
 * not updated when cells change later. The chosen index drives the cell scales, and the chosen
 * position is the goal of the closing tween.
 */
#include "ui/carousel/auto_center_by_tween.h"

#include "engine/motion/tween.h"
#include "engine/ui/layout.h"

namespace Layout {

void AutoCenterByTween::OnWake() {
    _scrollView = Get<ScrollView>();
    if (!_scrollView) return LogError(object->Path() + " has no scroll view");
    _content = _scrollView->content;
    _scrollView->edge = ScrollEdge::Free;
    if (!_content || !_content->Get<LayoutGroup>())
        return LogError(object->Path() + ": its content has no layout group");
    FindPositions();
}

// Appends to `_childrenPos` without clearing it, so it must run once. Example: a view 600 wide
// with cells of 200 and spacing 20 starts at 300 and gives 200, -20, -240; a vertical one gives
// -200, 20, 240.
void AutoCenterByTween::FindPositions() {
    auto* row = _content->Get<RowLayout>();
    auto* column = _content->Get<ColumnLayout>();
    auto* grid = _content->Get<GridLayout>();
    if (!grid && !(IsHorizontal() ? row != nullptr : column != nullptr))
        return LogError(object->Path() + ": its direction and the layout group of its content don't match");

    auto along = [this](Vec2 v) { return IsHorizontal() ? v.x : v.y; };
    float spacing = grid ? along(grid->spacing) : row ? row->spacing : column->spacing;
    float sign = IsHorizontal() ? 1 : -1;  // the content goes left or up
    float position = along(object->Size()) / 2, before = 0;
    for (auto* child : _content->Children()) {
        float size = along(grid ? grid->cellSize : child->Size());
        position -= _childrenPos.empty() ? size / 2 : spacing + size / 2 + before / 2;
        _childrenPos.push_back(sign * position);
        before = size;
    }
}

SceneObject* AutoCenterByTween::CurCenterChildItem() const {
    return _content ? _content->Child(_curCenterChildIndex) : nullptr;
}

// The positions run in one direction, so the search can stop at the first cell that is no nearer.
// With 200, -20, -240 and the content at -100, the distances are 300, 80, 140: index 1 wins.
// Without positions the index stays -1 and the target 0.
void AutoCenterByTween::ChooseNearest() {
    if (!_content) return;
    Vec2 place = _content->LocalPosition();
    float now = IsHorizontal() ? place.x : place.y;
    _curCenterChildIndex = -1;
    _targetPos = 0;
    for (float position : _childrenPos) {
        if (_curCenterChildIndex >= 0 && std::abs(position - now) >= std::abs(_targetPos - now)) break;
        _targetPos = position;
        ++_curCenterChildIndex;
    }
    SetCellScale();
}

void AutoCenterByTween::SetCellScale() {
    if (!_content) return;
    auto cells = _content->Children();
    // Index -1 matches no cell, so all of them get `UnCenterScale`.
    for (size_t i = 0; i < cells.size(); ++i)
        cells[i]->SetLocalScale(int(i) == _curCenterChildIndex ? CenterScale : UnCenterScale);
}

void AutoCenterByTween::OnBeginDrag(const PointerEvent&) {
    // A tween left from the last drag would pull against the finger.
    if (_content) Tween::StopAll(_content);
    _curCenterChildIndex = -1;
}

void AutoCenterByTween::OnDrag(const PointerEvent&) { ChooseNearest(); }

void AutoCenterByTween::OnEndDrag(const PointerEvent&) {
    if (!_content) return;
    // Leftover scroll speed would work against the tween, so it has to end before the place is
    // read.
    _scrollView->StopMovement();
    ChooseNearest();
    auto move = IsHorizontal() ? &Tween::MoveLocalX : &Tween::MoveLocalY;
    move(_content, _targetPos, ToCenterTime);
}

}  // namespace Layout

SC_CLASS(Layout::AutoCenterByTween, Component, Dir, ToCenterTime, CenterScale, UnCenterScale, CurCenterChildItem)
