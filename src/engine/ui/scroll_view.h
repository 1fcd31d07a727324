#pragma once
#include "engine/core/event.h"
#include "engine/core/scene_object.h"

namespace engine {

class ScrollBar;
struct PointerEvent;

enum class ScrollEdge { Elastic, Clamped, Free };
}  // namespace engine
SC_ENUM(engine::ScrollEdge, Elastic, Clamped, Free)
namespace engine {

// A window onto something larger that a finger moves. Its object catches the drags; other components on the same object
// hear them too, so that a pager can take over when the finger lifts. For them the mouse wheel is a finger, which lifts
// when the wheel rests.
class ScrollView : public Component {
public:
    Ref<SceneObject> content;   // child "Viewport/Content" or the first child when none is given
    Ref<SceneObject> viewport;  // the content's parent when none is given; it clips
    bool horizontal = false, vertical = true;
    ScrollEdge edge = ScrollEdge::Elastic;
    bool inertia = true;
    float slowdown = 0.135f;  // the part of the speed that is left after a second
    Ref<ScrollBar> horizontalBar, verticalBar;  // hidden while everything is visible
    Event<Vec2> onChange;  // once a frame, whenever the content has moved, with the position

    // The scroll position: (0, 0) shows the content's lower left, (1, 1) its upper right end. Setting it ends inertia.
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    float HorizontalPosition() const { return Position().x; }
    void SetHorizontalPosition(float x) { SetAxis(&Vec2::x, x); }
    float VerticalPosition() const { return Position().y; }
    void SetVerticalPosition(float y) { SetAxis(&Vec2::y, y); }

    Vec2 Velocity() const { return velocity; }  // UI units a second
    void StopMovement() { velocity = {}; }
    bool IsDragged() const { return isDragged; }
    bool IsWheeled() const { return wheelTurned.has_value(); }
    bool MovesAlong(Vec2 direction) const;
    void Wheel(Vec2 turned);

    bool NeedsRect() const override { return true; }
    void OnWake() override;
    void OnLateFrame() override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;

private:
    SC_PRIVATE;
    struct Areas {
        Rect view, content;  // in the viewport's coordinates
    };
    Areas Measure() const;
    Vec2 Overshoot(Vec2 movement = {}) const;  // the movement that would bring the content back within its limits
    void SetAxis(float Vec2::*axis, float value);
    void MoveContent(Vec2 movement);
    void Glide(float seconds);
    void TellOthers(Hook hook, void (Component::*method)(const PointerEvent&), Vec2 movement = {});
    void ShowBars();
    void TellChange();

    Vec2 velocity;
    bool isDragged = false;
    Vec2 dragStart, contentStart;  // in the viewport's coordinates
    Vec2 fingerMovement;           // of this frame
    std::optional<Areas> lastAreas;
    std::optional<double> wheelTurned;  // when the wheel last turned, until it rests
};

}  // namespace engine
