#pragma once
#include "engine/input/pointer_event.h"

namespace engine {

class Camera;
class Canvas;

// The pointer's place in the world, as seen through the camera that was pressed on.
Vec2 WorldPoint(const PointerEvent&);

// The thing under a pixel of the screen.
struct PointerHit {
    SceneObject* object = nullptr;
    Camera* camera = nullptr;        // null for overlay canvases
    const Canvas* canvas = nullptr;  // null for colliders
    explicit operator bool() const { return object; }
};

// The front-most thing that catches taps there: elements of canvases before colliders, unless their canvas lets
// colliders win.
PointerHit HitAt(Vec2 pixel);
// Whether any element of this canvas lies there, covered or not.
bool HitsUiOf(const Canvas&, Vec2 pixel);
// A pixel where a tap reaches the object or something below it, as near to its middle as possible. None when it is
// hidden, covered or off the screen.
std::optional<Vec2> WhereToTap(const SceneObject&);

}  // namespace engine
