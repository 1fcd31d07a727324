#include "engine/motion/alpha.h"

#include "engine/gfx/drawable.h"

namespace engine {

float AlphaOf(const Drawable& d) { return d.color.a; }
void SetAlpha(Drawable& d, float alpha) { d.color.a = alpha; }

void SetAlpha(SceneObject* object, float alpha) {
    for (auto* drawable : object->GetAllBelow<Drawable>()) SetAlpha(*drawable, alpha);
}

}  // namespace engine
