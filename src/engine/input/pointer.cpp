/*
 * Finds what lies under a pixel and, the other way round, a pixel at which an object can be
 * tapped. HitAt first lets a Picker walk the trees of the root canvases; if that finds nothing, or
 * the canvas has `collidersFirst`, it asks for colliders, camera by camera. WhereToTap sends
 * points of an object through the same HitAt, so its answer agrees with what a real tap there
 * would meet.
 */
#include "engine/input/pointer.h"

#include <tuple>

#include "engine/core/world.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/render_target.h"
#include "engine/gfx/screen.h"
#include "engine/physics/collider.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {
namespace {

// The point is outside when it lies to the left of one edge and to the right of another. For a
// unit square, (2, 0.5) is on different sides of the bottom and the right edge, so it is outside.
// The corners may run either way round, and a point on the border counts as inside.
bool IsInside(const Quad& area, Vec2 point) {
    bool left = false, right = false;
    for (size_t i = 0; i < 4; ++i) {
        float side = Cross(area[(i + 1) % 4] - area[i], point - area[i]);
        left = left || side > 0;
        right = right || side < 0;
    }
    return !(left && right);
}

// Finds the front-most element of all canvases (or of one) under a pixel.
class Picker {
public:
    explicit Picker(Vec2 pixel) : pixel(pixel) {}

    void Visit(const Canvas& canvas) {
        Camera* camera = canvas.ShownBy();
        if (!canvas.IsActiveAndEnabled() || (camera && (!camera->IsActiveAndEnabled() || camera->target))) return;
        Visit(*canvas.object, {&canvas, camera, camera ? camera->ScreenToWorld(pixel) : pixel, PlaceOf(canvas, camera)});
    }
    // If nothing but scenery is there, taps reach the world behind it.
    PointerHit Found() const { return isCaught ? best : PointerHit(); }

private:
    // In front: overlay canvases, then cameras that draw later, then the canvas's own order.
    using Place = std::tuple<int, int, int, float>;
    struct Layer {
        const Canvas* canvas;
        Camera* camera;
        Vec2 point;
        Place place;
    };

    // Places are compared from left to right and the greater one is in front. The large number
    // puts overlay canvases before cameras; z is negated so that the smaller z wins.
    static Place PlaceOf(const Canvas& canvas, const Camera* camera) {
        return {camera ? camera->depth : 1 << 30, canvas.sortingLayer, canvas.sortingOrder, -canvas.object->Position().z};
    }

    // `layer` is a copy: a new canvas, place or point holds for this object and what is below it,
    // not for its siblings. Each early return leaves out the whole branch.
    void Visit(const SceneObject& object, Layer layer) {
        if (!object.IsActiveInTree()) return;
        if (auto* canvas = object.Get<Canvas>(); canvas && canvas->IsEnabled()) {
            if (!canvas->takesInput) return;
            if (canvas->sortsItself) layer.place = PlaceOf(*canvas, layer.camera);
            layer.canvas = canvas;
        }
        if (auto* group = object.Get<CanvasGroup>(); group && group->IsEnabled() && !group->blocksRays) return;
        if (auto* clip = object.Get<ClipArea>(); clip && clip->IsEnabled() && !IsInside(clip->WorldArea(), layer.point)) return;
        if (auto* button = object.Get<Pressable>()) layer.point = button->AsIfReleased(layer.point);
        auto* graphic = object.Get<Graphic>();
        // The determinant is tested before ToLocal, because a matrix that squashes the object flat
        // has no inverse and so gives no local point.
        bool stopsTaps = graphic && graphic->IsEnabled() && (graphic->catchesTaps || graphic->IsScenery()) &&
                         object.WorldMatrix().Determinant() != 0 && graphic->Contains(object.ToLocal(layer.point));
        // One catching element anywhere under the point is enough, even if scenery in front of it
        // ends up as `best`.
        isCaught |= stopsTaps && graphic->catchesTaps;
        // With equal places the later one wins, so children cover their parents and later siblings
        // cover earlier ones. The test of `best` is needed because `bestPlace` starts with zeros,
        // which would beat a camera of depth -1.
        if (stopsTaps && (!best || layer.place >= bestPlace)) {
            best = {const_cast<SceneObject*>(&object), layer.camera, layer.canvas};
            bestPlace = layer.place;
        }
        for (auto* child : object.Children()) Visit(*child, layer);
    }

    Vec2 pixel;
    PointerHit best;
    Place bestPlace;
    bool isCaught = false;
};

// Whether a clip area above the object hides this point, so that it can't be touched.
bool IsClippedAway(const SceneObject& object, Vec2 world) {
    for (auto* o = object.Parent(); o; o = o->Parent())
        if (auto* clip = o->Get<ClipArea>(); clip && clip->IsEnabled() && !IsInside(clip->WorldArea(), world)) return true;
    return false;
}

// Asks the camera that draws last first.
PointerHit ColliderAt(Vec2 pixel) {
    auto cameras = FindAll<Camera>();
    std::stable_sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) { return a->depth > b->depth; });
    for (auto* camera : cameras) {
        if (!camera->IsActiveAndEnabled() || camera->target) continue;
        Vec2 world = camera->ScreenToWorld(pixel);
        for (auto* collider : CollidersAt(world, {.layers = camera->layers}))
            if (!IsClippedAway(*collider->object, world)) return {collider->object, camera, nullptr};
    }
    return {};
}

PointerHit UiAt(Vec2 pixel) {
    Picker picker(pixel);
    // Nested canvases are reached through their root, so they aren't started from here.
    for (auto* canvas : FindAll<Canvas>())
        if (canvas->IsRoot()) picker.Visit(*canvas);
    return picker.Found();
}

// Middle first, then outwards.
std::vector<Vec2> PointsOf(const Rect& area) {
    std::vector<Vec2> points;
    // Gives 9 by 9 points, none on the border: an area from 0 to 100 is tried at 10, 20 and so on
    // up to 90.
    constexpr int kSteps = 10;
    for (int y = 1; y < kSteps; ++y)
        for (int x = 1; x < kSteps; ++x)
            points.push_back(area.Min() + area.Size() * Vec2(float(x) / kSteps, float(y) / kSteps));
    std::stable_sort(points.begin(), points.end(),
                     [&](Vec2 a, Vec2 b) { return Distance(a, area.Center()) < Distance(b, area.Center()); });
    return points;
}

std::vector<Vec2> PixelsOf(const SceneObject& object) {
    auto* canvas = Canvas::Of(object);
    Camera* camera = canvas ? canvas->ShownBy() : Camera::Main();
    std::vector<Vec2> points;
    if (object.HasRect()) {
        for (Vec2 local : PointsOf(object.LocalRect())) points.push_back(object.ToWorld(local));
    } else if (auto* drawable = object.GetBelow<Drawable>()) {
        points = PointsOf(drawable->WorldBounds());
    } else if (auto* collider = object.GetBelow<Collider>()) {
        points = PointsOf(collider->WorldBounds());
    } else {
        points = {object.Position()};
    }
    // On an overlay canvas there is no camera, and the points are pixels already.
    if (camera)
        for (Vec2& point : points) point = camera->WorldToScreen(point);
    return points;
}

}  // namespace

Vec2 WorldPoint(const PointerEvent& event) { return event.camera ? event.camera->ScreenToWorld(event.position) : event.position; }

PointerHit HitAt(Vec2 pixel) {
    PointerHit ui = UiAt(pixel);
    if (ui && !ui.canvas->collidersFirst) return ui;
    PointerHit collider = ColliderAt(pixel);
    return collider ? collider : ui;
}

bool HitsUiOf(const Canvas& canvas, Vec2 pixel) {
    Picker picker(pixel);
    picker.Visit(canvas);
    return bool(picker.Found());
}

std::optional<Vec2> WhereToTap(const SceneObject& object) {
    if (object.IsGone() || !object.IsActiveInTree()) return {};
    Rect screen{0, 0, float(Screen::Width()), float(Screen::Height())};
    // A hidden object costs the most: each of its points on the screen goes through a full HitAt
    // before the answer is none.
    for (Vec2 pixel : PixelsOf(object)) {
        if (!screen.Contains(pixel)) continue;
        auto hit = HitAt(pixel);
        if (hit && hit.object->IsBelow(object)) return pixel;
    }
    return {};
}

}  // namespace engine
