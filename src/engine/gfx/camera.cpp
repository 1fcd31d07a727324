/*
 * Keeps a shared list of living cameras, picks the main one from it, and converts points between
 * pixels, viewport parts (0 to 1) and world units. The conversions rest on View: pixels become
 * viewport parts, then -1…1, then world units through its inverse.
 */
#include "engine/gfx/camera.h"

#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/gfx/render_target.h"

SC_CLASS(engine::Camera, engine::Component, halfHeight, depth, layers, viewport, clearsColor, background, target, Main, Render, PixelSize, Aspect,
         ScreenToWorld, WorldToScreen, ViewportToWorld, WorldToViewport)

namespace engine {

namespace {
// Allocated once and never freed, so a camera destroyed while the program exits can still remove
// itself.
std::vector<Camera*>& List() {
    static auto* list = new std::vector<Camera*>;
    return *list;
}
}  // namespace

Camera::Camera() { List().push_back(this); }
Camera::~Camera() { std::erase(List(), this); }
const std::vector<Camera*>& Camera::All() { return List(); }

Camera* Camera::Main() {
    Camera* best = nullptr;
    auto isMain = [](Camera* c) { return c->object->tag == "MainCamera"; };
    for (auto* camera : List()) {
        if (camera->IsGone() || !camera->IsEnabled() || !camera->object || !camera->object->IsActiveInTree()) continue;
        // The tag outranks scene order, which only settles ties; the list itself is in
        // construction order.
        bool comesFirst = !best || isMain(camera) > isMain(best) ||
                          (isMain(camera) == isMain(best) && camera->object->SceneOrder() < best->object->SceneOrder());
        if (comesFirst) best = camera;
    }
    return best;
}

Vec2 Camera::PixelSize() const {
    return target ? Vec2(float(target->Width()), float(target->Height())) : Vec2(float(Screen::Width()), float(Screen::Height()));
}
float Camera::Aspect() const {
    Vec2 size = PixelSize() * viewport.Size();
    return size.y > 0 ? size.x / size.y : 1;
}
Affine Camera::View() const {
    Vec2 at = object->Position();
    Affine turned = Affine::Translation(at) * Affine::Rotation(object->Angles().z);
    // With halfHeight 3.6 and aspect 16/9, a point 6.4 units to the right of an unturned camera
    // lands at x = 1.
    return Affine::Scaling({1 / (halfHeight * Aspect()), 1 / halfHeight}) * turned.Inverse();
}
Vec2 Camera::ViewportToWorld(Vec2 part) const { return View().Inverse().Apply(part * 2 - Vec2(1, 1)); }
Vec2 Camera::WorldToViewport(Vec2 world) const { return (View().Apply(world) + Vec2(1, 1)) / 2; }
Vec2 Camera::ScreenToWorld(Vec2 pixels) const {
    Vec2 size = PixelSize();
    // With viewport x 0.5 and width 0.5, pixel 960 of 1280 gives (0.75 - 0.5) / 0.5 = 0.5, the
    // middle.
    return ViewportToWorld({(pixels.x / size.x - viewport.x) / viewport.width, (pixels.y / size.y - viewport.y) / viewport.height});
}
Vec2 Camera::WorldToScreen(Vec2 world) const { return (viewport.Min() + WorldToViewport(world) * viewport.Size()) * PixelSize(); }

}  // namespace engine
