#pragma once
#include "engine/prelude.h"

namespace engine {
class Camera;
class Collider;
}

// The pointer in the world, for code that checks it in every frame.
struct TouchUtil {
    // Position of the mouse or first finger, through this camera; z is 0.
    static Vec3 GetCurrentPlatformClickPosition(Camera* camera);

    // The front-most thing with a flat collider under the pointer, through the main camera; null when there is none, or
    // when a box or button in front of it takes the tap.
    static SceneObject* ObjectUnderPointer(uint32_t layers = 0xFFFFFFFF);
    static bool IsCovered(const SceneObject&);  // by such a box, where the pointer is
};
