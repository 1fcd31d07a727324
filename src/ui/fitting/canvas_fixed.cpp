/*
 * Fits canvases, panels and sprites to the shape of the screen. The design size of a canvas comes
 * from a table that is searched by the screen's aspect; the component and the static helper both
 * go through Fit for this. The other components set a scale, a match or a place when they wake or
 * start, and some of them do so only on tablets.
 */
#include "ui/fitting/canvas_fixed.h"

#include "base/application_util.h"
#include "base/device_rules.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/input/event_system.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace {

struct DeviceSpecs {
    double aspect;
    Vec2 size;
};
constexpr DeviceSpecs kSpecs[] = {
    {2.16, {1660, 768}}, {1.77, {1366, 768}}, {1.33, {1024, 768}},
    {2.05, {1578, 768}}, {2.0, {1536, 768}},  {1.66, {1280, 768}},
};

void Fit(SceneObject& object, double aspect) {
    // The comparison is exact, so the aspect must be cut just as the table's numbers are: 16:9 is
    // 1.777 and is found as 1.77, while 1.78 would find no row and leave the object as it is.
    auto row = std::ranges::find(kSpecs, aspect, &DeviceSpecs::aspect);
    if (row == std::end(kSpecs)) return;
    auto* canvas = object.Get<Canvas>();
    // A canvas inside another canvas takes this way too, as does an object without one: it gets
    // the row's size directly.
    if (!canvas || !canvas->IsRoot()) return object.SetSize(row->size);
    canvas->scaleMode = ScaleMode::Reference;  // a root canvas gets its size from the screen
    canvas->referenceSize = row->size;
    // The height alone decides the scale. Each row is 768 high, so the rows differ only in how
    // much width there is to lay out.
    canvas->match = 1;
    canvas->Place();
}

double AspectKey() {
    double key = CutAspect(Screen::Aspect());
    Log(NumberText(key));
    return key;
}

}  // namespace

void ShrinkOnTablet(SceneObject* panel, float scale) {
    if (panel && ApplicationUtil::IsDeviceForPad()) panel->SetLocalScale({scale, scale, 0});
}

void WholeWidth::OnWake() {
    if (ApplicationUtil::IsDeviceForPad()) Need<Canvas>()->match = match;
}

void CanvasFixed::OnStart() {
    Log(NumberText(Screen::Aspect()));
    SetResolution(AspectKey());
}
void CanvasFixed::SetResolution(double value) {
    Fit(*object, value);
    // The component goes away after one call, even if the table had no row for the value.
    Destroy(this);
}
void CanvasFixedUtil::SetResolution(SceneObject* canvas) {
    if (canvas) Fit(*canvas, AspectKey());
}

bool UICanvasFixed::Fixed(int width, int height) {
    auto* canvas = Get<Canvas>();
    if (!canvas || (width == 1024 && height == 768)) return false;
    // Example with the default 1920 by 1080, about 1.78: a screen of 1280 by 800 gives 1.6, so the
    // match is 0 and the width decides; 2400 by 1080 gives 2.22, so it is 1 and the height
    // decides. An equal ratio counts as wide. Without the casts, the division of whole numbers
    // would drop the fraction.
    canvas->match = float(width) / float(height) < standard_width / standard_height ? 0 : 1;
    return true;
}
void UICanvasFixed::OnStart() { Fixed(Screen::Width(), Screen::Height()); }

void CanvasBackUtils::OnWake() {
    auto* button = object->Child(0);
    if (!button) return;
    bool isTablet = ApplicationUtil::IsDeviceForPad();
    button->SetLocalScale(isTablet ? Vec3(0.58f, 0.58f, 0) : Vec3(0.75f, 0.75f, 0));
    button->SetAnchoredPosition(isTablet ? Vec2(52, -52) : Vec2(66, -56));
}

void CanvasGlobal::OnWake() {
    KeepAcrossScenes(object);
    auto* canvas = Get<Canvas>();
    if (!canvas) return;
    canvas->scaleMode = ScaleMode::Factor;
    canvas->scaleFactor = ApplicationUtilSpell::GetScaleFactorIPad(false);
}

void Native2DLayerScaler::OnStart() {
    // A picture is its pixels divided by kPixelsPerUnit large, so this factor makes one pixel of a
    // sprite as large as one unit of the canvas, provided that the parent adds no scale of its
    // own.
    if (referenceCanvas) object->SetLocalScale(referenceCanvas->object->LocalScale() * kPixelsPerUnit);
}

void ScreenFixedUtil::Fixed(SceneObject* item) {
    auto* camera = Camera::Main();
    Fixed(item, camera ? camera->object->Position() : Vec3());
}
void ScreenFixedUtil::Fixed(SceneObject* item, Vec3 offset) {
    constexpr Vec2 kNarrowCorner{4.8f, 3.6f};
    auto* camera = Camera::Main();
    if (!item || !camera) return;
    Vec2 corner = camera->ScreenToWorld({float(Screen::Width()), float(Screen::Height())});
    // What this screen has beyond the narrow one, measured from the middle. With the camera at 0
    // and a corner at (6.4, 3.6), it is (1.6, 0): an item at x = 4 moves to 5.6, and one at -4 to
    // -5.6. The shift is added to the present place, so a second call would move the item again.
    Vec2 wider = corner - kNarrowCorner - offset;
    Vec3 place = item->Position();
    item->SetPosition({place.x + (place.x > 0 ? wider.x : -wider.x), place.y + (place.y > 0 ? wider.y : -wider.y), 0});
}

namespace FixedTools {

void UIComponentFixed::ScanComponent() {
    // None isn't idle: an object whose mask was left at the default gets an EventSystem.
    if (mask == Mask::None) object->GetOrAdd<EventSystem>();
    if (mask == Mask::Canvas) object->GetOrAdd<engine::Canvas>();
    if (mask == Mask::Text) object->GetOrAdd<engine::Text>();
    if (mask == Mask::Button) object->GetOrAdd<engine::Button>();
    if (mask == Mask::Image) object->GetOrAdd<engine::Image>();
}

}  // namespace FixedTools

SC_CLASS(SmallerOnTablets, Component, scale)
SC_CLASS(WholeWidth, Component, match)
SC_CLASS(CanvasFixed, Component, SetResolution)
SC_STATIC(CanvasFixedUtil, SetResolution)
SC_CLASS(UICanvasFixed, Component, standard_width, standard_height, Fixed)
SC_CLASS(CanvasBackUtils, Component)
SC_CLASS(CanvasGlobal, Component)
SC_CLASS(Native2DLayerScaler, Component, referenceCanvas)
SC_STATIC(ScreenFixedUtil, (Fixed, SceneObject*), (Fixed, SceneObject*, Vec3))
SC_CLASS(FixedTools::UIComponentFixed, Component, mask, auto_repair, ScanComponent)
