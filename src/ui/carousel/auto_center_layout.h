#pragma once
#include "engine/prelude.h"
#include "engine/ui/scroll_view.h"

namespace Layout {

enum class AutoCenterLayoutDirection { Horizontal, Vertical };
enum class CanvasType { MatchWidthOrHeigth };

// A carousel: cells side by side in a scroll view, the middle one largest. It snaps to a cell after a drag, and jumps or
// glides to one on request. The cells lie in a grid layout, whose left padding brings the first one to the middle.
class AutoCenterLayout : public Component {
public:
    int CurrentIndex() const { return m_currentIndex; }

    // Both start a moment later, when new cells are in place. Each call replaces the one before it, whose `method` then
    // never runs.
    void SetIndex(int value) { Go(JumpTo(value)); }
    void SetIndexLerp(int value, Action method = {}) { Go(GlideTo(value, std::move(method))); }

    void RunWork();   // shows the carousel
    void StopWork();  // hides it
    void ResetPos();
    void SetCellScale();

    std::function<void(Vec2)> OnValueChange;  // called whenever the scroll view has moved
    Action OnUpdate;                          // called in every frame

    void OnStart() override;
    void OnFrame() override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;

    AutoCenterLayoutDirection direction = AutoCenterLayoutDirection::Horizontal;
    CanvasType canvasType = CanvasType::MatchWidthOrHeigth;
    float moveToCenterSpeed = 10;  // UI units a frame
    float centerScale = 1, non_centerScale = 0.9f;
    Vec2 bounds_x;                 // from and to: a cell between them is the middle one while the finger drags
    float offset = 0;
    // How the padding follows the screen; `targetScale` is the canvas's match on tablets.
    int offsetPaddingLeft = 0;
    bool supportPad = false;
    int padOffset = 110;
    float coefficient = 1.875f, targetScale = 0.45f;

private:
    SC_PRIVATE;
    int PaddingLeft(float aspect, float halfWidth);
    Task<> MeasurePadding();
    Task<> JumpTo(int value);
    Task<> GlideTo(int value, Action method);
    void Go(Task<> task);

    SceneObject* Cell(int index) const { return m_content ? m_content->Child(index) : nullptr; }
    int Count() const { return m_content ? m_content->ChildCount() : 0; }
    float TargetOf(int index) const;
    bool MoveContent(float target, float most);  // true when it is there already
    void ShowNearCells();
    void Snap();

    Ref<ScrollView> m_scrollRect;
    Ref<SceneObject> m_content;
    int m_currentIndex = 0;
    float padding = 0;
    std::optional<float> snapTarget;
    TaskHandle moving;
    std::pair<int, uint64_t> shownFor{-1, 0};  // index, and state of the tree
};

namespace Extension {
struct Extension {
    static AutoCenterLayout* GetLayout(SceneObject* object) {
        return object ? object->Get<AutoCenterLayout>() : nullptr;
    }
};
}  // namespace Extension

}  // namespace Layout
SC_ENUM(Layout::AutoCenterLayoutDirection, Horizontal, Vertical)
SC_ENUM(Layout::CanvasType, MatchWidthOrHeigth)

// Marks the object in the middle.
class CenterLayout : public Component {};
