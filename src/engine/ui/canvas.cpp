/*
 * Fits root canvases to the picture they are shown in and converts world positions to its pixels.
 * Each canvas lists itself when constructed, and two hooks call `Place` on the active ones, before
 * pointer input and before drawing, so both work with current sizes. Inner canvases are left alone
 * by `Place`; they matter only for draw order.
 */
#include "engine/ui/canvas.h"

#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/gfx/sprite.h"

SC_CLASS(engine::Canvas, engine::Component, kind, camera, planeDistance, sortingLayer, sortingOrder, sortsItself, takesInput, collidersFirst,
         scaleMode, scaleFactor, referenceSize, match, Factor, IsRoot)

namespace engine {
namespace {

std::vector<Canvas*>& All() {
    // Never freed, so canvases destroyed while the program ends can still remove themselves.
    static auto* canvases = new std::vector<Canvas*>;
    return *canvases;
}
void PlaceAll() {
    for (auto* canvas : All())
        if (canvas->object && !canvas->IsGone() && canvas->IsActiveAndEnabled()) canvas->Place();
}
StepHook beforePointer(Phase::Input, PlaceAll, 10);
StepHook beforeDrawing(Phase::Layout, PlaceAll, -10);  // cameras may have moved

}  // namespace

Canvas::Canvas() { All().push_back(this); }
Canvas::~Canvas() { std::erase(All(), this); }

Canvas* Canvas::Of(const SceneObject& o) { return o.GetInParents<Canvas>(); }
const Canvas* Canvas::SortingOf(const SceneObject& object) {
    const Canvas* canvas = Of(object);
    while (canvas && !canvas->sortsItself && !canvas->IsRoot()) canvas = Of(*canvas->object->Parent());
    return canvas;
}
bool Canvas::IsRoot() const { return !object->Parent() || !Of(*object->Parent()); }
const Canvas& Canvas::Root() const { return IsRoot() ? *this : Of(*object->Parent())->Root(); }
Camera* Canvas::ShownBy() const {
    auto& root = Root();
    if (root.kind == CanvasKind::Overlay) return nullptr;
    return root.camera ? root.camera.Get() : Camera::Main();
}

Vec2 Canvas::PictureSize() const {
    Camera* shownBy = ShownBy();
    return shownBy ? shownBy->PixelSize() : Vec2(float(Screen::Width()), float(Screen::Height()));
}
float Canvas::Factor() const {
    if (scaleMode == ScaleMode::Factor) return scaleFactor;
    Vec2 size = PictureSize();
    // A weighted geometric mean. At 1920 x 1080 with reference 1280 x 720 both ratios are 1.5, and
    // so is the result. At 2560 x 720 it is 2 by width, 1 by height and about 1.41 with `match`
    // 0.5.
    return std::pow(size.x / referenceSize.x, 1 - match) * std::pow(size.y / referenceSize.y, match);
}

void Canvas::Place() {
    if (!IsRoot()) return;
    if (kind == CanvasKind::World) return object->SetLocalScale(1 / kPixelsPerUnit);
    Vec2 pixels = PictureSize();
    float factor = Factor();
    // Written as a negation so that NaN is refused too. A picture without height must not reach
    // the divisions below.
    if (!(factor > 1e-4f && factor < 1e4f)) return;
    object->SetRect({.position = object->GetRect().position, .size = pixels / factor});  // moved below, if at all
    if (Camera* shownBy = ShownBy()) {
        // The camera shows 2 * `halfHeight` world units over `pixels.y` pixels, and a UI unit is
        // `factor` pixels. With 1080 pixels, factor 1.5 and half height 3.6 this gives 0.01.
        object->SetLocalScale(factor * 2 * shownBy->halfHeight / pixels.y);
        object->SetPosition({shownBy->object->Position().x, shownBy->object->Position().y, shownBy->object->Position().z + planeDistance});
    } else {
        object->SetLocalScale(factor);
        object->SetPosition({pixels.x / 2, pixels.y / 2, 0});
    }
}

Affine ToPixels(const SceneObject& object) {
    auto* canvas = Canvas::Of(object);
    auto* camera = canvas ? canvas->ShownBy() : Camera::Main();
    // Without a camera, world positions are taken as pixels already.
    if (!camera) return {};
    Vec2 picture = camera->PixelSize(), part = camera->viewport.Size() * picture;
    // Read from right to left: the view, then half the viewport's size, then its centre. For the
    // right half of a picture 1000 wide, x from -1 to 1 becomes 500 to 1000.
    return Affine::Translation(camera->viewport.Min() * picture + part / 2) * Affine::Scaling(part / 2) * camera->View();
}

Affine ToDrawnPixels(const SceneObject& object) {
    auto* canvas = Canvas::Of(object);
    auto* camera = canvas ? canvas->ShownBy() : Camera::Main();
    float density = camera && camera->target ? 1 : Screen::Density();
    return Affine::Scaling({density, density}) * ToPixels(object);
}

}  // namespace engine
