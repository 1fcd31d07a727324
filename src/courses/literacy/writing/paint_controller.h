#pragma once
#include "courses/literacy/writing/finger_gesture.h"

namespace CCWrite {

class OtherSetting;

// Free tracing: the finger leaves ink wherever it goes, and the stroke counts if it began at its start, stayed in its area and
// covered enough of it. Otherwise the ink disappears and the hand shows the stroke again.
class PaintController : public Component {
public:
    // ---------- From the scene; unset fields are filled if there is only one candidate
    Ref<BrushPainter> painter;
    Ref<DBAccess> dBAccess;
    Ref<PainterProgressChecker> proChecker;
    Ref<FingerGesture> gesture;
    Ref<OtherSetting> setting;
    Ref<AreaCache> areaCache;
    Ref<AudioCache> audioCache;
    Shared<Sprite> cookie;    // the shape of the pen
    bool isBetaMode = false;  // for strokes with items on them: leaving the area removes the ink at once

    bool canTouch = false;
    bool isGuide = false;     // the child only watches
    bool isScale = false;     // a stroke is being traced from its start

    void InitGameStatus();
    void ResetGameStatus();  // starts the same character again
    void IsNextAuto();       // accepts the stroke as it is
    // Whether a point in the world is near the straight line between the ends of the stroke.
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

    CanvasSnapshot accepted;  // the strokes accepted so far
    int step = 0;
    bool isMouseDown = false, trunNext = false, isHitOnStartPoint = false, inside = false, isHit = false;
    Vec3 end_pos;
};

}  // namespace CCWrite
