/*
 * Drives a carousel by moving the grid's content so that a chosen cell comes to the middle.
 * `OnStart` sets the left padding, and one frame later `MeasurePadding` takes from the first cell
 * the values that targets and drag bounds rely on. A drag picks `m_currentIndex` and leaves a
 * `snapTarget`, which `OnFrame` approaches step by step. Requests by code run as a single task in
 * `moving` and clear `snapTarget` when they take over. Both ways share `TargetOf` and
 * `MoveContent`.
 */
#include "ui/carousel/auto_center_layout.h"

#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/input/pointer_event.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "net/diagnostics.h"

namespace Layout {
namespace {

constexpr float kWide = 16.f / 9, kNarrow = 4.f / 3;
constexpr double kSettleSeconds = 0.04;
constexpr float kGlideSpeed = 3000;  // UI units a second
constexpr int kNear = 2;             // cells on each side of the middle that are drawn

Vec3 Uniform(float scale) { return {scale, scale, scale}; }

}  // namespace

// ---------- Start

void AutoCenterLayout::OnStart() {
    InfoLogger::Clean();
    m_scrollRect = Get<ScrollView>();
    if (!m_scrollRect) {
        LogError(object->Path() + " has no scroll view");
        return SetEnabled(false);
    }
    m_content = m_scrollRect->content;
    m_scrollRect->onChange.Add(this, [this](Vec2 position) {
        if (OnValueChange) OnValueChange(position);
    });
    auto* grid = m_content ? m_content->Get<GridLayout>() : nullptr;
    auto* canvas = Canvas::Of(*object);
    auto* camera = Camera::Main();
    if (!grid || !canvas || !camera) return;
    // The first cell's position is read next, so the grid has to be laid out by now. `padding`
    // holds this old position until `MeasurePadding` turns it into the distance the cell has
    // moved.
    grid->LayoutNow();
    padding = Count() ? Cell(0)->AnchoredPosition().x : 0;
    auto* shownBy = canvas->ShownBy();
    float halfWidth = canvas->referenceSize.y * (shownBy ? shownBy : camera)->Aspect() * 0.5f;
    grid->paddingLeft = float(PaddingLeft(camera->Aspect(), std::trunc(halfWidth)));
    if (supportPad && camera->Aspect() <= kWide) canvas->match = targetScale;
    SetCellScale();
    grid->SetEnabled(true);
    Start(MeasurePadding());
}

// With the default `padOffset` of 110 and `supportPad` on, the part added to the half width is 110
// at 4:3 or narrower, 58 (110 / 1.875) between 4:3 and 16:9, and 35 (110 / 3.125) at 16:9. Wider
// screens use `offsetPaddingLeft`.
int AutoCenterLayout::PaddingLeft(float aspect, float halfWidth) {
    int half = int(halfWidth);
    if (aspect > kWide || !supportPad) return offsetPaddingLeft + half;
    float divisor = aspect == kWide ? 3.125f : aspect > kNarrow ? coefficient : 1;
    // This changes the member itself: 50 becomes -180, and a second call would turn it back into
    // 50. `OnStart` makes the one call.
    if (aspect == kWide && padOffset <= 99) padOffset = -130 - padOffset;
    return half + (divisor != 0 ? int(float(padOffset) / divisor) : padOffset);
}

Task<> AutoCenterLayout::MeasurePadding() {
    // The new left padding shows in the cells' positions only after the grid has been laid out
    // again.
    co_await NextFrame();
    if (!Count()) co_return;
    // `bounds_x` is given relative to the middle. Adding the first cell's x turns it into world
    // positions: -1 and 1 with the cell at 0.5 become -0.5 and 1.5.
    bounds_x += Vec2(1, 1) * Cell(0)->Position().x;
    padding = Cell(0)->AnchoredPosition().x - padding;
}

// ---------- Every frame

void AutoCenterLayout::OnFrame() {
    ShowNearCells();
    if (OnUpdate) OnUpdate();
    // Tested after `OnUpdate`, so a `StopWork` called from there prevents this frame's step.
    if (snapTarget) Snap();
}

void AutoCenterLayout::ShowNearCells() {
    std::pair now{m_currentIndex, World::TreeVersion()};
    // Walking through all images is worth it only after a change of index or tree. The stored
    // index starts at -1, so the first frame does the walk. It also enables images near the middle
    // that other code had disabled.
    if (std::exchange(shownFor, now) == now) return;
    for (int i = 0; i < Count(); ++i) {
        bool isNear = std::abs(i - m_currentIndex) <= kNear;
        for (auto* image : Cell(i)->GetAllBelow<Image>()) image->SetEnabled(isNear);
        for (auto* sprite : Cell(i)->GetAllBelow<SpriteView>()) sprite->SetEnabled(isNear);
    }
}

void AutoCenterLayout::SetCellScale() {
    for (int i = 0; i < Count(); ++i) Cell(i)->SetLocalScale(i == m_currentIndex ? centerScale : non_centerScale);
}

// ---------- By code

float AutoCenterLayout::TargetOf(int index) const {
    // Uses the cell before the wanted one. With cells at 700, 920, 1140 and `padding` 600, index 1
    // gives `offset` - 100 and index 2 gives `offset` - 320, one cell step of 220 apart. `offset`
    // has to supply the rest, here -120, for the steps to count from 0.
    return index == 0 ? 0 : offset - Cell(index - 1)->AnchoredPosition().x + padding;
}

// Goes at most `most` units and never past the target. From 25 to 0 with 10 a call it stops at 15,
// 5 and 0; the call that gets there still returns false, and the next one returns true.
bool AutoCenterLayout::MoveContent(float target, float most) {
    Vec2 place = m_content->AnchoredPosition();
    if (place.x == target) return true;
    m_content->SetAnchoredPosition({place.x + std::clamp(target - place.x, -most, most), place.y});
    return false;
}

void AutoCenterLayout::Go(Task<> task) {
    moving.Stop();
    moving = Start(std::move(task));
}

Task<> AutoCenterLayout::JumpTo(int value) {
    co_await Seconds(kSettleSeconds);
    // Checked after the wait, because the number of cells may have changed meanwhile.
    if (value < 0 || value >= Count()) co_return;
    MoveContent(TargetOf(value), INFINITY);
    m_currentIndex = value;
    SetCellScale();
    snapTarget.reset();
}

Task<> AutoCenterLayout::GlideTo(int value, Action method) {
    co_await Seconds(kSettleSeconds);
    if (value < 0 || value >= Count()) co_return;
    float target = TargetOf(value);
    // Set before the glide, so `ShowNearCells` draws the cells around the goal while the content
    // is still on its way.
    m_currentIndex = value;
    snapTarget.reset();
    while (m_content && !MoveContent(target, kGlideSpeed * Time::Delta())) co_await NextFrame();
    // Runs after arrival. An index out of range has returned above, without calling `method`.
    if (method) method();
    SetCellScale();
}

void AutoCenterLayout::RunWork() {
    SetEnabled(true);
    object->SetActive(true);
}

void AutoCenterLayout::StopWork() {
    // A snap left over would go on when `RunWork` enables the component again.
    snapTarget.reset();
    SetEnabled(false);
    object->SetActive(false);
}

void AutoCenterLayout::ResetPos() {
    m_currentIndex = 0;
    if (m_content) MoveContent(0, INFINITY);
    SetCellScale();
}

// ---------- By finger

void AutoCenterLayout::OnBeginDrag(const PointerEvent&) { snapTarget.reset(); }

void AutoCenterLayout::OnDrag(const PointerEvent& event) {
    snapTarget.reset();
    auto isInMiddle = [this](int index) {
        float x = Cell(index)->Position().x;
        return x > bounds_x.x && x < bounds_x.y;
    };
    // The whole drag decides, since a finger trembles before it lifts. A wheel has only its latest movement.
    float dragged = event.position.x - event.pressPosition.x;
    bool goesRight = (dragged != 0 ? dragged : event.movement.x) > 0;
    // A drag to the left that isn't coming back skips index 0, so it can't choose the first cell.
    // If no tested cell is in the middle, the old index stays.
    bool canMeanFirst = goesRight || event.movement.x > 0;  // also when it comes back
    for (int step = 0; step < Count() - (canMeanFirst ? 0 : 1); ++step) {  // from the side that comes into view
        int index = goesRight ? step : Count() - 1 - step;
        if (!isInMiddle(index)) continue;
        m_currentIndex = index;
        break;
    }
    if (direction != AutoCenterLayoutDirection::Horizontal) return;
    float change = Time::Delta();
    for (int i = 0; i < Count(); ++i) {
        float x = Cell(i)->Position().x, scale = Cell(i)->LocalScale().x;
        // Scaling uses half of each bound: with -2 and 2, cells between -1 and 1 grow and those
        // beyond shrink. A step may pass the wanted scale a little; the end of `Snap` sets exact
        // values.
        bool isOutside = x < bounds_x.x / 2 || x > bounds_x.y / 2, isInside = x > bounds_x.x / 2 && x < bounds_x.y / 2;
        if (isOutside && scale > non_centerScale) Cell(i)->SetLocalScale(Cell(i)->LocalScale() - Uniform(change));
        if (isInside && scale < centerScale) Cell(i)->SetLocalScale(Cell(i)->LocalScale() + Uniform(change));
    }
}

void AutoCenterLayout::OnEndDrag(const PointerEvent&) {
    // `TargetOf` reads a cell, so the index must still exist.
    if (!m_scrollRect || m_currentIndex >= Count()) return;
    m_scrollRect->StopMovement();
    if (direction == AutoCenterLayoutDirection::Horizontal) snapTarget = TargetOf(m_currentIndex);
}

void AutoCenterLayout::Snap() {
    float part = 10 * Time::Delta();
    for (int i = 0; i < Count(); ++i) {
        auto* cell = Cell(i);
        float x = cell->Position().x;
        Vec3 scale = cell->LocalScale();
        bool isOutside = x < bounds_x.x / 2 - 0.5f || x > bounds_x.y / 2 + 0.5f;
        float wanted = isOutside ? non_centerScale : centerScale;
        // Covers a part of the remaining difference in each frame, a sixth at 60 frames a second,
        // so it comes close without quite arriving.
        if (isOutside ? scale.x > wanted : scale.x < wanted)
            cell->SetLocalScale(Lerp(scale, Vec3(wanted, wanted, 1), part));
    }
    // The step is per frame, whatever the frame rate: 35 units at speed 10 take four frames, and
    // the fifth finds the content in place and finishes.
    if (!MoveContent(*snapTarget, moveToCenterSpeed)) return;
    SetCellScale();
    snapTarget.reset();
}

}  // namespace Layout

SC_CLASS(Layout::AutoCenterLayout, Component, direction, canvasType, moveToCenterSpeed, centerScale, non_centerScale,
         bounds_x, offset, offsetPaddingLeft, supportPad, padOffset, coefficient, targetScale, OnValueChange, OnUpdate,
         CurrentIndex, SetIndex, SetIndexLerp, RunWork, StopWork, ResetPos, SetCellScale)
SC_DEFAULTS(Layout::AutoCenterLayout, SetIndexLerp, Action())
SC_STATIC(Layout::Extension::Extension, GetLayout)
SC_CLASS(CenterLayout, Component)
