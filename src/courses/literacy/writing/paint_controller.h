#pragma once
#include "courses/literacy/writing/finger_gesture.h"

namespace CCWrite {

class OtherSetting;

// The free way to write: ink comes out wherever the finger goes, and the stroke counts when it began at its start, never
// left its area, and covered enough of it. Otherwise the ink is gone and the hand shows the way again.
class PaintController : public Component {
public:
    // ---------- From the scene; what is unset and has only one candidate is found
    Ref<BrushPainter> painter;
    Ref<DBAccess> dBAccess;
    Ref<PainterProgressChecker> proChecker;
    Ref<FingerGesture> gesture;
    Ref<OtherSetting> setting;
    Ref<AreaCache> areaCache;
    Ref<AudioCache> audioCache;
    Shared<Sprite> cookie;    // the shape of the pen
    bool isBetaMode = false;  // things lie on the strokes: whoever leaves the area loses the ink at once

    bool canTouch = false;
    bool isGuide = false;     // the child only watches
    bool isScale = false;     // a stroke is traced from its start

    void InitGameStatus();
    void ResetGameStatus();  // the same character once more
    void IsNextAuto();       // the stroke counts as it is
    // Whether a point of the world lies along the straight line between the ends of the stroke.
    bool CheckArea(Vec3 mousPos) const;
    Collider* GetRaycastHit2D(const std::string& name) const { return ColliderUnder(FingerInWorld(), name); }
    Collider* GetRaycastHit2DExcept(const std::string& name) const { return ColliderUnder(FingerInWorld(), name, true); }

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void Press();
    void Release();
    void Hold();
    void Accept();
    void Reject();
    void UpdateStatus(int id);
    void ResetAndEndDraw();
    void EndStroke();
    void EndTrace();
    void SizeStart(float size);
    void WarmUp();

    CanvasSnapshot accepted;  // the strokes that counted
    int step = 0;
    bool isMouseDown = false, trunNext = false, isHitOnStartPoint = false, inside = false, isHit = false;
    Vec3 end_pos;
};

}  // namespace CCWrite
