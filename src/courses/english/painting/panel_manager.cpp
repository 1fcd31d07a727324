/*
 * Turns taps on the paint tools into the colour that `DrawerManager` gives to the current canvas.
 * The eraser is a colour too, `kNoPaint`, so the canvas needs no separate way of erasing. `Mark`
 * switches the panel between painting and erasing, and `OnFrame` uses that state to keep the
 * eraser's picture beside the finger. In the first course `OnStart` leaves the buttons unlinked,
 * and the first choice of a colour is reported to `CourseScript`.
 */
#include "courses/english/painting/panel_manager.h"

#include "courses/english/painting/course_script.h"
#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "ui/fitting/canvas_fixed.h"
#include "ui/tools/touch_util.h"

SC_CLASS(PanelManager, Component, red, orange, yellow, green, sky_blue, blue, violet, pink, eraser, drawerManager, dottedLine, eraserDottedLine,
         moveEraser, butNext, butFinish, initButton, SetTouchable, ResetPanel)

namespace {

constexpr char kEraser[] = "eraser";
// The key is both the name of the tool's object and that of its button. A new colour needs a row
// here and a field for its object.
constexpr struct {
    const char* key;
    Ref<SceneObject> PanelManager::*tool;
    PaintColour colour;
} kColours[] = {
    {"red", &PanelManager::red, {245, 69, 64, 255}},       {"orange", &PanelManager::orange, kOrangePaint},
    {"yellow", &PanelManager::yellow, {255, 252, 56, 255}}, {"green", &PanelManager::green, {61, 236, 49, 255}},
    {"sky_blue", &PanelManager::sky_blue, {49, 199, 252, 255}}, {"blue", &PanelManager::blue, {117, 97, 249, 255}},
    {"violet", &PanelManager::violet, {185, 112, 250, 255}}, {"pink", &PanelManager::pink, {252, 97, 169, 255}},
};
constexpr Vec2 kBesideFinger{0.3f, 0.3f};

}  // namespace

void PanelManager::FindTools() {
    if (!eraser) eraser = object->Need(kEraser);
    // Fills just the fields that are still empty. `OnStart` and `initButton` both call this, so
    // either may come first.
    for (auto& [key, tool, colour] : kColours)
        if (!(this->*tool)) this->*tool = object->Need(key);
}

void PanelManager::OnStart() {
    FindTools();
    ScreenFixedUtil::Fixed(object);
    butNext->SetActive(false);
    butFinish->SetActive(false);
    drawerManager = FindComponent<DrawerManager>(true);
    // Orange is marked because `DrawerManager` starts with `kOrangePaint`.
    dottedLine->SetPosition(orange->Position());
    Mark(false);
    if (CourseScript::IsFirstCourse()) sender = [] { CourseScript::Instance()->EnableEraser(); };
    else initButton();
}

void PanelManager::initButton() {
    // A second call would add the click events again, so it ends here.
    if (std::exchange(hasButtons, true)) return;
    FindTools();
    buttonManager.LinkToSceneObject(kEraser, eraser);
    buttonManager.AddClickDownEvent(kEraser, WhileHere([this] { ChooseEraser(); }));
    for (auto& [key, tool, colour] : kColours) {
        buttonManager.LinkToSceneObject(key, this->*tool);
        buttonManager.AddClickDownEvent(key, WhileHere([this, tool = this->*tool, colour = colour] { ChooseColour(*tool, colour); }));
    }
}

void PanelManager::SetTouchable(bool isTouchable) {
    // Before `initButton` there are no linked buttons to look up.
    if (!hasButtons) return;
    buttonManager.Find(kEraser)->Interactable = isTouchable;
    for (auto& [key, tool, colour] : kColours) buttonManager.Find(key)->Interactable = isTouchable;
}

void PanelManager::Mark(bool isEraser) {
    isMoveEraser = isEraser;
    moveEraser->SetActive(false);
    dottedLine->SetActive(!isEraser);
    eraserDottedLine->SetActive(isEraser);
}

void PanelManager::ChooseColour(SceneObject& tool, PaintColour colour) {
    Mark(false);
    dottedLine->SetPosition(tool.Position());
    // `ChooseEraser` leaves `marked` alone, so it still holds the last paint colour.
    marked = colour;
    drawerManager->SetColorForCurrentDrawable(colour);
    // Emptied before it is called, so it runs once, at the first colour chosen.
    if (auto next = std::exchange(sender, {})) next();
}

void PanelManager::ChooseEraser() {
    Mark(true);
    drawerManager->SetColorForCurrentDrawable(kNoPaint);
}

void PanelManager::ResetPanel() {
    Mark(false);
    // After pink and then the eraser, this brings pink back; the dotted line still stands at pink,
    // since the eraser didn't move it.
    drawerManager->SetColorForCurrentDrawable(marked);
    butNext->SetActive(false);
}

// Erasing may leave the step unfinished, so its buttons hide until the step is checked again when the finger lifts.
void PanelManager::OnFrame() {
    bool isErasing = isMoveEraser && PaintingCanvas::IsPaperTouched();
    moveEraser->SetActive(isErasing);
    if (!isErasing) return;
    butNext->SetActive(false);
    butFinish->SetActive(false);
    Vec2 finger = TouchUtil::GetCurrentPlatformClickPosition(Camera::Main());
    // The offset keeps the picture from lying under the finger: a touch at (2, 1) puts it at (2.3,
    // 1.3).
    moveEraser->SetPosition({finger + kBesideFinger, 1});
}
