#pragma once
#include "engine/core/scene_object.h"

namespace engine {

class Camera;

// The argument of the pointer hooks (OnPointerDown …). The front-most thing under the pointer gets it, or its nearest
// ancestor that has the hook.
struct PointerEvent {
    Vec2 position;             // pixels from the lower left
    Vec2 movement;             // since the last event
    Vec2 pressPosition;
    Ref<SceneObject> target;   // the thing under the pointer
    Ref<SceneObject> pressed;  // the thing that was pressed
    Ref<Camera> camera;        // null for overlay canvases
    bool isSecond = false;     // second half of a double tap on the same thing
    bool isEcho = false;       // second half of a double tap, not meant for what is there now
};

}  // namespace engine
