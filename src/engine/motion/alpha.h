#pragma once
#include "engine/core/scene_object.h"

namespace engine {

class Drawable;

// A drawable's own opacity, without that of the groups above it. This is what fades change.
float AlphaOf(const Drawable&);
void SetAlpha(Drawable&, float alpha);

// The same for everything visible on the object and below it.
void SetAlpha(SceneObject*, float alpha);

}  // namespace engine
