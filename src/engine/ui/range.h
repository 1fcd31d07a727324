#pragma once
#include "engine/core/event.h"
#include "engine/ui/widget.h"

namespace engine {

enum class SlideDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
}  // namespace engine
SC_ENUM(engine::SlideDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom)
namespace engine {

struct PointerEvent;

// Chooses a number by moving a handle along the object's rectangle; a press beside the handle brings it there. In a
// list that scrolls across the slider only a tap does, since a press may be the start of a swipe.
class Slider : public Widget {
public:
    float min = 0, max = 1;
    bool wholeSteps = false;
    SlideDirection direction = SlideDirection::LeftToRight;
    Ref<SceneObject> handle;  // its anchors follow the value
    Ref<SceneObject> filled;  // reaches from the start to the handle
    Event<float> onChange;    // only when the value really changes
    Event<> onDragBegin, onDragEnd;

    float Value() const { return value; }
    void SetValue(float value);
    void SetValueQuietly(float value);  // without raising `onChange`
    bool MovesAlong(Vec2 movement) const;

    uint32_t Hooks() const override;
    void OnWake() override;
    void ShowState() override;
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;

private:
    SC_PRIVATE;
    void Follow(const PointerEvent&);
    void ShowValue();

    float value = 0;
};

// Shows which part of something long is visible, and scrolls it.
class ScrollBar : public Widget {
public:
    SlideDirection direction = SlideDirection::TopToBottom;
    Ref<SceneObject> handle;
    Event<float> onChange;

    float Value() const { return value; }  // 0 to 1
    void SetValue(float value);
    void SetValueQuietly(float value);
    float HandleSize() const { return handleSize; }  // the visible part, but never too small to be seen
    void SetHandleSize(float size);

    void OnWake() override { ShowValue(); }
    void OnPointerDown(const PointerEvent&) override;
    void OnDrag(const PointerEvent&) override;

private:
    SC_PRIVATE;
    void ShowValue();

    float value = 0, handleSize = 0.2f;
    float grip = 0;  // where the handle is held, from its start
};

}  // namespace engine
