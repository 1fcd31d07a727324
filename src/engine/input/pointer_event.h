#pragma once
#include "engine/core/scene_object.h"

namespace engine {

class Camera;

// What the pointer hooks of components (OnPointerDown …) are told. The front-most thing under the pointer gets it, or
// its nearest ancestor that has the hook.
struct PointerEvent {
    Vec2 position;             // pixels from the lower left
    Vec2 movement;             // since the last event
    Vec2 pressPosition;
    Ref<SceneObject> target;   // what lies under the pointer
    Ref<SceneObject> pressed;  // what was pressed
    Ref<Camera> camera;        // none for overlay canvases
    bool isSecond = false;     // of a double tap on the same thing
    bool isEcho = false;       // of a double tap, and not meant for what is there now
};

}  // namespace engine
