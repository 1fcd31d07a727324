#include "engine/ui/graphic.h"

#include "engine/ui/canvas.h"

SC_CLASS(engine::Graphic, engine::Drawable, catchesTaps)
SC_CLASS(engine::TapArea, engine::Graphic)
SC_CLASS(engine::CanvasGroup, engine::Component, alpha, interactable, blocksRays)

namespace engine {

SortKey Graphic::Sorting() const {
    if (auto* canvas = Canvas::SortingOf(*object)) return {canvas->sortingLayer, canvas->sortingOrder, canvas->object->Position().z};
    return Drawable::Sorting();
}

namespace {
template <class F> void ForEachGroup(const SceneObject& object, F f) {
    for (auto* o = &object; o; o = o->Parent())
        if (auto* group = o->Get<CanvasGroup>(); group && group->IsEnabled()) f(*group);
}
}  // namespace

float CanvasGroup::AlphaAt(const SceneObject& object) {
    float alpha = 1;
    ForEachGroup(object, [&](CanvasGroup& group) { alpha *= group.alpha; });
    return alpha;
}
bool CanvasGroup::IsInteractableAt(const SceneObject& object) {
    bool interactable = true;
    ForEachGroup(object, [&](CanvasGroup& group) { interactable = interactable && group.interactable; });
    return interactable;
}

}  // namespace engine
