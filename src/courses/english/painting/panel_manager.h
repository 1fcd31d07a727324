#pragma once
#include "courses/english/painting/painting_canvas.h"
#include "ui/buttons/ns_button.h"

// The tools beside a painting, on the object "tool": eight colours and an eraser. A dotted line marks the chosen tool,
// and a rubber follows the finger while it erases.
class PanelManager : public Component {
public:
    Ref<SceneObject> red, orange, yellow, green, sky_blue, blue, violet, pink, eraser;  // if empty: the children with these names
    Ref<SceneObject> dottedLine, eraserDottedLine, moveEraser, butNext, butFinish;
    Ref<DrawerManager> drawerManager;
    NSButtonManager buttonManager;
    Action sender;  // runs once, when a colour is next chosen

    void initButton();  // the tools don't respond before this
    void SetTouchable(bool isTouchable);
    void ResetPanel();  // for the next step, which starts with the marked colour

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
