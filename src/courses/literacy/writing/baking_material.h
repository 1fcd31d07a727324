#pragma once
#include "courses/literacy/writing/paint_controller.h"

namespace CCWrite {

// Paints the current stroke of free tracing automatically: the brush follows the guide's finger along the stroke.
class BakingMaterial : public Component {
public:
    Ref<BrushPainter> controller;
    Ref<SceneObject> trace;                                     // the object that the brush follows
    bool start = false, end = false;
    std::function<void(BakingMaterial*, Action)> tweenCallbck;  // moves `trace`, usually by means of the finger guide

    void Baking() { tweenCallbck(this, [this] { UpdateTexture(); }); }
    void UpdateTexture() { painted.Take(*controller); }
    void ResetStatus() { start = end = false; }

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    CanvasSnapshot painted;
};

}  // namespace CCWrite
