#pragma once
#include "courses/english/painting/painting_canvas.h"
#include "ui/buttons/ns_button.h"

// The tools beside a painting, on "tool": eight colours and an eraser. A dotted line marks what is
// chosen, and a rubber follows the finger while it erases.
class PanelManager : public Component {
public:
    Ref<SceneObject> red, orange, yellow, green, sky_blue, blue, violet, pink, eraser;  // none: its children of these names
    Ref<SceneObject> dottedLine, eraserDottedLine, moveEraser, butNext, butFinish;
    Ref<DrawerManager> drawerManager;
    NSButtonManager buttonManager;
    Action sender;  // runs once, with the next colour that is chosen

    void initButton();  // before that they don't answer
    void SetTouchable(bool isTouchable);
    void ResetPanel();  // for the next step, which begins in the marked colour

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void FindTools();
    void ChooseColour(SceneObject& tool, PaintColour colour);
    void ChooseEraser();
    void Mark(bool isEraser);

    PaintColour marked = kOrangePaint;
    bool isMoveEraser = false, hasButtons = false;
};
