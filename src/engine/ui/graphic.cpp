/*
 * Orders widgets by the canvas that governs them before falling back on their own sorting, and
 * decides from the groups above an object whether it can be used.
 */
#include "engine/ui/graphic.h"

#include "engine/ui/canvas.h"

SC_CLASS(engine::Graphic, engine::Drawable, catchesTaps)
SC_CLASS(engine::TapArea, engine::Graphic)
SC_CLASS(engine::CanvasGroup, engine::AlphaGroup, alpha, interactable, blocksRays)

namespace engine {

SortKey Graphic::Sorting() const {
    if (auto* canvas = Canvas::SortingOf(*object)) return {canvas->sortingLayer, canvas->sortingOrder, canvas->object->Position().z};
    return Drawable::Sorting();
}

// A disabled group is skipped, and an inner one can't overrule an outer.
bool CanvasGroup::IsInteractableAt(const SceneObject& object) {
    for (auto* o = &object; o; o = o->Parent())
        if (auto* group = o->Get<CanvasGroup>(); group && group->IsEnabled() && !group->interactable) return false;
    return true;
}

}  // namespace engine
