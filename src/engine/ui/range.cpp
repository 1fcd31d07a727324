/*
 * Lets a pointer choose a number along a line, either between a slider's own limits or from 0 to 1
 * on a scroll bar. A pointer event becomes a part of the object's rectangle, the part becomes a
 * value, and storing the value moves the anchors of the handle. The change event follows only if
 * the stored value differs from the one before and the object is awake. The quiet setters do the
 * same without the event, so code that mirrors a value from elsewhere causes no echo.
 */
#include "engine/ui/range.h"

#include "engine/gfx/camera.h"
#include "engine/input/pointer.h"
#include "engine/ui/scroll_view.h"

SC_CLASS(engine::Slider, engine::Widget, min, max, wholeSteps, direction, handle, filled, onChange, onDragBegin, onDragEnd, Value, SetValue,
         SetValueQuietly, value)
SC_CLASS(engine::ScrollBar, engine::Widget, direction, handle, onChange, Value, SetValue, SetValueQuietly, HandleSize, SetHandleSize, value,
         handleSize)

namespace engine {
namespace {

constexpr float kShortestHandle = 48;  // of a scroll bar, in UI units

bool IsHorizontal(SlideDirection d) { return d == SlideDirection::LeftToRight || d == SlideDirection::RightToLeft; }
bool IsBackwards(SlideDirection d) { return d == SlideDirection::RightToLeft || d == SlideDirection::TopToBottom; }

// How far along the object's rectangle the pointer is, 0 to 1 in the given direction.
float PartAt(const SceneObject& object, SlideDirection direction, const PointerEvent& event) {
    Rect area = object.LocalRect();
    Vec2 local = object.ToLocal(WorldPoint(event));
    float part = IsHorizontal(direction) ? (local.x - area.x) / std::max(1.f, area.width) : (local.y - area.y) / std::max(1.f, area.height);
    return IsBackwards(direction) ? 1 - part : part;
}

// Anchors the object to the part of its parent between the two values.
void Span(SceneObject* object, SlideDirection direction, float from, float to) {
    if (!object) return;
    if (IsBackwards(direction)) {
        // Turning a range round also exchanges its ends: 0 to 0.25 becomes 1 to 0.75, and the swap
        // keeps anchorMin the smaller one.
        from = 1 - from;
        to = 1 - to;
        std::swap(from, to);
    }
    auto rect = object->GetRect();
    auto axis = IsHorizontal(direction) ? &Vec2::x : &Vec2::y;
    rect.anchorMin.*axis = from;
    rect.anchorMax.*axis = to;
    object->SetRect(rect);
}

}  // namespace

void Slider::OnWake() {
    SetValueQuietly(value);
    ShowValue();
}

void Slider::SetValueQuietly(float wanted) {
    // The raw number is kept until OnWake passes it through here again, this time with rounding
    // and limits.
    if (!object->IsAwake()) {  // the limits may not be set yet
        value = wanted;
        return;
    }
    // Rounding comes before clamping, so the limits win: with whole steps and a max of 2.5, a
    // wanted 2.6 rounds to 3 and ends as 2.5. If max lies below min, the inner std::max keeps
    // std::clamp defined and the value becomes min.
    value = std::clamp(wholeSteps ? std::round(wanted) : wanted, min, std::max(min, max));
    ShowValue();
}
void Slider::SetValue(float wanted) {
    float before = value;
    SetValueQuietly(wanted);
    if (value != before && object->IsAwake()) onChange(value);
}

void Slider::ShowValue() {
    float part = max > min ? (value - min) / (max - min) : 0;
    Span(handle, direction, part, part);
    Span(filled, direction, 0, part);
}
void Slider::ShowState() {
    Widget::ShowState();
    ShowValue();  // the limits may have changed
}

void Slider::Follow(const PointerEvent& event) {
    if (CanBeUsed()) SetValue(min + Clamp01(PartAt(*object, direction, event)) * (max - min));
}
bool Slider::MovesAlong(Vec2 movement) const { return IsHorizontal(direction) == std::abs(movement.x) > std::abs(movement.y); }
// Hears presses or taps, never both: a component that hears taps lets a finger slip first, and would follow a drag late.
uint32_t Slider::Hooks() const {
    auto* list = object->GetInParents<ScrollView>();
    // A horizontal slider asks whether the list moves vertically, and the reverse. If so it gives
    // up the press and keeps the tap, otherwise it gives up the tap.
    bool isAcross = list && list->MovesAlong(IsHorizontal(direction) ? Vec2(0, 1) : Vec2(1, 0));
    return Widget::Hooks() & ~uint32_t(isAcross ? kPointerDownHook : kPointerClickHook);
}
void Slider::OnPointerDown(const PointerEvent& event) {
    if (!event.isEcho) Follow(event);
}
void Slider::OnPointerClick(const PointerEvent& event) { Follow(event); }
void Slider::OnDrag(const PointerEvent& event) { Follow(event); }
void Slider::OnBeginDrag(const PointerEvent&) {
    if (CanBeUsed()) onDragBegin();
}
void Slider::OnEndDrag(const PointerEvent&) {
    if (CanBeUsed()) onDragEnd();
}

void ScrollBar::SetValueQuietly(float wanted) {
    value = Clamp01(wanted);
    ShowValue();
}
void ScrollBar::SetValue(float wanted) {
    float before = value;
    SetValueQuietly(wanted);
    if (value != before && object->IsAwake()) onChange(value);
}
void ScrollBar::SetHandleSize(float size) {
    Vec2 bar = object->Size();
    // The longer side counts as the bar's length. On a bar of 480 units the least size is 48 / 480
    // = 0.1, and on one shorter than 48 the handle fills it all.
    handleSize = Clamp01(std::max(size, kShortestHandle / std::max({bar.x, bar.y, 1.f})));
    ShowValue();
}
void ScrollBar::ShowValue() {
    float start = value * (1 - handleSize);
    Span(handle, direction, start, start + handleSize);
}

void ScrollBar::OnPointerDown(const PointerEvent& event) {
    float at = PartAt(*object, direction, event), start = value * (1 - handleSize);
    bool isOnHandle = at >= start && at <= start + handleSize;
    // A press beside the handle takes hold of its middle. With a size of 0.2 and a press at 0.7,
    // grip is 0.1 and the value (0.7 - 0.1) / 0.8 = 0.75, which puts the handle from 0.6 to 0.8.
    grip = isOnHandle ? at - start : handleSize / 2;
    OnDrag(event);
}
void ScrollBar::OnDrag(const PointerEvent& event) {
    // A handle that fills the bar has no way to go, and its size of 1 would make the divisor zero.
    if (CanBeUsed() && handleSize < 1) SetValue((PartAt(*object, direction, event) - grip) / (1 - handleSize));
}

}  // namespace engine
