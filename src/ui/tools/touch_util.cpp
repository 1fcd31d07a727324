/*
 * Finds what the pointer touches in the world: the screen position becomes a world point, the
 * first flat collider there is taken, and it is dropped if a canvas element covers it.
 */
#include "ui/tools/touch_util.h"

#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/physics/collider.h"
#include "engine/ui/graphic.h"

namespace {

// A canvas shown by the same camera may lie behind the object.
bool StandsBefore(const SceneObject& object, const PointerHit& hit) {
    auto* shown = object.GetBelow<Drawable>(false);
    // Sorting is compared only when the main camera shows the canvas; any other canvas counts as
    // lying in front.
    return shown && hit.camera && hit.camera == Camera::Main() && hit.object->Need<Graphic>()->Sorting().IsBehind(shown->Sorting());
}

}  // namespace

Vec3 TouchUtil::GetCurrentPlatformClickPosition(Camera* camera) {
    // Without a camera the answer is the origin, which is a valid point and not a sign of failure.
    return camera ? camera->ScreenToWorld(Input::PointerPosition()) : Vec2();
}

SceneObject* TouchUtil::ObjectUnderPointer(uint32_t layers) {
    Vec2 point = GetCurrentPlatformClickPosition(Camera::Main());
    auto found = CollidersAt(point, {.layers = layers, .dimension = Dimension::Flat});
    if (found.empty() || IsCovered(*found.front()->object)) return nullptr;
    return found.front()->object;
}

bool TouchUtil::IsCovered(const SceneObject& object) {
    auto hit = HitAt(Input::PointerPosition());
    // An element that belongs to the object, or contains it, doesn't cover it.
    return hit.canvas && !hit.object->IsBelow(object) && !object.IsBelow(*hit.object) && !StandsBefore(object, hit);
}

SC_STATIC(TouchUtil, GetCurrentPlatformClickPosition, ObjectUnderPointer, IsCovered)
SC_DEFAULTS(TouchUtil, ObjectUnderPointer, uint32_t(0xFFFFFFFF))
