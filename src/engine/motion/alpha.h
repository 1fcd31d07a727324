#pragma once
#include "engine/core/scene_object.h"

namespace engine {

class Drawable;

// How opaque something is, apart from the opacity of what lies above it. This is what fades change.
float AlphaOf(const Drawable&);
void SetAlpha(Drawable&, float alpha);

// The same for everything that shows on the object and below it.
void SetAlpha(SceneObject*, float alpha);

}  // namespace engine
