#pragma once
#include "ui/carousel/auto_center_layout.h"

namespace Layout {

// The small carousel. It works out from the layout where the content has to be for each cell to be in the middle, and
// moves there after a drag. Its cells lie in a row, column or grid layout.
class AutoCenterByTween : public Component {
public:
    SceneObject* CurCenterChildItem() const;  // null before the first drag, and while one begins

    AutoCenterLayoutDirection Dir = AutoCenterLayoutDirection::Horizontal;
    float ToCenterTime = 0.5f;
    float CenterScale = 1, UnCenterScale = 0.9f;

    void OnWake() override;
    void OnStart() override { SetCellScale(); }
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;

private:
    SC_PRIVATE;
    void FindPositions();
    void ChooseNearest();
    void SetCellScale();
    bool IsHorizontal() const { return Dir == AutoCenterLayoutDirection::Horizontal; }

    Ref<ScrollView> _scrollView;
    Ref<SceneObject> _content;
    std::vector<float> _childrenPos;  // position of the content that brings each cell to the middle
    float _targetPos = 0;
    int _curCenterChildIndex = -1;
};

}  // namespace Layout
