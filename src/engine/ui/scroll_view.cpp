/*
 * Moves a content object behind a viewport by finger, wheel, scroll bar or code. Both rectangles
 * are measured in the viewport's coordinates, and Overshoot tells how far a planned movement has
 * to be corrected to respect the edges. Drag events move the content at once and add up the
 * finger's path. The late frame then turns that path into speed or lets the content glide and
 * spring back, ends a resting wheel, and updates the bars. It reports a change last, so listeners
 * get the final position of the frame.
 */
#include "engine/ui/scroll_view.h"

#include "engine/core/messages.h"
#include "engine/core/time.h"
#include "engine/gfx/drawable.h"
#include "engine/input/pointer.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout.h"
#include "engine/ui/range.h"

SC_CLASS(engine::ScrollView, engine::Component, content, viewport, horizontal, vertical, edge, inertia, slowdown, horizontalBar, verticalBar,
         onChange, Position, SetPosition, HorizontalPosition, SetHorizontalPosition, VerticalPosition, SetVerticalPosition, Velocity,
         StopMovement, IsDragged)

namespace engine {
namespace {

constexpr float kSpringSeconds = 0.1f;  // until two thirds of an overshoot are gone
constexpr float kSlowest = 1;           // UI units a second
constexpr float kWheelStep = 60, kWheelPause = 0.2f;
constexpr float Vec2::*kAxes[] = {&Vec2::x, &Vec2::y};

// The farther the content is pulled over its edge, the less it follows: never more than the view's own length.
float RubberBand(float over, float view) { return (1 - 1 / (std::abs(over) * 0.55f / std::max(view, 1.f) + 1)) * view * (over < 0 ? -1.f : 1.f); }

}  // namespace

void ScrollView::OnWake() {
    if (!content) content = object->Find("Viewport/Content");
    if (!content) content = object->Child(0);
    if (!viewport && content) viewport = content->Parent();
    if (viewport) viewport->GetOrAdd<ClipArea>();
    if (!Get<Graphic>()) object->Add<TapArea>();
    auto follow = [this](ScrollBar* bar, float Vec2::*axis) {
        if (bar) bar->onChange.Add(this, [this, axis](float value) { SetAxis(axis, value); });
    };
    follow(horizontalBar, &Vec2::x);
    follow(verticalBar, &Vec2::y);
}

ScrollView::Areas ScrollView::Measure() const {
    if (!content || !viewport) return {};
    // Going through world space takes differing scales and rotations into account; Bounds then
    // makes an upright rectangle of the four corners.
    Affine place = viewport->WorldMatrix().Inverse() * content->WorldMatrix();
    return {viewport->LocalRect(), Bounds(Apply(place, Corners(content->LocalRect())))};
}

Vec2 ScrollView::Position() const {
    auto [view, inner] = Measure();
    auto along = [](float viewStart, float viewLength, float start, float length) {
        float hidden = length - viewLength;
        // Nothing is hidden here, so the division below has no meaning. The answer is 1 if the
        // content begins before the view does, else 0.
        if (hidden <= 0.01f) return viewStart > start ? 1.f : 0.f;
        return (viewStart - start) / hidden;
    };
    return {along(view.x, view.width, inner.x, inner.width), along(view.y, view.height, inner.y, inner.height)};
}

void ScrollView::SetPosition(Vec2 position) {
    SetHorizontalPosition(position.x);
    SetVerticalPosition(position.y);
}

void ScrollView::SetAxis(float Vec2::*axis, float value) {
    if (!content || !viewport) return;
    LayoutNow(*content);
    auto [view, inner] = Measure();
    Vec2 movement;
    // The reverse of Position: with a view from 0 to 100, content 300 long that starts at 0 and a
    // value of 0.25, the movement is 0 - 0.25 * 200 - 0 = -50.
    movement.*axis = view.Min().*axis - value * (inner.Size().*axis - view.Size().*axis) - inner.Min().*axis;
    velocity.*axis = 0;
    MoveContent(movement);
    contentStart += movement;  // a finger that is dragging goes on from here
}

// `movement` in the viewport's coordinates.
void ScrollView::MoveContent(Vec2 movement) {
    if (movement == Vec2()) return;
    content->SetPosition({viewport->ToWorld(viewport->ToLocal(content->Position()) + movement), content->Position().z});
}

bool ScrollView::MovesAlong(Vec2 direction) const {
    return std::abs(direction.x) > std::abs(direction.y) ? horizontal : vertical;
}

Vec2 ScrollView::Overshoot(Vec2 movement) const {
    if (edge == ScrollEdge::Free) return {};
    auto [view, inner] = Measure();
    Vec2 back;
    auto correct = [&](float Vec2::*axis, bool moves, bool sticksToEnd) {
        if (!moves) return;
        float start = inner.Min().*axis + movement.*axis, end = inner.Max().*axis + movement.*axis;
        // `before` is negative when a gap opens at the start, `after` positive when one opens at
        // the end. With a view from 0 to 100 and content 300 long, a start of 20 gives -20, and a
        // start of -220 ends at 80 and gives 20.
        float before = view.Min().*axis - start, after = view.Max().*axis - end;
        bool fits = end - start <= view.Size().*axis;
        if (fits) back.*axis = sticksToEnd ? after : before;  // short content lies at the left or top
        else if (before < 0) back.*axis = before;
        else if (after > 0) back.*axis = after;
    };
    correct(&Vec2::x, horizontal, false);
    // y grows upwards, so the end of this axis is the top.
    correct(&Vec2::y, vertical, true);
    return back;
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (!content || !viewport) return;
    isDragged = true;
    // The finger takes over from the wheel. Otherwise OnLateFrame would send the others the end of
    // a drag while the finger is still down.
    wheelTurned.reset();
    velocity = fingerMovement = {};
    dragStart = viewport->ToLocal(WorldPoint(event));
    contentStart = viewport->ToLocal(content->Position());
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!isDragged || !content || !viewport) return;
    // Reckoned from the start of the drag, not from the last event, so the rubber band doesn't add
    // up and the content returns along the same path as the finger.
    Vec2 wanted = contentStart + viewport->ToLocal(WorldPoint(event)) - dragStart;
    Vec2 movement = wanted - viewport->ToLocal(content->Position());
    if (!horizontal) movement.x = 0;
    if (!vertical) movement.y = 0;
    Vec2 back = Overshoot(movement), view = viewport->Size();
    movement += back;
    // `back` has just brought the content to the edge; this lets it out again by the softened part
    // of the pull.
    if (edge == ScrollEdge::Elastic) movement -= Vec2(RubberBand(back.x, view.x), RubberBand(back.y, view.y));
    MoveContent(movement);
    // A frame may bring several drag events, and the speed is worked out from their sum.
    fingerMovement += movement;
}

void ScrollView::OnEndDrag(const PointerEvent&) { isDragged = false; }

void ScrollView::TellOthers(Hook hook, void (Component::*method)(const PointerEvent&), Vec2 movement) {
    for (auto* other : object->Components())
        if (other != this && !other->IsGone() && other->IsActiveAndEnabled() && (other->Hooks() & hook))
            GuardHook(*other, "wheel", [&] { (other->*method)({.movement = movement}); });
}

// A mouse wheel only turns up and down, a touchpad also sideways.
void ScrollView::Wheel(Vec2 turned) {
    if (!content || !viewport || isDragged || !IsActiveAndEnabled() || !(horizontal || vertical)) return;
    velocity = {};
    // Where only sideways scrolling is possible, the larger of the two turns counts, so a plain
    // wheel works there too.
    float along = std::abs(turned.x) > std::abs(turned.y) ? -turned.x : turned.y;
    Vec2 movement = (vertical ? Vec2(0, -turned.y) : Vec2(along, 0)) * kWheelStep;
    // Only the first turn begins a drag; further ones before the pause has passed merely continue
    // it.
    if (!wheelTurned) TellOthers(kBeginDragHook, &Component::OnBeginDrag);
    wheelTurned = Time::SinceStart();
    // The wheel stops at the edge even in an elastic view, yet the others below hear the full
    // movement.
    MoveContent(movement + (edge == ScrollEdge::Free ? Vec2() : Overshoot(movement)));
    TellOthers(kDragHook, &Component::OnDrag, movement);
}

void ScrollView::OnLateFrame() {
    if (!content || !viewport) return;
    float seconds = Time::RealDelta();
    if (seconds > 0) {
        // Only the finger gives speed, never a change that code makes.
        if (isDragged && inertia) velocity = Lerp(velocity, fingerMovement / seconds, Clamp01(seconds * 10));
        if (!isDragged) Glide(seconds);
    }
    if (wheelTurned && Time::SinceStart() - *wheelTurned >= kWheelPause) {
        TellOthers(kEndDragHook, &Component::OnEndDrag);
        wheelTurned.reset();
    }
    fingerMovement = {};
    ShowBars();
    TellChange();
}

void ScrollView::Glide(float seconds) {
    Vec2 back = Overshoot(), movement;
    for (auto axis : kAxes) {
        if (back.*axis != 0) {
            // The part of the overshoot that stays after this frame: exp(-0.2), about 0.82, for
            // 0.02 seconds. Below half a unit it drops to nothing, since the curve alone would
            // never arrive.
            float rest = std::abs(back.*axis) < 0.5f || edge == ScrollEdge::Clamped ? 0 : std::exp(-seconds / kSpringSeconds);
            movement.*axis = back.*axis * (1 - rest);
            velocity.*axis = 0;
        } else if (inertia) {
            // The power makes the slowing independent of the frame rate: at 0.135 a second, half a
            // second leaves about 0.37 of the speed, and two halves make 0.135 again.
            velocity.*axis *= std::pow(slowdown, seconds);
            if (std::abs(velocity.*axis) < kSlowest) velocity.*axis = 0;
            movement.*axis = velocity.*axis * seconds;
        } else {
            velocity.*axis = 0;
        }
    }
    // A glide that would cross the edge in this frame is cut short at it. An elastic view may
    // cross, and springs back from the next frame on.
    if (edge == ScrollEdge::Clamped) movement += Overshoot(movement);
    MoveContent(movement);
}

void ScrollView::ShowBars() {
    auto [view, inner] = Measure();
    Vec2 position = Position();
    for (auto axis : kAxes) {
        ScrollBar* bar = axis == &Vec2::x ? horizontalBar : verticalBar;
        if (!bar) continue;
        float onView = inner.Size().*axis > 0 ? view.Size().*axis / inner.Size().*axis : 1;
        bar->object->SetActive(onView < 1);
        bar->SetHandleSize(onView);
        // Quietly, because the bar's onChange leads to SetAxis, which would set the speed to zero
        // in each frame of a glide.
        bar->SetValueQuietly(position.*axis);
    }
}

void ScrollView::TellChange() {
    Areas areas = Measure();
    // The first measurement only serves as a base for comparing. A viewport that changes its size
    // counts as a change too.
    bool isMoved = lastAreas && !(lastAreas->view == areas.view && lastAreas->content == areas.content);
    lastAreas = areas;
    if (isMoved) onChange(Position());
}

}  // namespace engine
