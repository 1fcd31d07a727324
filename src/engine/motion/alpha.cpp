#include "engine/motion/alpha.h"

#include "engine/gfx/drawable.h"

namespace engine {

// In the world it is the alpha of the material's colour, which screens also set directly.
float AlphaOf(const Drawable& d) { return d.IsCanvasElement() ? d.color.a : d.MaterialColor().a; }
void SetAlpha(Drawable& d, float alpha) {
    if (d.IsCanvasElement()) d.color.a = alpha;
    else d.SetMaterialColor(d.MaterialColor().WithAlpha(alpha));
}

void SetAlpha(SceneObject* object, float alpha) {
    for (auto* drawable : object->GetAllBelow<Drawable>()) SetAlpha(*drawable, alpha);
}

}  // namespace engine
