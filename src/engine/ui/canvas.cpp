#include "engine/ui/canvas.h"

#include "engine/gfx/screen.h"

SC_CLASS(engine::Canvas, engine::Component, kind, camera, planeDistance, sortingLayer, sortingOrder, sortsItself, takesInput, collidersFirst,
         scaleMode, scaleFactor, referenceSize, match, Factor, IsRoot)

namespace engine {

Canvas* Canvas::Of(const SceneObject& o) { return o.GetInParents<Canvas>(); }
bool Canvas::IsRoot() const { return !object->Parent() || !Of(*object->Parent()); }

Vec2 Canvas::PictureSize() const {
    Camera* through = camera ? camera.Get() : Camera::Main();
    return kind == CanvasKind::Camera && through ? through->PixelSize() : Vec2(float(Screen::Width()), float(Screen::Height()));
}
float Canvas::Factor() const {
    if (scaleMode == ScaleMode::Factor) return scaleFactor;
    Vec2 size = PictureSize();
    return std::pow(size.x / referenceSize.x, 1 - match) * std::pow(size.y / referenceSize.y, match);
}

void Canvas::Place() {
    if (!IsRoot()) return;
    Vec2 pixels = PictureSize();
    float factor = Factor();
    if (factor <= 0) return;
    object->SetRect({.size = pixels / factor});
    Camera* through = camera ? camera.Get() : Camera::Main();
    if (kind == CanvasKind::Camera && through) {
        object->SetLocalScale(factor * 2 * through->halfHeight / pixels.y);
        object->SetPosition({through->object->Position().x, through->object->Position().y, through->object->Position().z + planeDistance});
    } else {
        object->SetLocalScale(factor);
        object->SetPosition({pixels.x / 2, pixels.y / 2, 0});
    }
}

}  // namespace engine
