#pragma once
#include "engine/prelude.h"
#include "engine/ui/scroll_view.h"

// The base of all views that turn pages. It sits on a scroll view and moves it to a stop whenever a finger lifts. Views
// differ in where the stops are, which one a drag leads to, and how they move there. Stops and positions are those of the
// scroll view: from 0 (left, bottom) to 1.
class PageSnap : public Component {
public:
    // Called with the new page, but only if it has really changed.
    std::function<void(int)> OnPageChanged;

    int GetCurrentPageIndex() const { return currentPageIndex; }
    const std::vector<float>& Stops() const { return posList; }
    bool IsMoving() const { return !stopMove; }

    void pageTo(int index);  // at once
    void SetPageIndex(int index);

    void OnWake() override { rect = Get<ScrollView>(); }
    void OnFrame() override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;

    float smooting = 4;     // 1 / seconds that a move takes
    float sensitivity = 0;  // how much farther than the finger a drag counts

protected:
    SC_PRIVATE;
    enum class Motion { Slowing, Even };
    static constexpr float kStill = 0.001f;  // a view that has moved less is where it was
    explicit PageSnap(bool isVertical = false, Motion motion = Motion::Slowing)
        : isVertical(isVertical), motion(motion) {}

    virtual int PageAfterDrag(float /*start*/, float end) const { return Nearest(end); }
    virtual void TurnTo(int page, float /*dragged*/) { SetPageIndex(page); }  // called when the move to the page begins

    int Nearest(float position) const;  // the lower one of two
    void MoveTo(int page);
    float Position() const;
    void SetPosition(float position);
    SceneObject* Content() const { return rect ? rect->content.Get() : nullptr; }

    bool isVertical;
    const Motion motion;
    Ref<ScrollView> rect;
    std::vector<float> posList;
    int currentPageIndex = 0;

private:
    bool isDrag = false, stopMove = true;
    float startTime = 0;  // seconds since the move began
    float startMovePosition = 0, targethorizontal = 0, startDragHorizontal = 0;
};

// Stops for pages that lie one after the other, `step` apart in a content that is `hidden` larger than its view.
std::vector<float> PageStops(int pages, float step, float hidden);
